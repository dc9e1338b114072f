namespace Ostrel.Zelkor.Mission;

public sealed partial class CarAutopilotController
{
    /// <summary>In m/s², with both feet; and metres before somebody at which it stops.</summary>
    private const float EmergencyBraking = 6, Respect = 1.2f;

    /// <summary>How hard it steers past people.</summary>
    private const float Swerving = 0.5f;

    /// <summary>Metres a second out of the player's way.</summary>
    private const float GivingWay = 4;

    /// <summary>Slower than this the handbrake holds it. With the pedal it would begin to roll back.</summary>
    private const float NearlyStanding = 1.5f;

    /// <summary>Metres before whoever stands in its way.</summary>
    public float FreeWay { get; set; } = float.PositiveInfinity;

    /// <summary>On which side it gets past him: −1 left, 1 right, 0 on neither.</summary>
    public float Passing { get; set; }

    public bool IsBackingOff { get; private set; }

    /// <summary>Seconds for which the player's car has leant on it, and which way it goes to let him through: 1 forwards, −1 backwards, 0 if it need not.</summary>
    public float LeantOn { get; set; }
    public int MakesWay { get; set; }

    public bool IsInHurry => fastDrive;

    /// <summary>What stands before it is another vehicle, which may go on soon.</summary>
    public bool IsInRow { get; set; }

    /// <summary>Metres a second that the room beside it allows.</summary>
    public float Most { get; set; } = float.PositiveInfinity;

    /// <summary>From the moment in which the driver sees somebody.</summary>
    public float BrakingDistance => MathF.Abs(speed) * 0.3f + speed * speed / (2 * EmergencyBraking);

    /// <summary>Straight, whatever it is after.</summary>
    private void GetOutOfTheWay(bool canDrive, bool isFrozen)
    {
        var throttle = Maths.Clamp(MakesWay * GivingWay - speed, -1, 1);
        if (canDrive && !BrakeForPeople(throttle)) Drive(isFrozen ? 0 : throttle);
        ApplySteer(0);
    }

    /// <summary>False when nobody is in the way of what it is about to do.</summary>
    private bool BrakeForPeople(float throttle)
    {
        IsBackingOff = MathF.Abs(speed) > NearlyStanding ? speed < 0 : throttle < 0 && (isStacked || MakesWay != 0);
        if (float.IsPositiveInfinity(FreeWay) || MathF.Abs(speed) < MathF.Sqrt(2 * EmergencyBraking * MathF.Max(0, FreeWay - Respect))) return false;
        carVehicleParent.VehicleEnv = VehicleEnvironment.None;
        if (MathF.Abs(speed) > NearlyStanding) carVehicleParent.SetAccel(-MathF.Sign(speed), false);
        else carVehicleParent.SetAccel(0, true);
        carPresenterInstance.GetBackLights().SetActivePart(true);
        return true;
    }
}
