namespace Ostrel.Zelkor.Mission;

/// <summary>What shots, crashes and water do to the vehicle and its driver.</summary>
public abstract partial class DriverPlayerActor
{
    protected const float IKWeightSmoothTime = 0.25f;

    private const float MinSpeedForLightCrashSound = 3, MinSpeedForHardCrashSound = 10, CollideTimeThreshold = 1;
    private const float LoudestCrash = 16;
    private const float MinSpeedForCollisionDestruction = 2, CollisionCooldown = 2;

    /// <summary>Seconds in which the same thing strikes the vehicle in a single crash.</summary>
    private const float OneCrash = 0.25f;

    /// <summary>Seconds for which a wreck can hold a body at most. Then the wreck disappears with all that is in it.</summary>
    private const float LongestInWreck = 4;

    /// <summary>Health that a player without breath loses each second.</summary>
    internal float underWaterDPS = 5;

    [Inject] protected IWaterManager waterManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IDontDieManager dontDieManager = null!;

    private readonly SimpleDirectedVFXParameters hitVFXParams = new(VisualEffectType.HitSparks);
    private readonly SimpleDirectedVFXParameters directedSparksVFXParams = new(VisualEffectType.DirectedSparks);

    /// <summary>When the vehicle last struck sparks from somebody.</summary>
    private readonly Dictionary<int, float> collisionFilter = [];

    /// <summary>What has struck the vehicle lately, when, and how fast.</summary>
    private readonly Dictionary<int, (float Time, float Speed)> struck = [];

    /// <summary>The vehicle's health, raised by the player's skill. The vehicle's record stores the same share of its own maximum.</summary>
    protected float vehicleHP, vehicleMaxHP;

    protected bool isPlayerDead, isDestroyed, playerInWater, vehicleMotorInWater;
    private float deadTime, lastCollisionTime = float.NegativeInfinity;

    /// <summary>When something last struck sparks from the vehicle.</summary>
    public float LastCrash { get; private set; } = float.NegativeInfinity;

    /// <summary>Health lost for each metre a second of a crash.</summary>
    protected virtual float DamagePerSpeed => 5;

    /// <summary>Whether the body lies beside the wreck at once, and does not stay inside for a while.</summary>
    protected virtual bool FallsOutOfWreck => false;

    /// <summary>The engine stops when this point is under water.</summary>
    protected virtual Vector3 MotorPosition => vehiclePresenterInstance!.GetDamageParticlePoint().Position;

    /// <summary>Whether motor and radio go on while that point is under water.</summary>
    protected virtual bool IsWaterproof => vehicleInfo!.DriveUnderWater;

    private bool IsDrowned => vehicleMotorInWater && !IsWaterproof;

    /// <summary>Call it once a frame. False if nobody drives any more.</summary>
    protected bool ProcessInside()
    {
        base.ProcessUpdate();
        if (isPlayerDead && FallOut()) return false;
        ProcessWater();
        return HasVehicle && !isPlayerDead;
    }

    public override void Hit(HitParams hitParams)
    {
        if (!IsContainsParentId(hitParams.OwnerId) || vehicleHP <= 0) return;
        EmitHitParticle(hitParams);
        DamageVehicle(hitParams.Damage);
    }

