namespace Ostrel.Engine;

/// <summary>How much work the graphics card has to do. It can be changed at any time.</summary>
public sealed record DrawingQuality
{
    /// <summary>The size of the scene's picture, as a share of the window's width and height. Canvases are always sharp.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Samples for each pixel, which make edges smooth: 1, 2, 4 or 8.</summary>
    public int Samples { get; init; } = 4;

    /// <summary>Whether edges are smoothed in the finished picture instead, which costs much less.</summary>
    public bool SmoothsEdges { get; init; }

    /// <summary>The width of the shadow maps.</summary>
    public int ShadowTexels { get; init; } = 2048;

    /// <summary>Whether shadows have soft edges.</summary>
    public bool SoftShadows { get; init; } = true;

    /// <summary>A factor for the distances up to which plants, details and small things are drawn.</summary>
    public float Reach { get; init; } = 1;

    /// <summary>Whether bright things glow a little.</summary>
    public bool Bloom { get; init; } = true;
}
