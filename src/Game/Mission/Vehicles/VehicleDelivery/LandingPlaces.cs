namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Finds the place where an ordered vehicle comes down: at the kerb, else on the road, else beside the player, as long as there is land. Ships and planes
/// have their own places all over the city.
/// </summary>
internal sealed class LandingPlaces : ISubBean
{
    /// <summary>Metres from the player to a place, at least.</summary>
    private const float
        MinimumDeliveryCarRadius = 5, // when he is on foot
        FarDeliveryCarRadius = 15; // when he drives

    /// <summary>The greatest distance in metres from the player to a place.</summary>
    internal const float MaximumDeliveryCarRadius = 50;

    /// <summary>Metres that a road may be above the player. Higher ones are on pillars, where he cannot get up.</summary>
    private const float HighestRoad = 5;

    /// <summary>Metres that must be free above a place.</summary>
    private const float Shaft = 24;

    /// <summary>Metres that such a place may be above or below the street. Nobody looks for his car on a roof.</summary>
    private const float Level = 3;

    /// <summary>The highest step under the vehicle's corners, in metres.</summary>
    private const float Step = 0.4f;

    /// <summary>Such a place is looked for in rings round the player. This is the distance between two rings, in metres.</summary>
    private const float Ring = 5;

    /// <summary>Metres from a vehicle's place down to the bottom of its wheels and its box.</summary>
    private const float Underside = 0.6f;

    /// <summary>The least depth of water for a ship, in metres.</summary>
    private const float Draught = 1;

    /// <summary>The greatest depth of water for all other vehicles, in metres.</summary>
    private const float Ford = 0.4f;

    internal float checkSpawnCollisionRadius = 5;
    internal LayerMask checkSpawnLayer, solidLayer;

    /// <summary>The places for boats and for planes, all over the city.</summary>
    internal (Vector3 Place, Quaternion Turn)[] moorings = [], airstrips = [];

    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private readonly List<RoadPoint> points = [], holdedRoadPoints = [];
    private readonly Collider[] below = new Collider[16];

    private float Nearest => playerManager.IsPlayerCarDrive() ? FarDeliveryCarRadius : MinimumDeliveryCarRadius;

    /// <summary>The distance from the player to a place. When he is on a roof, the height does not count, because he gets down in a moment.</summary>
    public static float WayTo(Vector3 place, Vector3 player) => Vector3.Distance(place, player with { Y = MathF.Min(player.Y, place.Y) });

    /// <summary>Whether vehicles of this kind have their own places, however far away these are.</summary>
    public static bool HasItsOwn(VehicleInfo info) => info.Prototype is VehiclePrototype.Ship or VehiclePrototype.Aircraft;

    /// <summary>Keeps a place free: nothing else parks or lands there.</summary>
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

    /// <summary>Whether there is a place for the vehicle near the player.</summary>
    public bool HasRoomFor(VehicleInfo info) =>
        HasItsOwn(info) || FindRoad(info) is not null
        || FindNearPlayerPlace(info, isLeftTaken: false, isShip: false) is not null;

    /// <param name="isLeftTaken">Another vehicle already comes down on the player's left.</param>
    /// <returns>Null if there is only water around him.</returns>
    public (Vector3 Place, Quaternion Turn)? Find(VehicleInfo info, bool isLeftTaken, out RoadPoint? roadPoint)
    {
        roadPoint = null;
        var player = playerManager.GetPlayerPosition();
        if (info.Prototype == VehiclePrototype.Aircraft) return FindNearest(airstrips, player);
        if (info.Prototype == VehiclePrototype.Ship)
        {
            // A player who swims, or comes in another boat, wants the new one beside him.
            var isAtSea = waterManager.IsInWater(player - Vector3.UnitY * Draught);
            return (isAtSea ? FindNearPlayerPlace(info, isLeftTaken, isShip: true) : null) ?? FindNearest(moorings, player);
        }
        roadPoint = FindRoad(info);
        return roadPoint is not null ? (roadPoint.Point, AlongTheRoad(roadPoint)) : FindNearPlayerPlace(info, isLeftTaken, isShip: false);
    }

    /// <summary>Everything that is below a falling vehicle.</summary>
    public ReadOnlySpan<Collider> LookBelow(Vector3 place, Quaternion turn, Vector3 size, float height)
    {
        var room = new Vector3(size.X + 1.2f, MathF.Min(height - Underside, 2), size.Z + 1.2f);
        return room.Y <= 0 ? [] : below.AsSpan(0, Physics.Overlap(Form.Box(place + new Vector3(0, room.Y / 2, 0), room, turn), below, checkSpawnLayer));
    }

    private (Vector3, Quaternion) FindNearest((Vector3 Place, Quaternion Turn)[] places, Vector3 player) =>
        places.MinBy(one => (!IsFree(one.Place), Vector3.DistanceSquared(one.Place, player)));

