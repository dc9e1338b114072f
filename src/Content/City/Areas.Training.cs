/*
 * Furnishes the training ground of an army base. Training is the way in: it parks guns and
 * lorries, gives each place a turned Site, then finds a gate on the block's kerb and runs a road
 * to it from the yard. The places mark their ground in city.Occupied, and some pave it through
 * build. Gatehouse only draws through its Site, so the lot along the road is added by Training.
 */
using Clipper2Lib;

namespace Ostrel.Zelkor.Content;

/// <summary>The places where soldiers train, and those that they guard.</summary>
public sealed partial class Areas
{
    /// <summary>
    /// Olive and Timber follow Barricades, so a change of colour there reaches these places too.
    /// </summary>
    private const uint Olive = Barricades.Olive, DarkOlive = 0x5E6650, Timber = Barricades.Timber;

    private void Training(Block block, Site s)
    {
        for (var i = 0; i < 6; i++)
        {
            s.Turned(56 + i * 8, 0.04f, 25, MathF.PI).Barricade(Piece.FieldGun);
            s.Add(Piece.Lorry, 56 + i * 8, 0.04f, -25, 1, i % 3 == 2 ? 0x9A9468u : Olive);
        }
        ObstacleCourse(s.Turned(-88, 0, -32, 0));
        ShootingRange(s.Turned(2, 0, -98, MathF.PI));
        for (var i = 0; i < 2; i++) Bunker(s.Turned(70 + i * 17, 0, 58, MathF.PI));
        // The gate is the point of the kerb nearest to one 400 along +x from the district's place,
        // which draws it to that side. The block must have a district, or this line throws.
        var gate = Shapes.Nearest(Shapes.Points(block.Kerb), block.District!.Plan.At + new Vector2(400, 0), true).Place;
        var yard = s.Flat(100, 0);
        Gatehouse(build.At(gate, Shapes.Yaw(gate - yard), Town.KerbHeight));
        build.Area(Shapes.Widen([[gate, yard]], 4.5f, EndType.Butt), Town.KerbHeight + 0.045f, 0x77727A, Ground.Asphalt);
        // The second half size is half the distance plus 4: with 60 between yard and gate the lot
        // is 68 long and passes each end by 4. The yaw lays it along the road.
        city.Occupied.Add(new Lot((gate + yard) / 2, new(9, Vector2.Distance(gate, yard) / 2 + 4), Shapes.Yaw(gate - yard)));
    }

    /// <summary>Tyres to run through, beams to balance on, bars to swing along and wire to crawl under.</summary>
    private void ObstacleCourse(Site s)
    {
        var mesh = s.Town.GroundAt(s.Flat(0, 0));
        uint timber = Mesh.Rgb(Timber, Ground.Plain), iron = Mesh.Rgb(Iron, Ground.Plain);
        for (var i = 0; i < 14; i++) s.Add(Piece.Cylinder, i % 2 * 1.1f - 0.55f, 0, i * 0.62f, new Vector3(1, 0.26f, 1), 0x2B2C32);
        for (var i = 0; i < 3; i++) s.Turned(i * 1.5f - 1.5f, 0, 15.5f, 0).Barricade(Piece.BalanceBeam);
        foreach (var side in (float[])[-0.7f, 0.7f])
        {
            mesh.Beam(s.Point(side, 2.7f, 22.5f), s.Point(side, 2.7f, 31.5f), 0.12f, iron);
            foreach (var z in (float[])[22.6f, 27, 31.4f]) mesh.Beam(s.Point(side, 0, z), s.Point(side, 2.7f, z), 0.14f, timber);
        }
        // The steps add up in floats, so a last rung may fall just under 31.4. The rails go on to
        // 31.5 and still carry it.
        for (var z = 23f; z < 31.4f; z += 0.7f) mesh.Beam(s.Point(-0.7f, 2.7f, z), s.Point(0.7f, 2.7f, z), 0.06f, iron);
        for (var i = 0; i < 6; i++)
        {
            var z = 35 + i * 1.5f;
            foreach (var side in (float[])[-1.6f, 1.6f]) mesh.Beam(s.Point(side, 0, z), s.Point(side, 0.75f, z), 0.11f, timber);
            mesh.Beam(s.Point(-1.6f, 0.72f, z), s.Point(1.6f, 0.72f, z), 0.03f, iron);
            // A slanting wire runs from each row to the next, so the sixth row starts none.
            if (i < 5) mesh.Beam(s.Point(-1.6f, 0.72f, z), s.Point(1.6f, 0.72f, z + 1.5f), 0.03f, iron);
        }
        build.Area([Shapes.Path(new Lot(s.Flat(0, 21), new(3.4f, 25), s.Yaw).Corners)], Town.KerbHeight + 0.02f, 0xC2A678, Ground.Earth);
        // Centre 21 and half length 25 cover -4 to 46, from before the first tyre at 0 to past the
        // last wire at 42.5.
        city.Occupied.Add(new Lot(s.Flat(0, 21), new(3.6f, 25), s.Yaw));
    }

