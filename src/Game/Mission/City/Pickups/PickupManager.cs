/*
 * Keeps the pickups of the city and lets the player collect them by coming close. Those on the
 * ground are in pickupContainers and those in the air in deferredPickupContainers; a pickup moves
 * from the second to the first when it lands. Each frame steers the followers, then collects,
 * shows, hides or brings back what lies on the ground, and last takes over what has landed. Models
 * come from a pool and exist only near the player, while the container holds the lasting state.
 * PostResolved must run first, because it sets the hide range and listens for the scene with the
 * fixed pickups.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IDatabaseManager), typeof(IPlayerManager))]
public sealed partial class PickupManager : Announcer<PickupEvent, PickupEventParameters>, IPickupManager
{
    /// <summary>
    /// The extra hide range keeps a model from flickering at the border. NonConsumable is below 0,
    /// which CheckRespawn takes as never coming back.
    /// </summary>
    private const float AdditionalHideRange = 2, JoinDistance = 10, NonConsumable = -1;

    /// <summary>Metres within which the player takes a pickup.</summary>
    internal float pickThreshold = 0.5f;

    internal float pickupVisibleRange = 100;

    private readonly List<PickupContainer> pickupContainers = new(100);
    /// <summary>
    /// Kinds already reported as having no model, so that the report isn't repeated every frame.
    /// </summary>
    private readonly HashSet<PickupInfo> withoutModel = [];
    /// <summary>
    /// Null until the fixed pickups of a scene have been created.
    /// </summary>
    private PickupSpawner[]? pickupSpawners;
    private float pickupHideRange;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public void PostResolved()
    {
        // Worked out once, so a later change of the visible range doesn't move it.
        pickupHideRange = pickupVisibleRange + AdditionalHideRange;
        pickupContainers.Clear();
        // Lets the next loaded scene create its fixed pickups again.
        pickupSpawners = null;
        loadSceneManager.AddListener<LoadSceneEvent>(LoadStaticPickupFromHelper, EventContextType.Scene);
    }

    public int CreatePickupNonConsumable(string pickupId, int amount, Vector3 position, Quaternion rotation, bool destroyIfOutVisibleRange, bool join) =>
        CreatePickupContainer(pickupId, amount, position, rotation, NonConsumable, destroyIfOutVisibleRange, join);

    /// <summary>
    /// These are not joined to others, so each keeps its own respawn time.
    /// </summary>
    public int CreatePickupConsumable(string pickupId, int amount, Vector3 position, Quaternion rotation, float respawnTime, bool destroyIfOutVisibleRange) =>
        CreatePickupContainer(pickupId, amount, position, rotation, respawnTime, destroyIfOutVisibleRange, false);

    /// <summary>
    /// Finds the pickup whether it lies or flies. An unknown id does nothing.
    /// </summary>
    public void RemovePickup(int id)
    {
        if ((Find(pickupContainers, id) ?? Find(deferredPickupContainers, id)) is { } pickup) RemovePickupContainer(pickup);
    }

    public bool IsContainsParentId(int id) => Find(pickupContainers, id) is not null || Find(deferredPickupContainers, id) is not null;

    /// <summary>Adds to the list without clearing it.</summary>
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        // A pickup is in only one of the two lists, so no id is added twice by one call.
        AddInSphere(pickupContainers, center, radius, withIDs);
        AddInSphere(deferredPickupContainers, center, radius, withIDs);
    }

    protected override void OnCheck()
    {
        Require(pickThreshold is >= 0.1f and <= 5);
        Require(pickupVisibleRange is >= 0 and <= 1000);
        Require(flyOutPrefab is not null && flyTargetPrefab is not null);
    }

    protected override void OnFrame()
    {
        var player = playerManager.GetPlayerPosition();
        // The order matters: followers are steered first, and what lands is taken over last, so it
        // can be collected from the next frame on.
        ProcessingFollowingPickup(player);
        ProcessingContainers(player);
        ProcessingDeferredContainers(player);
    }

    private static PickupContainer? Find(List<PickupContainer> pickups, int id)
    {
        foreach (var pickup in pickups)
            if (pickup.GetInstanceID() == id) return pickup;
        return null;
    }

    private static void AddInSphere(List<PickupContainer> pickups, Vector3 center, float radius, List<int> ids)
    {
        // Uses the position of the body while the pickup flies, because Position is set only on
        // landing.
        foreach (var pickup in pickups)
            if (Vector3.Distance(pickup.GetInstancePosition(), center) <= radius) ids.Add(pickup.GetInstanceID());
    }

    /// <summary>Creates the pickups that lie in the location from the beginning. Pieces of collections are created elsewhere.</summary>
    private void LoadStaticPickupFromHelper(SceneEventParametrs parametrs)
    {
        // Creates them only once, even if more scenes load, and skips scenes without the helper.
        if (pickupSpawners is not null || parametrs.Scene?.Find<PickupSpawnerHelper>() is not { } helper) return;
        pickupSpawners = helper.PickupSpawners;
        foreach (var spawner in pickupSpawners)
            if (databaseManager.GetInfo<PickupInfo>(spawner.PickupName) is not CollectionPickup)
                CreatePickupConsumable(spawner.PickupName, spawner.Amount, spawner.Transform.Position, spawner.Transform.Rotation, spawner.RespawnTime, false);
    }

    private int CreatePickupContainer(string pickupId, int amount, Vector3 position, Quaternion rotation, float respawnTime, bool destroyIfOutVisible,
        bool join)
    {
        var info = databaseManager.GetInfo<PickupInfo>(pickupId);
        // The joined pickup keeps its own place, rotation, respawn time and visibility rule; only
        // the amount grows. For example, 10 dropped within ten metres of an equal 20 gives one
        // pickup of 30.
        if (join && FindEqual(info, position) is { } equal)
        {
            equal.Amount += amount;
            return equal.GetInstanceID();
        }
        var pickup = new PickupContainer(runtimeGeneratorID.GetUniqueID(), info, amount, respawnTime, destroyIfOutVisible)
        {
            Position = position, Rotation = rotation,
        };
        pickupContainers.Add(pickup);
        // Shows the model at once if the player is near. A pickup created beyond the hide range
        // with destroyIfOutVisible is removed here already, and the id returned below is then no
        // longer known.
        CheckVisual(pickup, playerManager.GetPlayerPosition(), 0);
        return pickup.GetInstanceID();
    }

    /// <summary>
    /// Takes the first match, not the nearest. Collected pickups are passed over, since an amount
    /// added to them would not be seen, and so are those still in the air.
    /// </summary>
    private PickupContainer? FindEqual(PickupInfo info, Vector3 position)
    {
        foreach (var pickup in pickupContainers)
            if (!pickup.IsCollected && pickup.Info.GetName() == info.GetName() && Vector3.Distance(pickup.Position, position) < JoinDistance) return pickup;
        return null;
    }

    private void ProcessingContainers(Vector3 player)
    {
        // Goes backwards, so that removing the current pickup shifts only those already handled.
        for (var i = pickupContainers.Count - 1; i >= 0; i--)
        {
            // Collecting one may take others out of the world.
            if (i >= pickupContainers.Count) continue;
            var pickup = pickupContainers[i];
            if (!pickup.IsCollected && Vector3.Distance(pickup.Position, player) < pickThreshold) PickUp(pickup);
            // Runs right after PickUp, so a pickup that doesn't come back is gone in the same
            // frame.
            if (pickup.IsCollected) CheckRespawn(pickup);
            else CheckVisual(pickup, player, Time.Delta);
        }
    }

    /// <summary>
    /// With the default range of 100 the model appears below 100 metres and goes beyond 102. In
    /// between nothing changes: a shown model stays and is not updated, and a hidden one stays
    /// hidden.
    /// </summary>
    private void CheckVisual(PickupContainer pickup, Vector3 player, float deltaTime)
    {
        var distance = Vector3.Distance(pickup.Position, player);
        if (distance < pickupVisibleRange)
        {
            // Takes a model only if there is none yet. It may still be null for a kind without a
            // model; such a pickup can be collected all the same.
            pickup.PickupObjectInstance ??= TakeModel(pickup);
            pickup.PickupObjectInstance?.UpdateProcess(deltaTime);
        }
        else if (distance > pickupHideRange)
        {
            HideModel(pickup);
            if (pickup.DestroyIfOutVisible) RemovePickupContainer(pickup);
        }
    }

    private void CheckRespawn(PickupContainer pickup)
    {
        // A pickup collected at second 100 with a respawn time of 30 is free again in the first
        // frame after 130. Its model returns one frame later, when CheckVisual runs for it.
        if (pickup.RespawnTime <= 0) RemovePickupContainer(pickup);
        else if (Time.Now > pickup.PickupTime + pickup.RespawnTime) pickup.IsCollected = false;
    }

    private PickupObject? TakeModel(PickupContainer pickup)
    {
        if (pickup.Info.ModelPrefab is { } model) return poolManager.GetFromPool<PickupObject>(model, pickup.Position, pickup.Rotation);
        // Add is true only the first time, which limits the report to one for each kind.
        if (withoutModel.Add(pickup.Info)) World.Report(new InvalidOperationException($"{pickup.Info.GetName()} has no model to show."), this);
        return null;
    }

    private void HideModel(PickupContainer pickup)
    {
        poolManager.ReturnToPool(pickup.PickupObjectInstance);
        // Must be cleared, or CheckVisual would go on using a model that is back in the pool.
        pickup.PickupObjectInstance = null;
    }

    /// <summary>
    /// Gives back the body and the model before the container is forgotten, as nothing else refers
    /// to them. Removing from a list that doesn't hold the pickup does nothing, so callers needn't
    /// know where it is.
    /// </summary>
    private void RemovePickupContainer(PickupContainer pickup)
    {
        RemoveDeferredPickup(pickup);
        HideModel(pickup);
        pickupContainers.Remove(pickup);
        deferredPickupContainers.Remove(pickup);
    }
}
