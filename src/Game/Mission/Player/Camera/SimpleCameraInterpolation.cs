namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Glides from the present view to a new one. Only the difference between the two fades, so the view follows mouse and target all the time, and the
/// glide is the same at any frame rate.
/// </summary>
public sealed class SimpleCameraInterpolation
{
    /// <summary>Metres. To a target farther away the view does not glide but jumps: otherwise it would fly over the roofs.</summary>
    private const float LongestGlide = 40;

    private readonly CameraPosture result = new(default, Quaternion.Identity);
    private float interpolationTime;
    private float interpolationDuration;
    private bool isFresh;
    private Vector3 positionGap;
    private Quaternion rotationGap;

    /// <summary>The share of the glide's time that is over.</summary>
    public float LastInterpolationWeight { get; set; } = 1;

    /// <summary>Begins a glide, or ends one with a length of 0.</summary>
    public void ResetInterpolation(float newInterpolationDuration) =>
        (interpolationTime, interpolationDuration, LastInterpolationWeight, isFresh) = (0, newInterpolationDuration, 0, true);

    public bool IsInterpolationFinish() => interpolationTime >= interpolationDuration;

    /// <summary>The posture to show. It is valid only until the next call. When the time is over, it is <paramref name="desiredPosture"/> itself.</summary>
    /// <param name="velocity">The speed of the present view, which goes on gently.</param>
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
