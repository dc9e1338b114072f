namespace Ostrel.Zelkor.Mission;

/// <summary>The base of actors that drive on wheels or tracks: the sounds of the engine and of sliding tyres.</summary>
public abstract class WheeledPlayerActor : DriverPlayerActor
{
    private const float ScreechChange = 20;

    /// <summary>The changes of speed, in m/s², that make tyres screech before they slide.</summary>
    private const float
        StrainFrom = 6.5f, // from here on they screech
        StrainTo = 13; // here they are loudest

    private const float LeastScreech = 0.14f;

    /// <summary>Seconds for which the sound of the tyres is kept after they have stopped, because they often begin again at once.</summary>
    private const float ScreechPatience = 0.4f;

    private const float StrainVoice = 0.9f, StrainChange = 8;

    /// <summary>Metres a second. Below this speed the tyres are silent.</summary>
    private const float SlowestScreech = 3;

    private int screechSoundID = VehicleStatus.NoSound;
    private float curScreechPitch, curScreechVolume, strain, silentFor;
    private Vector3 lastVelocity;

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
        // The roots make the sound fit the ear: a tenth of the strength sounds half as loud.
        var slip = MathF.Sqrt(carVehicleParent!.GetWheelScreechAmount()) * loudness;
        var screech = MathF.Sqrt(MathF.Max(slip, Strain() * StrainVoice));
        silentFor = screech > LeastScreech ? 0 : silentFor + Time.Delta;
        if (silentFor > ScreechPatience)
        {
            StopScreech();
            return;
        }
        if (!soundManager.IsPlaying(screechSoundID))
            (curScreechVolume, screechSoundID) = (0, soundManager.Play(((CarInfo)vehicleInfo!).BrakeSound, vehicleTransform, 0));
        curScreechVolume = Maths.Lerp(curScreechVolume, screech, Time.Delta * ScreechChange);
        curScreechPitch = Maths.Lerp(curScreechPitch, screech * 0.3f + 0.8f, Time.Delta * ScreechChange);
        soundManager.SetParams(screechSoundID, curScreechVolume, curScreechPitch);
    }

    /// <summary>How near the tyres are to sliding, from 0 to 1.</summary>
    private float Strain()
    {
        var velocity = VehicleBody.Velocity with { Y = 0 };
        var change = Time.Delta > 0 ? (velocity - lastVelocity).Length() / Time.Delta : 0;
        lastVelocity = velocity;
        // A change as sudden as this is a crash, not braking.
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
