namespace Ostrel.Zelkor.Mission;

/// <summary>How the field of view widens with speed.</summary>
public sealed class CameraFovControllerSettings
{
    /// <summary>From metres per second to a factor of the field of view.</summary>
    public required Curve FOVMultiplierPerSpeedCurve;

    /// <summary>The share of the way covered per second.</summary>
    public float FOVLerpRate = 10;
}
