namespace Ostrel.Zelkor.Mission;

/// <summary>
/// What one part of the drive hands to the next: how fast it is to turn, and how firmly. The speed at which the wheels really turn comes back the other
/// way. Rates have a unit of their own: metres a second / circumference × 100π.
/// </summary>
public sealed class DriveForce
{
    internal float rpm, torque, feedbackRPM;
    internal bool active = true;

    /// <summary>The engine's torque, carried along for the gearbox.</summary>
    internal Curve? curve;

    internal void SetDrive(DriveForce from, float torqueFactor = 1) => (rpm, torque, curve) = (from.rpm, from.torque * torqueFactor, from.curve);
}
