/*
 * Builds the barricades' meshes from boxes, beams and lofts, and lists each kind in one table with
 * its body size, reach and building method. The table holds the methods, not finished meshes, so
 * each call of Look makes a new one. Every mesh is laid out in metres around its middle, with its
 * foot at height 0. Gaps walks the same table and takes collider sizes through SizeOf, so a change
 * to a mesh does not move its body: both must be edited together.
 */
using static Ostrel.Engine.Mesh;

namespace Ostrel.Zelkor.Content;

/// <summary>Things that stop cars but not tanks. Their front looks along +Z.</summary>
internal static class Barricades
{
    public const uint Timber = 0x8A6A4C, Olive = 0x7E8658;
    private const uint DarkTimber = 0x6E5A40, Iron = 0x33363A, Red = 0xD8452F, White = 0xF4EFE4;

    /// <summary>Size is that of the body. Reach is how many metres away the thing is still drawn.</summary>
    public static readonly (Piece Piece, Vector3 Size, float Reach, Func<Mesh> Look)[] All =
    [
        (Piece.Sandbags, new(3.7f, 1.04f, 0.5f), 330, Sandbags), (Piece.Hedgehog, new(1, 1.1f, 1), 420, Hedgehog),
        (Piece.FieldGun, new(2.2f, 1.7f, 1.6f), 420, FieldGun), (Piece.PlankTank, new(3, 1.7f, 5.6f), 420, PlankTank),
        (Piece.ShootingBench, new(2, 0.95f, 0.5f), 330, ShootingBench), (Piece.Target, new(0.95f, 1.85f, 0.08f), 330, Target),
        (Piece.BalanceBeam, new(0.3f, 0.84f, 7), 330, BalanceBeam), (Piece.GateBar, new(0.5f, 1.2f, 0.5f), 420, GateBar),
        (Piece.CrashBarrier, new(1, 1, 0.5f), 330, CrashBarrier),
    ];

    /// <summary>
    /// Throws if the piece has no row in the table. Hedges have none, so Gaps takes their size from
    /// their scale instead.
    /// </summary>
    public static Vector3 SizeOf(Piece piece) => All.First(one => one.Piece == piece).Size;

    /// <summary>A wall of bags to take cover behind.</summary>
    private static Mesh Sandbags()
    {
        var mesh = new Mesh();
        for (var row = 0; row < 4; row++)
            for (var i = 0; i < 5 - row / 3; i++)
            {
                // Odd rows shift by half a bag, 0.36 m, so that joints do not lie above each
                // other. The fourth row has one bag fewer, because row / 3 becomes 1, and so it
                // sits centred from −1.08 to 1.08. Rows rise by 0.26 m but bags are 0.27 m high,
                // which leaves no slit between them.
                var at = new Vector3((i - 2 + row % 2 * 0.5f) * 0.72f, row * 0.26f, 0.03f * (i % 2));
                mesh.Box(at - new Vector3(0.35f, 0, 0.23f), at + new Vector3(0.35f, 0.27f, 0.23f), Rgb((i + row) % 3 == 0 ? 0xBBA67Cu : 0xCDB88Eu));
            }
        return mesh;
    }

    /// <summary>Three beams across each other that stop cars.</summary>
    private static Mesh Hedgehog()
    {
        var mesh = new Mesh();
        var iron = Rgb(0x7A5A48);
        mesh.Beam(new(-0.7f, 0, -0.5f), new(0.7f, 1.2f, 0.5f), 0.16f, iron);
        mesh.Beam(new(0.7f, 0, -0.5f), new(-0.7f, 1.2f, 0.5f), 0.16f, iron);
        // All three beams pass close to (0, 0.6, 0), where they seem joined. Their feet and tips
        // reach beyond the body, which is only 1 m wide and deep.
        mesh.Beam(new(0, 0, 0.85f), new(0, 1.2f, -0.75f), 0.16f, iron);
        return mesh;
    }

    /// <summary>A gun on two wheels, with its tail on the ground.</summary>
    private static Mesh FieldGun()
    {
        var mesh = new Mesh();
        uint paint = Rgb(Olive), dark = Rgb(Iron);
        // Ten points around the axle, which is 0.55 m high. With a radius of 0.55 the lowest point
        // (i = 5) just touches the ground, so axle height and outer radius must change together.
        static Vector3[] Wheel(float x, float radius) =>
            [.. Enumerable.Range(0, 10).Select(i => i * MathF.Tau / 10).Select(a => new Vector3(x, 0.55f + MathF.Cos(a) * radius, MathF.Sin(a) * radius))];
        foreach (var side in (int[])[-1, 1])
        {
            mesh.Loft([Wheel(side * 0.82f, 0.55f), Wheel(side * 1.06f, 0.55f)], (_, _) => dark);
            // The hub is 2 cm longer than the tyre at both ends; otherwise it would be hidden
            // inside.
            mesh.Loft([Wheel(side * 0.80f, 0.27f), Wheel(side * 1.08f, 0.27f)], (_, _) => paint);
            mesh.Beam(new(side * 0.3f, 0.6f, -0.1f), new(side * 1.3f, 0.12f, -3.2f), 0.2f, paint);
            // The two halves of the shield end 0.2 m from the middle, which leaves a slot of 0.4 m
            // for the barrel.
            mesh.Box(new(side * 0.72f - 0.52f, 0.62f, 0.48f), new(side * 0.72f + 0.52f, 1.87f, 0.55f), paint);
        }
        mesh.Beam(new(-0.85f, 0.55f, 0), new(0.85f, 0.55f, 0), 0.2f, dark);
        mesh.Beam(new(0, 1.05f, -0.9f), new(0, 1.35f, 1), 0.42f, paint);
        // Starts 0.1 m inside the thicker beam before it, and the muzzle overlaps this one
        // likewise, so no gap shows at the joints.
        mesh.Beam(new(0, 1.3f, 0.9f), new(0, 1.85f, 4.1f), 0.19f, paint);
        mesh.Beam(new(0, 1.82f, 3.9f), new(0, 1.91f, 4.4f), 0.32f, dark);
        return mesh;
    }

