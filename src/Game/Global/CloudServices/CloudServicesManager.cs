/*
 * Starts the crash report client and passes messages and reported problems to it. PostResolved
 * begins a check, and if it succeeds, OnChecked starts the client, sets isInit and calls the
 * waiting handlers. Until then, logs are dropped.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class CloudServicesManager : Behaviour, ICloudServicesManager
{
    internal ICloudServicesClient client = null!;

    /// <summary>Whether a check is running. It is static on purpose, because the whole program shares the services.</summary>
    private static int isInProgress;

    private readonly Lock gate = new();
    private CloudServicesReady? onCloudServicesReady;
    /// <summary>
    /// Volatile, because the log methods read it on any thread without taking the lock.
    /// </summary>
    private volatile bool isInit;

    /// <summary>A handler that is added after the services are ready is never called, so ask <see cref="IsInit"/> too.</summary>
    public event CloudServicesReady OnCloudServicesReady
    {
        add
        {
            lock (gate) onCloudServicesReady += value;
        }
        remove
        {
            lock (gate) onCloudServicesReady -= value;
        }
    }

    public void PostResolved()
    {
        World.Reported += OnReported;
        // Exchange returns the old value, so 1 means that a check is already running and no second
        // one starts.
        if (Interlocked.Exchange(ref isInProgress, 1) == 1) return;
        client.CheckAndFixDependencies().ContinueWith(OnChecked, TaskContinuationOptions.ExecuteSynchronously);
    }

    public bool IsInit() => isInit;

    public void CrashLog(string message)
    {
        if (isInit) client.Log(message);
    }

    public void CrashLogException(Exception exception)
    {
        if (isInit) client.LogException(exception);
    }

    protected override void OnCheck() => Require(client is not null);
    protected override void OnDestroy() => World.Reported -= OnReported;

    private void OnChecked(Task<bool> check)
    {
        Interlocked.Exchange(ref isInProgress, 0);
        // The status is tested first, because Result would throw for a failed or cancelled check.
        if (!check.IsCompletedSuccessfully || !check.Result) return;
        client.Start();
        CloudServicesReady? handlers;
        lock (gate)
        {
            // Set in the same lock that copies the handlers: one added earlier is in the copy, and
            // one added later finds IsInit true. WhenReady relies on this.
            isInit = true;
            handlers = onCloudServicesReady;
        }
        // Called outside the lock, so slow handlers do not block other threads that add or remove
        // theirs.
        handlers?.Invoke();
    }

    private void OnReported(Exception problem, object? about) => CrashLogException(about is null ? problem : new AboutException($"{about}", problem));

    private sealed class AboutException(string about, Exception problem) : Exception(about, problem)
    {
        public override string ToString() => $"{Message}: {InnerException}";
    }
}
