namespace Ostrel.Zelkor.Mission;

/// <summary>One word or number at a time, so large that nobody misses it. The next one takes its place.</summary>
public sealed class Announcement : Behaviour
{
    /// <summary>Seconds.</summary>
    private const float
        Life = 0.95f, // for which the text is seen
        Arrival = 0.12f; // in which it shrinks to its size

    /// <summary>How much larger the text is at first, as a share of its size.</summary>
    private const float Approach = 0.5f;

    internal Text text = null!;

    private float size = 1;

    private float shown = float.NegativeInfinity;

    /// <param name="size">Less than 1 for small news in between.</param>
    public void Say(string words, float size)
    {
        (text.Value, this.size, shown) = (words, size, Time.Now);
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
        text.Element.Transform.LocalScale = new(size * (1 + Approach * (1 - Maths.Clamp01(age / Arrival))));
    }
}
