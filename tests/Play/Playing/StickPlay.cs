namespace Ostrel.Zelkor.Play;

/// <summary>Leads the player from place to place as somebody with a stick would.</summary>
public abstract class StickPlay : CityPlay
{
    private protected readonly ICurrentActorProcessor actors;
    private protected readonly IInputManager inputs;
    private protected readonly ICameraManager camera;

    private int moment;

    private protected StickPlay(int rate = 0) : base(rate) => (actors, inputs, camera) = (game.Ask<ICurrentActorProcessor>(), game.Ask<IInputManager>(), game.Ask<ICameraManager>());

    private protected Vector3 At => player.GetPlayerPosition();

    private protected void Press(InputType type, float value = 1) => inputs.RaiseInputEvent(type, value);

    private protected void Tap(InputType type)
    {
        Press(type);
        game.Run(0.1f);
        Press(type, 0);
    }

    private protected void Equip(string ability, int slot)
    {
        game.Ask<IStorageManager>().ChangeItemCount(ability, 1, false);
        game.Ask<ISlotsManager>().EquipAbilityInSlot(ability, slot);
    }

    private protected void Wear(string item)
    {
        var (storage, slots) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        if (storage.GetItemCount(item) == 0) storage.SetItemCount(item, 1, false);
        if (!slots.IsItemEquipped(item)) slots.EquipItem(item);
    }

    /// <summary>Ends whatever he is at with the key for that, until he stands on the ground there.</summary>
    private protected void StandAt(Vector3 place, float yaw = 0)
    {
        player.TeleportPlayer(place, Maths.Euler(0, yaw, 0), isForceTeleport: true);
        game.Run(0.5f);
        game.Until(() =>
        {
            if (actors.GetCurrentActor() is IDefaultPlayerActor on) return on.IsOnGround();
            game.Tap(actors.GetCurrentActor() is IFlyPlayerActor ? Keys.Digit1 : Keys.F, 1);
            return false;
        }, within: 20, "His feet");
    }

    private protected void BlowUp(int vehicle) =>
        ((IHitReceiverManager)actors.GetCurrentActor()!).Hit(new() { OwnerId = vehicle, OtherId = -1, Damage = 99999 });

    /// <summary>Where a place is as the camera sees it: to the right, and ahead.</summary>
    private protected Vector2 WayTo(Vector3 place)
    {
        var way = camera.GetGameCameraTransform().DirectionToLocal(Maths.Normalise((place - At) with { Y = 0 }));
        return Maths.Normalise(new Vector2(way.X, way.Z));
    }

    /// <summary>Turns the view to a place.</summary>
    private protected void Face(Vector3 place)
    {
        game.Until(() =>
        {
            var way = WayTo(place);
            var off = MathF.Atan2(way.X, way.Y) * Maths.ToDegrees;
            // Dragging to the right is negative.
            Press(InputType.Horizontal, -off * 5 / Controls.FastestTurn);
            return MathF.Abs(off) < 2;
        }, within: 4, "Looking there");
        Press(InputType.Horizontal, 0);
    }

    /// <summary>Puts the crosshair on a place.</summary>
    private protected void Aim(Vector3 place)
    {
        Face(place);
        game.Until(() =>
        {
            var (from, sight) = camera.GetShootRay();
            var off = (MathF.Asin(Maths.Normalise(place - from).Y) - MathF.Asin(sight.Y)) * Maths.ToDegrees;
            Press(InputType.Vertical, -off * 5 / Controls.FastestTurn);
            return MathF.Abs(off) < 1;
        }, within: 4, "Looking up or down there");
        Press(InputType.Vertical, 0);
    }

    /// <summary>Begins to lead the crosshair to a place, the quicker the farther it is off.</summary>
    private protected void LeadTo(Vector3 place, float haste)
    {
        var (from, sight) = camera.GetShootRay();
        var way = Maths.Normalise(place - from);
        Press(InputType.Horizontal, -Maths.SignedAngle(sight with { Y = 0 }, way with { Y = 0 }, Vector3.UnitY) * haste / Controls.FastestTurn);
        Press(InputType.Vertical, -(MathF.Asin(way.Y) - MathF.Asin(sight.Y)) * Maths.ToDegrees * haste / Controls.FastestTurn);
    }

    /// <summary>Pushes the stick towards a place, whatever way the camera looks.</summary>
    private protected void Go(Vector3 place, Func<bool> until, float within, string what) => Steer(() => WayTo(place), until, within, what);

    /// <summary>Pulls the lines until the canopy flies there.</summary>
    private protected void Glide(Vector3 place, Func<bool> until, float within, string what) => Steer(() =>
    {
        var off = Maths.SignedAngle(player.GetPlayerTransform().Forward with { Y = 0 }, (place - At) with { Y = 0 }, Vector3.UnitY);
        return new(Maths.Clamp(off / 20, -1, 1), 0);
    }, until, within, what);

    private protected void Steer(Func<Vector2> stick, Func<bool> until, float within, string what)
    {
        game.Until(() =>
        {
            var way = stick();
            Press(InputType.HorizontalMove, way.X);
            Press(InputType.VerticalMove, way.Y);
            return until();
        }, within, what);
        Press(InputType.HorizontalMove, 0);
        Press(InputType.VerticalMove, 0);
    }

    private protected void Until<T>(float within, string what) where T : IPlayerActor => game.Until(() => actors.GetCurrentActor() is T, within, what);
    private protected void Show(string what) => game.Show($"{++moment:00} {what}");
}
