namespace Ostrel.Zelkor.Content;

/// <summary>Configuration, time and reports. They need no server. To use one, write <c>BackendAddress = https://…</c> into config.txt.</summary>
[Share(SceneNames.Global)]
file sealed class Services : IShare
{
    public void AddTo(Scene scene)
    {
        var folder = scene.World.PartIfPresent<UserFolders>()?.Data;
        var settings = Settings.Of(scene.World);
        var server = FindServer(settings);
        scene.AddBeans("Services",
            new CloudServicesManager { client = new LocalCrashReports(folder) },
            new RemoteConfigManager { service = settings },
            server is not null
                ? new RequestManager { baseAddress = server, retryTimeouts = [5000, 10000, 10000] }
                : new LocalRequestManager(),
            new TimeManager(),
            new NetworkResourcesManager());

        // If reports are switched off in config.txt, not even the start of the game is reported.
        var isSilent = settings.Find("EnableAnalytics")?.ToLowerInvariant() is "false" or "no" or "off" or "0";
        scene.AddBeans("Reports",
            new AnalyticsManager
            {
                analyticsEvents = AnalyticsEvents.All,
                adapters = isSilent ? [] : [new CloudAnalyticsAdapter(new LocalAnalyticsLog(folder), userId: "player")],
            },
            new GameplayTrackingManager());
    }

    private static string? FindServer(LocalConfigFile settings)
    {
        var address = settings.Find("BackendAddress");
        if (address is null || RequestManager.IsSafe(address)) return address;
        World.Current.Report(new FormatException($"The BackendAddress in config.txt is not one that begins with https: {address}"), "Services");
        return null;
    }
}
