namespace Ostrel.Zelkor.Mission;

/// <summary>The points of a race, and the distances between them.</summary>
internal sealed class RaceCourse
{
    private readonly float[] rests;

    public RaceCourse(Transform[] points)
    {
        (Points, rests) = (points, new float[points.Length]);
        for (var i = Last - 1; i >= 0; i--) rests[i] = rests[i + 1] + Vector3.Distance(points[i].Position, points[i + 1].Position);
    }

    public Transform[] Points { get; }
    public int Last => Points.Length - 1;
    public Vector3 Finish => Points[Last].Position;

    /// <summary>Metres along the course from this point to the finish.</summary>
    public float GetRest(int index) => rests[index];

    /// <summary>The point on the course that lies <paramref name="reach"/> metres before the finish, where a racer counts as arrived.</summary>
    public Vector3 GetLine(float reach)
    {
        var at = Last;
        while (at > 0 && Vector3.Distance(Points[at].Position, Finish) < reach) at--;
        return Finish + Maths.Normalise(Points[at].Position - Finish) * reach;
    }

    /// <summary>The direction of the course over the next metres from a point, or over the metres before it if they are negative.</summary>
    public Vector3 Along(int index, float metres)
    {
        var (to, step) = (index, MathF.Sign(metres));
        while (to + step >= 0 && to + step <= Last && MathF.Abs(rests[to] - rests[index]) < MathF.Abs(metres)) to += step;
        return (Points[to].Position - Points[index].Position) with { Y = 0 };
    }

    /// <summary>The degrees by which the course turns at a point.</summary>
    public float TurnAt(int index, float metres) => Maths.Angle(-Along(index, -metres), Along(index, metres));
}
