using Clipper2Lib;

namespace Ostrel.Zelkor.Content;

/// <summary>What soldiers train with, and what they guard.</summary>
public sealed partial class Areas
{
    private const uint Olive = 0x7E8658, DarkOlive = 0x5E6650, Timber = 0x8A6A4C;

    private void Training(Block block, Site s)
    {
        for (var i = 0; i < 6; i++)
        {
            Howitzer(s.Turned(56 + i * 8, 0.04f, 25, MathF.PI));
            s.Add(Piece.Lorry, 56 + i * 8, 0.04f, -25, 1, i % 3 == 2 ? 0x9A9468u : Olive);
        }
        ObstacleCourse(s.Turned(-88, 0, -32, 0));
        ShootingRange(s.Turned(2, 0, -98, MathF.PI));
        for (var i = 0; i < 2; i++) Bunker(s.Turned(70 + i * 17, 0, 58, MathF.PI));
        var gate = Shapes.Nearest(Shapes.Points(block.Kerb), block.District!.Plan.At + new Vector2(400, 0), true).Place;
        var yard = s.Flat(100, 0);
        Gatehouse(build.At(gate, Shapes.Yaw(gate - yard), Town.KerbHeight));
        build.Area(Shapes.Widen([[gate, yard]], 4.5f, EndType.Butt), Town.KerbHeight + 0.045f, 0x77727A, Ground.Asphalt);
        city.Occupied.Add(new Lot((gate + yard) / 2, new(9, Vector2.Distance(gate, yard) / 2 + 4), Shapes.Yaw(gate - yard)));
    }

    /// <summary>A field gun on two wheels that looks along the front.</summary>
    private static void Howitzer(Site s)
    {
        var mesh = s.Town.GroundAt(s.Flat(0, 0));
        uint paint = Mesh.Rgb(Olive, Ground.Plain), dark = Mesh.Rgb(0x33363A, Ground.Plain);
        Vector3[] Wheel(float x, float radius) =>
            [.. Enumerable.Range(0, 10).Select(i => i * MathF.Tau / 10).Select(a => s.Point(x, 0.55f + MathF.Cos(a) * radius, MathF.Sin(a) * radius))];
        foreach (var side in (int[])[-1, 1])
        {
            mesh.Loft([Wheel(side * 0.82f, 0.55f), Wheel(side * 1.06f, 0.55f)], (_, _) => dark);
            mesh.Loft([Wheel(side * 0.80f, 0.27f), Wheel(side * 1.08f, 0.27f)], (_, _) => paint);
            mesh.Beam(s.Point(side * 0.3f, 0.6f, -0.1f), s.Point(side * 1.3f, 0.12f, -3.2f), 0.2f, paint);
        }
        mesh.Beam(s.Point(-0.85f, 0.55f, 0), s.Point(0.85f, 0.55f, 0), 0.2f, dark);
        mesh.Beam(s.Point(0, 1.05f, -0.9f), s.Point(0, 1.35f, 1), 0.42f, paint);
        mesh.Beam(s.Point(0, 1.3f, 0.9f), s.Point(0, 1.85f, 4.1f), 0.19f, paint);
        mesh.Beam(s.Point(0, 1.82f, 3.9f), s.Point(0, 1.91f, 4.4f), 0.32f, dark);
        foreach (var side in (int[])[-1, 1]) s.Detail(side * 0.72f, 0.62f, 0.52f, 1.05f, 1.25f, 0.07f, Olive);
        s.Solid(0, 0, 0, 2.2f, 1.7f, 1.6f);
    }

    /// <summary>Tyres to run through, beams to balance on, bars to swing along and wire to crawl under.</summary>
    private void ObstacleCourse(Site s)
    {
        var mesh = s.Town.GroundAt(s.Flat(0, 0));
        uint timber = Mesh.Rgb(Timber, Ground.Plain), iron = Mesh.Rgb(Iron, Ground.Plain);
        for (var i = 0; i < 14; i++) s.Add(Piece.Cylinder, i % 2 * 1.1f - 0.55f, 0, i * 0.62f, new Vector3(1, 0.26f, 1), 0x2B2C32);
        for (var i = 0; i < 3; i++)
        {
            s.Body(i * 1.5f - 1.5f, 0.62f, 15.5f, 0.3f, 0.22f, 7, Timber, Facade.Plain);
            foreach (var end in (float[])[12.4f, 18.6f]) s.Detail(i * 1.5f - 1.5f, 0, end, 0.24f, 0.64f, 0.24f, 0x6E5A40);
        }
        foreach (var side in (float[])[-0.7f, 0.7f])
        {
            mesh.Beam(s.Point(side, 2.7f, 22.5f), s.Point(side, 2.7f, 31.5f), 0.12f, iron);
            foreach (var z in (float[])[22.6f, 27, 31.4f]) mesh.Beam(s.Point(side, 0, z), s.Point(side, 2.7f, z), 0.14f, timber);
        }
        for (var z = 23f; z < 31.4f; z += 0.7f) mesh.Beam(s.Point(-0.7f, 2.7f, z), s.Point(0.7f, 2.7f, z), 0.06f, iron);
        for (var i = 0; i < 6; i++)
        {
            var z = 35 + i * 1.5f;
            foreach (var side in (float[])[-1.6f, 1.6f]) mesh.Beam(s.Point(side, 0, z), s.Point(side, 0.75f, z), 0.11f, timber);
            mesh.Beam(s.Point(-1.6f, 0.72f, z), s.Point(1.6f, 0.72f, z), 0.03f, iron);
            if (i < 5) mesh.Beam(s.Point(-1.6f, 0.72f, z), s.Point(1.6f, 0.72f, z + 1.5f), 0.03f, iron);
        }
        build.Area([Shapes.Path(new Lot(s.Flat(0, 21), new(3.4f, 25), s.Yaw).Corners)], Town.KerbHeight + 0.02f, 0xC2A678, Ground.Earth);
        city.Occupied.Add(new Lot(s.Flat(0, 21), new(3.6f, 25), s.Yaw));
    }

