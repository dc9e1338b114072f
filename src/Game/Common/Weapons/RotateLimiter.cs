namespace Ostrel.Zelkor.Common;

/// <summary>Limits the angle between a gun's aim and the middle of its range.</summary>
public sealed class RotateLimiter
{
    public Quaternion MiddleRotation = Quaternion.Identity;
    public int YLimit;

    private int defaultLimit;
    private int currentLimmit;

    /// <summary>A copy that starts with <see cref="YLimit"/>.</summary>
    public RotateLimiter Clone() => new() { MiddleRotation = MiddleRotation, YLimit = YLimit, defaultLimit = YLimit, currentLimmit = YLimit };

    public void ChangeCurrentYLimit(int limit) => currentLimmit = limit;
    public void ResetCurrentYLimit() => currentLimmit = defaultLimit;

    /// <summary>Turns the rotation back towards the middle, as far as needed. The body must turn too when <paramref name="isClampedY"/>.</summary>
    public void ClampRotation(Quaternion root, ref Quaternion rotation, out bool isClampedY)
    {
        isClampedY = false;
        var middle = root * MiddleRotation;
        var angle = Maths.Angle(middle, rotation);
        if (angle <= currentLimmit) return;
        rotation = Quaternion.Lerp(middle, rotation, currentLimmit / angle);
        isClampedY = MathF.Abs(Maths.DeltaAngle(Maths.ToEuler(middle).Y, Maths.ToEuler(rotation).Y)) > currentLimmit * 0.5f;
    }
}
