namespace Ostrel.Zelkor.Mission;

/// <summary>Decides what a projectile does where it lands. Whoever launches projectiles also steps them.</summary>
public interface IProjectileCollisionReceiver
{
    void OnProjectileCollisionEnter(ProjectileCollisionEnterResult result);
}

/// <param name="ShootedHittableID">What it met, or −1 for nobody and for the end of its time.</param>
public readonly record struct ProjectileCollisionEnterResult(Projectile projectile, int ShootedHittableID, Vector3 HitPosition, Vector3 ShootDirection);

/// <summary>Something that flies, and tells once where it landed. It comes out of a pool and goes back to it.</summary>
public class Projectile : Behaviour, IContactListener, ITriggerListener
{
    /// <summary>The owner's own speed counts when it goes about the same way.</summary>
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

    /// <param name="autoDestroyTime">Its time in seconds; without one the projectile's own.</param>
    public virtual void Launch(IProjectileCollisionReceiver newReceiver, int ownerId, float impactDamage, DamageType damageType, Vector3 ownerSpeed, float autoDestroyTime)
    {
        ControlledRigidbody.Velocity = ControlledRigidbody.AngularVelocity = Vector3.Zero;
        (startTime, receiver, OwnerID, ImpactDamage, DamageType, customAutoDestroyDelay) = (Time.Now, newReceiver, ownerId, impactDamage, damageType, autoDestroyTime);
    }

    public void Place(Vector3 position, Quaternion rotation) => Transform.Place(position, rotation);

    /// <summary>Every physics step.</summary>
    public virtual void ProceedOnFixedUpdate()
    {
        if (Time.Now - startTime < (customAutoDestroyDelay > 0 ? customAutoDestroyDelay : autoDestroyDelay)) return;
        customAutoDestroyDelay = -1;
        ForceOnCollisionEnter(-1, Transform.Position, Transform.Forward);
    }

    /// <summary>It lands right now.</summary>
    public void ForceOnCollisionEnter(int id, Vector3 hitPosition, Vector3 hitDirection) =>
        receiver?.OnProjectileCollisionEnter(new(this, id, hitPosition, hitDirection));

    void IContactListener.OnContactEnter(Contact contact) => Land(contact, contact.Point.Point, -contact.Point.Normal);
    void ITriggerListener.OnTriggerEnter(Contact contact) => Land(contact, Transform.Position, Transform.Forward);

    private protected void Start(Vector3 velocity, Vector3 ownerSpeed)
    {
        var isAlong = Vector3.Dot(Maths.Normalise(velocity), Maths.Normalise(ownerSpeed)) >= DotResultForAddOwnerVelocity;
        ControlledRigidbody.AddForce(isAlong ? velocity + ownerSpeed : velocity, ForceMode.VelocityChange);
    }

    private void Land(in Contact contact, Vector3 position, Vector3 direction)
    {
        if (!notExplodeIfCollideProjectile || contact.OtherRoot.Get<Projectile>() is null) ForceOnCollisionEnter(contact.OtherRoot.IdOf(), position, direction);
    }
}

/// <summary>Thrown in an arc.</summary>
public sealed class Grenade : Projectile
{
    internal float upForce = 3, forwardForce = 10;

    public override void Launch(IProjectileCollisionReceiver newReceiver, int ownerId, float impactDamage, DamageType damageType, Vector3 ownerSpeed, float autoDestroyTime)
    {
        base.Launch(newReceiver, ownerId, impactDamage, damageType, ownerSpeed, autoDestroyTime);
        Start(Transform.Forward * forwardForce + Vector3.UnitY * upForce, ownerSpeed);
    }
}

/// <summary>Flies straight on.</summary>
public sealed class Rocket : Projectile
{
    internal float speed = 30;

    public float GetSpeed() => speed;

    public override void Launch(IProjectileCollisionReceiver newReceiver, int ownerId, float impactDamage, DamageType damageType, Vector3 ownerSpeed, float autoDestroyTime)
    {
        base.Launch(newReceiver, ownerId, impactDamage, damageType, ownerSpeed, autoDestroyTime);
        ControlledRigidbody.HasGravity = false;
        Start(Transform.Forward * speed, ownerSpeed);
    }
}
