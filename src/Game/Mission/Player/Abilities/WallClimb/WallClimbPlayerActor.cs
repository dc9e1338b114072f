/*
 * Runs a wall climb as one of the player's actors. Play with the wall's parameters takes over
 * body, keys and camera and passes the wall to the movement controller, which keeps the state of
 * the climb. Each physics step reads that state first and may give the player to another actor;
 * only if this one is still in charge are the keys turned into movement. PostResolved builds the
 * controller, so it has to run before Play, and Stop undoes what Play took.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The player climbs a wall: up, down, to the sides and round its corners, until it ends or he lets go.</summary>
[PostResolveDependency(typeof(IPlayerManager))]
public sealed class WallClimbPlayerActor : SteeredPlayerActor, IWallClimbPlayerActor, IPostResolved, IAvailableToRopeShootActor
{
    private const float DotResultForIgnoreCollision = 0.9f, MinDropWaterOffset = 0.1f;

    private static readonly ForceCheckParametrs forceCheckParametrs = new(BigMassForceMultipler: 3, MinVelocityMagForBigMassMultipler: 2);

    internal AnimatorController animatorController = null!;

    /// <summary>The layers of ground, ceilings and roofs.</summary>
    internal LayerMask exitLayerMask;

    [Inject] private ISwimmingPlayerActor swimmingPlayerActor = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;

    private WallClimbMovementController movementController = null!;
    private RopeShootInfo shootInfo;
    private bool jumpInput;

    /// <summary>
    /// The controller receives exitLayerMask here, so the mask must be set before this call.
    /// </summary>
    public void PostResolved() => movementController = new(exitLayerMask, playerManager);

    public override void Play() => throw new NotSupportedException("A climb begins with the parameters of its wall.");

    public void Play(WallClimbAbilityParameters parameters)
    {
        // OnJump writes the flag only when an input event arrives, so a press left from an earlier
        // climb would otherwise make this one begin with a jump.
        jumpInput = false;
        Begin();
        var body = TakeBody(animatorController);
        TakeKeys();
        TakeSprintKey();
        inputManager.SubscribeToInputEvent(InputType.Jump, OnJump, false);
        body.ShowWeapon(false);
        movementController.Init(body, parameters);
        cameraManager.SetMode(CameraBehaviourNames.WallClimbingCameraName, ThirdPersonConfigType.Default);
        FollowBody();
        ShowControls(RightControllPanelType.Walking);
        defaultView.ToggleCrosshair(true);
    }

    public void StopClimbing() => movementController.StopClimbing();
    /// <summary>
    /// A call that comes before PostResolved finds no controller, and its wall data is dropped.
    /// </summary>
    public void SetWallInfo(bool canClimb, Vector3 normal, float distanceToWall) => movementController?.SetWallInfo(canClimb, normal, distanceToWall);

    public override void ProcessFixedUpdate()
    {
        HandleStates();
        // HandleStates may just have handed the player over, and another actor then moves the
        // body.
        if (isStopped) return;
        movementController.MoveProcess(new(keyInput.Y, keyInput.X, jumpInput, SprintsAhead));
        if (waterManager.GetWaterInteractionType(BodyTransform.Position + Vector3.UnitY * MinDropWaterOffset) >= WaterInteractionType.Swiming)
            HandOver(swimmingPlayerActor);
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision)
    {
        // A normal with Y of 0.9 or more lies within about 26 degrees of straight up. A flat floor
        // gives 1 and is ignored, an upright wall gives 0 and goes on to the force check.
        if (isStopped || collision.Point.Normal.Y >= DotResultForIgnoreCollision) return;
        if (!ModelUtils.IsEnoughForceForRagdoll(collision, BodyTransform.Forward, forceCheckParametrs, out var speed)) return;
        playerManager.Hit(new() { OwnerId = ownerID, OtherId = otherID, Damage = speed, DamageType = DamageType.Collision,
            HitPos = collision.Point.Point, HitDir = Maths.Normalise(collision.Velocity) });
        FallLimp();
    }

    public bool IsCanStartRopeShoot() => true;

    public void OnRopeShootStart()
    {
        // A repeated call must not replace the shot that is already under way. Control passes
        // later, when HandleStates finds the rope due.
        if (movementController.CurrentState == WallClimbPlayerActorState.ShootRope) return;
        shootInfo = ropeFlyActor.GetCurrentShootInfo();
        movementController.OnRopeShootStart();
    }

    public override bool IsOnGround() => !isStopped && movementController.IsOnGround();

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        HandOver(defaultActor);
        return defaultActor.TeleportPlayer(position, rotation, isForceTeleport);
    }

    public override void OnQuestRestart()
    {
        // Only asks the controller to end the climb. The hand-over follows in a physics step,
        // through HandleStates.
        if (!isStopped) StopClimbing();
    }

    protected override void OnCheck() => Require(animatorController is not null);

    protected override void Stop()
    {
        LeaveKeys();
        LeaveSprintKey();
        inputManager.UnsubscribeFromInputEvent(InputType.Jump, OnJump);
        movementController.DeInit();
        playerPresenter!.ShowWeapon(true);
        base.Stop();
    }

    private void HandleStates()
    {
        switch (movementController.CurrentState)
        {
            case WallClimbPlayerActorState.WallClimb when !movementController.CanClimb:
                movementController.StopClimbing();
                break;
            case WallClimbPlayerActorState.EnterToRoof:
                movementController.OnEnterToRoof();
                break;
            case WallClimbPlayerActorState.EndWallClimbProcess:
            // The condition belongs to Jump alone; EndWallClimbProcess hands over without it.
            case WallClimbPlayerActorState.Jump when movementController.HasJumped():
                HandOver(defaultActor);
                break;
            case WallClimbPlayerActorState.ShootRope when movementController.IsRopeDue():
                HandOver(ropeFlyActor, rope => rope.Play(shootInfo, false));
                break;
        }
    }

    /// <summary>
    /// Any value but exactly 1 clears the flag, so a release ends the jump input.
    /// </summary>
    private void OnJump(float value) => jumpInput = value == 1;
}
