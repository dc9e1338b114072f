namespace Ostrel.Zelkor.Global;

/// <summary>
/// A text file in the player's folder, for him to read. When the file has grown large, the next run begins a new one and keeps the old one.
/// Without a folder nothing is written. May be called from any thread.
/// </summary>
internal sealed class ReadableLog(string? folder, string name)
{
    private const long LargestFile = 1 << 20;

    private readonly Lock gate = new();
    private readonly string? file = folder is null ? null : Path.Combine(folder, name);

    public void Begin() => Try(static file =>
    {
        if (new FileInfo(file) is { Exists: true, Length: > LargestFile }) File.Move(file, file + ".old", overwrite: true);
    });

    /// <summary>False if the line could not be written.</summary>
    public bool Write(string line) => Try(file => File.AppendAllText(file, $"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {line}\n"));

    private bool Try(Action<string> work)
    {
        if (file is null) return false;
        try
        {
            lock (gate) work(file);
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
