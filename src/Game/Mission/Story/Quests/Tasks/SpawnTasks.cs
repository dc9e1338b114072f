/*
 * Puts the characters, bosses and robot cars of a quest into the world, with one instant task for
 * each kind. Each task goes through its list, clears the ground at a place and then has a helper
 * create the newcomer there. Characters and bosses replace earlier ones, while robot cars are
 * added without removing any. Teammates also get a health panel and a mark.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A character of a quest, and the place where he appears.</summary>
public sealed class QwestNPCSpawn
{
    [SelectiveString("NPC")] internal string NPCName = "";
    internal Transform SpawnPosition = null!;
    /// <summary>
    /// A companion must be set to Teammate, since only that value leads to Introduce.
    /// </summary>
    internal NPCBehaviourType BehaviourType = NPCBehaviourType.ChaseAndAttackPlayer;

    /// <summary>Whether the quest fails if this character dies.</summary>
    internal bool IsVIP;
}

/// <summary>Creates characters, in place of those whom this task created before.</summary>
public sealed class SpawnQuestNPCTask : InstantTask
{
    internal QuestNpcRelation spawnNpcsRelation;
    internal List<QwestNPCSpawn> spawnsNPC = [];
    internal float clearAreaRadius = 1;

    /// <summary>The most that fight at a time; 0 for all.</summary>
    internal int atOnce;

    protected override void Do()
    {
        // The relation is all that is passed, so nothing here spares characters of the same
        // relation that another task created.
        QuestReferences.NpcHelper.RemoveAllNpcsFromQuest(spawnNpcsRelation);
        foreach (var spawn in spawnsNPC)
        {
            // This runs just before each character is created, when the earlier ones already
            // stand. Places closer together than clearAreaRadius therefore lie in each other's
            // cleared ground.
            QuestReferences.SpawnCleaner.Clear(spawn.SpawnPosition.Position, clearAreaRadius);
            var id = QuestReferences.NpcHelper.SpawnQuestNPC(spawn.NPCName, spawn.SpawnPosition.Position, spawn.SpawnPosition.Rotation,
                spawn.BehaviourType, spawnNpcsRelation, spawn.IsVIP);
            if (spawn.BehaviourType == NPCBehaviourType.Teammate) Introduce(id);
        }
        // Comes after the loop, when the whole group exists. With six entries and atOnce at 2, all
        // six are created first, and then the limit of 2 is passed on.
        if (atOnce > 0) QuestReferences.NpcHelper.HoldBack(atOnce);
    }

    /// <summary>
    /// An empty list passes, and the task then only removes the characters of its relation.
    /// </summary>
    protected override void OnCheck() => Require(spawnsNPC.TrueForAll(static spawn => spawn.NPCName != "" && spawn.SpawnPosition is not null));

    private void Introduce(int id)
    {
        QuestReferences.QuestManagerInstance.EnableTeammateHpPanel(true);
        QuestReferences.NpcManagerInstance.RefreshTeammateHealth(1);
        // The mark needs a position, so without a transform the teammate has the panel but no
        // mark.
        if (QuestReferences.NpcHelper.GetTargetNpcTransform(id) is { } target)
            QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.TeammateTarget, id, target.Position, Vector3.UnitY);
    }
}

/// <summary>Creates bosses.</summary>
public sealed class SpawnBossTask : InstantTask
{
    internal List<QuestBossSpawn> spawnBosses = [];
    internal float clearAreaRadius = 1;

    protected override void Do()
    {
        // Takes no list or relation, so bosses from an earlier task of the quest are not kept
        // apart from this task's own.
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

/// <summary>Creates robot cars.</summary>
public sealed class SpawnQuestTransformerTask : InstantTask
{
    internal List<QuestTransformerSpawn> spawnsTransformers = [];
    internal float clearAreaRadius = 1;

    protected override void Do()
    {
        // Nothing is removed first, so a second run with two entries asks for two more robot cars.
        foreach (var spawn in spawnsTransformers)
        {
            QuestReferences.SpawnCleaner.Clear(spawn.SpawnPosition.Position, clearAreaRadius);
            QuestReferences.TransformerHelper.SpawnQuestTransformer(spawn.TransformerName, spawn.SpawnPosition.Position,
                spawn.SpawnPosition.Rotation, spawn.FirstStateIsNpc);
        }
    }

    /// <summary>
    /// Unlike the list of characters, this one may not be empty, as the task would then do nothing
    /// at all.
    /// </summary>
    protected override void OnCheck() => Require(spawnsTransformers.Count > 0);

    public sealed class QuestTransformerSpawn
    {
        [SelectiveString("Transformer")] internal string TransformerName = "";
        internal Transform SpawnPosition = null!;

        /// <summary>Whether the robot car appears as a robot, and not as a car.</summary>
        internal bool FirstStateIsNpc;
    }
}
