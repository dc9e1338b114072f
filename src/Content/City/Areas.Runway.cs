/*
 * Sets out the lamps, signs and buildings beside a runway. Airside is the way in: it places the
 * small things itself and hands each larger one a Site moved and turned to its spot. TaxiSign and
 * Windsock only draw through that Site, while FireStation and Boneyard also pave ground with build
 * and add lots to city.Occupied, so that tests made later find the ground taken.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Things beside a runway.</summary>
public sealed partial class Areas
{
    /// <param name="s">The apron.</param>
    /// <param name="from">The beginning of the runway, in the axes of the apron.</param>
    private void Airside(Site s, Vector2 from, float length, float half)
    {
        // Lamps, approach lights and the aerial are measured from the runway's beginning, which
        // lies on its middle line. Signs, windsocks, fire station and boneyard have fixed places
        // on the apron, so a change to from does not move them. Lamps stand every 30: a length of
        // 100 gives four pairs, at 0, 30, 60 and 90.
        for (float x = 0; x <= length; x += 30)
            foreach (var side in (int[])[-1, 1]) s.Detail(from.X + x, 0, from.Y + side * (half + 0.6f), 0.3f, 0.34f, 0.3f, 0xFFE2B0, Facade.Lamp);
        foreach (var x in (float[])[-92, 92])
            for (var i = 0; i < 2; i++) TaxiSign(s.Turned(x + (x < 0 ? 5 : -5), 0, 54 + i * 12, 0), i == 0);
        Windsock(s.Turned(40, 0, 60, 0));
        Windsock(s.Turned(-330, 0, 60, 0));
        for (var i = 0; i < 4; i++) // lights that tell pilots whether they are too low
        {
            s.Body(from.X + 120 + i * 3.4f, 0.3f, from.Y - half - 9, 1.4f, 0.55f, 1, 0xE2503A, Facade.Plain);
            s.Detail(from.X + 119.2f + i * 3.4f, 0.42f, from.Y - half - 9, 0.1f, 0.3f, 0.7f, 0xFFF6E6, Facade.Lamp);
        }
        for (var i = 0; i < 9; i++) // the aerial at the end
        {
            var z = from.Y + (i - 4) * 3.2f;
            s.Lattice(from.X - 14, 0, z, 0.5f, 2.6f, 0.5f, i % 2 == 0 ? 0xE2503Au : 0xF4EFE4u, Pattern.Girder);
            s.Detail(from.X - 14, 2.6f, z, 1.9f, 0.14f, 0.14f, 0xF2C14E);
        }
        FireStation(s.Turned(156, 0, 24, -MathF.PI / 2));
        Boneyard(s.Turned(-372, 0, -2, 0));
    }

    private static void TaxiSign(Site s, bool isRed)
    {
        foreach (var x in (float[])[-0.9f, 0.9f]) s.Detail(x, 0, 0, 0.12f, 0.35f, 0.12f, Iron);
        s.Body(0, 0.3f, 0, 2.5f, 0.95f, 0.24f, isRed ? 0xD8452Fu : 0xF2C14Eu, Facade.Plain);
        foreach (var side in (int[])[-1, 1])
        {
            uint ink = isRed ? 0xF4EFE4u : 0x2B2C32u;
            // The panel's face is 0.12 from its middle, so a mark 0.04 thick at 0.13 stands out by
            // 0.03 and stays visible.
            s.Detail(-0.62f, 0.5f, side * 0.13f, 0.14f, 0.55f, 0.04f, ink);
            s.Detail(0.2f, 0.5f, side * 0.13f, 0.62f, 0.14f, 0.04f, ink);
            s.Detail(0.2f, 0.91f, side * 0.13f, 0.62f, 0.14f, 0.04f, ink);
        }
    }

    /// <summary>A windsock. The wind always comes from the sea.</summary>
    private static void Windsock(Site s)
    {
        s.Body(0, 0, 0, 0.18f, 7, 0.18f, 0xF4EFE4, Facade.Plain);
        s.Detail(0, 0, 0, 1.4f, 0.2f, 1.4f, 0xE0DCD2);
        var mesh = s.Town.GroundAt(s.Flat(0, 0));
        // The centre drops with the square of i while the radius shrinks: hoop 0 is at 6.7 with
        // radius 0.48, hoop 5 at 5.825 with 0.23. Neighbouring strips share a hoop, so the cloth
        // has no gaps.
        Vector3[] Hoop(int i) => [.. Enumerable.Range(0, 8).Select(k => k * MathF.Tau / 8).Select(a =>
            s.Point(0.25f + i * 0.72f, 6.7f - 0.035f * i * i + MathF.Cos(a) * (0.48f - i * 0.05f), MathF.Sin(a) * (0.48f - i * 0.05f)))];
        for (var i = 0; i < 5; i++)
        {
            uint cloth = Mesh.Rgb(i % 2 == 0 ? 0xF0682Au : 0xF4EFE4u, Ground.Plain);
            mesh.Loft([Hoop(i), Hoop(i + 1)], (_, _) => cloth);
        }
    }

    private void FireStation(Site s)
    {
        s.Body(0, 0, -4, 27, 6.4f, 12, 0xD8452F, Facade.Sheet | Facade.Shops);
        s.Detail(0, 6.4f, -4, 28, 0.5f, 13, 0xF4EFE4);
        s.Body(16, 0, -5, 4.6f, 11.5f, 4.6f, 0xF4EFE4, Facade.Plain);
        s.Detail(16, 11.5f, -5, 5.4f, 0.5f, 5.4f, 0xD8452F);
        for (var i = 0; i < 3; i++) s.Add(Piece.Lorry, -8 + i * 8, 0.03f, 8.5f, 1, 0xD8452F);
        build.Area([Shapes.Path(new Lot(s.Flat(0, 9), new(15, 7.5f), s.Yaw).Corners)], Town.KerbHeight + 0.02f, 0xB5AFA5, Ground.Concrete);
        // A Lot takes half sizes, unlike Body. This one reaches from -17 to 21 across, moved by 2
        // because the tower stands at one end only.
        city.Occupied.Add(new Lot(s.Flat(2, 3), new(19, 14), s.Yaw));
    }

    /// <summary>A yard with old airliners that are being taken apart.</summary>
    private void Boneyard(Site s)
    {
        uint[] faded = [0xB7BDB8, 0xC9A27A, 0x8FA6AE, 0xC9C2B4, 0xB98A7A];
        for (var i = 0; i < 5; i++)
        {
            // The turns run 0.5, 1.2, 0.85, 0.5, 1.2, so no two neighbours lie parallel.
            var plane = s.Turned(-i * 31, 0, i % 2 * 11, 0.5f + 0.35f * (i * 2 % 3));
            plane.Add(Piece.Airliner, 0, 0, 0, 1, faded[i]);
            city.Occupied.Add(new Lot(plane.Flat(0, 0), new(11, 12), plane.Yaw));
            for (var k = 0; k < 3; k++) plane.Add(k == 1 ? Piece.Crate : Piece.Barrel, 4.5f + k * 0.9f, 0, 5 - i % 3 * 2 + k % 2 * 0.7f);
            plane.Turned(-7, 0, 8, i).Body(0, 0, 0, 5.6f, 0.3f, 1.7f, faded[(i + 2) % 5], Facade.Plain); // a wing on the ground
        }
        // The row runs from 0 to -124, so -62 is its middle, and a half length of 80 leaves 18
        // past each end.
        build.Area([Shapes.Path(new Lot(s.Flat(-62, 5), new(80, 22), s.Yaw).Corners)], Town.KerbHeight + 0.02f, 0xB9A27C, Ground.Earth);
    }
}
