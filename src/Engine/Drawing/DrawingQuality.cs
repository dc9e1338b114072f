namespace Ostrel.Engine;

/// <summary>How much is asked of the graphics card. Can change at any time.</summary>
public sealed record DrawingQuality
{
    /// <summary>Pixels of the scene for each pixel of the window, along one side. What lies on canvases stays sharp.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Samples for each pixel, which take the steps out of slanted edges: 1, 2, 4 or 8.</summary>
    public int Samples { get; init; } = 4;

    /// <summary>Smooths the steps in the finished picture instead, for a fraction of the price.</summary>
    public bool SmoothsEdges { get; init; }

    /// <summary>The width of the shadow maps.</summary>
    public int ShadowTexels { get; init; } = 2048;

    /// <summary>Whether shadows end softly.</summary>
    public bool SoftShadows { get; init; } = true;

    /// <summary>Multiplies the distances up to which plants, details and small things are drawn.</summary>
    public float Reach { get; init; } = 1;

    /// <summary>Whether bright things glow a little.</summary>
    public bool Bloom { get; init; } = true;
}
