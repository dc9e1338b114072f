/*
 * Lays out the great park round a lake and furnishes it. Park does the planning: it fixes the
 * lake, the ring path, the gates and the squares, cuts the ground into paving, edging and lawn,
 * and then calls one builder after another. Large things come first. Avenue, Picnics and
 * FlowerBeds come later, when city.Occupied and the paths show what is taken, and they add their
 * own lots in turn. The builders get a Site and work in its local metres, while Lake, Bank and
 * Footbridge work with points of the city. The lake, its banks and the jetty share WaterLevel and
 * LakeDepth, which must stay in step.
 */
using Clipper2Lib;

namespace Ostrel.Zelkor.Content;

/// <summary>The great park: a lake with an island, gardens, a maze, an aviary, and lawns to play on.</summary>
public sealed partial class Areas
{
    internal const uint Hedge = 0x4F8A45;

    private const uint Gravel = 0xE6D3B0, LightStone = 0xE6DCCB, Vermilion = 0xC9402E;

    /// <summary>The depth of the lake in metres. People cannot stand in it.</summary>
    private const float LakeDepth = 2.1f;

    /// <summary>
    /// Needs a block with a district, whose plan gives the centre. Everything below is placed
    /// relative to that centre, so moving the lake also moves the island, the ring, the main gate
    /// and the bridges, but not the gardens and sports grounds.
    /// </summary>
    private void Park(Block block)
    {
        Kerb(block);
        Vector2 centre = block.District!.Plan.At, lakeAt = centre + new Vector2(25, -15), island = lakeAt + new Vector2(-8, 0);
        // A wavy ellipse, 1.45 times as wide in x as in z. It gives 37 points, the last on top of
        // the first, so that it can serve as a closed line. The same wobble with another radius
        // gives a line that keeps its distance: radius 62 lies 14 m outside radius 48 in z and
        // about 20 m in x.
        Vector2[] Round(float radius, float wobble) => [.. Enumerable.Range(0, 37).Select(i => i * MathF.Tau / 36)
            .Select(a => lakeAt + new Vector2(MathF.Cos(a) * 1.45f, MathF.Sin(a)) * (radius + wobble * (MathF.Sin(2 * a + 1) + 0.6f * MathF.Sin(3 * a))))];
        // A path closes by itself, so the repeated last point is left off.
        var lake = Shapes.Path(Round(48, 9).Take(36));
        var ring = Round(62, 9);
        Vector2 square = centre + new Vector2(-110, 130);
        var edge = Shapes.Points(block.Inner.MaxBy(Clipper.Area)!);
        // The nearest point on the edge of the block to a wished place, so gates stay on the edge
        // whatever form the block has.
        Vector2 Gate(float x, float z) => Shapes.Nearest(edge, centre + new Vector2(x, z), true).Place;
        // A path from a gate to the nearest point of the ring. The bend is a share of the length:
        // 0.1 on a path of 100 m moves its middle 10 m to the side, and 0 leaves it straight.
        Vector2[] To(Vector2 gate, float bend)
        {
            var end = Shapes.Nearest(ring, gate).Place;
            return Shapes.Curve([gate, (gate + end) / 2 + Shapes.TurnRight(gate - end) * bend, end]);
        }
        // The main gate is asked for at the x of the island, so that the walk, the fountain, both
        // bridges and the island lie on one line along z. MainWalk and Isle get sites without a
        // turn and rely on this.
        Vector2 south = Gate(30, 240), southEast = Gate(190, 140), main = Gate(island.X - centre.X, -250), shore = new(island.X, ring.Min(p => p.Y) + 4);
        Vector2[][] lines = [ring, To(Gate(-186, 20), 0.12f), To(Gate(-170, -200), 0.2f), To(Gate(200, -190), -0.18f),
            To(Gate(226, -20), 0.1f), To(southEast, 0.27f),
            To(south, -0.12f), To(Gate(-180, 215), 0), Shapes.Curve([square, centre + new Vector2(20, 168), southEast])];
        var fountain = (main + shore) / 2;
        Vector2 Beside(float x, float z) => fountain + new Vector2(x, z);
        // The promenade is in three parts, because it has to go round the fountain and not through
        // it.
        Vector2[][] promenade = [[main, Beside(0, -12)], [Beside(0, -12), Beside(-9.5f, 0), Beside(0, 12)], [Beside(0, 12), shore]];
        (Vector2 At, float Radius)[] squares = [(square, 24), (shore, 13), (fountain, 13)];
        // Taken before anything is built, so that no tree of an avenue ends up in a square.
        foreach (var (at, radius) in squares) city.Occupied.Add(new Lot(at, new(radius), 0));
        var paved = Clipper.Union(Paths(Shapes.Minus(block.Inner, [lake]), 1.9f, lines), Paths(block.Inner, 4.5f, promenade), FillRule.NonZero, 3);
        foreach (var (at, radius) in squares) paved = Clipper.Union(paved, [Clipper.Ellipse(new PointD(at.X, at.Y), radius, radius, 28)], FillRule.NonZero, 3);
        // Cut again, since the squares were added after the first cut. The one at the shore
        // reaches 4 + 13 = 17 m in from the ring, and the water begins after about 14 m.
        paved = Shapes.Minus(paved, [lake]);
        var lawn = Shapes.Minus(block.Inner, [.. paved, lake]);
        // What is left of the grown paving without the paving itself is an edge of 0.35 m. It lies
        // 12 mm higher than path and lawn. The functions given to Area read the variable paved
        // when they run, so it must not be set again after this point.
        build.Area(() => Shapes.Minus(Shapes.Both(Shapes.Grow(paved, 0.35), block.Inner), [.. paved, lake]),
            Town.KerbHeight + 0.012f, LightStone, Ground.Stone);
        build.Area(paved, Town.KerbHeight, Path, Ground.Earth);
        build.Area(() => lawn, Town.KerbHeight, Grass, Ground.Grass);

        Lake(lake, lakeAt);
        Isle(build.At(island, 0, Town.KerbHeight));
        // The bridge starts about 4 m before the water and ends 9 m from the middle of the island,
        // which is 10 m deep on that side, so both ends rest on land.
        Footbridge(shore + new Vector2(0, 6), island - new Vector2(0, 9), 2.3f);
        // The far end is the point of the ring beyond the lake whose x is closest to that of the
        // island.
        Footbridge(island + new Vector2(0, 9), new(island.X, ring.Where(p => p.Y > lakeAt.Y).MinBy(p => MathF.Abs(p.X - island.X)).Y - 3), 2);
        MainWalk(build.At(fountain, 0, Town.KerbHeight), Vector2.Distance(main, shore) / 2);
        Bandstand(build.At(square, 0.4f, Town.KerbHeight));
        Aviary(build.At(centre + new Vector2(-118, -136), 0.3f, Town.KerbHeight));
        Maze(build.At(centre + new Vector2(-138, 62), 0.08f, Town.KerbHeight));
        FootballPitch(build.At(centre + new Vector2(-42, 103), 0.42f, Town.KerbHeight));
        SkatePark(build.At(centre + new Vector2(134, 76), -0.1f, Town.KerbHeight));
        Playground(build.At(centre + new Vector2(84, 138), 0.25f, Town.KerbHeight));
        GiantOak(build.At(centre + new Vector2(128, -128), 0, Town.KerbHeight));

        // Trees along the ring need a wider line of their own, 4.5 m outside the path in z. This
        // is why the loop below starts at 1 and leaves out lines[0], the ring.
        Avenue(Round(66.5f, 9), 8.5f);
        for (var i = 1; i < lines.Length; i++)
            foreach (var side in (float[])[-4.4f, 4.4f])
                Avenue([.. lines[i].Select((p, k) => p
                    + Shapes.TurnRight(Vector2.Normalize(lines[i][Math.Min(k + 1, lines[i].Length - 1)] - lines[i][Math.Max(k - 1, 0)])) * side)], 13);
        // These fill what the builders have left, from the large to the small.
        Picnics(lawn, 34);
        FlowerBeds(lawn, 44);
        Trees(lawn, 2100, _ => Town.KerbHeight, Piece.Tree, Piece.Tree, Piece.Tree, Piece.Tree, Piece.Poplar, Piece.Pine);
        Meadow(lawn, 9000, _ => Town.KerbHeight);
    }

