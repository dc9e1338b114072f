namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps two-wheelers upright, and leans them into bends and on to a single wheel.</summary>
public sealed class VehicleBalance : Component
{
    private const float PitchForce = 2000;

    internal CarVehicleParent vp = null!;

    /// <summary>x: nose up or down; y: turning on one wheel; z: sideways. All zero: no lean.</summary>
    internal Vector3 leanFactor;

    internal float leanSmoothness;
    internal Curve leanRollCurve = Curve.Linear((0, 0), (10, 1));
    internal Curve leanPitchCurve = Curve.Linear((0, 0), (1, 1)), leanYawCurve = Curve.Linear((0, 0), (1, 1));
    internal float slideLeanFactor = 1;

    /// <summary>At a higher speed the player cannot stand on the front wheel.</summary>
    internal float endoSpeedThreshold;

    internal float pitchExponent = 1;
    internal float DotFactor = 10, TorqueForce = 25;

    /// <summary>Whether a two-wheeler falls on very steep ground, and does not ride along a wall.</summary>
    internal bool ForcedInstabilityOnWalls;

    internal RangedFloat InstabilityDotRange = new(-0.3f, 0.1f);
    internal float InstabilityForce = 1;

    internal float actualPitchInput;
    private Vector3 targetLean, targetLeanActual;

    public void FixedUpdateProcess()
    {
        actualPitchInput = vp.WheelsForUpdate.Length == 1 ? 0 : Maths.Clamp(vp.pitchInput, -1, vp.VelocityMagnitude > endoSpeedThreshold ? 0 : 1);
        if (vp.groundedWheels > 0) ApplyLean();
        else vp.VehicleBody!.AddTorque(vp.rightDir * (vp.pitchInput * PitchForce));
    }

    private void ApplyLean()
    {
        if (leanFactor == Vector3.Zero) return;
        var body = vp.VehicleBody!;
        if (ForcedInstabilityOnWalls && (InstabilityDotRange.InRange(vp.upDot) || InstabilityDotRange.InRange(vp.wheelNormalAverage.Y)))
        {
            body.AddForce(vp.upDir * InstabilityForce, vp.BalanceForceMode);
            return;
        }
        Vector3 x = Vector3.Transform(Vector3.UnitX, vp.norm), y = Vector3.Transform(Vector3.UnitY, vp.norm), z = Vector3.Transform(Vector3.UnitZ, vp.norm);
        var up = vp.wheelNormalAverage.Y < 1e-6f ? vp.wheelNormalAverage : Maths.Lerp(Vector3.UnitY, vp.wheelNormalAverage, 2 * MathF.Abs(y.Y));

        var slide = Maths.Clamp(vp.localVelocity.X * slideLeanFactor, -leanFactor.Z * slideLeanFactor, leanFactor.Z * slideLeanFactor);
        var roll = Maths.Clamp(slide - leanRollCurve[MathF.Abs(vp.localVelocity.Z)] * leanFactor.Z * vp.rollInput, -leanFactor.Z, leanFactor.Z);
        targetLean = new(
            Maths.Lerp(Vector3.Dot(up, x), roll, MathF.Abs(vp.rollInput)),
            leanFactor.X * MathF.Pow(MathF.Abs(actualPitchInput), pitchExponent) * Maths.Sign(actualPitchInput),
            Vector3.Dot(up, z) * (1 - MathF.Abs(VehicleParent.MaxAbs(leanFactor.X * actualPitchInput, leanFactor.Z * vp.rollInput))));
        targetLeanActual = Maths.Normalise(Maths.Lerp(targetLeanActual, Vector3.Transform(targetLean, vp.norm), 1 - leanSmoothness));

        var (pitchRate, rollRate) = (vp.localAngularVel.X, vp.localAngularVel.Z);
        var pitch = (pitchRate - Vector3.Dot(vp.forwardDir, targetLeanActual) * DotFactor) * TorqueForce;
        if (vp.WheelsForUpdate.Length != 1) pitch *= leanPitchCurve[MathF.Abs(actualPitchInput)];
        var torque = x * pitch + y * ((-Vector3.Dot(vp.rightDir, targetLeanActual) * DotFactor - rollRate) * TorqueForce);
        if (vp.groundedWheels == 1)
        {
            var yaw = leanFactor.Y * vp.steerInput - Vector3.Dot(body.AngularVelocity, z);
            torque += z * (yaw * TorqueForce * leanYawCurve[MathF.Abs(vp.steerInput)]);
            if (leanFactor.Y > 0) torque += z * yaw;
        }
        body.AddTorque(torque, vp.BalanceForceMode);
    }

    protected override void OnCheck()
    {
        Require(vp is not null);
        Require(leanSmoothness is >= 0 and < 1);
    }
}
