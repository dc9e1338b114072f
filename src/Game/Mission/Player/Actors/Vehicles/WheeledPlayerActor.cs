namespace Ostrel.Zelkor.Mission;

/// <summary>On wheels or tracks: the engine sounds as hard as it works, and what slides cries.</summary>
public abstract class WheeledPlayerActor : DriverPlayerActor
{
    private const float ScreechChange = 20;

    private int screechSoundID = VehicleStatus.NoSound;
    private float curScreechPitch, curScreechVolume;

    /// <summary>What drives it; none for a wreck.</summary>
    protected CarVehicleParent? carVehicleParent;

    protected CarStatus? Car => vehicleStatus as CarStatus;

    public override bool IsOnGround() => carVehicleParent?.groundedWheels > 0;
    public override float GetVehicleHP() => vehicleHP;
    public override float GetVehicleMaxHP() => vehicleMaxHP;

    protected override void OnPlay() => carVehicleParent = ((ICarPresenter)vehiclePresenterInstance!).GetCarVehicle();

    protected override void OnDestroyed()
    {
        Car!.ResetSoundController();
        carVehicleParent = null;
    }

    protected override void Stop()
    {
        Car?.CarSoundController?.SetPlayerMod(false, fast: false);
        StopScreech();
        carVehicleParent = null;
        base.Stop();
    }

    /// <summary>Once a frame.</summary>
    /// <param name="loudness">Of the tyres, 0 to 1.</param>
    protected void Sound(float loudness)
    {
        if (Car?.CarSoundController is { } engine)
        {
            // Whoever waits for a start may let it howl.
            var howl = IsObeyed ? 0 : MathF.Max(0, yAxis);
            engine.SetRpmPercentage(MathF.Max(howl, carVehicleParent!.GetTargetEnginePitch()));
            engine.Load = MathF.Max(howl, carVehicleParent.EngineForUpdate.actualInput);
            engine.EngineInwater = vehicleMotorInWater;
            engine.Update(Time.Delta);
        }
        var screech = carVehicleParent!.GetWheelScreechAmount();
        if (screech <= 0)
        {
            StopScreech();
            return;
        }
        if (!soundManager.IsPlaying(screechSoundID)) screechSoundID = soundManager.Play(((CarInfo)vehicleInfo!).BrakeSound, vehicleTransform, 0);
        curScreechVolume = Maths.Lerp(curScreechVolume, screech * loudness, Time.Delta * ScreechChange);
        curScreechPitch = Maths.Lerp(curScreechPitch, screech * 0.5f + 0.5f, Time.Delta * ScreechChange);
        soundManager.SetParams(screechSoundID, curScreechVolume, curScreechPitch);
    }

    private void StopScreech()
    {
        soundManager.Stop(screechSoundID);
        screechSoundID = VehicleStatus.NoSound;
    }
}
