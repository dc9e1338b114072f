namespace Ostrel.Zelkor.Common;

/// <summary>A logger for requests on other threads. It writes nothing.</summary>
public sealed class MainThreadLogger : ILogger
{
    public void Log(string? message) { }
    public void LogWarning(string? message) { }
    public void LogError(string? message) { }
}
