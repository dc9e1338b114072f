namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The player lies or tumbles limp. Movement keys nudge and roll the body; when it has come to rest, he gets up if he is alive.
/// </summary>
public sealed class RagdollPlayerActor : PlayerActor, IRagdollPlayerActor
{
    private const float MovementForceMultiplier = 5, MovementTorqueMultiplier = 200, MovementForceTimeout = 1;
    private const float HardWakeupAttemptForceMultiplier = 6, DamageForHardWakeupAttempt = 15;
    private const float RagdollImpulseMultiplier = 4, JumperTorque = 10, ForceForHitSound = 2;

    /// <summary>Seconds in which nobody attacks a player who lies on the ground: time to get up.</summary>
    private const float Mercy = 5;

    /// <summary>Seconds for which the movement keys roll the body. Then he gets up, whatever he holds.</summary>
    private const float Rolls = 1.5f;

    private const float HipHeight = 1, LyingHeight = 0.3f;

    /// <summary>Metres a second. A slower body counts as at rest.</summary>
    private const float AtRest = 2;

    private static readonly ForceCheckParametrs ForceCheck = new() { BigMassForceMultipler = 3, MinVelocityMagForBigMassMultipler = 2 };

    /// <summary>Health lost per second under water without breath.</summary>
    internal float zeroStaminaDamage = 5;

    [Inject] private IInputManager inputManager = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private PlayerRagdollController? ragdollController;
    private PlayerModelHelper? modelHelper;

    /// <summary>The position of each limb relative to the one that it hangs on.</summary>
    private Vector3[] joints = [];
    private IPlayerActor? nextActor;
    private Vector2 keyInput;
    private float lastForceTime, fellAt;
    private bool hasTriedInVain;
    private WaterInteractionType interactionType;
    private StuckBody stuck = null!;

    private PlayerRagdollController Doll => ragdollController!;
    private bool IsSteered => Time.Now - fellAt < Rolls;
    private Vector3 AlongSpine => Doll.GetHipsTransform().Up;

    public bool IsHelpless => !isStopped && Time.Now - fellAt < Mercy;
    public bool IsLying => !isStopped && playerManager.IsAlive() && GetPlayerVelocity().Length() < AtRest;

