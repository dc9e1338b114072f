namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Finds where an ordered vehicle comes down: at the kerb, else on the road, else beside the player, as long as there is land. Ships and planes
/// have places of their own, where they can be used.
/// </summary>
internal sealed class LandingPlaces : ISubBean
{
    /// <summary>Not nearer to the player than this, on foot and in a car, and not farther.</summary>
    private const float MinimumDeliveryCarRadius = 5, FarDeliveryCarRadius = 15;
    internal const float MaximumDeliveryCarRadius = 50;

    /// <summary>Metres that must be free above a place beside the player.</summary>
    private const float Shaft = 24;

    /// <summary>How much higher or lower than the street such a place may be, in metres: nobody looks for his car on a roof.</summary>
    private const float Level = 3;

    /// <summary>The highest step below its wheels there, in metres.</summary>
    private const float Step = 0.4f;

    /// <summary>Metres between the rings round the player in which such a place is looked for.</summary>
    private const float Ring = 5;

    /// <summary>How far wheels and box reach below a vehicle's place.</summary>
    private const float Underside = 0.6f;

    /// <summary>How deep the water must be for a ship, in metres.</summary>
    private const float Draught = 1;

    /// <summary>So deep, in metres, nothing but a ship may stand in it.</summary>
    private const float Ford = 0.4f;

    internal float checkSpawnCollisionRadius = 5;
    internal LayerMask checkSpawnLayer, solidLayer;

    /// <summary>Where boats can lie and planes can take off, all over the city.</summary>
    internal (Vector3 Place, Quaternion Turn)[] moorings = [], airstrips = [];

    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private readonly List<RoadPoint> points = [], holdedRoadPoints = [];

    private float Nearest => playerManager.IsPlayerCarDrive() ? FarDeliveryCarRadius : MinimumDeliveryCarRadius;

    /// <summary>How far he has to go for it. Whoever is on a roof comes down in a moment.</summary>
    public static float WayTo(Vector3 place, Vector3 player) => Vector3.Distance(place, player with { Y = MathF.Min(player.Y, place.Y) });

    /// <summary>Whether it comes down where others of its kind do, however far that is from the player.</summary>
    public static bool HasItsOwn(VehicleInfo info) => info.Prototype is VehiclePrototype.Ship or VehiclePrototype.Aircraft;

    /// <summary>Nobody else parks or lands there.</summary>
    public void Hold(RoadPoint point)
    {
        holdedRoadPoints.Add(point);
        trafficManager.HoldRoadPointForParking(point);
    }

    public void Free(RoadPoint point)
    {
        holdedRoadPoints.Remove(point);
        trafficManager.FreeRoadPointForParking(point);
    }

    /// <summary>Whether there is land around the player for what needs it.</summary>
    public bool HasRoomFor(VehicleInfo info) =>
        HasItsOwn(info) || FindRoad() is not null || FindNearPlayerPlace(info.VehicleDimensions, isLeftTaken: false, isShip: false) is not null;

    /// <param name="isLeftTaken">Something comes down on the player's left already.</param>
    /// <returns>None if there is nothing but water around him.</returns>
    public (Vector3 Place, Quaternion Turn)? Find(VehicleInfo info, bool isLeftTaken, out RoadPoint? roadPoint)
    {
        roadPoint = null;
        var player = playerManager.GetPlayerPosition();
        if (info.Prototype == VehiclePrototype.Aircraft) return FindNearest(airstrips, player);
        if (info.Prototype == VehiclePrototype.Ship)
        {
            // Whoever swims, or comes in another boat, does not want to go ashore for it.
            var isAtSea = waterManager.IsInWater(player - Vector3.UnitY * Draught);
            return (isAtSea ? FindNearPlayerPlace(info.VehicleDimensions, isLeftTaken, isShip: true) : null) ?? FindNearest(moorings, player);
        }
        roadPoint = FindRoad();
        return roadPoint is null ? FindNearPlayerPlace(info.VehicleDimensions, isLeftTaken, isShip: false) : (roadPoint.Point, AlongTheRoad(roadPoint));
    }

    /// <summary>Whether nobody is, or will be in a moment, below what comes down there and is so high by now.</summary>
    public bool IsFreeBelow(Vector3 place, Quaternion turn, Vector3 size, float height, bool isOnRoad)
    {
        // Cars come fast, and along the road.
        var room = new Vector3(size.X + 1.2f, MathF.Min(height - Underside, 2), size.Z + (isOnRoad ? 4 : 1.2f));
        return room.Y <= 0 || Physics.IsFree(Form.Box(place + new Vector3(0, room.Y / 2, 0), room, turn), checkSpawnLayer);
    }

