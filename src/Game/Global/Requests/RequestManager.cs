namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IRemoteConfigManager), typeof(IExternalThreadExecuter), typeof(IMainThreadExecutor))]
public sealed class RequestManager : Behaviour, IRequestManager, IPostResolved
{
    private const string AuthTokenName = "Auth-Token";

    [Inject] private IMainThreadExecutor mainThreadExecutor = null!;
    [Inject] private IExternalThreadExecuter externalThreadExecuter = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;

    private string backendAccessToken = "";
    private Dictionary<string, string> authTokenHeader = [];
    private RequestBaseParams baseParams = null!;

    /// <summary>The address of the server, without the function's name.</summary>
    internal string baseAddress = "";

    /// <summary>The time limit of each try, in milliseconds. There are as many tries as limits.</summary>
    internal int[] retryTimeouts = [];

    public void PostResolved()
    {
        baseParams = new(retryTimeouts, new RequestSpamChecker(), new MainThreadLogger());
        UpdateBackendAccessToken();
        remoteConfigManager.AddListener<OnLoadRemoteConfigEvent>(OnRemoteConfigLoad, EventContextType.Global);
    }

    public bool IsInitialized() => backendAccessToken.Length > 0;

    public void GetServerTimeRequest(Action<GetTimeResponse> callback, EventContextType contextType)
    {
        if (!IsInitialized())
        {
            callback(new GetTimeResponse { ErrorMessage = "No access token" });
            return;
        }
        var (headers, shared) = (authTokenHeader, baseParams);
        externalThreadExecuter.Run(
            _ => new GetTimeRequest(baseAddress, headers, shared).PerformReliableRequest(response => Answer(response ?? new())), contextType);

        // An answer to a lasting question must not be lost with a scene that unloads meanwhile.
        void Answer(GetTimeResponse response)
        {
            if (contextType == EventContextType.Global) mainThreadExecutor.RunGlobal(() => callback(response));
            else mainThreadExecutor.Run(() => callback(response));
        }
    }

    /// <summary>The access token must not travel in the clear, except to this machine itself.</summary>
    public static bool IsSafe(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var server) && (server.Scheme == Uri.UriSchemeHttps || server.IsLoopback);

    protected override void OnCheck() => Require(retryTimeouts.Length > 0 && IsSafe(baseAddress));

    private void OnRemoteConfigLoad(OnLoadRemoteConfigEventParametrs _) => UpdateBackendAccessToken();

    private void UpdateBackendAccessToken()
    {
        backendAccessToken = remoteConfigManager.GetStringValue(RemoteConfigParameterName.BackendAccessToken);
        authTokenHeader = new() { [AuthTokenName] = backendAccessToken };
    }
}

/// <summary>Takes the place of a server: the time is that of this machine.</summary>
public sealed class LocalRequestManager : Behaviour, IRequestManager
{
    public bool IsInitialized() => true;

    public void GetServerTimeRequest(Action<GetTimeResponse> callback, EventContextType contextType) =>
        callback(new GetTimeResponse { HttpCode = 200, message = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() });
}
