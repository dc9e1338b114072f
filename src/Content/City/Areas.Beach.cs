/*
 * Builds the beach from the outline of the sand and the coast of the city. Sand is the way in: it
 * makes the height function of the slope, hands it to the helpers, lays the ground and then sets
 * the large places before sunbeds, towers, plants and rocks. That order matters, because the later
 * steps ask city.Occupied for free ground and enter what they take. Positions come from walking
 * along the coast and turning right to go inland. Builders such as Bar and Gym then work in the
 * local metres of a Site. They draw from a shared random, so a changed order of calls changes the
 * whole beach.
 */
using Clipper2Lib;

namespace Ostrel.Zelkor.Content;

/// <summary>The beach: clubs with sunshades, bars below palm leaves, striped cabins and boats pulled ashore.</summary>
public sealed partial class Areas
{
    /// <summary>Puts something different on each part of the beach: a bar, cabins, a gym, boards to rent or fishing boats.</summary>
    private void Resorts(PathD beach, Vector2[] coast, Func<Vector2, float> height)
    {
        // Counts just the places that pass the test 20 m inland, so the five kinds keep their turn
        // when a narrow stretch is skipped. A place where Fits then says no has still used its
        // number: it stays empty and the next place gets the next kind.
        var number = 0;
        for (float at = 40, length = Shapes.Length(coast); at < length; at += 47)
        {
            var (shore, direction) = Shapes.Along(coast, at);
            // Inland is to the right only while the coast runs with the land on its right hand. A
            // coast in the other direction would put everything in the sea.
            var inland = Shapes.TurnRight(direction);
            // The site looks against inland, so its z axis points to the sea, and larger z in the
            // builders means nearer to the water.
            Site At(float far) => build.At(shore + inland * far, Shapes.Yaw(-inland), height(shore + inland * far));
            // Looks at two points and one circle, not at the whole outline. Fits(44, 8) wants sand
            // at 44 m and at 52 m from the shore, and free ground 8 m round the first point.
            bool Fits(float far, float room) => Shapes.Contains(beach, shore + inland * far) && Shapes.Contains(beach, shore + inland * (far + room))
                && city.Occupied.IsFree(shore + inland * far, room);
            if (!Shapes.Contains(beach, shore + inland * 20)) continue;
            switch (number++ % 5)
            {
                case 0 when Fits(44, 8): Bar(At(44)); break;
                case 1 when Fits(51, 5): Cabins(At(51)); break;
                case 3 when Fits(50, 6): Gym(At(50)); break;
                case 2 when Fits(30, 6): Boards(At(30)); break;
                case 4 when Fits(15, 7): Ashore(At(15)); break;
            }
        }
    }

