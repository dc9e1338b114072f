using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Answers for the characters under control in one respect. It knows them from the moment they come until they go.</summary>
public abstract class SmartNpcModule : Behaviour, IEntityManagerModule<INpcContainer>, ICheckID
{
    private readonly Dictionary<int, INpcContainer> npcContainerDictionary = [];

    /// <summary>Kept, as a question whether an id is here is followed by something that is done to it.</summary>
    private INpcContainer? lastFoundContainer;

    public void AddEntity(INpcContainer entity)
    {
        if (npcContainerDictionary.TryAdd(entity.GetInstanceID(), entity)) AddEntityHandler(entity);
    }

    public void RemoveEntity(INpcContainer entity)
    {
        if (npcContainerDictionary.Remove(entity.GetInstanceID())) RemoveEntityHandler(entity);
        if (lastFoundContainer == entity) lastFoundContainer = null;
    }

    public bool IsContainsParentId(int id) => TryGetNpcContainer(id, out _);

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        foreach (var (id, container) in npcContainerDictionary)
            if (Vector3.Distance(container.GetInstancePosition(), center) <= radius) withIDs.Add(id);
    }

    protected virtual void AddEntityHandler(INpcContainer container) { }
    protected virtual void RemoveEntityHandler(INpcContainer container) { }

    protected bool TryGetNpcContainer(int id, [NotNullWhen(true)] out INpcContainer? container)
    {
        container = lastFoundContainer;
        if (container is not null && container.GetInstanceID() == id) return true;
        if (!npcContainerDictionary.TryGetValue(id, out container)) return false;
        lastFoundContainer = container;
        return true;
    }
}

/// <summary>One of those that knock people about.</summary>
public abstract class SmartNpcForceModule : SmartNpcModule
{
    [Inject] private protected INpcMaintainer npcMaintainer = null!;
    [Inject] private protected IPlayerManager playerManager = null!;
    [Inject] private protected ITransformerManager transformerManager = null!;

    private protected bool IsFrozenThrough(INpcContainer container) => container.Status.FreezeAmount > npcMaintainer.FrozenNpcDieThreshold;

    /// <summary>
    /// Lets somebody fall. One who is frozen through breaks instead, and then it is false. One who lies or hangs from a balloon goes on doing so.
    /// </summary>
    private protected bool ShatterOrFall(INpcContainer container)
    {
        if (container.CurrentState is not (NPCState.Ragdoll or NPCState.Aerostat))
        {
            container.Presenter.GetModelHelper().SaveBonesCache();
            if (IsFrozenThrough(container))
            {
                container.Shatter(playerManager.GetPlayerID());
                return false;
            }
            container.SetNextState(NPCState.Ragdoll);
        }
        container.RagdollController?.SetStandUpState(false);
        return true;
    }
}
