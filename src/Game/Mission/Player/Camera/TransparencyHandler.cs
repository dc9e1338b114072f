namespace Ostrel.Zelkor.Mission;

/// <summary>How the followed thing fades when the camera comes close.</summary>
public sealed class TransparencyProcessInfo
{
    /// <summary>Metres; 0 never fades.</summary>
    public float fadeDistance;

    /// <summary>The opacity, depending on how much too near the camera is: 0 at <see cref="fadeDistance"/>, 1 at the thing itself.</summary>
    public Curve fadeCurve = Curve.Linear((0, 1), (1, 0));
}

internal sealed class TransparencyHandler
{
    private readonly List<ObjectView> cachedMaterials = [];
    private TransparencyProcessInfo info = new();

    public void Init(TransparencyProcessInfo processInfo) => info = processInfo;

    public void SetMaterials(IReadOnlyList<ObjectView> materials)
    {
        cachedMaterials.Clear();
        cachedMaterials.AddRange(materials);
    }

    public void ClearMaterials() => cachedMaterials.Clear();

    public void Process(float distance)
    {
        if (info.fadeDistance > 0) SetAlpha(Maths.Clamp01(info.fadeCurve[(info.fadeDistance - distance) / info.fadeDistance]));
    }

    public void SetAlpha(float value)
    {
        foreach (var material in cachedMaterials)
            if (material.IsAlive) material.Opacity = value;
    }
}
