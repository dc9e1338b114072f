namespace Ostrel.Zelkor.Content;

/// <summary>
/// The kinds of particles that effects are mixed from. Each is one emitter; an effect is a main emitter with others
/// below it, which play along.
/// </summary>
internal static class Recipes
{
    /// <summary>Grows quickly, holds, and shrinks away: solid bodies need no fading.</summary>
    internal static readonly Curve Swell = new(new CurveKey(0, 0.25f, 0, 6), new CurveKey(0.25f, 1, 0.6f, 0.6f), new CurveKey(0.6f, 1.15f), new CurveKey(1, 0, -3.5f));

    internal static readonly Curve Shrink = new(new CurveKey(0, 1), new CurveKey(1, 0, -2.5f));
    internal static readonly Curve Pop = new(new CurveKey(0, 0.4f, 0, 8), new CurveKey(0.35f, 1), new CurveKey(1, 0, -2));

    private const float Once = 0.01f;

    internal static Gradient Fade(params ReadOnlySpan<(float At, long Rgb, float Opacity)> stops)
    {
        var colours = new (float, Vector4)[stops.Length];
        for (var i = 0; i < stops.Length; i++) colours[i] = (stops[i].At, new Colour((uint)stops[i].Rgb, stops[i].Opacity));
        return new(colours);
    }

    /// <summary>Short lines of light that fly apart and fall.</summary>
    internal static ParticleView Sparks(int count, float speed, float open = 40, uint hot = 0xFFF3C0, uint cold = 0xFF7A1E, float life = 0.45f) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = count, Lifetime = new(life * 0.4f, life), Speed = new(speed * 0.3f, speed), Size = new(0.02f, 0.05f),
        Form = EmitterForm.Cone, FormSize = new(0.03f, open, 0), Force = new(0, -9.8f, 0), Drag = 1.5f, Tail = 0.05f, Shines = true,
        Fading = Fade((0, hot, 1), (0.5f, cold, 0.9f), (1, cold, 0)),
    };

    /// <summary>Dust or smoke in solid puffs.</summary>
    internal static ParticleView Puffs(int count, float size, float speed, float life, uint from, uint to, float open = 50, float rise = 0.6f) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = count, Lifetime = new(life * 0.6f, life), Speed = new(speed * 0.4f, speed), Size = new(size * 0.5f, size),
        Form = EmitterForm.Cone, FormSize = new(size * 0.3f, open, 0), Force = new(0, rise, 0), Drag = 3, Spin = new(-60, 60), Mesh = Bits.Puff, Growth = Swell,
        Fading = Fade((0, from, 1), (1, to, 1)),
    };

    /// <summary>Balls of fire that burn out from white to dark red.</summary>
    internal static ParticleView Fireballs(int count, float size, float speed, float life, float open = 80) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = count, Lifetime = new(life * 0.5f, life), Speed = new(speed * 0.3f, speed), Size = new(size * 0.5f, size),
        Form = EmitterForm.Cone, FormSize = new(size * 0.2f, open, 0), Force = new(0, 2.5f, 0), Drag = 4, Spin = new(-90, 90), Mesh = Bits.Flame, Growth = Pop,
        Fading = Fade((0, 0xFFF6D8, 1), (0.12f, 0xFFC040, 1), (0.32f, 0xFF7A1E, 1), (0.6f, 0xD93A14, 1), (1, 0x5A1A16, 1)),
    };

    /// <summary>Solid bits that are thrown out, bounce and come to rest.</summary>
    internal static ParticleView Rubble(Shape shape, int count, float size, float speed, uint colour, uint other, float open = 60, float life = 1.6f) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = count, Lifetime = new(life * 0.6f, life), Speed = new(speed * 0.3f, speed), Size = new(size * 0.4f, size),
        Form = EmitterForm.Cone, FormSize = new(size, open, 0), Force = new(0, -9.8f, 0), Drag = 0.3f, Spin = new(-700, 700), Mesh = shape, Bounce = 0.35f, Floor = GameLayers.City,
        Growth = new(new CurveKey(0, 1), new CurveKey(0.8f, 1), new CurveKey(1, 0)), Fading = Fade((0, colour, 1), (1, other, 1)),
    };

    /// <summary>Flames that go on until they are stopped.</summary>
    internal static ParticleView Burning(float rate, float size, Vector3 area, float speed = 1.6f, uint hot = 0xFFE79A, uint warm = 0xFF9A2A, uint cold = 0x9C2410) => new()
    {
        PlaysAtOnce = false, Rate = rate, Lifetime = new(0.35f, 0.8f), Speed = new(speed * 0.5f, speed), Size = new(size * 0.5f, size), Form = EmitterForm.Box, FormSize = area,
        Force = new(0, 1.5f, 0), Spin = new(-120, 120), Mesh = Bits.Flame, Growth = Pop, Fading = Fade((0, hot, 1), (0.35f, warm, 1), (1, cold, 1)),
    };

    /// <summary>Smoke that goes on until it is stopped: it rises, drifts and thins.</summary>
    internal static ParticleView Smoking(float rate, float size, float life, uint from, uint to, Vector3 area = default) => new()
    {
        PlaysAtOnce = false, Rate = rate, Lifetime = new(life * 0.7f, life), Speed = new(0.8f, 1.5f), Size = new(size * 0.6f, size), Form = EmitterForm.Box, FormSize = area,
        Force = new(0.35f, 0.35f, 0.1f), Drag = 0.25f, Spin = new(-35, 35), Mesh = Bits.Puff, Growth = Swell, Fading = Fade((0, from, 1), (1, to, 1)),
    };

    /// <summary>One soft light that swells and is gone.</summary>
    internal static ParticleView Flash(float size, uint colour, float life = 0.12f, float opacity = 0.9f) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = 1, Lifetime = new(life), Speed = default, Size = new(size), Shines = true,
        Fading = Fade((0, colour, opacity), (1, colour, 0)), Growth = new(new CurveKey(0, 0.6f, 0, 3), new CurveKey(1, 1.2f)),
    };

    /// <summary>Signs that rise around somebody, turning.</summary>
    internal static ParticleView Rising(Shape shape, int count, uint colour, float size = 0.16f, float life = 1.1f) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = count, Delay = new(0, 0.5f), Lifetime = new(life * 0.7f, life), Speed = new(0.8f, 1.5f), Size = new(size * 0.6f, size),
        Form = EmitterForm.Box, FormSize = new(0.9f, 1.2f, 0.9f), IsLocal = true, Spin = new(-160, 160), Mesh = shape, Growth = Pop, Fading = Fade((0, colour, 1), (1, colour, 1)),
    };
}
