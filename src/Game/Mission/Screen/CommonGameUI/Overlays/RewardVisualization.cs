namespace Ostrel.Zelkor.Mission;

/// <summary>The icon of a reward on its way from one element to another, shrinking as it arrives.</summary>
internal sealed class RewardVisualization(Pictogram visualImage, Curve animCurve, ISoundManager? soundManager = null, string soundType = "")
{
    /// <summary>The greatest size at which an icon starts: that of icons on tiles.</summary>
    private const float MostSize = 90;

    private Element? toTraget;
    private float time, curveTime, startSize;
    private bool isProseed;

    public void Start(Icon? sprite, Element from, Element to)
    {
        if (sprite is not null) visualImage.Icon = sprite;
        (toTraget, isProseed, time, curveTime) = (to, true, 0, animCurve.Last.Time);
        startSize = visualImage.Size = MathF.Min(MostSize, MathF.Min(from.Size.X, from.Size.Y));
        visualImage.Element.Size = from.Size;
        visualImage.Transform.Position = from.Transform.Position;
    }

    /// <summary>Moves the icon on from where it is, so that it also reaches a goal that moves.</summary>
    public void ProceedUpdate()
    {
        if (!isProseed || !visualImage.IsAlive) return;
        var share = animCurve[time];
        visualImage.Transform.Position = Maths.Lerp(visualImage.Transform.Position, toTraget!.Transform.Position, share);
        visualImage.Size = startSize * (1 - Maths.Clamp01(share));
        if (time >= curveTime)
        {
            isProseed = false;
            PlaySound();
        }
        time += Time.Delta;
    }

    public bool IsProceed() => isProseed;
    public SceneObject GetImageObject() => visualImage.Object;

    public void PlaySound()
    {
        if (soundType != "") soundManager?.Play(soundType, 0);
    }
}