    /// <summary>A tank made of planks, as a target.</summary>
    private static Mesh PlankTank()
    {
        var mesh = new Mesh();
        // The four corners of a flat outline. A loft between two equal outlines 0.3 m apart gives
        // one straight course of planks.
        static Vector3[] Level(float y, float half, float rear, float front) =>
            [new(-half, y, rear), new(half, y, rear), new(half, y, front), new(-half, y, front)];
        // Four courses make the hull up to 1.2 m, where the turret's two courses begin. The colour
        // callback reads the loop's only i at the moment it is called, so the courses alternate
        // only if Loft calls it before it returns.
        for (var i = 0; i < 4; i++)
            mesh.Loft([Level(i * 0.3f, 1.5f, -2.8f, 2.8f), Level(i * 0.3f + 0.3f, 1.5f, -2.8f, 2.8f)], (_, _) => Rgb(i % 2 == 0 ? Timber : 0x94734F));
        for (var i = 0; i < 2; i++)
            mesh.Loft([Level(1.2f + i * 0.3f, 1.2f, -1.9f, 1.2f), Level(1.5f + i * 0.3f, 1.2f, -1.9f, 1.2f)], (_, _) => Rgb(i % 2 == 0 ? 0x9A7A54u : Timber));
        mesh.Beam(new(0, 1.5f, 1.2f), new(0, 1.65f, 4.3f), 0.2f, Rgb(DarkTimber));
        foreach (var side in (int[])[-1, 1])
        {
            mesh.Box(new(side * 1.53f - 0.03f, 0.2f, -0.45f), new(side * 1.53f + 0.03f, 1.1f, 0.45f), Rgb(White));
            // Sits half inside the white plate and stands out 3 cm beyond it, so the two faces
            // never share a plane.
            mesh.Box(new(side * 1.56f - 0.03f, 0.42f, -0.22f), new(side * 1.56f + 0.03f, 0.87f, 0.22f), Rgb(Red));
        }
        return mesh;
    }

    private static Mesh ShootingBench()
    {
        var mesh = new Mesh();
        mesh.Box(new(-1, 0.85f, -0.25f), new(1, 0.95f, 0.25f), Rgb(Timber));
        mesh.Box(new(-0.94f, 0, -0.2f), new(0.94f, 0.85f, 0.2f), Rgb(DarkTimber));
        return mesh;
    }

    /// <summary>A target with rings, which faces the shooter.</summary>
    private static Mesh Target()
    {
        var mesh = new Mesh();
        mesh.Box(new(-0.475f, 0, -0.03f), new(0.475f, 1.85f, 0.03f), Rgb(White));
        // The head lies above the body, which ends at 1.85 m, so it is only drawn.
        mesh.Box(new(-0.2f, 1.85f, -0.03f), new(0.2f, 2.27f, 0.03f), Rgb(White));
        for (var ring = 0; ring < 3; ring++)
        {
            // Half sizes are 0.31, 0.195 and 0.08. Each smaller square comes 2 cm further out
            // towards −Z, or the larger one would cover it.
            var half = 0.31f - ring * 0.115f;
            mesh.Box(new(-half, 1.26f - half, -0.05f - ring * 0.02f), new(half, 1.26f + half, 0), Rgb(ring % 2 == 0 ? Red : White));
        }
        return mesh;
    }

    private static Mesh BalanceBeam()
    {
        var mesh = new Mesh();
        mesh.Box(new(-0.15f, 0.62f, -3.5f), new(0.15f, 0.84f, 3.5f), Rgb(Timber));
        // The legs reach 2 cm into the beam, whose underside is at 0.62 m.
        foreach (var z in (float[])[-3.1f, 3.1f]) mesh.Box(new(-0.12f, 0, z - 0.12f), new(0.12f, 0.64f, z + 0.12f), Rgb(DarkTimber));
        return mesh;
    }

    /// <summary>A gate's bar, which is open.</summary>
    private static Mesh GateBar()
    {
        var mesh = new Mesh();
        mesh.Box(new(-0.25f, 0, -0.25f), new(0.25f, 1.2f, 0.25f), Rgb(Red));
        // A point on the raised bar, from (0, 1, 0) at share 0 to (1.6, 6.6, 0) at share 1. The
        // body covers just the post, so the bar itself stops nothing.
        static Vector3 At(float share) => new(1.6f * share, 1 + 5.6f * share, 0);
        for (var i = 0; i < 8; i++) mesh.Beam(At(i / 8f), At((i + 1) / 8f), 0.16f, Rgb(i % 2 == 0 ? White : Red));
        return mesh;
    }

    /// <summary>One metre of a crash barrier. It is stretched to the length that is needed.</summary>
    private static Mesh CrashBarrier()
    {
        var mesh = new Mesh();
        foreach (var x in (float[])[-0.25f, 0.25f]) mesh.Box(new(x - 0.018f, 0, -0.07f), new(x + 0.018f, 0.85f, 0.07f), Rgb(0x8E979C));
        // The rails are 1.01 m long, so that neighbouring pieces overlap slightly instead of
        // leaving a slit.
        foreach (var y in (float[])[0.3f, 0.62f]) mesh.Box(new(-0.505f, y, -0.17f), new(0.505f, y + 0.24f, 0.17f), Rgb(0xFFFFFF, 255));
        return mesh;
    }
}
