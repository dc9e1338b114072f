namespace Ostrel.Zelkor.Mission;

public enum QuestNpcRelation
{
    Enemy = 0,
    Friend = 10,
}

/// <summary>The characters of a quest. They stay when nobody is near, and are gone when it ends.</summary>
public sealed class QuestNpcHelper : Helper
{
    /// <summary>Metres up to which somebody who was pushed aside still counts as there.</summary>
    private const float Aside = 4, SamePlace = 0.1f;

    private readonly Dictionary<int, QuestNpcStatus> questNpcStatusById = [];

    /// <summary>In the order in which they came.</summary>
    private readonly List<int> idCache = [];

    private INPCManager Npcs => QuestReferences.NpcManagerInstance;

    /// <param name="isVIP">The quest fails with his death.</param>
    public int SpawnQuestNPC(string npcName, Vector3 pos, Quaternion rot, NPCBehaviourType behaviour, QuestNpcRelation relation, bool isVIP)
    {
        var id = Npcs.SpawnSmartNPC(npcName, pos, rot);
        Npcs.SetNPCBehaviour(id, behaviour);
        Npcs.SetNPCRemovableInactiveSector(id, false);
        Npcs.SetMapIconForNPC(id, behaviour == NPCBehaviourType.Teammate ? MapIconType.Teammate : MapIconType.QuestSpawnedEnemyNPC);
        questNpcStatusById[id] = new(npcName, pos, behaviour, relation, isVIP);
        idCache.Add(id);
        return id;
    }

    public bool IsIDQuestNPC(int id) => questNpcStatusById.ContainsKey(id);

    /// <summary>The killed count until somebody removes them.</summary>
    public int GetSpawnedQuestNPCCount(QuestNpcRelation npcRelation)
    {
        var count = 0;
        foreach (var status in questNpcStatusById.Values)
            if (status.Relation == npcRelation) count++;
        return count;
    }

    /// <summary>Takes him out of the world, or gives him back to the city. False if he is not the quest's.</summary>
    public bool RemoveNpcFromQuest(int id, bool forcedRemove)
    {
        if (!questNpcStatusById.Remove(id, out var status)) return false;
        idCache.Remove(id);
        if (status.Behaviour == NPCBehaviourType.Teammate) QuestReferences.QuestManagerInstance.EnableTeammateHpPanel(false);
        if (forcedRemove && Npcs.ForcedRemoveObjectByID(id)) return true;
        Npcs.SetMapIconForNPC(id, MapIconType.None);
        Npcs.SetNPCBehaviour(id, NPCBehaviourType.Running);
        Npcs.SetNPCRemovableInactiveSector(id, true);
        return true;
    }

    public void RemoveAllNpcsFromQuest(QuestNpcRelation relation)
    {
        for (var i = 0; i < idCache.Count;)
        {
            var id = idCache[i];
            if (questNpcStatusById[id].Relation != relation) i++;
            else RemoveNpcFromQuest(id, forcedRemove: true);
        }
    }

    public void RemoveAllNpcsFromQuest()
    {
        RemoveAllNpcsFromQuest(QuestNpcRelation.Enemy);
        RemoveAllNpcsFromQuest(QuestNpcRelation.Friend);
    }

    public NPCBehaviourType BehaviourType(int id) => questNpcStatusById[id].Behaviour;

    /// <summary>The quest's own character of this name; none if it has brought nobody like that.</summary>
    public int? Find(string npcName)
    {
        foreach (var id in idCache)
            if (questNpcStatusById[id].Name == npcName) return id;
        return null;
    }

    /// <summary>Whom it has brought to this place, and who has stayed about there.</summary>
    public Animator? FindAt(Vector3 place)
    {
        foreach (var id in idCache)
            if (Vector3.Distance(questNpcStatusById[id].Place, place) < SamePlace && Npcs.IsNPCAllRight(id) && GetTargetNpcTransform(id) is { } body && Vector3.Distance(body.Position, place) < Aside)
                return body.Object.Root.Get<Animator>();
        return null;
    }

    /// <summary>Shows where the companion is. Every frame, or the mark fades.</summary>
    public void MarkMate()
    {
        foreach (var id in idCache)
            if (questNpcStatusById[id].Behaviour == NPCBehaviourType.Teammate && GetTargetNpcTransform(id) is { } mate)
                QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.TeammateTarget, id, mate.Position, Vector3.UnitY);
    }

    /// <summary>The living list, not a copy.</summary>
    public List<int> GetIdCache() => idCache;
    public Transform? GetTargetNpcTransform(int id) => Npcs.GetTargetTransform(id);

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction)
    {
        if (!questNpcStatusById.TryGetValue(ownerID, out var status)) return;
        if (status.Behaviour == NPCBehaviourType.Teammate) QuestReferences.QuestManagerInstance.EnableTeammateHpPanel(false);
        if (status.IsVIP) QuestReferences.QuestManagerInstance.FailCurrentQuest();
    }

    public override void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP)
    {
        if (questNpcStatusById.TryGetValue(ownerID, out var status) && status.Behaviour == NPCBehaviourType.Teammate)
            QuestReferences.QuestManagerInstance.ChangeTeammateHP(currentHP, maxHP);
    }

    public override void ResetHelper() => RemoveAllNpcsFromQuest();

    private readonly record struct QuestNpcStatus(string Name, Vector3 Place, NPCBehaviourType Behaviour, QuestNpcRelation Relation, bool IsVIP);
}
