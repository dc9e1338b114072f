/*
 * Three tasks that are won by defeating somebody, each with its own way of counting. Per-frame
 * updates mainly mark the targets, while progress comes from the events that report a kill or a
 * destroyed vehicle. The first task recounts what is left of the quest's enemies, the second adds
 * up the player's own kills in one faction, and the third asks how many bosses remain. The first
 * also lets its update finish the task, because a beaten enemy may lie far off without having been
 * reported as killed.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Defeat every enemy that the quest has brought, robot cars too.</summary>
public sealed class KillQuestNPCTask : AbstractTask
{
    /// <summary>Metres. An enemy who lies farther away counts as beaten.</summary>
    private const float Gone = 45;

    /// <summary>Metres from the companion beyond which nobody shoots at him.</summary>
    private const float FightRadius = 60;

    /// <summary>Said while a robot is folded up, because it looks beaten.</summary>
    private const string ParkedKey = "It only looks parked. Keep at it.";

    /// <summary>
    /// The robots' ids are noted at set-up, and only these are marked and listened for; the other
    /// list is refilled by CallOff.
    /// </summary>
    private readonly List<int> transformers = [], near = [];

    /// <summary>Robots that have been seen standing.</summary>
    private readonly HashSet<int> risen = [];
    /// <summary>
    /// The number at set-up, and the number at the last remark. The second only falls, so that no
    /// stage is remarked on twice.
    /// </summary>
    private int all, left;
    private bool looksParked;

    public override string? ErrandKey => looksParked ? ParkedKey : errandKey;

    /// <summary>
    /// Counted afresh at each call: with 5 enemies at set-up and 2 left it gives (3, 5). A single
    /// enemy gets no count.
    /// </summary>
    public override (int Done, int All)? Count => all > 1 ? (all - CountLeft(), all) : null;

    internal IReadOnlyList<int> Robots => transformers;

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction)
    {
        // The removal comes before FinishIfAlone, which asks the same helper how many enemies
        // remain.
        QuestReferences.NpcHelper.RemoveNpcFromQuest(ownerID, forcedRemove: false);
        FinishIfAlone();
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (transformers.Contains(vehicleID)) FinishIfAlone();
    }

    public override void UpdateProcess()
    {
        var marks = QuestReferences.TargetMarkManagerInstance;
        // Holds one id at most, the last that matches in this pass. It is removed after the loops,
        // not while the ids are being enumerated; a second one waits for a later update.
        var (player, gone) = (QuestReferences.PlayerManagerInstance.GetPlayerPosition(), (int?)null);
        foreach (var id in QuestReferences.NpcHelper.GetIdCache())
        {
            if (QuestReferences.NpcHelper.GetTargetNpcTransform(id) is not { } target) continue;
            var isFriend = QuestReferences.NpcHelper.BehaviourType(id) == NPCBehaviourType.Teammate;
            // Both conditions must hold: an enemy who is not all right counts as beaten at 50
            // metres, but not at 40, where the player can still reach him. A companion is never
            // dropped this way.
            if (!isFriend && Vector3.Distance(player, target.Position) > Gone && !QuestReferences.NpcManagerInstance.IsNPCAllRight(id)) gone = id;
            marks.SetTarget(isFriend ? TargetMarkType.TeammateTarget : TargetMarkType.EnemyTarget, id, target.Position, TargetMarkType.OverHead);
        }
        looksParked = false;
        foreach (var id in transformers)
        {
            if (!QuestReferences.TransformerManagerInstance.TryGetPositionObjectById(id, out var place)) continue;
            marks.SetTarget(TargetMarkType.EnemyTarget, id, place, TargetMarkType.OverGiant);
            // An id known here as a parent means that the robot is standing. It then skips the map
            // icon below, which is set only for its car form.
            if (QuestReferences.NpcManagerInstance.IsContainsParentId(id))
            {
                risen.Add(id);
                continue;
            }
            // A robot that has not stood up yet does not change the errand. One folded robot that
            // has stood is enough to do so.
            looksParked |= risen.Contains(id);
            QuestReferences.MapManagerInstance.SetMapIcon(id, MapIconType.QuestSpawnedEnemyCar, place, Quaternion.Identity);
        }
        if (gone is not { } thrown) return;
        QuestReferences.NpcHelper.RemoveNpcFromQuest(thrown, forcedRemove: false);
        FinishIfAlone();
    }

    protected override void SetUpTask()
    {
        looksParked = false;
        risen.Clear();
        transformers.Clear();
        transformers.AddRange(QuestReferences.TransformerHelper.GetQuestTransformerIds());
        all = left = CountLeft();
    }

    private void FinishIfAlone()
    {
        // Remarks only if the number has fallen. With 5 at set-up, a drop from 5 to 3 stores 3 and
        // gives Remark(2), without a Remark(1).
        if (CountLeft() is var now && now < left) Remark(all - (left = now));
        if (now > 0) return;
        looksParked = false;
        CallOff();
        FinishTask();
    }

    /// <summary>
    /// Ends the fight with strangers who have joined in: otherwise the companion would stay with them when the player goes on.
    /// Police officers keep fighting.
    /// </summary>
    private void CallOff()
    {
        var npcs = QuestReferences.NpcManagerInstance;
        // Without a companion there is nobody to call back, so the strangers are left as they are.
        if (npcs.GetTeammateTransform() is not { } mate || npcs.GetModule<IPolicemanHolder>() is not { } officers) return;
        npcs.GetIDsInSphereNonAlloc(mate.Position, FightRadius, near);
        foreach (var id in near)
            if (npcs.IsNPCAlive(id) && !officers.IsIDPoliceman(id) && !npcs.IsPlayersFriend(id)
                && (npcs.IsFightingPlayer(id) || npcs.GetBestTargetTransformForNPC(id) == mate)) npcs.SetNPCBehaviour(id, NPCBehaviourType.Running);
    }

    private int CountLeft() =>
        QuestReferences.NpcHelper.GetSpawnedQuestNPCCount(QuestNpcRelation.Enemy) + QuestReferences.TransformerHelper.GetSpawnedQuestTransformerCount();
}

/// <summary>Defeat a number of members of a faction, wherever they are.</summary>
public sealed class KillNPCFactionTask : AbstractTask
{
    internal int targetKillCount = 1;
    internal FractionType npcFraction;

    /// <summary>Whether those near the player are marked.</summary>
    internal bool showTargets;

    /// <summary>Metres within which they are near.</summary>
    internal float showRadius = 30;

    private readonly List<int> targetIds = [];
    private int npcKilled;

    public override (int Done, int All)? Count => (npcKilled, targetKillCount);

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction)
    {
        // The first id is the victim's and the second the killer's. Kills by others, such as the
        // police, do not count.
        if (fraction != npcFraction || !QuestReferences.PlayerManagerInstance.IsPlayer(otherID)) return;
        Remark(++npcKilled);
        if (npcKilled < targetKillCount) return;
        QuestReferences.NpcHelper.CallOff(npcFraction);
        FinishTask();
    }

    public override void UpdateProcess()
    {
        if (!showTargets) return;
        var player = QuestReferences.PlayerManagerInstance.GetPlayerPosition();
        var (npcs, pedestrians) = (QuestReferences.NpcManagerInstance, QuestReferences.PedestrianManagerInstance);
        // One list serves both searches, so the first loop must be over before the second search
        // refills it.
        npcs.GetIDsInSphereNonAlloc(player, showRadius, targetIds);
        if (npcs.GetModule<IFractionEntityContainer>() is { } factions)
            foreach (var id in targetIds)
                if (npcs.IsNPCAlive(id)) Mark(id, factions, npcs.GetTargetTransform(id));
        pedestrians.GetIDsInSphereNonAlloc(player, showRadius, targetIds);
        if (pedestrians is IFractionEntityContainer passers)
            foreach (var id in targetIds) Mark(id, passers, pedestrians.GetTargetTransform(id));
    }

    public override void QuestFail() => npcKilled = 0;
    /// <summary>
    /// Each attempt counts from zero, as kills from an earlier one must not carry over.
    /// </summary>
    protected override void SetUpTask() => npcKilled = 0;
    protected override void OnCheck() => Require(targetKillCount > 0 && showRadius > 0);

    private void Mark(int id, IFractionEntityContainer factions, Transform? target)
    {
        if (target is not null && factions.TryGetEntityFraction(id, out var fraction) && fraction == npcFraction)
            QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.EnemyTarget, id, target.Position, TargetMarkType.OverHead);
    }
}

/// <summary>Defeat every boss that the quest has brought. If the player dies, the quest fails when he comes back to life.</summary>
public sealed class KillBossTask : AbstractTask
{
    public override void UpdateProcess()
    {
        foreach (var id in QuestReferences.BossHelper.Ids)
            if (QuestReferences.BossManagerInstance.GetTargetTransform(id) is { } boss)
                QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.EnemyTarget, id, boss.Position, TargetMarkType.OverBoss);
    }

    public override void BossKilledAction(int bossID)
    {
        // The dead boss is given up before the count, so that the last one can bring it to zero.
        QuestReferences.BossHelper.LeaveDeadBoss(bossID);
        if (QuestReferences.BossHelper.GetSpawnedQuestBossCount() == 0) FinishTask();
    }

    /// <summary>
    /// Death itself changes nothing here; the failure waits for PlayerResurrect.
    /// </summary>
    public override void PlayerWasDie() { }
    public override void PlayerResurrect() => QuestReferences.QuestManagerInstance.FailCurrentQuest();
}

/// <summary>
/// The player acts under two ids, his own and that of his car, so somebody whom he runs over counts
/// as his kill if the car is reported as the killer.
/// </summary>
internal static class PlayerIds
{
    extension(IPlayerManager player)
    {
        /// <summary>The player himself or what he drives.</summary>
        public bool IsPlayer(int id) => id == player.GetPlayerID() || player.IsCarIDPlayer(id);
    }
}
