namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Owns everything in the city that is collected by walking over it. Each <c>Create…</c> gives the new pickup's runtime id. With
/// <c>destroyIfOutVisibleRange</c> a pickup disappears as soon as the player is too far away to see it.
/// </summary>
public interface IPickupManager : IPostResolved, ICheckID, IEventController<PickupEvent, PickupEventParameters>
{
    /// <summary>
    /// Creates a pickup that does not come back. With <c>join</c>, its amount is added to an equal pickup nearby, and the id of that pickup is
    /// returned.
    /// </summary>
    int CreatePickupNonConsumable(string pickupId, int amount, Vector3 position, Quaternion rotation, bool destroyIfOutVisibleRange, bool join);

    /// <summary>Creates a pickup that comes back some seconds after it was collected.</summary>
    int CreatePickupConsumable(string pickupId, int amount, Vector3 position, Quaternion rotation, float respawnTime, bool destroyIfOutVisibleRange);

    /// <summary>Throws a pickup. It lies where it first touches ground other than the ignored collider.</summary>
    int CreatePickupFlyOut(string pickupId, int amount, Vector3 startPosition, bool destroyIfOutVisibleRange, Vector3 velocity, Collider? ignoredCollider);

    /// <summary>Creates a pickup that flies after the player.</summary>
    int CreateFollowingPickup(string pickupId, int amount, Vector3 startPosition, bool destroyIfOutVisibleRange, Vector3 beginVelocity, float speed);

    void RemovePickup(int id);
}

public abstract class PickupEvent : BaseEvent;

/// <summary>The player has collected a pickup. He gets its content right after this event.</summary>
public sealed class PickupCollectedEvent : PickupEvent;

public readonly record struct PickupEventParameters(int Id, PickupInfo info);