    private (Vector3, Quaternion) FindNearest((Vector3 Place, Quaternion Turn)[] places, Vector3 player) =>
        places.MinBy(one => (!IsFree(one.Place), Vector3.DistanceSquared(one.Place, player)));

    /// <summary>At the kerb if there is room.</summary>
    private RoadPoint? FindRoad()
    {
        var player = playerManager.GetPlayerPosition();
        points.Clear();
        trafficManager.GetActiveParkingRoadPoints(points);
        if (FindClosest(player) is { } kerb) return kerb;
        points.Clear();
        trafficManager.GetActivePointsByDistance(points, player, Nearest * Nearest);
        return FindClosest(player);
    }

    private RoadPoint? FindClosest(Vector3 target)
    {
        RoadPoint? best = null;
        var nearest = MaximumDeliveryCarRadius;
        foreach (var point in points)
        {
            if (!point.Parking && !point.Spawner || holdedRoadPoints.Contains(point)) continue;
            var distance = WayTo(point.Point, target);
            var onGround = Vector3.DistanceSquared(target with { Y = point.Point.Y }, point.Point);
            if (distance < nearest && onGround >= Nearest * Nearest && IsFree(point.Point))
                (best, nearest) = (point, distance);
        }
        return best;
    }

    private bool IsFree(Vector3 place) => Physics.IsFree(Form.Sphere(place, checkSpawnCollisionRadius), checkSpawnLayer);

    private Quaternion AlongTheRoad(RoadPoint point) => point.LinkedPointIndexes is { Count: > 0 } links
        ? Maths.LookRotation(roadManager.GetRoadPoint(World.Current.Random.Pick(links), roadManager.GetPointType(point))!.Point - point.Point, Vector3.UnitY, point.Rotation)
        : point.Rotation;

    /// <summary>On one side of him or the other, before or behind him, as near as nothing is in the way of what comes down.</summary>
    private (Vector3, Quaternion)? FindNearPlayerPlace(Vector3 size, bool isLeftTaken, bool isShip)
    {
        var (player, turn) = (playerManager.GetPlayerPosition(), Maths.Euler(0, playerManager.GetPlayerTransform().Euler.Y, 0));
        if (!isShip && trafficManager.TryGetNearestRoadPoint(player, out var street)) player.Y = street.Point.Y;
        for (var far = Nearest; far < MaximumDeliveryCarRadius; far += Ring)
        {
            var (aside, along) = (new Vector3(size.X / 2 + far, 0, 0), new Vector3(0, 0, size.Z / 2 + far));
            if (!isLeftTaken) aside = -aside;
            foreach (var way in (ReadOnlySpan<Vector3>)[aside, -aside, along, -along])
                if ((isShip ? FindWater(player + Vector3.Transform(way, turn)) : FindGround(player + Vector3.Transform(way, turn), size, turn)) is { } place
                    && Physics.IsFree(Form.Box(place + new Vector3(0, Shaft / 2 + 0.5f, 0), size with { Y = Shaft }, turn), new(checkSpawnLayer | solidLayer))) return (place, turn);
        }
        return null;
    }

    /// <summary>None if it would run aground there.</summary>
    private Vector3? FindWater(Vector3 place) =>
        FindTop(place, Shaft) is { } bed && waterManager.IsInWater(bed + Vector3.UnitY * Draught, out var surface) ? place with { Y = surface } : null;

    /// <summary>Level, dry, and at the height of the street; else none.</summary>
    private Vector3? FindGround(Vector3 place, Vector3 size, Quaternion turn)
    {
        if (FindTop(place, Shaft) is not { } ground || MathF.Abs(ground.Y - place.Y) > Level || waterManager.IsInWater(ground + Vector3.UnitY * Ford)) return null;
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            if (FindTop(ground + Vector3.Transform(new(x * size.X / 2, 0, z * size.Z / 2), turn), Step) is null) return null;
        return ground;
    }

    /// <summary>What is met first from above.</summary>
    /// <param name="within">Metres above and below the place.</param>
    private Vector3? FindTop(Vector3 place, float within) => Physics.Ray(place + Vector3.UnitY * within, -Vector3.UnitY, within * 2, out var top, new(solidLayer)) ? top.Point : null;
}
