/*
 * Turns the player's input into flight. OnPlay fetches the plane's physics object from its
 * presenter, and each physics step gives that object input and medium before it advances. The
 * frame update reads the same object for the engine sound. Stop clears it, after which the physics
 * step does nothing.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Flies planes. A player who gets out stands beside the door at once, or falls if the plane is in the air.</summary>
public sealed class AircraftPlayerActor : FlyingPlayerActor, IAircraftPlayerActor
{
    internal Template complexAircraftPresenterPrefab = null!;

    [Inject] private IAircraftView aircraftView = null!;

    private AircraftVehicleParent? aircraftVehicleParent;

    protected override IVehicleView VehicleView => aircraftView;
    protected override bool FallsOutOfWreck => true;

    public void Play(int vehicleId) => Play<AircraftStatus, IComplexAircraftPresenter>(vehicleId, complexAircraftPresenterPrefab);

    public override void ProcessUpdate()
    {
        // On false the driver or the plane is gone, and Stop may have cleared the field that is
        // read next without a null check.
        if (!ProcessInside()) return;
        // The floor of 0.01 prevents a division by zero. A force of 30 out of 120 gives 0.25.
        var force = aircraftVehicleParent!.EngineForce / MathF.Max(aircraftVehicleParent.GetMaxForce(), 0.01f);
        SoundEngine(vehicleMotorInWater ? 0 : 1, force);
    }

    public override void ProcessFixedUpdate()
    {
        if (aircraftVehicleParent is not { } aircraft || !HasVehicle) return;
        // Zero is passed on purpose, so that the last stick position does not linger while the
        // motor is under water or the controls are not obeyed.
        aircraft.SetInput(vehicleMotorInWater || !IsObeyed ? default : new(xAxis, climb, yAxis));
        aircraft.VehicleEnv = vehicleMotorInWater ? VehicleEnvironment.Water : VehicleEnvironment.None;
        aircraft.FixedUpdateProcess(false);
        VehicleUtils.SetAimGuns(cameraManager, vehiclePresenterInstance, Time.Delta);
        CountDistance(GameStatisticsType.DrivePlane);
    }

    public override bool IsCanShoot() => true;
    public override bool IsOnGround() => aircraftVehicleParent?.IsOnGround() == true;
    public override void LeaveVehicle() => SetupDefaultActor();

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        if (isForceTeleport) aircraftVehicleParent?.SetTeleportState(true);
        return base.TeleportPlayer(position, rotation, isForceTeleport);
    }

    protected override void OnCheck() => Require(complexAircraftPresenterPrefab is not null);

    protected override void OnPlay()
    {
        // This must come before UpdateStatsValues, which skips SetMoveValues while the field is
        // null.
        aircraftVehicleParent = ((IAircraftPresenter)vehiclePresenterInstance!).GetAircraftVehicle();
        aircraftVehicleParent.SetEulerAngles(Maths.ToEuler(vehicleStatus!.LastWorldRotation));
        UpdateStatsValues(default);
        StartEngineSound(((AircraftInfo)vehicleInfo!).EngineSound);
    }

    protected override void Stop()
    {
        aircraftVehicleParent = null;
        base.Stop();
    }

    protected override void UpdateStatsValues(StatsRecalculateEventParametrs parametrs)
    {
        base.UpdateStatsValues(parametrs);
        if (HasVehicle) aircraftVehicleParent?.SetMoveValues(speedLimit);
    }
}
