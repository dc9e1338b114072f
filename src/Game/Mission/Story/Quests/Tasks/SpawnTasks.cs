namespace Ostrel.Zelkor.Mission;

/// <summary>One character of a quest, and where he comes.</summary>
public sealed class QwestNPCSpawn
{
    [SelectiveString("NPC")] internal string NPCName = "";
    internal Transform SpawnPosition = null!;
    internal NPCBehaviourType BehaviourType = NPCBehaviourType.ChaseAndAttackPlayer;

    /// <summary>The quest fails with his death.</summary>
    internal bool IsVIP;
}

/// <summary>Brings characters, in place of those whom it brought before.</summary>
public sealed class SpawnQuestNPCTask : InstantTask
{
    internal QuestNpcRelation spawnNpcsRelation;
    internal List<QwestNPCSpawn> spawnsNPC = [];
    internal float clearAreaRadius = 1;

    /// <summary>No more than so many fight at a time; 0 for all.</summary>
    internal int atOnce;

    protected override void Do()
    {
        QuestReferences.NpcHelper.RemoveAllNpcsFromQuest(spawnNpcsRelation);
        foreach (var spawn in spawnsNPC)
        {
            QuestReferences.SpawnCleaner.Clear(spawn.SpawnPosition.Position, clearAreaRadius);
            var id = QuestReferences.NpcHelper.SpawnQuestNPC(spawn.NPCName, spawn.SpawnPosition.Position, spawn.SpawnPosition.Rotation,
                spawn.BehaviourType, spawnNpcsRelation, spawn.IsVIP);
            if (spawn.BehaviourType == NPCBehaviourType.Teammate) Introduce(id);
        }
        if (atOnce > 0) QuestReferences.NpcHelper.HoldBack(atOnce);
        if (spawnNpcsRelation == QuestNpcRelation.Enemy && spawnsNPC.Count > 0) TurnTo(spawnsNPC[0].SpawnPosition.Position, isThreat: true);
    }

    protected override void OnCheck() => Require(spawnsNPC.TrueForAll(static spawn => spawn.NPCName != "" && spawn.SpawnPosition is not null));

    private void Introduce(int id)
    {
        QuestReferences.QuestManagerInstance.EnableTeammateHpPanel(true);
        QuestReferences.NpcManagerInstance.RefreshTeammateHealth(1);
        if (QuestReferences.NpcHelper.GetTargetNpcTransform(id) is { } target)
            QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.TeammateTarget, id, target.Position, Vector3.UnitY);
    }
}

/// <summary>Brings bosses.</summary>
public sealed class SpawnBossTask : InstantTask
{
    internal List<QuestBossSpawn> spawnBosses = [];
    internal float clearAreaRadius = 1;

    protected override void Do()
    {
        QuestReferences.BossHelper.RemoveAllBossesFromQuest();
        foreach (var spawn in spawnBosses)
        {
            QuestReferences.SpawnCleaner.Clear(spawn.SpawnPosition.Position, clearAreaRadius);
            QuestReferences.BossHelper.SpawnQuestBoss(spawn.BossName, spawn.SpawnPosition.Position, spawn.SpawnPosition.Rotation);
        }
    }

    protected override void OnCheck() => Require(spawnBosses.Count > 0);

    public sealed class QuestBossSpawn
    {
        [SelectiveString("Boss")] internal string BossName = "";
        internal Transform SpawnPosition = null!;
    }
}

/// <summary>Brings robot cars.</summary>
public sealed class SpawnQuestTransformerTask : InstantTask
{
    internal List<QuestTransformerSpawn> spawnsTransformers = [];
    internal float clearAreaRadius = 1;

    protected override void Do()
    {
        foreach (var spawn in spawnsTransformers)
        {
            QuestReferences.SpawnCleaner.Clear(spawn.SpawnPosition.Position, clearAreaRadius);
            QuestReferences.TransformerHelper.SpawnQuestTransformer(spawn.TransformerName, spawn.SpawnPosition.Position, spawn.SpawnPosition.Rotation, spawn.FirstStateIsNpc, spawn.toughness);
        }
    }

    protected override void OnCheck() => Require(spawnsTransformers.Count > 0);

    public sealed class QuestTransformerSpawn
    {
        [SelectiveString("Transformer")] internal string TransformerName = "";
        internal Transform SpawnPosition = null!;

        /// <summary>It stands there as a robot.</summary>
        internal bool FirstStateIsNpc;

        internal float toughness = 1;
    }
}
