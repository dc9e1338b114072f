namespace Ostrel.Zelkor.Content;

/// <summary>What others get from a server comes from the player's own folder: configuration, and reports of problems.</summary>
[Share(SceneNames.Global)]
file sealed class Services : IShare
{
    public void AddTo(Scene scene)
    {
        var folder = scene.World.PartIfPresent<UserFolders>()?.Data;
        scene.AddBeans("Services",
            new CloudServicesManager { client = new LocalCrashReports(folder) },
            new RemoteConfigManager { service = new LocalConfigFile(folder is null ? null : Path.Combine(folder, "config.txt")) });
    }
}