    /// <summary>A bar for cold drinks, with a roof of palm leaves.</summary>
    private void Bar(Site s)
    {
        Reserve(s, 0, 0, 15, 13);
        s.Body(0, -0.3f, 0, 9, 0.5f, 8, 0xC9A27A, Facade.Boards);
        foreach (var x in (float[])[-3.4f, 3.4f])
            foreach (var z in (float[])[-2.9f, 2.9f]) s.Firm(x, 0.2f, z, 0.24f, 2.9f, 0.24f, 0x8A6A4C);
        // The posts end at 0.2 + 2.9 = 3.1 m and the lower roof begins at 2.9 m, so they reach
        // into it. The upper roof begins at 4.3 m, below the tip of the lower one at 5.4 m, which
        // leaves no gap between the two.
        s.Add(Piece.Pyramid, 0, 2.9f, 0, new Vector3(10.6f, 2.5f, 9.4f), 0xC9A25A);
        s.Add(Piece.Pyramid, 0, 4.3f, 0, new Vector3(6, 2.1f, 5.4f), 0xB88E48);
        foreach (var (x, z, wide, deep) in ((float, float, float, float)[])[(0, 2.1f, 6, 0.6f), (-2.7f, 0.3f, 0.6f, 3.2f), (2.7f, 0.3f, 0.6f, 3.2f)])
        {
            s.Firm(x, 0.2f, z, wide, 1, deep, 0x8A6A4C, Facade.Boards);
            s.Detail(x, 1.2f, z, wide + 0.25f, 0.09f, deep + 0.25f, 0xE2BC82);
        }
        s.Body(0, 0.2f, -2.2f, 5.6f, 2.1f, 0.5f, 0x2F9C95, Facade.Boards);
        // Bottles in front of the back wall, in three heights by turns: 0.34, 0.41 and 0.48 m. The
        // wall's face is at z = -1.95, and the bottles begin just before it.
        for (var i = 0; i < 12; i++) s.Detail(i * 0.42f - 2.3f, 1.5f, -1.86f, 0.13f, 0.34f + 0.07f * (i % 3), 0.13f, Pick(parasols));
        for (var i = 0; i < 5; i++)
        {
            s.Add(Piece.Cylinder, i * 1.3f - 2.6f, 0.2f, 3.1f, new Vector3(0.42f, 0.7f, 0.42f), Pick(parasols));
            s.Detail(i * 1.4f - 2.8f, 2.5f, 3.2f, 0.2f, 0.26f, 0.2f, 0xFFB46A, Facade.Lamp);
        }
        build.Light(s.Point(0, 0.3f, 2), 16);
        // Drawn here and not inside the function below, so that the sequence of random stays the
        // same whenever the names are given out.
        var luck = random.Next(Signs.Works);
        build.NameLater(names => s.Sign(0, 2.95f, 4.3f, 4.2f, 1.05f, names.Pick(s.Flat(0, 0), luck, Signs.BySea)));
        foreach (var x in (float[])[-6, 6]) s.Add(Piece.Parasol, x, 0, 2, 1, 0xF2C14E);
        s.Add(Piece.Palm, -6.4f, -0.1f, -3.4f, 1.2f, 0x7FA84A, 1);
        s.Add(Piece.Palm, 6.6f, -0.1f, -2.8f, 1, 0x7FA84A, 3);
    }

    /// <summary>A row of striped cabins, each in another colour.</summary>
    private void Cabins(Site s)
    {
        Reserve(s, 0, 0, 24, 7);
        for (var i = 0; i < 8; i++)
        {
            var cabin = s.Turned(i * 2.75f - 9.6f, 0, 0, 0);
            // The remainder lets the colours start again if there are fewer paints than the eight
            // cabins.
            var paint = parasols[i % parasols.Length];
            cabin.Body(0, -0.3f, 0, 2.2f, 0.55f, 2.6f, 0xC9A27A, Facade.Boards);
            cabin.Solid(0, 0.25f, -0.2f, 1.9f, 2.1f, 1.9f);
            // Six stripes of 0.33 m make 1.98 m, a little wider than the single block of 1.9 m
            // behind them, so the paint covers its sides. The first stripe is centred on -0.825,
            // which is half a stripe in from the edge.
            for (var k = 0; k < 6; k++) cabin.Detail(k * 0.33f - 0.825f, 0.25f, -0.2f, 0.33f, 2.1f, 1.9f, k % 2 == 0 ? paint : 0xFFF6E6u);
            // The door. The front of the block is at -0.2 + 0.95 = 0.75, and the door fills 0.75
            // to 0.81, so it lies on the wall and not in it.
            cabin.Detail(0, 0.25f, 0.78f, 0.8f, 1.75f, 0.06f, 0xFFF6E6);
            cabin.Add(Piece.Gable, 0, 2.35f, -0.15f, new Vector3(2.3f, 0.95f, 2.3f), paint, MathF.PI / 2);
        }
    }

