namespace Ostrel.Zelkor.Mission;

/// <summary>Finds where an ordered vehicle comes down: at the kerb, else on the road, else beside the player. Ships need water.</summary>
internal sealed class LandingPlaces : ISubBean
{
    /// <summary>Not nearer to the player than this, on foot and in a car, and not farther.</summary>
    private const float MinimumDeliveryCarRadius = 5, FarDeliveryCarRadius = 15;
    internal const float MaximumDeliveryCarRadius = 50;

    /// <summary>Metres that must be free above a place beside the player.</summary>
    private const float Shaft = 24;

    /// <summary>How far wheels and box reach below a vehicle's place.</summary>
    private const float Underside = 0.6f;

    internal float checkSpawnCollisionRadius = 5;
    internal LayerMask checkSpawnLayer, solidLayer;

    /// <summary>Where boats can lie, all over the city.</summary>
    internal (Vector3 Place, Quaternion Turn)[] moorings = [];

    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRoadManager roadManager = null!;

    private readonly List<RoadPoint> activeParkingRoadPoints = [], activePoints = [], holdedRoadPoints = [];

    private float Nearest => playerManager.IsPlayerCarDrive() ? FarDeliveryCarRadius : MinimumDeliveryCarRadius;

    /// <summary>Keeps others from parking or landing there.</summary>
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

    /// <param name="isLeftTaken">Something comes down on the player's left already.</param>
    public (Vector3 Place, Quaternion Turn) Find(VehicleInfo info, bool isLeftTaken, out RoadPoint? roadPoint)
    {
        roadPoint = null;
        var player = playerManager.GetPlayerPosition();
        if (info.Prototype == VehiclePrototype.Ship && moorings.Length > 0)
            return moorings.MinBy(mooring => (!IsFree(mooring.Place), Vector3.DistanceSquared(mooring.Place, player)));
        roadPoint = FindClosestActiveParkingPlace(player) ?? FindClosestActivePlace(player);
        return roadPoint is null ? FindNearPlayerPlace(info.VehicleDimensions, isLeftTaken) : (roadPoint.Point, AlongTheRoad(roadPoint));
    }

    /// <summary>Whether nobody is, or will be in a moment, below what comes down there and is so high by now.</summary>
    public bool IsFreeBelow(Vector3 place, Quaternion turn, Vector3 size, float height, bool isOnRoad)
    {
        // Cars come fast, and along the road.
        var room = new Vector3(size.X + 1.2f, MathF.Min(height - Underside, 2), size.Z + (isOnRoad ? 4 : 1.2f));
        return room.Y <= 0 || Physics.IsFree(Form.Box(place + new Vector3(0, room.Y / 2, 0), room, turn), checkSpawnLayer);
    }

    private RoadPoint? FindClosestActiveParkingPlace(Vector3 target)
    {
        activeParkingRoadPoints.Clear();
        trafficManager.GetActiveParkingRoadPoints(activeParkingRoadPoints);
        return Closest(activeParkingRoadPoints, target);
    }

    private RoadPoint? FindClosestActivePlace(Vector3 target)
    {
        activePoints.Clear();
        trafficManager.GetActivePointsByDistance(activePoints, target, Nearest * Nearest);
        return Closest(activePoints, target);
    }

    private RoadPoint? Closest(List<RoadPoint> points, Vector3 target)
    {
        RoadPoint? best = null;
        var nearest = MaximumDeliveryCarRadius * MaximumDeliveryCarRadius;
        foreach (var point in points)
        {
            if (!point.Parking && !point.Spawner || holdedRoadPoints.Contains(point)) continue;
            var distance = Vector3.DistanceSquared(target, point.Point);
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

    /// <summary>On one side of him or the other, before or behind him: where nothing is in the way of what comes down.</summary>
    private (Vector3, Quaternion) FindNearPlayerPlace(Vector3 size, bool isLeftTaken)
    {
        var turn = Maths.Euler(0, playerManager.GetPlayerTransform().Euler.Y, 0);
        var (aside, along) = (new Vector3(size.X / 2 + Nearest, 0, 0), new Vector3(0, 0, size.Z / 2 + Nearest));
        if (!isLeftTaken) aside = -aside;
        foreach (var way in (ReadOnlySpan<Vector3>)[aside, -aside, along, -along])
            if (At(way) is var place && Physics.IsFree(Form.Box(place + new Vector3(0, Shaft / 2 + 0.5f, 0), size with { Y = Shaft }, turn), new(checkSpawnLayer | solidLayer)))
                return (place, turn);
        return (At(aside), turn);

        Vector3 At(Vector3 way) => playerManager.GetPlayerPosition() + Vector3.Transform(way, turn);
    }
}
