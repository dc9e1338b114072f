/*
 * Gives games at one place a common start and end. Play stores the place and settings and calls
 * BeginGame, which takes over the body; subclasses add their own setup there and later call
 * FinishGame or FailGame. Both lead to End, which reports the result and hands control to the
 * default actor. PostResolved must have run first, since it creates the event controller that End
 * and the listeners use.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Controls the player's body while he plays a game at one place. At the end another actor takes over, and listeners are
/// told, unless the player has died.
/// </summary>
[PostResolveDependency(typeof(ILoadSceneManager))]
public abstract class AdditionalActivityActor<TO, TS> : PlayerActor, IAdditionalActivityActor<TO, TS>, IPostResolved
    where TO : class, IAdditionalActivityObject where TS : class, IAdditionalActivityParameters
{
    internal AnimatorController animatorController = null!;

    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private readonly List<Collider> playerColliders = [];
    private EventController<ActivityActorFinishEvent, ActivityActorFinishData> eventController = null!;

    /// <summary>
    /// Created at the first request and then kept, so callers share one launcher.
    /// </summary>
    public IAdditionalActivityActorLauncher Launcher => field ??= new AdditionalActivityActorLauncher<TO, TS>(this);

    protected TO ActivityObject { get; private set; } = null!;
    protected TS Settings { get; private set; } = null!;

    /// <summary>The result of the game, which is passed to the listeners at its end.</summary>
    protected int Score { get; set; }

    /// <summary>
    /// An override must call this one, or raising the finish event and adding listeners would fail
    /// on null.
    /// </summary>
    public virtual void PostResolved() => eventController = new(loadSceneManager, autoUnloadSceneEvents: true);

    public override void Play() => throw new NotSupportedException("A game is played at a given place.");

    public void Play(TO activityObject, TS settings)
    {
        (ActivityObject, Settings, Score) = (activityObject, settings, 0);
        // Comes after the assignments because overrides of BeginGame read Settings, and because
        // subclasses may add to Score, which must start from 0.
        BeginGame();
    }

    public override bool IsOnGround() => true;
    public override bool IsCanRegenStamina() => false;
    public override bool IsCanRegenBreath() => false;

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        // The game is given up first, and then the default actor carries out the move.
        FailGame(force: false);
        return defaultActor.TeleportPlayer(position, rotation, isForceTeleport);
    }

    /// <summary>
    /// The amount of damage plays no part: any hit ends the game.
    /// </summary>
    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) => FailGame(force: true);

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        // FailGame would do nothing after the end, but the explosion would still be passed on
        // below.
        if (isStopped) return;
        FailGame(force: true);
        // Passed on after the handover, so that the actor now in control reacts to the explosion.
        currentActorProcessor.PlayerExplode(explosionDirection, damageType, force, applyForceMode);
    }

    public void AddListener<TA>(Action<ActivityActorFinishData> action, EventContextType eventContextType) where TA : ActivityActorFinishEvent =>
        eventController.AddListener<TA>(action, eventContextType);

    public void RemoveListener<TR>(Action<ActivityActorFinishData> action, EventContextType eventContextType) where TR : ActivityActorFinishEvent =>
        eventController.RemoveListener<TR>(action, eventContextType);

    protected override void OnCheck() => Require(animatorController is not null);

    protected virtual void BeginGame()
    {
        Begin();
        var presenter = TakeBody(animatorController);
        // Stops the body, which could otherwise carry its earlier movement into the game.
        presenter.GetRigidbody()!.Velocity = default;
        // The list is reused for each game, so colliders from the last one must go. They are only
        // collected here, not switched off.
        playerColliders.Clear();
        presenter.GetPlayerColliders(playerColliders, exceptSpecificColliders: true);
    }

    protected virtual void FinishGame() => End(success: true, defaultActor);

    /// <param name="force">Whether the player was thrown out of the game.</param>
    protected virtual void FailGame(bool force) => End(success: false, defaultActor);

    protected void End(bool success, IPlayerActor next)
    {
        // Makes a second ending harmless, for example when the player cancels a game that has
        // already finished: listeners hear of one result only.
        if (isStopped) return;
        // Raised before the handover, so listeners are told while this actor has not yet given up
        // control.
        eventController.RaiseEvent<ActivityActorFinishEvent>(new(ActivityObject, success, Score));
        HandOver(next);
    }

    protected override void Stop()
    {
        // A subclass may have switched the colliders off during the game; they must be on again
        // for the next actor.
        EnablePlayerColliders(true);
        base.Stop();
    }

    protected void EnablePlayerColliders(bool value)
    {
        foreach (var collider in playerColliders) collider.IsEnabled = value;
    }
}
