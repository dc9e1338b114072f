namespace Ostrel.Zelkor.Mission;

/// <summary>
/// What one part between engine and wheels passes to the next: how fast that part should turn, and how firmly. In return it gets the speed at which the
/// wheels really turn. The unit of these rates is metres a second / circumference × 100π.
/// </summary>
public sealed class DriveForce
{
    internal float rpm, torque, feedbackRPM;
    internal bool active = true;

    /// <summary>The engine's torque, carried along for the gearbox.</summary>
    internal Curve? curve;

    internal void SetDrive(DriveForce from, float torqueFactor = 1) => (rpm, torque, curve) = (from.rpm, from.torque * torqueFactor, from.curve);
}
