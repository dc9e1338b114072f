namespace Ostrel.Zelkor.Mission;

/// <summary>Harm to the driver: shots that pass the car's body, and crashes that throw him out.</summary>
public sealed partial class CarPlayerActor
{
    /// <summary>Metres a second against a wall.</summary>
    private const float
        FullSpeed = 42, // at which the car loses all its health
        EndOfRide = 32; // at which the driver is thrown out

    /// <summary>
    /// Metres a second at which two things come together. In slower touches the driver stays in his seat, however hard the two are pushed apart.
    /// </summary>
    private const float LeastThrow = 10;

    /// <summary>Vehicles below this share of the weight of the player's own do not throw him off.</summary>
    private const float Light = 0.2f;

    private const float SteepestGround = 0.5f, Bruises = 1.5f, LeastBruises = 25;

    private const float
        BeltsHold = 15, // metres a second: a driver is not hurt if the crash takes no more speed than this
        Survives = 0.1f; // the share of his health that no crash takes

    /// <summary>Seconds within which several blows count as one crash.</summary>
    private const float OneCrash = 0.2f;

    private float hitWallAt = float.NegativeInfinity, wallBlow, joltedAt = float.NegativeInfinity;

    /// <summary>The chance that a shot through the seat hits the driver, for vehicles that leave it to chance.</summary>
    internal float damageProbability = 0.5f;

    /// <summary>Shots through the driver hit him and not the car. On a bicycle both are hit.</summary>
    public override void Hit(HitParams hitParams)
    {
        if (!IsContainsParentId(hitParams.OwnerId) || playerManager.Immortal()) return;
        if (GetVehiclePrototype() == VehiclePrototype.Bicycle)
        {
            if (IsHitByChance()) HitDriver(hitParams, Seat.GetDamageCheckSitPosition()?.Position ?? hitParams.HitPos);
        }
        else if (hitParams.DamageType is not (DamageType.Simple or DamageType.Collision) && Seat.GetDamageCheckSitPosition() is { } place
            && ShotUtils.CheckBodyAtPositionHitted(hitParams.HitPos, hitParams.HitDir, place, Seat.GetDamageCheckCylinderRadius(),
                Seat.GetDamageCheckCylinderHeight(), out var hitPosition)
            && IsHitByChance())
        {
            HitDriver(hitParams, hitPosition);
            return;
        }
        base.Hit(hitParams);
    }

