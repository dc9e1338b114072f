namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Glides from the view on the screen to a new one. Only the difference between them fades, so the view follows the hand
/// and the target all the while, and any frame rate gives the same way.
/// </summary>
public sealed class SimpleCameraInterpolation
{
    /// <summary>In metres. If he is put further away, the view does not glide there over the roofs.</summary>
    private const float LongestGlide = 40;

    private readonly CameraPosture result = new(default, Quaternion.Identity);
    private float interpolationTime;
    private float interpolationDuration;
    private bool isFresh;
    private Vector3 positionGap;
    private Quaternion rotationGap;

    /// <summary>How much of the time is over, 0 to 1.</summary>
    public float LastInterpolationWeight { get; set; } = 1;

    /// <summary>Begins a glide, or ends one with a length of 0.</summary>
    public void ResetInterpolation(float newInterpolationDuration) =>
        (interpolationTime, interpolationDuration, LastInterpolationWeight, isFresh) = (0, newInterpolationDuration, 0, true);

    public bool IsInterpolationFinish() => interpolationTime >= interpolationDuration;

    /// <summary>The posture to show; <paramref name="desiredPosture"/> itself once the time is over. Otherwise it is valid until the next call.</summary>
    /// <param name="velocity">Of the view on the screen, which goes on from there as fast as it came.</param>
    public CameraPosture Interpolate(CameraPosture currentPosture, CameraPosture desiredPosture, float delta, Vector3 velocity = default)
    {
        if (IsInterpolationFinish()) return desiredPosture;
        if (isFresh)
        {
            isFresh = false;
            positionGap = currentPosture.position + velocity * delta - desiredPosture.position;
            rotationGap = currentPosture.rotation * Quaternion.Conjugate(desiredPosture.rotation);
            if (positionGap.Length() > LongestGlide) interpolationDuration = 0;
            if (IsInterpolationFinish()) return desiredPosture;
        }
        interpolationTime += delta;
        LastInterpolationWeight = Maths.Clamp01(interpolationTime / interpolationDuration);
        var left = 1 - Maths.SmoothStep(0, 1, LastInterpolationWeight);
        var rotation = Maths.Slerp(Quaternion.Identity, rotationGap, left) * desiredPosture.rotation;
        var roll = Maths.LerpAngle(Maths.ToEuler(desiredPosture.rotation).Z, 0, left);
        result.Set(desiredPosture.position + positionGap * left, CameraUtils.WithRoll(rotation, roll));
        return result;
    }
}
