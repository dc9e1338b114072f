/*
 * Places the fixed scenery of an army camp: a rocket pad, a tank range, a guard tower and the
 * lanes between yards. Each method takes a Site and writes positions in its axes, so moving or
 * turning the Site carries the whole place along. Boxes and ready pieces go through the Site,
 * while the rocket and the craters are built point by point into the town's meshes. Positions come
 * from constants and loop counters, so nothing is random. CampRoads depends on city.Occupied,
 * which other methods of the class also fill.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The secret part of the army's ground: a rocket on its pad, and the range for tanks.</summary>
public sealed partial class Areas
{
    /// <summary>A rocket on its pad. The stairs of its tower lead to the hatch.</summary>
    private void RocketPad(Site s)
    {
        const float tall = 27, hatch = 20.4f;
        Reserve(s, 0, 0, 42, 40);
        Patch(s, 0, 0, 38, 34, 0xB0AAA0, Ground.Concrete);
        // Each disc is narrower than the one before but a little thicker, so its top is not
        // hidden: radius 11 gives 0.077 and radius 4.6 gives 0.115.
        foreach (var (radius, colour) in ((float, uint)[])[(11, 0xF2C14E), (10.6f, 0xA8A296), (7, 0x55505A), (4.6f, 0x38343C)])
            s.Add(Piece.Cylinder, 0, 0, 0, new Vector3(radius * 2, 0.05f + 0.3f / radius, radius * 2), colour);
        var mesh = s.Town.GroundAt(s.Flat(0, 0));
        uint white = Mesh.Rgb(0xF6F1E6, Ground.Plain), red = Mesh.Rgb(0xD8452F, Ground.Plain), dark = Mesh.Rgb(0x33363A, Ground.Plain);
        // Gives twelve points at one height. Each ring starts at the same angle, so point i lies
        // over point i of the ring below and the loft does not twist.
        Vector3[] Ring(float y, float radius) =>
            [.. Enumerable.Range(0, 12).Select(i => i * MathF.Tau / 12).Select(a => s.Point(MathF.Sin(a) * radius, y, MathF.Cos(a) * radius))];
        // Eleven rings make ten bands, counted from 0 at the bottom. Bands 0 and 1 are the dark
        // nozzle, band 4 is the red belt from 8 to 8.8, and band 9 is the red nose. In band 6 only
        // sides 0 and 6 are red, which gives two opposite marks. A ring added in between shifts
        // these numbers.
        mesh.Loft([Ring(0.9f, 1), Ring(2.2f, 0.6f), Ring(2.6f, 1.5f), Ring(4, 1.7f), Ring(8, 1.7f), Ring(8.8f, 1.7f),
            Ring(17, 1.7f), Ring(18, 1.5f), Ring(21.5f, 1.45f), Ring(24.6f, 0.8f), Ring(tall, 0.06f)],
            (band, side) => band < 2 ? dark : band is 4 or 9 || band == 6 && side % 6 == 0 ? red : white);
        for (var i = 0; i < 4; i++)
        {
            var fin = s.Turned(0, 0, 0, i * MathF.PI / 2 + 0.4f);
            // The root is sunk into the hull, 1.6 from the axis where the hull's radius is 1.7, so
            // no gap shows.
            mesh.Loft([[fin.Point(-0.1f, 2.6f, 1.4f), fin.Point(0.1f, 2.6f, 1.4f), fin.Point(0.1f, 7.2f, 1.6f), fin.Point(-0.1f, 7.2f, 1.6f)],
                [fin.Point(-0.06f, 0.6f, 3.7f), fin.Point(0.06f, 0.6f, 3.7f), fin.Point(0.06f, 3.4f, 3.7f), fin.Point(-0.06f, 3.4f, 3.7f)]], (_, _) => red);
            fin.Body(0, 0, 2.4f, 0.5f, 1.5f, 0.5f, 0x8A9498, Facade.Plain);
        }
        s.Solid(0, 0.9f, 0, 2.5f, tall - 3, 2.5f);
        Stairs.Climb(s.Turned(0, 0, -9.4f, MathF.PI), hatch, 0xD8452F, isFree: true);
        // The slab starts its own thickness below the hatch, so its top is level with it. It runs
        // from -9.4, where the stairs stand, to -1.8, just short of the hull.
        s.Body(0, hatch - 0.2f, -5.6f, 1.8f, 0.2f, 7.6f, 0x8A9498, Facade.Plain); // from the tower to the hatch
        foreach (var x in (float[])[-0.87f, 0.87f]) s.Fence(x, hatch, -5.1f, 0.05f, 1, 6.6f, 0xD8452F, Pattern.Railing);
        foreach (var x in (float[])[-2.2f, 2.2f]) s.Fence(x, 0, -8.4f, 1.1f, tall + 1, 1.1f, 0xD8452F, Pattern.Girder);
        s.Detail(0, tall + 1, -8.4f, 5.8f, 0.4f, 1.4f, 0xF4EFE4);
        foreach (var (x, colour) in ((float, uint)[])[(13, 0xF4EFE4), (17, 0x8FB7BE)]) // tanks of cold fuel, covered with frost
        {
            s.Drum(x, 0, 9, 3.4f, 5, colour);
            s.Add(Piece.Dome, x, 5, 9, new Vector3(3.4f, 1.2f, 3.4f), colour);
            mesh.Beam(s.Point(x, 0.4f, 7.4f), s.Point(x - 3, 0.4f, 2), 0.25f, dark);
            mesh.Beam(s.Point(x - 3, 0.4f, 2), s.Point(1.4f, 1.4f, 0.4f), 0.25f, dark);
        }
        // barrels that explode when a shell hits them
        foreach (var (x, z) in ((float, float)[])[(-4.6f, 0), (-4.1f, 0.8f), (4.4f, -0.6f), (4.6f, 0.4f),
            (0.4f, 4.8f), (9.9f, 7.4f), (10, 8.2f), (9.8f, 10.2f)])
            s.Add(Piece.RedBarrel, x, 0.03f, z);
        s.Body(-15, 0, 10, 7, 2.6f, 5, 0xA8A296, Facade.Plain); // the control room
        s.Detail(-15, 1.3f, 7.47f, 5, 0.55f, 0.08f, 0x24304A, Facade.Glass);
        s.Add(Piece.Gable, -15, 2.6f, 10, new Vector3(8, 1.3f, 6), 0x7C8C50);
        for (var i = 0; i < 9; i++) s.Add(i % 3 == 0 ? Piece.Cone : Piece.Barrier, i * 4.4f - 17.6f, 0.02f, 16.2f);
        foreach (var x in (float[])[-17, 17]) Mast(s.Turned(x, 0, -14, 0), 12);
        build.Light(s.Point(0, 0.1f, 4), 20, 0xFF7A4A);
    }

    /// <summary>Rough ground with targets, wrecks and craters.</summary>
    private void TankRange(Site s)
    {
        const float wide = 104, deep = 48;
        Reserve(s, 0, 0, wide + 4, deep + 4);
        Patch(s, 0, 0, wide, deep, 0xB39A70, Ground.Earth);
        for (var i = 0; i < 6; i++) // where tracks have been
            foreach (var side in (float[])[-1.1f, 1.1f])
                Patch(s.Turned(i * 15 - 38, 0, i % 2 * 14 - 7, 0.9f + i * 0.37f), side, 0, 0.7f, 26, 0x8E7650, Ground.Earth, 0.03f);
        // The radius repeats 2.4, 3.1, 3.8. The sine keeps z within 17, so even the widest crater
        // ends by 20.8, inside the patch's edge at 24.
        for (var i = 0; i < 10; i++) Crater(s.Turned(i * 9.7f - 44, 0, MathF.Sin(i * 2.1f) * 17, i), 2.4f + i % 3 * 0.7f);
        for (var i = 0; i < 4; i++) s.Turned(i * 23 - 33, 0.02f, i % 2 == 0 ? 18.5f : -18, i * 0.8f).Barricade(Piece.PlankTank);
        for (var i = 0; i < 5; i++)
            s.Add(((Piece[])[Piece.Pickup, Piece.Van, Piece.Saloon])[i % 3], i * 20 - 41, -0.12f, i % 2 * 22 - 13,
                new Vector3(1, 0.9f, 1), i % 2 == 0 ? 0x3E3634u : 0x6A4A3Cu, i * 1.9f);
        foreach (var x in (float[])[-38, 0, 38]) // walls of earth, for cover
        {
            s.Add(Piece.Gable, x, 0, deep / 2 + 1, new Vector3(22, 2.4f, 6), 0x6A7440);
            // A wall is 22 wide and ends 11 from its middle, so 14.5 puts the sandbags in the gap
            // before the next wall, 38 further on.
            s.Turned(x + 14.5f, 0, deep / 2 - 1, 0).Barricade(Piece.Sandbags);
        }
        for (var i = 0; i < 9; i++) s.Turned(i * 11 - 44, 0, -deep / 2 + 2 + i % 2 * 2, i).Barricade(Piece.Hedgehog);
    }

    /// <summary>
    /// Lays a crater on top of the ground without cutting into it: a rim 0.42 high at 0.72 of the
    /// radius, then a floor at 0.06. Heights do not grow with the radius, so wide craters have
    /// gentler slopes.
    /// </summary>
    private static void Crater(Site s, float radius)
    {
        (float Far, float Up, uint Colour)[] rings = [(1, 0.03f, 0x9E8660), (0.72f, 0.42f, 0x7E6848), (0.3f, 0.06f, 0x5A4A3A)];
        const int sides = 9;
        for (var side = 0; side < sides; side++)
        {
            // For the last side, k + 1 makes a full turn, which closes the ring onto its first
            // point.
            Vector3 At(int ring, int k) => s.Point(MathF.Sin(k * MathF.Tau / sides) * radius * rings[ring].Far,
                rings[ring].Up, MathF.Cos(k * MathF.Tau / sides) * radius * rings[ring].Far);
            for (var ring = 0; ring < 2; ring++)
                s.Town.Quad(Mesh.Rgb(rings[ring + (side % 2 == 0 ? 0 : 1)].Colour, Ground.Earth), At(ring, side),
                    At(ring, side + 1), At(ring + 1, side + 1), At(ring + 1, side));
            s.Town.Quad(Mesh.Rgb(rings[2].Colour, Ground.Earth), At(2, side), At(2, side + 1), s.Point(0, 0.04f, 0));
        }
    }

    /// <summary>A tower from which guards see both sides of the fence.</summary>
    private void WatchTower(Site s)
    {
        const float floor = 9;
        Reserve(s, 0, 1, 8, 8);
        s.Fence(0, 0, 0, 3, floor - 0.2f, 3, 0x4A5048, Pattern.Girder);
        s.Body(0, floor - 0.2f, 0, 4.6f, 0.2f, 4.6f, Timber, Facade.Boards);
        // Only three sides get a wall. The fourth, at z = 2.3, is where the stairs arrive.
        s.Firm(0, floor, -2.2f, 4.6f, 1, 0.16f, Olive, Facade.Boards);
        foreach (var x in (float[])[-2.2f, 2.2f])
        {
            s.Firm(x, floor, 0, 0.16f, 1, 4.3f, Olive, Facade.Boards);
            foreach (var z in (float[])[-2.1f, 2.1f]) s.Detail(x, floor, z, 0.16f, 2.7f, 0.16f, 0x5E6650);
        }
        s.Add(Piece.Pyramid, 0, floor + 2.7f, 0, new Vector3(5.8f, 1.6f, 5.8f), DarkOlive);
        s.Detail(1.4f, floor + 1, -2.2f, 0.5f, 0.5f, 0.6f, 0xFFE2B0, Facade.Lamp);
        Stairs.Climb(s.Turned(0, 0, 2.3f, 0), floor, 0x5E6650, isFree: true);
    }

    /// <summary>Roads between the yards, with poplars along them.</summary>
    private void CampRoads(Site s)
    {
        void Lane(float x, float z, float wide, float deep)
        {
            Patch(s, x, z, wide, deep, 0x807A7C, Ground.Asphalt, 0.025f);
            Reserve(s, x, z, wide + 1, deep + 1);
        }
        Lane(14, -37, 196, 5.5f);
        Lane(14, 40, 196, 5.5f);
        Lane(-81, 1.5f, 5.5f, 72);
        Lane(4, -88, 196, 4.5f);
        Lane(-36, 84, 150, 4.5f);
        Lane(41, 62, 4.5f, 50);
        // At 50 long these reach from -87 to -37, which is inside the lanes that cross both ends,
        // so no gap is left at the corners.
        foreach (var x in (float[])[-77, 73]) Lane(x, -62, 4.5f, 50);
        for (var i = 0; i < 4; i++) Patch(s, -47 + i * 30, -62, 2, 46, Path, Ground.Earth, 0.022f);
        for (var x = -84f; x < 110; x += 8.5f)
            foreach (var z in (float[])[-84.2f, 88])
            {
                // Whatever must stay free of trees has to be in Occupied before this loop. Each
                // tree then adds a lot reaching 1 to each side, so that later tests find its place
                // taken.
                if (!city.Occupied.IsFree(s.Flat(x, z), 0.8f)) continue;
                s.Add(Piece.Poplar, x, 0, z, 0.95f, 0x6F9048, x);
                city.Occupied.Add(new Lot(s.Flat(x, z), new(1), 0));
            }
    }
}
