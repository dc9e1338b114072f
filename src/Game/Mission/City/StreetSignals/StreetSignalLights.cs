namespace Ostrel.Zelkor.Mission;

/// <summary>The lamps of one traffic light.</summary>
public sealed class StreetSignalLights : Component
{
    public enum Status { GREEN = 0, RED = 1, OFF = 2 }

    /// <summary>Objects that are shown while the lamp is lit. A traffic light may lack one of them.</summary>
    internal SceneObject? redLight, greenLight;

    public void SetStatus(Status status)
    {
        redLight?.IsActive = status == Status.RED;
        greenLight?.IsActive = status == Status.GREEN;
    }
}