    /// <summary>An open-air gym: bars to hang from, weights, and a treadmill with a view of the sea.</summary>
    private void Gym(Site s)
    {
        Reserve(s, 0, 0, 17, 9);
        s.Body(0, -0.3f, 0, 15, 0.5f, 7, 0xC9A27A, Facade.Boards);
        for (var i = 0; i < 4; i++)
        {
            s.Firm(i * 1.6f - 6.2f, 0.2f, -2.2f, 0.1f, 2.2f + 0.25f * (i % 2), 0.1f, 0x2F9C95);
            // A bar hangs between this post and the one before, so the first post has none. For i
            // = 1 the posts stand at -6.2 and -4.6 and the bar is centred on -5.4.
            if (i > 0) s.Detail(i * 1.6f - 7, 2.2f, -2.2f, 1.6f, 0.07f, 0.07f, 0xE9E2D4);
        }
        s.Firm(-4.2f, 0.2f, 0.9f, 1.7f, 0.42f, 0.45f, 0xE2503A);
        foreach (var x in (float[])[-5, -3.4f]) s.Detail(x, 0.2f, 1.5f, 0.09f, 1, 0.09f, 0x50565E);
        s.Detail(-4.2f, 1.18f, 1.5f, 2.3f, 0.05f, 0.05f, 0xE9E2D4);
        foreach (var x in (float[])[-5.25f, -5.12f, -3.28f, -3.15f]) s.Detail(x, 0.95f, 1.5f, 0.08f, 0.5f, 0.5f, 0x39424A);
        // Treadmills are entered as spawns and not built here. Their height of 0.2 is the top of
        // the floor, which runs from -0.3 to 0.2.
        for (var i = 0; i < 2; i++) city.Spawns.Add(new Spawn("treadmill", s.Point(2 + i * 3.2f, 0.2f, -0.4f - 0.9f * i), s.Yaw + MathF.PI / 2));
        s.Add(Piece.Parasol, 6.6f, 0.2f, -2.4f, 1, 0xE2503A);
    }

    /// <summary>The outline of a surfboard one metre high.</summary>
    private static readonly Vector2[] board = [new(0, 0), new(0.24f, 0.18f), new(0.29f, 0.5f), new(0.22f, 0.8f),
        new(0, 1), new(-0.22f, 0.8f), new(-0.29f, 0.5f), new(-0.24f, 0.18f)];

    /// <summary>Boards to rent.</summary>
    private void Boards(Site s)
    {
        Reserve(s, 0, 0, 12, 6);
        var mesh = build.GroundAt(s.Flat(0, 0));
        foreach (var x in (float[])[-4.2f, 0, 4.2f]) s.Firm(x, -0.3f, 0, 0.14f, 1.7f, 0.14f, 0x8A6A4C);
        s.Detail(0, 1.2f, 0, 8.6f, 0.12f, 0.12f, 0x8A6A4C);
        for (var i = 0; i < 9; i++)
        {
            float x = i * 0.95f - 3.8f, tall = 2.1f + 0.2f * (i % 3);
            uint paint = Mesh.Rgb(Pick(parasols), Ground.Plain), cream = Mesh.Rgb(0xFFF6E6, Ground.Plain);
            // Stretches the outline to the length of the board and leans it back: the foot is 0.65
            // m before the rail and 0.1 m deep in the sand, the tip only 0.03 m before the rail.
            Vector3[] Outline(float shift) => [.. board.Select(p => s.Point(x + p.X, p.Y * tall - 0.1f, 0.65f - p.Y * 0.62f + shift))];
            // The outline begins at the foot and goes up the right half first, so sides 0 to 3 are
            // that half and become cream. Any other number takes the paint. A new point in the
            // outline moves this border.
            mesh.Loft([Outline(0), Outline(0.07f)], (_, side) => side is >= 0 and < 4 ? cream : paint);
        }
        // One block for the whole rack, from z = -0.1 to 0.6, because the boards themselves go
        // straight into the mesh.
        s.Solid(0, 0, 0.25f, 8.4f, 1.7f, 0.7f);
        s.Add(Piece.Parasol, 5.6f, 0, 1, 1, 0x2F9C95);
    }

