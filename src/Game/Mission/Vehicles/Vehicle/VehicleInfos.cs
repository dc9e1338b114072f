namespace Ostrel.Zelkor.Mission;

/// <summary>Cars, motorbikes and bicycles, and how the traffic drives them.</summary>
public class CarInfo : VehicleInfo
{
    internal RangedFloat afterBumpWaitingTime = new(2, 5);

    /// <summary>Boxes around the car. An obstacle in one of the first three stops it, and one in the last slows it down.</summary>
    public Vector3 FullStopForwardSensorOffset, FullStopForwardSensorHalfExtends;
    public Vector3 FullStopLeftSensorOffset, FullStopLeftSensorHalfExtends;
    public Vector3 FullStopRightSensorOffset, FullStopRightSensorHalfExtends;
    public Vector3 DecelerationForwardSensorOffset, DecelerationForwardSensorHalfExtends;

    /// <summary>How far the car's springs hang out while the traffic leads it, 0 to 1.</summary>
    public float Compression = 0.7f;

    public float RotationSpeed = 3.5f;

    /// <summary>Metres per second.</summary>
    public float VelocityTrafficMin = 4, VelocityTrafficMax = 10;

    /// <summary>Metres per second squared.</summary>
    public float AccelerationRate = 5, DecelerationRate = 10;

    /// <summary>Metres from the car's middle back to the point about which it turns.</summary>
    public float RearOffset = 2.5f;

    /// <summary>Metres from a road point at which it counts as reached.</summary>
    public float CheckPointDetectionRadius = 2.5f;

    [SelectiveString("CarEngineInfo")] internal string carSound = "None";
    [SelectiveString("SoundTypes")] public string BrakeSound = "None";

    /// <summary>The sound of the engine from outside.</summary>
    [SelectiveString("SoundTypes")] public string TrafficEngineSound = "None";

    /// <summary>People of the city may take it from the kerb.</summary>
    public bool AllowedToEnterForPedestrians = true;

    internal CarBehaviourType preferedBehaviourType = CarBehaviourType.CowardCar;

    /// <summary>Seconds for which the car stands after a knock.</summary>
    public RangedFloat AfterBumpWaitingTime => afterBumpWaitingTime;

    /// <summary>The name of its engine's set of sounds.</summary>
    public string CarSound => carSound;

    /// <summary>The first behaviour of the car when it gets a mind of its own.</summary>
    public CarBehaviourType PreferedBehaviourType => preferedBehaviourType;

    public RadioType GetAvailableRadioType() => TypeOfRadioDevice;
}

public sealed class TankInfo : CarInfo;

public sealed class MechInfo : CarInfo;

public sealed class HelicopterInfo : VehicleInfo
{
    [SelectiveString("SoundTypes")] internal string bladeSound = "None";

    public string BladeSound => bladeSound;
}

public sealed class AircraftInfo : VehicleInfo
{
    [SelectiveString("SoundTypes")] internal string engineSound = "None";

    public string EngineSound => engineSound;
}

public sealed class ShipInfo : VehicleInfo
{
    [SelectiveString("SoundTypes")] internal string engineSound = "None";

    public string EngineSound => engineSound;
    public RadioType GetAvailableRadioType() => TypeOfRadioDevice;
}
