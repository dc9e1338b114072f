/*
 * Spawns the characters of a plan at random spawn points and keeps the ids of those still alive.
 * It needs a plan, spawn points and a call of Activate, in any order; until all three are there,
 * OnFrame does nothing. OnFrame adds ids and ReceiveEvent removes them at a death, which frees
 * room below the limit for the next character.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(INpcMaintainer))]
public sealed class NpcGeneratorManager : Announcer<NpcGeneratorEvent, NpcGeneratorEventParameters>, INpcGeneratorManager, IPostResolved, IFactReceiver
{
    internal bool autoStart;
    internal int maxNpcCount = 20;

    [Inject] private INpcMaintainer npcMaintainer = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private INPCHolder[] npcHolders = null!;

    private readonly List<int> npcList = [];
    private Transform[] spawnPoints = [];
    private IGenerator? currentGenerator;
    private bool isActive;

    public int MaxNpcCount
    {
        get => maxNpcCount;
        set
        {
            // Zero is accepted and stops further spawning; characters who are already there stay.
            if (value < 0) return;
            maxNpcCount = value;
            if (isActive) MakeRoom();
        }
    }

    public void PostResolved()
    {
        if (autoStart) Activate();
    }

    public void Activate()
    {
        isActive = true;
        MakeRoom();
    }

    /// <summary>
    /// Living characters stay in the list, so their deaths are still counted. A later wave needs
    /// SetGenerator again.
    /// </summary>
    public void Deactivate()
    {
        (isActive, currentGenerator) = (false, null);
        npcMaintainer.ResetMaxActivateNpc();
    }

    public void SetGenerator(IGeneratableData data) => currentGenerator = data.GetGenerator();
    public void SetSpawnPosition(Transform[] positions) => spawnPoints = positions;

    public void ClearAllGeneratedNpc()
    {
        // Characters that the manager no longer controls are skipped. Clearing the list raises no
        // AllNpcAreOver here.
        foreach (var id in npcList)
            if (npcManager.TryRemoveNPCControl(id, out _, out var model)) poolManager.ReturnToPool(model);
        npcList.Clear();
    }

    public bool MaxNpcInGameReached()
    {
        var count = 0;
        // Counts the characters of all holders, not only those of this wave.
        foreach (var holder in npcHolders) count += holder.GetNpcCount();
        return count >= qualityManager.GetMaxNpcCount();
    }

    public void ReceiveEvent(DeadNPCContainer fact)
    {
        // Characters from elsewhere are not in the list, so their deaths raise nothing.
        if (npcList.Remove(fact.OwnerID) && npcList.Count == 0) Events.RaiseEvent<AllNpcAreOver>(default);
    }

    /// <summary>One character appears in each frame, so that a crowd does not appear at once.</summary>
    protected override void OnFrame()
    {
        if (!isActive || npcList.Count >= maxNpcCount || spawnPoints.Length == 0 || currentGenerator?.CurrentSpawnSlot is not { } slot) return;
        var place = World.Random.Pick(spawnPoints);
        var id = npcManager.SpawnSmartNPC(slot.NPCName, place.Position, place.Rotation);
        npcManager.SetNPCRemovableInactiveSector(id, false);
        npcManager.SetNPCBehaviour(id, slot.BehaviourType);
        if (slot.Modifier is { } modifier) npcManager.SetNPCCurrentHP(id, modifier.Hp);
        npcList.Add(id);
        currentGenerator.Next();
        // Asked after Next, so the event comes in the same frame as the last character.
        if (!currentGenerator.HasCurrent) Events.RaiseEvent<NpcGeneratorIsCompleted>(default);
    }

    /// <summary>
    /// A share of 0 keeps acting characters from being removed as excess. The maintainer uses the
    /// larger of this limit and the quality value: 20 against 5 gives 20.
    /// </summary>
    private void MakeRoom() => (npcMaintainer.ExcessPercent, npcMaintainer.MaxActiveNpc) = (0, maxNpcCount);
}
