/*
 * Models the police tank as a fixed hull with a blade, and a turret that holds the barrel, the
 * hatch and a small gun. Parts are nested, so the barrel belongs to the turret and goes round with
 * it. Named parts and marks give pivots and points such as muzzles and seats, so their names and
 * positions matter as much as the visible shapes. Positions are those of the whole model, even
 * inside a part.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The tank of the police, with a blade in front and a light bar on top.</summary>
internal sealed class CrowdControl() : TankDesign("Vehicle/Special/PoliceTank")
{
    public static readonly Model Sculpture = Model.Make("Crowd Control", s =>
    {
        s.Paints(0xF4F4F0, 0x1D2A4D, 0xF2B134);
        s.FarDetail = 1.6f;
        War.Tracks(s);
        s.Slab(0, 2.12f, Paint, 0.05f, P(-3.0f, 0.55f), P(-2.7f, 0.40f), P(2.3f, 0.40f), P(3.05f, 0.78f), P(1.9f, 1.46f), P(-2.85f, 1.46f), P(-3.05f, 1.1f));
        s.Slab(0, 3.5f, Second, 0.02f, P(3.30f, 0.12f), P(3.52f, 0.10f), P(3.36f, 0.62f), P(3.50f, 1.16f), P(3.40f, 1.20f), P(3.22f, 0.62f)); // the blade
        // Nine stripes of 0.39 run from -1.75 to 1.76, the width of the blade. The top edge is
        // shifted by 0.10 to make them slant.
        for (var i = 0; i < 9; i++) s.Stick(View.Front, i % 2 == 0 ? Third : Second, 0.4f, P(-1.75f + i * 0.39f, 0.92f),
            P(-1.36f + i * 0.39f, 0.92f), P(-1.26f + i * 0.39f, 1.12f), P(-1.65f + i * 0.39f, 1.12f));
        // The arms bridge the gap between the hull and the blade, whose back begins at 3.22.
        s.Both(_ => s.Beam(V(0.8f, 0.7f, 2.7f), V(0.9f, 0.6f, 3.3f), 0.14f, 0.14f, Steel));
        s.StickBoth(View.Left, Second, 1.2f, Sculptor.Rectangle(-2.6f, 0.58f, 5.1f, 0.42f));
        s.Write(View.Left, "POLICE", 0, 0.66f, 0.26f, White, 1.2f);
        s.Write(View.Right, "POLICE", 0, 0.66f, 0.26f, White, 1.2f);
        // The pivot is at 1.46, the height of the hull's top. A higher hull needs a higher pivot
        // and higher contents, as nothing here is measured from the pivot.
        s.Part("turret", V(0, 1.46f, -0.2f), Vector3.UnitY, () =>
        {
            s.Lathe(V(0, 1.44f, -0.2f), Vector3.UnitY, 12, Black, (0, 0.98f), (0.10f, 0.98f));
            s.Box(V(0, 1.92f, -0.35f), V(1.9f, 0.78f, 2.2f), Paint, 0.14f, 0.86f);
            s.StickBoth(View.Left, Second, 1.2f, Sculptor.Rectangle(-1.3f, 1.66f, 1.9f, 0.20f));
            s.Part("barrel", V(0, 1.92f, 0.7f), -Vector3.UnitX, () =>
            {
                s.Box(V(0, 1.92f, 0.86f), V(0.66f, 0.46f, 0.40f), Second, 0.08f);
                // Each pair is a distance along the axis and a radius. Band 3 lies between the
                // fourth and fifth pairs, the step from 0.20 down to 0.14. The barrel ends at 1.0
                // + 1.52 = 2.52, where the black bore begins.
                s.Lathe(V(0, 1.92f, 1.0f), Vector3.UnitZ, 10, band => band == 3 ? Second : Paint, (0, 0.16f),
                    (1.0f, 0.14f), (1.02f, 0.20f), (1.5f, 0.20f), (1.52f, 0.14f));
                s.Lathe(V(0, 1.92f, 2.52f), Vector3.UnitZ, 8, Black, (0, 0.11f), (0.01f, 0.10f));
                s.Mark("muzzle", V(0, 1.92f, 2.6f));
            }, 0.35f);
            // The pivot at -0.82 is near the hatch's rear edge, since its middle is at -0.5 and
            // its radius is 0.34. So it tips up from the back.
            s.Part("door left 0", V(0.42f, 2.36f, -0.82f), -Vector3.UnitX,
                () => s.Lathe(V(0.42f, 2.32f, -0.5f), Vector3.UnitY, 10, Second, (0, 0.34f), (0.06f, 0.28f)), 1.7f);
            s.Mark("seat 0", V(0.42f, 1.85f, -0.5f));
            s.Both(side =>
            {
                s.Box(V(0.40f, 2.42f, 0.32f), V(0.62f, 0.18f, 0.24f), side > 0 ? RedBeacon : BlueBeacon, 0.03f);
                s.Lathe(V(0.82f, 2.10f, 0.62f), Vector3.UnitZ, 8, band => band == 1 ? HeadLamp : Black, (0, 0.13f), (0.12f, 0.15f), (0.15f, 0.09f));
            });
            s.Tube(Gun, 0.03f, 5, V(-0.45f, 2.3f, -0.4f), V(-0.45f, 2.62f, -0.4f));
            s.Tube(Gun, 0.03f, 5, V(-0.45f, 2.64f, -0.6f), V(-0.45f, 2.64f, 0.5f));
            s.Mark("muzzle small", V(-0.45f, 2.64f, 0.6f));
            s.Tube(Black, 0.012f, 3, V(-0.8f, 2.2f, -1.3f), V(-0.85f, 3.6f, -1.45f));
        }, MathF.PI);
        s.Mark("stand left 0", V(2.4f, 0, -0.4f), -Vector3.UnitX);
        s.Mark("smoke", V(0, 1.6f, -2.3f), Vector3.UnitY);
        // The size is given by hand: 3.5 is the blade's width, while the height of 2.6 leaves out
        // the aerial, which reaches 3.6.
        s.Mark("size", default, V(3.5f, 2.6f, 6.4f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 4000;
    protected override string MainGun => "Weapon/Vehicle/PoliceTankMainGun";
    protected override Kindred Kin => Kindred.Police;
}
