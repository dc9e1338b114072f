namespace Ostrel.Zelkor.Tests;

/// <summary>
/// Services of the app on their own. It remembers what they save, and only reports that scenes come and go. All other managers do nothing.
/// Add stand-ins for them before <see cref="Start"/>.
/// </summary>
internal sealed class ShellWorld
{
    private readonly List<Action<SceneEventParametrs>> listeners = [];

    /// <param name="deterministic">Off for frames of a chosen length.</param>
    public ShellWorld(bool deterministic = true)
    {
        Test = new(deterministic);
        World.Equip();
        World.Add(new KeyValueStore());
        StandIn.Of<IPreferenceManager>(
            ("LoadValue", arguments => Saved.GetValueOrDefault((string)arguments[0]!) ?? arguments[1]),
            ("SaveValue", arguments => Saved[(string)arguments[0]!] = arguments[1]!));
        StandIn.Of<ILoadSceneManager>(("AddListener", arguments =>
        {
            listeners.Add((Action<SceneEventParametrs>)arguments[0]!);
            return null;
        }));
    }

    public TestWorld Test { get; }
    public World World => Test.World;

    /// <summary>What earlier runs have left, and what this one saves.</summary>
    public Dictionary<string, object> Saved { get; } = [];

    public ShellWorld Start(params Behaviour[] beans)
    {
        World.Scenes.Define("Global", scene => scene.AddContext(new GlobalContext { IsTestContext = true }), scene => scene.AddBeans("Beans", beans));
        World.Scenes.Load("Global");
        World.Scenes.Finish();
        Assert.Empty(Test.Problems);
        return this;
    }

    /// <summary>Tells all listeners, of whatever kind, that a scene of this type came or went.</summary>
    public void Tell(SceneType type) => listeners.ForEach(listener => listener(new(null, new() { SceneName = "", SceneType = type }, default)));
}