    /// <summary>Fishing boats on the sand, with nets and baskets.</summary>
    private void Ashore(Site s)
    {
        Reserve(s, 0, 0, 16, 12);
        for (var i = 0; i < 3; i++) s.Add(Piece.Boat, i * 4.6f - 4.6f, 0.28f + 0.05f * i, 0.8f * (i % 2), 0.8f, Pick(parasols), 0.25f * i - 0.2f);
        // Crates and barrels by turns. The remainder is taken before the product, so z changes
        // between -4.6 and -4.1.
        for (var i = 0; i < 5; i++) s.Add(i % 2 == 0 ? Piece.Crate : Piece.Barrel, i * 1.5f - 3, 0, -4.6f + i % 2 * 0.5f, 0.8f, turn: i);
        s.Fence(0, 0, -6, 7, 1.5f, 0.05f, 0x6E8E94, Pattern.Mesh); // a net hung up to dry
        foreach (var x in (float[])[-3.5f, 3.5f]) s.Firm(x, -0.3f, -6, 0.12f, 2, 0.12f, 0x8A6A4C);
    }

    /// <summary>
    /// Lays the sand and then furnishes it. The steps below must keep their order, as the loop over
    /// the coast leaves out ground that is already taken.
    /// </summary>
    private void Sand(PathD beach)
    {
        // Clipper gives holes a negative area, so the largest value is the outline of the main
        // land. Without any land this fails.
        var sea = Shapes.Points(city.Streets.Land.MaxBy(path => Clipper.Area(path))!);
        // The sand is 0.05 at 46 m or more from the coast and sinks to WaterLevel - 0.7 at the
        // coast itself, so its edge is under water. Half way, at 23 m, the power gives 0.41 of the
        // whole drop.
        float Height(Vector2 p) => 0.05f + (city.WaterLevel - 0.75f) * MathF.Pow(Math.Clamp(1 - Shapes.Nearest(sea, p, true).Distance / 46, 0, 1), 1.3f);
        // The first point comes again at the end, so that the side from the last point back to the
        // first belongs to the line.
        var closed = sea.Append(sea[0]).ToArray();
        var wet = Shapes.Both([beach], Shapes.Widen([closed], 13));
        build.Area(() => Shapes.Minus([beach], wet), Height, 0xF2D9A6, Ground.Sand, 9);
        build.Area(() => wet, Height, 0xEBD09C, Ground.Sand, 9); // wet sand
        Shoulders(beach, closed, Height);
        Resorts(beach, closed, Height);
        Gatherings.FindOnBeach(city, beach, closed, Height);
        for (float at = 0, length = Shapes.Length(closed); at < length; at += 6.6f)
        {
            var (coast, direction) = Shapes.Along(closed, at);
            if ((int)(at / 62) % 4 == 3) // open sand between the clubs
            {
                var net = coast + Shapes.TurnRight(direction) * 27;
                // True for just the first step inside open sand, so there is one try for a net in
                // each such stretch. At 191.4 m the section is 3 and the step before, at 184.8 m,
                // was still in 2.
                if ((int)((at - 6.6f) / 62) % 4 == 2 && Shapes.Contains(beach, net) && city.Occupied.IsFree(net, 8))
                    Volleyball(Shapes.Along(closed, at + 20).Place + Shapes.TurnRight(direction) * 27, Shapes.Yaw(direction), Height(net));
                continue;
            }
            // The colour changes with the section of 62 m, so the sunshades of one club match.
            var colour = parasols[(int)(at / 62) % parasols.Length];
            // Three rows, at 17, 24 and 31 m from the water.
            for (float inland = 17; inland < 37; inland += 7)
            {
                var place = coast + Shapes.TurnRight(direction) * inland;
                // Three of seven places stay empty by chance, which keeps the rows from looking
                // too regular.
                if (random.Next(7) < 3 || !Shapes.Contains(beach, place) || !city.Occupied.IsFree(place, 2.3f)) continue;
                var s = build.At(place, Shapes.Yaw(-Shapes.TurnRight(direction)), Height(place));
                s.Add(Piece.Sunbeds, 0, 0, 0, 1, colour);
                if (random.Next(3) == 0) s.Detail(2.1f, 0.02f, 0.4f, 0.95f, 0.03f, 1.8f, Pick(parasols)); // a towel
                if (random.Next(5) == 0) s.Add(Piece.Dome, 2.3f, 0, -1.2f, new Vector3(0.36f, 0.3f, 0.36f), Pick(parasols));
                if (random.Next(9) == 0) Castle(s.Turned(0.4f, 0, 2.6f, 0));
                // Only the last row, at 31 m, and only every other step along the coast.
                if ((int)(at / 6.6f) % 2 == 0 && inland > 30) // a torch
                {
                    s.Detail(-2.4f, -0.2f, -1.6f, 0.09f, 2, 0.09f, 0x8A6A4C);
                    s.Detail(-2.4f, 1.8f, -1.6f, 0.2f, 0.32f, 0.2f, 0xFFA24A, Facade.Lamp);
                    build.Light(s.Point(-2.4f, 0, -1.6f), 12, 0xFF9A4A);
                }
                city.Occupied.Add(new Lot(place, new(2), 0));
            }
            var tower = coast + Shapes.TurnRight(direction) * 14;
            // Every 28 steps are about 185 m. Open sand has already left the loop above, so a
            // tower that would fall there is left out.
            if ((int)(at / 6.6f) % 28 == 0 && Shapes.Contains(beach, tower)) Lifeguard(tower, Shapes.Yaw(-Shapes.TurnRight(direction)), Height(tower));
        }
        foreach (var place in Places([beach], 700, 0.5f))
            if (Height(place) > 0) build.Add(Piece.Tuft, OnGround(place, Height(place) - 0.03f), random.NextSingle() * 6, Between(1.2f, 2), 0xA8A868);
        for (float at = 4, length = Shapes.Length(closed); at < length; at += 5 + 30 * random.NextSingle())
            if (Shapes.Along(closed, at) is var (stone, way) && Shapes.Contains(beach, stone + Shapes.TurnRight(way) * 5))
            {
                // The rock begins at the sea bed. Otherwise it would hang in the water.
                float inland = Between(-6, 3), yaw = random.NextSingle() * 6, size = Between(0.5f, 1.7f),
                    bed = city.WaterLevel - 0.85f + MathF.Min(inland, 0) * 0.13f;
                build.Add(Piece.Rock, OnGround(stone + Shapes.TurnRight(way) * inland, bed), yaw,
                    new Vector3(size, MathF.Max(size, 1.3f + (city.WaterLevel - bed - 0.85f)), size), 0xC4B49A, 255);
            }
        foreach (var place in Places([beach], 260, 2.4f))
            if (Height(place) is var height && height > -0.4f)
                build.Add(Piece.Palm, OnGround(place, height - 0.1f), random.NextSingle() * 6, Between(0.9f, 1.25f), 0x7FA84A);
    }

