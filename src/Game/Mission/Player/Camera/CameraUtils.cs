namespace Ostrel.Zelkor.Mission;

/// <summary>How look input turns a camera: speeds in radians per second by the size of the input, limits in degrees.</summary>
/// <param name="XSpeed">Up and down.</param>
/// <param name="YSpeed">To the sides.</param>
public sealed record RotationByInputParams(Curve XSpeed, Curve YSpeed, float SpeedMult, float YLimitMax, float YLimitMin, float XLimitMax, float XLimitMin);

/// <summary>The orientation of a camera that turns about a point.</summary>
public struct DummyStats
{
    public Quaternion ReqRotation;
    public Vector3 ReqPosition;

    /// <summary>Pitch in radians; positive looks down.</summary>
    public float RotationX;

    /// <summary>Heading in radians. After a full turn it goes on counting.</summary>
    public float RotationY;
}

/// <summary>What the camera modes have in common.</summary>
public static class CameraUtils
{
    /// <summary>Input smaller than this on both axes counts as none.</summary>
    internal const float InputThreshold = 0.0001f;

    internal static bool IsInput(Vector2 input) => MathF.Abs(input.X) > InputThreshold || MathF.Abs(input.Y) > InputThreshold;

    public static DummyStats GetDummyStatusFromPosture(CameraPosture posture)
    {
        var (pitch, heading) = GetAngles(posture.rotation);
        return new() { ReqRotation = posture.rotation, ReqPosition = posture.position, RotationX = pitch, RotationY = heading };
    }

    /// <summary>Pitch and heading in radians, the pitch below zero when looking up.</summary>
    internal static (float Pitch, float Heading) GetAngles(Quaternion rotation)
    {
        var angles = Maths.ToEuler(rotation) * Maths.ToRadians;
        return (angles.X > MathF.PI ? angles.X - MathF.Tau : angles.X, angles.Y);
    }

    public static Quaternion CalculateCameraRotationByInput(Vector2 input, RotationByInputParams parameters, bool useRawInput, float deltaTime,
        ref DummyStats stats)
    {
        var speed = useRawInput ? input : GetSpeed(input, parameters);
        stats.RotationX += speed.Y * deltaTime * parameters.SpeedMult;
        stats.RotationY -= speed.X * deltaTime * parameters.SpeedMult;
        stats.RotationX = Maths.Clamp(stats.RotationX, parameters.YLimitMin * Maths.ToRadians, parameters.YLimitMax * Maths.ToRadians);
        return stats.ReqRotation = GetRotation(ref stats.RotationX, ref stats.RotationY);
    }

    /// <summary>Turns the view part of the way to another direction. It stays upright.</summary>
    internal static void TurnTowards(ref DummyStats stats, Quaternion goal, float share)
    {
        stats.ReqRotation = WithRoll(Maths.Slerp(stats.ReqRotation, goal, share));
        (stats.RotationX, stats.RotationY) = GetAngles(stats.ReqRotation);
    }

    internal static Vector2 GetSpeed(Vector2 input, RotationByInputParams parameters) => new(
        Maths.Sign(input.X) * parameters.YSpeed[MathF.Abs(input.X)],
        Maths.Sign(input.Y) * parameters.XSpeed[MathF.Abs(input.Y)]);

    /// <summary>An angle that is no number becomes 0, so that the camera recovers.</summary>
    internal static Quaternion GetRotation(ref float pitch, ref float heading)
    {
        if (!float.IsFinite(pitch)) pitch = 0;
        if (!float.IsFinite(heading)) heading = 0;
        return Quaternion.CreateFromYawPitchRoll(heading, pitch, 0);
    }

    /// <summary>The same direction, tilted to the side by exactly this angle in degrees.</summary>
    internal static Quaternion WithRoll(Quaternion rotation, float roll = 0) => Maths.Euler(Maths.ToEuler(rotation) with { Z = roll });

    public static Vector3 RotatedDir(Vector3 dir, float angleAlpha, float angleBeta, float angleTetta) =>
        Vector3.Transform(dir, Maths.Euler(angleAlpha, angleBeta, angleTetta));

    /// <summary>Glides to another rotation without overshooting. The caller keeps the rate.</summary>
    public static Quaternion SmoothDamp(Quaternion rotation, Quaternion target, ref Quaternion deriv, float time, float deltaTime)
    {
        if (deltaTime <= 0) return rotation;
        if (Quaternion.Dot(rotation, target) <= 0) target = -target;
        var result = Quaternion.Normalize(new(
            Maths.SmoothDamp(rotation.X, target.X, ref deriv.X, time, deltaTime),
            Maths.SmoothDamp(rotation.Y, target.Y, ref deriv.Y, time, deltaTime),
            Maths.SmoothDamp(rotation.Z, target.Z, ref deriv.Z, time, deltaTime),
            Maths.SmoothDamp(rotation.W, target.W, ref deriv.W, time, deltaTime)));
        deriv = (result - rotation) * (1 / deltaTime);
        return result;
    }
}
