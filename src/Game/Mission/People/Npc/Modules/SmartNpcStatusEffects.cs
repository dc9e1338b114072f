/*
 * Applies burning, freezing and dancing to characters through one helper for each status. The
 * manager finds the character by TargetID, then picks the helper by the runtime type of the effect
 * data; an unknown character or another type is ignored. PostResolved must run first, since it
 * creates the helpers. They keep no data about people: a running fire is remembered in the effect
 * data itself, and the frozen amount in the character. Ending a status calls BehaveAgain, which
 * returns to the character's AssignedBehaviour.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Lets people burn, freeze and dance.</summary>
public sealed class SmartNpcStatusEffectReceiverManager : SmartNpcModule, IStatusEffectReceiverManager, IPostResolved
{
    [Inject] private WireboxContext context = null!;

    private BurningStatusNpcHelper burningStatusNpcHelper = null!;
    private FrozenStatusNpcHelper frozenStatusNpcHelper = null!;
    private DanceStatusNpcHelper danceStatusNpcHelper = null!;

    public void PostResolved()
    {
        burningStatusNpcHelper = context.InjectDependenciesTo<BurningStatusNpcHelper>();
        frozenStatusNpcHelper = context.InjectDependenciesTo<FrozenStatusNpcHelper>();
        danceStatusNpcHelper = context.InjectDependenciesTo<DanceStatusNpcHelper>();
    }

    public void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        if (!TryGetNpcContainer(stuff.TargetID, out var container)) return;
        switch (stuff)
        {
            case BurningStatusEffectStuff burning: burningStatusNpcHelper.UpdateStatusEffect(burning, container); break;
            case FreezeStatusEffectStuff freeze: frozenStatusNpcHelper.UpdateStatusEffect(freeze, container); break;
            case DanceStatusEffectStuff dance: danceStatusNpcHelper.UpdateStatusEffect(dance, container); break;
        }
    }

    public void RemoveStatusEffect(StatusEffectStuff stuff)
    {
        if (!TryGetNpcContainer(stuff.TargetID, out var container)) return;
        switch (stuff)
        {
            case BurningStatusEffectStuff burning: burningStatusNpcHelper.RemoveStatusEffect(burning, container); break;
            case FreezeStatusEffectStuff freeze: frozenStatusNpcHelper.RemoveStatusEffect(freeze, container); break;
            case DanceStatusEffectStuff dance: danceStatusNpcHelper.RemoveStatusEffect(dance, container); break;
        }
    }

    public bool IsIgnoreStatusEffect(int id, string effectType) => false;
}

/// <summary>The effect of one status on people. It stores nothing about them.</summary>
public abstract class BaseStatusNpcHelper<T> : ISubBean where T : StatusEffectStuff
{
    public abstract void UpdateStatusEffect(T stuff, INpcContainer npcContainer);
    public abstract void RemoveStatusEffect(T stuff, INpcContainer npcContainer);
}

public sealed class BurningStatusNpcHelper : BaseStatusNpcHelper<BurningStatusEffectStuff>
{
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IVFXManager vfxManager = null!;

    public override void UpdateStatusEffect(BurningStatusEffectStuff stuff, INpcContainer npcContainer)
    {
        var parent = GetActualEffectParent(npcContainer);
        // True on the first update, when there are no parameters yet, and again whenever the
        // character falls or gets up, because the parent then switches between hips and root.
        // Otherwise the running fire is left alone.
        if (stuff.StateEffectParameters?.Parent != parent)
        {
            var offset = parent.ToLocal(stuff.EffectPos);
            if (stuff.StateEffectParameters is { } old)
            {
                // The old effect must stop before Set below, which overwrites the very same
                // parameter object.
                vfxManager.StopEffect(old);
                // The person has run on since the fire began, so it is fixed to his body.
                offset = npcContainer.Presenter.IsRagdoll ? default : Vector3.UnitY;
            }
            // The object is kept in the effect data so that later updates can compare its parent
            // and RemoveStatusEffect can stop it.
            stuff.StateEffectParameters ??= new ParentedVFXParameters();
            stuff.StateEffectParameters.Set(stuff.BurningVXF, parent, offset);
            vfxManager.PlayEffect(stuff.StateEffectParameters);
        }
        // These characters do not panic when they burn.
        if (npcContainer.Presenter.IsRagdoll || npcContainer.Status.NPCInfo.Fraction is FractionType.Army or FractionType.Police or FractionType.Undead
            || transformerManager.IsTransformer(npcContainer.GetInstanceID())) return;
        // Reached only by upright characters outside those groups, though the flames above are
        // shown on everyone.
        npcContainer.Behave(NPCBehaviourType.Running, stuff.NPCFireAnimatorController);
    }

    /// <summary>
    /// The behaviour is restored even for those who never ran, which just gives them their assigned
    /// one again.
    /// </summary>
    public override void RemoveStatusEffect(BurningStatusEffectStuff stuff, INpcContainer npcContainer)
    {
        if (stuff.StateEffectParameters is { } effect) vfxManager.StopEffect(effect);
        npcContainer.BehaveAgain();
    }

    /// <summary>
    /// While the body is limp, the root object may lie far from it, so the fire follows the hips; a
    /// limp model must therefore have that bone.
    /// </summary>
    private static Transform GetActualEffectParent(INpcContainer container) =>
        container.Presenter.IsRagdoll ? container.Presenter.GetModelHelper().GetBoneTransform(HumanBone.Hips)! : container.Presenter.GetTransform();
}

public sealed class DanceStatusNpcHelper : BaseStatusNpcHelper<DanceStatusEffectStuff>
{
    public override void UpdateStatusEffect(DanceStatusEffectStuff stuff, INpcContainer npcContainer)
    {
        // A limp body is skipped, but a later update makes the character dance once it is up
        // again.
        if (!npcContainer.Presenter.IsRagdoll) npcContainer.Behave(NPCBehaviourType.Dance, stuff.CurrentAnimatorOverrideController);
    }

    public override void RemoveStatusEffect(DanceStatusEffectStuff stuff, INpcContainer npcContainer) => npcContainer.BehaveAgain();
}

public sealed class FrozenStatusNpcHelper : BaseStatusNpcHelper<FreezeStatusEffectStuff>
{
    private const float FreezeParamValueToFullStop = 0.1f;

    public override void UpdateStatusEffect(FreezeStatusEffectStuff stuff, INpcContainer npcContainer)
    {
        Freeze(npcContainer, stuff.FreezeAmount);
        // An amount of 0.05 only marks the character as partly frozen and leaves it its own
        // behaviour; 0.1 stops it. Falling below 0.1 again sets it free without a removal.
        if (stuff.FreezeAmount >= FreezeParamValueToFullStop) npcContainer.Behave(NPCBehaviourType.Frozen);
        else npcContainer.BehaveAgain();
    }

    public override void RemoveStatusEffect(FreezeStatusEffectStuff stuff, INpcContainer npcContainer)
    {
        Freeze(npcContainer, 0);
        npcContainer.BehaveAgain();
    }

    /// <summary>
    /// Status and Presenter must hold the same amount, so both are written only through here.
    /// </summary>
    private static void Freeze(INpcContainer container, float amount)
    {
        container.Status.FreezeAmount = amount;
        container.Presenter.SetFrozen(amount);
    }
}
