namespace Ostrel.Zelkor.Global;

/// <summary>Provides crash reports. Called from any thread, and only after the check has succeeded.</summary>
public interface ICloudServicesClient
{
    /// <summary>Checks whether the services can work on this machine, and repairs what is missing where possible.</summary>
    Task<bool> CheckAndFixDependencies();

    void Start();
    void Log(string message);
    void LogException(Exception exception);
}
