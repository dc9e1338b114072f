namespace Ostrel.Zelkor.Global;

/// <summary>Content that is downloaded when it is first wanted and kept on the device. Progress runs from 0 to 1.</summary>
public interface INetworkResourcesManager : IBean
{
    bool GetContentBundleDownloadedStatus(string bundleName, bool autoStartDownload);
    bool GetContentBundleDownloadedStatus(string bundleName, out float loadingProgress, bool autoStartDownload);

    /// <summary>Whether a scene is present together with all content it needs.</summary>
    bool GetSceneBundleDownloadedStatus(string sceneBundleName, bool autoStartDownload);
    bool GetSceneBundleDownloadedStatus(string sceneBundleName, out float loadingProgress, bool autoStartDownload);

    /// <summary>Null while the bundle is not downloaded.</summary>
    T? GetObjectFromBundle<T>(string bundleName, string objectName) where T : class;

    /// <summary>The name to load the scene by; null while it is not downloaded.</summary>
    string? GetSceneFromBundle(string sceneBundleName);
}
