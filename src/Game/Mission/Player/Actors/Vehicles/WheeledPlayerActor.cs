namespace Ostrel.Zelkor.Mission;

/// <summary>On wheels or tracks: the engine sounds as hard as it works, and what slides cries.</summary>
public abstract class WheeledPlayerActor : DriverPlayerActor
{
    private const float ScreechChange = 20;

    /// <summary>Tyres begin to cry before they let go: from this change of speed on, and with all their voice at that one. Metres a second, each second.</summary>
    private const float StrainFrom = 6.5f, StrainTo = 13;

    private const float LeastScreech = 0.14f;

    /// <summary>Seconds before tyres that have stopped crying are silent, as they often begin again at once.</summary>
    private const float ScreechPatience = 0.4f;

    private const float StrainVoice = 0.9f, StrainChange = 8;

    /// <summary>Metres a second. More slowly they are not heard.</summary>
    private const float SlowestScreech = 3;

    private int screechSoundID = VehicleStatus.NoSound;
    private float curScreechPitch, curScreechVolume, strain, silentFor;
    private Vector3 lastVelocity;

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
            // Waiting for a start he may let it howl.
            var howl = IsObeyed ? 0 : MathF.Max(0, yAxis);
            engine.SetRpmPercentage(MathF.Max(howl, carVehicleParent!.GetTargetEnginePitch()));
            engine.Load = MathF.Max(howl, carVehicleParent.EngineForUpdate.actualInput);
            engine.EngineInwater = vehicleMotorInWater;
            engine.Update(Time.Delta);
        }
        // Slip is squared already, and to the ear a tenth of the strength is half the voice.
        var slip = MathF.Sqrt(carVehicleParent!.GetWheelScreechAmount()) * loudness;
        var screech = MathF.Sqrt(MathF.Max(slip, Strain() * StrainVoice));
        silentFor = screech > LeastScreech ? 0 : silentFor + Time.Delta;
        if (silentFor > ScreechPatience)
        {
            StopScreech();
            return;
        }
        if (!soundManager.IsPlaying(screechSoundID)) (curScreechVolume, screechSoundID) = (0, soundManager.Play(((CarInfo)vehicleInfo!).BrakeSound, vehicleTransform, 0));
        curScreechVolume = Maths.Lerp(curScreechVolume, screech, Time.Delta * ScreechChange);
        curScreechPitch = Maths.Lerp(curScreechPitch, screech * 0.3f + 0.8f, Time.Delta * ScreechChange);
        soundManager.SetParams(screechSoundID, curScreechVolume, curScreechPitch);
    }

    /// <summary>How hard the tyres hold on to the road, 0 to 1.</summary>
    private float Strain()
    {
        var velocity = VehicleBody.Velocity with { Y = 0 };
        var change = Time.Delta > 0 ? (velocity - lastVelocity).Length() / Time.Delta : 0;
        lastVelocity = velocity;
        // A crash is no braking.
        if (change > StrainTo * 3 || !IsOnGround() || velocity.Length() < SlowestScreech) change = 0;
        strain = Maths.Lerp(strain, Maths.InverseLerp(StrainFrom, StrainTo, change), MathF.Min(1, Time.Delta * StrainChange));
        return strain;
    }

    private void StopScreech()
    {
        soundManager.Stop(screechSoundID);
        screechSoundID = VehicleStatus.NoSound;
    }
}
