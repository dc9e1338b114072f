namespace Ostrel.Zelkor.Common;

public static class OstrelDebug
{
    /// <summary>Stops a quest task that misses something it needs, with a message that names the task.</summary>
    public static void TestNull(object? val, int taskNum, string message)
    {
        if (val is null) throw new NullReferenceException($"#{taskNum}: {message}");
    }
}
