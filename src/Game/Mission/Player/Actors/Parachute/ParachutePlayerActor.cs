/*
 * Runs one flight under the parachute, from its opening until another actor takes over. Play takes
 * the body, subscribes the input and lets ProcessRedress open the worn parachute, or hand over to
 * free fall if there is none. Then ProcessFixedUpdate turns the keys, Course and Goal into one
 * movement vector and looks for water or ground, while ProcessUpdate fits camera, crosshair and
 * speed to the weapon. HandOver calls Stop, which undoes what Play set up. Course, Goal and
 * IsLanding are set from outside and hold until Stop clears them.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The player hangs below his parachute and steers it down. He may shoot on the way, which slows him.</summary>
[PostResolveDependency(typeof(IPlayerManager))]
public sealed class ParachutePlayerActor : AimingPlayerActor, IParachutePlayerActor
{
    private const float MinVelocityToRagdoll = 15, JumpParamValue = -9, SteeringDampTime = 0.25f;

    /// <summary>Degrees between the parachute's course and its goal, from which on it turns as hard as it can.</summary>
    private const float FullTurn = 30;

    /// <summary>
    /// How hard the parachute turns towards a goal while the player only holds W, as a share of what he can do himself. If he holds no key, it glides
    /// straight on.
    /// </summary>
    private const float GentleHand = 0.35f;

    /// <summary>Seconds after the last steering key from which on the player no longer steers.</summary>
    private const float HandRests = 1;

    private static readonly int parachuteHash = Animator.Hash("Parachute");

    internal AnimatorController animatorController = null!;

    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IFreeFallPlayerActor freeFallPlayerActor = null!;
    [Inject] private ISwimmingPlayerActor swimmingPlayerActor = null!;

    private readonly List<IInfo> equipped = [];
    private ParachuteMovementController movementController = null!;
    /// <summary>
    /// The second keeps the parachute of the start; the first is read anew at each redress, and a
    /// difference between them ends the flight.
    /// </summary>
    private ParachuteSupportInfo? parachuteInfo, startParachuteInfo;
    private Animator? parachuteAnimator;
    private VFXHelper? parachuteVfxHelper;
    private string cameraConfig = "";
    private int ambientHash = -1, engineHash = -1;
    private bool isUnEquipping, aimInput;
    private float steered;

    public Vector3? Course { private get; set; }
    public Vector3? Goal { private get; set; }
    public bool IsLanding { private get; set; }
    /// <summary>
    /// A side key makes this false at once and for HandRests seconds after its release, even while
    /// W is held.
    /// </summary>
    public bool IsLed => (keyInput.Y > 0 || LandsByItself) && steered <= 0;

    /// <summary>
    /// A key on either axis interrupts this. After W or S it resumes as soon as the key is
    /// released, after a side key only when steered has run down.
    /// </summary>
    private bool LandsByItself => IsLanding && Course is null && keyInput == default && steered <= 0;

    protected override int AimLimit => 90;

    private bool IsGlider => parachuteInfo?.ParachuteType == ParachuteControlType.Glider;

    public override void PostResolved()
    {
        base.PostResolved();
        movementController = new(playerManager.GetGroundedLayerMask());
    }

    public ParachuteSupportInfo? GetCurrentParachute()
    {
        // The list is reused between calls, so it has to be emptied before it is filled again.
        equipped.Clear();
        slotsManager.GetAllEquippedItems(equipped);
        return equipped.Find(static item => item is ParachuteSupportInfo) as ParachuteSupportInfo;
    }

    public override void Play()
    {
        Begin();
        var presenter = TakeBody(animatorController);
        // The player glides in the direction in which he looks, not in the one in which he ran.
        BodyTransform.Rotation = Maths.LookRotation(cameraManager.GetGameCameraForward() with { Y = 0 }, Vector3.UnitY, BodyTransform.Rotation);
        var animator = presenter.GetAnimator();
        animator.Fire(PlayerAnimationsContainer.ResetHash);
        animator.Set(HumanoidAnimationsContainer.OnGroundAnimationParamHash, false);
        animator.Set(HumanoidAnimationsContainer.JumpParamHash, JumpParamValue);
        animator.Set(parachuteHash, true);
        TakeKeys();
        inputManager.SubscribeToInputEvent(InputType.WrapUpParachute, WrapUpParachute, false);
        inputManager.SubscribeToInputEvent(InputType.Aim, UpdateAimInput, false);

        var collider = presenter.GetMainCollider();
        cameraManager.SetMode(CameraBehaviourNames.ParachuteCameraName, cameraConfig = FreeFallConfigType.Default);
        FollowBody();
        cameraManager.SetFollowTargetBounds(BodyTransform.ToLocal(collider.Bounds.Center), collider.Bounds.Size);
        TakeAim();
        (isUnEquipping, aimInput, steered) = (false, false, 0);
        // Both are set to the same parachute, so that at the start ProcessRedress can refuse only
        // because none is worn.
        parachuteInfo = startParachuteInfo = WornParachute;
        movementController.Init(presenter.GetRigidbody()!, BodyTransform, parachuteInfo?.RotationOffset ?? 1);
        ProcessRedress(isFast: false);
        // ProcessRedress may have handed over to free fall. Stop has then run already, and sounds
        // or controls started below would outlive the flight.
        if (isStopped) return;
        presenter.ShowParachute(true);
        var sounds = parachuteInfo!.SoundConfig;
        // Only this handle is kept, because the ambient sound has to be stopped at the end; the
        // opening sound is left to itself.
        ambientHash = Sound(sounds.AmbientSound);
        Sound(sounds.OpenSoundID);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseParachute, 1);
        ShowControls(RightControllPanelType.Parachute);
        defaultView.ToggleCrosshair(true);
        defaultUIController.ToggleWrapUpParachuteButton(true);
    }

    public override void ProcessUpdate()
    {
        var isShooting = aimInput || playerWeaponManager.IsShooting();
        var hasSight = HasRangeWeapon && !IsGlider;
        // A glider, or a player without a range weapon, keeps the default view even while he
        // shoots.
        var config = !hasSight ? FreeFallConfigType.Default : isShooting ? FreeFallConfigType.Shooting : FreeFallConfigType.Armed;
        if (config != cameraConfig) cameraManager.SetConfig(cameraConfig = config);
        // For unit vectors, 0.5 is the cosine of 60 degrees: with the camera turned further from
        // the body's front than that, the crosshair goes.
        var looksAhead = hasSight && Vector3.Dot(cameraManager.GetGameCameraForward(), BodyTransform.Forward) > 0.5f;
        defaultView.ToggleCrosshair(looksAhead);
        defaultView.ChangeRightControlPanel(looksAhead ? RightControllPanelType.Parachute : RightControllPanelType.Ragdoll);
        movementController.SlowDownParachute(isShooting ? 0.5f : 1);
        Aim(isShooting);
        commonGameUIController.RefreshAirEffect(GetPlayerVelocity().Length());
    }

    public override void ProcessFixedUpdate()
    {
        // Counts down from 1 after the side key is released: with steps of 0.02 s it takes about
        // 50 steps to reach 0. It runs on below 0, hence the comparisons with <= 0. W and S do not
        // restart it.
        steered = keyInput.X != 0 ? HandRests : steered - Time.Delta;
        // A course outranks the goal. Holding S drops the goal for as long as it is held, but not
        // a course.
        var lead = Course ?? (keyInput.Y >= 0 ? Goal : null);
        // On a course the player cannot sink at all; with only a goal, he can once he is steeply
        // above it.
        var canSink = lead is null || Course is null && IsAbove(lead.Value);
        defaultView.ShowSinking(canSink);
        var forward = !canSink ? 0 : LandsByItself ? 1 : keyInput.Y;
        // A side key overrules the lead entirely. Otherwise, with W held and a goal 15 degrees
        // aside, SteerTo gives 15 / 30 = 0.5, and GentleHand makes it 0.175; on a course or when
        // landing, the 0.5 counts in full.
        var side = lead is { } goal && keyInput.X == 0
            ? SteerTo(goal) * (Course is not null || LandsByItself ? 1 : keyInput.Y <= 0 ? 0 : IsLanding ? 1 : GentleHand) : keyInput.X;
        // With a lead, the body's own direction is passed on, so that looking around does not pull
        // the parachute off its way.
        movementController.MoveProcess(new(forward, side, lead is null ? cameraManager.GetGameCameraForward() : BodyTransform.Forward));
        var animator = playerPresenter!.GetAnimator();
        animator.Set(HumanoidAnimationsContainer.ForwardHash, forward, SteeringDampTime);
        animator.Set(HumanoidAnimationsContainer.SideHash, side, SteeringDampTime);
        // Water is checked before the ground below it, because the player swims in shallow water when he comes from above.
        if (IsInDeepWater) HandOver(swimmingPlayerActor, keepsVelocity: true);
        else if (movementController.IsOnGround()) HandOver(defaultActor);
        else if (engineHash == -1) engineHash = Sound(parachuteInfo!.SoundConfig.EngineSound);
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision)
    {
        // The threshold and the damage use the same speed: an impact at 15 costs 30, a slower one
        // costs nothing and the flight goes on.
        var speed = collision.Velocity.Length();
        if (isStopped || speed < MinVelocityToRagdoll) return;
        Hurt(2 * speed);
        FallLimp();
    }

    public override void PlayerStepOnJumper(Vector3 force)
    {
        // The default actor has to be running before it is given the force.
        HandOver(defaultActor);
        defaultActor.PlayerStepOnJumper(force);
    }

    public override void OnRedressFinished() => ProcessRedress(isFast: true);
    public override bool IsCanShoot() => true;

    protected override void OnCheck() => Require(animatorController is not null);

    protected override void Stop()
    {
        // Cleared here, so that the next flight does not steer for the goal of this one.
        Course = Goal = null;
        IsLanding = false;
        // Fold is left out when ProcessRedress has found the parachute gone after a change of
        // clothes.
        if (!isUnEquipping) Fold();
        playerPresenter!.GetAnimator().Set(parachuteHash, false);
        LeaveAim();
        LeaveKeys();
        inputManager.UnsubscribeFromInputEvent(InputType.WrapUpParachute, WrapUpParachute);
        inputManager.UnsubscribeFromInputEvent(InputType.Aim, UpdateAimInput);
        playerPresenter.ShowWeapon(true);
        movementController.DeInit();
        defaultUIController.ToggleWrapUpParachuteButton(false);
        soundManager.Stop(ambientHash);
        soundManager.Stop(engineHash);
        // Back to -1, or the next flight would take the engine for running and never start it.
        ambientHash = engineHash = -1;
        base.Stop();
    }

    /// <summary>An archetype does not wear the player's own things.</summary>
    private ParachuteSupportInfo? WornParachute =>
        playerManager.IsArchetype ? null : slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) as ParachuteSupportInfo;

    /// <summary>The steering towards a goal. It is gentle, because the player may be looking at something else.</summary>
    private float SteerTo(Vector3 goal) =>
        Maths.Clamp(Maths.SignedAngle(BodyTransform.Forward with { Y = 0 }, (goal - BodyTransform.Position) with { Y = 0 }, Vector3.UnitY) / FullTurn, -1, 1);

    /// <summary>
    /// The goal must lie below, within a cone: 40 m down, it counts if it is less than 20 m away
    /// horizontally.
    /// </summary>
    private bool IsAbove(Vector3 goal) => (goal - BodyTransform.Position) is { Y: < 0 } way && (way with { Y = 0 }).Length() < -way.Y / 2;

    private int Sound(string key) => key is "" ? -1 : soundManager.Play(key, BodyTransform, 0);

    private void Fold()
    {
        isUnEquipping = true;
        // The animator and the effects were looked up at the last opening and may be gone by now,
        // so each is checked before use.
        if (parachuteAnimator.IsAlive) parachuteAnimator.Set(PlayerAnimationsContainer.OpenAnimationParamHash, false);
        if (parachuteInfo is not null) Sound(parachuteInfo.SoundConfig.OpenSoundID);
        if (parachuteVfxHelper.IsAlive) parachuteVfxHelper.StopEffects();
        playerPresenter!.ShowParachute(false);
    }

    /// <summary>Opens the parachute on the player's back. If he no longer has the one that he began with, he falls.</summary>
    /// <param name="isFast">Whether the parachute is gone at once, without being folded.</param>
    private void ProcessRedress(bool isFast)
    {
        if (isUnEquipping || isStopped) return;
        parachuteInfo = WornParachute;
        if (parachuteInfo is null || parachuteInfo != startParachuteInfo)
        {
            // Must be set before the hand-over, because Stop reads it to decide whether to fold.
            isUnEquipping = isFast;
            HandOver(freeFallPlayerActor, keepsVelocity: true);
            return;
        }
        // Looked up at each redress, since the model on the back may have changed. Without a
        // placeholder both parts stay null and the flight goes on without animation and effects.
        var back = playerPresenter!.GetModelHelper()?.GetPlaceholder(ClothesSlot.BackPack)?.Object;
        parachuteAnimator = back?.Find<Animator>(inactive: true);
        parachuteVfxHelper = back?.Find<VFXHelper>(inactive: true);
        if (parachuteAnimator is not null)
        {
            parachuteAnimator.Controller = parachuteInfo.AnimatorController;
            parachuteAnimator.Set(PlayerAnimationsContainer.OpenAnimationParamHash, true);
        }
        parachuteVfxHelper?.PlayEffects();
    }

    private void WrapUpParachute(float value)
    {
        // The input arrives as a number; values below 1, such as that of a released key, do
        // nothing.
        if (value >= 1 && !isStopped) HandOver(defaultActor);
    }

    private void UpdateAimInput(float value) => aimInput = value == 1;
}