    /// <summary>
    /// At both ends of the beach the sand lies lower than the town. Walls of stone hold the ground there, so that nobody gets below the town.
    /// </summary>
    private void Shoulders(PathD beach, Vector2[] sea, Func<Vector2, float> height)
    {
        // The wall follows every corner of the beach exactly, so that there are no gaps.
        Vector2[] corners = [.. Shapes.Points(beach), Shapes.Point(beach[0])];
        // After Skip(1) the index i points at the corner before "to", so this walks side by side.
        // Each side drops its last point, since the next side begins with it, and the first corner
        // closes the ring at the end.
        Vector2[] edge = [.. corners.Skip(1).SelectMany((to, i) => Shapes.Resample([corners[i], to], 4).SkipLast(1)), corners[0]];
        for (var i = 1; i < edge.Length; i++)
        {
            Vector2 a = edge[i - 1], b = edge[i], middle = (a + b) / 2;
            var low = MathF.Min(height(a), height(b));
            // Leaves out sides where the sand is nearly as high as the town, and those along the
            // coast, which must stay open to the sea.
            if (low > -0.1f || Shapes.Nearest(sea, middle).Distance < 0.5f) continue;
            var inwards = Vector2.Normalize(Shapes.TurnRight(b - a));
            // Swaps the ends where needed, so that the wall gets the beach on its right whichever
            // way the outline runs.
            if (!Shapes.Contains(beach, middle + inwards * 0.5f)) (a, b, inwards) = (b, a, -inwards);
            build.Wall(a, b, low - 1, Town.KerbHeight, 0xC4B49A, Ground.Stone);
            // A block of 1 m behind the face of the wall, from the sea floor almost to the kerb.
            // The extra 0.2 m lets neighbours overlap at the joints.
            build.At(middle, Shapes.Yaw(inwards), 0).Solid(0, Town.SeaFloor, -0.5f, Vector2.Distance(a, b) + 0.2f, Town.KerbHeight - Town.SeaFloor - 0.02f, 1);
        }
    }

