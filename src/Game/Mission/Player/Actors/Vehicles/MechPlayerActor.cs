/*
 * Turns the keys into throttle and steering for a MechVehicleParent, relative to the camera and
 * not to the hull. OnPlay takes that object from the presenter, turns the GPS on and starts the
 * engine sound; Stop undoes this before the base class cleans up. Each fixed update sets the input
 * through ProcessMovement, removes upward speed and then steps the mech. The guns are aimed
 * separately, in the late update.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Walks in a mech. It goes in the direction of the keys, as the camera sees it.</summary>
public sealed class MechPlayerActor : DriverPlayerActor, IMechPlayerActor
{
    /// <summary>
    /// The first two are in degrees. FrontBlockAngle both separates front from back and is the
    /// angle at which steering reaches its full value of 1.
    /// </summary>
    private const float FrontBlockAngle = 90, SteerBlindArea = 0.1f, EngineTail = 2;

    /// <summary>Degrees by which the mech steers at least towards a place behind it. With fewer it would stop halfway.</summary>
    private const float LeastTurnBack = 45;

    internal Template complexMechPresenterPrefab = null!;

    [Inject] private IMechView mechView = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private IGpsManager gpsManager = null!;

    private MechVehicleParent? mechVehicleParent;
    /// <summary>
    /// Kept here and not in the vehicle's status, so Stop has to end the sound before it forgets
    /// the id.
    /// </summary>
    private int engineSoundID = VehicleStatus.NoSound;

    protected override IVehicleView VehicleView => mechView;
    protected override IVehicleInteractUIController InteractControls => defaultUIController;
    protected override string CameraMode => CameraBehaviourNames.ThirdPersonVehicleWithGunCameraName;
    protected override string CameraModeInWater => CameraMode;

    public void Play(int vehicleId) => Play<MechStatus, IComplexMechPresenter>(vehicleId, complexMechPresenterPrefab);
    public void Play(MechStatus status, IComplexMechPresenter presenter) => base.Play(status, presenter);

    public override void ProcessUpdate() => ProcessInside();

    public override void ProcessFixedUpdate()
    {
        if (mechVehicleParent is not { } mech || !HasVehicle) return;
        mech.VehicleEnv = playerInWater ? VehicleEnvironment.Water : VehicleEnvironment.None;
        ProcessMovement(mech);
        // The mech is too heavy to be lifted off the ground.
        if (VehicleBody.Velocity.Y > 0) VehicleBody.Velocity = VehicleBody.Velocity with { Y = 0 };
        // Comes last, so that the step works with the throttle, the steering and the velocity set
        // just above.
        mech.FixedUpdateProcess();
    }

    /// <summary>The arms follow the crosshair.</summary>
    public override void ProcessLateUpdate()
    {
        if (HasVehicle && !isStopped) VehicleUtils.SetAimGunsFocus(cameraManager, vehiclePresenterInstance, Time.Delta);
    }

    public override Vector3 GetPlayerVelocity() => isPlayerDead ? default : base.GetPlayerVelocity();
    public override bool IsOnGround() => true;
    public override bool IsCanRegenBreath() => true;

    public override void Hit(HitParams hitParams)
    {
        if (hitParams.OtherId != playerManager.GetPlayerID() && !playerManager.Immortal()) base.Hit(hitParams);
    }

    public override void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode)
    {
        // The base method is not called, so a blast only pushes the mech and the damage value goes
        // unused.
        if (HasVehicle) VehicleBody.AddForceAt(explosionDirection * force * vehicleInfo!.ExplosionForceMultiplier, closestPoint, applyForceMode);
    }

    protected override void OnCheck() => Require(complexMechPresenterPrefab is not null);

    protected override void OnPlay()
    {
        mechVehicleParent = ((IMechPresenter)vehiclePresenterInstance!).GetMechVehicle();
        gpsManager.SetActiveGps(true);
        engineSoundID = soundManager.Play(((CarInfo)vehicleInfo!).TrafficEngineSound, vehicleTransform, EngineTail);
        // The engine starts when the hatch closes, so the hatch is closed here even if it was not open.
        Seat.SetCurrentDoorState(VehicleSit.DoorState.CLOSEPROCESS);
    }

    protected override void Stop()
    {
        soundManager.Stop(engineSoundID);
        engineSoundID = VehicleStatus.NoSound;
        gpsManager.SetActiveGps(false);
        mechVehicleParent = null;
        base.Stop();
    }

    private void ProcessMovement(MechVehicleParent mech)
    {
        var forward = Maths.Normalise(cameraManager.GetGameCameraForward() with { Y = 0 });
        // The cross product points to the camera's right: for forward (0, 0, 1) it is (1, 0, 0).
        var wanted = forward * yAxis + Vector3.Cross(Vector3.UnitY, forward) * xAxis;
        // The part of the wanted direction that lies along the nose. It is negative for places
        // behind, which makes the mech walk backwards, and 0 for a place exactly to the side,
        // where it only turns.
        var ahead = vehicleTransform.DirectionToLocal(wanted).Z;
        mech.SetAccel(playerInWater || !IsObeyed || MathF.Abs(Speed) >= speedLimit ? 0 : MathF.Min(accInputLimit, ahead), parking: false);

        // Without a key there is no direction to normalise, so the angle is set to 0 and the mech
        // does not steer.
        var angle = wanted == default ? 0 : Maths.SignedAngle(Maths.Normalise(vehicleTransform.Forward with { Y = 0 }), Maths.Normalise(wanted), Vector3.UnitY);
        // The mech walks backwards to places behind it.
        if (MathF.Abs(angle) > FrontBlockAngle) angle = Maths.Sign(angle) * MathF.Max(LeastTurnBack, MathF.Abs(angle) - FrontBlockAngle);
        // Examples: 45 degrees gives 0.5. 120 degrees is 30 past the side, is raised to 45 and
        // gives 0.5; 170 gives 80 and so 0.89. Places to the left give the same values with a
        // minus. Angles up to a tenth of a degree count as straight on, so the mech does not keep
        // correcting its course.
        mech.SetSteer(MathF.Abs(angle) > SteerBlindArea ? angle / FrontBlockAngle : 0);
    }
}
