/*
 * Makes a police car from the body and trim of RuvelloDolcetto, with its own paints. The door
 * panels, stripe and text go on between Body and Trim, and the light bar comes after both. The far
 * version of the model ends there, without the push bar and aerial.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The fast car of the police.</summary>
internal sealed class LongArm() : CarDesign("Vehicle/Car/Police/Police2")
{
    public static readonly Model Sculpture = Model.Make("The Long Arm", s =>
    {
        s.Paints(0x1D2A4D, 0xF4F4F0, 0xF2B134);
        s.FarDetail = 0.8f;
        RuvelloDolcetto.Body(s);
        s.StickBoth(View.Left, Second, 0.4f, P(-0.72f, 0.34f), P(0.70f, 0.34f), P(0.80f, 1.0f), P(-0.72f, 1.0f));
        if (!s.IsFar) s.StickBoth(View.Left, Third, 0.4f, P(-2.2f, 0.74f), P(2.2f, 0.74f), P(2.2f, 0.79f), P(-2.2f, 0.79f));
        // A mirrored copy of the text would read backwards, so each side has its own call. The
        // position changes its sign with the side, here 0.02 and -0.02.
        s.Write(View.Left, "POLICE", 0.02f, 0.47f, 0.20f, new(0x1D2A4D, Stuff.Gloss));
        s.Write(View.Right, "POLICE", -0.02f, 0.47f, 0.20f, new(0x1D2A4D, Stuff.Gloss));
        RuvelloDolcetto.Trim(s);
        LightBar(s, new(0, 1.43f, -0.32f), 1.10f);
        if (s.IsFar) return;
        s.Both(_ => s.Beam(new(0.30f, 0.26f, 2.56f), new(0.30f, 0.94f, 2.58f), 0.07f, 0.06f, Black));
        // The two bars cross the posts made above, which stand at x = ±0.30 and reach from 0.26 to
        // 0.94. Keep both heights within that range.
        foreach (var y in (float[])[0.50f, 0.84f]) s.Beam(new(-0.56f, y, 2.58f), new(0.56f, y, 2.58f), 0.06f, 0.07f, Black);
        s.Tube(Black, 0.008f, 3, new(0.5f, 1.0f, -2.0f), new(0.5f, 1.75f, -2.2f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 600;
    protected override string[] Colours => [];
    protected override Kindred Kin => Kindred.Police;
}
