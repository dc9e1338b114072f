/*
 * Builds a motorbike directly from tubes, boxes, lofts and slabs, with helpers from Bikes for the
 * wheels, the fork and the rider. The recipe goes from the rear wheel over the engine, frame, tank
 * and seat to the fork. The front wheel and handlebar are built in the callback that Fork
 * receives. Their coordinates are on the same scale as the rest of the bike.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A light motorbike for rough ground.</summary>
internal sealed class Molehill() : BikeDesign("Vehicle/Moto/MountainMotorcycle")
{
    public static readonly Model Sculpture = Model.Make("Molehill", s =>
    {
        s.Paints(0x7DBB3E, 0xFBF3E4, 0x24252B);
        s.FarDetail = 0.3f;
        // The centre is 0.35 high and the radius is also 0.35, so the tyre reaches down to the
        // ground at y = 0. Change both together.
        Bikes.Wheel(s, "wheel rear", 0.35f, -0.70f, 0.35f, 0.13f, Steel, 12, 0.010f);
        s.Both(_ => s.Beam(V(0.09f, 0.35f, -0.70f), V(0.08f, 0.50f, -0.08f), 0.035f, 0.07f, Steel));
        s.Tube(Gun, 0.05f, 7, V(0, 0.50f, -0.22f), V(0, 0.78f, -0.34f)); // the long spring
        // The rings follow the slope of the tube above. The last one is at y = 0.705 and z =
        // -0.312, where the tube has z = -0.308. The far version has no rings.
        for (var i = 0; i < 4 && !s.IsFar; i++) s.Lathe(V(0, 0.54f + i * 0.055f, -0.24f - i * 0.024f), Vector3.UnitY, 8, Third, (0, 0.065f), (0.02f, 0.065f));
        s.Box(V(0, 0.46f, 0.05f), V(0.20f, 0.26f, 0.34f), Gun, 0.03f);
        // The engine box ends at y = 0.59 and the first fin begins at 0.596. The step of 0.045
        // leaves gaps of 0.017 between fins that are 0.028 high.
        for (var i = 0; i < 3; i++) s.Box(V(0, 0.61f + i * 0.045f, 0.12f), V(0.16f, 0.028f, 0.16f), Steel);
        s.Both(_ =>
        {
            s.Tube(Third, 0.022f, 5, V(0.07f, 0.34f, -0.14f), V(0.08f, 0.36f, 0.28f), V(0.02f, 0.92f, 0.42f), V(0.06f, 0.84f, -0.20f), V(0.07f, 0.40f, -0.14f));
            s.Slab(0.12f, 0.03f, Paint, 0, P(0.44f, 0.84f), P(0.40f, 0.98f), P(0.05f, 0.94f), P(0.12f, 0.70f)); // covers on both sides of the tank
        });
        s.Loft([Bikes.Oval(0.88f, -0.10f, 0.07f, 0.05f), Bikes.Oval(0.90f, 0.10f, 0.11f, 0.08f), Bikes.Oval(0.93f, 0.36f, 0.08f, 0.06f)], Paint);
        // The seat begins at z = 0.02 while the tank reaches back to -0.10, so the two overlap and
        // leave no gap.
        s.Loft([Bikes.Oval(0.95f, 0.02f, 0.08f, 0.035f), Bikes.Oval(0.94f, -0.42f, 0.10f, 0.035f), Bikes.Oval(0.97f, -0.72f, 0.07f, 0.025f)], 0x2A2B31);
        s.Slab(0, 0.17f, Second, 0.02f, P(-1.16f, 1.06f), P(-1.14f, 1.03f), P(-0.55f, 0.88f), P(-0.50f, 0.92f)); // the rear mudguard points upwards
        s.Box(V(0, 1.01f, -1.05f), V(0.10f, 0.04f, 0.05f), TailLamp);
        s.Tube(Steel, 0.04f, 7, V(-0.10f, 0.62f, 0.20f), V(-0.15f, 0.58f, -0.10f), V(-0.16f, 0.86f, -0.80f));
        s.StickBoth(View.Left, White, 0.2f, Sculptor.Rectangle(0.10f, 0.80f, 0.20f, 0.10f));
        // The first two numbers repeat the height and z of the front wheel's centre, 0.36 and
        // 0.80. Move the wheel and the fork together.
        Bikes.Fork(s, 0.36f, 0.80f, V(0, 1.06f, 0.46f), 0.09f, Brass, 0.04f, () =>
        {
            Bikes.Wheel(s, "wheel front", 0.36f, 0.80f, 0.36f, 0.11f, Steel, 12, 0.010f);
            // the front mudguard, like a beak
            s.Slab(0, 0.15f, Second, 0.02f, P(0.42f, 0.88f), P(0.78f, 0.88f), P(1.18f, 0.80f), P(0.80f, 0.93f), P(0.42f, 0.93f));
            s.Tube(Black, 0.016f, 5, V(0.40f, 1.16f, 0.28f), V(0.16f, 1.12f, 0.42f), V(-0.16f, 1.12f, 0.42f), V(-0.40f, 1.16f, 0.28f));
            // The grip begins on the handlebar: halfway between its points at x = 0.16 and 0.40
            // lies (0.28, 1.14, 0.35). It is thicker than the bar and ends just beyond it.
            s.Both(_ => s.Tube(Third, 0.024f, 5, V(0.28f, 1.14f, 0.35f), V(0.41f, 1.165f, 0.275f)));
            s.Shield(0.56f, 0.03f, Second, 0.01f, P(-0.11f, 0.94f), P(0.11f, 0.94f), P(0.13f, 1.16f), P(-0.13f, 1.16f));
            s.Lathe(V(0, 1.03f, 0.57f), Vector3.UnitZ, 8, HeadLamp, (0, 0.07f), (0.02f, 0.065f), (0.04f, 0.02f));
        });
        // The first point lies just above the seat, and the last is close to the end of the
        // handlebar. Adjust them when the seat or the bar moves.
        Bikes.Rider(s, V(0, 0.99f, -0.34f), V(0.17f, 0.40f, -0.08f), V(0.36f, 1.16f, 0.30f), 2.1f);
    });

    public override Model Look => Sculpture;
    protected override int Health => 180;
    protected override int Seats => 1;
    protected override string Price => "5000";
    protected override int Level => 3;
    protected override string[] Colours => ["Nature", "Impulse", "Cheer"];
}
