namespace Ostrel.Zelkor.Global;

/// <summary>Keeps crash reports on the player's own machine. Reports that cannot be written go to the console.</summary>
public sealed class LocalCrashReports(string? folder) : ICloudServicesClient
{
    private readonly Lock gate = new();
    private readonly ReadableLog log = new(folder, "problems.txt");
    private string last = "";
    private int repeated;

    public Task<bool> CheckAndFixDependencies() => Task.FromResult(true);
    public void Start() => log.Begin();
    public void LogException(Exception exception) => Log($"{exception}");

    public void Log(string message)
    {
        lock (gate)
        {
            // A failure in every frame must not fill the disk.
            repeated = message == last ? repeated + 1 : 0;
            last = message;
            if (repeated > 0 && !int.IsPow2(repeated)) return;
            var line = repeated > 0 ? $"({repeated + 1} times) {message}" : message;
            if (!log.Write(line)) Console.Error.WriteLine(line);
        }
    }
}
