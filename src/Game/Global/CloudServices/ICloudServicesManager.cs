namespace Ostrel.Zelkor.Global;

/// <summary>Starts the services behind analytics, crash reports and remote configuration. May be called from any thread.</summary>
public interface ICloudServicesManager : IPostResolved
{
    /// <summary>Raised once, on any thread.</summary>
    event CloudServicesReady OnCloudServicesReady;

    bool IsInit();

    /// <summary>A line for the crash report. Dropped before the services are ready.</summary>
    void CrashLog(string message);

    /// <summary>A failure that the game survived. Dropped before the services are ready.</summary>
    void CrashLogException(Exception exception);
}

public delegate void CloudServicesReady();
