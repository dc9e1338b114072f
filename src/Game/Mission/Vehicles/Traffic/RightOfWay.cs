namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Tells who may drive over a crossing. A driver waits if his path crosses that of somebody who is on the crossing, or if he would have to
/// stop in its middle. So no crossing is ever blocked for good, with or without lights.
/// </summary>
internal sealed class RightOfWay(TrafficRoads roads, List<TrafficCar> cars, LayerMask obstacles, LayerMask barriers, Func<int, bool> isPlayers)
{
    /// <summary>Metres. The paths of two cars cross if they come nearer to each other than this.</summary>
    private const float Room = 2.3f;

    private const float LargestCrossing = 50;

    /// <summary>Metres. When two crossings are as close as this, only one car can wait between them.</summary>
    private const float ShortWay = 9;

    /// <summary>Metres that must be free.</summary>
    private const float
        Beside = 0.35f, // to each side of a car that drives over the crossing
        Behind = 5; // beyond the crossing, for the car to stand

    private readonly Vector3[] own = new Vector3[16], others = new Vector3[16];
    private readonly Collider[] found = new Collider[32];
    private readonly Collider[] barrier = new Collider[1];

    /// <summary>Whether a car may drive over the crossing after its next point.</summary>
    public bool IsGiven(TrafficCar asking)
    {
        var entry = asking.NextNode!;
        if (IsClosed(entry)) return false;
        var length = Way(own, entry.Point, asking.AfterNext!, out var exit);
        asking.BarredBy = FindBar(asking, length, exit);
        if (asking.IsBarred && (asking.HeldUpInAll < Patience.FeelsPast || isPlayers(asking.BarredBy))) return false;
        asking.BarredBy = -1;
        asking.FindsNoRoom = asking.HeldUpInAll < Patience.LosesHope && IsFull(asking, own[length - 1], exit);
        if (asking.FindsNoRoom) return false;
        // Only the first car in a row can claim that it has waited longer than others.
        var waited = MathF.Max(Patience.GoesFirst, IsAtTheLine(asking) ? asking.HeldUp : 0);
        foreach (var other in cars)
        {
            // Cars that the traffic does not lead have no turn. They only count as obstacles.
            if (other == asking || other is not { IsLed: true, NextNode: not null }
                || Vector3.DistanceSquared(other.LastPosition, entry.Point) > LargestCrossing * LargestCrossing) continue;
            if (other.HasRightOfWay)
            {
                // Two cars from the same line follow each other. If the other driver waits for the car that asks, he does not count either, or both would wait
                // for ever.
                if (other.Entry != entry && !TrafficDriver.WaitsFor(other, asking) && Crosses(length, other)) return false;
            }
            // A car that could not go anyway does not keep others waiting.
            else if (IsAtTheLine(other) && other is { IsBarred: false, FindsNoRoom: false } && other.HeldUp > waited && other.NextNode != entry
                && !IsClosed(other.NextNode) && Crosses(length, other)) return false;
        }
        return true;
    }

    /// <summary>Whether the light is red. An obstacle that only drivers notice then stands just past the line.</summary>
    public bool IsClosed(RoadPoint entry) =>
        Physics.Overlap(Form.Sphere(entry.Point + Vector3.Transform(new(0, 1, 1.2f), entry.Rotation), 0.3f), barrier, barriers) > 0;

    /// <summary>
    /// Finds an obstacle on the car's path over the crossing: the player's car, a wreck, or a car that was knocked about. Cars that the
    /// traffic leads do not count, because they look out for each other.
    /// </summary>
    private int FindBar(TrafficCar asking, int length, RoadPoint exit)
    {
        var (width, half) = (asking.Info.VehicleDimensions.X + 2 * Beside, new Vector3(0, 1.1f, 0));
        for (var i = 1; i <= length; i++)
        {
            var (from, to) = (own[i - 1], i < length ? own[i] : own[i - 1] + Vector3.Transform(Vector3.UnitZ, exit.Rotation) * Behind);
            if (Vector3.DistanceSquared(from, to) < 0.01f) continue;
            var count = Physics.Overlap(Form.Box((from + to) / 2 + half, new(width, 1.2f, Vector3.Distance(from, to)), Maths.LookRotation(to - from)),
                found, obstacles);
            for (var j = 0; j < count; j++)
            {
                var root = found[j].Object.Root;
                found[j] = null!;
                if (root != asking.Transform.Object && root.Get<IVehiclePresenter>() is { } shown && cars.Showing(root) is not { IsLed: true }) return shown.ID;
            }
        }
        return -1;
    }

