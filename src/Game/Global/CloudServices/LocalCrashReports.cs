namespace Ostrel.Zelkor.Global;

/// <summary>
/// Keeps crash reports on the player's own machine, in a text file that he can read, and says them on the console. Without
/// a folder the console must do.
/// </summary>
public sealed class LocalCrashReports(string? folder) : ICloudServicesClient
{
    private const long LargestFile = 1 << 20;

    private readonly Lock gate = new();
    private string last = "";
    private int repeated;

    private string? File => folder is null ? null : Path.Combine(folder, "problems.txt");

    public Task<bool> CheckAndFixDependencies() => Task.FromResult(true);

    /// <summary>One file of the runs before is kept.</summary>
    public void Start()
    {
        if (File is { } file && new FileInfo(file) is { Exists: true, Length: > LargestFile }) System.IO.File.Move(file, file + ".old", overwrite: true);
    }

    public void Log(string message) => Write(message);
    public void LogException(Exception exception) => Write($"{exception}");

    private void Write(string text)
    {
        lock (gate)
        {
            // What fails in every frame must not fill the disk.
            repeated = text == last ? repeated + 1 : 0;
            last = text;
            if (repeated > 0 && !int.IsPow2(repeated)) return;
            var line = $"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {(repeated > 0 ? $"({repeated + 1} times) " : "")}{text}\n";
            Console.Error.Write(line);
            if (File is null) return;
            try { System.IO.File.AppendAllText(File, line); }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { Console.Error.WriteLine(problem.Message); }
        }
    }
}