    /// <summary>
    /// Lot takes half sizes, so (6, 10) holds 12 by 20 m round a field of 8 by 16 m.
    /// </summary>
    private void Volleyball(Vector2 place, float yaw, float height)
    {
        var s = build.At(place, yaw, height + 0.06f);
        city.Occupied.Add(new Lot(place, new(6, 10), yaw));
        foreach (var x in (float[])[-4.6f, 4.6f]) s.Body(x, -0.4f, 0, 0.14f, 2.9f, 0.14f, 0xE8B84A, Facade.Plain);
        s.Lattice(0, 1.5f, 0, 9.1f, 0.95f, 0.04f, 0xFFF6E6, Pattern.Mesh);
        foreach (var x in (float[])[-4, 4]) s.Detail(x, -0.02f, 0, 0.08f, 0.03f, 16, 0x2F7F86);
        foreach (var z in (float[])[-8, 8]) s.Detail(0, -0.02f, z, 8, 0.03f, 0.08f, 0x2F7F86);
        s.Add(Piece.Dome, 1.4f, 0, 3, new Vector3(0.3f), 0xFFF6E6);
    }

    /// <summary>A castle of sand, with a flag.</summary>
    private static void Castle(Site s)
    {
        const uint sand = 0xD9BE8C;
        s.Add(Piece.Cylinder, 0, -0.05f, 0, new Vector3(1.3f, 0.22f, 1.3f), sand);
        foreach (var (x, z, tall) in ((float, float, float)[])[(-0.36f, -0.3f, 0.5f), (0.36f, -0.3f, 0.42f), (0, 0.34f, 0.62f)])
        {
            // Any wider tower would be firm, and would stop a tank.
            s.Add(Piece.Cylinder, x, 0.1f, z, new Vector3(0.3f, tall, 0.3f), sand);
            s.Add(Piece.Pyramid, x, 0.1f + tall, z, new Vector3(0.28f, 0.2f, 0.28f), sand);
        }
        // The pole stands on the tallest tower, whose roof ends at 0.1 + 0.62 + 0.2 = 0.92 m. It
        // begins slightly lower to leave no gap.
        s.Detail(0, 0.9f, 0.34f, 0.02f, 0.35f, 0.02f, 0x6E4A34);
        s.Detail(0.08f, 1.1f, 0.34f, 0.16f, 0.12f, 0.01f, 0xE2503A);
    }

    /// <summary>
    /// The legs go 0.5 m into the sand, so that they still reach it where the beach slopes, and end
    /// inside the cabin, at 2.4 m.
    /// </summary>
    private void Lifeguard(Vector2 place, float yaw, float height)
    {
        var s = build.At(place, yaw, height);
        foreach (var x in (float[])[-1, 1])
            foreach (var z in (float[])[-1, 1]) s.Firm(x, -0.5f, z, 0.2f, 2.9f, 0.2f, 0xF6EFE2);
        s.Body(0, 2.2f, 0, 2.8f, 2.1f, 2.8f, 0xE2503A, Facade.Boards);
        s.Detail(0, 4.3f, 0.3f, 3.4f, 0.2f, 3.8f, 0xFFF6E6);
        s.Lattice(0, 0, 1.7f, 0.9f, 2.3f, 0.08f, 0xF6EFE2, Pattern.Ladder);
    }
}
