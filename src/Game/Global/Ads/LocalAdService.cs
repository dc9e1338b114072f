namespace Ostrel.Zelkor.Global;

/// <summary>
/// Takes the place of an advertising network. For a reward the player watches a commercial of the city's own television station. Nothing is reported.
/// </summary>
public sealed class LocalAdService(IStation station, App app) : IAdService
{
    public bool IsOnline => app.HasNetwork();

    public void Initialize(string appId) { }
    public IAd Create(AdKind kind, string unitId) => new Ad(station, kind == AdKind.Rewarded);

    private sealed class Ad(IStation station, bool hasSpot) : IAd
    {
        private bool isLoaded;

        public event Action? Loaded;
        public event Action? Failed { add { } remove { } }
        public event Action? Rewarded;
        public event Action? Closed;

        public bool IsLoaded => isLoaded && station.HasSpot;

        public void Load(string testDeviceID)
        {
            if (!hasSpot) return;
            isLoaded = true;
            Loaded?.Invoke();
        }

        public void Show()
        {
            isLoaded = false;
            station.Play(isSeen =>
            {
                if (isSeen) Rewarded?.Invoke();
                Closed?.Invoke();
            });
        }

        public void Destroy() => isLoaded = false;
    }
}
