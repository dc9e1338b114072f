namespace Ostrel.Zelkor.Mission;

public sealed partial class CarAutopilotController
{
    /// <summary>How the car brakes for people.</summary>
    private const float
        EmergencyBraking = 6, // in m/s²
        Respect = 1.2f; // metres between the car and a person when it has stopped

    /// <summary>How hard the car steers past people.</summary>
    private const float Swerving = 0.5f;

    /// <summary>In m/s. Below this speed the handbrake holds the car, because the brake pedal would make it roll backwards.</summary>
    private const float NearlyStanding = 1.5f;

    /// <summary>Metres to a person who stands in the car's way.</summary>
    public float FreeWay { get; set; } = float.PositiveInfinity;

    /// <summary>The side on which the car can get past that person: −1 is left, 1 right, 0 neither.</summary>
    public float Passing { get; set; }

    public bool IsBackingOff { get; private set; }

    public bool IsInHurry => fastDrive;

    /// <summary>Whether another vehicle, which may go on soon, stands before the car.</summary>
    public bool IsInRow { get; set; }

    /// <summary>The greatest speed in m/s for the room that there is beside the car.</summary>
    public float Most { get; set; } = float.PositiveInfinity;

    /// <summary>Metres that the car needs to stop, from the moment in which the driver sees somebody.</summary>
    public float BrakingDistance => MathF.Abs(speed) * 0.3f + speed * speed / (2 * EmergencyBraking);

    /// <summary>Brakes if somebody is in the way; false if nobody is.</summary>
    private bool BrakeForPeople(float throttle)
    {
        IsBackingOff = MathF.Abs(speed) > NearlyStanding ? speed < 0 : throttle < 0 && isStacked;
        if (float.IsPositiveInfinity(FreeWay) || MathF.Abs(speed) < MathF.Sqrt(2 * EmergencyBraking * MathF.Max(0, FreeWay - Respect))) return false;
        carVehicleParent.VehicleEnv = VehicleEnvironment.None;
        if (MathF.Abs(speed) > NearlyStanding) carVehicleParent.SetAccel(-MathF.Sign(speed), false);
        else carVehicleParent.SetAccel(0, true);
        carPresenterInstance.GetBackLights().SetActivePart(true);
        return true;
    }
}
