/*
 * Checks the consent gate, the consent view within the game and the remote configuration. The gate
 * runs in a scene of its own on a bare key store, while the other two are started as beans in a
 * ShellWorld that remembers what is saved. Time is moved by hand, so the wait between two fetches
 * can be tested without waiting.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>Consent, configuration and reports, which come before all else.</summary>
public sealed class StartTests
{
    [Theory]
    [InlineData(0, "Consent")]
    [InlineData(2, "Consent")]
    [InlineData(-1, "Consent")]
    [InlineData(1, "Menu")]
    public void Only_a_plain_yes_lets_the_player_pass(int answer, string scene)
    {
        var test = new TestWorld();
        var store = new KeyValueStore();
        // Stored before the scene loads, as the gate decides by itself soon after the start.
        store.Set(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey, answer);
        test.World.Equip().Add(store);
        var gate = new PrivacyPolicyManager();
        test.World.Scenes.Define("Consent", scene => scene.Add("Gate", o =>
        {
            // Building the element also fills the gate's field, so the gate has its screen before
            // it is added.
            o.Add(Element.New("Question").Out(out gate.consentScreen));
            o.Add(gate);
        }));
        test.World.Scenes.Define("Menu");
        test.World.Scenes.Load("Consent");
        test.World.Run(0.2f);
        Assert.Equal(scene, test.World.Scenes.Active.Name);
        // A stored 1 passes without a press. For the other answers the test goes on to press the
        // button, which must store 1 and open the menu.
        if (scene == "Menu") return;

        gate.AcceptButtonClicked();
        test.World.Run(0.2f);
        Assert.Equal(("Menu", 1), (test.World.Scenes.Active.Name, store.GetInt(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey)));
    }

    [Fact]
    public void Whoever_has_agreed_in_the_game_is_not_asked_again()
    {
        var (world, view, agreed) = (new ShellWorld(), new PrivacyPolicyView(), 0);
        world.Start(view);
        view.Open(() => agreed++);
        Assert.Equal((0, true), (agreed, view.IsActive()));
        view.AcceptButtonClicked();
        view.Open(() => agreed++);
        // The first call waits for the button, the second is made at once without showing the
        // view. That makes two.
        Assert.Equal((2, false, true), (agreed, view.IsActive(), world.Saved[PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey]));
    }

    [Fact]
    public void Configuration_has_its_defaults_until_better_values_arrive()
    {
        var (world, service, told) = (new ShellWorld(), new Service(), 0);
        var config = new RemoteConfigManager { service = service };
        world.Start(config, new MainThreadExecutor(), new CloudServicesManager { client = new LocalCrashReports(null) });
        config.AddListener<OnLoadRemoteConfigEvent>(_ => told++, EventContextType.Global);
        world.World.Run(1);
        // The first fetch has failed by now, so these all come from the defaults.
        Assert.Equal((180, 40.5, true, "", 1, false), (config.GetLongValue(RemoteConfigParameterName.GameplayStatusUpdateTime),
            config.GetDoubleValue(RemoteConfigParameterName.HighQualityFPSThreshold), config.GetBoolValue(RemoteConfigParameterName.EnableAnalytics),
            config.GetStringValue(RemoteConfigParameterName.BackendAccessToken), config.GetLongValue(RemoteConfigParameterName.MediumQualityFPSThreshold),
            config.GetBoolValue(RemoteConfigParameterName.MobHealth)));

        // A number with spaces and a decimal comma is read as 30.5. "maybe" is no truth value, so
        // the default stays.
        service.Values = new() { ["HighQualityFPSThreshold"] = " 30,5 ", ["EnableAnalytics"] = "maybe", ["RewardAdsTime"] = "60" };
        world.World.Run(98);
        // After 99 seconds there is still one fetch; the next comes before 102. Only that one
        // succeeds, so listeners are told once.
        Assert.Equal(1, service.Fetches);
        world.World.Run(3);
        Assert.Equal((2, 1, 30.5, true, 60), (service.Fetches, told, config.GetDoubleValue(RemoteConfigParameterName.HighQualityFPSThreshold),
            config.GetBoolValue(RemoteConfigParameterName.EnableAnalytics), config.GetLongValue(RemoteConfigParameterName.RewardAdsTime)));
    }

    /// <summary>Fails until it has values.</summary>
    private sealed class Service : IRemoteConfigService
    {
        private IReadOnlyDictionary<string, object> defaults = null!;

        public Dictionary<string, string>? Values { get; set; }
        public int Fetches { get; private set; }

        public void SetDefaults(IReadOnlyDictionary<string, object> defaults) => this.defaults = defaults;
        public void Activate() { }

        public Task<FetchStatus> Fetch()
        {
            Fetches++;
            return Task.FromResult(Values is null ? FetchStatus.Failure : FetchStatus.Success);
        }

        /// <summary>
        /// Needs Values and the defaults to be set. A default is written without regard to the
        /// local culture, so 40.5 keeps its point.
        /// </summary>
        public string GetText(string key) => Values!.GetValueOrDefault(key) ?? FormattableString.Invariant($"{defaults[key]}");
        public long GetLong(string key) => long.Parse(GetText(key));
        /// <summary>
        /// Throws on text such as "maybe", as a strict service would.
        /// </summary>
        public bool GetBool(string key) => bool.Parse(GetText(key));
    }
}
