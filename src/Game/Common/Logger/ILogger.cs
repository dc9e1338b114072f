/*
 * Lets callers log at three levels, null messages included, without knowing the target.
 */
namespace Ostrel.Zelkor.Common;

public interface ILogger
{
    void Log(string? message);
    void LogWarning(string? message);
    void LogError(string? message);
}
