namespace Ostrel.Zelkor.Global;

/// <summary>Starts the services behind analytics, crash reports and remote configuration. May be called from any thread.</summary>
public interface ICloudServicesManager : IPostResolved
{
    /// <summary>Raised once, on any thread.</summary>
    event CloudServicesReady OnCloudServicesReady;

    bool IsInit();

    /// <summary>Adds a line to the crash report. Before the services are ready, it is dropped.</summary>
    void CrashLog(string message);

    /// <summary>Reports a failure that the game survived. Before the services are ready, it is dropped.</summary>
    void CrashLogException(Exception exception);
}

public delegate void CloudServicesReady();

public static class CloudServices
{
    /// <summary>Runs the action once: now if the services are ready, else when they become so, on any thread.</summary>
    public static void WhenReady(this ICloudServicesManager services, Action action)
    {
        var done = 0;
        services.OnCloudServicesReady += Once;
        // They may have become ready just before.
        if (services.IsInit()) Once();

        void Once()
        {
            if (Interlocked.Exchange(ref done, 1) == 1) return;
            services.OnCloudServicesReady -= Once;
            action();
        }
    }
}