    /// <summary>Whether the car is the first in its row. Those behind it wait for it.</summary>
    private static bool IsAtTheLine(TrafficCar car) =>
        car.AfterNext is { IsCrossing: true } && Vector3.DistanceSquared(car.LastPosition, car.NextNode!.Point) < 3.5f * 3.5f;

    private bool Crosses(int length, TrafficCar other)
    {
        var start = other.HasRightOfWay ? other.LastPosition - Vector3.Transform(Vector3.UnitZ, other.LastRotation) * 2 : other.NextNode!.Point;
        var count = Way(others, start, other.NextNode!.IsCrossing || !other.AfterNext!.IsCrossing ? other.NextNode : other.AfterNext, out _);
        for (var i = 1; i < length; i++)
            for (var j = 1; j < count; j++)
                if (Flat.Distance(own[i - 1], own[i], others[j - 1], others[j]) < Room && MathF.Abs(own[i].Y - others[j].Y) < 3) return true;
        return false;
    }

    /// <summary>Fills in the path over the crossing, up to the first point beyond it, and returns the number of its points.</summary>
    private int Way(Vector3[] way, Vector3 from, RoadPoint next, out RoadPoint exit)
    {
        way[0] = from;
        var count = 1;
        while (next.IsCrossing && next.LinkedPointIndexes.Count > 0 && count < way.Length - 1)
        {
            way[count++] = next.Point;
            next = roads.Next(next, 0)!;
        }
        way[count++] = next.Point;
        exit = next;
        return count;
    }

    /// <summary>The stopping line of the next crossing. Null if the crossings are so far apart that two cars can wait between them.</summary>
    private RoadPoint? FindNextLine(RoadPoint exit)
    {
        var (line, way) = (exit, 0f);
        while (way < ShortWay && line.LinkedPointIndexes.Count > 0 && roads.Next(line, 0) is { } next)
        {
            if (next.IsCrossing) return line;
            way += Vector3.Distance(line.Point, next.Point);
            line = next;
        }
        return null;
    }

    private bool IsOnItsWay(TrafficCar car, RoadPoint exit, RoadPoint line)
    {
        if (car.NextNode is not { } next || Vector3.DistanceSquared(car.LastPosition, exit.Point) > LargestCrossing * LargestCrossing) return false;
        // This car does not stop between the crossings.
        if (next == line && car.HasRightOfWay && exit != line) return false;
        if (next == exit || next == line) return true;
        if (!car.HasRightOfWay) return false;
        var to = car.AfterNext;
        for (var i = 0; i < own.Length && to is { IsCrossing: true, LinkedPointIndexes.Count: > 0 }; i++) to = roads.Next(to, 0);
        return to == exit;
    }

    /// <summary>Whether somebody stands just beyond the crossing, or will stand there. Between two close crossings there is room for one car.</summary>
    private bool IsFull(TrafficCar asking, Vector3 end, RoadPoint exit)
    {
        if (FindNextLine(exit) is { } line)
            foreach (var other in cars)
                if (other != asking && !other.Parking && IsOnItsWay(other, exit, line)) return true;
        var behind = end + Vector3.Transform(Vector3.UnitZ, exit.Rotation) * 2;
        foreach (var other in cars)
            if (other != asking && !other.Parking && other.Velocity < 0.8f && Vector3.DistanceSquared(other.LastPosition, behind) < 5 * 5
                && MathF.Abs(Vector3.Dot(other.LastPosition - end, Vector3.Transform(Vector3.UnitX, exit.Rotation))) < 1.5f) return true;
        return false;
    }
}

/// <summary>Distances without height.</summary>
public static class Flat
{
    /// <summary>The distance between two lines, from a to b and from c to d.</summary>
    public static float Distance(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        Vector2 p = new(a.X, a.Z), q = new(b.X, b.Z), r = new(c.X, c.Z), s = new(d.X, d.Z);
        if (Cross(q - p, r - p) * Cross(q - p, s - p) < 0 && Cross(s - r, p - r) * Cross(s - r, q - r) < 0) return 0;
        return MathF.Sqrt(MathF.Min(MathF.Min(Squared(p, r, s), Squared(q, r, s)), MathF.Min(Squared(r, p, q), Squared(s, p, q))));
    }

    private static float Squared(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        var length = way.LengthSquared();
        var share = length > 0 ? Maths.Clamp01(Vector2.Dot(point - from, way) / length) : 0;
        return Vector2.DistanceSquared(point, from + way * share);
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
