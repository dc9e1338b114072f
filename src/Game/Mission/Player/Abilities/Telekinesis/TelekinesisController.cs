/*
 * Lifts a target by steering its velocity towards a point in front of the camera. SetInput only
 * records the key; ProcessFixedUpdate acts on it. While waiting, Look picks the target and Begin
 * starts the lift; Hold then decides in each step whether to go on, and Carry moves the target. A
 * reason to stop only sets EndTelekinesis, and End cleans up in the next step, except that
 * Deactivate calls End at once.
 */
using Anim = Ostrel.Zelkor.Mission.PlayerAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>Holds a thing under the crosshair in the air before the player, and throws it when he releases the key.</summary>
public sealed class TelekinesisController : IAbility
{
    private const float WaitAnimTime = 0.5f, TelekinesisLength = 10, TelekinesisCoolDown = 0.2f;
    private const float MaxVelocity = 15, DistanceVelocityCoef = 5, MinDistanceToCrosshair = 0.5f;

    private const int NoTarget = -1;

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;

    private Animator? currentAnimator;
    private IPlayerActor? currentActor;
    private TelekinesisState currentState;
    /// <summary>
    /// Refreshed only while waiting, so during a lift it keeps the result from the step in which
    /// the lift began.
    /// </summary>
    private CameraRayResult lastResult;
    private float tkStartTime, tkCoolDownStartTime, distanceToTarget;
    private int currentTargetID = NoTarget, powerLayer;
    private bool tkInput, grabbed, isActiveAlready;

    /// <summary>The key went down, and that press has not done anything yet.</summary>
    private bool isAsked;

    /// <summary>The key was let go again at once: the thing stays up until the next press.</summary>
    private bool isLatched;

    private enum TelekinesisState
    {
        Waiting = 0,
        Process = 1,
        EndTelekinesis = 2,
    }

    /// <summary>The manager to which the thing belongs now. A car goes to another manager when it is lifted.</summary>
    private ITelekinesisReactable Owner => universalDialer.Dial<ITelekinesisReactable>(currentTargetID);

    /// <summary>
    /// The range is measured from the player, while the holding distance set in Begin is measured
    /// from the camera.
    /// </summary>
    private bool IsHaveTargetInRange =>
        currentTargetID >= 0 && Owner.GetTransformForGrab(currentTargetID) is { IsAlive: true, Object.IsActiveInHierarchy: true } target
        && Vector3.Distance(target.Position, playerManager.GetPlayerPosition()) <= TelekinesisLength;

    public bool IsActivated() => isActiveAlready;

    public void Activate()
    {
        if (isActiveAlready) return;
        playerWeaponManager.AddListener<PlayerShotEvent>(OnPlayerShootEvent, EventContextType.Scene);
        isActiveAlready = true;
    }

    /// <summary>Lets go of the thing, which would float on otherwise.</summary>
    public void Deactivate()
    {
        if (currentState != TelekinesisState.Waiting) End();
        playerWeaponManager.RemoveListener<PlayerShotEvent>(OnPlayerShootEvent, EventContextType.Scene);
        isActiveAlready = false;
    }

    public void OnActorChange(IPlayerActor currentActor) => this.currentActor = currentActor;

    public void OnPresenterChange(IPlayerPresenter currentPlayerPresenter)
    {
        currentAnimator = currentPlayerPresenter.GetAnimator();
        // Marks the layer index as unknown; Begin looks it up in the new animator.
        powerLayer = -1;
    }

    public void ProcessFixedUpdate()
    {
        switch (currentState)
        {
            case TelekinesisState.Waiting:
                Look();
                if (isAsked && Time.Now - tkCoolDownStartTime >= TelekinesisCoolDown && IsCanUseAbility()) Begin();
                // Cleared after the attempt, so a tap that came and went between two steps still
                // gets one try. A press during the cooldown waits while the key is held: pressed
                // 0.1 s after the last end, it can start at 0.2 s.
                isAsked &= tkInput;
                break;
            case TelekinesisState.Process:
                Hold();
                break;
            case TelekinesisState.EndTelekinesis:
                End();
                break;
        }
    }

    public bool IsCanUseAbility() => lastResult.GotObject && playerManager.IsEnoughStaminaForAction(StaminaActionType.Telekinesis) && IsHaveTargetInRange;

    public bool EnoughStatValue() => true;

    public void SetInput(float value)
    {
        var wasHeld = tkInput;
        tkInput = value >= 1;
        // Only the change from up to down counts as a press; a key held on does not ask again.
        isAsked |= tkInput && !wasHeld;
    }

