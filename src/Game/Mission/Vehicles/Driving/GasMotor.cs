/*
 * Makes a rate and a torque follow the driver's input with a lag and hands both to the output
 * drives. Each FixedUpdateProcess sends targetDrive out, then stores the outputs' mean feedback in
 * it; that feedback limits the torque of the next step and sets the pitch in GetTargetPitch.
 * maxRPM is a copy of the torque curve's last key, in thousands, so GetMaxRPM has to run before
 * the first step and after a change of curve.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Turns the throttle into a rate and a torque.</summary>
public sealed class GasMotor : Component
{
    internal CarVehicleParent vp = null!;
    internal float power = 1;
    internal Curve inputCurve = Curve.Ease((0, 0), (1, 1));

    /// <summary>The torque, depending on the engine's rate in thousands. The last key is the highest rate.</summary>
    internal Curve torqueCurve = Curve.Ease((0, 0), (8, 1));

    /// <summary>How slowly the engine follows the throttle, 0 to 1.</summary>
    internal float inertia;

    internal bool canReverse;
    internal DriveForce targetDrive = new();
    internal DriveForce[] outputDrives = [];
    internal float driveDividePower = 3;
    internal GearboxTransmission? transmission;

    internal float maxRPM, actualInput, actualAccel;
    private float pitchFactor, airPitch;
    private bool shifting;

    public void ResetParameters()
    {
        actualInput = actualAccel = 0;
        targetDrive.rpm = targetDrive.torque = targetDrive.feedbackRPM = 0;
        shifting = false;
        foreach (var output in outputDrives) output.SetDrive(targetDrive);
        GetMaxRPM();
    }

    public void GetMaxRPM()
    {
        maxRPM = torqueCurve.Last.Time;
        targetDrive.curve = torqueCurve;
        foreach (var output in outputDrives) output.curve = torqueCurve;
        // Lets the gearbox read the new highest rate in its next step and, if it calculates its
        // gear ranges itself, renew them.
        transmission?.ResetMaxRPM();
    }

    public void FixedUpdateProcess()
    {
        // While the vehicle reverses without throttle, the brake input serves as throttle.
        actualAccel = vp.reversing && (vp.accelInput <= 0 || Maths.AreClose(vp.accelInput, 0)) ? vp.brakeInput : vp.accelInput;
        var input = canReverse ? actualAccel : Maths.Clamp01(actualAccel);
        actualInput = inputCurve[MathF.Abs(input)] * Maths.Sign(input);

        // In slow motion the engine answers more slowly.
        var follow = (1 - inertia) * World.Clock.Scale;
        targetDrive.curve = torqueCurve;
        targetDrive.rpm = Maths.Lerp(targetDrive.rpm, actualInput * maxRPM * 1000, follow);
        // Any input but 0 asks for full power; its size acts only through the rate. Feedback above
        // that rate cuts the torque to 0, and the next blend starts from there.
        targetDrive.torque = targetDrive.feedbackRPM > targetDrive.rpm
            ? 0
            : torqueCurve[targetDrive.feedbackRPM * 0.001f] * Maths.Lerp(targetDrive.torque, actualInput != 0 ? power : 0, follow);

        if (outputDrives.Length > 0)
        {
            // With the exponent 3, two outputs get 1/8 each, not 1/2.
            var share = MathF.Pow(1f / outputDrives.Length, driveDividePower);
            var feedback = 0f;
            foreach (var output in outputDrives)
            {
                feedback += output.feedbackRPM;
                output.SetDrive(targetDrive, share);
            }
            targetDrive.feedbackRPM = feedback / outputDrives.Length;
        }
        shifting = transmission is { shiftTime: > 0 };
    }

    public float GetTargetPitch()
    {
        // In the air, an engine without throttle runs down.
        airPitch = vp.groundedWheels > 0 || actualAccel != 0 ? 1 : Maths.Lerp(airPitch, 0, Clock.Step * 0.5f);
        pitchFactor = airPitch;
        // With a delay of 10, 4 steps left give 1, 3 give 0.9 and 1 gives 0.1, so the pitch dips
        // just before the gear engages.
        if (shifting) pitchFactor *= MathF.Min(transmission!.shiftDelay, transmission.shiftTime * transmission.shiftTime) / transmission.shiftDelay;
        return maxRPM > 0 ? MathF.Abs(targetDrive.feedbackRPM * 0.001f / maxRPM) * pitchFactor : 0;
    }

    protected override void OnCheck()
    {
        Require(vp is not null);
        Require(power > 0 && torqueCurve.Last.Time > 0);
        // At 1 the rate would never move.
        Require(inertia is >= 0 and < 1);
    }
}
