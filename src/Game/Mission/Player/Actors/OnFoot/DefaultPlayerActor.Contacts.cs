namespace Ostrel.Zelkor.Mission;

/// <summary>What hits the body, what it runs into, and what stands within reach.</summary>
public sealed partial class DefaultPlayerActor
{
    private const float MinVelocityToHardLanding = -20;
    private const int HitInMeleeFightProbability = 50, HitInRangeFightProbability = 20;
    private const float DotResultForIgnoreCollision = 0.9f;

    /// <summary>How far a blow throws the view, in degrees.</summary>
    private const float
        LightestThrow = 0.6f,
        ThrowPerDamage = 0.08f,
        HardestThrow = 2.5f,
        Nod = 0.4f; // the share of it that goes up and down

    private const float RotationLimitAngleX = 35, RotationLimitAngleZ = 35;

    /// <summary>Seconds by which the key may come too early, before he has reached a car or it has reached him.</summary>
    private const float EarlyPress = 0.8f;

    /// <summary>Seconds for which the key counts that he presses before he is on his feet.</summary>
    private const float GetsUp = 4;

    /// <summary>Seconds for which whoever is still getting out of a vehicle wants to get into the next one.</summary>
    private const float ChangesOver = 1.5f;

    /// <summary>Seconds in which a second press means no more than the first.</summary>
    private const float Twice = 0.4f;

    private static readonly ForceCheckParametrs ForceCheck = new() { BigMassForceMultipler = 3, MinVelocityMagForBigMassMultipler = 2 };

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IVehicleEntrance vehicleEntrance = null!;

    private List<HitAnimationInfo> hitAnimationDataBase = null!;
    private float interactsUntil, lastPress = float.NegativeInfinity;

    /// <summary>
    /// Seconds in which the key only means his parachute as it comes down. Among enemies it takes him longer to see that he has landed.
    /// </summary>
    private const float Lands = 2, LandsInBattle = 6;

    private float landed = float.NegativeInfinity;

    /// <summary>Seconds after landing in which the key still means his parachute, also beside a car.</summary>
    private const float Folds = 0.7f;

    private float foldsUntil;

