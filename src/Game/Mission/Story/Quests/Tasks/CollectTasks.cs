namespace Ostrel.Zelkor.Mission;

/// <summary>Collect things that people drop.</summary>
public abstract class CollectItemTask : AbstractTask
{
    [SelectiveString("PickupName")] internal string pickupName = "";
    internal int targetPickupCount = 1;

    /// <summary>Whether people drop the thing only when they die.</summary>
    internal bool dropItemIfDie = true;

    /// <summary>If people need not die for it, they drop the thing when this much of their health is left, in percent.</summary>
    internal int percentHPDrop = 1;

    private readonly List<(int Id, Vector3 Place)> dropped = [];
    private int itemsCollected;

    public override (int Done, int All)? Count => (itemsCollected, targetPickupCount);
    public override int Kept => itemsCollected;

    /// <summary>What lies there, in the order in which it was dropped.</summary>
    internal IReadOnlyList<(int Id, Vector3 Place)> Dropped => dropped;

    /// <summary>Marks the things that lie there, and the people who still have one.</summary>
    public override void UpdateProcess()
    {
        var (marks, people) = (QuestReferences.TargetMarkManagerInstance, QuestReferences.NpcHelper);
        foreach (var (id, place) in dropped) marks.SetTarget(TargetMarkType.QuestItemTarget, id, place);
        foreach (var id in people.GetIdCache())
            if (HasOne(id) && QuestReferences.NpcManagerInstance.IsNPCAlive(id) && people.GetTargetNpcTransform(id) is { } target)
                marks.SetTarget(TargetMarkType.EnemyTarget, id, target.Position, TargetMarkType.OverHead);
    }

    public override void PickUpTaskItemAction(string pickupName, int amount)
    {
        if (pickupName != this.pickupName) return;
        Remark(++itemsCollected);
        if (itemsCollected < targetPickupCount) return;
        RemoveDropped();
        CallOff();
        FinishTask();
    }

    public override void RemoveItemById(int id) => dropped.RemoveAll(item => item.Id == id);
    public override void QuestFail() => Reset();

    protected override void SetUpTask()
    {
        Reset();
        itemsCollected = HeadStart;
    }

    protected override void OnCheck() => Require(pickupName != "" && targetPickupCount > 0 && percentHPDrop is >= 0 and <= 100);

    protected void DropItem(Vector3 pos)
    {
        var (sin, cos) = MathF.SinCos(World.Random.Range(0, MathF.Tau));
        var place = pos + new Vector3(sin, 0, cos) * MathF.Sqrt(World.Random.Range(0f, 1f));
        var id = QuestReferences.PickupManagerInstance.CreatePickupNonConsumable(pickupName, 1, place,
            Quaternion.Identity, destroyIfOutVisibleRange: false, join: false);
        dropped.Add((id, place));
    }

    protected bool IsWeakEnough(float currentHP, float maxHP) => !dropItemIfDie && GetPercent(currentHP, maxHP) <= percentHPDrop;

    protected virtual void Reset()
    {
        RemoveDropped();
        itemsCollected = 0;
    }

    /// <summary>Whether this character of the quest still has something to drop.</summary>
    protected virtual bool HasOne(int id) => true;

    /// <summary>Ends the fight when the player has collected enough.</summary>
    protected virtual void CallOff() { }

    private void RemoveDropped()
    {
        foreach (var (id, _) in dropped) QuestReferences.PickupManagerInstance.RemovePickup(id);
        dropped.Clear();
    }
}

/// <summary>Collect things from the quest's own characters. A character who has dropped his thing goes away.</summary>
public sealed class CollectItemFromCustomNPCTask : CollectItemTask
{
    // A character may die of one blow without having been weak before. He drops the thing all the same, because nobody else has it.
    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction) => Drop(ownerID, pos);

    public override void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP)
    {
        if (IsWeakEnough(currentHP, maxHP)) Drop(ownerID, pos);
    }

    private void Drop(int id, Vector3 pos)
    {
        if (QuestReferences.NpcHelper.RemoveNpcFromQuest(id, forcedRemove: false)) DropItem(pos);
    }
}

/// <summary>Collect things from members of a faction. They drop them only if the player beats them.</summary>
public sealed class CollectItemFromNPCFactionTask : CollectItemTask
{
    internal FractionType npcFraction;

    private readonly HashSet<int> NPCAlreadyDrop = [];

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction)
    {
        if (fraction == npcFraction && QuestReferences.PlayerManagerInstance.IsPlayer(otherID) && NPCAlreadyDrop.Add(ownerID)) DropItem(pos);
    }

    public override void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP)
    {
        if (fraction == npcFraction && IsWeakEnough(currentHP, maxHP) && QuestReferences.PlayerManagerInstance.IsPlayer(otherID)
            && NPCAlreadyDrop.Add(ownerID)) DropItem(pos);
    }

    protected override bool HasOne(int id) => !NPCAlreadyDrop.Contains(id);
    protected override void CallOff() => QuestReferences.NpcHelper.CallOff(npcFraction);

    protected override void Reset()
    {
        base.Reset();
        NPCAlreadyDrop.Clear();
    }
}
