/*
 * Lets the player fly, with a jetpack if his stats grant one and by himself otherwise. Play takes
 * body, input, IK and weapon, and mounts the jetpack last; if that fails he is sent back on foot.
 * Each frame handles aim, camera and engine sound, while each physics step passes keys and camera
 * direction to the movement controller and checks for deep water. The jetpack stat, its grips and
 * the engine's sound handle are shared by mounting, redressing and Stop, which puts back what Play
 * changed.
 */
using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>The player flies, by himself or with a jetpack. A jetpack cannot sprint. He can shoot weapons that need one hand.</summary>
[PostResolveDependency(typeof(IPlayerManager), typeof(IStatsManager))]
public sealed class FlyPlayerActor : ArmedPlayerActor, IFlyPlayerActor, IPostResolved, IAvailableToRopeShootActor
{
    /// <summary>
    /// Both angles are in degrees: the first sorts out grazing collisions, the second is how far
    /// the arms follow the aim before a hovering body turns as well.
    /// </summary>
    private const float AngleCollisionThreshold = 40, AngleRotateThreshold = 60, IKWeightSmoothTime = 0.25f, MaxAimDistance = 50;

    /// <summary>Seconds for which the gun stays up after a shot without aiming.</summary>
    private const float LowerDelay = 0.8f;

    private const float
        LocalShootDirMinZ = -0.5f, // how far back the arms reach
        LocalShootDirMinAbsX = 0.5f; // how far to the side they reach for a target behind the player

    /// <summary>The sound of a jetpack.</summary>
    private const float
        ThrustTime = 0.15f, // seconds from hovering to full thrust
        Hovering = 0.8f, // volume and pitch while he hovers
        FullThrust = 1.25f; // volume and pitch at full thrust

    private static readonly ForceCheckParametrs toRagdollForceCheckParametrs = new() { BigMassForceMultipler = 3, MinVelocityMagForBigMassMultipler = 2 };
    /// <summary>
    /// Targets for flight without a jetpack. MountJetpack replaces them with those of the grips.
    /// </summary>
    private static readonly HumanoidIKFollowTargets freeHands = new();
    private static readonly int sideAimHash = Animator.Hash("SideAimInput");

    internal AnimatorController animatorController = null!;
    internal FlyParameters flyParameters;
    internal LayerMask predictionCollisionLayerMask;

    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ISwimmingPlayerActor swimmingPlayerActor = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;

    private readonly HumanoidInVehicleIKController ikController = new();
    private FlyPlayerMovementController movementController = null!;
    private Collider mainCollider = null!;
    private Collider? hipsOrientedCollider;
    private VFXHelper? jetpackVfxHelper;
    private IKHolder? jetpackGrips;
    private float jetpackStatValue, lastShotTime, thrust;
    private bool aimInput, canShoot;
    /// <summary>
    /// The handle of the running engine sound, or -1 while there is none.
    /// </summary>
    private int engineHash = -1;

    /// <summary>Whether the gun is up, to aim or because it fires.</summary>
    private bool IsAiming => canShoot && (aimInput || Time.Now < lastShotTime + LowerDelay);

    private bool UseJetpack => !Maths.AreClose(jetpackStatValue, 0);

    public void PostResolved()
    {
        movementController = new(flyParameters, playerManager, predictionCollisionLayerMask);
        // Listens from here on and not just in flight, so the stat also follows changes made on
        // foot.
        statsManager.AddListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
    }

    /// <summary>
    /// The last shot is set to negative infinity so that IsAiming finds no recent one. With 0, a
    /// flight that began at 0.5 seconds would start with the gun up, since 0.5 is less than 0 +
    /// 0.8.
    /// </summary>
    public override void Play()
    {
        (aimInput, lastShotTime) = (false, float.NegativeInfinity);
        Begin();
        var presenter = TakeBody(animatorController);
        var (body, animator) = (presenter.GetRigidbody()!, presenter.GetAnimator());
        body.HasGravity = false;
        (mainCollider, hipsOrientedCollider) = (presenter.GetMainCollider(), presenter.GetModelHelper()?.GetHipsOrientedCollider());
        // The two colliders take turns: in flight the one aligned with the hips replaces the main
        // one, so that the shape follows a body that lies flat. A model without it keeps the main
        // collider. Stop reverses this.
        if (hipsOrientedCollider is not null) (mainCollider.IsEnabled, hipsOrientedCollider.IsEnabled) = (false, true);
        movementController.Init(body, BodyTransform, animator, hipsOrientedCollider as CapsuleCollider);
        cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Fly);
        FollowBody();

