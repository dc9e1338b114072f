namespace Ostrel.Zelkor.Mission;

/// <summary>Reacts to blows and collisions, and knows what the player can get into.</summary>
public sealed partial class DefaultPlayerActor
{
    private const int HitInMeleeFightProbability = 50, HitInRangeFightProbability = 20;
    private const float DotResultForIgnoreCollision = 0.9f;

    /// <summary>Degrees by which a blow turns the view.</summary>
    private const float
        LightestThrow = 0.6f,
        ThrowPerDamage = 0.08f,
        HardestThrow = 2.5f,
        Nod = 0.4f; // the share of it that turns the view down

    private const float RotationLimitAngleX = 35, RotationLimitAngleZ = 35;

    /// <summary>Seconds for which the key is remembered if the player has not yet reached a car, or the car has not reached him.</summary>
    private const float EarlyPress = 0.8f;

    /// <summary>Seconds for which the key is remembered if the player presses it before he is on his feet.</summary>
    private const float GetsUp = 4;

    /// <summary>Seconds for which the key is remembered if the player presses it while he gets out of another vehicle.</summary>
    private const float ChangesOver = 1.5f;

    /// <summary>Seconds in which a second press counts as the same one.</summary>
    private const float Twice = 0.4f;

    private static readonly ForceCheckParametrs ForceCheck = new() { BigMassForceMultipler = 3, MinVelocityMagForBigMassMultipler = 2 };

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IVehicleEntrance vehicleEntrance = null!;

    private List<HitAnimationInfo> hitAnimationDataBase = null!;
    private float interactsUntil, lastPress = float.NegativeInfinity;

    /// <summary>Seconds after a landing in which the key cannot mean the skateboard: the player still wants to fold his parachute.</summary>
    private const float
        Lands = 2,
        LandsInBattle = 6; // among enemies it takes him longer to see that he has landed

    private float landed = float.NegativeInfinity;

    /// <summary>Seconds after a landing in which the key only folds the parachute, even beside a car.</summary>
    private const float Folds = 0.7f;

    private float foldsUntil;

    /// <summary>The vehicle that the player was getting out of when he pressed the key. He does not want to get back into it.</summary>
    private int leaves = -1;

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        if (World.Random.Range(0, 100) <= (hasRangeWeapon ? HitInRangeFightProbability : HitInMeleeFightProbability))
            Stagger();
        if (damage > 0) ThrowView(damage, hitDir == default ? playerPresenter!.GetTransform().Position + Vector3.UnitY - hitPos : hitDir);
        base.PlayerHit(damage, damageType, hitPos, hitDir);
    }

    /// <summary>Turns the view in the direction of the blow, so that the player feels where it came from. It always goes down a little, too.</summary>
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
        // A passer-by who runs into the player only makes him stumble.
        if (pedestrianManager.IsContainsParentId(otherID))
        {
            Stagger();
            return;
        }
        // Somebody who flies away from the player, such as one whom he has kicked, does not hurt him, and neither does one who falls back against him.
        if (npcManager.IsContainsParentId(otherID) && (!npcManager.IsNPCAllRight(otherID)
            || Vector3.Dot(collision.Velocity, (point.Point - playerPresenter.GetTransform().Position) with { Y = 0 }) > 0)) return;
        playerManager.Hit(new HitParams
        {
            OwnerId = ownerID,
            OtherId = otherID,
            Damage = relativeSpeed,
            DamageType = DamageType.Collision,
            HitPos = point.Point,
            HitDir = Maths.Normalise(collision.Velocity),
        });
        // Other people who run into the player hurt him, but do not knock him down.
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
        var damage = DamageOfLanding(verticalSpeed, addFallDefence);
        if (damage == 0) return;
        playerManager.Hit(new HitParams
        {
            OwnerId = playerManager.GetPlayerID(),
            OtherId = -1,
            Damage = damage,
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

    /// <summary>Whether the player owns a skateboard and the ground is not too steep. Uphill there is no limit.</summary>
    private bool CanEquipSkateboard()
    {
        if (!isCanSkating || !movementController.OnGround() || Time.Now - landed < Lands || Time.Now - landed < LandsInBattle && fightController.IsBattle())
            return false;
        var (normal, transform) = (movementController.GetNormal(), playerManager.GetCurrentPlayerPresenter().GetTransform());
        return Maths.SignedAngle(normal, Vector3.UnitY, transform.Right) <= RotationLimitAngleX
            && MathF.Abs(Maths.SignedAngle(normal, Vector3.UnitY, transform.Forward)) <= RotationLimitAngleZ;
    }

    private void InteractInput(float value)
    {
        if (value >= 1 && !isStopped && Time.Now >= foldsUntil && !Interact()) (interactsUntil, leaves) = (Time.Now + EarlyPress, -1);
    }

    /// <summary>Remembers a key that was pressed while the player lay, fell, landed or got out, so that he gets in as soon as he can.</summary>
    private void EarlyInteractInput(float value)
    {
        if (value < 1 || !isStopped) return;
        var isTwice = Time.Now - lastPress < Twice;
        lastPress = Time.Now;
        var actor = currentActorProcessor.GetCurrentActor();
        if (actor is IRagdollPlayerActor or IFreeFallPlayerActor or IFlyPlayerActor) (interactsUntil, leaves) = (Time.Now + GetsUp, -1);
        else if (!isTwice && actor is IGetOutFromCarPlayerActor and IPlayerActorWithVehicle rider && rider.TryGetVehicleId(out var id))
            (interactsUntil, leaves) = (Time.Now + ChangesOver, id);
    }

    /// <summary>Gets into the vehicle for which the key was pressed a moment ago.</summary>
    private bool InteractLate() => Time.Now < interactsUntil && vehicleEntrance.TryFindVehicle(out _, except: leaves) && Interact(except: leaves);

    /// <summary>False if there is nothing to get into or to ride.</summary>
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
