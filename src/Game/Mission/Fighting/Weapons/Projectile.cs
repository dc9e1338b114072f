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

    /// <summary>Whether a projectile that flies off in this direction takes its owner's speed along.</summary>
    internal static bool IsAlong(Vector3 way, Vector3 ownerSpeed) =>
        Vector3.Dot(Maths.Normalise(way), Maths.Normalise(ownerSpeed)) >= DotResultForAddOwnerVelocity;

    private protected void Start(Vector3 velocity, Vector3 ownerSpeed) =>
        ControlledRigidbody.AddForce(IsAlong(velocity, ownerSpeed) ? velocity + ownerSpeed : velocity, ForceMode.VelocityChange);
}

/// <summary>A projectile that is thrown in an arc.</summary>
public sealed class Grenade : Projectile
{
    internal float upForce = 3, forwardForce = 10;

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

    public override void Launch(IProjectileCollisionReceiver newReceiver, int ownerId, float impactDamage,
        DamageType damageType, Vector3 ownerSpeed, float autoDestroyTime)
    {
        base.Launch(newReceiver, ownerId, impactDamage, damageType, ownerSpeed, autoDestroyTime);
        ControlledRigidbody.HasGravity = false;
        Start(Transform.Forward * speed, ownerSpeed);
    }
}
