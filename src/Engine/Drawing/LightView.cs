namespace Ostrel.Engine;

/// <summary>A light that shines on everything around its object, such as a fire or a lantern. Only the nearest eight lights have an effect.</summary>
public sealed class LightView : ObjectView
{
    /// <summary>Red, green and blue; 1 is as bright as the ground below a street lamp.</summary>
    public Vector3 Colour { get; set; } = new(1, 0.62f, 0.28f);
    public float Brightness { get; set; } = 1;

    /// <summary>The reach of its light, in metres.</summary>
    public float Range
    {
        get;
        set
        {
            field = value;
            Change();
        }
    } = 8;

    /// <summary>How strongly it flickers like a flame, from 0 to 1.</summary>
    public float Flicker { get; set; }

    protected internal override void OnCheck() => Require(Range > 0);

    private protected override void Measure() => (Low, High) = (Transform.Position - new Vector3(Range), Transform.Position + new Vector3(Range));

    internal override void Show(Stage stage, Seen seen, float distance)
    {
        if ((seen & Seen.ByCamera) == 0 || Brightness <= 0) return;
        var flame = 1 - Flicker * (0.5f + 0.3f * MathF.Sin(Time.Now * 17 + Low.X) + 0.2f * MathF.Sin(Time.Now * 31));
        stage.Light(Transform.Position, Range, Colour * Brightness * flame);
    }
}