    /// <summary>
    /// Makes the bed, the banks and the plants of the lake, and enters the outline in city.Lakes.
    /// The bank comes from Bank, which goes down to just below the bed laid here.
    /// </summary>
    private void Lake(PathD lake, Vector2 middle)
    {
        Bank(lake, 6, 1);
        build.Area([lake], city.WaterLevel - LakeDepth, 0xC9B184, Ground.Sand);
        city.Lakes.Add(lake);
        var bounds = Clipper.GetBounds(lake);
        // A plain box under the whole lake, 4 m wider on each side than half its bounds. Its top
        // is 5 cm below the sand that is seen.
        build.Solids.Add(new Solid(new Lot(middle, new((float)bounds.Width / 2 + 4, (float)bounds.Height / 2 + 4), 0),
            Town.SeaFloor, city.WaterLevel - LakeDepth - 0.05f));
        // The island lies 8 m to the left of the middle, so the test measures the distance in x
        // from the island. 20 m keeps the lilies away from it and from both bridges, which run
        // along z at the same x. Fewer than six may be found.
        foreach (var place in Places([lake], 90, 6).Where(place => MathF.Abs(place.X - middle.X + 8) > 20).Take(6))
            Lilies(build.At(place, random.NextSingle() * 6, city.WaterLevel), Pick(parasols));
        // Half sizes, so 128 by 88 m. This keeps steps that ask for free ground, such as Avenue,
        // off the water.
        city.Occupied.Add(new Lot(middle, new(64, 44), 0));
        LakeSide(lake, middle);
    }

    /// <summary>A tea house with two red roofs on an island. A bridge leads there.</summary>
    private void Isle(Site s)
    {
        var shore = Clipper.Ellipse(new PointD(s.Flat(0, 0).X, s.Flat(0, 0).Y), 11, 10, 24);
        build.Area([shore], Town.KerbHeight, Grass, Ground.Grass);
        // With -1 the bank falls outwards, from the edge of the island into the lake.
        Bank(shore, 4, -1);
        s.Body(0, 0, 0, 9, 0.45f, 9, 0xD9CCB8, Facade.Plain);
        foreach (var z in (float[])[-4.9f, 4.9f]) s.Body(0, 0, z, 3, 0.24f, 0.9f, 0xD9CCB8, Facade.Plain);
        for (var i = 0; i < 8; i++)
        {
            // The half step turns the ring of eight posts by 22.5 degrees. So no post stands on
            // the z axis, where the steps are and the bridges arrive, and the opening there is
            // about 3 m wide.
            var (x, z) = (MathF.Sin((i + 0.5f) * 0.7854f) * 4.1f, MathF.Cos((i + 0.5f) * 0.7854f) * 4.1f);
            s.Firm(x, 0.45f, z, 0.3f, 3.3f, 0.3f, Vermilion);
        }
        s.Add(Piece.Pyramid, 0, 3.7f, 0, new Vector3(12.4f, 2.3f, 12.4f), 0x2F6F72);
        // The upper storey starts at 5.1 m, inside the lower roof, which runs from 3.7 to 6 m. Its
        // own top at 6.6 m carries the second roof.
        s.Body(0, 5.1f, 0, 3.8f, 1.5f, 3.8f, Vermilion, Facade.Plain);
        s.Add(Piece.Pyramid, 0, 6.6f, 0, new Vector3(6.4f, 2.6f, 6.4f), 0x2F6F72);
        s.Detail(0, 9.0f, 0, 0.3f, 1.3f, 0.3f, 0xE8B84A);
        foreach (var x in (float[])[-3.4f, 3.4f])
            foreach (var z in (float[])[-3.4f, 3.4f]) s.Detail(x, 2.6f, z, 0.34f, 0.5f, 0.34f, 0xFFB46A, Facade.Lamp);
        build.Light(s.Point(0, 0.5f, 0), 17);
        s.Add(Piece.CafeTable, 1.2f, 0.45f, 0, 1, 0xE2503A);
        foreach (var (x, z, lean) in ((float, float, float)[])[(7.6f, 3, 0), (-7.4f, -3.6f, 2), (-6.6f, 4.8f, 4)])
            s.Add(Piece.Tree, x, 0, z, 0.8f, 0xE7A5B0, lean);
        // The x of the rock is also used as its turn, which is enough to make the three look
        // different.
        foreach (var (x, z) in ((float, float)[])[(8.8f, -3), (-8.6f, 1.5f), (6, -6.6f)]) s.Add(Piece.Rock, x, -0.2f, z, 1.1f, 0xC9C0B0, x);
    }

