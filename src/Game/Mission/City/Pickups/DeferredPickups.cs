/*
 * Moves a pickup through the air on a physics body, either in a thrown arc or in pursuit of the
 * player. The manager takes a body from the pool, calls its SetBeginParameters and then watches
 * IsComplete. Once that is set, SpawnPosition says where the pickup will lie, and the body can go
 * back to the pool.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Carries a pickup through the air to where it will lie.</summary>
public abstract class DeferredPickupEssence : Behaviour, IInitable
{
    internal Body rBody = null!;
    internal TrailView? trailRenderer;

    public bool IsComplete { get; private set; }
    public Vector3 SpawnPosition { get; private set; }

    /// <summary>
    /// Bodies are used again, so the result of the last flight must be wiped before a new one.
    /// </summary>
    public virtual void Init() => IsComplete = false;
    public virtual void DeInit() => trailRenderer?.Clear();

    protected override void OnCheck() => Require(rBody is not null);

    private protected void SetComplete(Vector3 position) => (IsComplete, SpawnPosition) = (true, position);
}

/// <summary>Flies in an arc and lands where it first touches ground. If it hits a wall, it falls down there.</summary>
public sealed class PickupFlyOut : DeferredPickupEssence, ITriggerListener
{
    /// <summary>
    /// Length in metres of the ray downwards that tells ground from a wall.
    /// </summary>
    private const float ToGround = 0.4f;

    internal LayerMask groundLayerMask;

    private Collider? lastIgnoredCollider;

    public void SetBeginParameters(Vector3 velocity, Collider? ignoredCollider) => (rBody.Velocity, lastIgnoredCollider) = (velocity, ignoredCollider);

    public override void DeInit()
    {
        // Drops the reference, so that a body in the pool doesn't hold on to a collider of its
        // last flight.
        lastIgnoredCollider = null;
        base.DeInit();
    }

    void ITriggerListener.OnTriggerEnter(Contact contact) => Land(contact.Other);
    /// <summary>
    /// Needed for a body that slides down a wall: it may reach the ground without entering a new
    /// collider.
    /// </summary>
    void ITriggerListener.OnTriggerStay(Contact contact) => Land(contact.Other);

    private void Land(Collider on)
    {
        // The contact alone could be a wall. Only if the ray also meets a ground layer close below
        // has the pickup landed.
        if (!IsComplete && !on.IsTrigger && on != lastIgnoredCollider && groundLayerMask.Has(on.Object.Layer)
            && Physics.Ray(Transform.Position, -Vector3.UnitY, ToGround, out _, groundLayerMask)) SetComplete(Transform.Position);
    }
}

/// <summary>Turns towards the player and flies after him.</summary>
public sealed class PickupFlyTarget : DeferredPickupEssence
{
    private Vector3 beginVelocity;
    private float speed, velocityLerpWindow, spawnThreshold, startTime;

    public void SetBeginParameters(Vector3 velocity, float pursuitSpeed, float lerpWindow, float threshold)
    {
        (beginVelocity, speed, velocityLerpWindow, spawnThreshold) = (velocity, pursuitSpeed, lerpWindow, threshold);
        (rBody.Velocity, startTime) = (velocity, Time.Now);
    }

    /// <summary>
    /// Must be called repeatedly with the player's present position, since the body doesn't steer
    /// itself. The velocity blends from the first one to the pursuit: with a window of 2 seconds,
    /// after 1 second it is half of each.
    /// </summary>
    public void FollowingProcess(Vector3 target)
    {
        if (IsComplete) return;
        var way = target - Transform.Position;
        if (way.Length() <= spawnThreshold) SetComplete(Transform.Position);
        else rBody.Velocity = Maths.Lerp(beginVelocity, Maths.Normalise(way) * speed, (Time.Now - startTime) / velocityLerpWindow);
    }
}
