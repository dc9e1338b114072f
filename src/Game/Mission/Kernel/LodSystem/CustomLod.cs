namespace Ostrel.Zelkor.Mission;

/// <summary>Something large that looks different to the near and to the far camera.</summary>
public abstract class CustomLod : Component
{
    /// <summary>The ball around it, in the object's own space.</summary>
    internal Vector3 cullingOffset;
    internal float cullingRadius;

    /// <summary>Whether the near and the far camera see it.</summary>
    public bool NearActive { get; internal set; }
    public bool FarActive { get; internal set; }

    /// <summary>Whether the camera of a film may show the object. That camera can stand anywhere.</summary>
    public bool IsFilmed { get; internal set; }

    /// <summary>Whether this machine draws many copies at once.</summary>
    public bool InstancingAvailable { get; internal set; }

    public Vector3 Position => Transform.ToWorld(cullingOffset);
    public float Radius => cullingRadius * Transform.LocalScale.X;

    /// <summary>Shows the version that fits the flags.</summary>
    public abstract void UpdateLodState();

    protected override void OnCheck() => Require(cullingRadius > 0);
}

/// <summary>One view for each camera.</summary>
public sealed class DoubleRenderLod : CustomLod
{
    internal ObjectView nearLod = null!, farLod = null!;

    /// <summary>Whether these versions need a machine that draws many copies at once.</summary>
    internal bool nearLodInstancing, farLodInstancing;

    public override void UpdateLodState()
    {
        nearLod.IsEnabled = (NearActive || IsFilmed) && (InstancingAvailable || !nearLodInstancing);
        farLod.IsEnabled = FarActive && !IsFilmed && (InstancingAvailable || !farLodInstancing);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(nearLod is not null && farLod is not null);
    }
}

/// <summary>Lists all such objects of a location.</summary>
public sealed class CustomLodHelper : Component
{
    public CustomLod[] Entities = [];
}
