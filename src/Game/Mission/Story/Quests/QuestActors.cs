namespace Ostrel.Zelkor.Mission;

/// <summary>A place in the city where a person of the story stands.</summary>
public sealed class QuestActorSpawn : Component
{
    [SelectiveString("NPC")] internal string NPCName = "";

    public Vector3 SpawmPosition => Transform.Position;
    public Quaternion SpawnRotation => Transform.Rotation;
}

/// <summary>Keeps the people of the story at their places. A missing one comes back when the player is not looking.</summary>
internal sealed class QuestActors(QuestReferencesContainer references, QuestActorSpawn[] spawns)
{
    private const float SpawnActorDistanceThreshold = 20;
    private const int Nobody = -1;

    private readonly int[] idActorBySpawn = [.. spawns.Select(static _ => Nobody)];
    private readonly Dictionary<int, IBaseNPCPresenter> presenters = [];

    /// <param name="isHidden">Whether they may appear at once, because the player sees nothing.</param>
    public void Spawn(Vector3 playerPosition, bool isHidden = false)
    {
        for (var i = 0; i < spawns.Length; i++)
        {
            var (spawn, id) = (spawns[i], idActorBySpawn[i]);
            if (references.NpcHelper.Find(spawn.NPCName) is { } companion)
            {
                // The person is with the player as his companion, so he does not stand at his place as well.
                if (id != companion && id != Nobody) SendAway(id);
                idActorBySpawn[i] = companion;
                continue;
            }
            if (id != Nobody && (references.PedestrianManagerInstance.IsContainsParentId(id) || references.NpcManagerInstance.IsContainsParentId(id))) continue;
            if (!isHidden && Vector3.Distance(spawn.SpawmPosition, playerPosition) <= SpawnActorDistanceThreshold
                || !references.SectorManagerInstance.IsInActiveSector(spawn.SpawmPosition)) continue;
            idActorBySpawn[i] = references.PedestrianManagerInstance.SpawnGuardNPCOnPoint(spawn.NPCName, spawn.SpawmPosition, spawn.SpawnRotation);
        }
    }

    private void SendAway(int id)
    {
        if (references.PedestrianManagerInstance.RemovePedestrianControl(id, out var model) is { } status)
            references.NpcManagerInstance.TakeControllAboveNPC(model!, status);
        references.NpcManagerInstance.ForcedRemoveObjectByID(id);
    }

    public QuestActorSpawn this[int index] =>
        index >= 0 && index < spawns.Length ? spawns[index] : throw new ArgumentOutOfRangeException(nameof(index), $"Wrong npc actor index: '{index}'.");

    public bool Contains(int id) => id != Nobody && Array.IndexOf(idActorBySpawn, id) >= 0;
    public Vector3 GetPosition(int index) => FindBody(index)?.Transform.Position ?? this[index].SpawmPosition;
    public Quaternion GetRotation(int index) => FindBody(index)?.Transform.Rotation ?? this[index].SpawnRotation;

    /// <summary>Whether the person is there, alive and on his feet.</summary>
    public bool IsAllRight(int index)
    {
        _ = this[index];
        var id = idActorBySpawn[index];
        return id != Nobody && (references.PedestrianManagerInstance.IsContainsParentId(id)
            || references.NpcManagerInstance.IsContainsParentId(id) && references.NpcManagerInstance.IsNPCAllRight(id));
    }

    public Animator? FindBody(int index)
    {
        _ = this[index];
        references.PedestrianManagerInstance.GetPresenters(presenters);
        if (!presenters.TryGetValue(idActorBySpawn[index], out var found))
        {
            references.NpcManagerInstance.GetPresenters(presenters);
            found = presenters.GetValueOrDefault(idActorBySpawn[index]);
        }
        presenters.Clear();
        return found?.GetAnimator();
    }
}
