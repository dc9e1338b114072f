/*
 * Checks how NetworkResourcesManager downloads, verifies and opens bundles, which are zip archives
 * here, served by a small server within the test. Start sets up a manager for one content bundle
 * and perhaps a scene, and Wait asks for the status again and again until it is true or throws.
 * Each test has its own temporary folder for the downloads, deleted in Dispose after the world is
 * closed.
 */
using System.IO.Compression;
using System.Security.Cryptography;

namespace Ostrel.Zelkor.Tests;

public sealed class BundleTests : IDisposable
{
    private readonly TestWorld test = new();
    private readonly SmallServer server = new();
    private readonly string folder = Directory.CreateTempSubdirectory("bundles").FullName;

    public BundleTests() => test.World.Add(new UserFolders("Game", folder));

    public void Dispose()
    {
        server.Dispose();
        test.World.Close();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_scene_is_there_when_all_its_bundles_are()
    {
        // Both downloads begin at once, and either may be answered first.
        var both = Pack("scenes/Island", "", "sign.txt", "Welcome");
        server.Says(both).Says(both);
        var manager = Start(
            new() { BundleName = "houses", BundleURL = server.Address + "/houses" },
            scene: new() { BundleName = "island", BundleURL = server.Address + "/island", ContentBundlesNames = ["houses"] });

        // Asking without autoStartDownload only looks: no progress and no request.
        Assert.False(manager.GetSceneBundleDownloadedStatus("island", out var progress, autoStartDownload: false));
        Assert.Equal(0, progress);
        Assert.Empty(server.Requests);
        // Only the scene is asked for, but it names "houses" as its content, so two requests go
        // out and the scene counts as there when both have arrived.
        Wait(() => manager.GetSceneBundleDownloadedStatus("island", autoStartDownload: true));
        Assert.Equal(2, server.Requests.Count);
        Assert.Equal("Island", manager.GetSceneFromBundle("island"));
        Assert.Equal("Welcome", manager.GetObjectFromBundle<string>("houses", "sign.txt"));
        // An unknown file in a known bundle and an unknown bundle fail alike.
        Assert.Throws<KeyNotFoundException>(() => manager.GetObjectFromBundle<string>("houses", "door"));
        Assert.Throws<KeyNotFoundException>(() => manager.GetContentBundleDownloadedStatus("cars", false));
    }

    [Theory]
    [InlineData("altered")]
    [InlineData("no archive")]
    [InlineData("names a file outside")]
    public void A_bad_bundle_is_refused_and_leaves_nothing(string fault)
    {
        var good = Pack("sign.txt", "Welcome");
        // The altered one is a sound archive with another text, so only its hash gives it away.
        // The other two come without a hash and must be refused for what they contain; the last
        // would write its file above the bundle's own folder.
        var sent = fault switch { "altered" => Pack("sign.txt", "Go away"), "no archive" => "hello"u8.ToArray(), _ => Pack("../sign.txt", "Welcome") };
        server.Says(sent);
        var hash = fault == "altered" ? Convert.ToHexString(SHA256.HashData(good)) : "";
        var manager = Start(new() { BundleName = "houses", BundleURL = server.Address, Hash = hash });
        Assert.Throws<DownloadErrorException>(() => Wait(() => manager.GetContentBundleDownloadedStatus("houses", autoStartDownload: true)));
        Assert.Empty(Directory.GetFiles(Path.Combine(folder, "Bundles")));
        // The same manager must be able to try again, so a failure may not stick to the bundle.
        server.Says(good);
        Wait(() => manager.GetContentBundleDownloadedStatus("houses", autoStartDownload: true));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // the file may be another one by now, and nobody would notice
    public void A_download_that_broke_off_goes_on_where_it_ended_if_that_can_be_checked(bool hasHash)
    {
        var bundle = Pack("sign.txt", new string('a', 50) + Guid.NewGuid());
        // The server promises the whole length but stops after 60 bytes, so the first try fails
        // with a part on disk.
        server.Says(bundle[..60], claims: bundle.Length);
        // With a hash the joined parts can be verified, so only the rest is sent, as status 206
        // (partial content). Without one the download starts again from the first byte.
        if (hasHash) server.Says(bundle[60..], status: 206);
        else server.Says(bundle);
        var hash = hasHash ? Convert.ToHexString(SHA256.HashData(bundle)) : "";
        var manager = Start(new() { BundleName = "houses", BundleURL = server.Address, Hash = hash });
        Assert.Throws<DownloadErrorException>(() => Wait(() => manager.GetContentBundleDownloadedStatus("houses", autoStartDownload: true)));
        // The failure was reported once by throwing; asking again starts the second try.
        Wait(() => manager.GetContentBundleDownloadedStatus("houses", autoStartDownload: true));
        Assert.Equal(hasHash, server.Requests.Last().Contains("Range: bytes=60-"));
        Assert.StartsWith("aaa", manager.GetObjectFromBundle<string>("houses", "sign.txt"));
    }

    /// <summary>
    /// Both are refused while the manager is being set up, before any download: the name because it
    /// would lead out of the folder, the address because it is not encrypted.
    /// </summary>
    [Theory]
    [InlineData("../escape", "https://example.org/a")]
    [InlineData("houses", "http://example.org/a")]
    public void Names_with_paths_and_open_connections_are_refused(string name, string address) =>
        Assert.Throws<AuthoringException>(() => Start(new() { BundleName = name, BundleURL = address }));

    private NetworkResourcesManager Start(ContentBundle content, SceneBundle? scene = null)
    {
        var manager = new NetworkResourcesManager { ContentBundles = [content], SceneBundles = scene is null ? [] : [scene] };
        test.Add("Bundles", o => o.Add(manager));
        manager.PostResolved();
        return manager;
    }

    /// <summary>
    /// Waits at least a minute in real time before giving up, without running frames. What the
    /// condition throws passes through, and the tests of failures rely on that.
    /// </summary>
    private void Wait(Func<bool> holds)
    {
        for (var i = 0; !holds(); i++)
        {
            Assert.True(i < 6000, "It took too long.");
            Thread.Sleep(10);
        }
    }

    /// <summary>
    /// Takes names and texts in turn, so their count must be even; a name without a text would fail
    /// at file[1].
    /// </summary>
    private static byte[] Pack(params string[] namesAndTexts)
    {
        using var all = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block has to end before
        // the bytes are taken.
        using (var archive = new ZipArchive(all, ZipArchiveMode.Create))
            foreach (var file in namesAndTexts.Chunk(2))
            {
                // An archive being created allows one open entry at a time, so each writer is
                // closed before the next begins.
                using var writer = new StreamWriter(archive.CreateEntry(file[0]).Open());
                writer.Write(file[1]);
            }
        return all.ToArray();
    }
}
