namespace Ostrel.Zelkor.Content;

/// <summary>
/// What others get from a server comes from the player's own machine: configuration, the time, and reports of problems.
/// Whoever runs a server writes <c>BackendAddress = https://…</c> into config.txt.
/// </summary>
[Share(SceneNames.Global)]
file sealed class Services : IShare
{
    public void AddTo(Scene scene)
    {
        var folder = scene.World.PartIfPresent<UserFolders>()?.Data;
        var settings = new LocalConfigFile(folder is null ? null : Path.Combine(folder, "config.txt"));
        scene.AddBeans("Services",
            new CloudServicesManager { client = new LocalCrashReports(folder) },
            new RemoteConfigManager { service = settings },
            settings.Find("BackendAddress") is { } address ? new RequestManager { baseAddress = address, retryTimeouts = [5000, 10000, 10000] } : new LocalRequestManager(),
            new TimeManager(),
            new NetworkResourcesManager());
    }
}