    /// <summary>A blast harms the vehicle. Not every kind is pushed by it: a boat would turn over.</summary>
    public virtual void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode) => Hit(new HitParams
    {
        OwnerId = id, OtherId = initiatorID, Damage = damage, DamageType = damageType, HitPos = closestPoint, HitDir = explosionDirection,
    });

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint) => Hit(new HitParams
    {
        OwnerId = targetID,
        OtherId = zoneOwnerID,
        Damage = damage,
        DamageType = damageType,
        HitPos = closestPoint,
        HitDir = Vector3.UnitY,
    });

    /// <summary>Throws the vehicle up, for kinds that react to jump pads.</summary>
    public void ApplyJumperForce(int id, Vector3 force)
    {
        if (HasVehicle) VehicleBody.AddForce(force, ForceMode.VelocityChange);
    }

    public virtual void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (!IsContainsParentId(ownerID) || collision.Points.Length == 0) return;
        // A shell that lands on the vehicle is a hit and not a crash, however fast it is.
        if (collision.OtherRoot.Get<Projectile>() is not null) return;
        HandleCollideEffects(otherID, collision);
        if (Time.Now - lastCollisionTime > CollisionCooldown && VehicleUtils.HasRolled(VehicleBody) && trafficManager.IsIDPoliceman(otherID))
        {
            lastCollisionTime = Time.Now;
            policeManager.PlayerCreateCriminal(Criminal.KnockCarOnCar, otherID, Body.Position);
        }
        if (ClosingSpeed(collision) is > MinSpeedForCollisionDestruction and var speed && Unpaid(otherID, speed) is > 0 and var rest)
            DamageVehicle(rest * DamagePerSpeed);
    }

    /// <summary>
    /// The part of a crash that has not cost anything yet. Whoever is run over falls on the vehicle limb by limb, and a car
    /// that is knocked off its lane gets another body, which touches the vehicle anew.
    /// </summary>
    private float Unpaid(int id, float speed)
    {
        if (id < 0) return speed;
        var (time, paid) = struck.TryGetValue(id, out var last) && Time.Now - last.Time < OneCrash ? last : (Time.Now, 0);
        struck[id] = (time, MathF.Max(speed, paid));
        return speed - paid;
    }

    public override void RepairVehicle(float amount)
    {
        if (!HasVehicle) return;
        SetHealth(Maths.Clamp(vehicleHP + amount, 0, vehicleMaxHP));
        TellQuestOfHealth();
    }

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode) { }

    public override void PlayerDie()
    {
        (isPlayerDead, deadTime) = (true, 0);
        if (HasVehicle) Seat.Open(withAnimation: true);
        SeatControl?.StopIkControl(0);
        playerManager.GetCurrentPlayerPresenter().GetAnimator().Fire(VehicleUtils.PlayerDieHash);
    }

    /// <summary>Takes health from the vehicle. Before the last blow, the player is offered a repair.</summary>
    protected void DamageVehicle(float damage)
    {
        if (!HasVehicle || isStopped || vehicleInfo.Invulnerable || dontDieManager.IsGodMode()) return;
        var id = vehicleStatus.VehicleID;
        // The player may sit in another vehicle when he answers.
        if (vehicleHP <= damage && dontDieManager.TrySavePlayer(() =>
        {
            if (IsContainsParentId(id)) TakeHealth(damage);
        }, isVehicle: true)) return;
        TakeHealth(damage);
    }

    private void TakeHealth(float damage)
    {
        if (playerManager.Immortal()) return;
        SetHealth(vehicleHP - damage);
        TellQuestOfHealth();
        if (vehicleHP <= 0 && !vehicleStatus!.IsDead) DestroyVehicle();
    }

    protected void TellQuestOfHealth() =>
        questManager.GetActionReceiver()
        .VehicleChangeHPAction(vehicleStatus!.VehicleID, vehicleStatus.VehicleID, vehicleStatus.CurrentHealth, vehicleStatus.MaxHealth());

    protected void ReportHealth() => playerManager.PlayersVehicleHPChange(GetVehicleHP(), GetVehicleMaxHP(), true);

    protected void EmitHitParticle(in HitParams hit)
    {
        if (hit.DamageType != DamageType.Bullet) return;
        hitVFXParams.Set(hit.HitPos, -hit.HitDir);
        vfxManager.PlayEffect(hitVFXParams);
    }

    /// <summary>The speed at which two things came together, by the mean direction of all points at which they touch.</summary>
    protected static float ClosingSpeed(Contact collision)
    {
        var normal = Vector3.Zero;
        foreach (var point in collision.Points) normal += point.Normal;
        return Vector3.Dot(collision.Velocity, Maths.Normalise(normal));
    }

    /// <summary>Called right before the vehicle turns into a wreck.</summary>
    protected virtual void OnDestroyed() { }

    private void SetHealth(float value)
    {
        vehicleHP = value;
        vehicleStatus!.CurrentHealth = vehicleMaxHP > 0 ? vehicleHP / vehicleMaxHP * vehicleStatus.MaxHealth() : 0;
        ReportHealth();
        ShowDamage();
    }

    private void DestroyVehicle()
    {
        var beside = Seat.GetOpenPosition().Position;
        PutDownBody();
        OnDestroyed();
        radioManager.SetActiveRadio(false, RadioType.Radio);
        isDestroyed = true;
        vehicleTransform = destroyedVehiclesManager.DestroyVehicle(PutAway());
        cameraManager.SetFollowTarget(vehicleTransform, false);
        if (FallsOutOfWreck)
        {
            Body.Position = beside;
            Stop();
            ragdollPlayerActor.Play();
        }
        else CarryBody(vehicleTransform.Object);
        playerManager.CallDie();
    }

    /// <summary>A dead driver stays in his seat for a moment and then falls out. True when he has.</summary>
    private bool FallOut()
    {
        deadTime += Time.Delta;
        var delay = vehicleInfo!.RagdollDelayAfterDeathInVehicle;
        if (isDestroyed) delay = delay <= 0 ? LongestInWreck : MathF.Min(delay, LongestInWreck);
        if (delay <= 0 || deadTime <= delay) return false;
        PutDownBody();
        GiveBack();
        ragdollPlayerActor.Play();
        return true;
    }

    private void HandleCollideEffects(int otherID, Contact collision)
    {
        if (Time.Now - LastCrash > CollideTimeThreshold)
        {
            collisionFilter.Clear();
            struck.Clear();
        }
        if (collisionFilter.TryGetValue(otherID, out var last) && Time.Now - last < CollideTimeThreshold) return;
        var speed = collision.ClosingSpeed;
        if (speed < MinSpeedForLightCrashSound) return;
        var (point, normal, velocity) = (collision.Point.Point, collision.Point.Normal, collision.Velocity);
        directedSparksVFXParams.Set(point, Maths.Normalise(velocity - normal * Vector3.Dot(velocity, normal)) + velocity);
        vfxManager.PlayEffect(directedSparksVFXParams);
        var crash = soundManager.Play(speed < MinSpeedForHardCrashSound ? "Hit/Car/Light" : "Hit/Car/Hard", point, 0);
        soundManager.SetVolume(crash, Maths.Clamp(speed / LoudestCrash, 0.25f, 1));
        collisionFilter[otherID] = LastCrash = Time.Now;
    }

    private void ProcessWater()
    {
        playerPresenter!.GetBodyPartPosRot(HumanBone.Head, out var head, out _);
        playerInWater = waterManager.IsInWater(head);
        var view = playerInWater ? CameraModeInWater : CameraMode;
        // While the game is paused for a scene, the scene has its own view.
        if (Time.Scale > 0 && cameraManager.GetCurrentMode().GetName() != view) cameraManager.SetMode(view, vehicleInfo!.GetName());
        if (playerInWater && !isPlayerDead) Breathe();
        if (!HasVehicle) return;
        vehicleMotorInWater = waterManager.IsInWater(MotorPosition);
        if (IsDrowned) radioManager.SetActiveRadio(false, RadioType.Radio);
    }

    private void Breathe()
    {
        if (playerManager.IsEnoughBreathForAction(BreathActionType.Underwater)) playerManager.ConfirmBreathAction(BreathActionType.Underwater);
        else playerManager.Hit(new HitParams { OwnerId = playerManager.GetPlayerID(), OtherId = -1,
            Damage = underWaterDPS * Time.Delta, DamageType = DamageType.Water });
    }
}
