/*
 * Builds two landmarks, a college and a farm, by placing pieces in the frame of the given site.
 * The two methods don't call each other, and each runs straight through from large volumes to
 * small details. The college works only through its site, while the farm also reserves its ground
 * in the city's list and adds earth, beams and lights through the shared builder.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The college and the farm.</summary>
public sealed partial class Landmarks
{
    private void College(Site s, int sign)
    {
        const uint brick = 0xB4573F, slate = 0x55626C;
        s.Body(0, 0, -6, 48, 3 * Storey + 0.9f, 14, brick, Facade.Punched);
        foreach (var x in (float[])[-20, 20])
        {
            s.Body(x, 0, -1, 12, 3 * Storey + 0.9f, 22, brick, Facade.Punched);
            s.Add(Piece.Gable, x, 3 * Storey + 0.9f, -1, new Vector3(23, 4, 13), slate, MathF.PI / 2);
        }
        // The wings' inner walls are at x = -14 and 14 (20 less half of 12), so a roof 28 long
        // just spans the part between them.
        s.Add(Piece.Gable, 0, 3 * Storey + 0.9f, -6, new Vector3(28, 4, 15), slate);
        s.Body(0, 0, 0.6f, 18, 0.9f, 9, 0xD9CCB8, Facade.Plain); // the porch
        for (var i = 0; i < 4; i++) s.Body(0, 0, 6.2f - i * 0.45f, 18, 0.2f + i * 0.22f, 0.5f, 0xE6DCCB, Facade.Plain);
        for (var i = 0; i < 6; i++)
        {
            s.Add(Piece.Cylinder, i * 3.2f - 8, 0.9f, 4, new Vector3(0.9f, 6.4f, 0.9f), Cream);
            s.Solid(i * 3.2f - 8, 0.9f, 4, 0.7f, 6.4f, 0.7f);
            s.Detail(i * 3.2f - 8, 7.1f, 4, 1.2f, 0.25f, 1.2f, Cream);
        }
        s.Body(0, 7.3f, 2.4f, 18.4f, 1, 4.6f, Cream, Facade.Plain);
        s.Add(Piece.Gable, 0, 8.3f, 2.4f, new Vector3(5, 3, 18.8f), slate, MathF.PI / 2);
        // The beam's front face is at z = 4.7 (2.4 plus half of 4.6), so the sign hangs 0.04
        // before it and isn't buried.
        s.Sign(0, 7.42f, 4.74f, 3, 0.75f, sign);
        s.Body(0, 3 * Storey, -6, 6, 11, 6, brick, Facade.Plain); // the clock tower
        foreach (var turn in (float[])[0, 1.571f, 3.142f, 4.712f])
        {
            // A turned frame at the tower's centre lets the same three calls dress all four sides.
            // The walls are 3 from that centre, so the dial at 3.04 and the hands at 3.12 lie in
            // front of them in that order.
            var side = s.Turned(0, 3 * Storey, -6, turn);
            side.Detail(0, 6.4f, 3.04f, 2.8f, 2.8f, 0.1f, Cream);
            side.Detail(0, 7.7f, 3.12f, 0.16f, 1.1f, 0.06f, Iron);
            side.Detail(0.35f, 7.7f, 3.12f, 0.7f, 0.14f, 0.06f, Iron);
        }
        s.Detail(0, 3 * Storey + 10.7f, -6, 6.8f, 0.5f, 6.8f, Cream);
        s.Add(Piece.Pyramid, 0, 3 * Storey + 11.2f, -6, new Vector3(6.2f, 6, 6.2f), 0x2F7F86);
        foreach (var x in (float[])[-12, 12])
        {
            s.Add(Piece.Tree, x, 0, 9, 1.1f, 0xC9A23E);
            s.Add(Piece.Bench, x * 0.7f, 0, 8.6f);
        }
        s.Detail(0, 0, 9, 50, 0.04f, 3.4f, 0xE2CFAE);
    }

    /// <summary>A red barn, a house, a silo and a wind pump among rows of cabbages.</summary>
    private void Farm(Site s, int sign)
    {
        const uint red = 0xB5402E;
        // A lot takes half its width and depth, so this reserves 74 by 76, enough for the fences
        // at x = 34.5 and the last row at z = -33.
        city.Occupied.Add(new Lot(s.Flat(0, 1), new(37, 38), s.Yaw));
        build.Area([Shapes.Path(new Lot(s.Flat(0, 0), new(20, 12), s.Yaw).Corners)], Town.KerbHeight + 0.03f, 0xC9AE86, Ground.Earth);
        s.Body(-14, 0, -8, 13, 5.6f, 18, red, Facade.Boards);
        s.Add(Piece.Gable, -14, 5.6f, -8, new Vector3(19.2f, 5, 14.4f), 0x6A5A58, MathF.PI / 2);
        s.Detail(-14, 0, 1.06f, 4.6f, 4.4f, 0.14f, Cream);
        // The two leaves end at x = -14.075 and -13.925, so a thin strip of the cream panel behind
        // shows between them.
        foreach (var x in (float[])[-15.05f, -12.95f]) s.Detail(x, 0.2f, 1.15f, 1.95f, 4.0f, 0.1f, red);
        s.Sign(-14, 6.1f, 1.72f, 5.2f, 1.3f, sign);
        s.Add(Piece.Cylinder, -4, 0, -13, new Vector3(5, 11, 5), 0xD8DCD8);
        s.Solid(-4, 0, -13, 4.2f, 11, 4.2f);
        s.Add(Piece.Dome, -4, 11, -13, new Vector3(5.2f, 2.6f, 5.2f), 0x8FA6AE);
        s.Body(9, 0, -11, 11, Storey * 2, 8, Cream, Facade.Boards); // the house
        s.Add(Piece.Gable, 9, Storey * 2, -11, new Vector3(12, 3.4f, 9.2f), 0x2F7F86);
        s.Detail(9, 2.6f, -6, 11, 0.16f, 2.6f, 0x2F7F86);
        for (var i = 0; i < 4; i++) s.Detail(4 + i * 3.4f, 0, -4.9f, 0.18f, 2.6f, 0.18f, Cream);
        s.Detail(9, 0, -6, 11, 0.24f, 2.6f, 0xC9A27A);
        s.Detail(12.4f, 6, -12, 0.9f, 4.4f, 0.9f, 0xA85E48);
        s.Lattice(20, 0, -8, 2, 10, 2, 0x8A9498, Pattern.Girder);
        s.Solid(20, 0, -8, 1.8f, 10, 1.8f);
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            // Ten blades leave one hub 36 degrees apart. Sine goes to x and cosine to height, so
            // blade 0 points straight up. They turn in the plane z = -6.8, just before the tower's
            // front at -7.
            build.GroundAt(s.Flat(20, -8)).Beam(s.Point(20, 10.6f, -6.8f), s.Point(20 + sin * 2.3f, 10.6f + cos * 2.3f, -6.8f), 0.3f,
                Mesh.Rgb(i % 2 == 0 ? 0xF4EFE4u : 0xE2503Au, Ground.Plain));
        }
        for (var i = 0; i < 7; i++) // bales
        {
            // The remainder gives the place in a layer and the quotient gives the layer: bale 4
            // lies at x = -1.2, y = 0.85, and bale 6 is alone on top.
            s.Body(-3 + i % 3 * 1.7f + i / 3 * 0.1f, i / 3 * 0.85f, 6, 1.6f, 0.85f, 0.95f, i % 2 == 0 ? 0xE2BC62u : 0xD9AE52u, Facade.Plain);
        }
        foreach (var x in (float[])[-6.8f, 2.6f])
        {
            s.Add(Piece.Lamp, x, 0, 1.5f, 0.85f);
            build.Light(s.Point(x, 0.06f, 2.6f), 17);
        }
        s.Add(Piece.Pickup, 6, 0, 3, 1, 0x3E6C8F, 1.2f);
        for (var row = 0; row < 9; row++) // the field
        {
            s.Detail(0, -0.03f, -21 - row * 1.5f, 64, 0.16f, 0.75f, 0x6E5038);
            // Plants are left out where the row plus the truncated x divides by 11, so the gaps
            // shift from row to row. In row 0, x = -11.8 becomes -11 and stays bare.
            for (var x = -31f; x < 32; x += 1.6f)
                if ((row + (int)x) % 11 != 0)
                    s.Add(row % 3 == 2 ? Piece.Flowers : Piece.Bush, x, 0.1f, -21 - row * 1.5f, row % 3 == 2 ? 1.2f : 0.32f,
                        row % 3 == 0 ? 0x8DB04Au : 0x5E9A5Au, x);
        }
        // On the -x side the fence ends after 14 panels, at z = -18.3; the other side goes on to
        // -22.5.
        for (var i = 0; i < 16; i++)
            foreach (var side in (int[])[-1, 1])
                if (i < 14 || side > 0) s.Add(Piece.WoodFence, side * 34.5f, 0, 10 - i * 2.1f - 1, turn: MathF.PI / 2);
    }
}
