namespace Ostrel.Zelkor.Mission;

/// <summary>A jump pad; its collider is a trigger.</summary>
public sealed class SimpleJumper : Behaviour, ITriggerListener
{
    private readonly ParentedVFXParameters parentedVFXParameters = new();
    private IVFXManager? vfxManagerLink;
    private IJumperManager? jumperManagerLink;

    /// <summary>The speed it gives.</summary>
    internal float forceMultipler;

    /// <summary>The direction in the pad's own axes. Its length does not matter.</summary>
    internal Vector3 forceDirection = Vector3.UnitY;

    internal string jumpSound = "None", liveEffectType = VisualEffectType.None;

    public string JumpSound => jumpSound;
    public Vector3 Force => Maths.Normalise(Transform.DirectionToWorld(forceDirection)) * forceMultipler;

    public void Init(IVFXManager vfxManager, IJumperManager jumperManager)
    {
        (vfxManagerLink, jumperManagerLink) = (vfxManager, jumperManager);
        parentedVFXParameters.Set(liveEffectType, Transform);
    }

    /// <summary>Shows or hides the pad, with its effect.</summary>
    public void ToggleJumper(bool state)
    {
        if (state) vfxManagerLink?.PlayEffect(parentedVFXParameters);
        else vfxManagerLink?.StopEffect(parentedVFXParameters);
        Object.IsActive = state;
    }

    protected override void OnCheck() => Require(forceMultipler > 0);

    void ITriggerListener.OnTriggerEnter(Contact contact)
    {
        if (!contact.Other.IsTrigger) jumperManagerLink?.JumperTriggerEnter(this, contact.Other);
    }
}
