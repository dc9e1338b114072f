namespace Ostrel.Zelkor.Content;

/// <summary>The small meshes that particles consist of. They are white, because each particle has its own colour.</summary>
internal static class Bits
{
    private static readonly Mesh ball = Make(m => m.Blob(Vector3.Zero, new(0.5f), 5, 9, White, White, new Random(3)));
    private static readonly Mesh chip = Make(m => m.Box(new(-0.5f, -0.16f, -0.3f), new(0.5f, 0.16f, 0.3f), White));
    private static readonly Mesh star = Make(Star);

    internal const uint White = 0xFFFFFFFF;

    /// <summary>Smoke, dust, foam.</summary>
    internal static readonly Shape Puff = new(ball, EffectMaterials.Smoke);

    /// <summary>A ball of fire.</summary>
    internal static readonly Shape Fireball = new(ball, EffectMaterials.Fire);

    /// <summary>A tongue of fire, which points up.</summary>
    internal static readonly Shape Flame = new(Make(m => m.Loft(
    [
        Mesh.Ring(new(0, -0.42f, 0), 0.1f, 0.1f, 6), Mesh.Ring(new(0.02f, -0.28f, 0), 0.27f, 0.25f, 6), Mesh.Ring(new(-0.02f, -0.02f, 0.02f), 0.3f, 0.3f, 6),
        Mesh.Ring(new(0.03f, 0.3f, -0.02f), 0.17f, 0.18f, 6), Mesh.Ring(new(0.1f, 0.75f, 0), 0.01f, 0.01f, 6),
    ], (_, _) => White)), EffectMaterials.Fire);

    /// <summary>Blood, water, acid.</summary>
    internal static readonly Shape Drop = new(Make(m => m.Blob(Vector3.Zero, new(0.5f), 3, 5, White, White, new Random(5))), Material.Plain);

    /// <summary>A flat puddle.</summary>
    internal static readonly Shape Pool = new(Make(m => m.Face([.. Mesh.Ring(Vector3.Zero, 0.5f, 0.42f, 9)], -Vector3.UnitY, White)), Material.Plain);

    /// <summary>Splinters, rubble, plates.</summary>
    internal static readonly Shape Chip = new(chip, Material.Plain);
    internal static readonly Shape HotChip = new(chip, Material.Shining);

    internal static readonly Shape Paper = new(Make(m => m.Box(new(-0.5f, -0.01f, -0.35f), new(0.5f, 0.01f, 0.35f), White)), Material.Plain);
    internal static readonly Shape Shell = new(Make(m => m.Beam(new(0, 0, -0.5f), new(0, 0, 0.5f), 0.35f, White)), Material.Plain);
    internal static readonly Shape Shard = new(Make(m => Spike(m, 0.16f, 1)), Material.Shining);
    internal static readonly Shape BrightStar = new(star, Material.Shining);

    /// <summary>The cross of healing.</summary>
    internal static readonly Shape Cross = new(Make(m =>
    {
        m.Box(new(-0.5f, -0.17f, -0.12f), new(0.5f, 0.17f, 0.12f), White);
        m.Box(new(-0.17f, -0.5f, -0.12f), new(0.17f, 0.5f, 0.12f), White);
    }), Material.Shining);

    /// <summary>The flash before the barrel of a gun, in several shapes, so that two shots do not look the same.</summary>
    internal static readonly Shape[] Blazes =
    [
        Blaze((0, 0, 1.15f), (0.5f, 0.7f, 0.5f), (2.4f, 0.9f, 0.34f), (4.4f, 0.6f, 0.44f)),
        Blaze((0, 0.12f, 0.8f), (1.2f, 0.45f, 0.72f), (3.3f, 1, 0.42f), (5, 0.8f, 0.3f), (2.1f, 1.2f, 0.26f)),
        Blaze((0, 0, 0.95f), (0, 1.15f, 0.46f), (3.1f, 1.15f, 0.4f)),
        Blaze((3.6f, 0.15f, 0.9f), (0.9f, 0.35f, 0.6f), (5.5f, 0.7f, 0.5f), (2.6f, 0.8f, 0.38f)),
    ];

