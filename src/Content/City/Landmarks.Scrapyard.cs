/*
 * Builds a fenced yard full of wrecks, with a gate, lamps, racks, a crane, a throne and a statue.
 * Scrapyard sets up the fence, ground and loose heaps, then passes turned frames to Rack, Pressed,
 * Throne and Giant, which build at their own origin. Scrapyard, Rack and Pressed draw from the
 * same random source, so an added or removed draw changes what comes after it. Throne and Giant
 * draw nothing and take their colours from wrecks in a fixed order.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The scrapyard, where the Rust Kings live.</summary>
public sealed partial class Landmarks
{
    /// <summary>
    /// Rust and paint tones, picked at random for cars and scrap and in turn for the throne and the
    /// statue. Users go by its length or wrap the index, so colours can be added.
    /// </summary>
    private static readonly uint[] wrecks = [0x9A5A40, 0x7A6A5C, 0xB0683E, 0x6E8E94, 0xC9A27A];

    /// <summary>
    /// The gate is at +z, and the throne faces it from z = -14 with the racks behind it.
    /// </summary>
    private void Scrapyard(Site s, int sign)
    {
        // Panels 8 wide stand at x = -44, -36 and so on. In the front row those at -4 and 4 are
        // left out, which makes a gate from -8 to 8.
        for (float x = -44; x <= 44; x += 8)
            foreach (var z in (float[])[-32.4f, 32.4f])
                if (z < 0 || MathF.Abs(x) > 6) s.Body(x, 0, z, 8, 3.2f, 0.3f, bright[random.Next(5)], Facade.Sheet);
        for (float z = -28; z <= 28; z += 8)
            foreach (var x in (float[])[-45.4f, 45.4f]) s.Body(x, 0, z, 0.3f, 3.2f, 8, random.Next(2) == 0 ? 0x9A5F4Cu : 0x8FA6AEu, Facade.Sheet);
        build.Area([Shapes.Path(new Lot(s.Flat(0, 0), new(45, 32), s.Yaw).Corners)], Town.KerbHeight + 0.03f, 0x94795C, Ground.Earth);
        for (var i = 0; i < 46; i++) // tyres, drums and scrap between the heaps
        {
            // The four draws come before the test below, so a heap that is skipped still uses up
            // its numbers. The test compares positions on the city's axes around the point 20
            // before the yard's middle.
            var heap = s.Turned(random.NextSingle() * 84 - 42, 0, random.NextSingle() * 54 - 27, random.NextSingle() * 6);
            // no heap stands in the way in
            if (MathF.Abs(heap.Flat(0, 0).X - s.Flat(0, 20).X) < 7 && MathF.Abs(heap.Flat(0, 0).Y - s.Flat(0, 20).Y) < 14) continue;
            // The kind follows from the index and not from a draw: two in five are stacks of 2 to
            // 5 tyres, and the rest are scrap, barrels or a pallet with a load.
            switch (i % 5)
            {
                case 0 or 1:
                    for (int level = 0, tall = 2 + random.Next(4); level < tall; level++)
                        heap.Add(Piece.Cylinder, 0.08f * MathF.Sin(level * 2.1f), level * 0.24f, 0.08f * MathF.Cos(level * 1.7f),
                            new Vector3(0.74f, 0.23f, 0.74f), level % 2 == 0 ? 0x2B2C32u : 0x34353Cu);
                    break;
                case 2: heap.Add(Piece.Rock, 0, -0.1f, 0, 0.9f, wrecks[random.Next(wrecks.Length)]);
                heap.Detail(0.5f, 0, 0.4f, 1.4f, 0.5f, 0.12f, wrecks[random.Next(wrecks.Length)]); break;
                case 3: for (var k = 0; k < 3; k++) heap.Add(k == 0 ? Piece.RedBarrel : Piece.Barrel, k * 0.72f, 0, k % 2 * 0.5f); break;
                default: heap.Detail(0, 0, 0, 1.7f, 0.12f, 0.9f, 0x8A6A4C); heap.Detail(0.1f, 0.12f, 0, 1.1f, 0.34f, 0.7f, 0x6E8E94); break;
            }
        }
        for (var line = 0; line < 3; line++) // lamps on wires across the yard
        {
            // The wire hangs as a parabola: 5.2 high at i = 8 in the middle and about 6.6 at i = 0
            // and 16, just under the tops of the posts at 6.7.
            var z = line * 19 - 20;
            (float X, float Y) Hung(int i) => (i * 5 - 40, 5.2f + 0.022f * (i - 8) * (i - 8));
            foreach (var x in (float[])[-40, 40]) s.Firm(x, 0, z, 0.2f, 6.7f, 0.2f, 0x8A6A4C);
            for (var i = 0; i < 17; i++)
            {
                var (x, y) = Hung(i);
                s.Detail(x, y - 0.22f, z, 0.16f, 0.2f, 0.16f, bright[(i + line) % 3], Facade.Lamp);
                // Lamp 0 has no neighbour before it, so the wire starts with the second lamp and
                // joins each to the last.
                if (i > 0) build.GroundAt(s.Flat(x, z)).Beam(s.Point(Hung(i - 1).X, Hung(i - 1).Y, z), s.Point(x, y, z), 0.035f, Mesh.Rgb(Iron, Ground.Plain));
            }
        }
        for (var i = 0; i < 6; i++) build.Light(s.Point(i % 3 * 28 - 28, 0.05f, i / 3 * 30 - 14), 26);
        foreach (var x in (float[])[-7, 7]) // fires in drums on both sides of the throne
        {
            s.Add(Piece.Barrel, x, 0, -9);
            s.Detail(x, 0.9f, -9, 0.36f, 0.34f, 0.36f, 0xFF7A2E, Facade.Lamp);
            build.Light(s.Point(x, 0.05f, -9), 11, 0xFF8A3C);
        }
        // Racks are 14 wide and stand 17 apart, so 3 is left to walk between them. They have 2 and
        // 3 levels in turn.
        for (var i = 0; i < 5; i++) Rack(s.Turned(i * 17 - 34, 0, -25, 0), i % 2 + 2);
        for (var i = 0; i < 4; i++) Pressed(s.Turned(((float[])[-36, -22, 17, 34])[i], 0, ((float[])[4, -6, 2, -8])[i], i * 0.3f), 3 + i % 2);
        Throne(s.Turned(0, 0, -14, 0));
        city.Spawns.Add(new Spawn("mech", s.Point(4.5f, 0.2f, 14), s.Yaw)); // a mech that the player can take
        Giant(s.Turned(-20, 0, 16, 0.3f));
        s.Body(-36, 0, 22, 12.2f, 2.6f, 2.5f, 0xD8452F, Facade.Sheet);
        s.Body(-36, 2.6f, 22, 12.2f, 2.6f, 2.5f, 0x2F7F86, Facade.Sheet);
        s.Body(-36, 0, 25.5f, 12.2f, 2.6f, 2.5f, 0xE8A33C, Facade.Sheet);
        s.Body(32, 0, 22, 18, 6, 12, 0x9A5F4C, Facade.Sheet | Facade.Shops);
        s.Add(Piece.Gable, 32, 6, 22, new Vector3(19, 2.4f, 13), 0x6E5A50);
        s.Body(14, 0, 9, 1.8f, 17, 1.8f, 0xF2C14E, Facade.Plain); // the magnet crane, with somebody's car
        s.Body(14, 16, 0, 1.2f, 1.4f, 28, 0xF2C14E, Facade.Plain);
        s.Detail(14, 17.4f, 8, 2.4f, 2.2f, 2.4f, 0x2B3E4C, Facade.Glass);
        // The chain reaches from 8.4 up to 16, the underside of the boom. Its lower end is inside
        // the magnet, which fills 7.6 to 8.5, so changing one height means moving all of them, the
        // car included.
        s.Lattice(14, 8.4f, -12, 0.2f, 7.6f, 0.2f, Iron, Pattern.Ladder);
        s.Add(Piece.Cylinder, 14, 7.6f, -12, new Vector3(2.6f, 0.9f, 2.6f), Iron);
        s.Add(Piece.Muscle, 14, 6.2f, -12, 1, 0xB0683E, 0.7f);
        // The climb of 16 ends at the height where the boom starts, and it stands against the
        // mast's front face at z = 9.9.
        Stairs.Climb(s.Turned(14, 0, 9.9f, 0), 16, 0xF2C14E, isFree: true);
        foreach (var x in (float[])[-6, 6]) s.Body(x, 0, 32.4f, 0.8f, 7, 0.8f, Iron, Facade.Plain);
        s.Sign(0, 5, 32.8f, 12, 3, sign);
        s.Sign(0, 5, 32.6f, 12, 3, sign, MathF.PI); // the same sign, seen from inside
    }

    /// <summary>Shelves for cars, as high as a house. The player can climb them.</summary>
    private void Rack(Site s, int levels)
    {
        const float wide = 14, deep = 5, storey = 2.1f;
        foreach (var x in (float[])[-wide / 2, 0, wide / 2])
            foreach (var z in (float[])[-deep / 2, deep / 2]) s.Firm(x, 0, z, 0.26f, levels * storey + 0.5f, 0.26f, 0xB0552E);
        for (var level = 0; level < levels; level++)
        {
            // The lowest level is the ground and needs no deck. Other decks start 0.12 lower, so
            // their top is level with the cars' wheels.
            if (level > 0) s.Body(0, level * storey - 0.12f, 0, wide, 0.12f, deep, 0x8A6A4C, Facade.Boards);
            // A zero from six leaves the bay empty, so about one place in six has no car.
            for (var i = 0; i < 5; i++)
                if (random.Next(6) > 0) s.Add(((Piece[])[Piece.Saloon, Piece.Compact, Piece.Muscle, Piece.Pickup])[random.Next(4)],
                    i * 2.7f - 5.4f, level * storey, 0.2f * random.NextSingle(), 1,
                    wrecks[random.Next(wrecks.Length)], random.Next(2) * MathF.PI);
        }
        s.Detail(0, levels * storey, 0, wide, 0.14f, 0.2f, 0xB0552E);
    }

    /// <summary>A pile of pressed cars.</summary>
    private void Pressed(Site s, int tall)
    {
        // Full layers hold four cubes, two by two, and the top one holds only the first, on the
        // corner at -x and -z. Layers are 1.16 apart for cubes 1.15 high, and the sine twists them
        // a little.
        for (var level = 0; level < tall; level++)
            for (var i = 0; i < (level == tall - 1 ? 1 : 4); i++)
            {
                var cube = s.Turned(i % 2 * 1.7f - 0.85f, level * 1.16f, i / 2 * 1.7f - 0.85f, 0.12f * MathF.Sin(i * 3 + level * 5));
                var paint = wrecks[random.Next(wrecks.Length)];
                cube.Body(0, 0, 0, 1.55f, 1.15f, 1.55f, paint, Facade.Sheet);
                cube.Detail(0.2f, 0.3f, 0.79f, 0.7f, 0.34f, 0.06f, 0x2B3E4C);
                cube.Detail(-0.45f, 0.7f, 0.79f, 0.24f, 0.24f, 0.08f, 0xF4EFE4);
                cube.Detail(0, 0.12f, 0, 1.62f, 0.1f, 1.62f, 0x8A9498);
            }
    }

    /// <summary>A throne: steps of pallets, the seat of a lorry, and bonnets behind it like feathers.</summary>
    private static void Throne(Site s)
    {
        // All steps start at the ground and grow by 0.28 while they get narrower and shorter. The
        // last is 1.12 high, which is the height at which the seat is placed.
        for (var i = 0; i < 4; i++) s.Body(0, 0, -i * 0.8f, 9 - i * 1.5f, 0.28f * (i + 1), 5.6f - i * 0.7f, i % 2 == 0 ? 0x9A7448u : 0x8A6A4Cu, Facade.Boards);
        var seat = s.Turned(0, 1.12f, -2.8f, 0);
        seat.Body(0, 0, 0, 1.5f, 0.6f, 1.2f, 0xB3202A, Facade.Plain);
        seat.Body(0, 0.6f, -0.5f, 1.5f, 1.7f, 0.24f, 0xB3202A, Facade.Plain);
        foreach (var x in (float[])[-0.85f, 0.85f])
        {
            seat.Detail(x, 0, 0.05f, 0.22f, 0.95f, 1.2f, 0x8A9498);
            seat.Add(Piece.Cylinder, x, 0.95f, 0.5f, new Vector3(0.5f, 0.2f, 0.5f), 0x2B2C32);
        }
        var mesh = s.Town.GroundAt(s.Flat(0, 0));
        for (var i = -4; i <= 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.3f);
            // Turns a distance along a bonnet and a distance across it into a point on the fan,
            // with the angle counted from upright. Each bonnet lies 0.02 behind the one before, so
            // overlapping faces don't coincide.
            Vector3 At(float along, float side) => seat.Point(sin * along + cos * side, 1.2f + cos * along - sin * side, -0.75f - 0.02f * (i + 4));
            uint paint = Mesh.Rgb(i == 0 ? 0xF2C14E : wrecks[(i + 4) % wrecks.Length], Ground.Plain);
            // The bonnet is 3.2 long in the middle and 2.4 at the ends (0.05 * 16 less). The
            // second outline is moved back by the difference of two seat points, which gives the
            // 0.07 of thickness in the seat's own direction.
            mesh.Loft([[At(0.8f, -0.3f), At(0.8f, 0.3f), At(3.2f - 0.05f * i * i, 0.55f), At(3.2f - 0.05f * i * i, -0.55f)],
                [.. new[] { At(0.8f, -0.3f), At(0.8f, 0.3f), At(3.2f - 0.05f * i * i, 0.5f), At(3.2f - 0.05f * i * i, -0.5f) }
                    .Select(p => p + seat.Point(0, 0, -0.07f) - seat.Point(0, 0, 0))]], (_, _) => paint);
        }
        foreach (var x in (float[])[-3.4f, 3.4f])
            for (var i = 0; i < 4; i++) s.Add(Piece.Cylinder, x, i * 0.24f, 0.5f, new Vector3(0.8f, 0.23f, 0.8f), i % 2 == 0 ? 0x2B2C32u : 0x3A3B44u);
    }

    /// <summary>A statue of the king, made of engines, doors and drums. Its eyes are headlamps.</summary>
    private void Giant(Site s)
    {
        var mesh = s.Town.GroundAt(s.Flat(0, 0));
        uint Rust(int i) => Mesh.Rgb(wrecks[i % wrecks.Length], Ground.Plain);
        s.Body(0, 0, 0, 6.4f, 0.8f, 5, 0xA8A296, Facade.Plain);
        // Legs and upper arms are mirrored. The forearms differ, so they come after the loop and
        // must start at the elbows set here, x = -3.1 and 3.1 at height 5.4.
        foreach (var side in (int[])[-1, 1])
        {
            s.Firm(side * 1.2f, 0.8f, 0.3f, 1.3f, 0.6f, 2.1f, 0x55505A);
            mesh.Beam(s.Point(side * 1.2f, 1.2f, 0), s.Point(side * 1.15f, 2.9f, 0.15f), 0.75f, Rust(0));
            mesh.Beam(s.Point(side * 1.15f, 2.8f, 0.15f), s.Point(side * 0.85f, 4.6f, 0), 0.95f, Rust(2));
            s.Add(Piece.Cylinder, side * 2.15f, 7, 0, new Vector3(1.7f, 0.9f, 1.7f), 0x2B2C32);
            mesh.Beam(s.Point(side * 2.2f, 7.3f, 0), s.Point(side * 3.1f, 5.4f, 0.5f), 0.62f, Rust(1));
        }
        // Only the legs and trunk get a solid here; the arms and the axle are outside it.
        s.Solid(0, 0.8f, 0, 3, 6, 1.6f);
        mesh.Beam(s.Point(-3.1f, 5.4f, 0.5f), s.Point(-2.6f, 4, 1.7f), 0.56f, Rust(3)); // one fist is at the belt
        mesh.Beam(s.Point(3.1f, 5.4f, 0.5f), s.Point(3.7f, 7.8f, 1.2f), 0.56f, Rust(3)); // the other fist holds up an axle
        // The axle passes close to the raised fist at 7.8, and its wheels at 6 and 11.4 sit just
        // inside its ends.
        mesh.Beam(s.Point(3.7f, 5.9f, 1.3f), s.Point(3.75f, 11.6f, 1.1f), 0.24f, Mesh.Rgb(0x8A9498, Ground.Plain));
        foreach (var y in (float[])[6, 11.4f]) s.Add(Piece.Cylinder, 3.74f, y, 1.2f, new Vector3(1.5f, 0.34f, 1.5f), 0x2B2C32);
        s.Detail(0, 4.4f, 0, 2.3f, 0.9f, 1.4f, 0x6E8E94);
        s.Detail(0, 5.2f, 0, 3.5f, 2.4f, 1.8f, 0xB0683E);
        s.Detail(0, 5.6f, 0.95f, 2.2f, 1.3f, 0.16f, 0x55505A, Facade.Sheet); // a grille for a chest
        s.Detail(0, 7.6f, 0, 0.8f, 0.5f, 0.8f, 0x55505A);
        s.Detail(0, 8.0f, 0.1f, 1.7f, 1.5f, 1.6f, 0x9A5A40);
        // The head's front is at z = 0.9, so the eyes and the mouth at 0.92 stand out from it.
        foreach (var x in (float[])[-0.42f, 0.42f]) s.Detail(x, 8.8f, 0.92f, 0.42f, 0.42f, 0.1f, 0xFFE2A0, Facade.Lamp);
        s.Detail(0, 8.25f, 0.92f, 1, 0.22f, 0.1f, 0x2B2C32);
        for (var i = 0; i < 7; i++) // the crown: exhaust pipes
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            // Pipes start at 9.4, just inside the head, whose top is at 9.5, and lean outward from
            // 0.75 to 1. Odd ones end at 10.9 and the others at 10.6.
            mesh.Beam(s.Point(sin * 0.75f, 9.4f, 0.1f + cos * 0.75f), s.Point(sin * 1, 10.6f + 0.3f * (i % 2), 0.1f + cos * 1),
                0.2f, Mesh.Rgb(0xF2C14E, Ground.Plain));
        }
        build.Light(s.Point(0, 0.9f, 3), 14, 0xFF9A4A);
    }
}
