namespace Ostrel.Zelkor.Mission;

/// <summary>The bosses of a quest.</summary>
public sealed class QuestBossHelper : Helper
{
    private readonly List<int> idCache = [];

    public IReadOnlyList<int> Ids => idCache;

    public int SpawnQuestBoss(string bossName, Vector3 pos, Quaternion rot)
    {
        var id = QuestReferences.BossManagerInstance.SpawnBoss(bossName, pos, rot);
        idCache.Add(id);
        return id;
    }

    public bool IsIDQuestBoss(int id) => idCache.Contains(id);
    public int GetSpawnedQuestBossCount() => idCache.Count;

    /// <summary>Takes the boss out of the world. False if it is not the quest's.</summary>
    public bool RemoveBossFromQuest(int id)
    {
        if (!idCache.Remove(id)) return false;
        QuestReferences.BossManagerInstance.RemoveBoss(id);
        return true;
    }

    /// <summary>Forgets a dead boss. The body lies there until the boss manager clears it away.</summary>
    public void LeaveDeadBoss(int id) => idCache.Remove(id);

    public void RemoveAllBossesFromQuest()
    {
        while (idCache.Count > 0) RemoveBossFromQuest(idCache[0]);
    }

    public override void ResetHelper() => RemoveAllBossesFromQuest();
}
