namespace Ostrel.Zelkor.Mission;

/// <summary>One head with its lamps.</summary>
public sealed class StreetSignalLights : Component
{
    public enum Status { GREEN = 0, RED = 1, OFF = 2 }

    /// <summary>Shown while the lamp is lit. A head may lack either.</summary>
    internal SceneObject? redLight, greenLight;

    public void SetStatus(Status status)
    {
        redLight?.IsActive = status == Status.RED;
        greenLight?.IsActive = status == Status.GREEN;
    }
}
