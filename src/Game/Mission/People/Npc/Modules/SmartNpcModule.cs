using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Deals with one thing that can happen to characters. The manager tells it which characters there are.</summary>
public abstract class SmartNpcModule : Behaviour, IEntityManagerModule<INpcContainer>, ICheckID
{
    private readonly Dictionary<int, INpcContainer> npcContainerDictionary = [];

    /// <summary>The last character that was found. The next call is mostly about the same one.</summary>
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

/// <summary>A module that can knock people down.</summary>
public abstract class SmartNpcForceModule : SmartNpcModule
{
    [Inject] private protected IPlayerManager playerManager = null!;
    [Inject] private protected ITransformerManager transformerManager = null!;

    /// <summary>
    /// Lets a character fall. A frozen one breaks into pieces, and the answer is false. One that lies already, or hangs from a balloon, stays as it is.
    /// </summary>
    private protected bool ShatterOrFall(INpcContainer container)
    {
        if (container.CurrentState is not (NPCState.Ragdoll or NPCState.Aerostat))
        {
            container.Presenter.GetModelHelper().SaveBonesCache();
            if (container.Status.IsFrozenThrough)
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
