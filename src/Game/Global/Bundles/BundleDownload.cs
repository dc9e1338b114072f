using System.Net;
using System.Net.Http.Headers;
using System.Security.Cryptography;

namespace Ostrel.Zelkor.Global;

/// <summary>
/// Downloads a file while the game runs. The file gets its own name only when it is complete and its hash is right, so whatever has that name can be
/// trusted. An interrupted download goes on where it ended if the hash is known; otherwise it begins anew.
/// </summary>
internal sealed class BundleDownload
{
    private const long Largest = 2L << 30;

    private static readonly HttpClient client = new() { Timeout = TimeSpan.FromSeconds(30) };

    private volatile float progress;

    public BundleDownload(ContentBundle bundle, string file) => Done = Task.Run(() => Load(bundle, file));

    public Task Done { get; }

    /// <summary>0 to 1.</summary>
    public float Progress => progress;

    /// <summary>Null while the download runs, and if it succeeded.</summary>
    public string? Error => Done.IsCanceled ? "The server fell silent." : Done.Exception?.InnerException!.Message;

    private async Task Load(ContentBundle bundle, string file)
    {
        var part = file + ".part";
        var address = new Uri(bundle.BundleURL);
        if (address.IsFile) File.Copy(address.LocalPath, part, overwrite: true);
        else await Fetch(address, part, canGoOn: bundle.Hash.Length > 0).ConfigureAwait(false);

        try { await Check(bundle, part).ConfigureAwait(false); }
        catch (InvalidDataException)
        {
            File.Delete(part);
            throw;
        }
        File.Move(part, file, overwrite: true);
        progress = 1;
    }

    /// <param name="canGoOn">Whether an earlier part may be continued. Only a known hash shows if the two halves belong to different files.</param>
    private async Task Fetch(Uri address, string part, bool canGoOn)
    {
        var known = canGoOn && new FileInfo(part) is { Exists: true } begun ? begun.Length : 0;
        using var request = new HttpRequestMessage(HttpMethod.Get, address);
        if (known > 0) request.Headers.Range = new RangeHeaderValue(known, null);
        using var answer = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead).ConfigureAwait(false);
        if (answer.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable)
        {
            File.Delete(part);
            throw new IOException("The download has to begin anew.");
        }
        answer.EnsureSuccessStatusCode();
        if (answer.StatusCode != HttpStatusCode.PartialContent) known = 0;
        var expected = answer.Content.Headers.ContentLength is { } length ? known + length : (long?)null;
        if (expected > Largest) throw new InvalidDataException($"{address} is larger than any bundle.");

        await using var from = await answer.Content.ReadAsStreamAsync().ConfigureAwait(false);
        await using (var to = new FileStream(part, known > 0 ? FileMode.Append : FileMode.Create))
        {
            var buffer = new byte[1 << 16];
            while (true)
            {
                // A server that falls silent must not hold the download for ever.
                using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(30));
                var read = await from.ReadAsync(buffer, patience.Token).ConfigureAwait(false);
                if (read == 0) break;
                if ((known += read) > Largest) throw new InvalidDataException($"{address} is larger than any bundle.");
                await to.WriteAsync(buffer.AsMemory(0, read)).ConfigureAwait(false);
                if (expected is { } all) progress = MathF.Min(0.99f, (float)known / all);
            }
        }
        if (expected is { } whole && known < whole) throw new IOException($"{address} broke off after {known} of {whole} bytes.");
    }

    private static async Task Check(ContentBundle bundle, string part)
    {
        await using var file = File.OpenRead(part);
        var hash = Convert.ToHexString(await SHA256.HashDataAsync(file).ConfigureAwait(false));
        if (bundle.Hash.Length > 0 && !hash.Equals(bundle.Hash, StringComparison.OrdinalIgnoreCase))
            throw new InvalidDataException($"The bundle {bundle.BundleName} was altered on its way.");
        file.Position = 0;
        using var archive = new System.IO.Compression.ZipArchive(file);
        if (archive.Entries.Any(entry => entry.FullName.Contains("..") || Path.IsPathRooted(entry.FullName)))
            throw new InvalidDataException($"The bundle {bundle.BundleName} names files outside itself.");
    }
}