    private void OnPlayerShootEvent(PlayerShotEventParametrs parametrs) => currentState = TelekinesisState.EndTelekinesis;

    /// <summary>The last target stays the target as long as it can be seen, because few players can keep the crosshair still.</summary>
    private void Look()
    {
        lastResult = cameraManager.GetCameraFocus(-1);
        // A hit without an id does not replace the target. If the crosshair slides from a crate to
        // a bare wall, the crate stays the target until it leaves the view or its owner has no
        // transform for it.
        if (lastResult is { GotObject: true, HittedId: not NoTarget }) currentTargetID = lastResult.HittedId;
        else if (currentTargetID != NoTarget
            && (Owner.GetTransformForGrab(currentTargetID) is not { } target || !cameraManager.IsInCameraFrustrum(target.Position)))
            currentTargetID = NoTarget;
    }

    private void Begin()
    {
        distanceToTarget = Vector3.Distance(cameraManager.GetGameCameraPosition(), Owner.GetTransformForGrab(currentTargetID)!.Position);
        // An exit trigger still pending from the last lift could otherwise cut the new animation
        // short.
        currentAnimator!.Unfire(Anim.TelekinesisExitAnimationHash);
        currentAnimator.Fire(Anim.TelekinesisAnimationHash);
        if (powerLayer < 0) powerLayer = currentAnimator.FindLayer(Anim.PowerLayerName);
        (tkStartTime, grabbed, isAsked, isLatched, currentState) = (Time.Now, false, false, false, TelekinesisState.Process);
    }

    private void Hold()
    {
        if (playerManager.IsAttacking()) currentState = TelekinesisState.EndTelekinesis;
        else if (!currentAnimator!.State(powerLayer).Is(Anim.TelekinesisAnimationHash))
        {
            // Before the first grab the animation may not have started yet, so the step just
            // waits. After it, leaving the animation ends the lift.
            if (grabbed) currentState = TelekinesisState.EndTelekinesis;
        }
        else if (currentActor?.IsOnGround() != true) currentState = TelekinesisState.EndTelekinesis;
        else
        {
            if (currentTargetID >= 0) Carry();
            // After a short press the thing stays up until the next one. After a long one it falls when he lets go.
            var isLong = Time.Now - tkStartTime >= WaitAnimTime;
            // isLatched is updated after this test, or the release of a long press would latch the
            // thing instead of dropping it. Released at 0.2 s, it latches and a later press ends
            // the lift; released at 2 s, the lift ends. Stamina and range count only from 0.5 s
            // on.
            if (isLong && ((isLatched ? isAsked : !tkInput) || !IsCanUseAbility())) currentState = TelekinesisState.EndTelekinesis;
            isLatched |= !tkInput;
            isAsked &= tkInput;
        }
    }

    private void Carry()
    {
        var (owner, ahead) = (Owner, cameraManager.GetGameCameraForward());
        if (owner.GetTransformForGrab(currentTargetID) is not { IsAlive: true } target)
        {
            currentState = TelekinesisState.EndTelekinesis;
            return;
        }
        var holdPoint = cameraManager.GetGameCameraPosition() + ahead * distanceToTarget;
        var distanceToCrosshair = Vector3.Distance(target.Position, holdPoint);
        // With the target 1 to the side, the offset including ahead is about 1.41 long, and times
        // 5 that gives a speed of 7.1. At 2 to the side it is 2.24 times 10, or 22.4, which is cut
        // to 15.
        var velocity = distanceToCrosshair > MinDistanceToCrosshair
            ? (holdPoint + ahead - target.Position) * (distanceToCrosshair * DistanceVelocityCoef) : Vector3.Zero;
        if (velocity.Length() > MaxVelocity) velocity = Maths.Normalise(velocity) * MaxVelocity;
        owner.Grab(currentTargetID, velocity);
        grabbed = true;
        playerManager.ConfirmStaminaAction(StaminaActionType.Telekinesis);
        statusEffectManager.AddStatus(StatusEffectType.Telekinetic, currentTargetID, playerManager.GetPlayerID(), holdPoint);
    }

    private void End()
    {
        // The owner is found through the id, so the id may be cleared only after this call.
        Owner.GrabEnd(currentTargetID);
        currentAnimator?.Fire(Anim.TelekinesisExitAnimationHash);
        (grabbed, isAsked, tkCoolDownStartTime, currentState, currentTargetID) = (false, false, Time.Now, TelekinesisState.Waiting, NoTarget);
    }
}
