namespace Ostrel.Zelkor.Tests;

/// <summary>A scene with the given managers. All others are replaced by ones that do nothing, and scenes only report that they unload.</summary>
internal sealed class CommonWorld
{
    private readonly List<Action<SceneEventParametrs>> unloading = [];

    public CommonWorld(params Behaviour[] beans) : this(scene => scene.AddBeans("Beans", beans)) { }

    public CommonWorld(Action<Scene> build, bool deterministic = true)
    {
        Test = new(deterministic);
        World.Equip();
        StandIn.Of<ILoadSceneManager>(("AddListener", arguments =>
        {
            unloading.Add((Action<SceneEventParametrs>)arguments[0]!);
            return null;
        }));
        Crashes = [];
        StandIn.Of<ICloudServicesManager>(("CrashLogException", arguments =>
        {
            // The lock is needed because a worker thread may report a failure while another thread
            // does.
            lock (Crashes) Crashes.Add((Exception)arguments[0]!);
            return null;
        }));
        World.Scenes.Define("Scene", scene => scene.AddContext(new SceneContext { IsTestContext = true }), build);
        World.Scenes.Load("Scene");
        World.Scenes.Finish();
    }

    public TestWorld Test { get; }
    public World World => Test.World;
    public List<Exception> Crashes { get; }

    public T Bean<T>() where T : class => SceneContext.Instance.GetBean<T>();

    /// <summary>
    /// Only tells the listeners: the scene and its managers stay, so a test can go on using them.
    /// </summary>
    public void UnloadScene() => unloading.ForEach(listener => listener(default));
}
