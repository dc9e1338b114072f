/*
 * Builds the mesh of one airliner from lofts, which join rings of points into skins, with boxes
 * and faces for small things. The hull comes first, then one pass for each side adds wing,
 * winglet, tailplane, engine and main wheels, and the nose wheels and fin come last. Parts begin
 * inside their neighbours, so no gaps show at the joints. The ground is at height 0, and the plain
 * version has fewer sides and leaves out windows, doors and engine hubs.
 */
using static Ostrel.Engine.Mesh;

namespace Ostrel.Zelkor.Content;

/// <summary>Airliners that are parked at the gates.</summary>
internal static class Airliners
{
    /// <summary>
    /// Marks the surfaces of the airline's own colour. Only paint carries it; the other colours
    /// here are made without it.
    /// </summary>
    private const byte Tint = 255;
    private const float Axis = 3.15f; // the height of the hull's middle

    /// <summary>An airliner, 24 metres long, with its nose along +Z.</summary>
    public static Mesh Airliner(bool detailed)
    {
        var mesh = new Mesh();
        uint white = Rgb(0xF6F1E6), paint = Rgb(0xFFFFFF, Tint), glass = Rgb(0x2B3E4C), metal = Rgb(0xAEB6BA), dark = Rgb(0x24262C);
        var sides = detailed ? 14 : 8;
        // One ring of the hull. The lift moves its middle up or down: at the tail, 1.15 with a
        // radius of 0.16 puts the underside at 4.14, while the widest part reaches down to 1.53.
        Vector3[] Hull(float z, float radius, float lift) =>
            [.. Enumerable.Range(0, sides).Select(i => (i + 0.5f) * MathF.Tau / sides)
                .Select(a => new Vector3(MathF.Cos(a) * radius, Axis + lift + MathF.Sin(a) * radius, z))];
        // The rings must stay in order from tail to nose. The angles start at the right and go up
        // first, so the chosen fractions are the lower sides: 8 to 12 of 14, or 4 to 7 of 8.
        mesh.Loft([Hull(-12, 0.16f, 1.15f), Hull(-9.6f, 0.72f, 0.72f), Hull(-6.6f, 1.3f, 0.26f),
            Hull(-3.6f, 1.62f, 0), Hull(6.6f, 1.62f, 0), Hull(9, 1.44f, -0.08f),
            Hull(10.6f, 1, -0.26f), Hull(11.6f, 0.5f, -0.42f), Hull(11.95f, 0.1f, -0.5f)], (band, side) =>
                (side + 0.5f) / sides is > 0.55f and < 0.95f ? paint : white);
        if (detailed)
        {
            foreach (var way in (int[])[-1, 1])
            {
                // Sixteen windows, 0.66 apart, with a gap at number 8. Each box is half sunk into
                // the curved hull, so only a thin pane stands out.
                for (var i = 0; i < 17; i++)
                    if (i != 8)
                        mesh.Box(new(way * 1.56f - 0.07f, Axis + 0.3f, i * 0.66f - 4.2f), new(way * 1.56f + 0.07f, Axis + 0.66f, i * 0.66f - 3.86f), glass);
                mesh.Box(new(way * 1.5f - 0.12f, Axis - 0.55f, 7.5f), new(way * 1.5f + 0.02f, Axis + 0.95f, 8.3f), metal); // a door
            }
            foreach (var x in (float[])[-0.62f, 0.62f]) // the pilots' windows
                mesh.Face([new(x - 0.5f, Axis + 0.42f, 10.74f), new(x + 0.5f, Axis + 0.42f, 10.74f), new(x * 0.95f + 0.44f, Axis + 0.86f, 10.1f),
                    new(x * 0.95f - 0.44f, Axis + 0.86f, 10.1f)], new(0, Axis, 8), glass);
        }
        foreach (var way in (int[])[-1, 1])
        {
            // A slice through a wing: flat below, highest halfway between front and back.
            // Multiplying only x by way mirrors it for the other side.
            Vector3[] Blade(float x, float y, float front, float back, float thick) =>
                [new(way * x, y, front), new(way * x, y, back), new(way * x, y + thick, back),
                    new(way * x, y + thick * 1.3f, (front + back) / 2), new(way * x, y + thick, front)];
            // The first slice, at 0.9, is hidden in the hull. The wing then rises from 2.1 to
            // 2.95, sweeps back and narrows from 5 metres to 1.5.
            mesh.Loft([Blade(0.9f, 2.1f, 2.9f, -2.1f, 0.42f), Blade(5, 2.42f, 0.7f, -2.3f, 0.28f), Blade(11.2f, 2.95f, -2.3f, -3.8f, 0.12f)], (_, _) => white);
            mesh.Loft([[new(way * 11.2f, 2.95f, -2.4f), new(way * 11.2f, 2.95f, -3.8f), new(way * 11.05f, 3.05f, -3.8f), new(way * 11.05f, 3.05f, -2.4f)],
                [new(way * 11.7f, 4.3f, -3.5f), new(way * 11.7f, 4.3f, -4.2f), new(way * 11.62f, 4.3f, -4.2f), new(way * 11.62f, 4.3f, -3.5f)]], (_, _) =>
                    paint);
            mesh.Loft([Blade(0.3f, Axis + 0.9f, -8.6f, -11.1f, 0.2f), Blade(4.3f, Axis + 1.25f, -10.6f, -11.8f, 0.08f)], (_, _) => white);

            var round = detailed ? 10 : 6;
            Vector3[] Cowl(float z, float radius) =>
                [.. Enumerable.Range(0, round).Select(i => (i + 0.5f) * MathF.Tau / round)
                    .Select(a => new Vector3(way * 4.3f + MathF.Cos(a) * radius, 1.62f + MathF.Sin(a) * radius, z))];
            // The first ring lies behind the second, so the metal lip turns inwards. A negative
            // side number belongs to no face round the ring; in the first band it gets the dark
            // colour of the intake.
            mesh.Loft([Cowl(3.1f, 0.6f), Cowl(3.3f, 0.72f), Cowl(2, 0.8f), Cowl(0.3f, 0.62f)], (band, side) => band == 0 ? side < 0 ? dark : metal : paint);
            mesh.Loft([Cowl(0.35f, 0.42f), Cowl(-0.5f, 0.18f)], (_, _) => metal);
            if (detailed) mesh.Loft([Cowl(3.12f, 0.2f), Cowl(3.4f, 0.03f)], (_, _) => metal);
            // The lower edge starts below the top of the engine and the upper one ends within the
            // wing.
            mesh.Loft([[new(way * 4.2f, 2.2f, 2.2f), new(way * 4.4f, 2.2f, 2.2f), new(way * 4.4f, 2.3f, -0.8f), new(way * 4.2f, 2.3f, -0.8f)],
                // Hangs from the wing.
                [new(way * 4.2f, 2.62f, 0.9f), new(way * 4.4f, 2.62f, 0.9f), new(way * 4.4f, 2.62f, -0.9f), new(way * 4.2f, 2.62f, -0.9f)]], (_, _) => white);
            Gear(way * 1.9f, -1.4f, 0.46f);
        }
        Gear(0, 8.6f, 0.36f);
        // The foot of the fin, at 4.15, is inside the tail, and the top leans back beyond the end
        // of the hull.
        mesh.Loft([[new(-0.13f, Axis + 1, -6.6f), new(0.13f, Axis + 1, -6.6f), new(0.13f, Axis + 1, -11.2f), new(-0.13f, Axis + 1, -11.2f)],
            [new(-0.07f, 8.7f, -10.7f), new(0.07f, 8.7f, -10.7f), new(0.07f, 8.7f, -12.6f), new(-0.07f, 8.7f, -12.6f)]], (_, _) => paint);
        return mesh;

        void Gear(float x, float z, float radius)
        {
            // The axle is one radius above the ground, so the tyres just touch it. The leg ends at
            // 2.2, inside the wing or the hull.
            mesh.Beam(new(x, radius, z), new(x, 2.2f, z), 0.18f, metal);
            foreach (var side in (float[])[-0.26f, 0.26f])
            {
                // There is no half step in these angles, unlike in the hull, so one of the eight
                // points lies exactly on the ground.
                Vector3[] Tyre(float at) => [.. Enumerable.Range(0, 8).Select(i => i * MathF.Tau / 8)
                    .Select(a => new Vector3(at, radius + MathF.Cos(a) * radius, z + MathF.Sin(a) * radius))];
                mesh.Loft([Tyre(x + side - 0.11f), Tyre(x + side + 0.11f)], (_, _) => dark);
            }
        }
    }
}
