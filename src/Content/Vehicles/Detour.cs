/*
 * Dresses the shared saloon body as a taxi, with a chequered band on both sides and a lit roof
 * sign. The body and its trim come from SharedBodies, so the fixed positions here depend on that
 * shape.
 */
using static Ostrel.Zelkor.Content.Finish;

namespace Ostrel.Zelkor.Content;

/// <summary>The yellow taxi.</summary>
internal sealed class Detour() : CarDesign("Vehicle/Car/Taxi")
{
    public static readonly Model Sculpture = Model.Make("The Detour", s =>
    {
        s.Paints(0xF9B91E, 0x24252B, 0xFBF3E4);
        SharedBodies.Saloon(s, 0x30323A);
        SharedBodies.SaloonTrim(s);
        for (var i = 0; i < 18; i++) // a chequered band
            s.StickBoth(View.Left, i % 2 == 0 ? Second : Third, 0.4f, Sculptor.Rectangle(-1.12f + i * 0.1067f, i % 2 == 0 ? 0.70f : 0.70f, 0.1067f, 0.055f));
        // The upper row starts at 0.755, where the lower one ends (0.70 + 0.055), and swaps the
        // two colours to give the chequers. Both rows run from -1.12 to about 0.80.
        for (var i = 0; i < 18; i++)
            s.StickBoth(View.Left, i % 2 == 0 ? Third : Second, 0.4f, Sculptor.Rectangle(-1.12f + i * 0.1067f, 0.755f, 0.1067f, 0.055f));
        s.Box(new(0, 1.61f, -0.2f), new(0.84f, 0.21f, 0.20f), Glow(0xFFE9A8), 0.02f);
        s.Box(new(0, 1.51f, -0.2f), new(0.94f, 0.03f, 0.28f), Black);
        s.Write(View.Front, "TAXI", 0, 1.545f, 0.13f, Black, 3);
        s.Write(View.Rear, "TAXI", 0, 1.545f, 0.13f, Black, 3);
    });

    public override Model Look => Sculpture;
    protected override int Health => 450;
    protected override string Price => "4500";
    protected override int Level => 2;
    protected override string[] Colours => [];
}