    /// <summary>The vehicle that he was getting out of when he pressed the key: it is not the one that he means.</summary>
    private int leaves = -1;

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        if (World.Random.Range(0, 100) <= (hasRangeWeapon ? HitInRangeFightProbability : HitInMeleeFightProbability))
            Stagger();
        if (damage > 0) ThrowView(damage, hitDir == default ? playerPresenter!.GetTransform().Position + Vector3.UnitY - hitPos : hitDir);
        base.PlayerHit(damage, damageType, hitPos, hitDir);
    }

    /// <summary>The way the blow goes, so that one feels where it came from. The head always goes down a little.</summary>
    private void ThrowView(float damage, Vector3 blow)
    {
        var way = cameraManager.GetGameCameraTransform().DirectionToLocal(Maths.Normalise(blow));
        cameraManager.Kick(new Vector2(Nod - way.Z, way.X) * MathF.Min(LightestThrow + damage * ThrowPerDamage, HardestThrow));
    }

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (damageType == DamageType.Acid) return;
        ThrowToRagdoll();
        ragdollPlayerActor.PlayerExplode(explosionDirection, damageType, force, applyForceMode);
    }

    public override void PlayerDie() => ThrowToRagdoll();

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision)
    {
        var point = collision.Point;
        if (point.Normal.Y >= DotResultForIgnoreCollision) return;
        if (!ModelUtils.IsEnoughForceForRagdoll(collision, playerPresenter!.GetTransform().Forward, ForceCheck, out var relativeSpeed)) return;
        // Somebody who flees past him only makes him stumble.
        if (pedestrianManager.IsContainsParentId(otherID))
        {
            Stagger();
            return;
        }
        playerManager.Hit(new HitParams
        {
            OwnerId = ownerID,
            OtherId = otherID,
            Damage = relativeSpeed,
            DamageType = DamageType.Collision,
            HitPos = point.Point,
            HitDir = Maths.Normalise(collision.Velocity),
        });
        // A running man hurts, but does not knock down.
        if (!npcManager.IsContainsParentId(otherID)) ThrowToRagdoll();
    }

    public override void OnPlayerTriggerEnter(Collider col, CollisionSensorType sensorType)
    {
        if (sensorType == CollisionSensorType.Main && col.Object.Get<ISourceWithID>() is { } source) fightController.SourceInFrontPlayer(source);
    }

    public override void OnPlayerTriggerExit(Collider col, CollisionSensorType sensorType)
    {
        if (sensorType == CollisionSensorType.Main && col.Object.Get<ISourceWithID>() is { } source) fightController.SourceOutFrontPlayer(source);
    }

    private void Stagger()
    {
        var animator = playerPresenter!.GetAnimator();
        if (animator.Controller is OverrideController clips && hitAnimationDataBase.Count > 0)
            clips[PlayerAnimationsContainer.SimpleMeleeHitAnimationStateName] = World.Random.Pick(hitAnimationDataBase).HitAnim;
        animator.Fire(PlayerAnimationsContainer.MeleeHitHash);
    }

    private void ThrowToRagdoll()
    {
        if (isStopped) return;
        ikController.SetIKWeight(0);
        Stop();
        playerPresenter!.GetRigidbody()!.Velocity = default;
        ragdollPlayerActor.Play();
    }

    private void OnLanding(float verticalSpeed)
    {
        if (verticalSpeed >= (addFallDefence + 1) * MinVelocityToHardLanding) return;
        playerManager.Hit(new HitParams
        {
            OwnerId = playerManager.GetPlayerID(),
            OtherId = -1,
            Damage = -2 * verticalSpeed,
            DamageType = DamageType.Simple,
            HitPos = playerManager.GetPlayerPosition(),
            HitDir = -Vector3.UnitY,
        });
        ThrowToRagdoll();
    }

    private void ShowInteractButton(bool isGrounded, bool isAiming)
    {
        var isNearVehicle = vehicleEntrance.TryFindVehicle(out _);
        var isVisible = isNearVehicle || !isAiming && isGrounded && CanEquipSkateboard();
        if (isVisible) defaultUIController.ChangeInteractButtonType(isNearVehicle ? InteractButtonType.Car : InteractButtonType.SkateBoard);
        defaultUIController.ToggleInteractButton(isVisible);
    }

    /// <summary>He owns one, and the ground is not too steep. Uphill there is no limit.</summary>
    private bool CanEquipSkateboard()
    {
        if (!isCanSkating || !movementController.OnGround() || Time.Now - landed < Lands || Time.Now - landed < LandsInBattle && fightController.IsBattle()) return false;
        var (normal, transform) = (movementController.GetNormal(), playerManager.GetCurrentPlayerPresenter().GetTransform());
        return Maths.SignedAngle(normal, Vector3.UnitY, transform.Right) <= RotationLimitAngleX
            && MathF.Abs(Maths.SignedAngle(normal, Vector3.UnitY, transform.Forward)) <= RotationLimitAngleZ;
    }

    private void InteractInput(float value)
    {
        if (value >= 1 && !isStopped && Time.Now >= foldsUntil && !Interact()) (interactsUntil, leaves) = (Time.Now + EarlyPress, -1);
    }

    /// <summary>After lying, falling, landing or getting out he gets in as soon as he can.</summary>
    private void EarlyInteractInput(float value)
    {
        if (value < 1 || !isStopped) return;
        var isTwice = Time.Now - lastPress < Twice;
        lastPress = Time.Now;
        var actor = currentActorProcessor.GetCurrentActor();
        if (actor is IRagdollPlayerActor or IFreeFallPlayerActor or IFlyPlayerActor) (interactsUntil, leaves) = (Time.Now + GetsUp, -1);
        else if (!isTwice && actor is IGetOutFromCarPlayerActor and IPlayerActorWithVehicle rider && rider.TryGetVehicleId(out var id)) (interactsUntil, leaves) = (Time.Now + ChangesOver, id);
    }

    /// <summary>What he wanted a moment ago.</summary>
    private bool InteractLate() => Time.Now < interactsUntil && vehicleEntrance.TryFindVehicle(out _, except: leaves) && Interact(except: leaves);

    /// <summary>False as long as there is nothing to get into or on to.</summary>
    private bool Interact(int except = -1)
    {
        if (!movementController.OnGround()) return false;
        if (vehicleEntrance.TryFindVehicle(out var id, except))
        {
            interactsUntil = 0;
            if (!vehicleEntrance.Wakes(id)) HandOver(vehicleEntrance.GetActor(id, isAtDoor: false), driver => driver.Play(id));
            return true;
        }
        if (IsAiming || !CanEquipSkateboard() || waterManager.IsInWater(playerPresenter!.GetTransform().Position)) return false;
        interactsUntil = 0;
        HandOver(skateBoardPlayerActor);
        return true;
    }
}
