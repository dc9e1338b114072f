/*
 * Registers the defaults, fetches and activates, then tells the callback whether the new values
 * are in force.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Fetches once the cloud services are ready, and answers on any thread.</summary>
internal sealed class RemoteConfigLoader(ICloudServicesManager cloudServicesManager, IRemoteConfigService service)
{
    public void StartLoadRemoteConfig(IReadOnlyDictionary<string, object> defaults, Action<bool> callback) => cloudServicesManager.WhenReady(() =>
    {
        service.SetDefaults(defaults);
        service.Fetch().ContinueWith(fetch =>
        {
            // A faulted, cancelled or still Pending fetch gives false here, so the callback hears
            // of these outcomes too.
            var isFetched = fetch is { IsCompletedSuccessfully: true, Result: FetchStatus.Success };
            if (isFetched) service.Activate();
            callback(isFetched);
        }, TaskContinuationOptions.ExecuteSynchronously);
    });
}
