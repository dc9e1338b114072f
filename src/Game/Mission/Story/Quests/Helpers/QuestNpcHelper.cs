namespace Ostrel.Zelkor.Mission;

public enum QuestNpcRelation
{
    Enemy = 0,
    Friend = 10,
}

/// <summary>The characters of a quest. They stay even if the player is far away, and go when the quest ends.</summary>
public sealed class QuestNpcHelper : Helper
{
    private const float
        Aside = 4, // metres from his place at which a character still counts as there
        SamePlace = 0.1f; // metres between two points that count as the same place

    private const string DeadKey = "That was the one person you had to protect.";

    private readonly Dictionary<int, QuestNpcStatus> questNpcStatusById = [];

    /// <summary>In the order in which they came.</summary>
    private readonly List<int> idCache = [];

    /// <summary>
    /// Seconds until one more of a gang joins in. They are divided by the number that may fight at a time. Somebody who is hit joins in at once.
    /// </summary>
    private const float
        Breath = 6, // for the first one
        Between = 4; // for each of the others

    /// <summary>Metres from the player in which people who do not belong to the quest keep out of the fight.</summary>
    private const float Neighbourhood = 60;

    /// <summary>Metres from the player beyond which nobody shoots at him.</summary>
    private const float FightRadius = 90;

    private readonly List<int> waiting = [], near = [];
    private int atOnce;
    private float nextJoins;

    private INPCManager Npcs => QuestReferences.NpcManagerInstance;

    /// <param name="isVIP">Whether the quest fails if this character dies.</param>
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

    /// <summary>Whether a gang of the quest fights the player.</summary>
    public bool HasGang => atOnce > 0;

    /// <summary>The quest's enemies look on at first. They join in one by one, and no more than <paramref name="atOnce"/> fight at a time.</summary>
    public void HoldBack(int atOnce)
    {
        (this.atOnce, nextJoins) = (atOnce, Time.Now + Breath / atOnce);
        waiting.Clear();
        foreach (var id in idCache)
        {
            if (questNpcStatusById[id].Relation != QuestNpcRelation.Enemy) continue;
            waiting.Add(id);
            Npcs.SetNPCBehaviour(id, NPCBehaviourType.Frozen);
        }
    }

    public override void UpdateProcess()
    {
        if (!HasGang) return;
        KeepStrangersOut();
        if (waiting.Count == 0) return;
        var areEnough = CountFighters() >= atOnce;
        if (!areEnough && Time.Now < nextJoins) return;
        nextJoins = Time.Now + Between / atOnce;
        if (!areEnough) JoinIn(waiting[0]);
    }

    public bool IsIDQuestNPC(int id) => questNpcStatusById.ContainsKey(id);

    /// <summary>Dead characters count until they are removed.</summary>
    public int GetSpawnedQuestNPCCount(QuestNpcRelation npcRelation)
    {
        var count = 0;
        foreach (var status in questNpcStatusById.Values)
            if (status.Relation == npcRelation) count++;
        return count;
    }

    /// <summary>Removes the character from the world, or leaves him to the city. False if he does not belong to the quest.</summary>
    public bool RemoveNpcFromQuest(int id, bool forcedRemove)
    {
        if (!questNpcStatusById.Remove(id, out var status)) return false;
        idCache.Remove(id);
        waiting.Remove(id);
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

    /// <summary>The quest's own character of this name; null if there is no such one.</summary>
    public int? Find(string npcName)
    {
        foreach (var id in idCache)
            if (questNpcStatusById[id].Name == npcName) return id;
        return null;
    }

    /// <summary>The character whom the quest has put at this place, if he is still near it.</summary>
    public Animator? FindAt(Vector3 place)
    {
        foreach (var id in idCache)
            if (Vector3.Distance(questNpcStatusById[id].Place, place) < SamePlace && Npcs.IsNPCAllRight(id)
                && GetTargetNpcTransform(id) is { } body && Vector3.Distance(body.Position, place) < Aside)
                return body.Object.Root.Get<Animator>();
        return null;
    }

    /// <summary>Shows where the companion is. Call it every frame, or the mark disappears.</summary>
    public void MarkMate()
    {
        foreach (var id in idCache)
            if (questNpcStatusById[id].Behaviour == NPCBehaviourType.Teammate && GetTargetNpcTransform(id) is { } mate)
                QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.TeammateTarget, id, mate.Position, Vector3.UnitY);
    }

