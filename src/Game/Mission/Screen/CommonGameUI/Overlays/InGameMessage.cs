namespace Ostrel.Zelkor.Mission;

/// <summary>A short text that rises over the game and fades.</summary>
public sealed class InGameMessage : Behaviour
{
    /// <summary>The root is put at the place where messages begin, and the body rises from there.</summary>
    internal Element messageBody = null!, messageRoot = null!;
    internal Text messageText = null!;
    internal Pictogram messageIcon = null!;

    /// <summary>How high the message has risen, and how opaque it is, depending on the share of <see cref="animationTime"/> that has passed.</summary>
    internal Curve yOffsetByTime = Curve.Linear((0, 0), (1, 100)), alphaByTime = Curve.Linear((0, 1), (1, 0));
    internal float yOffsetScale = 300;
    internal float animationTime = 1;

    /// <summary>The size of icons, as a share of the size that is asked for.</summary>
    internal float iconScale = 1;

    public MessageType Type { get; set; }

    public float CurrentAnimationProgress { get; set; }
    public float CurrentLifeTime { get; set; }

    public void Setup(string msg, Colour colour, Icon? icon, float iconSize)
    {
        CurrentAnimationProgress = CurrentLifeTime = 0;
        messageIcon.Element.Show(icon is not null);
        if (icon is not null) (messageIcon.Icon, messageIcon.Size, messageIcon.Colour) = (icon, iconSize * iconScale, colour);
        messageText.Side = icon is null ? Fit.Middle : Fit.End;
        (messageText.Value, messageText.Colour) = (msg, colour);
        Animate();
    }

    public void UpdateProcess(float delta)
    {
        CurrentAnimationProgress = Maths.Clamp01(CurrentAnimationProgress + delta / animationTime);
        CurrentLifeTime += delta;
        Animate();
    }

    public void Animate()
    {
        messageRoot.Opacity(Maths.Clamp01(alphaByTime[CurrentAnimationProgress]));
        messageBody.Nudge(0, yOffsetByTime[CurrentAnimationProgress] * yOffsetScale);
    }

    protected override void OnCheck() =>
        Require(messageBody is not null && messageRoot is not null && messageText is not null && messageIcon is not null && animationTime > 0);
}

/// <summary>The colour of one kind of message.</summary>
public readonly record struct MessagePreset(MessageType PresetType, Colour PresetColor);
