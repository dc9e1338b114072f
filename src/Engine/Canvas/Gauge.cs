namespace Ostrel.Engine;

/// <summary>Shows where a value lies between two others. How it looks is up to the class that derives from it.</summary>
public abstract class Gauge : Visual
{
    private float value, min, max = 1;
    private Colour colour = Colour.White;

    public float Min { get => min; set => Set(ref min, value); }
    public float Max { get => max; set => Set(ref max, value); }

    /// <summary>A value beyond the ends is shown as the end.</summary>
    public float Value { get => value; set => Set(ref this.value, value); }

    public Colour Colour { get => colour; set => Change(ref colour, value); }

    /// <summary>0 to 1; writing it moves the value.</summary>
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