        // UseJetpack depends on this value, so it is read before the decision to mount below.
        OnStatsRecalculate(default);
        TakeKeys();
        inputManager.SubscribeToInputEvent(InputType.Aim, UpdateAimInput, false);
        TakeSprintKey();
        ikController.SetIKTargets(freeHands);
        ikController.SetPresenter(presenter);
        ikController.SetAnimator(animator);
        ikController.SetPlayerLookAtDirection(BodyTransform.Forward);
        ikController.FreeLegs(true);
        ikController.StartIKControl(IKWeightSmoothTime);
        // Calls ApplyWeapon at once, which sets up the IK controller and shows or hides the
        // weapon, so presenter and animator must be in place by now.
        TakeWeapon();
        // The stat can promise a jetpack that the model does not wear. This comes after all the
        // subscriptions, so Stop finds everything it has to undo. The return keeps the flight
        // controls from covering those of the next actor.
        if (UseJetpack && !MountJetpack())
        {
            SetupDefaultActor();
            return;
        }
        ShowControls(RightControllPanelType.Fly);
        defaultView.ToggleCrosshair(true);
        defaultUIController.ToggleSprintButton(!UseJetpack);
    }

    public override void ProcessUpdate()
    {
        // Renewed in each frame of firing, so the gun comes down 0.8 seconds after the last of
        // them.
        if (playerWeaponManager.IsShooting()) lastShotTime = Time.Now;
        var isAiming = IsAiming;
        if (isAiming) ikController.PlayerStartShooting();
        else ikController.PlayerStopShooting();
        playerPresenter!.GetAnimator().Set(Anim.AimAnimationParameterHash, isAiming);
        commonGameUIController.RefreshAirEffect(GetPlayerVelocity().Length());
        cameraManager.SetConfig(aimInput ? ThirdPersonConfigType.Aim : ThirdPersonConfigType.Fly);
        SoundJetpack();
        ProcessAimAnimation(isAiming && cameraManager.IsCurrentModeForPlayer() ? GetAimDirection() : BodyTransform.Forward);
    }

    public override void ProcessFixedUpdate()
    {
        var look = cameraManager.GetGameCameraForward();
        // Height is left out, so that looking steeply up or down with the same heading counts as 0
        // degrees.
        var away = Maths.Angle(BodyTransform.Forward with { Y = 0 }, look with { Y = 0 });
        var sprints = SprintsAhead && !UseJetpack;
        // The angle matters only while aiming. A hovering player who aims 45 degrees aside moves
        // just his arms; at 70 degrees his body turns too.
        var needRotate = sprints || keyInput != default || IsAiming && away > AngleRotateThreshold;
        movementController.MoveProcess(new(keyInput.Y, keyInput.X, sprints, look, needRotate), 0);
        // Checked after the move; his speed goes with him into the water.
        if (IsInDeepWater) HandOver(swimmingPlayerActor, keepsVelocity: true);
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision)
    {
        var (point, velocity) = (collision.Point, collision.Velocity);
        // At 90 degrees between normal and velocity the body slides along the surface. Angles
        // between 50 and 130 are ignored: 110 is 20 away from 90 and passes as a graze, while a
        // head-on 180 is 90 away and goes on to the force check.
        if (isStopped || MathF.Abs(90 - Maths.Angle(point.Normal, velocity)) < AngleCollisionThreshold) return;
        if (!ModelUtils.IsEnoughForceForRagdoll(collision, BodyTransform.Forward, toRagdollForceCheckParametrs, out var speed)) return;
        playerManager.Hit(new HitParams
        {
            OwnerId = ownerID,
            OtherId = otherID,
            Damage = speed,
            DamageType = DamageType.Collision,
            HitPos = point.Point,
            HitDir = Maths.Normalise(velocity),
        });
        FallLimp();
    }

    /// <summary>Whoever flies by himself flies on in any clothes. A flight with a jetpack ends if it is not among them.</summary>
    public override void OnRedressFinished()
    {
        if (isStopped) return;
        // Grips that are still held show that the flight began with a jetpack, even if the stat
        // has dropped to 0 with the clothes. In that case mounting is not tried and the flight
        // ends.
        var needsJetpack = UseJetpack || jetpackGrips is not null;
        // Mounts again because the new clothes may have brought other objects for effects and
        // grips.
        if (needsJetpack && !(UseJetpack && MountJetpack())) SetupDefaultActor();
    }

    public override void ProcessPlayerAnimatorIK(int layerIndex) => ikController.ProcessPlayerAnimatorIK(layerIndex);
    public override bool IsCanShoot() => canShoot;
    public override Vector3 GetNPCTargetOffset() => BodyTransform.Up;
    public override void OnQuestRestart() => SetupDefaultActor();

    public void SetupDefaultActor()
    {
        // A quest restart can call this when another actor is already in charge, and that one must
        // not be disturbed.
        if (!isStopped) HandOver(defaultActor, keepsVelocity: true);
    }

    public bool IsCanStartRopeShoot() => true;

    public void OnRopeShootStart() => HandOver(ropeFlyActor, static rope => rope.Play(rope.GetCurrentShootInfo(), false));

    protected override void OnCheck()
    {
        Require(animatorController is not null);
        // A speed of 0 would make each wanted velocity zero, and with an acceleration of 0
        // pressing a key would never change the velocity.
        Require(flyParameters is { NormalSpeed: > 0, SprintSpeed: > 0, FlyAcceleration: > 0 });
    }

    protected override void ApplyWeapon(IWeapon? weapon)
    {
        var gun = weapon as IRangeWeapon;
        // Set first, because UpdateAimInput and IsAiming read it. Empty hands and weapons that are
        // not ranged give false.
        canShoot = gun is { CanShootFromCar: true };
        playerPresenter!.GetAnimator().Set(PlayerAnimationsContainer.HasWeaponHash, canShoot);
        if (gun is not null) ikController.SetRangeWeaponConfig(gun);
        // Drops an aim that is still held. After a change back to a suitable weapon, a new input
        // event is needed to aim.
        if (!canShoot) UpdateAimInput(0);
        playerPresenter.ShowWeapon(canShoot);
    }

    /// <summary>
    /// Nothing to do here: ProcessUpdate asks whether the weapon fires and raises the gun.
    /// </summary>
    protected override void ShowShot(Vector3 hitPosition) { }
    protected override void ShowReload() => ikController.PlayerRecharge();

    protected override void Stop()
    {
        LeaveWeapon();
        LeaveKeys();
        inputManager.UnsubscribeFromInputEvent(InputType.Aim, UpdateAimInput);
        LeaveSprintKey();
        mainCollider.IsEnabled = true;
        // The collider, effects and grips may be missing or already destroyed, so each is asked
        // whether it is alive before it is touched.
        if (hipsOrientedCollider.IsAlive) hipsOrientedCollider.IsEnabled = false;
        if (jetpackVfxHelper.IsAlive) jetpackVfxHelper.StopEffects();
        if (jetpackGrips.IsAlive) jetpackGrips.Unfold(false);
        (jetpackVfxHelper, jetpackGrips) = (null, null);
        ikController.StopIkControl(IKWeightSmoothTime);
        if (engineHash != -1) soundManager.Play(SoundType.JetpackCutOff, 0);
        soundManager.Stop(engineHash);
        // Marks the engine as silent, so that the next MountJetpack plays the ignition and starts
        // the sound anew.
        engineHash = -1;
        playerPresenter!.ShowWeapon(true);
        base.Stop();
    }

    /// <summary>Starts the jetpack on the player's back and puts his hands on its grips. False if he wears none.</summary>
    private bool MountJetpack()
    {
        var back = playerPresenter!.GetModelHelper()?.GetPlaceholder(ClothesSlot.BackPack)?.Object;
        jetpackVfxHelper = back?.Find<VFXHelper>(inactive: true);
        // Effects, grips and the item in the slot are all required. The grips are stored only
        // after this test, which lets OnRedressFinished take them as a sign of a mounted jetpack.
        if (jetpackVfxHelper is null || back?.Find<IKHolder>(inactive: true) is not { } grips
            || slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) is not JetpackSupportInfo jetpack) return false;
        ikController.SetIKTargets(grips.FollowTargets);
        (jetpackGrips = grips).Unfold(true);
        jetpackVfxHelper.PlayEffects();
        // After a redress the engine is already running and must not ignite twice. A jetpack
        // without an engine sound is mounted all the same, but silent.
        if (engineHash != -1 || jetpack.SoundConfig.EngineSound is not { Length: > 0 } engine) return true;
        soundManager.Play(SoundType.JetpackIgnition, 0);
        (engineHash, thrust) = (soundManager.Play(engine, BodyTransform, 0), 0);
        return true;
    }

    private void SoundJetpack()
    {
        if (engineHash == -1) return;
        // Two keys at once give a length of about 1.41, hence the cap at 1. The step brings thrust
        // from 0 to 1 in 0.15 seconds, whatever the frame rate.
        thrust = Maths.MoveTowards(thrust, MathF.Min(1, keyInput.Length()), Time.Delta / ThrustTime);
        // One number serves as volume and pitch: a thrust of 0.5 gives 0.8 + 0.5 * 0.45 = 1.025.
        var force = Maths.Lerp(Hovering, FullThrust, thrust);
        soundManager.SetParams(engineHash, force, force);
    }

    /// <summary>The direction from the eyes to the point under the crosshair.</summary>
    private Vector3 GetAimDirection()
    {
        var focus = cameraManager.GetCameraFocus(-1);
        // With nothing under the crosshair, a point 50 metres ahead of the camera stands in.
        var point = focus.GotObject ? focus.RayHit.Point : cameraManager.GetGameCameraPosition() + cameraManager.GetGameCameraForward() * MaxAimDistance;
        // Measured from the head, because the camera is elsewhere and its own direction would miss
        // a near target.
        return Maths.Normalise(point - playerPresenter!.GetAnimator().PositionOf(HumanBone.Head));
    }

    /// <summary>Turns arms and eyes in this direction, as far as they can.</summary>
    private void ProcessAimAnimation(Vector3 direction)
    {
        var local = BodyTransform.DirectionToLocal(direction);
        // The vector's Y holds the local Z, so a negative Y means behind the player.
        var flat = new Vector2(local.X, local.Z);
        // Kept to restore the horizontal share after the clamping, so that the slope up or down
        // stays the same.
        var length = flat.Length();
        if (flat.Y < 0)
        {
            flat = Maths.Normalise(flat);
            // Arms cannot reach straight back, so such a target is moved to the side. Local (0, 0,
            // -1) becomes (0.5, -0.5) and, after normalising, about (0.71, -0.71): 45 degrees
            // behind the right shoulder. An X of exactly 0 goes to the right.
            flat = new(flat.X >= 0 ? Maths.Clamp(flat.X, LocalShootDirMinAbsX, 1) : Maths.Clamp(flat.X, -1, -LocalShootDirMinAbsX),
                Maths.Clamp(flat.Y, LocalShootDirMinZ, 0));
        }
        flat = Maths.Normalise(flat) * length;
        ikController.SetPlayerLookAtDirection(BodyTransform.DirectionToWorld(new(flat.X, local.Y, flat.Y)));
        playerPresenter!.GetAnimator().Set(sideAimHash, flat.X);
    }

    /// <summary>
    /// A press counts only if the weapon can be fired in flight at that moment.
    /// </summary>
    private void UpdateAimInput(float value) => aimInput = value > 0 && canShoot;

    /// <summary>
    /// The event's data is not read, which is why Play may pass default.
    /// </summary>
    private void OnStatsRecalculate(StatsRecalculateEventParametrs parametrs) => jetpackStatValue = statsManager.GetStatValue(StatTypes.AbilityJetpack);
}