    /// <summary>A roof for the shooters, targets at three distances and a wall of logs behind them.</summary>
    private void ShootingRange(Site s)
    {
        const float wide = 44;
        foreach (var x in (float[])[-wide / 2, -wide / 6, wide / 6, wide / 2])
            foreach (var z in (float[])[-1.6f, 1.6f]) s.Body(x, 0, z, 0.22f, 2.9f, 0.22f, 0x6E5A40, Facade.Plain);
        // The quarter turn lays the gable's long side, wide + 2, along x over the posts.
        s.Add(Piece.Gable, 0, 2.9f, 0, new Vector3(5, 1.1f, wide + 2), DarkOlive, MathF.PI / 2);
        for (var lane = 0; lane < 7; lane++)
        {
            var x = (lane - 3) * 6f;
            s.Turned(x, 0, 1.3f, 0).Barricade(Piece.ShootingBench);
            if (lane % 3 == 0) s.Add(Piece.Crate, x + 1.9f, 0, -0.6f, 0.7f);
            // This reads as ((lane * 5) % 3) * 5, so lanes 0, 1 and 2 have targets at 11, 21 and
            // 16, and the pattern repeats. Neighbouring targets are thus at different distances.
            s.Turned(x, 0, 11 + lane * 5 % 3 * 5, 0).Barricade(Piece.Target);
        }
        s.Body(0, 0, 26, wide + 4, 3, 1.1f, Timber, Facade.Plain);
        for (var i = 0; i < 8; i++) s.Detail((i - 3.5f) * 6, 0, 25.1f, 0.3f, 3.4f, 0.4f, 0x6E5A40);
        build.Area([Shapes.Path(new Lot(s.Flat(0, 12), new(wide / 2 + 2, 14.5f), s.Yaw).Corners)], Town.KerbHeight + 0.02f, 0xC2A678, Ground.Earth);
        city.Occupied.Add(new Lot(s.Flat(0, 12), new(wide / 2 + 3, 16), s.Yaw));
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
        // Moved by 2 to take in the side walls, which reach 7.9. Training sets the bunkers 17
        // apart, so lots 16 wide leave 1 between them.
        city.Occupied.Add(new Lot(s.Flat(0, 2), new(8, 8), s.Yaw));
    }

    /// <summary>A gatehouse with guards, an open bar and flags. Its front looks out of the base.</summary>
    private static void Gatehouse(Site s)
    {
        foreach (var side in (int[])[-1, 1])
        {
            s.Body(side * 10.5f, 0, -5, 3.6f, 2.9f, 3.6f, 0x9AA078, Facade.Ribbon);
            s.Add(Piece.Pyramid, side * 10.5f, 2.9f, -5, new Vector3(4.8f, 1.3f, 4.8f), DarkOlive);
            // The bar on the positive side gets half a turn, so the two mirror each other across
            // the road.
            s.Turned(side * 7.4f, 0, -4, side > 0 ? MathF.PI : 0).Barricade(Piece.GateBar);
            Flag(s.Turned(side * 14, 0, -4, 0), 0x4F6B3E);
        }
    }
}