    public override void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (!IsContainsParentId(ownerID) || collision.Points.Length == 0) return;
        var isTrifle = IsTrifle(otherID, collision);
        // Loose things at the kerb do not turn a car.
        if (isTrifle) VehicleBody.AngularVelocity = default;
        var speed = isTrifle ? 0 : ClosingSpeed(collision);
        var isThrown = speed > LeastThrow && !IsLight(otherID) && VehicleUtils.NeedDropToRagdoll(collision, vehicleInfo!, vehiclePresenterInstance!);
        base.CollisionEnter(ownerID, otherID, collision);
        if (isStopped || !HasVehicle) return;
        if (speed > EndOfRide && IsWall(collision) && !IsTwoWheeler && !isPlayerDead)
        {
            EndRide(speed);
            return;
        }
        if (!isThrown)
        {
            if (!IsTwoWheeler && !isPlayerDead) Jolt(collision, speed);
            return;
        }
        // The driver, dead or alive, flies on with the speed that the car had.
        var (velocity, isBruised) = (VehicleBody.VelocityBefore, IsTwoWheeler && !isPlayerDead);
        PutDownBody();
        GiveBack();
        ragdollPlayerActor.Play(defaultActor, velocity);
        if (isBruised) Bruise((speed - LeastThrow) * Bruises, collision.Point.Point, -Maths.Normalise(collision.Velocity));
    }

    private bool IsTrifle(int otherID, Contact collision) => pdoManager.IsContainsParentId(otherID) || VehicleUtils.IsCalmPerson(collision);

    /// <summary>
    /// Whether the vehicle is too light to throw the player off. A parked bicycle does not move until it is hit, so without this check it would stop
    /// the player like a wall.
    /// </summary>
    private bool IsLight(int otherID) => trafficManager.GetVehicleInfo(otherID) is { } other && other.Mass < VehicleBody.Mass * Light;

    /// <summary>
    /// Passers-by, and things such as bins and lamp posts, do no damage to the car. A wall does more damage at a higher speed, but always leaves a
    /// little health, so that the driver can get out of the burning car.
    /// </summary>
    protected override float GetBlow(int otherID, Contact collision, float speed)
    {
        if (IsTrifle(otherID, collision)) return 0;
        if (!IsWall(collision)) return base.GetBlow(otherID, collision, speed);
        var share = speed / FullSpeed;
        var blow = MathF.Max(base.GetBlow(otherID, collision, speed), MathF.Min(vehicleMaxHP * share * share, vehicleHP * MostOfIt));
        // A house or a tunnel is built of many blocks. Only the hardest blow of one crash counts.
        if (Time.Now - hitWallAt >= OneCrash) (hitWallAt, wallBlow) = (Time.Now, 0);
        var counted = wallBlow;
        wallBlow = MathF.Max(blow, counted);
        return MathF.Max(0, blow - counted);
    }

    /// <summary>Whether the car has hit something that never gives way, and not the ground.</summary>
    private static bool IsWall(Contact collision) => collision.OtherBody is null && MathF.Abs(collision.Point.Normal.Y) < SteepestGround;

    /// <summary>Throws the driver out by the door and hurts him.</summary>
    private void EndRide(float speed)
    {
        var (beside, ahead) = (Seat.GetOpenPosition().Position, vehicleTransform.Forward);
        PutDownBody();
        Body.Position = beside + Vector3.UnitY * 0.3f;
        GiveBack();
        ragdollPlayerActor.Play(defaultActor, ahead * 2 + Vector3.UnitY * 3);
        Bruise((speed - EndOfRide) * Bruises + LeastBruises, beside, ahead);
    }

    /// <summary>Hurts the driver in a fast head-on crash.</summary>
    private void Jolt(Contact collision, float speed)
    {
        if (collision.OtherBody is { } other) speed *= other.Mass / (other.Mass + VehicleBody.Mass);
        else if (!IsWall(collision)) return;
        if (speed < BeltsHold || Time.Now - joltedAt < OneCrash) return;
        joltedAt = Time.Now;
        Bruise((speed - BeltsHold) * Bruises, collision.Point.Point, vehicleTransform.Forward);
    }

    private void Bruise(float damage, Vector3 at, Vector3 way)
    {
        cameraManager.StartCameraEffect(CameraEffect.Hit);
        damage = MathF.Min(damage, playerManager.GetPlayerHP() - playerManager.GetPlayerMaxHP() * Survives);
        if (damage <= 0) return;
        playerManager.Hit(new HitParams { OwnerId = playerManager.GetPlayerID(), OtherId = -1, Damage = damage,
            DamageType = DamageType.Simple, HitPos = at, HitDir = way });
    }

    public override void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode)
    {
        Hit(new HitParams { OwnerId = id, OtherId = initiatorID, Damage = damage, DamageType = damageType,
            HitPos = vehicleTransform.Position, HitDir = explosionDirection });
        if (HasVehicle) VehicleBody.AddForceAt(explosionDirection * force * vehicleInfo.ExplosionForceMultiplier, closestPoint, applyForceMode);
    }

    private bool IsHitByChance() => !vehicleInfo!.DamagePlayerByProbability || World.Random.Range(0f, 1f) <= damageProbability;

    private void HitDriver(HitParams hit, Vector3 at) => playerManager.Hit(new HitParams
    {
        OwnerId = playerManager.GetPlayerID(),
        OtherId = hit.OtherId,
        Damage = hit.Damage,
        DamageType = hit.DamageType,
        HitPos = at,
        HitDir = hit.HitDir,
    });
}
