/*
 * Builds a small scene with the beans that load, convert and save preferences, on a store that the
 * caller owns. A restart is played by making another SavedRun with the same store. Problems
 * gathers what the test world caught, so tests check it beside the values.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>One run of the program with everything that saves, from its start until it is quit or simply dropped.</summary>
internal sealed class SavedRun
{
    public const string Prefix = "Test.", KeyList = "Keys";

    private readonly TestWorld test;

    public SavedRun(KeyValueStore store, params Behaviour[] others) : this(store, new TestWorld(), others) { }

    /// <summary>
    /// The store must be in the world before the scene loads, and one frame runs before the
    /// preferences are handed out.
    /// </summary>
    public SavedRun(KeyValueStore store, TestWorld test, params Behaviour[] others)
    {
        this.test = test;
        test.World.Add(store);
        test.World.Scenes.Define("Saves",
            scene => scene.AddContext(new SceneContext { IsTestContext = true }),
            scene => scene.AddBeans("Saves",
            [
                new SerializationKeyBuilder { Prefix = Prefix, Postfix = KeyList }, new JSONSerializer(), new CryptographyManager(), new PreferenceManager(),
                new PreferenceVersionManager(), new Encrypt(), new BoughtItemsFormat(), new CurrentExpFormat(), .. others,
            ]));
        test.World.Scenes.Load("Saves");
        test.World.Scenes.Finish();
        test.World.Frame();
        Preferences = Bean<IPreferenceManager>();
    }

    public World World => test.World;
    public List<Exception> Problems => test.Problems;
    public IPreferenceManager Preferences { get; }

    public T Bean<T>() where T : class, IBean => World.Scenes.Active.Find<T>()!;
}
