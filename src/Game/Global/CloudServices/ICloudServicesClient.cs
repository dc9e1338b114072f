namespace Ostrel.Zelkor.Global;

/// <summary>Provides crash reports. Called from any thread, and only after the check has succeeded.</summary>
public interface ICloudServicesClient
{
    /// <summary>Finds out, and where possible sees to it, that the services can work on this machine.</summary>
    Task<bool> CheckAndFixDependencies();

    void Start();
    void Log(string message);
    void LogException(Exception exception);
}
