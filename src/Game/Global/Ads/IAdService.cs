namespace Ostrel.Zelkor.Global;

public enum AdKind { Banner, Interstitial, Rewarded }

/// <summary>A source of advertisements. It may raise its events on any thread.</summary>
public interface IAdService
{
    /// <summary>Whether a network can be reached at all.</summary>
    bool IsOnline { get; }

    void Initialize(string appId);
    IAd Create(AdKind kind, string unitId);
}

/// <summary>One advertisement. A rewarded video can be loaded again and again, the others are used up when they close.</summary>
public interface IAd
{
    event Action? Loaded;
    event Action? Failed;

    /// <summary>The advertisement was seen to the end.</summary>
    event Action? Rewarded;
    event Action? Closed;

    bool IsLoaded { get; }

    /// <param name="testDeviceID">Asks for test advertisements; empty for real ones.</param>
    void Load(string testDeviceID);
    void Show();
    void Destroy();
}
