namespace Ostrel.Zelkor.Play;

/// <summary>An empty runway, to which people, vehicles and things are brought to try out powers on them.</summary>
public abstract class PowerPlay : StickPlay
{
    private protected readonly IUniversalDialer dialer;
    private protected readonly INPCManager people;

    private protected PowerPlay(int rate = 0) : base(rate)
    {
        (dialer, people) = (game.Ask<IUniversalDialer>(), game.Ask<INPCManager>());
        player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
    }

    private protected static Vector3 Field => new(-525, 0.2f, -1222);

    /// <summary>Closes the news of a new level. Time stands still until it has been read.</summary>
    private protected void ReadNews()
    {
        while (game.Ask<ITimeScaleManager>().IsPause()) game.Tap(Keys.Escape);
    }

    /// <summary>Leads the crosshair to something until it rests on it, even if that moves.</summary>
    private protected void AimAt(int id, Func<Vector3> place)
    {
        for (var frame = 0; frame < 250 && camera.GetCameraFocus(-1).HittedId != id; frame++)
        {
            LeadTo(place(), 8);
            game.Frame();
        }
        Press(InputType.Horizontal, 0);
        Press(InputType.Vertical, 0);
    }

    private protected int Person(float x, float z, string type = "NPC/DefaultNPC") => people.SpawnSmartNPC(type, Field + new Vector3(x, 0.1f, z),
        Maths.Euler(0, 180, 0));

    private protected int Car(float x, float z, string name = "Vehicle/Car/Brisko") =>
        game.Ask<ISmartCarManager>().SpawnSmartCar(name, [], Field + new Vector3(x, 0.2f, z), Maths.Euler(0, 90, 0), -1);

    private protected int Special(float x, float z, string name)
    {
        var id = -1;
        // The wreck of the last vehicle may still lie there for a moment.
        game.Until(() => game.Ask<ISpecialVehicleManager>().TrySpawnSpecialVehicle(name, Field + new Vector3(x, 0.3f, z), Maths.Euler(0, 90, 0), out id),
            within: 25, $"Room for {name}");
        return id;
    }

    /// <summary>Sets down a special vehicle and gets into it.</summary>
    private protected void Board<T>(string name) where T : IPlayerActor
    {
        player.TeleportPlayer(PlaceOf(Special(0, 6, name)) + new Vector3(0, 0.3f, -3.2f), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        game.Tap(Keys.F);
        Until<T>(12, name);
    }

    /// <summary>Where something is, whoever owns it now.</summary>
    private protected Vector3 PlaceOf(int id) => Where(id) ?? throw new InvalidOperationException($"{id} is gone");

    private protected Vector3? Where(int id) => game.Ask<ITransformerManager>().TryGetPositionObjectById(id, out var robot) ? robot + Vector3.UnitY
        : dialer.Dial<ITelekinesisReactable>(id).GetTransformForGrab(id)?.Position ?? game.Ask<IBossManager>().GetTargetTransform(id)?.Position;

    /// <summary>Takes something away, whoever owns it now.</summary>
    private protected void Remove(int id)
    {
        game.Ask<IAerostatManager>().ForceBlow(id);
        if (game.Ask<IBossManager>().IsContainsParentId(id)) game.Ask<IBossManager>().RemoveBoss(id);
        else if (game.Ask<ITransformerManager>().IsTransformer(id)) game.Ask<ITransformerManager>().ForcedRemoveObjectById(id);
        foreach (var owner in (IForcedRemove[])[people, .. Owners]) owner.ForcedRemoveObjectByID(id);
    }

    private protected IVehicleManager[] Owners =>
        [game.Ask<ITrafficManager>(), game.Ask<ISmartCarManager>(), game.Ask<ISpecialVehicleManager>(),
            (SmartHelicopterManager)game.Ask<ISmartHelicopterManager>()];
}
