namespace Ostrel.Zelkor.Content;

/// <summary>Fades an element in and out again and again.</summary>
internal sealed class Blinking : Behaviour, IBlinkAnimator, IAttentionAnimator
{
    private const float Period = 1;

    public bool Blink { private get; set; }
    public bool NeedAtention { set => Blink = value; }

    protected override void OnFrame() =>
        Need<Element>().Opacity(Blink && !Motion.IsOff ? 0.65f + 0.35f * MathF.Cos(Time.Now / Period * MathF.Tau) : 1);
}

/// <summary>Shows a value by a knob on a line.</summary>
internal sealed class Handle : Gauge
{
    protected override void Paint(Pen pen, Area place)
    {
        pen.Plate(Area.Of(place.Left, place.Middle.Y - 4, place.Width, 8), Colours.Track, 4);
        pen.Plate(Area.Around(new(place.Left + place.Width * Share, place.Middle.Y), 18, 18), Colour, 9);
    }
}

/// <summary>Makes the heart and the edges of the screen pulse while the player has less than a quarter of his health.</summary>
internal sealed class Heartbeat : Behaviour
{
    private const float Low = 0.25f;

    internal required Gauge Health;

    /// <summary>The heart beside the bar.</summary>
    internal required Element Heart;
    internal required Element Danger;

    protected override void OnFrame()
    {
        var isLow = Health.Share < Low;
        Heart.Show(isLow);
        Danger.Show(isLow);
        if (!isLow) return;
        var beat = Motion.IsOff ? 0 : MathF.Exp(-4 * (Time.Now % 1));
        Heart.Transform.LocalScale = new(1 + 0.5f * beat);
        Danger.Opacity(0.6f + 0.4f * beat);
    }
}

/// <summary>While nothing can hurt the player, the health bar has the colour of armour.</summary>
internal sealed class Insurance : Behaviour, IBean
{
    internal required Bar Bar;

    [Inject] private IPlayerManager playerManager = null!;

    protected override void OnFrame()
    {
        var colour = playerManager.Immortal() ? Colours.Sky : Colours.Coral;
        if (Bar.Colour == colour) return;
        Bar.Colour = colour;
        Bar.Element.Redraw();
    }
}