    /// <summary>A red bridge, high enough for boats.</summary>
    private void Footbridge(Vector2 from, Vector2 to, float rise)
    {
        const float half = 1.7f;
        var length = Vector2.Distance(from, to);
        var s = build.At(from, Shapes.Yaw(to - from), Town.KerbHeight);
        // Rounded down, so the pieces are a little longer than 2.4 m: 25 m give 10 pieces of 2.5
        // m. Under 2.4 m there are none, and no bridge is built.
        var pieces = (int)(length / 2.4f);
        var (mesh, red, dark) = (build.GroundAt((from + to) / 2), Mesh.Rgb(Vermilion, Ground.Plain), Mesh.Rgb(0x8A2E22, Ground.Plain));
        // A point on the bridge at joint i. The sine is 0 at both ends and 1 in the middle, so the
        // deck leaves the ground at the kerb and reaches its full rise half way. All parts go
        // through this function and therefore keep to the same arc.
        Vector3 At(int i, float x, float up = 0) => s.Point(x, 0.04f + up + rise * MathF.Sin(MathF.PI * i / pieces), length * i / pieces);
        for (var i = 0; i < pieces; i++)
        {
            build.Quad(Mesh.Rgb(0xC9A27A, Ground.Planks), At(i, -half), At(i, half), At(i + 1, half), At(i + 1, -half));
            // The underside. The point 5 m above the deck is on the side from which this face
            // looks away.
            mesh.Face([At(i, -half, -0.1f), At(i, half, -0.1f), At(i + 1, half, -0.1f), At(i + 1, -half, -0.1f)], At(i, 0, 5), dark);
            foreach (var side in (float[])[-half, half])
            {
                mesh.Beam(At(i, side, -0.14f), At(i + 1, side, -0.14f), 0.34f, red);
                mesh.Beam(At(i, side, 1), At(i + 1, side, 1), 0.15f, red);
                mesh.Beam(At(i, side, 0.55f), At(i + 1, side, 0.55f), 0.07f, dark);
                mesh.Beam(At(i, side, -0.3f), At(i, side, 1.12f), i % 4 == 0 ? 0.2f : 0.1f, red);
                var middle = (At(i, side) + At(i + 1, side)) / 2;
                // The rails as solids. Each box is level, so one for each short piece is needed to
                // follow the arc. It reaches from 0.3 m below the deck to 1 m above it.
                build.Solids.Add(new Solid(new Lot(new(middle.X, middle.Z), new(0.08f, length / pieces / 2), s.Yaw), middle.Y - 0.3f, middle.Y + 1));
            }
        }
    }

    /// <summary>The walk from the main gate to the water: flower beds, clipped trees, a fountain half way and cherry trees on both sides.</summary>
    private void MainWalk(Site s, float half)
    {
        // The site is the middle of the walk and half is its half length, so z runs from -half at
        // the gate to +half at the lake.
        uint[] blooms = [0xE2503A, 0xF2C14E, 0xEE8FA8, 0xFFF6E6, 0xB56AC0];
        foreach (var side in (int[])[-1, 1])
        {
            s.Body(side * 6.2f, 0, -half + 2.5f, 1.6f, 4.6f, 1.6f, LightStone, Facade.Plain);
            s.Detail(side * 6.2f, 4.6f, -half + 2.5f, 2.1f, 0.35f, 2.1f, 0xD9CCB8);
            s.Add(Piece.Dome, side * 6.2f, 4.95f, -half + 2.5f, new Vector3(1.3f, 1.1f, 1.3f), 0xE8B84A);
            for (var i = 0; i < 10; i++)
            {
                // Ten places from 12 m after the gate to 16 m before the end. With half = 100 the
                // step is 172 / 9 = 19.1 m and z runs from -88 to 84. The two places within 20 m
                // of the fountain, at -11.6 and 7.6, fall out.
                var z = -half + 12 + i * (half * 2 - 28) / 9;
                if (MathF.Abs(z) < 20) continue;
                var bed = s.Turned(side * 10.5f, 0, z, 0);
                Reserve(bed, 0, 0, 9.5f, 11);
                Patch(bed, 0, 0, 8, 9.6f, 0x7A5A40, Ground.Earth, 0.03f);
                foreach (var (x, along, wide, deep) in ((float, float, float, float)[])[(0, -4.8f, 8.6f, 0.6f),
                    (0, 4.8f, 8.6f, 0.6f), (-4, 0, 0.6f, 9), (4, 0, 0.6f, 9)])
                    bed.Hedge(x, 0, along, wide, 0.5f, deep, Hedge);
                for (var k = 0; k < 14; k++)
                    bed.Add(Piece.Bush, k % 4 * 1.7f - 2.55f, -0.1f, k / 4 * 2.1f - 3.1f, 0.62f, blooms[(i + k / 4 + (side > 0 ? 2 : 0)) % 5], k);
                for (var ball = 0; ball < 3; ball++)
                    bed.Add(Piece.Dome, 0, 0.2f + ball * 1.05f, 0, new Vector3(2.1f - ball * 0.55f, 1.5f - ball * 0.25f, 2.1f - ball * 0.55f), Hedge);
                s.Add(Piece.Tree, side * 18.5f, 0, z + 5, 1.15f, i % 2 == 0 ? 0xE7A5B0u : 0xF0C9C4u, i);
                city.Occupied.Add(new Lot(s.Flat(side * 18.5f, z + 5), new(1.4f), 0));
            }
        }
        s.Add(Piece.Cylinder, 0, 0, 0, new Vector3(12, 0.6f, 12), LightStone);
        // The basin is a full cylinder and not a bowl. The water therefore has to end slightly
        // above it, at 0.62 m against 0.6 m, or it would be hidden.
        s.Add(Piece.Cylinder, 0, 0.52f, 0, new Vector3(10.8f, 0.1f, 10.8f), 0x4FC4CF);
        // Stem and bowl by turns, from the bottom up. Each part begins at or below the top of the
        // one before, so that nothing floats.
        foreach (var (wide, foot, tall) in ((float, float, float)[])[(1.2f, 0.4f, 2.4f), (5, 2.2f, 0.4f),
            (0.8f, 2.6f, 1.7f), (2.8f, 4, 0.35f), (0.5f, 4.3f, 0.9f)])
            s.Add(Piece.Cylinder, 0, foot, 0, new Vector3(wide, tall, wide), 0xD9CCB8);
        // The square fits inside the round basin: its corners are 5.7 m from the middle and the
        // rim is at 6 m. So nobody is stopped by a corner that can't be seen.
        s.Solid(0, 0, 0, 8, 0.6f, 8);
        for (var i = 0; i < 8; i++)
        {
            // The half step leaves the axis of the walk open between two benches. Adding half a
            // turn makes them face the fountain.
            var bench = s.Turned(MathF.Sin((i + 0.5f) * 0.785f) * 11.2f, 0, MathF.Cos((i + 0.5f) * 0.785f) * 11.2f, (i + 0.5f) * 0.785f + MathF.PI);
            bench.Add(Piece.Bench, 0, 0, 0);
        }
    }

