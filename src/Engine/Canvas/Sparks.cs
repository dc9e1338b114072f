namespace Ostrel.Engine;

/// <summary>Small signs that fly up from the middle of their element and fall, for rewards. They also move while the game is paused.</summary>
public sealed class Sparks(Icon icon, params Colour[] colours) : Visual
{
    private readonly RandomSource chance = new(3);
    private readonly List<Spark> flying = [];

    public float Size { get; init; } = 26;

    /// <summary>The greatest speed at the start, in units a second. The slowest sparks have half of it.</summary>
    public float Speed { get; init; } = 620;

    /// <summary>How fast the sparks are pulled down, in units a second squared.</summary>
    public float Weight { get; init; } = 900;
    public float Seconds { get; init; } = 1.4f;

    /// <summary>The greatest angle to the vertical at the start, in degrees.</summary>
    public float Spread { get; init; } = 60;

    public int Count => flying.Count;

    public void Emit(int count = 1)
    {
        for (; count > 0; count--)
        {
            var (across, up) = MathF.SinCos(chance.Range(-Spread, Spread) * Maths.ToRadians);
            var speed = new Vector2(across, -up) * Speed * chance.Range(0.5f, 1);
            flying.Add(new(Vector2.Zero, speed, chance.Range(0f, 360), chance.Range(-240f, 240), 0, chance.Pick(colours)));
        }
        Change();
    }

    public void Clear()
    {
        if (flying.Count == 0) return;
        flying.Clear();
        Change();
    }

    protected internal override void OnDisable()
    {
        Clear();
        base.OnDisable();
    }

    protected internal override void OnFrame()
    {
        if (flying.Count == 0) return;
        var seconds = Time.UnscaledDelta;
        for (var i = flying.Count - 1; i >= 0; i--)
        {
            var spark = flying[i];
            if (spark.Age + seconds >= Seconds)
            {
                flying.RemoveAt(i);
                continue;
            }
            flying[i] = spark with
            {
                At = spark.At + spark.Speed * seconds,
                Speed = spark.Speed + new Vector2(0, Weight * seconds),
                Turned = spark.Turned + spark.Spin * seconds,
                Age = spark.Age + seconds,
            };
        }
        Change();
    }

    protected override void Paint(Pen pen, Area place)
    {
        foreach (var spark in flying)
            pen.Icon(icon, place.Middle + spark.At, Size, spark.Colour.Share(MathF.Min(1, 3 * (1 - spark.Age / Seconds))), spark.Turned);
    }

    private readonly record struct Spark(Vector2 At, Vector2 Speed, float Turned, float Spin, float Age, Colour Colour);
}
