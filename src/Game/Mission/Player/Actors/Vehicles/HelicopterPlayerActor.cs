/*
 * Passes the player's keys and camera position to a HelicopterVehicleParent, which does the
 * flying. OnPlay takes that object from the presenter, ProcessFixedUpdate feeds and steps it and
 * then aims the guns, and Stop lets go of it. ProcessUpdate switches the gun buttons and keeps the
 * rotor sound going. The id of that sound is kept in the vehicle's status and not in this actor,
 * so it outlasts Stop, and the next OnPlay can find it there.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Flies helicopters. They turn to where the player looks.</summary>
public sealed class HelicopterPlayerActor : FlyingPlayerActor, IHelicopterPlayerActor
{
    internal Template complexHelicopterPresenterPrefab = null!;

    [Inject] private IAirView helicopterView = null!;

    /// <summary>
    /// Set from OnPlay to Stop and null otherwise; ProcessFixedUpdate then does nothing.
    /// </summary>
    private HelicopterVehicleParent? helicopterVehicleParent;

    protected override IVehicleView VehicleView => helicopterView;
    protected override string CameraMode => CameraBehaviourNames.ThirdPersonVehicleWithGunCameraName;

    public void Play(int vehicleId) => Play<HelicopterStatus, IComplexHelicopterPresenter>(vehicleId, complexHelicopterPresenterPrefab);
    public void Play(HelicopterStatus helicopterStatus, IComplexHelicopterPresenter helicopterPresenter) => base.Play(helicopterStatus, helicopterPresenter);

    public override void ProcessUpdate()
    {
        // The lines below use the info, the status and the helicopter without a null check, so
        // they must not run when this returns false.
        if (!ProcessInside()) return;
        helicopterView.MainShootButtonToggle(!playerInWater && vehicleInfo!.MainGunAvailable);
        helicopterView.SecondShootButtonToggle(!playerInWater && vehicleInfo!.SecondGunAvailable);
        if (vehicleMotorInWater)
        {
            // Runs on every update under water, so after the first one the id is already NoSound.
            // That same value makes the next branch start the sound again once the motor is dry.
            StopRotorSound();
            VehicleBody.HasGravity = true;
        }
        else if (vehicleStatus!.EngineSoundID == VehicleStatus.NoSound) StartRotorSound();
        else HelicopterUtils.SoundProcess(soundManager, vehicleStatus.EngineSoundID, helicopterVehicleParent!.EngineForce);
    }

    public override void ProcessFixedUpdate()
    {
        if (helicopterVehicleParent is not { } helicopter || !HasVehicle) return;
        helicopter.engineOn = !vehicleMotorInWater;
        // Water overrides the keys. When the player is not obeyed, the look point lies one forward
        // vector behind the helicopter, as if the camera stood at its tail: at (0, 10, 0) facing
        // +Z it is (0, 10, -1), so the view runs along the nose.
        helicopter.SetInput(vehicleMotorInWater ? default : IsObeyed ? new(xAxis, climb, yAxis, cameraManager.GetGameCameraPosition())
            : new(0, 0, 0, vehicleTransform.Position - vehicleTransform.Forward));
        helicopter.FixedUpdateProcess();
        // The step above still runs under water; only aiming and the distance statistic are left
        // out.
        if (vehicleMotorInWater) return;
        VehicleUtils.SetAimGuns(cameraManager, vehiclePresenterInstance, Time.Delta);
        CountDistance(GameStatisticsType.DriveHelicopter);
    }

    /// <summary>The player's own rockets do not damage the helicopter.</summary>
    public override void Hit(HitParams hitParams)
    {
        if (hitParams.OtherId != playerManager.GetPlayerID()) base.Hit(hitParams);
    }

    public override void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode)
    {
        base.Explode(id, initiatorID, closestPoint, explosionDirection, damage, damageType, force, applyForceMode);
        // Asked after the base call, so there is no push if the player has no vehicle any more by
        // then.
        if (HasVehicle) VehicleBody.AddForceAt(explosionDirection * force, closestPoint, applyForceMode);
    }

    /// <summary>
    /// Goes by the engine and not by height: true without a helicopter or until the engine is
    /// ready, and false from then on, even if it still stands on its skids.
    /// </summary>
    public override bool IsOnGround() => helicopterVehicleParent?.IsEngineReady() != true;

    protected override void OnCheck() => Require(complexHelicopterPresenterPrefab is not null);

    protected override void OnPlay()
    {
        helicopterVehicleParent = ((IHelicopterPresenter)vehiclePresenterInstance!).GetHelicopterVehicle();
        helicopterVehicleParent.engineOn = true;
        // Must follow the assignment of helicopterVehicleParent, because the speed is passed on
        // only if that is set.
        UpdateStatsValues(default);
        // A rotor that still sounds from before keeps its id; starting a second sound would
        // overwrite it, and the first could no longer be stopped.
        if (vehicleStatus!.EngineSoundID == VehicleStatus.NoSound) StartRotorSound();
        playerWeaponManager.SetModificator(new HelicopterWeaponModificator());
    }

    protected override void OnDestroyed() => StopRotorSound();

    /// <summary>The rotor goes on turning and sounding for the next owner.</summary>
    protected override void Stop()
    {
        playerWeaponManager.SetModificator(null);
        helicopterVehicleParent = null;
        base.Stop();
    }

    protected override void UpdateStatsValues(StatsRecalculateEventParametrs parametrs)
    {
        base.UpdateStatsValues(parametrs);
        helicopterVehicleParent?.UpdateMoveParameters(new(statsManager.GetStatValue(StatTypes.CarSpeed)));
    }

    private void StartRotorSound() =>
        vehicleStatus!.EngineSoundID = HelicopterUtils.PlayBladeSound(soundManager, ((HelicopterInfo)vehicleInfo!).BladeSound, vehicleTransform);

    private void StopRotorSound()
    {
        HelicopterUtils.StopSound(soundManager, vehicleStatus!.EngineSoundID);
        vehicleStatus.EngineSoundID = VehicleStatus.NoSound;
    }

    /// <summary>Limits how far the guns turn from the nose.</summary>
    private sealed class HelicopterWeaponModificator : DefaultWeaponModificator
    {
        /// <summary>
        /// In radians: 60 and 45 degrees.
        /// </summary>
        private const float XMaxAngle = MathF.PI / 3, YMaxAngle = MathF.PI / 4;

        public override Vector3 ClampDirection(Transform muzzle, Vector3 direction) => ShotUtils.GetClampDirection(muzzle, direction, XMaxAngle, YMaxAngle);
    }
}
