using System.IO.Compression;

namespace Ostrel.Zelkor.Global;

/// <summary>A packed archive of things that do not come with the game. The name is also that of its file.</summary>
public class ContentBundle
{
    public string BundleName { get; internal init; } = "";

    /// <summary>https, or a file on this machine.</summary>
    public string BundleURL { get; internal init; } = "";

    /// <summary>The SHA-256 hash of the file, in hexadecimal digits. If it is empty, the file is not checked.</summary>
    public string Hash { get; internal init; } = "";

    internal ZipArchive? LoadedBundle { get; set; }
    internal BundleDownload? WebRequest { get; set; }

    internal bool IsSound => IsFileName && Uri.TryCreate(BundleURL, UriKind.Absolute, out var address)
        && (address.Scheme == Uri.UriSchemeHttps || address.IsFile || address.IsLoopback);

    /// <summary>Names with a path in them could lead out of the folder.</summary>
    private bool IsFileName => BundleName is not ("" or "." or "..") && BundleName == Path.GetFileName(BundleName)
        && BundleName.IndexOfAny(Path.GetInvalidFileNameChars()) < 0;
}

/// <summary>Holds a scene, and names the bundles that contain its objects.</summary>
public sealed class SceneBundle : ContentBundle
{
    public string[] ContentBundlesNames { get; internal init; } = [];
}

public sealed class DownloadErrorException(string downloadErrorMessage) : Exception
{
    public string DownloadErrorMessage => downloadErrorMessage;
}
