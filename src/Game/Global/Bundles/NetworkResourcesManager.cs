using System.IO.Compression;
using System.Text;

namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class NetworkResourcesManager : Behaviour, INetworkResourcesManager, IPostResolved
{
    private const string SceneFolder = "scenes/";

    private readonly Dictionary<string, ContentBundle> contentBundlesDict = [];
    private readonly Dictionary<string, SceneBundle> sceneBundlesDict = [];
    private string? lastLoadedScene;
    private SceneBundle? lastLoadedSceneBundle;

    internal ContentBundle[] ContentBundles = [];
    internal SceneBundle[] SceneBundles = [];

    public void PostResolved()
    {
        World.Scenes.Loaded += SceneLoad;
        foreach (var bundle in ContentBundles) contentBundlesDict.Add(bundle.BundleName, bundle);
        foreach (var bundle in SceneBundles) sceneBundlesDict.Add(bundle.BundleName, bundle);
    }

    public bool GetContentBundleDownloadedStatus(string bundleName, bool autoStartDownload) =>
        GetContentBundleDownloadedStatus(bundleName, out _, autoStartDownload);

    public bool GetContentBundleDownloadedStatus(string bundleName, out float loadingProgress, bool autoStartDownload) =>
        GetContentBundleDownloadingStatus(Content(bundleName), out loadingProgress, autoStartDownload);

    public bool GetSceneBundleDownloadedStatus(string sceneBundleName, bool autoStartDownload) =>
        GetSceneBundleDownloadedStatus(sceneBundleName, out _, autoStartDownload);

    public bool GetSceneBundleDownloadedStatus(string sceneBundleName, out float loadingProgress, bool autoStartDownload)
    {
        var bundle = Scene(sceneBundleName);
        var isThere = GetContentBundleDownloadingStatus(bundle, out loadingProgress, autoStartDownload);
        foreach (var name in bundle.ContentBundlesNames)
        {
            isThere &= GetContentBundleDownloadedStatus(name, out var progress, autoStartDownload);
            loadingProgress += progress;
        }
        loadingProgress /= bundle.ContentBundlesNames.Length + 1;
        return isThere;
    }

    /// <summary>Reads a text as <see cref="string"/>, a picture as <see cref="Picture"/>, and any file as its bytes.</summary>
    public T? GetObjectFromBundle<T>(string bundleName, string objectName) where T : class
    {
        if (!GetContentBundleDownloadedStatus(bundleName, autoStartDownload: true)) return null;
        using var archive = Open(contentBundlesDict[bundleName]);
        return Read<T>(archive, objectName) ?? throw new KeyNotFoundException($"Bundle with name '{bundleName}' not contains object with name '{objectName}' ");
    }

    public string? GetSceneFromBundle(string sceneBundleName)
    {
        if (!GetSceneBundleDownloadedStatus(sceneBundleName, autoStartDownload: true)) return null;
        var bundle = Scene(sceneBundleName);
        bundle.LoadedBundle ??= Open(bundle);
        foreach (var name in bundle.ContentBundlesNames) Content(name).LoadedBundle ??= Open(Content(name));
        var names = bundle.LoadedBundle.Entries.Select(entry => entry.FullName);
        lastLoadedScene = names.FirstOrDefault(name => name.StartsWith(SceneFolder) && name.Length > SceneFolder.Length)?[SceneFolder.Length..];
        lastLoadedSceneBundle = bundle;
        return lastLoadedScene;
    }

    public void ClearDownloadedBundles() => Directory.Delete(GetBundleDirectory(), recursive: true);

    protected override void OnCheck() => Require(ContentBundles.All(bundle => bundle.IsSound) && SceneBundles.All(bundle => bundle.IsSound));

    protected override void OnDestroy()
    {
        World.Scenes.Loaded -= SceneLoad;
        foreach (var bundle in ContentBundles.Concat(SceneBundles)) Release(bundle);
    }

    private ContentBundle Content(string name) =>
        contentBundlesDict.GetValueOrDefault(name) ?? throw new KeyNotFoundException($"Bundle with name '{name}' doesn't exist.");

    private SceneBundle Scene(string name) =>
        sceneBundlesDict.GetValueOrDefault(name) ?? throw new KeyNotFoundException($"Scene bundle with name '{name}' doesn't exist.");

    private string GetBundleDirectory() => Directory.CreateDirectory(Path.Combine(World.Part<UserFolders>().Data, "Bundles")).FullName;
    private string FileOf(ContentBundle bundle) => Path.Combine(GetBundleDirectory(), bundle.BundleName);

    private bool GetContentBundleDownloadingStatus(ContentBundle bundle, out float progress, bool autoStart)
    {
        progress = 0;
        if (bundle.WebRequest is { Done.IsCompleted: true } ended)
        {
            bundle.WebRequest = null;
            if (ended.Error is { } error) throw new DownloadErrorException(error);
        }
        if (bundle.WebRequest is { } running)
        {
            progress = running.Progress;
            return false;
        }
        if (bundle.LoadedBundle is not null || File.Exists(FileOf(bundle)))
        {
            progress = 1;
            return true;
        }
        if (autoStart) bundle.WebRequest = new BundleDownload(bundle, FileOf(bundle));
        return false;
    }

    /// <summary>Deletes a file that cannot be read any more, so that the next request downloads it again.</summary>
    private ZipArchive Open(ContentBundle bundle)
    {
        try { return ZipFile.OpenRead(FileOf(bundle)); }
        catch (InvalidDataException)
        {
            File.Delete(FileOf(bundle));
            throw;
        }
    }

    private static T? Read<T>(ZipArchive archive, string name) where T : class
    {
        if (archive.GetEntry(name) is not { } entry) return null;
        using var from = entry.Open();
        using var all = new MemoryStream();
        from.CopyTo(all);
        if (typeof(T) == typeof(byte[])) return (T)(object)all.ToArray();
        if (typeof(T) == typeof(string)) return (T)(object)Encoding.UTF8.GetString(all.ToArray());
        return typeof(T) == typeof(Picture) ? (T)(object)Picture.Load(all.ToArray()) : null;
    }

    /// <summary>Lets go of the bundles of a scene that has loaded: it has taken out what it needs.</summary>
    private void SceneLoad(Scene scene)
    {
        if (lastLoadedScene is null || scene.Name != lastLoadedScene) return;
        Release(lastLoadedSceneBundle!);
        foreach (var name in lastLoadedSceneBundle!.ContentBundlesNames) Release(Content(name));
        (lastLoadedScene, lastLoadedSceneBundle) = (null, null);
    }

    private static void Release(ContentBundle bundle)
    {
        bundle.LoadedBundle?.Dispose();
        bundle.LoadedBundle = null;
    }
}
