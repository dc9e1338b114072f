/*
 * Flashes marks from a given list of pictures. Emit gathers those that are free and starts a
 * random one, which then fades by itself in OnFrame. The countdown in curFadeTime alone decides
 * whether a mark is free again.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Marks on the screen when the player is hurt.</summary>
public sealed class BloodEmitter : Behaviour
{
    internal List<UIPseudoparticle> bloodImagesList = [];

    /// <summary>Seconds.</summary>
    internal float fadeTime;

    private readonly List<UIPseudoparticle> free = [];

    /// <summary>Does nothing while every mark is still to be seen.</summary>
    public void Emit()
    {
        free.Clear();
        foreach (var mark in bloodImagesList)
            if (mark.IsFree) free.Add(mark);
        if (free.Count > 0) World.Random.Pick(free).Emit(fadeTime);
    }

    public void Stop()
    {
        foreach (var mark in bloodImagesList) mark.Stop();
    }

    /// <summary>
    /// The time is a divisor in the fade. At zero a mark would also count as free right after Emit,
    /// so OnFrame would never hide it.
    /// </summary>
    protected override void OnCheck() => Require(fadeTime > 0);
}

/// <summary>A picture that flashes somewhere on its parent and fades.</summary>
public sealed class UIPseudoparticle : Behaviour
{
    internal Image image = null!;

    private float fadeTimeInternal, curFadeTime;

    public bool IsFree => curFadeTime <= 0;

    public void Emit(float fadeTime)
    {
        SetRandomPosition();
        fadeTimeInternal = curFadeTime = fadeTime;
        image.Tint = Colour.White;
        image.IsEnabled = true;
    }

    public void Stop()
    {
        curFadeTime = 0;
        image.Tint = Colour.None;
        image.IsEnabled = false;
    }

    public void SetRandomPosition()
    {
        var place = new Vector2(World.Random.Next(), World.Random.Next());
        var element = image.Element;
        (element.AnchorMin, element.AnchorMax, element.AnchoredPosition) = (place, place, Vector2.Zero);
    }

    protected override void OnCheck() => Require(image is not null);

    protected override void OnFrame()
    {
        if (IsFree) return;
        curFadeTime -= Time.Delta;
        // IsFree is read again after the subtraction, so the mark is hidden in the frame in which
        // its time runs out. With 1.5 of 2 seconds left, the tint is three quarters of the way to
        // white.
        if (IsFree) Stop();
        else image.Tint = Colour.Lerp(Colour.None, Colour.White, curFadeTime / fadeTimeInternal);
    }
}
