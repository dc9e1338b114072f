/*
 * Builds a farmyard and the four fields beside it. Farm places the buildings, the cabbage rows and
 * the fence, then hands Fields a frame moved to the side. Fields calls Rows once for each crop,
 * with a function that picks the plant for a spot, and adds tracks, scarecrows, a tractor and
 * hives. Both areas reserve their own lot in the city's list, so moving one means checking that
 * the lots still keep apart.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The farm at the foot of the hill, and its fields.</summary>
public sealed partial class Landmarks
{
    /// <summary>A red barn, a house, a silo and a wind pump beside rows of cabbages.</summary>
    private void Farm(Site s, int sign)
    {
        const uint red = 0xB5402E;
        city.Occupied.Add(new Lot(s.Flat(0, 1), new(37, 38), s.Yaw));
        // The half extents 20 and 12 make an earth yard of 40 by 24, much smaller than the lot
        // reserved above, which also takes in the cabbage rows.
        build.Area([Shapes.Path(new Lot(s.Flat(0, 0), new(20, 12), s.Yaw).Corners)], Town.KerbHeight + 0.03f, 0xC9AE86, Ground.Earth);
        s.Body(-14, 0, -8, 13, 5.6f, 18, red, Facade.Boards);
        s.Add(Piece.Gable, -14, 5.6f, -8, new Vector3(19.2f, 5, 14.4f), 0x6A5A58, MathF.PI / 2);
        s.Detail(-14, 0, 1.06f, 4.6f, 4.4f, 0.14f, Cream);
        foreach (var x in (float[])[-15.05f, -12.95f]) s.Detail(x, 0.2f, 1.15f, 1.95f, 4.0f, 0.1f, red);
        s.Sign(-14, 6.1f, 1.72f, 5.2f, 1.3f, sign);
        s.Drum(-4, 0, -13, 5, 11, 0xD8DCD8);
        s.Add(Piece.Dome, -4, 11, -13, new Vector3(5.2f, 2.6f, 5.2f), 0x8FA6AE);
        s.Body(9, 0, -11, 11, Storey * 2, 8, Cream, Facade.Boards); // the house
        s.Add(Piece.Gable, 9, Storey * 2, -11, new Vector3(12, 3.4f, 9.2f), 0x2F7F86);
        s.Firm(9, 2.6f, -6, 11, 0.16f, 2.6f, 0x2F7F86);
        for (var i = 0; i < 4; i++) s.Firm(4 + i * 3.4f, 0, -4.9f, 0.18f, 2.6f, 0.18f, Cream);
        s.Detail(9, 0, -6, 11, 0.24f, 2.6f, 0xC9A27A);
        s.Detail(12.4f, 6, -12, 0.9f, 4.4f, 0.9f, 0xA85E48);
        s.Lattice(20, 0, -8, 2, 10, 2, 0x8A9498, Pattern.Girder);
        s.Solid(20, 0, -8, 1.8f, 10, 1.8f);
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            build.GroundAt(s.Flat(20, -8)).Beam(s.Point(20, 10.6f, -6.8f), s.Point(20 + sin * 2.3f, 10.6f + cos * 2.3f, -6.8f), 0.3f,
                Mesh.Rgb(i % 2 == 0 ? 0xF4EFE4u : 0xE2503Au, Ground.Plain));
        }
        for (var i = 0; i < 7; i++) // bales
        {
            s.Body(-3 + i % 3 * 1.7f + i / 3 * 0.1f, i / 3 * 0.85f, 6, 1.6f, 0.85f, 0.95f, i % 2 == 0 ? 0xE2BC62u : 0xD9AE52u, Facade.Plain);
        }
        foreach (var x in (float[])[-6.8f, 2.6f])
        {
            s.Add(Piece.Lamp, x, 0, 1.5f, 0.85f);
            build.Light(s.Point(x, 0.06f, 2.6f), 17);
        }
        s.Park(6, 0, 3, 0x3E6C8F, 1.2f, Piece.Pickup);
        for (var row = 0; row < 9; row++) // the field
        {
            // The ridge's top is at 0.13, so plants set at 0.1 stand slightly in the soil.
            s.Detail(0, -0.03f, -21 - row * 1.5f, 64, 0.16f, 0.75f, 0x6E5038);
            for (var x = -31f; x < 32; x += 1.6f)
                if ((row + (int)x) % 11 != 0)
                    s.Add(row % 3 == 2 ? Piece.Flowers : Piece.Bush, x, 0.1f, -21 - row * 1.5f, row % 3 == 2 ? 1.2f : 0.32f,
                        row % 3 == 0 ? 0x8DB04Au : 0x5E9A5Au, x);
        }
        // The fields' lot reaches 62 from its middle, so it ends at x = -42, clear of the farm's
        // own lot, which ends at -37.
        Fields(s.Turned(-104, 0, -44, 0));
        // Panels stand at z = 9 - 2.1 * i. On the -x side, toward the fields, numbers 8 and 9 are
        // left out, which opens a way through around z = -7.8 to -9.9.
        for (var i = 0; i < 16; i++)
            foreach (var side in (int[])[-1, 1])
                if ((i < 14 || side > 0) && (i is not (8 or 9) || side > 0)) s.Add(Piece.WoodFence, side * 34.5f, 0, 10 - i * 2.1f - 1, turn: MathF.PI / 2);
    }

    /// <summary>Fields west of the yard: wheat, maize, pumpkins and lavender, with the people who work there.</summary>
    private void Fields(Site s)
    {
        const uint soil = 0x7A5A40;
        city.Occupied.Add(new Lot(s.Flat(0, 0), new(62, 50), s.Yaw));
        Rows(s.Turned(-30, 0, -24, 0), 54, 42, 2.1f, 0xE2B84A, 0xD0A03C, (row, at) => (Piece.Tuft, 1.9f, 0xE8C45Au));
        // A null leaves the spot bare. That cuts a lane down the middle and ends rows 2, 7 and 12
        // at x = 8, so the tall crop has paths in it.
        Rows(s.Turned(30, 0, -24, 0), 54, 42, 3.2f, soil, 0x6B4E36, (row, at) =>
            MathF.Abs(at) < 1.6f || row % 5 == 2 && at > 8 ? null : (Piece.Kelp, 0.62f, row % 2 == 0 ? 0x6FA045u : 0x8DB04Au));
        // The truncated position decides between fruit and leaves, so the mix looks scattered but
        // stays the same on each run. In row 0 the first plant is at -26.2, which gives -78, a
        // multiple of 3, and so a dome.
        Rows(s.Turned(-30, 0, 25, 0), 54, 40, 3.4f, soil, 0x6B4E36,
            (row, at) => ((int)(at * 3) + row) % 3 == 0 ? (Piece.Dome, 0.95f, 0xE87A2Cu) : (Piece.Bush, 0.42f, 0x5E8F45u));
        Rows(s.Turned(30, 0, 25, 0), 54, 40, 2.6f, 0x8E9A58, soil, (row, at) => (Piece.Bush, 0.5f, row % 2 == 0 ? 0x8A5AF0u : 0x9E6AF6u));
        // The two tracks cross in the middle. They lie at 0.06 and 0.05, so their surfaces don't
        // coincide there, and both are above the soil at 0.02.
        foreach (var (x, z, wide, deep) in ((float, float, float, float)[])[(0, 0, 5, 96), (0, 0, 122, 5)]) // cart tracks
            build.Area([Shapes.Path(new Lot(s.Flat(x, z), new(wide / 2, deep / 2), s.Yaw).Corners)],
                s.Height + (wide > deep ? 0.05f : 0.06f), 0xC9AE86, Ground.Earth);
        Scarecrow(s.Turned(-24, 0, -18, 0.4f));
        Scarecrow(s.Turned(-38, 0, 22, -0.6f));
        Tractor(s.Turned(0, 0.06f, 14, 0.1f));
        for (var i = 0; i < 5; i++) // hives among the lavender
        {
            // The index runs to 4, so bright needs at least five colours.
            s.Firm(8 + i * 2, 0.4f, 4.6f, 0.7f, 0.9f, 0.7f, bright[i]);
            s.Detail(8 + i * 2, 1.3f, 4.6f, 0.86f, 0.12f, 0.86f, Cream);
            s.Detail(8 + i * 2, 0, 4.6f, 0.5f, 0.4f, 0.5f, 0x8A6A4C);
        }
        for (var i = 0; i < 11; i++) // crates of the harvest
            s.Body(-8 - i % 4 * 1.8f, i / 4 * 0.95f, -3.6f - i % 2 * 0.1f, 1.7f, 0.95f, 1.1f, i % 2 == 0 ? 0xE2BC62u : 0xD9AE52u, Facade.Plain);
        for (var i = 0; i < 6; i++) s.Add(Piece.Crate, 5 + i % 3 * 1.15f, 0, -4 - i / 3 * 1.15f);
        // Panels 7 and 22 are left out on both sides, which leaves gateways near x = -30.8 and
        // 30.7, about the middle of the fields.
        for (var i = 0; i < 30; i++)
            foreach (var side in (int[])[-1, 1])
                if (i % 15 != 7) s.Add(Piece.WoodFence, i * 4.1f - 59.5f, 0, side * 48.6f);
    }

    /// <summary>A field of rows along x, in two colours in turn, with plants on them.</summary>
    private void Rows(Site s, float wide, float deep, float gap, uint colour, uint other, Func<int, float, (Piece Piece, float Size, uint Colour)?> plant)
    {
        // Only whole rows are laid: 40 deep with a gap of 3.4 gives 11 rows and leaves 2.6 bare at
        // the +z edge. The gap must be above zero, or neither this loop nor the inner one would
        // end.
        for (var row = 0; (row + 1) * gap <= deep; row++)
        {
            var z = row * gap - deep / 2 + gap / 2;
            build.Area([Shapes.Path(new Lot(s.Flat(0, z), new(wide / 2, gap / 2), s.Yaw).Corners)],
                s.Height + 0.02f, row % 2 == 0 ? colour : other, Ground.Earth);
            // Plants stand closer along the row than the rows do to each other. The pattern
            // doesn't match a null, so such a spot is skipped. The sine terms break up the
            // straight lines without drawing random numbers.
            for (var x = 0.8f - wide / 2; x < wide / 2; x += gap * 0.62f)
                if (plant(row, x) is var (piece, size, paint))
                    s.Add(piece, x + 0.25f * MathF.Sin(x * 3 + row), 0, z + 0.2f * MathF.Sin(x * 5),
                        piece == Piece.Dome ? new Vector3(size, size * 0.72f, size) : new Vector3(size), paint, x + row);
        }
    }

    /// <summary>
    /// The pole runs up through the body and head to 2.3, inside the hat, and the sleeves at 1.48
    /// to 1.78 enclose the crossbar at 1.62.
    /// </summary>
    private static void Scarecrow(Site s)
    {
        s.Firm(0, 0, 0, 0.12f, 2.3f, 0.12f, 0x8A6A4C);
        s.Detail(0, 1.62f, 0, 1.9f, 0.1f, 0.1f, 0x8A6A4C);
        s.Detail(0, 0.9f, 0, 0.62f, 0.85f, 0.32f, 0x3E6C8F);
        foreach (var x in (float[])[-0.6f, 0.6f]) s.Detail(x, 1.48f, 0, 0.7f, 0.3f, 0.26f, 0xE2503A);
        s.Add(Piece.Dome, 0, 1.8f, 0, new Vector3(0.5f, 0.5f, 0.5f), 0xE8C98A);
        s.Add(Piece.Cylinder, 0, 2.16f, 0, new Vector3(0.9f, 0.05f, 0.9f), 0x9A7448);
        s.Add(Piece.Cylinder, 0, 2.2f, 0, new Vector3(0.46f, 0.28f, 0.46f), 0x9A7448);
    }

    /// <summary>An old red tractor with a load of hay.</summary>
    private static void Tractor(Site s)
    {
        var mesh = s.Town.GroundAt(s.Flat(0, 0));
        uint dark = Mesh.Rgb(0x2B2C32, Ground.Plain), rim = Mesh.Rgb(0xF2C14E, Ground.Plain);
        // Makes a wheel with its axle along x. Rings of 12 points are centred at the height of the
        // radius, so the tyre touches the ground at 0. The rim has half the radius and sticks out
        // 0.03 on both sides, otherwise the tyre's faces would hide it.
        void Wheel(float x, float z, float radius, float wide)
        {
            Vector3[] Ring(float at, float size) =>
                [.. Enumerable.Range(0, 12).Select(i => i * MathF.Tau / 12).Select(a => s.Point(at, radius + MathF.Cos(a) * size, z + MathF.Sin(a) * size))];
            mesh.Loft([Ring(x - wide / 2, radius), Ring(x + wide / 2, radius)], (_, _) => dark);
            mesh.Loft([Ring(x - wide / 2 - 0.03f, radius * 0.5f), Ring(x + wide / 2 + 0.03f, radius * 0.5f)], (_, _) => rim);
        }
        foreach (var side in (int[])[-1, 1])
        {
            Wheel(side * 0.95f, -0.7f, 0.85f, 0.45f);
            Wheel(side * 0.75f, 1.5f, 0.45f, 0.28f);
            Wheel(side * 1, -5.2f, 0.5f, 0.26f);
            s.Detail(side * 0.95f, 1.72f, -0.7f, 0.56f, 0.1f, 1.3f, 0xD8352A);
        }
        s.Detail(0, 0.75f, 1, 0.86f, 0.85f, 2.1f, 0xD8352A);
        s.Detail(0, 0.9f, 2.06f, 0.7f, 0.55f, 0.06f, 0xF4EFE4);
        s.Detail(0, 0.7f, -0.7f, 1.3f, 0.5f, 1.3f, 0xB5402E);
        s.Detail(0, 1.2f, -0.9f, 0.6f, 0.12f, 0.6f, 0x2B2C32);
        s.Detail(0, 1.3f, -1.2f, 0.6f, 0.5f, 0.1f, 0x2B2C32);
        mesh.Beam(s.Point(0.25f, 1.5f, 1.3f), s.Point(0.25f, 2.5f, 1.3f), 0.1f, dark);
        mesh.Beam(s.Point(0, 1.2f, 0.1f), s.Point(0, 1.65f, -0.35f), 0.06f, dark);
        s.Solid(0, 0, 0.4f, 2.1f, 1.6f, 3.6f);
        mesh.Beam(s.Point(0, 0.6f, -1.4f), s.Point(0, 0.6f, -3.4f), 0.12f, dark);
        s.Body(0, 0.85f, -5.2f, 2.3f, 0.14f, 4, 0xA87848, Facade.Boards);
        // Six bales fill the bed, two across and three along, and the last three start a second
        // layer. Bale 7 gets x = 0.55, y = 1.72 and z = -6.5.
        for (var i = 0; i < 9; i++)
            s.Detail(i % 2 * 1.1f - 0.55f, 1 + i / 6 * 0.72f, -6.5f + i / 2 % 3 * 1.25f, 1.05f, 0.7f, 1.15f, i % 3 == 0 ? 0xE2BC62u : 0xD9AE52u);
        s.Solid(0, 1, -5.2f, 2.2f, 1.3f, 3.9f);
    }
}
