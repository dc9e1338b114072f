namespace Ostrel.Zelkor.Play;

/// <summary>What the player can be busy with: each method leaves him in the middle of it.</summary>
public abstract class DoingPlay : PowerPlay
{
    private protected const string Parachute = "Item/Parachute/Controllable", Board = "Clothes/SkateBoard/Default", Stick = "Weapon/Melee/SelfieStick";

    private protected static readonly Vector3 street = new(-212, 0, 120), openSea = new(290, -2, 1000);

    private protected readonly IStorageManager storage;
    private protected readonly ISlotsManager slots;
    private protected readonly IMetroManager metro;
    private protected readonly IPanelManager panels;
    private protected readonly QuestManager quests;

    /// <summary>Where he does what needs no special place.</summary>
    private protected Vector3 Here { get; set; } = Field;

    private protected DoingPlay() => (storage, slots, metro, panels, quests) =
        (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>(), game.Ask<IMetroManager>(), game.Ask<IPanelManager>(), (QuestManager)game.Ask<IQuestManager>());

    private protected VehicleInfo Usual => game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/Brisko");

    private protected static Vector3 Stairs(Game game) => game.World.Scenes.Find<MetroStationsHelper>()!.MetroStations[0].AnimateToEnterPoint.Position;

    private protected void GoTo(Vector3 place, float seconds)
    {
        player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
        if (seconds > 0) game.Run(seconds);
    }

    private protected void Lie()
    {
        GoTo(Here + new Vector3(0, 25, 0), 0);
        game.Until(() => actors.GetCurrentActor() is RagdollPlayerActor, within: 10, "The end of the fall");
    }

    private protected void GoDown()
    {
        GoTo(Stairs(game), 0);
        game.Until(() => metro.IsInMetro, 10, "Going down");
    }

    /// <summary>A cash machine or a treadmill.</summary>
    private protected void Use(Spot place)
    {
        // A cash machine wants its rest, and for half a minute the same key begins a lost quest again.
        game.Run(31);
        player.TeleportPlayer(place.Place, Maths.Euler(0, place.Facing, 0), isForceTeleport: true);
        game.Run(3);
        game.Tap(Keys.E);
        game.Run(0.5f);
    }

    private protected void TakeSelfie()
    {
        for (var tries = 0; tries < 8 && player.GetCurrentWeaponName() != Stick; tries++) game.Tap(Keys.X, 0.6f);
        game.Tap(Keys.P, 0.5f);
    }

    private protected void Skate()
    {
        game.Tap(Keys.F, 0.7f);
        game.Hold(Keys.W);
        game.Run(0.5f);
    }

    private protected void Glide()
    {
        storage.SetItemCount(Parachute, 1, false);
        GoTo(Here + new Vector3(0, 150, 0), 1.5f);
        game.Tap(Keys.Space, 0.5f);
    }

    /// <summary>Shoots the rope at a house. It lies on the first key.</summary>
    private protected void Shoot(float seconds)
    {
        GoTo(street, 1);
        Aim(At + new Vector3(0, 34, -40));
        game.Run(0.5f);
        Press(InputType.Ability1);
        game.Run(seconds);
    }

    private protected void Climb()
    {
        Shoot(1.6f);
        Press(InputType.Ability1, 0);
        game.Hold(Keys.W);
        game.Run(2.5f);
    }

    private protected void Draw(string weapon)
    {
        for (var tries = 0; tries < 10 && player.GetCurrentWeaponName() != weapon; tries++) game.Tap(Keys.X, 0.1f);
        game.Run(0.5f);
        if (game.Ask<IInventoryManager>().GetCartridgeClipSize() < 100 && game.Ask<IInventoryManager>().GetLoadedAmmo() < 3) game.Tap(Keys.R, 2);
    }

    private protected void PutCar(Vector3 place)
    {
        GoTo(place + new Vector3(0, 0.1f, 2), 0.1f);
        game.ClearGround(place, 15);
        game.Ask<ISmartCarManager>().SpawnSmartCar(Usual.GetName(), [], place + Vector3.UnitY * 0.2f, Maths.Euler(0, 90, 0), -1);
        game.Run(1);
    }

    private protected void Sit(VehicleInfo info)
    {
        var (place, ahead) = info is ShipInfo ? (openSea, Quaternion.Identity) : (Here, Maths.Euler(0, 90, 0));
        // Officers may keep him from it.
        Assert.True(TakeSeat(info.GetName(), place, ahead, room: 15) || game.Ask<IPoliceManager>().CurrentCriminalStars() > 0,
            $"{info.GetName()} is not entered: {actors.GetCurrentActor()}");
        game.Run(1.6f); // he cannot get out at once
    }
}
