/*
 * Keeps the running status effects of all targets, and starts, steps and ends them. AddStatus
 * looks up the effect and hands it to Add, which restarts a running one, gives up if another
 * blocks it, or ends those it displaces and starts a new controller. OnStep first removes
 * controllers that are complete and then advances the rest. PostResolved has to run before effects
 * are added, since it builds the lookups of the interaction table.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class StatusEffectManager : Behaviour, IStatusEffectManager, IPostResolved
{
    internal StatusEffectInteractionTable statusEffectInteractionTable = new();

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    /// <summary>
    /// Holds the same controllers as the flat list below, grouped by target and in order of
    /// starting. Both must change together, or an effect would be stepped without being found, or
    /// found without being stepped.
    /// </summary>
    private readonly Dictionary<int, List<IStatusEffectController>> controllersByTarget = [];
    private readonly List<IStatusEffectController> controllers = [];

    public void PostResolved() => statusEffectInteractionTable.Initialize();

    public void AddStatus(string statusEffectType, int targetID, int ownerID, Vector3 effectPos)
    {
        if (statusEffectType == StatusEffectType.None) return;
        var info = databaseManager.GetInfo<StatusEffectInfo>(statusEffectType);
        // A target that ignores the effect also spares its children, because the method ends here.
        // A block found later in Add concerns one target only, so the children may still get the
        // effect.
        if (universalDialer.Dial<IStatusEffectReceiverManager>(targetID).IsIgnoreStatusEffect(targetID, statusEffectType)) return;
        Add(info, targetID, ownerID, effectPos);
        if (!info.ApplyToChildsIds || !universalDialer.Dial<IDialableManager>(targetID).GetChildrensIds(targetID, out var children)) return;
        foreach (var child in children!) Add(info, child, ownerID, effectPos);
    }

    public void RemoveAllTargetStatusEffects(int targetID)
    {
        // The target's list leaves the dictionary before the loop, so an effect added to this
        // target meanwhile goes into a fresh list and does not disturb the iteration.
        if (!controllersByTarget.Remove(targetID, out var own)) return;
        foreach (var controller in own)
        {
            controllers.Remove(controller);
            controller.RemoveStatusEffect();
        }
    }

    public void ShowAgain(int targetID)
    {
        if (!controllersByTarget.TryGetValue(targetID, out var own)) return;
        foreach (var controller in own) controller.ShowAgain();
    }

    public void GetStatuses(int id, List<string> statuses)
    {
        statuses.Clear();
        if (!controllersByTarget.TryGetValue(id, out var own)) return;
        foreach (var controller in own) statuses.Add(controller.GetStatusEffectType());
    }

    public bool IsThisStatusActive(int id, string status) => controllersByTarget.TryGetValue(id, out var own) && Find(own, status) >= 0;

    protected override void OnStep()
    {
        // Effects completed in the previous step are removed here, so a strike in between can
        // still revive one by clearing IsComplete. Going backwards keeps the remaining indexes
        // valid, and the check against Count covers a removal that shortens the list further.
        for (var i = controllers.Count - 1; i >= 0; i--)
            if (i < controllers.Count && controllers[i] is { IsComplete: true } over)
            {
                if (controllersByTarget.TryGetValue(over.TargetID, out var own)) own.Remove(over);
                controllers.RemoveAt(i);
                over.RemoveStatusEffect();
            }
        // An effect may start and end others, so the list can change in this loop.
        for (var i = 0; i < controllers.Count; i++) controllers[i].FixedUpdateStatusEffect();
    }

    private static int Find(List<IStatusEffectController> own, string status)
    {
        for (var i = 0; i < own.Count; i++)
            if (own[i].GetStatusEffectType() == status) return i;
        return -1;
    }

    private void Add(StatusEffectInfo info, int targetID, int ownerID, Vector3 effectPos)
    {
        var name = info.GetName();
        if (!controllersByTarget.TryGetValue(targetID, out var own)) controllersByTarget[targetID] = own = [];
        // A restart skips the interaction table and ignores the new ownerID and effectPos; the
        // running controller keeps its first ones.
        if (Find(own, name) is >= 0 and var running)
        {
            own[running].ResetStatusEffect();
            return;
        }
        // All blockers are checked before anything is removed, so a blocked effect ends no other.
        foreach (var controller in own)
            if (statusEffectInteractionTable.IsStatusBlockedByExist(name, controller.GetStatusEffectType())) return;
        for (var i = own.Count - 1; i >= 0; i--)
        {
            var old = own[i];
            if (!statusEffectInteractionTable.IsStatusRemoveExisting(name, old.GetStatusEffectType())) continue;
            own.RemoveAt(i);
            controllers.Remove(old);
            old.RemoveStatusEffect();
        }
        var added = info.GetController(targetID, ownerID, universalDialer, effectPos);
        own.Add(added);
        controllers.Add(added);
    }
}
