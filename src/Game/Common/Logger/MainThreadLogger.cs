namespace Ostrel.Zelkor.Common;

/// <summary>For requests on other threads; it keeps silent.</summary>
public sealed class MainThreadLogger : ILogger
{
    public void Log(string? message) { }
    public void LogWarning(string? message) { }
    public void LogError(string? message) { }
}
