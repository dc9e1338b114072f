namespace Ostrel.Zelkor.Content;

/// <summary>Comes and goes softly as long as it is told to.</summary>
internal sealed class Blinking : Behaviour, IBlinkAnimator, IAttentionAnimator
{
    private const float Period = 1;

    public bool Blink { private get; set; }
    public bool NeedAtention { set => Blink = value; }

    protected override void OnFrame() =>
        Need<Element>().Opacity(Blink && !Motion.IsOff ? 0.65f + 0.35f * MathF.Cos(Time.Now / Period * MathF.Tau) : 1);
}

/// <summary>Where a value lies in its range.</summary>
internal sealed class Handle : Gauge
{
    protected override void Paint(Pen pen, Area place)
    {
        pen.Plate(Area.Of(place.Left, place.Middle.Y - 4, place.Width, 8), Colours.Track, 4);
        pen.Plate(Area.Around(new(place.Left + place.Width * Share, place.Middle.Y), 18, 18), Colour, 9);
    }
}
