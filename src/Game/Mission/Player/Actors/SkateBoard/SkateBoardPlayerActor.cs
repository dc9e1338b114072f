/*
 * Runs a ride on the skateboard: it passes input and camera to SkateBoardMovementController, which
 * moves the body, and answers what the controller reports with sounds, damage or the end of the
 * ride. Play takes the body, starts the controller and moves the board from the back to the feet.
 * Each physics step then rides or, once isUnEquipping is set, only brakes, while each frame
 * handles aiming, the wheels' sound and the end of stepping off. A ride ends gently through
 * ProcessUnEquipSkate and StepOff, or at once through SetupDefaultActor or a fall. Stop puts the
 * board on the back if that has not happened yet, and releases input, aim and surfaces.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The player rides the skateboard that he carries on his back. He can shoot meanwhile.</summary>
[PostResolveDependency(typeof(IPlayerManager))]
public sealed class SkateBoardPlayerActor : AimingPlayerActor, ISkateBoardPlayerActor
{
    /// <summary>
    /// Landing speeds are negative on the way down, so a hard landing is one below -15. Contacts
    /// whose normal has a height of 0.9 or more count as ground.
    /// </summary>
    private const float MinVelocityToHardLanding = -15, DamageCoefficient = 2, DotResultForIgnoreCollision = 0.9f;

    /// <summary>
    /// Seconds in which the camera swings behind the board. The board does not follow the camera in that time, because otherwise both would
    /// turn round and round.
    /// </summary>
    private const float SettleTime = 1;

    /// <summary>The speed of the wheels' sound, in metres a second.</summary>
    private const float
        SlowestRoll = 0.5f, // where it begins
        FastestRoll = 16; // where it is loudest

    private static readonly ForceCheckParametrs ForceCheck = new() { BigMassForceMultipler = 3, MinVelocityMagForBigMassMultipler = 2 };

    internal AnimatorController animatorController = null!;

    internal Surface
        skateBoardFrictionMaterial = null!, // the surface of the wheels
        highFrictionMaterial = null!; // the surface of the shoes

    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ISkateboardView skateboardView = null!;
    [Inject] private ISkateboardUIController skateboardUIController = null!;
    [Inject] private IVehicleEntrance vehicleEntrance = null!;

    /// <summary>
    /// Built once in PostResolved. Init and DeInit enclose each ride.
    /// </summary>
    private SkateBoardMovementController movementController = null!;
    /// <summary>
    /// The board found at the last redress. OnRedressFinished compares it with the one worn now.
    /// </summary>
    private SkateBoardInfo? skateBoardInfo;
    private Animator? skateBoardAnimator;
    /// <summary>
    /// The handle of the wheels' sound, or -1 while none plays.
    /// </summary>
    private int rollSound = -1;
    private float startTime;
    /// <summary>
    /// The flag inAirFromJumper lasts from a jump pad to the next landing, and getsIn remembers
    /// from the key press to StepOff that a vehicle was in reach.
    /// </summary>
    private bool jumpInput, inAirFromJumper, isUnEquipping, questRestarted, getsIn;

    protected override int AimLimit => 75;

    private SkateBoardInfo? WornBoard => slotsManager.GetClothInSlot(ClothesSlot.SkateBoardChest) as SkateBoardInfo;
    private SceneObject Chest => Place(ClothesSlot.SkateBoardChest);
    private SceneObject Feet => Place(ClothesSlot.SkateBoardFoot);

    public override void PostResolved()
    {
        base.PostResolved();
        movementController = new(playerManager.GetGroundedLayerMask(), skateBoardFrictionMaterial, highFrictionMaterial);
    }

    public override void Play()
    {
        (jumpInput, inAirFromJumper, isUnEquipping, questRestarted, getsIn, startTime) = (false, false, false, false, false, Time.Now);
        Begin();
        var presenter = TakeBody(animatorController);
        var collider = presenter.GetMainCollider();
        // A player who stands sets off in the direction in which he looks.
        if (GetPlayerVelocity().Length() < SlowestRoll && cameraManager.GetGameCameraForward() with { Y = 0 } is var look && look != default)
            BodyTransform.Forward = look;
        TakeKeys();
        inputManager.SubscribeToInputEvent(InputType.Interact, InteractInput, false);
        inputManager.SubscribeToInputEvent(InputType.Jump, UpdateJumpInput, false);
        cameraManager.SetMode(CameraBehaviourNames.ScateboardCameraName);
        FollowBody();
        cameraManager.SetFollowTargetBounds(BodyTransform.ToLocal(collider.Bounds.Center), collider.Bounds.Size);
        skateboardView.Open();
        skateboardUIController.ToggleInteractButton(true);
        // Init takes the body's level velocity as the starting speed, so a running player keeps
        // his pace.
        movementController.Init(presenter.GetRigidbody()!, BodyTransform, collider, presenter.GetAnimator(),
            statsManager.GetStatValue(StatTypes.AbilitySkateBoarding));
        TakeAim();
        // This comes last because it ends the ride at once if there is no board, and Stop then
        // undoes what was set up above.
        ProcessRedress(isFast: false);
    }

    public override void ProcessUpdate()
    {
        // The animator reaches this state when the movement of stepping off is over.
        if (isUnEquipping && playerPresenter!.GetAnimator().State().Is(PlayerAnimationsContainer.StopHash))
        {
            StepOff();
            return;
        }
        skateboardUIController.ChangeInteractButtonType(vehicleEntrance.TryFindVehicle(out _) ? InteractButtonType.Car : InteractButtonType.SkateBoard);
        Aim(IsCanShoot());
        if (playerWeaponManager.IsShooting()) cameraManager.GetCurrentMode().StayOnTarget();
        Hum();
    }

    public override void ProcessFixedUpdate()
    {
        // A board that has tipped too far makes the rider step off as if he had asked to. In the
        // air CanMove does not object.
        if (isUnEquipping || !movementController.CanMove())
        {
            ProcessUnEquipSkate();
            movementController.Halt();
            return;
        }
        var wasOnGround = movementController.IsOnGround();
        // While the camera settles, the board is steered along its own nose, without sideways
        // input, and backward input is cut to zero, so it neither turns nor brakes.
        movementController.MoveProcess(Time.Now < startTime + SettleTime
            ? new(MathF.Max(0, keyInput.Y), 0, BodyTransform.Forward, jumpInput, inAirFromJumper)
            : new(keyInput.Y, keyInput.X, cameraManager.GetGameCameraForward(), jumpInput, inAirFromJumper));
        if (movementController.IsPushed) soundManager.Play("SkateBoard/Push", BodyTransform, 0);
        // The state from before the step is needed, since MoveProcess renews it. A landing is the
        // change from air to ground.
        if (!wasOnGround && movementController.IsOnGround()) Land();
        // A hard landing may have ended the ride just now, and then neither a crash nor water may
        // end it again.
        if (isStopped) return;
        // Impact is the speed lost to an obstacle within this step. No contact is at hand here, so
        // the other side is given as -1 and the blow points backwards.
        if (movementController.Impact > ModelUtils.MinCollisionForceForRagdoll)
            Crash(-1, movementController.Impact, BodyTransform.Position, -BodyTransform.Forward);
        if (!isStopped && waterManager.IsInWater(BodyTransform.Position)) SetupDefaultActor();
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (isStopped || collision.Point.Normal.Y >= DotResultForIgnoreCollision) return;
        if (ModelUtils.IsEnoughForceForRagdoll(collision, BodyTransform.Forward, ForceCheck, out var relativeSpeed))
            Crash(otherID, relativeSpeed, collision.Point.Point, Maths.Normalise(collision.Velocity));
    }

    /// <summary>
    /// There is no shooting while the rider is still stepping on or already stepping off.
    /// </summary>
    public override bool IsCanShoot() => HasRangeWeapon && !isUnEquipping && !playerPresenter!.GetAnimator().State().Is(PlayerAnimationsContainer.StartHash);
    public override bool IsOnGround() => movementController.IsOnGround();

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        SetupDefaultActor();
        return base.TeleportPlayer(position, rotation, isForceTeleport);
    }

    /// <summary>
    /// The force waits in the controller until its next step. Until the landing the flag weakens
    /// steering and spares the player the damage of a hard landing.
    /// </summary>
    public override void PlayerStepOnJumper(Vector3 force)
    {
        movementController.ApplyAdditionalJump(force);
        inAirFromJumper = true;
    }

    public override void OnRedressFinished()
    {
        if (isStopped) return;
        // New clothes may have put the board on the back again, so it is moved under the feet
        // without the slow movement. If it was taken off, the ride ends.
        if (!isUnEquipping) ProcessRedress(isFast: true);
        else if (WornBoard is { } worn && worn != skateBoardInfo) SetupDefaultActor();
    }

    public override void OnQuestRestart()
    {
        if (isStopped) return;
        // Set before the handover, so that UnEquipSkateboard resets the board at once instead of
        // playing its movement.
        questRestarted = true;
        SetupDefaultActor();
    }

    public void SetupDefaultActor()
    {
        // Several events can end the same ride, and only the first one counts.
        if (isStopped) return;
        ResetAnimator();
        HandOver(defaultActor, keepsVelocity: true);
    }

    protected override void OnCheck()
    {
        Require(animatorController is not null);
        Require(skateBoardFrictionMaterial is not null && highFrictionMaterial is not null);
    }

    protected override void ApplyWeapon(IWeapon? weapon)
    {
        base.ApplyWeapon(weapon);
        playerPresenter!.ShowWeapon(HasRangeWeapon);
        skateboardView.CrossHairToggle(HasRangeWeapon);
        skateboardView.MainShootButtonToggle(HasRangeWeapon);
    }

    protected override void Stop()
    {
        // A ride that ends by a fall or in water has skipped ProcessUnEquipSkate, so the board
        // goes to the back here.
        if (!isUnEquipping) UnEquipSkateboard();
        isUnEquipping = true;
        LeaveAim();
        playerPresenter!.ShowWeapon(true);
        movementController.DeInit();
        LeaveKeys();
        inputManager.UnsubscribeFromInputEvent(InputType.Interact, InteractInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Jump, UpdateJumpInput);
        skateboardUIController.ToggleInteractButton(false);
        soundManager.Stop(rollSound);
        rollSound = -1;
        base.Stop();
    }

    private SceneObject Place(ClothesSlot slot) => playerPresenter!.GetModelHelper()!.GetPlaceholder(slot)!.Object;

    /// <summary>Takes the board from the back and puts it under the feet. Without a board the player is on foot again.</summary>
    /// <param name="isFast">Whether the board is there at once, without the movement.</param>
    private void ProcessRedress(bool isFast)
    {
        skateBoardInfo = WornBoard;
        // The board is wherever its animator is found: on the back if there is one below the
        // chest, otherwise it is looked for at the feet.
        var isOnBack = Chest.Find<Animator>(inactive: true) is not null;
        skateBoardAnimator = (isOnBack ? Chest : Feet).Find<Animator>(inactive: true);
        if (skateBoardInfo is null || skateBoardAnimator is null)
        {
            SetupDefaultActor();
            return;
        }
        if (!isOnBack) return;
        Carry(Feet);
        // ResetAnimator switches the animator off, so it must be on again before the movement is
        // fired.
        skateBoardAnimator.IsEnabled = true;
        skateBoardAnimator.Controller = skateBoardInfo.AnimatorController;
        skateBoardAnimator.Fire(isFast ? PlayerAnimationsContainer.FastEquipHash : PlayerAnimationsContainer.EquipHash);
    }

    /// <summary>Begins to step off. At the end of the movement the player is on foot.</summary>
    private void ProcessUnEquipSkate()
    {
        // ProcessFixedUpdate calls this at every step while the rider steps off, but the movement
        // must start only once.
        if (isUnEquipping) return;
        isUnEquipping = true;
        playerPresenter!.GetAnimator().Fire(PlayerAnimationsContainer.UnEquipHash);
        UnEquipSkateboard();
    }

    private void UnEquipSkateboard()
    {
        if (!skateBoardAnimator.IsAlive) return;
        Carry(Chest);
        if (questRestarted) ResetAnimator();
        else skateBoardAnimator.Fire(PlayerAnimationsContainer.UnEquipHash);
    }

    /// <summary>Puts the board back on the player's back at once.</summary>
    private void ResetAnimator()
    {
        if (!skateBoardAnimator.IsAlive) return;
        Carry(Chest);
        skateBoardAnimator.Restart();
        skateBoardAnimator.Advance(0);
        skateBoardAnimator.IsEnabled = false;
    }

    private void Carry(SceneObject place)
    {
        var board = skateBoardAnimator!.Object;
        // The board drops its world pose and takes that of the place, wherever it was before.
        board.SetParent(place, keepWorldPose: false);
        (board.Transform.LocalPosition, board.Transform.LocalRotation) = (default, Quaternion.Identity);
    }

    private void StepOff()
    {
        // The vehicle is looked up again, because it may have left during the movement. If none
        // takes the player, the next line puts him on foot.
        if (getsIn && vehicleEntrance.TryFindVehicle(out var id) && !vehicleEntrance.Wakes(id))
            HandOver(vehicleEntrance.GetActor(id, isAtDoor: true), driver => driver.Play(id));
        if (!isStopped) HandOver(defaultActor);
    }

    private void Land()
    {
        soundManager.Play("SkateBoard/Land", BodyTransform, 0);
        if (inAirFromJumper) inAirFromJumper = false;
        else if (movementController.LandingSpeed < MinVelocityToHardLanding)
        {
            // A landing at -16 costs 32, while one at exactly -15 costs nothing.
            Hurt(-DamageCoefficient * movementController.LandingSpeed);
            FallLimp();
        }
    }

    private void Crash(int otherID, float speed, Vector3 at, Vector3 way)
    {
        playerManager.Hit(new HitParams
        {
            OwnerId = playerManager.GetPlayerID(),
            OtherId = otherID,
            Damage = speed,
            DamageType = DamageType.Collision,
            HitPos = at,
            HitDir = way,
        });
        FallLimp();
    }

    /// <summary>Fits the sound of the wheels to their speed.</summary>
    private void Hum()
    {
        // In the air the wheels count as standing still, which silences them.
        var speed = movementController.IsOnGround() ? GetPlayerVelocity().Length() : 0;
        if (speed < SlowestRoll)
        {
            soundManager.Stop(rollSound);
            rollSound = -1;
            return;
        }
        if (rollSound == -1) rollSound = soundManager.Play("SkateBoard/Roll", BodyTransform, 0);
        // The pitch rises with speed: 8 metres a second are half of the fastest, which gives 0.95.
        soundManager.SetPitch(rollSound, Maths.Lerp(0.6f, 1.3f, speed / FastestRoll));
    }

    private void InteractInput(float value)
    {
        if (value < 1 || isStopped || !movementController.IsOnGround()) return;
        // A second press while stepping off renews this choice, although the movement does not
        // start again.
        getsIn = vehicleEntrance.TryFindVehicle(out _);
        ProcessUnEquipSkate();
    }

    /// <summary>
    /// True for as long as the key is held. The controller keeps a held key from firing jumps
    /// without a pause.
    /// </summary>
    private void UpdateJumpInput(float value) => jumpInput = value == 1;
}
