namespace Ostrel.Zelkor.Mission;

/// <summary>The path from the lane into a parking gap. It begins along the lane and ends along the kerb.</summary>
internal sealed class KerbWay(Vector3 from, Quaternion turn, RoadPoint gap)
{
    private readonly Vector3 leave = Vector3.Transform(Vector3.UnitZ, turn) * Vector3.Distance(from, gap.Point),
        arrive = Vector3.Transform(Vector3.UnitZ, gap.Rotation) * Vector3.Distance(from, gap.Point);
    private float share;

    public RoadPoint Gap => gap;

    /// <summary>The metres that are left, roughly.</summary>
    public float Left => (1 - share) * arrive.Length();

    public (Vector3 Place, Vector3 Ahead) Go(float metres)
    {
        share = MathF.Min(1, share + metres / MathF.Max(1, Ahead(share).Length()));
        var (t, t2, t3) = (share, share * share, share * share * share);
        return (from * (2 * t3 - 3 * t2 + 1) + leave * (t3 - 2 * t2 + t) + gap.Point * (3 * t2 - 2 * t3) + arrive * (t3 - t2), Ahead(share));
    }

    private Vector3 Ahead(float t) => (from - gap.Point) * (6 * t * t - 6 * t) + leave * (3 * t * t - 4 * t + 1) + arrive * (3 * t * t - 2 * t);
}

/// <summary>Lets some drivers park where they come past a gap.</summary>
internal sealed class KerbParking(TrafficRoads roads, RandomSource random, LayerMask solid)
{
    /// <summary>Where a gap must be, in metres from the car, so that it can get in without backing.</summary>
    private static readonly RangedFloat
        ahead = new(9, 15),
        aside = new(1.5f, 4.2f); // to the right

    /// <summary>A path into a gap for a driver who has just reached a point of his lane; null if he drives on.</summary>
    /// <param name="share">The share of drivers who take a gap that they come past.</param>
    public KerbWay? Find(TrafficCar car, float share)
    {
        if (!car.Info.IsCanParking || car.Velocity < 2 || random.Next() > share) return null;
        return roads.FindParking(car.Transform, ahead, aside) is { } gap && IsFree(gap, car) ? new(car.Transform.Position, car.Transform.Rotation, gap) : null;
    }

    /// <summary>Whether the gap is free, and the place behind it as well, because the path leads over it.</summary>
    private bool IsFree(RoadPoint gap, TrafficCar car)
    {
        var size = new Vector3(car.Info.VehicleDimensions.X, 0.8f, 11);
        var middle = gap.Point + Vector3.Transform(new(0, 1, car.Info.VehicleDimensions.Z / 2 + 0.3f - size.Z / 2), gap.Rotation);
        return Physics.IsFree(Form.Box(middle, size, gap.Rotation), solid);
    }
}
