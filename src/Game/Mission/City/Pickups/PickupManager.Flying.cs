/*
 * Pickups in the air wait in a list of their own, apart from those that can be collected. Each
 * gets a pooled body that does the flying, and the container only refers to it. When the body
 * reports that it is complete, its position is copied to the container, the body returns to the
 * pool and the container moves to the ordinary list.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Moves pickups through the air: those that were thrown, until they lie on the ground, and those that fly after the player.</summary>
public sealed partial class PickupManager
{
    /// <summary>
    /// A follower stops one metre from the player, which is farther than the default pickThreshold,
    /// so it may lie there until he steps closer.
    /// </summary>
    private const float FlyTargetSpawnThreshold = 1, FlyTargetVelocityLerpWindow = 2;

    internal Template flyOutPrefab = null!, flyTargetPrefab = null!;

    private readonly List<PickupContainer> deferredPickupContainers = [];
    /// <summary>
    /// The same bodies as in the containers, kept apart so that they can be steered.
    /// RemoveDeferredPickup must take them out before they are pooled.
    /// </summary>
    private readonly List<PickupFlyTarget> pickupFlyTargetList = [];

    public int CreatePickupFlyOut(string pickupId, int amount, Vector3 startPosition, bool destroyIfOutVisibleRange, Vector3 velocity,
        Collider? ignoredCollider)
    {
        var pickup = PreCreateDeferredPickup(pickupId, amount, destroyIfOutVisibleRange);
        var body = poolManager.GetFromPool<PickupFlyOut>(flyOutPrefab, startPosition, Quaternion.Identity);
        body.SetBeginParameters(velocity, ignoredCollider);
        pickup.DeferredPickupInstance = body;
        return pickup.GetInstanceID();
    }

    public int CreateFollowingPickup(string pickupId, int amount, Vector3 startPosition, bool destroyIfOutVisibleRange, Vector3 beginVelocity, float speed)
    {
        var pickup = PreCreateDeferredPickup(pickupId, amount, destroyIfOutVisibleRange);
        var body = poolManager.GetFromPool<PickupFlyTarget>(flyTargetPrefab, startPosition, Quaternion.Identity);
        body.SetBeginParameters(beginVelocity, speed, FlyTargetVelocityLerpWindow, FlyTargetSpawnThreshold);
        pickup.DeferredPickupInstance = body;
        pickupFlyTargetList.Add(body);
        return pickup.GetInstanceID();
    }

    /// <summary>
    /// Flying pickups don't come back: with NonConsumable as their respawn time they are removed
    /// once collected.
    /// </summary>
    private PickupContainer PreCreateDeferredPickup(string pickupId, int amount, bool destroyIfOutVisible)
    {
        var info = databaseManager.GetInfo<PickupInfo>(pickupId);
        var pickup = new PickupContainer(runtimeGeneratorID.GetUniqueID(), info, amount, NonConsumable, destroyIfOutVisible);
        deferredPickupContainers.Add(pickup);
        return pickup;
    }

    private void ProcessingFollowingPickup(Vector3 player)
    {
        foreach (var body in pickupFlyTargetList) body.FollowingProcess(player);
    }

    /// <summary>A pickup that has come down becomes one like any other.</summary>
    private void ProcessingDeferredContainers(Vector3 player)
    {
        // Goes backwards because entries are removed on the way.
        for (var i = deferredPickupContainers.Count - 1; i >= 0; i--)
        {
            var pickup = deferredPickupContainers[i];
            if (pickup.DeferredPickupInstance is not { IsComplete: true } body) continue;
            // Read before the body goes back to the pool, where its next use would reset it.
            pickup.Position = body.SpawnPosition;
            RemoveDeferredPickup(pickup);
            deferredPickupContainers.RemoveAt(i);
            pickupContainers.Add(pickup);
            // Shows the model in the same frame in which the body vanishes. If the player is out
            // of range, a pickup with DestroyIfOutVisible is removed here at once.
            CheckVisual(pickup, player, 0);
        }
    }

    private void RemoveDeferredPickup(PickupContainer pickup)
    {
        // A pickup on the ground has no body, so RemovePickupContainer can call this for either
        // sort.
        if (pickup.DeferredPickupInstance is not { } body) return;
        if (body is PickupFlyTarget following) pickupFlyTargetList.Remove(following);
        poolManager.ReturnToPool(body);
        pickup.DeferredPickupInstance = null;
    }
}
