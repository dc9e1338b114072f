namespace Ostrel.Zelkor.Mission;

/// <summary>A car that is only scenery until somebody comes near.</summary>
public interface IStandingCar
{
    string VehicleName { get; }
    Vector3 Position { get; }
    Quaternion Rotation { get; }
    VehiclePalette Palette { get; }

    /// <summary>The wreck that an explosion leaves of the car. Only for cars that nobody can open; null for all others.</summary>
    CarInfo? Remains { get; }

    /// <summary>Puts the car into the scenery, or takes it out.</summary>
    void Show(bool isShown);
}

/// <summary>Keeps the cars that are only scenery.</summary>
public interface IStandingCarManager : IBean
{
    /// <summary>Call it before a weapon against vehicles explodes, so that the blast meets real cars.</summary>
    void MeetBlast(int initiatorId, Vector3 point, float range);
}

/// <summary>The standing cars of a location.</summary>
public sealed class StandingCarHelper : Behaviour
{
    internal IStandingCar[] cars = [];

    /// <summary>Cars that nobody can open.</summary>
    internal IStandingCar[] locked = [];

    /// <summary>The next scene may use the same scenery again, so all cars that were hidden are shown again.</summary>
    protected override void OnDestroy()
    {
        foreach (var car in cars) car.Show(true);
        foreach (var car in locked) car.Show(true);
    }
}

/// <summary>
/// Turns parked cars from scenery into real cars when the player comes near. There are far more parked cars than could be real at once.
/// If he leaves a car alone, it becomes scenery again. Cars that nobody can open stay scenery until something destroys them.
/// </summary>
[PostResolveDependency(typeof(ILoadSceneManager), typeof(IDatabaseManager))]
public sealed class StandingCarManager : Behaviour, IStandingCarManager, IPostResolved
{
    private const float Cell = 30;

    /// <summary>Metres by which a car may have been pushed and still count as left alone.</summary>
    private const float Untouched = 0.25f;

    /// <summary>When a car becomes real.</summary>
    internal float
        reach = 7, // metres from the player
        foresight = 1.1f; // seconds of his movement that are foreseen

    /// <summary>Metres from the player.</summary>
    internal float
        leaveBehind = 32, // from here on a car that he left alone is scenery again
        forget = 160; // from here on a car that he took or destroyed is replaced

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private IRuntimeGeneratorID idGenerator = null!;
    [Inject] private IDestroyedVehiclesManager destroyedVehiclesManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IFactManager factManager = null!;

    private readonly Dictionary<(int, int), List<IStandingCar>> standing = [];
    private readonly List<IStandingCar> locked = [];
    private readonly List<(IStandingCar Car, int Id)> real = [];
    private int next;

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);

    public void MeetBlast(int initiatorId, Vector3 point, float range)
    {
        if (!sectorManager.IsInActiveSector(point)) return;
        while (FindNearest(point, range) is { } car) MakeReal(car);
        // Up to half its range a blast is strong enough to destroy a car.
        for (var i = locked.Count - 1; i >= 0; i--)
            if (DistanceTo(locked[i], point) < range / 2) TakeApart(locked[i], initiatorId == playerManager.GetPlayerID());
    }

    protected override void OnStep()
    {
        if (standing.Count == 0) return;
        var (place, velocity) = (playerManager.GetPlayerPosition(), playerManager.GetPlayerVelocity());
        LookBack(place);
        // The circle reaches from where the player is to where he will be.
        var ahead = velocity * (foresight / 2);
        var (middle, radius) = (place + ahead, reach + ahead.Length());
        // Only one car becomes real in each step, because that takes time.
        if (FindNearest(middle, radius) is { } car && sectorManager.IsInActiveSector(car.Position)) MakeReal(car);
    }

    /// <summary>The nearest car that is still scenery; null if there is none within the radius.</summary>
    private IStandingCar? FindNearest(Vector3 middle, float radius)
    {
        var (nearest, found) = (radius * radius, (IStandingCar?)null);
        for (var x = Index(middle.X - radius); x <= Index(middle.X + radius); x++)
            for (var z = Index(middle.Z - radius); z <= Index(middle.Z + radius); z++)
            {
                if (!standing.TryGetValue((x, z), out var cars)) continue;
                foreach (var car in cars)
                    if (Vector3.DistanceSquared(car.Position, middle) is var distance && distance < nearest) (nearest, found) = (distance, car);
            }
        return found;
    }

    private void MakeReal(IStandingCar car) => trafficManager.AddVehicleControl(Replace(car, databaseManager.GetInfo<CarInfo>(car.VehicleName)));

    private void TakeApart(IStandingCar car, bool byPlayer)
    {
        var status = Replace(car, car.Remains!);
        if (byPlayer)
        {
            policeManager.PlayerCreateCriminal(Criminal.KillCar, status.VehicleID, playerManager.GetPlayerPosition());
            expManager.AddExperience(ExperienceGainEventType.DestroyVehicle);
            factManager.SendEvent(new VehicleDestroyedContainer(isPoliceVehicle: false));
        }
        destroyedVehiclesManager.DestroyVehicle(status);
    }

    private VehicleStatus Replace(IStandingCar car, CarInfo info)
    {
        HomeOf(car).Remove(car);
        car.Show(false);
        var status = VehicleStatus.Create(info, idGenerator.GetUniqueID(), car.Position, car.Rotation, car.Palette);
        real.Add((car, status.VehicleID));
        return status;
    }

    /// <summary>Looks at one of the real cars in each step, in turn.</summary>
    private void LookBack(Vector3 player)
    {
        if (real.Count == 0) return;
        next = (next + 1) % real.Count;
        var (car, id) = real[next];
        var distance = Vector3.Distance(player, car.Position);
        if (distance < leaveBehind) return;
        var isThere = trafficManager.GetVehiclePositionAndRotation(id, out var position, out _)
            && Vector3.DistanceSquared(position, car.Position) < Untouched * Untouched;
        if (isThere) trafficManager.ForcedRemoveObjectByID(id);
        else if (distance < forget) return;
        real.RemoveAt(next);
        car.Show(true);
        HomeOf(car).Add(car);
    }

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer is not { SceneType: SceneType.Location } || World.Scenes.Find<StandingCarHelper>() is not { } helper) return;
        foreach (var car in helper.cars)
        {
            if (!standing.TryGetValue(CellOf(car), out var cars)) standing[CellOf(car)] = cars = [];
            cars.Add(car);
        }
        locked.AddRange(helper.locked);
    }

    private List<IStandingCar> HomeOf(IStandingCar car) => car.Remains is null ? standing[CellOf(car)] : locked;

    private static float DistanceTo(IStandingCar car, Vector3 point)
    {
        var (size, local) = (car.Remains!.VehicleDimensions, Vector3.Transform(point - car.Position, Quaternion.Inverse(car.Rotation)));
        return Vector3.Distance(local, Vector3.Clamp(local, new(-size.X / 2, 0, -size.Z / 2), new(size.X / 2, size.Y, size.Z / 2)));
    }

    private static (int, int) CellOf(IStandingCar car) => (Index(car.Position.X), Index(car.Position.Z));
    private static int Index(float value) => (int)MathF.Floor(value / Cell);
}