    public override void Play()
    {
        Begin();
        (fellAt, hasTriedInVain) = (Time.Now, false);
        var presenter = playerPresenter = playerManager.ChangePlayerPresenter<RagdollPlayerPresenter>();
        modelHelper = presenter.GetModelHelper()!;
        joints = Array.ConvertAll(modelHelper.Rigidbodies, static limb => limb.Transform.LocalPosition);
        ragdollController = new PlayerRagdollController(this, presenter.GetAnimator(), presenter.GetTransform(),
            modelHelper, presenter.GetCameraTarget(), playerManager.GetGroundedLayerMask());
        stuck = new StuckBody(playerManager.GetGroundedLayerMask());
        // Puts the camera's target in its place before the camera begins.
        ragdollController.ProcessFixedUpdate();
        cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Ragdoll);
        cameraManager.SetFollowTarget(presenter.GetCameraTarget(), true);
        inputManager.SubscribeToInputEvent(InputType.HorizontalMove, UpdateXInput, true);
        inputManager.SubscribeToInputEvent(InputType.VerticalMove, UpdateYInput, true);
        defaultUIController.ToggleParachuteButton(false);
        if (playerManager.IsAlive())
        {
            defaultView.Open();
            defaultView.ChangeRightControlPanel(RightControllPanelType.Ragdoll);
        }
        nextActor = null;
    }

    public void Play(IPlayerActor? actorAfterStandUp, Vector3 velocity)
    {
        Play();
        nextActor = actorAfterStandUp;
        Doll.GetHipsRigidbody().AddForce(velocity * RagdollImpulseMultiplier, ForceMode.VelocityChange);
    }

    public override void ProcessUpdate()
    {
        if (Doll.GetStandUpState() || !playerManager.IsAlive()) stuck.Forget();
        else if (stuck.IsStuck(Doll.GetHipsTransform().Position, out var place)) GetUpAt(place);
        Doll.ProcessUpdate();
    }

    public override void ProcessLateUpdate() => Doll.ProcessLateUpdate();

    public override void ProcessFixedUpdate()
    {
        if (playerManager.IsAlive() && IsSteered) Steer();
        interactionType = waterManager.GetWaterInteractionType(Doll.GetHipsTransform().Position);
        Doll.ApplyResistance(interactionType == WaterInteractionType.Underwater ? ResistanceType.Water : ResistanceType.Air);
        Doll.ProcessFixedUpdate();
        if (interactionType == WaterInteractionType.Underwater) Breathe();
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision)
    {
        var isHard = ModelUtils.IsEnoughForceForRagdoll(collision, Doll.GetHipsTransform().Forward, ForceCheck, out var speed);
        if (isHard && collision.OtherBody is not null) Doll.SetStandUpState(false);
        if (speed > ForceForHitSound && !Doll.GetStandUpState())
            soundManager.SetVolume(soundManager.Play("Hit/BodyToBody", collision.Point.Point, 0), ModelUtils.LoudnessOf(speed));
    }

    public override bool GetPlayerPosition(out Vector3 position)
    {
        position = isStopped ? default : Doll.GetHipsTransform().Position;
        return !isStopped;
    }

    public override Quaternion GetPlayerRotation() => Doll.GetHipsTransform().Rotation;
    public override Vector3 GetPlayerVelocity() => ragdollController?.GetVelocity() ?? default;
    public override Vector3 GetNPCTargetOffset() => Doll.GetHipsTransform().Position - playerManager.GetCurrentPlayerPresenter().GetTransform().Position;
    public override bool IsCanRegenStamina() => false;

    /// <summary>Also true for a falling body.</summary>
    public override bool IsOnGround() => Doll.GetHipsRigidbody().Velocity.Y < 0.1f;

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        if (!isForceTeleport || ragdollController is null) return false;
        // Stops getting up: otherwise the player would stay where he fell.
        Doll.SetStandUpState(false);
        PlayerActorUtils.TeleportPlayer(playerManager.GetCurrentPlayerPresenter(), position, rotation);
        // A hard fall may have driven a limb through the ground, which would pull the whole body after it.
        for (var i = 1; i < joints.Length; i++) modelHelper!.Rigidbodies[i].Transform.LocalPosition = joints[i];
        // The place is meant for the feet. The hips must be higher, or the limbs would start in the ground and stay there.
        Doll.GetHipsTransform().Place(position + Vector3.UnitY * HipHeight, rotation);
        Doll.MoveCameraTarget();
        return true;
    }

    public override void PlayerStepOnJumper(Vector3 force)
    {
        foreach (var body in modelHelper!.Rigidbodies) body.Velocity = force;
        Doll.GetHipsRigidbody().AddTorque(-AlongSpine * JumperTorque, ForceMode.VelocityChange);
    }

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) =>
        ShowHit(damageType, hitPos, hitDir, onlyBullets: true);

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        var bodies = modelHelper!.Rigidbodies;
        foreach (var body in bodies) body.AddForce(explosionDirection * (force / bodies.Length), applyForceMode);
    }

    public override void PlayerDie() => Doll.SetStandUpState(false);

    public override void PlayerResurrect() => HandOver(defaultActor);

    public bool IsRagdollCanWakeUp() => playerManager.IsAlive();

    public void RagdollEndStandUp()
    {
        if (nextActor is not null) HandOver(nextActor);
        else HandOver(defaultActor, static walker => walker.Play(interpolate: true));
    }

    /// <summary>
    /// The body has no room to get up, so it throws itself about, which hurts. It does not do so while the player steers. If that was in vain, he gets
    /// up at the nearest free place: otherwise a body between two walls would beat itself to death.
    /// </summary>
    public void RagdollFailWakeupAttempt()
    {
        if (hasTriedInVain)
        {
            if (stuck.FindRoom(Doll.GetHipsTransform().Position, out var place)) GetUpAt(place);
            return;
        }
        if (keyInput != default && IsSteered) return;
        hasTriedInVain = true;
        var up = AlongSpine;
        foreach (var body in modelHelper!.Rigidbodies) body.AddForce(up * HardWakeupAttemptForceMultiplier, ForceMode.VelocityChange);
        Hurt(DamageForHardWakeupAttempt, DamageType.Simple, Doll.GetHipsTransform().Position, up);
    }

    protected override void Stop()
    {
        (ragdollController, modelHelper) = (null, null);
        inputManager.UnsubscribeFromInputEvent(InputType.HorizontalMove, UpdateXInput);
        inputManager.UnsubscribeFromInputEvent(InputType.VerticalMove, UpdateYInput);
        base.Stop();
    }

    private void GetUpAt(Vector3 place)
    {
        var hips = Doll.GetHipsTransform();
        var rotation = hips.Rotation;
        PlayerActorUtils.TeleportPlayer(playerManager.GetCurrentPlayerPresenter(), place, Quaternion.Identity);
        hips.Place(place + Vector3.UnitY * LyingHeight, rotation);
        Doll.SetStandUpState(true);
    }

    private void Steer()
    {
        var up = AlongSpine;
        if (keyInput.X != 0)
            foreach (var body in modelHelper!.Rigidbodies) body.AddTorque(-up * (keyInput.X * MovementTorqueMultiplier), ForceMode.Acceleration);
        if (keyInput.Y == 0 || Time.Now - lastForceTime <= MovementForceTimeout) return;
        lastForceTime = Time.Now;
        Doll.GetHipsRigidbody().AddForce(up * (keyInput.Y * MovementForceMultiplier), ForceMode.VelocityChange);
        Doll.GetChestRigidbody().AddForce(up * (keyInput.Y * MovementForceMultiplier), ForceMode.VelocityChange);
    }

    private void Breathe()
    {
        if (playerManager.IsEnoughBreathForAction(BreathActionType.Underwater)) playerManager.ConfirmBreathAction(BreathActionType.Underwater);
        else Hurt(zeroStaminaDamage * Time.Delta, DamageType.Water, default, default);
    }

    private void Hurt(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) => playerManager.Hit(new HitParams
    {
        OwnerId = playerManager.GetPlayerID(),
        OtherId = -1,
        Damage = damage,
        DamageType = damageType,
        HitPos = hitPos,
        HitDir = hitDir,
    });

    private void UpdateXInput(float value) => keyInput.X = MathF.Abs(value) < 0.01f ? 0 : value;
    private void UpdateYInput(float value) => keyInput.Y = MathF.Abs(value) < 0.01f ? 0 : value;
}