    /// <summary>A roof to shoot from, targets at three distances and a wall of logs behind them.</summary>
    private void ShootingRange(Site s)
    {
        const float wide = 44;
        foreach (var x in (float[])[-wide / 2, -wide / 6, wide / 6, wide / 2])
            foreach (var z in (float[])[-1.6f, 1.6f]) s.Body(x, 0, z, 0.22f, 2.9f, 0.22f, 0x6E5A40, Facade.Plain);
        s.Add(Piece.Gable, 0, 2.9f, 0, new Vector3(5, 1.1f, wide + 2), DarkOlive, MathF.PI / 2);
        for (var lane = 0; lane < 7; lane++)
        {
            var x = (lane - 3) * 6f;
            s.Body(x, 0, 1.3f, 2, 0.95f, 0.5f, Timber, Facade.Plain);
            if (lane % 3 == 0) s.Add(Piece.Crate, x + 1.9f, 0, -0.6f, 0.7f);
            Target(s.Turned(x, 0, 11 + lane * 5 % 3 * 5, 0));
        }
        s.Body(0, 0, 26, wide + 4, 3, 1.1f, Timber, Facade.Plain);
        for (var i = 0; i < 8; i++) s.Detail((i - 3.5f) * 6, 0, 25.1f, 0.3f, 3.4f, 0.4f, 0x6E5A40);
        build.Area([Shapes.Path(new Lot(s.Flat(0, 12), new(wide / 2 + 2, 14.5f), s.Yaw).Corners)], Town.KerbHeight + 0.02f, 0xC2A678, Ground.Earth);
        city.Occupied.Add(new Lot(s.Flat(0, 12), new(wide / 2 + 3, 16), s.Yaw));
    }

    private static void Target(Site s)
    {
        s.Detail(0, 0, 0, 0.1f, 0.8f, 0.1f, 0x6E5A40);
        s.Body(0, 0.75f, 0, 0.95f, 1.1f, 0.06f, 0xF4EFE4, Facade.Plain);
        s.Detail(0, 0.95f, -0.045f, 0.62f, 0.62f, 0.04f, 0xD8452F);
        s.Detail(0, 1.07f, -0.07f, 0.38f, 0.38f, 0.04f, 0xF4EFE4);
        s.Detail(0, 1.18f, -0.095f, 0.16f, 0.16f, 0.04f, 0xD8452F);
        s.Detail(0, 1.85f, 0, 0.4f, 0.42f, 0.06f, 0xF4EFE4);
    }

    /// <summary>Ammunition behind thick walls.</summary>
    private void Bunker(Site s)
    {
        s.Body(0, 0, 0, 12, 3.1f, 10, 0xA8A296, Facade.Plain);
        s.Add(Piece.Gable, 0, 3.1f, -0.4f, new Vector3(13, 1.9f, 10.4f), 0x7C8C50, 0);
        foreach (var side in (int[])[-1, 1]) s.Body(side * 5, 0, 6.2f, 1, 2.3f, 3.4f, 0xA8A296, Facade.Plain);
        s.Detail(0, 0, 5.02f, 3.6f, 2.6f, 0.12f, DarkOlive, Facade.Sheet);
        for (var i = 0; i < 4; i++) s.Detail(-1.5f + i, 2.7f, 5.05f, 0.5f, 0.3f, 0.1f, i % 2 == 0 ? 0xF2C14Eu : 0x2B2C32u);
        for (var i = 0; i < 3; i++) s.Add(Piece.RedBarrel, 3.4f, 0, 5.7f + i * 0.8f);
        s.Add(Piece.Crate, -3.3f, 0, 5.9f);
        s.Add(Piece.Crate, -3.3f, 0, 7.1f);
        city.Occupied.Add(new Lot(s.Flat(0, 2), new(8, 8), s.Yaw));
    }

    /// <summary>Guards, a bar that stands open, and flags; the front looks out.</summary>
    private static void Gatehouse(Site s)
    {
        var mesh = s.Town.GroundAt(s.Flat(0, 0));
        foreach (var side in (int[])[-1, 1])
        {
            s.Body(side * 10.5f, 0, -5, 3.6f, 2.9f, 3.6f, 0x9AA078, Facade.Ribbon);
            s.Add(Piece.Pyramid, side * 10.5f, 2.9f, -5, new Vector3(4.8f, 1.3f, 4.8f), DarkOlive);
            s.Body(side * 7.4f, 0, -4, 0.5f, 1.2f, 0.5f, 0xD8452F, Facade.Plain);
            for (var i = 0; i < 8; i++)
            {
                Vector3 At(float share) => s.Point(side * (7.4f - 1.6f * share), 1 + 5.6f * share, -4);
                mesh.Beam(At(i / 8f), At((i + 1) / 8f), 0.16f, Mesh.Rgb(i % 2 == 0 ? 0xF4EFE4u : 0xD8452Fu, Ground.Plain));
            }
            Flag(s.Turned(side * 14, 0, -4, 0), 0x4F6B3E);
        }
    }
}
