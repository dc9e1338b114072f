namespace Ostrel.Engine;

/// <summary>Shows a value in a range. Derived classes decide how it looks.</summary>
public abstract class Gauge : Visual
{
    private float value, min, max = 1;
    private Colour colour = Colour.White;

    public float Min { get => min; set => Set(ref min, value); }
    public float Max { get => max; set => Set(ref max, value); }

    /// <summary>A value outside the range is shown at the end of the range.</summary>
    public float Value { get => value; set => Set(ref this.value, value); }

    public Colour Colour { get => colour; set => Change(ref colour, value); }

    /// <summary>The value as a share of the range, from 0 to 1.</summary>
    public float Share
    {
        get => max > min ? Math.Clamp((value - min) / (max - min), 0, 1) : 0;
        set => Value = min + (max - min) * Math.Clamp(value, 0, 1);
    }

    /// <summary>Called when the share has changed.</summary>
    protected virtual void Moved(float before) { }

    private void Set(ref float field, float value)
    {
        if (field == value || float.IsNaN(value)) return;
        var before = Share;
        field = value;
        if (Share == before) return;
        Moved(before);
        Change();
    }
}