    /// <summary>A place at the kerb, else one on the road.</summary>
    private RoadPoint? FindRoad(VehicleInfo info)
    {
        var player = playerManager.GetPlayerPosition();
        points.Clear();
        trafficManager.GetActiveParkingRoadPoints(points);
        if (FindClosest(player, info) is { } kerb) return kerb;
        points.Clear();
        trafficManager.GetActivePointsByDistance(points, player, Nearest * Nearest);
        return FindClosest(player, info);
    }

    private RoadPoint? FindClosest(Vector3 target, VehicleInfo info)
    {
        RoadPoint? best = null;
        var nearest = MaximumDeliveryCarRadius;
        foreach (var point in points)
        {
            if (!point.Parking && !point.Spawner || point.Point.Y > target.Y + HighestRoad || holdedRoadPoints.Contains(point)) continue;
            var distance = WayTo(point.Point, target);
            var onGround = Vector3.DistanceSquared(target with { Y = point.Point.Y }, point.Point);
            if (distance < nearest && onGround >= Nearest * Nearest && IsFree(point.Point) && IsOpen(point.Point, info, point.Rotation))
                (best, nearest) = (point, distance);
        }
        return best;
    }

    /// <summary>Whether nothing is above a place, so that the vehicle does not land on a bridge, a lamp or a roof.</summary>
    private bool IsOpen(Vector3 place, VehicleInfo info, Quaternion turn)
    {
        var (rear, front) = info.Ends;
        var middle = place + Vector3.Transform(new(0, Shaft / 2 + 0.5f, (rear + front) / 2), turn);
        return Physics.IsFree(Form.Box(middle, new(info.VehicleDimensions.X, Shaft, front - rear), turn), new(checkSpawnLayer | solidLayer));
    }

    private bool IsFree(Vector3 place) => Physics.IsFree(Form.Sphere(place, checkSpawnCollisionRadius), checkSpawnLayer);

    private Quaternion AlongTheRoad(RoadPoint point) => point.LinkedPointIndexes is { Count: > 0 } links
        ? Maths.LookRotation(roadManager.GetRoadPoint(World.Current.Random.Pick(links), roadManager.GetPointType(point))!.Point - point.Point,
            Vector3.UnitY, point.Rotation)
        : point.Rotation;

    /// <summary>The nearest free place around the player: on his left or right, before or behind him, or else between these.</summary>
    private (Vector3, Quaternion)? FindNearPlayerPlace(VehicleInfo info, bool isLeftTaken, bool isShip)
    {
        var (player, size, turn) = (playerManager.GetPlayerPosition(), info.VehicleDimensions, Maths.Euler(0, playerManager.GetPlayerTransform().Euler.Y, 0));
        if (!isShip && trafficManager.TryGetNearestRoadPoint(player, out var street)) player.Y = street.Point.Y;
        for (var far = Nearest; far < MaximumDeliveryCarRadius; far += Ring)
        {
            var (aside, along) = (new Vector3(size.X / 2 + far, 0, 0), new Vector3(0, 0, size.Z / 2 + far));
            if (!isLeftTaken) aside = -aside;
            foreach (var way in (ReadOnlySpan<Vector3>)[aside, -aside, along, -along, aside + along, aside - along, along - aside, -aside - along])
            {
                var there = player + Vector3.Transform(way, turn);
                if ((isShip ? FindWater(there) : FindGround(there, size, turn)) is { } place && IsOpen(place, info, turn)) return (place, turn);
            }
        }
        return null;
    }

    /// <summary>A place on the water; null where a ship would run aground.</summary>
    private Vector3? FindWater(Vector3 place) =>
        FindTop(place, Shaft) is { } bed && waterManager.IsInWater(bed + Vector3.UnitY * Draught, out var surface) ? place with { Y = surface } : null;

    /// <summary>A place on the ground, if it is level, dry and at the height of the street.</summary>
    private Vector3? FindGround(Vector3 place, Vector3 size, Quaternion turn)
    {
        if (FindTop(place, Shaft) is not { } ground || MathF.Abs(ground.Y - place.Y) > Level || waterManager.IsInWater(ground + Vector3.UnitY * Ford))
            return null;
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            if (FindTop(ground + Vector3.Transform(new(x * size.X / 2, 0, z * size.Z / 2), turn), Step) is null) return null;
        return ground;
    }

    /// <summary>The highest solid point at a place.</summary>
    /// <param name="within">Metres above and below the place.</param>
    private Vector3? FindTop(Vector3 place, float within) =>
        Physics.Ray(place + Vector3.UnitY * within, -Vector3.UnitY, within * 2, out var top, new(solidLayer)) ? top.Point : null;
}
