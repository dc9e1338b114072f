namespace Ostrel.Zelkor.Mission;

/// <summary>Decides what a projectile does where it lands. Its launcher also steps it.</summary>
public interface IProjectileCollisionReceiver
{
    void OnProjectileCollisionEnter(ProjectileCollisionEnterResult result);
}

/// <param name="ShootedHittableID">The id of what it met; −1 if that has no id, or if its time was over.</param>
public readonly record struct ProjectileCollisionEnterResult(Projectile projectile, int ShootedHittableID, Vector3 HitPosition, Vector3 ShootDirection);

/// <summary>Something that flies, and tells once where it landed. It comes out of a pool and goes back to it.</summary>
public class Projectile : Behaviour, IContactListener
{
    /// <summary>The owner's speed is added only if the cosine of the angle between the shot and his direction is at least this.</summary>
    private const float DotResultForAddOwnerVelocity = 0.3f;

    internal float autoDestroyDelay = 15, voidZoneRadius;
    internal ExplosionType type = ExplosionType.Grenade;
    internal string voidZoneType = "";
    internal bool notExplodeIfCollideProjectile;

    private IProjectileCollisionReceiver? receiver;
    private float startTime, customAutoDestroyDelay = -1;

    public int OwnerID { get; private set; }
    public float ImpactDamage { get; private set; }
    public DamageType DamageType { get; private set; }
    public ExplosionType ExplosionType => type;
    public Collider ColliderMain => field ??= Need<Collider>();
    public string VoidZoneType => voidZoneType;
    public float VoidZoneRadius => voidZoneRadius;

    private protected Body ControlledRigidbody => field ??= Need<Body>();

    /// <param name="autoDestroyTime">Seconds until it lands by itself; 0 or less for the projectile's own.</param>
    public virtual void Launch(IProjectileCollisionReceiver newReceiver, int ownerId, float impactDamage,
        DamageType damageType, Vector3 ownerSpeed, float autoDestroyTime)
    {
        ControlledRigidbody.Velocity = ControlledRigidbody.AngularVelocity = Vector3.Zero;
        (startTime, receiver, OwnerID, ImpactDamage, DamageType, customAutoDestroyDelay) = (Time.Now,
            newReceiver, ownerId, impactDamage, damageType, autoDestroyTime);
    }

    /// <summary>Call it in every physics step.</summary>
    public virtual void ProceedOnFixedUpdate()
    {
        if (Time.Now - startTime < (customAutoDestroyDelay > 0 ? customAutoDestroyDelay : autoDestroyDelay)) return;
        customAutoDestroyDelay = -1;
        ForceOnCollisionEnter(-1, Transform.Position, Transform.Forward);
    }

    /// <summary>Makes it land right now.</summary>
    public void ForceOnCollisionEnter(int id, Vector3 hitPosition, Vector3 hitDirection) =>
        receiver?.OnProjectileCollisionEnter(new(this, id, hitPosition, hitDirection));

    /// <summary>Only solid things stop the projectile. The sensors of cars and people, which reach far ahead of them, do not.</summary>
    void IContactListener.OnContactEnter(Contact contact)
    {
        if (!notExplodeIfCollideProjectile || contact.OtherRoot.Get<Projectile>() is null)
            ForceOnCollisionEnter(contact.OtherRoot.IdOf(), contact.Point.Point, -contact.Point.Normal);
    }

    /// <summary>Turns the projectile so that it meets the target, or comes as near as it can.</summary>
    /// <param name="targetSpeed">The target moves on while the projectile flies.</param>
    /// <returns>The part of its owner's speed that it takes along: all or nothing.</returns>
    public virtual Vector3 Aim(Vector3 target, Vector3 targetSpeed, Vector3 ownerSpeed)
    {
        Transform.Rotation = Maths.LookRotation(target - Transform.Position);
        return ownerSpeed;
    }

    private protected Vector3 Aim(Vector3 target, Vector3 targetSpeed, Vector3 ownerSpeed, float speed, Vector3 lift, Vector3 gravity)
    {
        var (way, drift) = (target - Transform.Position, lift - targetSpeed);
        var push = FindPush(way, speed, drift + ownerSpeed, gravity);
        if (!IsAlong(push + lift, ownerSpeed)) (push, ownerSpeed) = (FindPush(way, speed, drift, gravity), Vector3.Zero);
        Transform.Rotation = Maths.LookRotation(push);
        return ownerSpeed;
    }

    private protected void Start(Vector3 velocity, Vector3 ownerSpeed) =>
        ControlledRigidbody.AddForce(IsAlong(velocity, ownerSpeed) ? velocity + ownerSpeed : velocity, ForceMode.VelocityChange);

    private static bool IsAlong(Vector3 velocity, Vector3 ownerSpeed) =>
        Vector3.Dot(Maths.Normalise(velocity), Maths.Normalise(ownerSpeed)) >= DotResultForAddOwnerVelocity;

    /// <summary>
    /// The velocity that reaches the target soonest. It is found by trying flight times. If the target is too far away, it is the velocity
    /// that gets nearest.
    /// </summary>
    /// <param name="drift">The velocity that the projectile has anyway, relative to the target.</param>
    private static Vector3 FindPush(Vector3 way, float speed, Vector3 drift, Vector3 gravity)
    {
        const float shortest = 0.01f, longest = 20, growth = 1.05f;
        var (best, before) = (Needed(shortest), shortest);
        for (var time = shortest; time < longest; (before, time) = (time, time * growth))
        {
            var push = Needed(time);
            if (push.Length() < best.Length()) best = push;
            if (push.Length() > speed) continue;
            for (var i = 0; i < 12; i++)
            {
                var middle = (before + time) / 2;
                if (Needed(middle).Length() > speed) before = middle;
                else time = middle;
            }
            return Needed(time);
        }
        return best;

        // Half a step more, because a physics step moves things with the speed that they have at its end.
        Vector3 Needed(float time) => way / time - drift - gravity * ((time + Clock.Step) / 2);
    }
}

/// <summary>A projectile that is thrown in an arc.</summary>
public sealed class Grenade : Projectile
{
    internal float upForce = 3, forwardForce = 10;

    public override Vector3 Aim(Vector3 target, Vector3 targetSpeed, Vector3 ownerSpeed) =>
        Aim(target, targetSpeed, ownerSpeed, forwardForce, Vector3.UnitY * upForce, Physics.Gravity);

    public override void Launch(IProjectileCollisionReceiver newReceiver, int ownerId, float impactDamage,
        DamageType damageType, Vector3 ownerSpeed, float autoDestroyTime)
    {
        base.Launch(newReceiver, ownerId, impactDamage, damageType, ownerSpeed, autoDestroyTime);
        Start(Transform.Forward * forwardForce + Vector3.UnitY * upForce, ownerSpeed);
    }
}

/// <summary>A projectile that flies straight on.</summary>
public sealed class Rocket : Projectile
{
    internal float speed = 30;

    public float GetSpeed() => speed;
    public override Vector3 Aim(Vector3 target, Vector3 targetSpeed, Vector3 ownerSpeed) =>
        Aim(target, targetSpeed, ownerSpeed, speed, Vector3.Zero, Vector3.Zero);

    public override void Launch(IProjectileCollisionReceiver newReceiver, int ownerId, float impactDamage,
        DamageType damageType, Vector3 ownerSpeed, float autoDestroyTime)
    {
        base.Launch(newReceiver, ownerId, impactDamage, damageType, ownerSpeed, autoDestroyTime);
        ControlledRigidbody.HasGravity = false;
        Start(Transform.Forward * speed, ownerSpeed);
    }
}
