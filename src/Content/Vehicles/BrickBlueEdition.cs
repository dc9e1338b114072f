/*
 * Builds the police version of the off-road car on the shell from GrundarBrick.Body, then lays the
 * blue band, stripes, lettering, beacons and front bars over it. These extras sit at fixed
 * positions, so a change to the shared body concerns them too. CarDesign turns the model and the
 * overridden values into the vehicle.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The off-road car of the police.</summary>
internal sealed class BrickBlueEdition() : CarDesign("Vehicle/Car/Police/GrundarWithLights")
{
    public static readonly Model Sculpture = Model.Make("Brick, Blue Edition", s =>
    {
        s.Paints(0xF4F4F0, 0x1D2A4D, 0xF2B134);
        GrundarBrick.Body(s);
        s.StickBoth(View.Left, Second, 0.4f, P(-2.1f, 0.52f), P(2.1f, 0.52f), P(2.1f, 0.78f), P(-2.1f, 0.78f));
        // Fourteen stripes of 0.30 fill the band from -2.1 to 2.1. Their tops lean 0.08 forward,
        // so the last one ends at 2.18, just short of the body's front at 2.20.
        for (var i = 0; i < 14; i++) s.StickBoth(View.Left, i % 2 == 0 ? Third : Second, 0.4f, P(-2.1f + i * 0.30f, 0.80f),
            P(-1.8f + i * 0.30f, 0.80f), P(-1.72f + i * 0.30f, 0.92f), P(-2.02f + i * 0.30f, 0.92f));
        s.Write(View.Left, "POLICE", 0.36f, 1.0f, 0.17f, Second);
        s.Write(View.Right, "POLICE", -0.36f, 1.0f, 0.17f, Second);
        LightBar(s, V(0, 2.05f, 0.35f), 1.34f);
        if (!s.IsFar) s.Both(side => s.Box(V(0.62f, 2.10f, -1.9f), V(0.14f, 0.12f, 0.14f), side > 0 ? RedBeacon : BlueBeacon, 0.02f));
        s.Both(_ => s.Beam(V(0.36f, 0.44f, 2.42f), V(0.36f, 1.22f, 2.44f), 0.08f, 0.07f, Black));
        foreach (var y in (float[])[0.72f, 1.16f]) s.Beam(V(-0.72f, y, 2.44f), V(0.72f, y, 2.44f), 0.07f, 0.08f, Black);
    });

    public override Model Look => Sculpture;
    protected override int Health => 850;
    protected override string[] Colours => [];
    /// <summary>
    /// A Kin other than None makes CarDesign.Fill choose PoliceCar behaviour instead of CowardCar.
    /// </summary>
    protected override Kindred Kin => Kindred.Police;
}