    /// <summary>The list itself, which changes while the quest runs.</summary>
    public List<int> GetIdCache() => idCache;
    public Transform? GetTargetNpcTransform(int id) => Npcs.GetTargetTransform(id);

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction)
    {
        if (!questNpcStatusById.TryGetValue(ownerID, out var status)) return;
        waiting.Remove(ownerID);
        if (status.Behaviour == NPCBehaviourType.Teammate) QuestReferences.QuestManagerInstance.EnableTeammateHpPanel(false);
        if (status.IsVIP) Lose(DeadKey);
    }

    public override void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP)
    {
        if (waiting.Contains(ownerID)) JoinIn(ownerID);
        if (HasGang && QuestReferences.PlayerManagerInstance.IsPlayer(otherID) && idCache.Contains(ownerID) && Npcs.WillFightPlayerAgain(ownerID))
            StayDown(ownerID, otherID, pos, currentHP);
        if (questNpcStatusById.TryGetValue(ownerID, out var status) && status.Behaviour == NPCBehaviourType.Teammate)
            QuestReferences.QuestManagerInstance.ChangeTeammateHP(currentHP, maxHP);
    }

    public override void ResetHelper()
    {
        atOnce = 0;
        RemoveAllNpcsFromQuest();
    }

    /// <summary>Ends the fight, because the player has reached the goal. Those who waited for their turn do not join in any more.</summary>
    public void CallOff(FractionType side)
    {
        if (Npcs.GetModule<IFractionEntityContainer>() is not { } factions) return;
        waiting.Clear();
        Npcs.GetIDsInSphereNonAlloc(QuestReferences.PlayerManagerInstance.GetPlayerPosition(), FightRadius, near);
        foreach (var id in near)
            if (Npcs.IsNPCAlive(id) && factions.TryGetEntityFraction(id, out var his) && his == side) Npcs.SetNPCBehaviour(id, NPCBehaviourType.Running);
    }

    private void JoinIn(int id)
    {
        waiting.Remove(id);
        Npcs.SetNPCBehaviour(id, questNpcStatusById[id].Behaviour);
    }

    /// <summary>Kills an enemy who was knocked down in a gunfight, so that he counts and does not get up again.</summary>
    private void StayDown(int id, int beatenBy, Vector3 place, float health) => QuestReferences.UniversalDialerInstance.Dial<IHitReceiverManager>(id).Hit(new()
    {
        OwnerId = id, OtherId = beatenBy, Damage = health, DamageType = DamageType.Fall, HitPos = place, HitDir = -Vector3.UnitY,
    });

    private int CountFighters()
    {
        var count = 0;
        foreach (var (id, status) in questNpcStatusById)
            if (status.Relation == QuestNpcRelation.Enemy && !waiting.Contains(id) && Npcs.IsNPCAlive(id)) count++;
        return count;
    }

    /// <summary>Sends away other gangsters of the neighbourhood, who come when they hear shots.</summary>
    private void KeepStrangersOut()
    {
        if (Npcs.GetModule<IFractionEntityContainer>() is not { } factions) return;
        Npcs.GetIDsInSphereNonAlloc(QuestReferences.PlayerManagerInstance.GetPlayerPosition(), Neighbourhood, near);
        foreach (var id in near)
            if (!questNpcStatusById.ContainsKey(id) && factions.TryGetEntityFraction(id, out var side)
                && side == FractionType.Gangster && Npcs.IsFightingPlayer(id))
                Npcs.SetNPCBehaviour(id, NPCBehaviourType.Running);
    }

    private readonly record struct QuestNpcStatus(string Name, Vector3 Place, NPCBehaviourType Behaviour, QuestNpcRelation Relation, bool IsVIP);
}
