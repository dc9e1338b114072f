namespace Ostrel.Zelkor.Mission;

/// <summary>A character's limp body. The manager decides whether it may get up.</summary>
public sealed class NPCRagdollController(INPCManager npcManager, Animator animator, Transform root, ModelHelper modelHelper, LayerMask groundLayerMask)
    : BaseRagdollController(animator, root, modelHelper, groundLayerMask)
{
    protected override void OnFailWakeupAttempt() => npcManager.RagdollControllerFailedWakeupAttempt(this);
    protected override bool AdditionalStandUpCondition() => npcManager.IsRagdollControllerCanStandUp(this);
    protected override void EndStandUp() => npcManager.RagdollControllerStandUp(this);
}

/// <summary>Puts limbs that were pulled out of their joints back in place, for half a second after somebody was grabbed.</summary>
internal sealed class AntiStretchRagdollController
{
    private const float MaxApplyRestoreTime = 0.5f;

    private readonly Dictionary<int, AntiStretchRagdollData> modelHelperDictionary = [];
    private readonly List<int> removedIds = [];

    public void Add(int id, ModelHelper modelHelper)
    {
        if (id >= 0 && modelHelper.Rigidbodies.Length > 1) modelHelperDictionary[id] = new(Time.Now + MaxApplyRestoreTime, modelHelper);
    }

    public void Remove(int id) => modelHelperDictionary.Remove(id);

    public void Processing()
    {
        if (modelHelperDictionary.Count == 0) return;
        removedIds.Clear();
        foreach (var (id, (until, helper)) in modelHelperDictionary)
            if (Time.Now > until) removedIds.Add(id);
            else helper.ReestablishRagdoll();
        foreach (var id in removedIds) modelHelperDictionary.Remove(id);
    }

    private readonly record struct AntiStretchRagdollData(float ApplyTimer, ModelHelper ModelHelper);
}