    /// <summary>
    /// The stage is 0.9 m high and the wider cylinder round it 0.45 m, which makes a step on all
    /// sides. The audience sits towards z, and the parasols stand behind the stage.
    /// </summary>
    private void Bandstand(Site s)
    {
        s.Add(Piece.Cylinder, 0, 0, 0, new Vector3(11, 0.9f, 11), 0xF4EAD8);
        s.Add(Piece.Cylinder, 0, 0, 0, new Vector3(13, 0.45f, 13), 0xE6DCCB);
        for (var i = 0; i < 8; i++) s.Firm(MathF.Sin(i * 0.785f) * 4.6f, 0.9f, MathF.Cos(i * 0.785f) * 4.6f, 0.25f, 3.4f, 0.25f, 0xFFF6E6);
        s.Add(Piece.Dome, 0, 4.3f, 0, new Vector3(11.5f, 2.6f, 11.5f), 0x2F7F86);
        for (var row = 0; row < 3; row++) // chairs before the stage
            for (var i = -3; i <= 3; i++)
            {
                var turn = i * 0.16f;
                var bench = s.Turned(MathF.Sin(turn) * (10.5f + row * 3), 0, MathF.Cos(turn) * (10.5f + row * 3), turn + MathF.PI);
                // Only odd i get a bench, which leaves four in a row and an aisle in the middle.
                // The test is against 0, since -3 % 2 is -1 in C# and a test for 1 would lose the
                // left side.
                if (i % 2 != 0) bench.Add(Piece.Bench, 0, 0, 0);
            }
        // At 36 degrees a step, 3 to 7 are 108 to 252 degrees, the half that the benches leave
        // free.
        for (var i = 3; i < 8; i++) s.Add(Piece.Parasol, MathF.Sin(i * 0.628f) * 16, 0, MathF.Cos(i * 0.628f) * 16, 1, Pick(parasols));
    }

    /// <summary>A cage of iron as high as a house, with palms, rocks and a pool. People can walk in.</summary>
    private void Aviary(Site s)
    {
        const float radius = 17, tall = 19;
        // Reserve takes whole widths, unlike Lot, so this holds 40 by 40 m.
        Reserve(s, 0, 0, radius * 2 + 6, radius * 2 + 6);
        var (mesh, iron) = (s.Town.GroundAt(s.Flat(0, 0)), Mesh.Rgb(0xF4EFE4, Ground.Plain));
        // A point on the dome. Up is the share of the height, and the root makes the radius shrink
        // as on a ball: 17 m at the ground and 2.9 m at 0.985. A value over 1 would give no
        // number.
        Vector3 At(float turn, float up) =>
            s.Point(MathF.Sin(turn) * radius * MathF.Sqrt(1 - up * up), up * tall, MathF.Cos(turn) * radius * MathF.Sqrt(1 - up * up));
        float[] levels = [0, 0.2f, 0.42f, 0.62f, 0.79f, 0.92f, 0.985f];
        const int ribs = 20;
        for (var i = 0; i < ribs; i++)
        {
            float a = i * MathF.Tau / ribs, b = (i + 1) * MathF.Tau / ribs;
            // True for panels 0 and 10 of 20, so there are two doors opposite each other.
            var isDoor = i % (ribs / 2) == 0;
            for (var level = 0; level + 1 < levels.Length; level++)
            {
                mesh.Beam(At(a, levels[level]), At(a, levels[level + 1]), 0.2f, iron);
                // No ring at the ground, where it would lie across the doors. The lowest one is at
                // 0.2 * 19 = 3.8 m, just above the mesh, which ends at 3.7 m.
                if (level > 0) mesh.Beam(At(a, levels[level]), At(b, levels[level]), 0.12f, iron);
            }
            // The middle of a straight panel lies closer to the centre than the ribs do, by the
            // cosine of 9 degrees, or 0.988. So 0.985 puts the wall just inside them. 5.3 m is the
            // distance between two ribs at the ground. Both numbers depend on 20 ribs and a radius
            // of 17.
            var wall = s.Turned(MathF.Sin((a + b) / 2) * radius * 0.985f, 0, MathF.Cos((a + b) / 2) * radius * 0.985f, (a + b) / 2);
            if (!isDoor)
            {
                wall.Firm(0, 0, 0, 5.3f, 0.7f, 0.5f, 0xD9CCB8);
                wall.Fence(0, 0.7f, 0, 5.3f, 3, 0.06f, 0xF4EFE4, Pattern.Mesh);
            }
            else build.Area([Shapes.Path(new Lot(wall.Flat(0, -7), new(1.6f, 11), wall.Yaw).Corners)], Town.KerbHeight + 0.03f, Path, Ground.Earth);
        }
        s.Detail(0, tall - 0.2f, 0, 2.2f, 0.5f, 2.2f, 0x2F7F86);
        s.Detail(0, tall + 0.3f, 0, 0.2f, 2.2f, 0.2f, 0xE8B84A);
        s.Add(Piece.Cylinder, 6.4f, 0, 0, new Vector3(8.6f, 0.5f, 8.6f), 0xC9C0B0);
        s.Add(Piece.Cylinder, 6.4f, 0.43f, 0, new Vector3(7.6f, 0.1f, 7.6f), 0x4FC4CF);
        for (var i = 0; i < 11; i++)
        {
            // Steps of 2.4 radians with a growing radius, from 5.5 to 13.5 m, spread the plants
            // without rows.
            var (x, z) = (MathF.Sin(i * 2.4f) * (5.5f + i * 0.8f), MathF.Cos(i * 2.4f) * (5.5f + i * 0.8f));
            // Keeps a strip along the z axis free to walk, and leaves out plants within 5 m of the
            // middle of the pool, whose own radius is 4.3 m.
            if (MathF.Abs(x) < 2.4f || new Vector2(x - 6.4f, z).Length() < 5) continue;
            s.Add(i % 3 == 2 ? Piece.Rock : Piece.Palm, x, 0, z, i % 3 == 2 ? 1.6f : 1.1f + 0.05f * i, i % 3 == 2 ? 0xC9C0B0u : 0x6FA045u, i);
            s.Add(Piece.Bush, x + 1.2f, 0, z + 0.8f, 0.9f, 0xEE8572);
        }
        // Each beam joins two points of the dome at the same height, so it hangs as a chord across
        // the inside.
        foreach (var (turn, up) in ((float, float)[])[(0.4f, 0.3f), (2.2f, 0.5f), (4.1f, 0.36f)]) // perches
            mesh.Beam(At(turn, up), At(turn + 0.9f, up), 0.12f, Mesh.Rgb(0x8A6A4C, Ground.Plain));
        build.Light(s.Point(0, 0.05f, 0), 22);
    }

