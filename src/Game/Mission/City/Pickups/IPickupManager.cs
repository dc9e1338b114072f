namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Owns everything in the city that is collected by walking over it. Each <c>Create…</c> gives the new pickup's runtime id.
/// <c>destroyIfOutVisibleRange</c>: it is gone once the player is too far away to see it, also at once.
/// </summary>
public interface IPickupManager : IPostResolved, ICheckID, IEventController<PickupEvent, PickupEventParameters>
{
    /// <summary>Never comes back once collected. <c>join</c> adds it to an equal one nearby, whose id it gives.</summary>
    int CreatePickupNonConsumable(string pickupId, int amount, Vector3 position, Quaternion rotation, bool destroyIfOutVisibleRange, bool join);

    /// <summary>Comes back so many seconds after it was collected.</summary>
    int CreatePickupConsumable(string pickupId, int amount, Vector3 position, Quaternion rotation, float respawnTime, bool destroyIfOutVisibleRange);

    /// <summary>Thrown; it lies where it first touches ground other than the ignored collider.</summary>
    int CreatePickupFlyOut(string pickupId, int amount, Vector3 startPosition, bool destroyIfOutVisibleRange, Vector3 velocity, Collider? ignoredCollider);

    /// <summary>Flies after the player.</summary>
    int CreateFollowingPickup(string pickupId, int amount, Vector3 startPosition, bool destroyIfOutVisibleRange, Vector3 beginVelocity, float speed);

    void RemovePickup(int id);
}

public abstract class PickupEvent : BaseEvent;

/// <summary>The player has it; what it holds is granted right after this.</summary>
public sealed class PickupCollectedEvent : PickupEvent;

public readonly record struct PickupEventParameters(int Id, PickupInfo info);
