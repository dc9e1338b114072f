/*
 * Holds the one actor that controls the player and passes frames, physics steps, collisions,
 * damage and questions on to it. PostResolved starts the actor for walking; ProcessNewActor then
 * records each change and announces it, and demands that the previous actor has stopped. Most
 * questions throw while there is no actor, whereas the frame and step methods just do nothing.
 */
using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Starts the player on foot; from then on the actors hand control to each other.</summary>
[PostResolveDependency(typeof(IPlayerManager), typeof(IDefaultPlayerActor), typeof(ICameraManager), typeof(IDefaultUIController))]
public sealed class CurrentActorProcessor() : Announcer<PlayerActorChangeEvent, PlayerActorEventParametrs>(forgets: false),
    ICurrentActorProcessor, IPostResolved
{
    /// <summary>
    /// Metres below a vehicle within which ground or water holds it. A helicopter whose rotor turns and a car that floats or lies on its roof are not in
    /// the air, although they do not stand on their wheels.
    /// </summary>
    private const float Low = 4;

    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IVehicleEntrance vehicleEntrance = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private IPlayerActor? currentActor;

    /// <summary>
    /// For calls that have no sensible answer without an actor. Members that may run earlier read
    /// currentActor and handle null themselves.
    /// </summary>
    private IPlayerActor Current => currentActor ?? throw new InvalidOperationException("The player has no actor yet.");

    public void PostResolved()
    {
        // Covers the presenter that exists now, while the listener below covers later ones. Both
        // come before Play, so the first actor starts with IK calls already routed here.
        playerManager.GetCurrentPlayerPresenter().SetIKReactable(this);
        playerManager.AddListener<PlayerPresenterChangeEvent>(OnPresenterChange, EventContextType.Scene);
        defaultPlayerActor.Play();
    }

    public void ProcessNewActor(IPlayerActor actor)
    {
        if (actor is null) throw new InvalidOperationException("Try set empty actor to processor");
        // Two running actors would both steer the same body. The test comes before the comparison
        // below, so even the current actor is refused if it reports itself again while it runs.
        if (currentActor is { } current && !current.IsStopped())
            throw new InvalidOperationException($"Try change not stopped current actor. Current actor:'{current}', disturber:'{actor}'");
        // An actor that stopped and starts again is no change, so listeners hear nothing.
        if (actor == currentActor) return;
        // Set before the event is raised, so that a listener who asks for the current actor gets
        // the new one.
        currentActor = actor;
        Events.RaiseEvent<PlayerActorChangeEvent>(default);
    }

    public IPlayerActor? GetCurrentActor() => currentActor;
    public bool IsCurrentActorHasVehicle() => currentActor is IPlayerActorWithVehicle;

    public bool IsCurrentActorHasVehicle([NotNullWhen(true)] out IPlayerActorWithVehicle? actor)
    {
        actor = currentActor as IPlayerActorWithVehicle;
        return actor is not null;
    }

    public bool GetPlayerPosition(out Vector3 position) => Current.GetPlayerPosition(out position);
    public Quaternion GetPlayerRotation() => Current.GetPlayerRotation();
    public Vector3 GetPlayerVelocity() => Current.GetPlayerVelocity();
    public Vector3 GetNPCTargetOffset() => Current.GetNPCTargetOffset();
    public bool IsCarIDPlayer(int id) => Current.IsCarIDPlayer(id);
    public bool IsPlayerCarDrive() => Current.IsPlayerVehicleDrive();

    /// <summary>
    /// False without an actor and while swimming. Someone on foot who has left the ground is in the
    /// air; a driver whose wheels hang 3 metres above the ground is not, because IsLow finds the
    /// ground.
    /// </summary>
    public bool IsInTheAir() => currentActor is { } actor and not ISwimmingPlayerActor && !actor.IsOnGround()
        && !(actor.IsPlayerVehicleDrive() && IsLow(playerManager.GetPlayerPosition()));

    public bool CurrentActorCanShoot() => Current.IsCanShoot();
    public bool CurrentActorCanRegenStamina() => Current.IsCanRegenStamina();
    public bool CurrentActorCanRegenBreath() => Current.IsCanRegenBreath();
    public void PlayerEnterInCollision(int ownerID, int otherID, Contact collision) => Current.OnPlayerCollisionEnter(ownerID, otherID, collision);

    public void PlayerTriggerEnter(Collider col, CollisionSensorType sensorType)
    {
        // The entrance is told whichever actor is in charge, and before that actor, which may
        // react to the same trigger.
        vehicleEntrance.Touch(col, sensorType);
        Current.OnPlayerTriggerEnter(col, sensorType);
    }

    public void PlayerTriggerExit(Collider col, CollisionSensorType sensorType)
    {
        vehicleEntrance.Leave(col, sensorType);
        Current.OnPlayerTriggerExit(col, sensorType);
    }

    public bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport) => Current.TeleportPlayer(position, rotation, isForceTeleport);
    public void PlayerStepOnJumper(Vector3 force) => Current.PlayerStepOnJumper(force);
    /// <summary>
    /// Clothes may be finished before the first actor starts; the call is then ignored.
    /// </summary>
    public void OnRedressFinished() => currentActor?.OnRedressFinished();

    public void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) => Current.PlayerHit(damage, damageType, hitPos, hitDir);

    public void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode) =>
        Current.PlayerExplode(explosionDirection, damageType, force, applyForceMode);

    public void PlayerDie() => Current.PlayerDie();
    public void PlayerResurrect() => Current.PlayerResurrect();
    public void ProcessPlayerAnimatorIK(int layerIndex) => Current.ProcessPlayerAnimatorIK(layerIndex);

    protected override void OnFrame() => currentActor?.ProcessUpdate();
    protected override void OnLateFrame() => currentActor?.ProcessLateUpdate();

    protected override void OnStep()
    {
        // Told before the step, because the actor may hand over during it. The tracker gets the
        // actor that began the step, or null.
        gameplayTrackingManager.ActiveActor(currentActor);
        currentActor?.ProcessFixedUpdate();
    }

    /// <summary>
    /// The ray starts 1 metre above the place and is 5 long, so it reaches 4 metres below. The
    /// raised start also finds ground that lies level with the place or slightly above it.
    /// </summary>
    private bool IsLow(Vector3 place) => waterManager.IsInWater(place - Vector3.UnitY * Low)
        || Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, Low + 1, out _, VehicleGlobalControlManager.GroundMaskStatic);

    /// <summary>
    /// IK calls come through the presenter, so a new one must be pointed here or the actor would no
    /// longer receive them.
    /// </summary>
    private void OnPresenterChange(PlayerEventParametrs parametrs) => parametrs.PresenterParametrs.NewPresenter.SetIKReactable(this);
}
