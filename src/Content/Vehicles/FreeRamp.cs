/*
 * Models a lorry with a low bed, over which a ramp rises from the road to above the cabin's
 * height. The visible ramp is a slab with strips, rails and posts placed along it by hand. Slope
 * separately gives the corners that CarDesign.Build hands to VehicleKit. A change to the ramp
 * therefore has to be made in the slab, in what rests on it, and in Slope.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A lorry whose bed is a ramp for other cars.</summary>
internal sealed class FreeRamp() : CarDesign("Vehicle/Special/TruckRamp")
{
    public static readonly Model Sculpture = Model.Make("Free Ramp", s =>
    {
        s.Paints(0xF2B134, 0x3B4A63, 0xE2503A);
        s.FarDetail = 1.0f;
        // Deck and Plan both jump between 1.10 and 1.14. Behind that the bed is low and narrow,
        // and ahead of it the cabin takes the full width.
        CarBody.Build(s, new CarShape
        {
            Width = 2.42f, Rear = -5.0f, Front = 3.2f, FrontAxle = 2.25f, RearAxle = -2.7f, Wheel = 0.50f, Tyre = 0.34f, Ground = 0.48f,
            Deck = [P(-5.0f, 0.94f), P(1.10f, 0.94f), P(1.14f, 1.60f), P(2.8f, 1.58f), P(3.12f, 1.50f), P(3.2f, 1.38f)],
            Plan = [P(-5.0f, 0.84f), P(1.10f, 0.84f), P(1.14f, 1), P(2.7f, 1), P(3.05f, 0.97f), P(3.2f, 0.88f)],
            Haunch = 0, Flare = 0.03f, Shoulder = 0.95f, Crease = 0.62f,
            Back = P(1.18f, 1.22f), Bays = [new(2.52f, 2.40f, Side.Door), new(2.92f, 2.52f, Side.Panel)],
            Roof = 2.62f, RoofBack = 2.62f, RoofWidth = 0.88f, SeatRows = [1.75f], Rim = Rim.Truck, LiftingTail = false,
        });
        // The ramp goes from the road at the back to above the cabin.
        s.Slab(0, 2.44f, Gun, 0, P(-6.1f, 0.06f), P(-6.1f, 0.12f), P(-4.6f, 0.98f), P(0.9f, 2.98f), P(0.9f, 2.84f), P(-4.5f, 0.86f));
        // The strips follow the upper face of the ramp. As i / 9 stops at 8/9, the last one lies
        // at about z 0.07 and height 2.70, short of the top edge.
        for (var i = 0; i < 9 && !s.IsFar; i++)
        {
            var at = i / 9f;
            s.Beam(V(-1.1f, float.Lerp(1.10f, 2.90f, at), float.Lerp(-4.3f, 0.62f, at)),
                V(1.1f, float.Lerp(1.10f, 2.90f, at), float.Lerp(-4.3f, 0.62f, at)), 0.10f, 0.03f, i % 2 == 0 ? Paint : Black);
        }
        s.Both(_ =>
        {
            s.Slab(1.18f, 0.08f, Third, 0, P(-4.6f, 0.98f), P(0.9f, 2.98f), P(0.9f, 3.14f), P(-4.6f, 1.14f));
            // Each top ends inside the thickness of the ramp. At z -2.6 its faces are at about
            // 1.56 and 1.71, and the post stops at 1.60, so it neither leaves a gap nor pokes
            // through.
            foreach (var (z, top) in ((float, float)[])[(-2.6f, 1.60f), (-0.8f, 2.26f), (0.7f, 2.80f)])
                s.Beam(V(1.0f, 0.96f, z), V(1.0f, top, z), 0.10f, 0.12f, Steel);
            s.Beam(V(1.0f, 0.98f, -2.6f), V(1.0f, 2.2f, -0.8f), 0.07f, 0.07f, Steel);
            s.Tube(Chrome, 0.075f, 8, new(1.12f, 1.0f, 1.04f), new(1.12f, 2.7f, 1.04f));
            // A second rear axle, 1.12 behind the one at -2.7, so that wheels of radius 0.50 clear
            // each other by 0.12. CarDesign.Fill looks up "wheel rear" for RearOffset, so this
            // pair does not affect it.
            CarBody.Wheel(s, $"wheel third {(_ > 0 ? "left" : "right")}", new(1.04f, 0.50f, -3.82f), 0.50f, 0.34f, Rim.Truck, Steel);
        });
        s.Stick(View.Front, Black, 0.4f, P(-0.74f, 0.86f), P(0.74f, 0.86f), P(0.64f, 1.34f), P(-0.64f, 1.34f));
        for (var i = 0; i < 3; i++) s.Stick(View.Front, Chrome, 0.3f, Sculptor.Rectangle(-0.66f, 0.94f + i * 0.13f, 1.32f, 0.035f));
        s.StickBoth(View.Front, HeadLamp, 0.5f, Sculptor.Rectangle(0.78f, 0.82f, 0.26f, 0.22f));
        s.StickBoth(View.Rear, TailLamp, 0.4f, Sculptor.Rectangle(0.70f, 0.66f, 0.24f, 0.16f));
        for (var i = 0; i < 8; i++) s.Stick(View.Front, i % 2 == 0 ? Black : Paint, 0.5f, P(-1.2f + i * 0.3f, 0.52f),
            P(-0.9f + i * 0.3f, 0.52f), P(-0.8f + i * 0.3f, 0.72f), P(-1.1f + i * 0.3f, 0.72f));
        Bumper(s, 3.28f, 0.44f, 1.22f, 0.26f, Steel, 0.16f);
        DoorsAndMirrors(s, 1.18f, 2.52f, 1.66f, 1.22f);
        s.Both(_ => s.Box(V(0.8f, 2.74f, 2.3f), V(0.2f, 0.14f, 0.2f), Glow(0xFF9A1C), 0.03f));
    });

    public override Model Look => Sculpture;
    /// <summary>
    /// Four corners for each side: the foot, the top edge and two points underneath. The 1.22 is
    /// half the slab's width of 2.44, and the foot and top repeat the slab's own ends.
    /// </summary>
    protected override Vector3[] Slope { get; } = [.. new[] { -1.22f, 1.22f }
        .SelectMany(static x => new[] { V(x, 0.06f, -6.1f), V(x, 2.98f, 0.9f), V(x, 0.5f, 0.9f), V(x, 0.5f, -4) })];
    protected override int Health => 1500;
    protected override string Price => "11500";
    protected override int Level => 7;
    protected override string[] Colours => [];
}
