/*
 * Builds the model of an open beach car and gives its game values. CarBody.Build makes the tub,
 * and tubes, lamps, surfboard and cool box are added to it at fixed coordinates. The car has no
 * doors, so its Bays are plain panels and the usual call of DoorsAndMirrors is missing.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>An open beach car without doors.</summary>
internal sealed class Sandwich() : CarDesign("Vehicle/Car/BeachCar")
{
    public static readonly Model Sculpture = Model.Make("Sandwich", s =>
    {
        s.Paints(0xF5C542, 0xFBF3E4, 0x2F9C95);
        s.FarDetail = 0.5f;
        // The deck drops from 0.88 to about 0.70 between z -0.75 and 0.30, which makes the hollow
        // for the seats, and rises again to 0.88 at the dashboard.
        CarBody.Build(s, new CarShape
        {
            Width = 1.70f, Rear = -1.72f, Front = 1.74f, FrontAxle = 1.16f, RearAxle = -1.10f, Wheel = 0.37f, Tyre = 0.28f, Ground = 0.33f,
            Deck = [P(-1.72f, 0.72f), P(-1.55f, 0.86f), P(-0.95f, 0.88f), P(-0.75f, 0.70f), P(0.30f, 0.68f), P(0.62f, 0.88f), P(1.4f, 0.86f), P(1.74f, 0.70f)],
            Plan = [P(-1.72f, 0.78f), P(-1.5f, 0.94f), P(-0.9f, 0.98f), P(0.7f, 0.98f), P(1.4f, 0.94f), P(1.74f, 0.74f)],
            Haunch = 0.10f, Flare = 0.09f, Crease = 0.55f, Shoulder = 0.90f, Crown = 0.05f,
            Back = P(-0.86f, -0.80f), Bays = [new(0.58f, 0.50f, Side.Panel), new(0.76f, 0.54f, Side.Panel)], Open = true,
            Roof = 1.38f, RoofWidth = 0.76f, SeatRows = [-0.16f], Seats = 0xFBF3E4, Rim = Rim.Star, RimFinish = White, Skirt = Paint,
        });
        RoundLamps(s, 1.74f, 0.50f, 0.72f, 0.135f);
        s.StickBoth(View.Left, Second, 0.4f, P(-1.5f, 0.46f), P(1.5f, 0.46f), P(1.2f, 0.54f), P(-1.2f, 0.54f));
        TailLamps(s, 0.52f, 0.64f, 0.44f, 0.58f);
        // A single tube through four points: up one side, across at 1.42 and down the other.
        s.Tube(Chrome, 0.032f, 6, V(0.72f, 0.78f, -0.82f), V(0.66f, 1.42f, -0.94f), V(-0.66f, 1.42f, -0.94f), V(-0.72f, 0.78f, -0.82f));
        // This bow and the next one serve as bumpers. They stand 0.06 to 0.18 beyond Front and
        // Rear.
        s.Tube(Chrome, 0.028f, 6, V(0.52f, 0.34f, 1.84f), V(0.50f, 0.66f, 1.92f), V(-0.50f, 0.66f, 1.92f), V(-0.52f, 0.34f, 1.84f));
        s.Tube(Chrome, 0.028f, 6, V(0.52f, 0.34f, -1.80f), V(0.50f, 0.60f, -1.88f), V(-0.50f, 0.60f, -1.88f), V(-0.52f, 0.34f, -1.80f));
        // The surfboard. It lies between the heads of driver and passenger, which are higher than the bars.
        s.At(Matrix4x4.CreateRotationZ(0.04f) * Matrix4x4.CreateTranslation(0, 1.47f, -0.50f), () =>
        {
            // The outline is drawn around the board's own middle. The matrix tilts it first and
            // then lifts it to 1.47, just above the bar; in the other order the tilt would also
            // push it sideways by about 0.06.
            s.Plate(0.04f, 0.06f, White, 0.02f, P(-0.15f, -1.05f), P(0.15f, -1.05f), P(0.21f, -0.3f), P(0.19f, 0.6f),
                P(0.06f, 1.15f), P(-0.06f, 1.15f), P(-0.19f, 0.6f), P(-0.21f, -0.3f));
            s.Plate(0.055f, 0.01f, Third, 0, P(-0.04f, -1.0f), P(0.04f, -1.0f), P(0.04f, 1.0f), P(-0.04f, 1.0f));
        });
        // Cool box.
        if (!s.IsFar) s.Lathe(V(-0.35f, 0.90f, -1.25f), Vector3.UnitY, 10, band => band == 1 ? White : 0xE2503Au, (0, 0.20f), (0.16f, 0.20f), (0.17f, 0.02f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 300;
    protected override string Price => "3500";
    protected override int Level => 2;
    protected override string[] Colours => ["Cheer", "Tranquil", "Love", "Impulse"];
}
