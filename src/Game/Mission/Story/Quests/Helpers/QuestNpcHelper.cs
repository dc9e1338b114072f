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

    /// <summary>
    /// Seconds until the first of a gang joins in, and between him and the next, also for one who steps in for a fallen one. Both are shared by the
    /// number that may fight at a time. Somebody who is shot at doesn't wait.
    /// </summary>
    private const float Breath = 6, Between = 4;

    /// <summary>Strangers keep out of it who are as near to the player as this, in metres.</summary>
    private const float Neighbourhood = 60;

    /// <summary>From further away nobody shoots at the player, in metres.</summary>
    private const float FightRadius = 90;

    private readonly List<int> waiting = [], near = [];
    private int atOnce;
    private float nextJoins;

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

    /// <summary>A gang and the player have something to settle.</summary>
    public bool HasGang => atOnce > 0;

    /// <summary>Its enemies wait and look on: after a breath they join in one by one, and no more than so many fight at a time.</summary>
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

    /// <summary>The quest's own character of this name; none if it has brought nobody like that.</summary>
    public int? Find(string npcName)
    {
        foreach (var id in idCache)
            if (questNpcStatusById[id].Name == npcName) return id;
        return null;
    }

    /// <summary>The one it has brought to this place, and who has stayed about there.</summary>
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
        waiting.Remove(ownerID);
        if (status.Behaviour == NPCBehaviourType.Teammate) QuestReferences.QuestManagerInstance.EnableTeammateHpPanel(false);
        if (status.IsVIP) QuestReferences.QuestManagerInstance.FailCurrentQuest();
    }

    public override void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP)
    {
        if (waiting.Contains(ownerID)) JoinIn(ownerID);
        if (HasGang && QuestReferences.PlayerManagerInstance.IsPlayer(otherID) && idCache.Contains(ownerID) && Npcs.WillFightPlayerAgain(ownerID)) StayDown(ownerID, otherID, pos, currentHP);
        if (questNpcStatusById.TryGetValue(ownerID, out var status) && status.Behaviour == NPCBehaviourType.Teammate)
            QuestReferences.QuestManagerInstance.ChangeTeammateHP(currentHP, maxHP);
    }

    public override void ResetHelper()
    {
        atOnce = 0;
        RemoveAllNpcsFromQuest();
    }

    /// <summary>The goal is reached: this side stops fighting, and those who wait for their turn have none.</summary>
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

    /// <summary>Somebody who falls in a gunfight is beaten: he counts, and does not get up again.</summary>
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

    /// <summary>Shots bring the rest of the neighbourhood's gangs along.</summary>
    private void KeepStrangersOut()
    {
        if (Npcs.GetModule<IFractionEntityContainer>() is not { } factions) return;
        Npcs.GetIDsInSphereNonAlloc(QuestReferences.PlayerManagerInstance.GetPlayerPosition(), Neighbourhood, near);
        foreach (var id in near)
            if (!questNpcStatusById.ContainsKey(id) && factions.TryGetEntityFraction(id, out var side) && side == FractionType.Gangster && Npcs.IsFightingPlayer(id))
                Npcs.SetNPCBehaviour(id, NPCBehaviourType.Running);
    }

    private readonly record struct QuestNpcStatus(string Name, Vector3 Place, NPCBehaviourType Behaviour, QuestNpcRelation Relation, bool IsVIP);
}