    /// <summary>A bullet hole: dark, with a pale, uneven edge.</summary>
    internal static readonly Shape Hole = new(Make(m =>
    {
        float[] edge = [0.5f, 0.36f, 0.47f, 0.33f, 0.44f, 0.5f, 0.34f, 0.42f, 0.38f];
        Vector3[] Around(float size, float z) =>
            [.. edge.Select((far, i) => new Vector3(MathF.Cos(i * MathF.Tau / edge.Length) * far * size,
            MathF.Sin(i * MathF.Tau / edge.Length) * far * size, z))];
        m.Face(Around(1, 0), -Vector3.UnitZ, Mesh.Rgb(0xB9AFA2, 255));
        m.Face(Around(0.5f, 0.03f), -Vector3.UnitZ, Mesh.Rgb(0x2B2730, 255));
    }), Material.Plain);

    /// <summary>The flat ring of an explosion's shock wave.</summary>
    internal static readonly Shape Wave = new(Make(m =>
    {
        const int sides = 28;
        for (var i = 0; i < sides; i++)
        {
            Vector3 At(int side, float radius, float height) =>
                new(MathF.Cos(side * MathF.Tau / sides) * radius, height, MathF.Sin(side * MathF.Tau / sides) * radius);
            m.Face([At(i, 0.44f, 0), At(i, 0.5f, 0.03f), At(i + 1, 0.5f, 0.03f), At(i + 1, 0.44f, 0)], -Vector3.UnitY, White);
        }
    }), Material.Clear);

    /// <summary>The box of glass around a thing that is being delivered.</summary>
    internal static readonly Shape Panes = new(Make(m => m.Box(new(-0.5f), new(0.5f), White)), Material.Clear);

    /// <summary>All meshes. They are sent to the graphics card while the game loads, so that the first explosion does not make it stutter.</summary>
    internal static readonly Shape[] All = [Puff, Fireball, Flame, Drop, Pool, Chip, HotChip, Paper, Shell,
        Shard, BrightStar, Cross, .. Blazes, Hole, Wave, Panes];

    private static Mesh Make(Action<Mesh> build)
    {
        var mesh = new Mesh();
        build(mesh);
        return mesh;
    }

    /// <summary>A flash of several thin tongues.</summary>
    /// <param name="tongues">For each tongue: its position around the barrel and its angle to the barrel, both in radians, and its length.</param>
    private static Shape Blaze(params (float Around, float Leans, float Long)[] tongues) => new(Make(m =>
    {
        foreach (var (around, leans, length) in tongues)
        {
            var turn = Matrix4x4.CreateRotationX(MathF.PI / 2 - leans) * Matrix4x4.CreateRotationZ(around);
            m.Add(Make(one => Spike(one, 0.05f + length * 0.09f, length)), vertex => vertex with { Position = Vector3.Transform(vertex.Position, turn) });
        }
    }), Material.Shining);

    private static void Spike(Mesh m, float wide, float high)
    {
        Vector3[] foot = [new(wide, 0, 0), new(0, 0, wide), new(-wide, 0, 0), new(0, 0, -wide)];
        for (var i = 0; i < 4; i++)
        {
            m.Face([foot[i], new(0, high, 0), foot[(i + 1) % 4]], new(0, high * 0.2f, 0), White);
            m.Face([foot[i], new(0, -high * 0.25f, 0), foot[(i + 1) % 4]], new(0, high * 0.2f, 0), White);
        }
    }

    private static void Star(Mesh m)
    {
        for (var i = 0; i < 10; i++)
        {
            Vector3 At(int corner) =>
                new(MathF.Sin(corner * MathF.PI / 5) * (corner % 2 == 0 ? 0.5f : 0.22f),
                MathF.Cos(corner * MathF.PI / 5) * (corner % 2 == 0 ? 0.5f : 0.22f), 0);
            m.Face([new(0, 0, 0.12f), At(i), At(i + 1)], Vector3.Zero, White);
            m.Face([new(0, 0, -0.12f), At(i), At(i + 1)], Vector3.Zero, White);
        }
    }
}
