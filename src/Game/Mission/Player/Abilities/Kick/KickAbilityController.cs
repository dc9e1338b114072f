/*
 * Carries out a kick as a chain of states: Waiting, Turn, KickAnim, ApplyKick and back to Waiting.
 * ProcessUpdate moves on by at most one state per frame. The direction is chosen once at the start
 * and kept in way, which both the turning of the body and the final sweep use. ApplyKick pays the
 * stamina, looks for a target and passes the kick to the manager that owns it.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Lets the player kick things and people away.</summary>
public sealed class KickAbilityController : IAbility
{
    /// <summary>Seconds from one kick to the next.</summary>
    internal const float KickCooldown = 1.6f;

    /// <summary>
    /// HalfTurn / TurnTime is 1800 degrees per second, so even a half turn fits into the 0.1
    /// seconds of the Turn state. WaitAnimTime counts from the start of the kick, not from the
    /// firing of the animation.
    /// </summary>
    private const float TurnTime = 0.1f, HalfTurn = 180, AnimationWaitProcent = 0.26f, WaitAnimTime = 0.5f;
    private const float KickLength = 1.6f, KickCastRadius = 0.2f, AimLength = 10;

    private readonly int kickAnimationHash = PlayerAnimationsContainer.KickAnimationStateHash;
    /// <summary>
    /// Reused by each sweep, so only the first entries, as many as the sweep counted, belong to the
    /// current one.
    /// </summary>
    private readonly Hit[] kickCastResults = new Hit[10];

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IFactManager factManager = null!;

    private KickParametrs[] kickParametrs = [];
    private LayerMask layerMaskforKick;
    private Animator currentAnimator = null!;
    private IPlayerActor? currentActor;
    private KickState currentState;
    /// <summary>
    /// Level and of length one, set when the kick starts.
    /// </summary>
    private Vector3 way;
    /// <summary>
    /// Times the turn, the retry of the animation and the cooldown alike.
    /// </summary>
    private float kickStartTime;
    private bool kickInput, isActiveAlready;

    private enum KickState
    {
        Waiting = 0,
        Turn = 1,
        KickAnim = 2,
        ApplyKick = 3,
    }

    private Transform Body => playerManager.GetCurrentPlayerPresenter().GetTransform();

    public void SetParameters(BaseAbilityParametrs? abilityParameters)
    {
        if (abilityParameters is KickAbilityParametrs kick) (kickParametrs, layerMaskforKick) = (kick.KickParametrs, kick.LayerMaskForKick);
    }

    public bool IsActivated() => isActiveAlready;
    public void Activate() => isActiveAlready = true;

    /// <summary>A kick that was interrupted does not go on after a fall.</summary>
    public void Deactivate() => (isActiveAlready, currentState) = (false, KickState.Waiting);

    public void OnActorChange(IPlayerActor currentActor) => this.currentActor = currentActor;
    public void OnPresenterChange(IPlayerPresenter currentPlayerPresenter) => currentAnimator = currentPlayerPresenter.GetAnimator();

    public void ProcessUpdate()
    {
        // Until the kick lands he faces its way, even if he runs elsewhere. If he jumps, he kicks when he is down again.
        if (currentState != KickState.Waiting && currentActor?.IsOnGround() == true)
            Body.Rotation = Maths.RotateTowards(Body.Rotation, Maths.LookRotation(way), HalfTurn / TurnTime * Time.Delta);
        switch (currentState)
        {
            // Uses the kept key state, so holding the key down starts another kick as soon as one
            // is possible.
            case KickState.Waiting when kickInput && IsCanUseAbility():
                (kickStartTime, currentState, way) = (Time.Now, KickState.Turn, WayOfLook());
                break;
            case KickState.Turn when Time.Now - kickStartTime >= TurnTime:
                currentAnimator.Fire(kickAnimationHash);
                currentState = KickState.KickAnim;
                break;
            case KickState.KickAnim:
                var state = currentAnimator.State();
                // The animator may not have entered the kick state yet. From half a second after
                // the start the trigger is fired again each frame until it does, since the kick
                // cannot land before that.
                if (!state.Is(kickAnimationHash))
                {
                    if (Time.Now - kickStartTime >= WaitAnimTime) currentAnimator.Fire(kickAnimationHash);
                }
                else if (state.Time >= AnimationWaitProcent) currentState = KickState.ApplyKick;
                break;
            case KickState.ApplyKick:
                ApplyKick();
                break;
        }
    }

    /// <summary>
    /// The cooldown runs from the start of a kick, not its end: after one at 10.0 the next can
    /// begin just after 11.6. It is also false during a kick.
    /// </summary>
    public bool IsCanUseAbility() => currentState == KickState.Waiting && currentActor?.IsOnGround() == true
        && Time.Now - kickStartTime > KickCooldown && playerManager.IsEnoughStaminaForAction(StaminaActionType.Kick);

    public bool EnoughStatValue() => true;
    public void SetInput(float value) => kickInput = value >= 1;

    /// <summary>Towards what is under the crosshair, if his leg reaches it there; otherwise straight ahead as he looks.</summary>
    private Vector3 WayOfLook()
    {
        var (look, focus) = (Level(cameraManager.GetGameCameraForward()), cameraManager.GetCameraFocus(AimLength));
        var seen = Level(focus.RayHit.Point - Body.Position);
        // The direction to the thing seen is taken only if that thing has an id, lies on the side
        // he looks to, and is the first that the leg would hit that way. The test of the side
        // matters because the crosshair's ray starts at the camera, and its hit can be behind the
        // body.
        return focus.HittedId != -1 && Vector3.Dot(seen, look) > 0 && Sweep(seen, out _) == focus.HittedId ? seen : look;
    }

    private void ApplyKick()
    {
        // Reset first, so that an exception further down cannot leave the state here and repeat
        // the kick every frame.
        currentState = KickState.Waiting;
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseKickAbility, 1);
        // Paid even if the kick hits nothing.
        playerManager.ConfirmStaminaAction(StaminaActionType.Kick);
        gameplayTrackingManager.TrackEvent(TrackingId.Kick, 1);
        soundManager.Play("Attack/Melee", playerManager.GetPlayerPosition(), 0);

        // Sweeps anew, because the target may have moved since the direction was chosen.
        var target = Sweep(way, out var point);
        if (target != -1)
        {
            var owner = universalDialer.Dial<IKickableManager>(target);
            owner.Kick(target, ParametersFor(owner.GetTargetType()), point, way);
        }
        // Sent after a miss too, with −1 as the target.
        factManager.SendEvent(new KickObjectContainer(target));
    }

    private KickParametrs ParametersFor(EntityType type)
    {
        foreach (var one in kickParametrs)
            if (one.TargetType == type) return one;
        // Each type of target that the layer mask lets through needs an entry in the settings, or
        // the kick ends here.
        throw new InvalidOperationException($"Not found kick parameters for type: '{type}'.");
    }

    /// <summary>The id of the nearest thing that the leg would hit, or −1.</summary>
    private int Sweep(Vector3 way, out Vector3 point)
    {
        const float Ankle = 0.2f;
        playerManager.GetCurrentPlayerPresenter().GetBodyPartPosRot(HumanBone.Head, out var head, out _);
        var feet = Body.Position + Vector3.UnitY * Ankle;
        // The capsule stretches from 0.2 metres above the body's position to the head, so low and
        // high things are both hit.
        var count = Physics.SweepAll(Form.Capsule(feet, head, KickCastRadius), way, KickLength, kickCastResults, layerMaskforKick);
        var (id, nearest) = (-1, float.MaxValue);
        point = default;
        foreach (var hit in kickCastResults.AsSpan(0, count))
        {
            // Hits whose root has no id are passed over and do not count as the nearest.
            if (hit.Root.Get<IWithID>() is not { } entity) continue;
            // Squared distances are enough for a comparison. They are measured from the ankle, so
            // of two hits equally far ahead the lower one tends to win.
            var distance = Vector3.DistanceSquared(feet, hit.Point);
            if (distance < nearest) (id, nearest, point) = (entity.ID, distance, hit.Point);
        }
        return id;
    }

    /// <summary>
    /// Drops the height and restores the length to one: (3, −4, 4) becomes (0.6, 0, 0.8).
    /// </summary>
    private static Vector3 Level(Vector3 way) => Maths.Normalise(way with { Y = 0 });
}
