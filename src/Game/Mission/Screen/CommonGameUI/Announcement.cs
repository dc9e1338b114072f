namespace Ostrel.Zelkor.Mission;

/// <summary>One word or number at a time, so large that nobody misses it. The next one takes its place.</summary>
public sealed class Announcement : Behaviour
{
    /// <summary>In seconds.</summary>
    private const float Life = 0.95f, Arrival = 0.12f;

    /// <summary>It arrives larger than it is.</summary>
    private const float Approach = 0.5f;

    internal Text text = null!;

    private float shown = float.NegativeInfinity;

    public void Say(string words)
    {
        (text.Value, shown) = (words, Time.Now);
        Show();
    }

    protected override void OnFrame() => Show();
    protected override void OnCheck() => Require(text is not null);

    private void Show()
    {
        var age = Time.Now - shown;
        text.Element.Show(age < Life);
        if (age >= Life) return;
        text.Element.Opacity(Maths.Clamp01((Life - age) * 3));
        text.Element.Transform.LocalScale = new(1 + Approach * (1 - Maths.Clamp01(age / Arrival)));
    }
}