    /// <summary>Hedges higher than people. Every corner can be reached, and the middle holds a treasure.</summary>
    private void Maze(Site s)
    {
        const int side = 11; // cells
        const float cell = 3.3f, tall = 1.8f, thick = 0.8f; // the hedges are low enough to jump onto, for players who are lost
        Reserve(s, 0, 0, side * cell + 4, side * cell + 4);
        Patch(s, 0, 0, side * cell + 2, side * cell + 2, Gravel, Ground.Earth);
        // by cell: no hedge to the east, none to the south, already reached
        var (east, south, seen) = (new bool[side, side], new bool[side, side], new bool[side, side]);
        // Its own source with a fixed seed gives the same maze each time, and takes no numbers
        // from the shared random.
        var luck = new Random(8);
        // The walk starts in the cell behind the way in, the middle one of the last row.
        var way = new Stack<(int X, int Z)>([(side / 2, side - 1)]);
        seen[side / 2, side - 1] = true;
        // Goes on from the newest cell to a free neighbour picked by chance and opens the hedge
        // between them. With no free neighbour it steps back along the stack. It ends when the
        // stack is empty, and by then each cell has been entered once, so all are joined.
        while (way.TryPeek(out var at))
        {
            var next = ((int X, int Z)[])[(at.X + 1, at.Z), (at.X - 1, at.Z), (at.X, at.Z + 1), (at.X, at.Z - 1)];
            var free = next.Where(one => one.X is >= 0 and < side && one.Z is >= 0 and < side && !seen[one.X, one.Z]).ToArray();
            if (free.Length == 0) { way.Pop(); continue; }
            var (x, z) = free[luck.Next(free.Length)];
            // The two cells differ in one direction only. The hedge belongs to the cell with the
            // smaller index, hence Math.Min.
            if (x != at.X) east[Math.Min(x, at.X), z] = true; else south[x, Math.Min(z, at.Z)] = true;
            seen[x, z] = true;
            way.Push((x, z));
        }
        const int middle = side / 2;
        for (var x = middle - 1; x <= middle; x++) // the room in the middle
            for (var z = middle - 1; z <= middle + 1; z++) (east[x, z], south[z, x]) = (true, true);
        // Where line i lies, with the maze centred on the site: Edge(0) is -18.15 and Edge(11) is
        // 18.15.
        float Edge(int i) => (i - side / 2f) * cell;
        for (var line = 0; line <= side; line++)
            foreach (var lengthways in (bool[])[true, false])
            {
                // Tells whether there is a hedge at cell i of this line. The outer lines always
                // stand, except for the middle cell of the last one across, which is the way in.
                // An inner line asks the cell before it.
                bool Stands(int i) => lengthways
                    ? (line is 0 or side ? i != middle || line == 0 : !south[i, line - 1])
                    : line is 0 or side || !east[line - 1, i];
                for (var from = 0; from < side; from++)
                {
                    if (!Stands(from)) continue;
                    var to = from + 1;
                    while (to < side && Stands(to)) to++;
                    // Half the thickness is added at both ends, so that corners close. Cells 2 to
                    // 4 give from = 2 and to = 5: the middle is -6.6 and the length 9.9 + 0.8 =
                    // 10.7 m.
                    var (along, long_) = ((Edge(from) + Edge(to)) / 2, (to - from) * cell + thick);
                    if (lengthways) s.Firm(along, 0, Edge(line), long_, tall, thick, Hedge, Facade.Green);
                    else s.Firm(Edge(line), 0, along, thick, tall, long_, Hedge, Facade.Green);
                    // The loop then adds one more. That skips only cell "to", which is known to
                    // have no hedge or to be past the end.
                    from = to;
                }
            }
        foreach (var x in (float[])[-1.2f, 1.2f]) // the way in
        {
            s.Add(Piece.Cylinder, x * 2.2f, 0, Edge(side) + 0.9f, new Vector3(1, 0.8f, 1), 0xD9CCB8);
            s.Add(Piece.Dome, x * 2.2f, 0.8f, Edge(side) + 0.9f, new Vector3(1.2f, 1.2f, 1.2f), Hedge);
        }
        // The treasure stands off the centre but inside the room, which reaches from -4.95 to
        // 4.95.
        s.Body(0, 0, -2.6f, 1.5f, 1.3f, 1.5f, LightStone, Facade.Plain);
        s.Add(Piece.Dome, 0, 1.3f, -2.6f, new Vector3(1.2f, 1.3f, 1.2f), 0xE8B84A);
        s.Detail(0, 2.5f, -2.6f, 0.14f, 1.5f, 0.14f, 0xE8B84A);
    }

