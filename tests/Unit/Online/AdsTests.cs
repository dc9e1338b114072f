namespace Ostrel.Zelkor.Tests;

/// <summary>When advertisements may come, and how often.</summary>
public sealed class AdsTests
{
    private readonly ShellWorld world = new();
    private readonly Network network = new();
    private readonly AdsManager ads;
    /// <summary>
    /// One entry for each time the canvas is asked to make room (true) or to take it back (false).
    /// </summary>
    private readonly List<bool> rooms = [];
    private bool isInTutorial;

    public AdsTests()
    {
        StandIn.Of<IGlobalCanvas>(("CalculateSizeForBanner", arguments =>
        {
            rooms.Add((bool)arguments[0]!);
            return null;
        }));
        StandIn.Of<ITutorialManager>(("IsTutorialActive", _ => isInTutorial));
        StandIn.Of<IRemoteConfigManager>(("GetLongValue", static _ => -1L));
        world.Start(ads = new AdsManager { service = network }, new MainThreadExecutor());
    }

    [Fact]
    public void A_banner_gets_room_only_when_it_is_wanted_for_a_moment()
    {
        ads.ToggleBanner(true);
        ads.ToggleBanner(false);
        // Switched on and off without any time between, the banner must not move the screen at
        // all.
        world.World.Run(1);
        Assert.Empty(rooms);
        ads.ToggleBanner(true);
        world.World.Run(0.3f);
        ads.ToggleBanner(false);
        world.World.Run(0.1f);
        Assert.Equal([true, false], rooms);
    }

    [Fact]
    public void Nothing_interrupts_more_often_than_every_two_minutes()
    {
        world.World.Run(100);
        ads.ShowInterstitial();
        Assert.False(ads.IsInterstitialReady());
        // 121 seconds in all, just past the two minutes. From here on only the tutorial stands in
        // the way, and the attempt made during it must not use up the turn.
        world.World.Run(21);
        isInTutorial = true;
        Assert.False(ads.IsInterstitialReady());
        ads.ShowInterstitial();
        isInTutorial = false;
        Assert.Empty(network.Shown);
        ads.ShowInterstitial();
        Assert.Equal([AdKind.Interstitial], network.Shown);
        network.Close();

        // A video in between moves the next one on, so that the two do not follow each other.
        world.World.Run(100);
        ads.RunRewardAds(null);
        network.Close();
        // 129 seconds after the first ad two minutes are over, but the video ended only 29 seconds
        // ago. Two seconds later the next one may come, so a video holds it back for about 30
        // seconds.
        world.World.Run(29);
        Assert.False(ads.IsInterstitialReady());
        world.World.Run(2);
        Assert.True(ads.IsInterstitialReady());
    }

    [Theory]
    [InlineData(true, AdsResult.Finished)]
    [InlineData(false, AdsResult.Skipped)]
    public void A_reward_is_offered_soon_and_then_every_two_minutes(bool isSeen, AdsResult result)
    {
        var results = new List<AdsResult>();
        world.World.Run(5);
        ads.RunRewardAds(results.Add);
        // Five seconds are too soon and eleven are enough. The refused request must not report
        // anything either, as the list later holds a single result.
        Assert.Empty(network.Shown);
        world.World.Run(6);
        ads.RunRewardAds(results.Add);
        network.Close(isSeen);
        world.World.Run(0.1f);
        Assert.Equal([result], results);
        // 119.1 seconds after the video it is too early, and 121.1 are enough.
        world.World.Run(119);
        Assert.False(ads.IsRewardReady());
        world.World.Run(2);
        Assert.True(ads.IsRewardReady());
    }

    /// <summary>Always has something to show.</summary>
    private sealed class Network : IAdService
    {
        /// <summary>
        /// The ad shown last. Close needs one, so a test that closes before anything was shown
        /// fails there.
        /// </summary>
        private Ad? open;

        public List<AdKind> Shown { get; } = [];
        public bool IsOnline => true;

        public void Initialize(string appId) { }
        public IAd Create(AdKind kind, string unitId) => new Ad(this, kind);
        public void Close(bool isSeen = true) => open!.End(isSeen);

        private sealed class Ad(Network network, AdKind kind) : IAd
        {
            public event Action? Loaded;
            /// <summary>
            /// This network never fails, so handlers are taken and dropped.
            /// </summary>
            public event Action? Failed { add { } remove { } }
            public event Action? Rewarded;
            public event Action? Closed;

            public bool IsLoaded { get; private set; }

            public void Load(string testDeviceID)
            {
                // Set before the event, so that a handler which asks at once finds the ad loaded.
                IsLoaded = true;
                Loaded?.Invoke();
            }

            public void Show()
            {
                // Showing uses the ad up; it has to be loaded again before IsLoaded is true.
                IsLoaded = false;
                network.Shown.Add(kind);
                network.open = this;
            }

            public void Destroy() => IsLoaded = false;

            public void End(bool isSeen)
            {
                // The reward comes before the closing. An ad that was not seen to the end raises
                // Closed alone, which is how the manager tells Finished from Skipped.
                if (isSeen) Rewarded?.Invoke();
                Closed?.Invoke();
            }
        }
    }
}
