namespace Ostrel.Zelkor.Mission;

/// <summary>The points of a race, and how far each is from the last.</summary>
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

    /// <summary>From this point along the way to the finish.</summary>
    public float GetRest(int index) => rests[index];

    /// <summary>Where whoever comes along the way is so near to the finish, in metres, that he has arrived.</summary>
    public Vector3 GetLine(float reach)
    {
        var at = Last;
        while (at > 0 && Vector3.Distance(Points[at].Position, Finish) < reach) at--;
        return Finish + Maths.Normalise(Points[at].Position - Finish) * reach;
    }

    /// <summary>The way that it goes within so many metres from a point, or has come from there if they are negative.</summary>
    public Vector3 Along(int index, float metres)
    {
        var (to, step) = (index, MathF.Sign(metres));
        while (to + step >= 0 && to + step <= Last && MathF.Abs(rests[to] - rests[index]) < MathF.Abs(metres)) to += step;
        return (Points[to].Position - Points[index].Position) with { Y = 0 };
    }

    /// <summary>In degrees.</summary>
    public float TurnAt(int index, float metres) => Maths.Angle(-Along(index, -metres), Along(index, metres));
}