    /// <summary>
    /// Length runs along x. The grass stripes lie at 0.015 and the white lines at 0.03, because two
    /// surfaces at the same height would flicker.
    /// </summary>
    private void FootballPitch(Site s)
    {
        const float length = 52, wide = 30;
        Reserve(s, 0, 0, length + 5, wide + 5);
        for (var i = 0; i < 8; i++) Patch(s, (i - 3.5f) * length / 8, 0, length / 8, wide, i % 2 == 0 ? 0x7FAE50u : 0x699A45u, Ground.Grass, 0.015f);
        void Line(float x, float z, float along, float across) => Patch(s, x, z, along, across, 0xF4EFE4, Ground.Plain, 0.03f);
        foreach (var z in (float[])[-wide / 2, wide / 2]) Line(0, z, length, 0.14f);
        foreach (var x in (float[])[-length / 2, 0, length / 2]) Line(x, 0, 0.14f, wide);
        foreach (var side in (int[])[-1, 1])
        {
            Line(side * (length / 2 - 8), 0, 0.14f, 16);
            foreach (var z in (float[])[-8, 8]) Line(side * (length / 2 - 4), z, 8, 0.14f);
            // The site of the goal is moved but not turned, so whatever lies behind the goal line
            // needs the factor side.
            var goal = s.Turned(side * length / 2, 0, 0, 0);
            foreach (var z in (float[])[-2.8f, 2.8f]) goal.Firm(0, 0, z, 0.13f, 2.3f, 0.13f, 0xFFF6E6);
            // The bar is one post thicker than the 5.6 m between the posts, so it covers both of
            // them.
            goal.Detail(0, 2.3f, 0, 0.13f, 0.13f, 5.73f, 0xFFF6E6);
            goal.Fence(side * 1.5f, 0, 0, 0.05f, 2.1f, 5.6f, 0xE8E4DA, Pattern.Mesh);
            foreach (var z in (float[])[-2.8f, 2.8f]) goal.Fence(side * 0.75f, 0, z, 1.5f, 2.1f, 0.05f, 0xE8E4DA, Pattern.Mesh);
            for (var i = 0; i < 3; i++) s.Add(Piece.Bench, i * 5 - 5, 0, side * (wide / 2 + 1.8f), 1, 0xFFFFFF, side > 0 ? MathF.PI : 0);
        }
        foreach (var i in Enumerable.Range(0, 20)) // the circle in the middle
        {
            var turn = i * MathF.Tau / 20;
            // Twenty straight dashes make the circle. Its length is 28.9 m, or 1.45 m for each,
            // and 1.48 m lets them touch.
            Patch(s.Turned(MathF.Sin(turn) * 4.6f, 0, MathF.Cos(turn) * 4.6f, turn), 0, 0, 1.48f, 0.14f, 0xF4EFE4, Ground.Plain, 0.03f);
        }
        s.Add(Piece.Dome, 3, 0, 1.4f, new Vector3(0.36f), 0xFFF6E6);
    }

