namespace Ostrel.Zelkor.Mission;

/// <summary>A car that is only scenery until somebody comes near.</summary>
public interface IStandingCar
{
    string VehicleName { get; }
    Vector3 Position { get; }
    Quaternion Rotation { get; }
    VehiclePalette Palette { get; }

    /// <summary>What is left of it, if nobody ever has a key to it.</summary>
    CarInfo? Remains { get; }

    /// <summary>Takes it out of the scenery, or puts it back.</summary>
    void Show(bool isShown);
}

/// <summary>Keeps the cars that are only scenery.</summary>
public interface IStandingCarManager : IBean
{
    /// <summary>To be told before something goes off that is made against vehicles: it is to find real ones.</summary>
    void MeetBlast(int initiatorId, Vector3 point, float range);
}

/// <summary>Where a location keeps them.</summary>
public sealed class StandingCarHelper : Behaviour
{
    internal IStandingCar[] cars = [];

    /// <summary>Cars without a key for anybody.</summary>
    internal IStandingCar[] locked = [];

    /// <summary>The scenery may outlive the scene.</summary>
    protected override void OnDestroy()
    {
        foreach (var car in cars) car.Show(true);
        foreach (var car in locked) car.Show(true);
    }
}

/// <summary>
/// The streets are full of parked cars, far more than could be real at once. Those that the player could reach in a moment
/// go over into the traffic, which parks them where they stood; those that he left alone become scenery again.
/// Those without a key stay scenery until something takes them apart.
/// </summary>
[PostResolveDependency(typeof(ILoadSceneManager), typeof(IDatabaseManager))]
public sealed class StandingCarManager : Behaviour, IStandingCarManager, IPostResolved
{
    private const float Cell = 30;

    /// <summary>How far a car may have been pushed and still count as left alone.</summary>
    private const float Untouched = 0.25f;

    /// <summary>Metres to a car that becomes real, and seconds of the player's way that are added to them.</summary>
    internal float reach = 7, foresight = 1.1f;

    /// <summary>Metres from which on it is scenery again if nobody touched it, and from which on its place is taken anew.</summary>
    internal float leaveBehind = 32, forget = 160;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private IRuntimeGeneratorID idGenerator = null!;
    [Inject] private IDestroyedVehiclesManager destroyedVehiclesManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IExpManager expManager = null!;

    private readonly Dictionary<(int, int), List<IStandingCar>> standing = [];
    private readonly List<IStandingCar> locked = [];
    private readonly List<(IStandingCar Car, int Id)> real = [];
    private int next;

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);

    public void MeetBlast(int initiatorId, Vector3 point, float range)
    {
        if (!sectorManager.IsInActiveSector(point)) return;
        while (FindNearest(point, range) is { } car) MakeReal(car);
        // Half way out a blast still has the strength for that.
        for (var i = locked.Count - 1; i >= 0; i--)
            if (DistanceTo(locked[i], point) < range / 2) TakeApart(locked[i], initiatorId == playerManager.GetPlayerID());
    }

    protected override void OnStep()
    {
        if (standing.Count == 0) return;
        var (place, velocity) = (playerManager.GetPlayerPosition(), playerManager.GetPlayerVelocity());
        LookBack(place);
        // Half way to where he will be, and as far around as he came from there.
        var ahead = velocity * (foresight / 2);
        var (middle, radius) = (place + ahead, reach + ahead.Length());
        if (FindNearest(middle, radius) is { } car && sectorManager.IsInActiveSector(car.Position)) MakeReal(car);
    }

    /// <summary>One a step, the nearest first: to make one takes its time.</summary>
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

    /// <summary>One a step, in turn.</summary>
    private void LookBack(Vector3 player)
    {
        if (real.Count == 0) return;
        next = (next + 1) % real.Count;
        var (car, id) = real[next];
        var distance = Vector3.Distance(player, car.Position);
        if (distance < leaveBehind) return;
        var isThere = trafficManager.GetVehiclePositionAndRotation(id, out var position, out _) && Vector3.DistanceSquared(position, car.Position) < Untouched * Untouched;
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
