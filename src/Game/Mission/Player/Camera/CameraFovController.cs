namespace Ostrel.Zelkor.Mission;

/// <summary>How the field of view widens with speed.</summary>
public sealed class CameraFovControllerSettings
{
    /// <summary>The factor on the field of view, depending on the speed in metres a second.</summary>
    public required Curve FOVMultiplierPerSpeedCurve;

    /// <summary>How quickly the field of view follows, per second.</summary>
    public float FOVLerpRate = 10;
}

internal sealed class CameraFovController(CameraFovControllerSettings settings)
{
    private float lastFOVMultiplier = 1;
    private float lastCallTime = Time.Now;

    /// <summary>The factor for the speed of the followed thing in metres per second.</summary>
    public float GetFOV(float speed)
    {
        var deltaTime = Time.Now - lastCallTime;
        lastCallTime = Time.Now;
        var share = Maths.PerFrame(settings.FOVLerpRate / 60, deltaTime);
        return lastFOVMultiplier = Maths.Lerp(lastFOVMultiplier, settings.FOVMultiplierPerSpeedCurve[speed], share);
    }
}