    /// <summary>A place to skate: quarter pipes at both ends, a ramp with a flat top, and rails.</summary>
    private void SkatePark(Site s)
    {
        const float length = 40, wide = 22;
        Reserve(s, 0, 0, length + 6, wide + 4);
        Patch(s, 0, 0, length, wide, 0xC2BBB0, Ground.Concrete);
        void Ramp(Site end, float from, float across, float rise, int pieces, uint colour) // the ramp gets steeper away from the middle
        {
            var run = rise * 1.45f;
            // Height after i pieces, on an arc of a circle. At the end the part before the
            // division is 0.632, so dividing by it gives exactly the wanted rise there. For a rise
            // of 1.7 and 6 pieces, i = 3 gives only 0.31 m.
            float Up(int i) => rise * (1 - MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow((float)i / pieces * 0.93f, 2)))) / 0.632f;
            for (var i = 0; i < pieces; i++)
            {
                Vector3 At(float x, int k) => end.Point(x, 0.03f + Up(k), from + run * k / pieces);
                build.Quad(Mesh.Rgb(colour, Ground.Concrete), At(-across / 2, i), At(across / 2, i), At(across / 2, i + 1), At(-across / 2, i + 1));
                foreach (var side in (int[])[-1, 1])
                    end.Town.GroundAt(end.Flat(0, from))
                        .Face([At(side * across / 2, i), At(side * across / 2, i + 1), At(side * across / 2, i + 1) with { Y = end.Height },
                        At(side * across / 2, i) with { Y = end.Height }], end.Point(0, 0.2f, from), Mesh.Rgb(0xA8A296, Ground.Plain));
            }
            // The platform begins where the curve ends and has the same height, 0.03 m included,
            // so that wheels meet no step.
            end.Body(0, 0, from + run + 1, across, Up(pieces) + 0.03f, 2, 0xB5AFA5, Facade.Plain);
            end.Detail(0, Up(pieces), from + run + 0.05f, across, 0.09f, 0.12f, 0xF2C14E);
        }
        foreach (var turn in (float[])[MathF.PI / 2, -MathF.PI / 2])
            Ramp(s.Turned(0, 0, 0, turn), length / 2 - 5, wide - 3, 1.7f, 6, turn > 0 ? 0x7FB8B0u : 0xE0A070u);
        s.Body(0, 0, -4, 3, 0.8f, 5, 0xB5AFA5, Facade.Plain);
        // The slopes start at the sides of the block, at 1.5 m, and 1 cm above its top, and run
        // out to the concrete at 4.4 m.
        foreach (var side in (int[])[-1, 1])
            build.Quad(Mesh.Rgb(0xE2B25A, Ground.Concrete), s.Point(side * 1.5f, 0.81f, -6.5f), s.Point(side * 1.5f, 0.81f, -1.5f),
                s.Point(side * 4.4f, 0.03f, -1.5f), s.Point(side * 4.4f, 0.03f, -6.5f));
        s.Firm(0, 0, 5, 8, 0.42f, 0.5f, 0x8A9498);
        foreach (var x in (float[])[-2.6f, 2.6f]) s.Detail(x - 9, 0, 3, 0.1f, 0.55f, 0.1f, Iron);
        s.Firm(-9, 0.5f, 3, 5.6f, 0.1f, 0.12f, 0xE2503A);
        uint[] paint = [0xE2503A, 0x2F9C95, 0xF2C14E, 0x8E6AA0, 0x3E8FA8]; // a wall of graffiti
        s.Body(0, 0, -wide / 2 - 0.6f, 26, 2.6f, 0.5f, 0xD9CCB8, Facade.Plain);
        for (var i = 0; i < 11; i++)
            s.Detail(i * 2.3f - 11.5f, 0.3f + 0.25f * (i % 3), -wide / 2 - 0.32f, 1.5f + 0.4f * (i % 2), 1.1f + 0.3f * (i * 2 % 3), 0.05f, paint[i * 3 % 5]);
        foreach (var x in (float[])[-16, 16]) Mast(s.Turned(x, 0, -wide / 2 - 0.6f, 0), 9);
        s.Add(Piece.Vending, 15, 0, wide / 2 + 1, 1, 0xFFFFFF, MathF.PI);
    }

    /// <summary>A castle with a slide, swings, and a sandpit.</summary>
    private void Playground(Site s)
    {
        // The sandpit is an ellipse with radii of 13 and 9 m and just fills the reserved 26 by 18
        // m.
        Reserve(s, 0, 0, 26, 18);
        build.Area([Clipper.Ellipse(new PointD(s.Flat(0, 0).X, s.Flat(0, 0).Y), 13, 9, 26)], Town.KerbHeight + 0.02f, 0xF0D6A0, Ground.Sand);
        foreach (var (x, roof) in ((float, uint)[])[(-5, 0xE2503A), (0.5f, 0x2F9C95)])
        {
            foreach (var (cx, cz) in ((float, float)[])[(-1.1f, -1.1f), (1.1f, -1.1f), (-1.1f, 1.1f), (1.1f, 1.1f)])
                s.Firm(x + cx, 0, cz, 0.16f, 3.3f, 0.16f, 0xC99A62);
            s.Body(x, 1.45f, 0, 2.4f, 0.14f, 2.4f, 0xC99A62, Facade.Boards);
            s.Add(Piece.Pyramid, x, 3.3f, 0, new Vector3(3, 1.5f, 3), roof);
        }
        // Fits the gap between the floors exactly: one tower ends at x = -3.8 and the other begins
        // at -0.7. Moving a tower means changing this, the slide and the steps.
        s.Body(-2.25f, 1.45f, 0, 3.1f, 0.12f, 0.9f, 0xF2C14E, Facade.Plain); // from tower to tower
        build.Quad(Mesh.Rgb(0xF2C14E, Ground.Concrete), s.Point(1.7f, 1.55f, -0.5f), s.Point(1.7f, 1.55f, 0.5f),
            s.Point(5, 0.12f, 0.5f), s.Point(5, 0.12f, -0.5f));
        // Steps built as full blocks, the highest of 1.35 m next to the tower, each next one 0.27
        // m lower and further out.
        for (var i = 0; i < 5; i++) s.Body(-6.4f - i * 0.34f, 0, 0, 0.34f, 1.35f - i * 0.27f, 1.2f, 0x3E8FA8, Facade.Plain);
        foreach (var x in (float[])[6.4f, 11]) s.Firm(x, 0, 3, 0.14f, 2.6f, 0.14f, 0x3E8FA8);
        s.Detail(8.7f, 2.6f, 3, 4.8f, 0.14f, 0.14f, 0x3E8FA8);
        foreach (var x in (float[])[7.7f, 9.7f])
        {
            foreach (var rope in (float[])[-0.26f, 0.26f]) s.Detail(x + rope, 0.55f, 3, 0.03f, 2.05f, 0.03f, 0xE6DCCB);
            s.Detail(x, 0.5f, 3, 0.6f, 0.06f, 0.26f, 0xE2503A);
        }
        for (var i = 0; i < 3; i++) s.Add(Piece.Bench, i * 6 - 6, 0, 8.8f, 1, 0xFFFFFF, MathF.PI);
        s.Add(Piece.Dome, 7, 0, -3.4f, new Vector3(1.6f, 0.5f, 1.6f), 0xE6C88E);
        s.Detail(7.4f, 0.4f, -3.4f, 0.05f, 0.5f, 0.05f, 0xE2503A);
    }

    /// <summary>The oldest tree of the city. Steps wind round its trunk up to a platform with a view over the river.</summary>
    private void GiantOak(Site s)
    {
        // The height of the platform. The trunk, the stairs, the gallery and the lamps are all
        // measured from it.
        const float floor = 10.2f;
        Reserve(s, 0, 0, 16, 16);
        s.Add(Piece.Tree, 0, 0, 0, new Vector3(4.6f, 4.3f, 4.6f), 0x5E8F45);
        s.Drum(0, 0, 0, 2.4f, floor + 3, 0x7E5A40);
        // Roots: seven turns of 0.9 make 6.3, almost exactly one full circle.
        for (var i = 0; i < 7; i++) s.Add(Piece.Rock, MathF.Sin(i * 0.9f) * 1.5f, -0.4f, MathF.Cos(i * 0.9f) * 1.5f, 0.7f, 0x8A6A4C, i);
        // Wind is an argument, so the steps are built first and their result goes into the
        // gallery.
        Stairs.Gallery(s, floor, 1.2f, 4.4f, Stairs.Wind(s, floor, 1.25f, 0.4f, 0xB98A5C), 0xC9A27A);
        foreach (var turn in (float[])[1, 3, 5])
            s.Detail(MathF.Sin(turn) * 3.4f, floor + 2.4f, MathF.Cos(turn) * 3.4f, 0.26f, 0.34f, 0.26f, 0xFFB46A, Facade.Lamp);
        build.Light(s.Point(0, 0.05f, 0), 16);
    }

    /// <summary>Blankets with food in the shade, whose owners are away.</summary>
    private void Picnics(PathsD area, int most)
    {
        // Six times as many tries as blankets are wanted, because many places may be taken. There
        // can still be fewer than asked for.
        foreach (var place in Places(area, most * 6, 4).Take(most))
        {
            var s = build.At(place, random.NextSingle() * 6, Town.KerbHeight);
            var cloth = Pick(parasols);
            for (var i = 0; i < 4; i++) s.Detail((i - 1.5f) * 0.62f, 0, 0, 0.62f, 0.03f, 2.1f, i % 2 == 0 ? cloth : 0xFFF6E6u);
            s.Detail(-0.5f, 0.03f, 0.4f, 0.5f, 0.3f, 0.34f, 0xB98A5C);
            s.Detail(-0.5f, 0.33f, 0.4f, 0.54f, 0.05f, 0.38f, 0xE2503A);
            s.Detail(0.4f, 0.03f, -0.3f, 0.26f, 0.04f, 0.26f, 0xFFF6E6);
            s.Add(Piece.Dome, 0.45f, 0.05f, 0.35f, new Vector3(0.3f, 0.26f, 0.3f), 0x4F8A45);
            if (random.Next(2) == 0) s.Add(Piece.Tree, 2.6f, 0, 0.4f, Between(1.1f, 1.5f), 0x6FA045, random.NextSingle() * 6);
            else s.Add(Piece.Parasol, 2.3f, 0, -0.6f, 1, cloth);
            if (random.Next(3) == 0) s.Park(-2.2f, 0, 0, Pick(parasols), 0.6f, Piece.Bicycle);
            city.Occupied.Add(new Lot(place, new(3.4f), 0));
        }
    }

    /// <summary>Trees of one kind along a line, in spring and autumn colours.</summary>
    private void Avenue(Vector2[] line, float gap)
    {
        // Picked once for the whole line, which makes an avenue of one kind.
        var leaves = Pick([0x6FA045, 0xE7A5B0, 0xC9A23E, 0x7FA84A, 0x5E9A4A]);
        for (float at = 2, length = Shapes.Length(line); at < length; at += gap)
        {
            var place = Shapes.Along(line, at).Place;
            // Leaves a gap where the line crosses a path, a square or an earlier avenue, so
            // whichever avenue is planted first keeps its trees.
            if (!city.Occupied.IsFree(place, 1.5f) || !paths.IsFree(place, 0.3f)) continue;
            build.Add(Piece.Tree, OnGround(place), random.NextSingle() * 6, Between(1, 1.3f), leaves);
            city.Occupied.Add(new Lot(place, new(1.2f), 0));
        }
    }

    /// <summary>Reeds and stones at the water, and a jetty with two boats to take out.</summary>
    private void LakeSide(PathD lake, Vector2 centre)
    {
        var line = Shapes.Points(lake);
        for (float at = 0, length = Shapes.Length(line); at < length; at += 1.5f + 2.5f * random.NextSingle())
        {
            var (place, _) = Shapes.Along(line, at);
            var inwards = Vector2.Normalize(centre - place);
            // The sine repeats after about 57 m of shore. Roughly 32 m of it get reeds, and the
            // rest gets a stone at one step in three. So the reeds stand in long groups.
            if (MathF.Sin(at * 0.11f) > -0.2f)
                build.Add(Piece.Kelp, OnGround(place + inwards * Between(3.6f, 6.2f), city.WaterLevel - 0.7f), random.NextSingle() * 6,
                    new Vector3(0.8f, Between(0.5f, 0.75f), 0.8f), Pick([0x8FA64E, 0x7C9A48, 0xB0A860]), 255);
            else if (random.Next(3) == 0)
                build.Add(Piece.Rock, OnGround(place + inwards * Between(1.5f, 5), city.WaterLevel + 0.2f), random.NextSingle() * 6,
                    Between(0.5f, 1.3f), 0xC9C0B0);
        }
        var shore = line.MinBy(point => point.X);
        // At the point of the lake with the smallest x. A quarter turn points the z axis of the
        // site along x, out over the water, so the 17 m of planks run from 0.5 to 17.5 m from the
        // outline.
        var s = build.At(shore + new Vector2(9, 0), MathF.PI / 2, city.WaterLevel + 0.35f);
        s.Body(0, -0.2f, 0, 2.6f, 0.25f, 17, 0xC9A27A, Facade.Boards);
        foreach (var x in (float[])[-1.2f, 1.2f])
            for (float z = -7; z < 9; z += 4) s.Detail(x, -2.4f, z, 0.22f, 3, 0.22f, 0x8A6A4C);
        // The site is 0.35 m above the water, so -0.35 puts the boats at its surface. The lilies
        // below use the same number.
        foreach (var x in (float[])[-3, 3]) city.Spawns.Add(new Spawn("boat", s.Point(x, -0.35f, 4), s.Yaw));
        for (var i = 0; i < 3; i++) Lilies(s.Turned(i % 2 == 0 ? 7 : -7, -0.35f, i * 4 - 4, i), Pick(parasols));
    }

    /// <summary>Floating leaves with flowers. They don't stop boats.</summary>
    private static void Lilies(Site s, uint bloom)
    {
        for (var i = 0; i < 9; i++)
        {
            // A turn of 2.4 radians and the root of i spread the leaves evenly over a disc, as in
            // a sunflower. The first lies in the middle and the last 2.1 m out.
            var (x, z) = (MathF.Sin(i * 2.4f) * MathF.Sqrt(i) * 0.75f, MathF.Cos(i * 2.4f) * MathF.Sqrt(i) * 0.75f);
            s.Add(Piece.Cylinder, x, 0, z, new Vector3(1.1f - i % 3 * 0.2f, 0.05f, 1.1f - i % 3 * 0.2f), i % 2 == 0 ? 0x5E9A4Au : 0x7FA84Au);
            if (i % 3 == 0) s.Add(Piece.Dome, x, 0.04f, z, new Vector3(0.38f, 0.26f, 0.38f), bloom);
        }
    }

    /// <summary>
    /// The number is that of tries, not of beds. The soil is narrower than the stone ring but 6 cm
    /// higher, so that it shows above it.
    /// </summary>
    private void FlowerBeds(PathsD area, int tries)
    {
        foreach (var place in Places(area, tries, 3.4f))
        {
            var s = build.At(place, random.NextSingle() * 3, Town.KerbHeight);
            s.Add(Piece.Cylinder, 0, 0, 0, new Vector3(6, 0.28f, 6), 0xE0D2BA);
            s.Add(Piece.Cylinder, 0, 0, 0, new Vector3(5.5f, 0.34f, 5.5f), 0x7A5A40);
            var colour = Pick([0xE2503A, 0xF2C14E, 0xEE8FA8, 0xFFF6E6, 0xB56AC0]);
            s.Add(Piece.Bush, 0, 0.2f, 0, 0.9f, 0x6FA045);
            for (var i = 0; i < 7; i++) s.Add(Piece.Bush, MathF.Sin(i * 0.9f) * 1.7f, 0.2f, MathF.Cos(i * 0.9f) * 1.7f, 0.55f, colour);
            city.Occupied.Add(new Lot(place, new(3.2f), 0));
        }
    }

    /// <summary>A grassy slope from the shore of a lake down into the water.</summary>
    /// <param name="side">1 for the shore of the lake, -1 for an island.</param>
    private void Bank(PathD outline, float wide, int side)
    {
        var points = Shapes.Points(outline);
        // The plain mean of the points. Bank moves points straight to it or away from it, which
        // suits round outlines like the two used here.
        var centre = points.Aggregate(Vector2.Zero, (sum, p) => sum + p) / points.Length;
        for (var i = 0; i < points.Length; i++)
        {
            Vector2 a = points[i], b = points[(i + 1) % points.Length];
            Vector3 Shore(Vector2 p) => OnGround(p + Vector2.Normalize(centre - p) * side * wide * 0.7f, city.WaterLevel + 0.3f);
            // Ends 0.1 m below the bed, so that no gap opens between the slope and the bottom.
            Vector3 Floor(Vector2 p) => OnGround(p + Vector2.Normalize(centre - p) * side * wide * 1.5f, city.WaterLevel - LakeDepth - 0.1f);
            build.Quad(Mesh.Rgb(0x9AA85A, Ground.Grass), OnGround(a), OnGround(b), Shore(b), Shore(a));
            build.Quad(Mesh.Rgb(0xC9B184, Ground.Sand), Shore(a), Shore(b), Floor(b), Floor(a));
        }
    }
}
