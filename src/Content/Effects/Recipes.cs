/*
 * Builds emitters that are set up but do not start by themselves: an effect such as Strike
 * attaches them to its objects and calls Play. Two patterns run through the methods: a Burst
 * within a very short Duration for things that happen once, and a Rate without a Duration for fire
 * and smoke that go on until stopped. Each call makes a new ParticleView with its own gradient
 * from Fade, so a caller can change one without touching another. The growth curves below are
 * shared instances, however, and a change to one reaches every recipe that uses it.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The kinds of particles that effects are mixed from. Each is one emitter, and an effect consists of several.</summary>
internal static class Recipes
{
    /// <summary>The growth of smoke: fast at first, then slower while it gets thinner.</summary>
    internal static readonly Curve Spread = new(new CurveKey(0, 0.3f, 0, 5), new CurveKey(0.25f, 0.95f, 1, 1), new CurveKey(1, 1.6f, 0.6f));

    /// <summary>
    /// Goes from full size at birth to nothing at the end of life, so a particle with this growth
    /// is gone by its last moment even if its colour stays opaque.
    /// </summary>
    internal static readonly Curve Shrink = new(new CurveKey(0, 1), new CurveKey(1, 0, -2.5f));
    /// <summary>
    /// Starts at 0.4 of the size, is full at 0.35 of the life and ends at 0: a fireball that lives
    /// one second is largest after 0.35 seconds. Because the size ends at 0, the recipes with this
    /// curve keep an opacity of 1 in their last stop. Spread ends at 1.6 instead, so the recipes
    /// that use it must fade their opacity to 0, or large puffs would vanish abruptly.
    /// </summary>
    internal static readonly Curve Pop = new(new CurveKey(0, 0.4f, 0, 8), new CurveKey(0.35f, 1), new CurveKey(1, 0, -2));

    /// <summary>
    /// A Duration in seconds, short enough that the whole Burst comes out as one event. It goes
    /// together with Burst; the recipes that set a Rate leave Duration alone, since this value
    /// would end them almost at once.
    /// </summary>
    private const float Once = 0.01f;

    /// <summary>
    /// At is a share of the particle's life from 0 to 1. The stops are passed on in the order
    /// given, neither sorted nor checked, so list them in ascending order as the recipes do. Puffs
    /// with an opacity of 0.9, for example, gives 0.9 at 0, 0.675 at 0.45 and 0 at 1.
    /// </summary>
    internal static Gradient Fade(params ReadOnlySpan<(float At, long Rgb, float Opacity)> stops)
    {
        // The span is only valid during the call, so the stops are copied into an array that can
        // outlive it.
        var colours = new (float, Vector4)[stops.Length];
        // Opacity is passed separately because the Rgb values hold only red, green and blue; the
        // Colour then converts implicitly to the Vector4 of the tuple.
        for (var i = 0; i < stops.Length; i++) colours[i] = (stops[i].At, new Colour((uint)stops[i].Rgb, stops[i].Opacity));
        return new(colours);
    }

    /// <summary>Short lines of light that fly apart and fall.</summary>
    internal static ParticleView Sparks(int count, float speed, float open = 40, uint hot = 0xFFF3C0, uint cold = 0xFF7A1E, float life = 0.45f) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = count, Lifetime = new(life * 0.4f, life), Speed = new(speed * 0.3f, speed), Size = new(0.03f, 0.07f),
        Form = EmitterForm.Cone, FormSize = new(0.03f, open, 0), Force = new(0, -9.8f, 0), Drag = 1.5f, Tail = 0.06f, Shines = true,
        Fading = Fade((0, hot, 1), (0.3f, cold, 1), (0.7f, cold, 0.9f), (1, cold, 0)),
    };

    /// <summary>Dust or smoke in puffs.</summary>
    internal static ParticleView Puffs(int count, float size, float speed, float life, uint from, uint to, float open = 50,
        float rise = 0.6f, float opacity = 0.9f) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = count, Lifetime = new(life * 0.6f, life), Speed = new(speed * 0.4f, speed), Size = new(size * 0.6f, size),
        Form = EmitterForm.Cone, FormSize = new(size * 0.3f, open, 0), Force = new(0, rise, 0), Drag = 3, Spin = new(-40, 40),
        Mesh = Bits.Puff, Growth = Spread,
        Fading = Fade((0, from, opacity), (0.45f, to, opacity * 0.75f), (1, to, 0)),
    };

    /// <summary>Balls of fire that burn out from yellow to dark red.</summary>
    internal static ParticleView Fireballs(int count, float size, float speed, float life, float open = 60) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = count, Lifetime = new(life * 0.45f, life), Speed = new(speed * 0.15f, speed),
        Size = new(size * 0.4f, size),
        Form = EmitterForm.Cone, FormSize = new(size * 0.2f, open, 0), Force = new(0, 4, 0), Drag = 4.5f, Spin = new(-90, 90),
        Mesh = Bits.Fireball, Growth = Pop,
        Fading = Fade((0, 0xFFE08A, 1), (0.18f, 0xFFA82E, 1), (0.45f, 0xF2641A, 1), (0.75f, 0xB4300F, 1), (1, 0x4A1E16, 1)),
    };

    /// <summary>Solid bits that are thrown out, bounce and come to rest.</summary>
    internal static ParticleView Rubble(Shape shape, int count, float size, float speed, uint colour, uint other, float open = 60, float life = 1.6f) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = count, Lifetime = new(life * 0.6f, life), Speed = new(speed * 0.3f, speed), Size = new(size * 0.4f, size),
        Form = EmitterForm.Cone, FormSize = new(size, open, 0), Force = new(0, -9.8f, 0), Drag = 0.3f, Spin = new(-700, 700), Mesh = shape,
        Bounce = 0.35f, Floor = GameLayers.City,
        Growth = new(new CurveKey(0, 1), new CurveKey(0.8f, 1), new CurveKey(1, 0)), Fading = Fade((0, colour, 1), (1, other, 1)),
    };

    /// <summary>Flames that burn until they are stopped.</summary>
    internal static ParticleView Burning(float rate, float size, Vector3 area, float speed = 1.4f, uint hot = 0xFFC24A,
        uint warm = 0xFF7E1C, uint cold = 0xB02C0E) => new()
    {
        PlaysAtOnce = false, Rate = rate, Lifetime = new(0.35f, 0.75f), Speed = new(speed * 0.4f, speed),
        Size = new(size * 0.6f, size * 1.3f), Form = EmitterForm.Box, FormSize = area,
        Force = new(0, 1.5f, 0), Spin = new(-160, 160), Mesh = Bits.Flame, IsLevel = true, ThrowsShadow = false, Growth = Pop,
        Fading = Fade((0, hot, 1), (0.4f, warm, 1), (1, cold, 1)),
    };

    /// <summary>Smoke that goes on until it is stopped: it rises, drifts and thins.</summary>
    internal static ParticleView Smoking(float rate, float size, float life, uint from, uint to, Vector3 area = default, float opacity = 0.8f) => new()
    {
        PlaysAtOnce = false, Rate = rate, Lifetime = new(life * 0.7f, life), Speed = new(1, 1.8f), Size = new(size * 0.6f, size),
        Form = EmitterForm.Box, FormSize = area,
        Force = new(0.35f, 0.35f, 0.1f), Drag = 0.25f, Spin = new(-35, 35), Mesh = Bits.Puff, Growth = Spread,
        Fading = Fade((0, from, opacity), (0.4f, to, opacity * 0.7f), (1, to, 0)),
    };

    /// <summary>A soft light that grows quickly and disappears.</summary>
    internal static ParticleView Flash(float size, uint colour, float life = 0.12f, float opacity = 0.9f) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = 1, Lifetime = new(life), Speed = default, Size = new(size), Shines = true, Lights = size * 3,
        Fading = Fade((0, colour, opacity), (1, colour, 0)), Growth = new(new CurveKey(0, 0.6f, 0, 3), new CurveKey(1, 1.2f)),
    };

    /// <summary>Signs that turn and rise around a person.</summary>
    internal static ParticleView Rising(Shape shape, int count, uint colour, float size = 0.2f, float life = 1.1f) => new()
    {
        PlaysAtOnce = false, Duration = Once, Burst = count, Delay = new(0, 0.5f), Lifetime = new(life * 0.7f, life),
        Speed = new(0.8f, 1.5f), Size = new(size * 0.6f, size),
        Form = EmitterForm.Box, FormSize = new(1, 1.2f, 1), IsLocal = true, Spin = new(-160, 160), Mesh = shape, Growth = Pop,
        Fading = Fade((0, colour, 1), (1, colour, 1)),
    };
}
