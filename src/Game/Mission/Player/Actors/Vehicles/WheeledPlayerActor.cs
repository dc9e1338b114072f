namespace Ostrel.Zelkor.Mission;

/// <summary>The base of actors that drive on wheels or tracks: the sounds of the engine and of sliding tyres.</summary>
public abstract class WheeledPlayerActor : DriverPlayerActor
{
    private const float ScreechChange = 20;

    /// <summary>How many times as loud as their slip tyres screech. In most bends they hardly slip.</summary>
    private const float ScreechVoice = 8;

    private int screechSoundID = VehicleStatus.NoSound;
    private float curScreechPitch, curScreechVolume;

    /// <summary>The physics of the vehicle; null for a wreck.</summary>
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

    /// <summary>Call it once a frame.</summary>
    /// <param name="loudness">The loudness of the tyres, from 0 to 1.</param>
    protected void Sound(float loudness)
    {
        if (Car?.CarSoundController is { } engine)
        {
            // A player who waits for the start of a race can let the engine howl.
            var howl = IsObeyed ? 0 : MathF.Max(0, yAxis);
            engine.SetRpmPercentage(MathF.Max(howl, carVehicleParent!.GetTargetEnginePitch()));
            engine.Load = MathF.Max(howl, carVehicleParent.EngineForUpdate.actualInput);
            engine.EngineInwater = vehicleMotorInWater;
            engine.Update(Time.Delta);
        }
        var slip = carVehicleParent!.GetWheelScreechAmount();
        if (slip <= 0)
        {
            StopScreech();
            return;
        }
        if (!soundManager.IsPlaying(screechSoundID))
            (curScreechVolume, screechSoundID) = (0, soundManager.Play(((CarInfo)vehicleInfo!).BrakeSound, vehicleTransform, 0));
        curScreechVolume = Maths.Lerp(curScreechVolume, MathF.Min(1, slip * loudness * ScreechVoice), Time.Delta * ScreechChange);
        curScreechPitch = Maths.Lerp(curScreechPitch, slip * 0.5f + 0.5f, Time.Delta * ScreechChange);
        soundManager.SetParams(screechSoundID, curScreechVolume, curScreechPitch);
    }

    private void StopScreech()
    {
        soundManager.Stop(screechSoundID);
        screechSoundID = VehicleStatus.NoSound;
    }
}
