/*
 * Lays out the whole airfield from one Site at the apron, with the runway towards +Z and the
 * terminal and road towards -Z. Airfield paints the ground and runway, then calls the methods for
 * the apron, terminal, forecourt, tower and hangars, mostly with a turned or moved Site, so that
 * each works in metres from its own middle. They share the builder and the city, to which they add
 * solids, lights, reserved ground and spawns. Trees and meadow come last, once the reserved places
 * are known. Several positions occur in two methods and must be changed together.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The island's airfield: a terminal with a roof like a wave, a tower and airliners.</summary>
public sealed partial class Areas
{
    /// <summary>
    /// The block must have a district whose plan holds the pairs "runway" and "apron"; nothing here
    /// checks that.
    /// </summary>
    private void Airfield(Block block)
    {
        build.Rim(block.Kerb, 0, Town.KerbHeight, 0xE6DCCB, Ground.Plain);
        build.Area([block.Kerb], Town.KerbHeight, 0x7A9A4E, Ground.Grass);
        var plan = block.District!.Plan;
        Vector2 end = plan.Pair("runway"), apron = plan.Pair("apron");
        const float length = 660, half = 17;
        // The way from the apron to the runway's end is measured on the plan but used as site
        // coordinates. That works only because the site is not turned.
        var (s, from) = (build.At(apron, 0, Town.KerbHeight), end - apron);
        // The last number is the height above the ground. Mown grass is at 0.01, rubber at 0.03
        // and paint at 0.05, so layers that overlap do not flicker.
        void Strip(float x, float z, float wide, float deep, uint colour = 0xF4EFE4) => Patch(s, x, z, wide, deep, colour, Ground.Plain, 0.05f);

        // Patches are placed by their middle, hence the half length. The runway reaches from the
        // plan's end 660 metres along +X.
        Patch(s, from.X + length / 2, from.Y, length, half * 2, 0x6E6A72, Ground.Asphalt);
        // Reserves 20 metres more at each end and 12 more on each side.
        Reserve(s, from.X + length / 2, from.Y, length + 40, half * 2 + 24);
        // Dashes of 12 metres with gaps of 12. The first begins at 54 and the last ends at 594,
        // clear of the bars at both ends.
        for (float x = 60; x < length - 50; x += 24) Strip(from.X + x, from.Y, 12, 0.6f);
        foreach (var x in (float[])[14, length - 14])
            for (var i = -6; i <= 6; i++)
                if (i != 0) Strip(from.X + x, from.Y + i * 2.3f, 20, 1.2f);
        foreach (var x in (float[])[120, length - 120]) // the black rubber where wheels touch the runway
            foreach (var z in (float[])[-7, 7])
            {
                // This is a pale painted block in the default colour. Only the longer, thinner
                // streak after it is the dark rubber, and it lies nearer to the middle line.
                Strip(from.X + x, from.Y + z, 34, 2.4f);
                Patch(s, from.X + x + 30, from.Y + z * 0.45f, 70, 1.1f, 0x4A464E, Ground.Plain, 0.03f);
            }
        for (var i = 0; i < 9; i++) // mown stripes
            foreach (var side in (float[])[-29, 32]) Patch(s, from.X + 40 + i * 72, from.Y + side, 36, 18, 0x86A455, Ground.Grass, 0.01f);
        // The steps of 30 meet 660 exactly, so the far end gets its pair of lights too.
        for (float x = 0; x <= length; x += 30)
            foreach (var side in (int[])[-1, 1]) build.Light(s.Point(from.X + x, 0.06f, from.Y + side * half), 5, 0x9ADCFF);

        Apron(s, from.Y);
        Terminal(s.Turned(0, 0, -31, 0));
        Forecourt(s, block);
        ControlTower(s.Turned(-108, 0, -26, 0));
        Hangars(s);
        for (var i = 0; i < 3; i++) // fuel
        {
            s.Drum(147 + i * 11, 0, -14, 9, 6, 0xF4EFE4);
            // The band is 0.1 wider than the tank, or it would be hidden in the wall.
            s.Add(Piece.Cylinder, 147 + i * 11, 4.4f, -14, new Vector3(9.1f, 0.8f, 9.1f), 0xE2503A);
            Reserve(s, 147 + i * 11, -14, 12, 12);
        }
        for (var i = 0; i < 4; i++) s.Add(i % 2 == 0 ? Piece.RedBarrel : Piece.Barrel, 150 + i * 0.8f, 0, -7.4f + i % 2 * 0.6f);
        // A quarter turn points the nose along the runway. The plane that can be flown starts 45
        // metres further on, so this one is behind it and not in its way.
        s.Add(Piece.Airliner, from.X + 90, 0, from.Y, 1, 0xE2503A, MathF.PI / 2);
        // This plane stands on the runway itself, with a free way ahead.
        city.Spawns.Add(new Spawn("plane", s.Point(from.X + 135, 0.05f, from.Y), s.Yaw + MathF.PI / 2));
        // One plane is below the tower, where a taxiway leads straight to the runway. The other one is the first in the row before the hangars.
        city.Spawns.Add(new Spawn("plane", s.Point(-100, 0.05f, 5), s.Yaw));
        // Place and angle are those of the first sports plane, which Hangars leaves out, and of
        // the strip that it keeps clear of trees. Change all three together.
        city.Spawns.Add(new Spawn("plane", s.Point(-163, 0.05f, 27), s.Yaw + 0.5f));
        Airside(s, from, length, half);
        foreach (var outline in Shapes.Grow(block.Kerb, -6)) Fence(outline, 1.7f, p => Vector2.Distance(p, apron) < 75); // wire low enough to jump over
        // Planting must follow the methods above, which reserve the ground of buildings and
        // paving.
        Trees([block.Kerb], 700, _ => Town.KerbHeight, Piece.Pine, Piece.Tree);
        Meadow([block.Kerb], 3000, _ => Town.KerbHeight);
    }

    /// <summary>The apron: four gates with their painted lines, and the vehicles between them.</summary>
    private void Apron(Site s, float runway)
    {
        Patch(s, 0, 14, 250, 66, 0xB5AFA5, Ground.Concrete);
        Reserve(s, 0, 14, 260, 76);
        foreach (var x in (float[])[-100, 100])
        {
            // Each taxiway runs from 30, well under the apron's edge at 47, to the middle of the
            // runway. With the runway at 130, its middle is at 80 and its length is 100. The
            // distance must be more than 30.
            Patch(s, x, (runway + 30) / 2, 15, runway - 30, 0x77727A, Ground.Asphalt, 0.03f);
            // The yellow line also starts at 30 but stops 4 metres before the middle of the
            // runway.
            Patch(s, x, (runway + 26) / 2, 0.35f, runway - 34, 0xF2C14E, Ground.Plain, 0.06f);
            Reserve(s, x, 60, 18, 40);
        }
        Patch(s, 0, 40, 236, 0.35f, 0xF2C14E, Ground.Plain, 0.05f);
        for (var i = 0; i < 4; i++)
        {
            // Gates are at -72, -24, 24 and 72. Terminal uses the same sum for its gangways.
            var x = -72 + i * 48;
            // The line leads from the cross line at 40 to 6, just before the bar where the nose
            // wheel stops.
            Patch(s, x, 23, 0.3f, 34, 0xF2C14E, Ground.Plain, 0.05f);
            Patch(s, x, 4, 5, 0.3f, 0xF2C14E, Ground.Plain, 0.05f);
            foreach (var side in (int[])[-1, 1])
                // the painted stripes of a place where nobody parks
                for (var k = 0; k < 6; k++) Patch(s.Turned(x + side * 20, 0, -4 + k * 6, 0.7f), 0, 0, 0.4f, 4, 0xD8452F, Ground.Plain, 0.045f);
            // The lines are painted before this, so the empty gate still has them. The row of
            // carts at 27 stands there instead.
            if (i == 2) continue; // this gate is empty
            // Half a turn points the nose at the terminal. Service gets the same place and angle,
            // so its coordinates are those of the airliner.
            s.Add(Piece.Airliner, x, 0, 14, 1, parasols[i], MathF.PI);
            Service(s.Turned(x, 0.02f, 14, MathF.PI));
        }
        for (var i = 0; i < 5; i++) Cart(s.Turned(27, 0.02f, 2 + i * 3, 0.05f * i));
        for (float x = -112; x <= 116; x += 57)
        {
            Mast(s.Turned(x, 0, 47, 0), 15);
            build.Flood(s.Point(x + 28, 0.05f, 16), 15); // the masts light the ground below the wings
        }
        for (var i = 0; i < 6; i++) s.Add(i % 2 == 0 ? Piece.Barrier : Piece.Cone, 124, 0, -6 + i * 3, turn: MathF.PI / 2);
        // Helicopter, pad and soldiers share one middle, 92 and 34. The soldiers stand 8.5 metres
        // to each side and 8 before and behind it.
        city.Spawns.Add(new Spawn("helicopter", s.Point(92, 0, 34), 0));
        HelicopterPad(s, 92, 34);
        // The rockets on this lorry belong to the army, and four soldiers guard them.
        foreach (var side in (int[])[-1, 1])
            foreach (var z in (int[])[26, 42]) city.Spawns.Add(new Spawn("soldier", s.Point(92 + side * 8.5f, 0, z), s.Yaw));
    }

    /// <summary>
    /// A hall of glass below a roof like a wave, with gangways to the gates. Stairs lead up to a terrace, where people wave to passengers.
    /// </summary>
    private void Terminal(Site s)
    {
        const float half = 84, deep = 10, low = 8.6f;
        s.Body(0, 0, 0, half * 2, low, deep * 2 - 2, 0xF4EFE4, Facade.Glass | Facade.Shops);
        Reserve(s, 0, 0, half * 2 + 8, deep * 2 + 6);
        var (white, below) = (Mesh.Rgb(0xF4EFE4, Ground.Concrete), Mesh.Rgb(0xC99A62, Ground.Plain));
        // Height of the roof at a place along the hall. It swings between 8.8 and 11.8 with a wave
        // of 42 metres, so even the lowest point stays 0.2 above the hall.
        float Up(float x) => low + 1.7f + 1.5f * MathF.Cos(x * MathF.Tau / 42);
        // The roof is made of strips 3 metres long. It goes 3 metres past the hall at both ends.
        for (var x = -half - 3; x < half + 3; x += 3)
        {
            var next = x + 3;
            Vector3 At(float along, float across, float lift = 0) => s.Point(along, Up(along) + lift, across);
            build.Quad(white, At(x, -deep - 2), At(next, -deep - 2), At(next, deep + 2), At(x, deep + 2));
            // The room between hall and roof is solid, so that no climber gets in there.
            var under = MathF.Min(Up(x), Up(next)) - 0.5f;
            // A flat slab stands in for each sloping strip. It takes the lower of the two ends, so
            // it does not stick out of the roof.
            s.Solid(x + 1.5f, under, 0, 3, 0.4f, deep * 2 + 4);
            // Starts 2 metres below the top of the hall, because the underside can be lower than
            // the hall itself. In a trough it is at 8.3, and a block that started at 8.6 would
            // have a negative height. The ends that hang over get no block.
            if (MathF.Abs(x + 1.5f) < half) s.Solid(x + 1.5f, low - 2, 0, 3, under - low + 2, deep * 2 - 2);
            var mesh = build.GroundAt(s.Flat(x, 0));
            mesh.Face([At(x, -deep - 2, -0.5f), At(next, -deep - 2, -0.5f), At(next, deep + 2, -0.5f), At(x, deep + 2, -0.5f)], s.Point(x, 99, 0), below);
            // Closes the open edge between the upper skin and the underside, half a metre below.
            foreach (var side in (int[])[-1, 1])
                mesh.Face([At(x, side * (deep + 2)), At(next, side * (deep + 2)), At(next, side * (deep + 2), -0.5f), At(x, side * (deep + 2), -0.5f)],
                    s.Point(x, low, 0), Mesh.Rgb(0x2F7F86, Ground.Plain));
        }
        for (var x = -half + 3; x < half; x += 6) s.Detail(x, low, 0, 6, MathF.Min(Up(x - 3), Up(x + 3)) - low - 0.4f, deep * 2 - 4, 0x8FB7BE, Facade.Glass);
        // Pillars are half a wave apart and start a quarter wave from a crest, so all meet the
        // roof at 10.3 and are 9.8 high.
        for (var x = -half + 10.5f; x < half; x += 21)
            foreach (var side in (int[])[-1, 1]) s.Body(x, 0, side * (deep + 0.9f), 0.7f, Up(x) - 0.5f, 0.7f, 0xF4EFE4, Facade.Plain);
        for (var i = 0; i < 4; i++) // gangways
        {
            var gate = s.Turned(-72 + i * 48, 0, deep - 1, 0);
            // The front wall is at the gate's own 0, and the gangway begins 0.1 inside it. It
            // leads out 2.5 metres up, and the next piece turns sideways towards the gate's line.
            gate.Body(8, 2.5f, 7.6f, 2.4f, 2.6f, 15.4f, 0xE9E4DA, Facade.Ribbon);
            gate.Body(5.4f, 2.5f, 14.2f, 7.4f, 2.6f, 2.4f, 0xE9E4DA, Facade.Ribbon);
            gate.Detail(1.9f, 2.4f, 14.2f, 0.9f, 2.9f, 2.9f, 0x39424A);
            gate.Body(8, 0, 14.2f, 0.9f, 2.5f, 0.9f, 0x8A9498, Facade.Plain);
            gate.Detail(8, 5.1f, 3, 1.5f, 1.7f, 0.2f, 0xF2C14E);
        }
        // Takes the height from the curve, about 11.8 here, so that the stairs still meet the roof
        // if the wave changes.
        Stairs.Climb(s.Turned(half + 1, 0, 0, MathF.PI / 2), Up(half + 1), 0x2F7F86);
    }

    /// <summary>The paved area from the end of the road to the doors, where taxis wait.</summary>
    private void Forecourt(Site s, Block block)
    {
        // Looks for the end of a road, a junction with a single road, nearest to a point behind
        // the terminal. The streets must be laid before this, and at least one such end must
        // exist, as the result is used unchecked.
        var road = city.Streets.Junctions.Where(junction => junction.Roads.Count == 1)
            .MinBy(junction => Vector2.Distance(junction.Place, s.Flat(0, -64)))!.Place;
        // Moves the court sideways to face the road's end. Like the runway's position, this needs
        // a site that is not turned.
        var at = s.Turned(road.X - s.Flat(0, 0).X, 0, -52, 0);
        var court = new Lot(at.Flat(0, 0), new(36, 11), 0);
        build.Area(() => Shapes.Both([block.Kerb], [Shapes.Path(court.Corners)]), Town.KerbHeight + 0.02f, 0xE0CDB0, Ground.Plaza);
        city.Occupied.Add(court);
        for (var i = 0; i < 7; i++)
        {
            // Leaves out only number 3, at 0, so the way from the road to the doors stays open.
            // The palms also skip numbers 2 and 4, beside that way.
            if (MathF.Abs(i - 3) < 1) continue;
            at.Park(i * 9 - 27, 0.02f, -4.4f, 0xF2C14E, MathF.PI / 2, i % 3 == 1 ? Piece.Van : Piece.Taxi);
            if (MathF.Abs(i - 3) > 1) at.Add(Piece.Palm, i * 9 - 27, 0, -9.4f, 1.1f, 0x7FA84A, i);
            at.Add(i % 2 == 0 ? Piece.Bench : Piece.Bin, i * 9 - 24, 0, 5, 1, 0xFFFFFF, MathF.PI);
            Flag(at.Turned(i * 9 - 31, 0, 1, 0), parasols[i % 5]);
        }
        foreach (var x in (float[])[-20, 20])
        {
            at.Add(Piece.Lamp, x, 0, -1, 0.9f, 0xFFFFFF, MathF.PI);
            build.Light(at.Point(x, 0.05f, -2), 17, WarmLight);
        }
    }

    /// <summary>The control tower. Steps lead round it up to the balcony below the cabin.</summary>
    private void ControlTower(Site s)
    {
        const float tall = 26;
        Reserve(s, 0, 0, 16, 16);
        s.Body(0, 0, 0, 12, 3.6f, 12, 0xE9E4DA, Facade.Ribbon);
        // A site on the roof of the base. Heights in it are 3.6 less than in the main one, hence
        // the many subtractions.
        var top = s.Turned(0, 3.6f, 0, 0);
        top.Drum(0, 0, 0, 5, tall - 3.6f, 0xF4EFE4);
        for (var i = 0; i < 4; i++) top.Add(Piece.Cylinder, 0, 3 + i * 5, 0, new Vector3(5.08f, 0.7f, 5.08f), 0xE2503A);
        Stairs.Climb(s.Turned(0, 0, 6, 0), 3.6f, 0xE2503A);
        // Wind runs first, because its result is an argument of Gallery. Both need the same
        // height, or the steps miss the balcony. Its 2.5 is the radius of the shaft.
        Stairs.Gallery(top, tall - 3.6f, 2.4f, 6.6f, Stairs.Wind(top, tall - 3.6f, 2.5f, 0.3f, 0xE6DCCB), 0xE6DCCB);
        s.Add(Piece.Cylinder, 0, tall, 0, new Vector3(6.4f, 3.4f, 6.4f), 0x2B3E4C);
        // The largest square that fits in the round cabin: 6.4 divided by the root of 2 is about
        // 4.5, so no invisible corner stands out.
        s.Solid(0, tall, 0, 4.5f, 3.4f, 4.5f);
        // Ten posts, each a tenth of a circle further, on the cabin's edge at 3.2.
        for (var i = 0; i < 10; i++)
            s.Turned(MathF.Sin(i * 0.628f) * 3.2f, tall, MathF.Cos(i * 0.628f) * 3.2f, i * 0.628f).Detail(0, 0, 0, 0.16f, 3.4f, 0.16f, 0xF4EFE4);
        s.Add(Piece.Cylinder, 0, tall + 3.4f, 0, new Vector3(8.6f, 0.5f, 8.6f), 0xE2503A);
        // The roof ends at 3.9 above the cabin's floor. The pole stands on it, and the bar begins
        // at 5.1, where the pole ends.
        s.Detail(1.6f, tall + 3.9f, 0, 0.3f, 1.2f, 0.3f, Iron);
        s.Detail(1.6f, tall + 5.1f, 0, 3.6f, 0.9f, 0.25f, 0xF4EFE4);
        s.Lattice(-2, tall + 3.9f, 1, 0.5f, 6, 0.5f, 0xD8452F, Pattern.Girder);
    }

    private void Hangars(Site s)
    {
        for (var i = 0; i < 4; i++)
        {
            // Hangars are 40 metres wide and 46 apart, which leaves gaps of 6.
            float x = -170 - i * 46;
            s.Body(x, 0, -5, 40, 10, 34, Pick([0xC9C2B4, 0x8FA6AE, 0xB7BDB8]), Facade.Sheet | Facade.Shops);
            s.Add(Piece.Gable, x, 10, -5, new Vector3(41, 5, 35), 0x6E8E94);
            // The front wall is at 12, so the sign hangs just before it.
            s.Sign(x, 7.4f, 12.1f, 9, 2.2f, Signs.Factory(random));
            Reserve(s, x, -5, 42, 36);
        }
        Patch(s, -239, 26, 190, 24, 0xB5AFA5, Ground.Concrete);
        Reserve(s, -239, 26, 190, 24);
        city.Vistas.Add(new Lot(s.Turned(-163, 0, 27, 0.5f).Flat(0, 30), new(7, 30), s.Yaw + 0.5f)); // no trees between the first plane and the runway
        for (var i = 0; i < 7; i++) // sports planes, each with its parking marks
        {
            // Picked before the skip, so the place left empty uses up a colour too. Moving this
            // would change which pick each plane gets.
            var paint = Pick(parasols);
            if (i == 0) continue; // a plane that can be flown waits there
            s.Add(Piece.Plane, -163 - i * 24, 0.02f, 27, 1, paint, 0.5f);
            foreach (var side in (int[])[-1, 1]) s.Detail(-163 - i * 24 + side * 4, 0.02f, 29, 0.5f, 0.25f, 0.5f, 0xF2C14E);
        }
        for (var i = 0; i < 6; i++) s.Add(i % 3 == 0 ? Piece.Crate : Piece.Barrel, -192 - i % 3 * 1.1f, 0.02f, 14 + i / 3 * 1.1f);
    }

    /// <summary>Vehicles and things round an airliner: a train of carts, a lorry at its hold, a van and cones.</summary>
    private void Service(Site s)
    {
        for (var i = 0; i < 3; i++) Cart(s.Turned(5.6f + 0.2f * i, 0, 1.4f + i * 3, 0.06f * i));
        s.Park(-4.6f, 0, -6.4f, 0xF2C14E, 1.3f, Piece.Van);
        // The nose ends at about 12 and the tug begins at 13.2, right in front of it.
        s.Body(0, 0, 15, 2, 0.9f, 3.6f, 0xF2C14E, Facade.Plain); // the tug
        s.Detail(0, 0.9f, 15.7f, 1.7f, 0.8f, 1.2f, 0x2B3E4C);
        foreach (var (x, z) in ((float, float)[])[(-1, 13.8f), (1, 13.8f), (-1, 16.2f), (1, 16.2f)]) s.Detail(x, 0, z, 0.3f, 0.6f, 0.6f, 0x24262C);
        // The cones stand just outside the wing tips, at 11.7, and behind the tail.
        foreach (var (x, z) in ((float, float)[])[(-12.4f, -3), (12.4f, -3), (0, -13.6f)]) s.Add(Piece.Cone, x, 0, z);
    }

    /// <summary>Somebody's luggage.</summary>
    private void Cart(Site s)
    {
        s.Detail(0, 0.35f, 0, 1.5f, 0.14f, 2.4f, 0x4A5A60);
        // One solid box stands for the cart and its load together.
        s.Solid(0, 0.1f, 0, 1.4f, 1.3f, 2.3f);
        for (var i = 0; i < 5; i++)
            s.Detail(i % 2 * 0.66f - 0.33f, 0.49f + i / 4 * 0.6f, i / 2 * 0.72f - 0.72f, 0.58f, 0.5f + 0.12f * (i % 3), 0.62f, Pick(containers));
        foreach (var (x, z) in ((float, float)[])[(-0.6f, -0.8f), (0.6f, -0.8f), (-0.6f, 0.8f), (0.6f, 0.8f)]) s.Detail(x, 0, z, 0.2f, 0.42f, 0.42f, 0x24262C);
    }
}
