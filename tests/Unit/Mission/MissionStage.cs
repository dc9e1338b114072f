/*
 * Builds a test world and loads a scene named Mission whose managers are the ones handed in. The
 * order matters: the camera's target and the scene loader come first, then what the test prepares,
 * and only then the scene that wires the managers. When the constructor returns, the managers are
 * loaded. LoadLocation can add a location later and tells the listeners of Loads about it.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>A mission with nothing but the managers under test, someone for the camera to follow, and locations to load.</summary>
internal sealed class MissionStage
{
    private readonly TestWorld test = new();

    public MissionStage(params Behaviour[] beans) : this(_ => { }, beans) { }

    /// <param name="prepare">Places stand-ins before anything is wired.</param>
    public MissionStage(Action<MissionStage> prepare, params Behaviour[] beans)
    {
        Target = World.Scenes.Kept.Add("Target").Transform;
        StandIn.Of<ICameraManager>(("GetFollowTarget", _ => Target));
        Mocks.Add<ILoadSceneManager>(Loads);
        prepare(this);
        World.Scenes.Define("Mission", scene => scene.AddContext(new SceneContext { IsTestContext = true }), scene => scene.AddBeans("Managers", beans));
        World.Scenes.Load("Mission");
        World.Scenes.Finish();
    }

    public World World => test.World;
    public List<Exception> Problems => test.Problems;
    public Transform Target { get; }
    public SceneLoads Loads { get; } = new();

    public void Run(float seconds) => World.Run(seconds);

    /// <summary>Loads a location that holds what is built here, and tells the managers.</summary>
    public Scene LoadLocation(Action<Scene> build)
    {
        World.Scenes.Define("Location", build);
        var scene = World.Scenes.Add("Location");
        // The location must be complete before it is told, as listeners look for things in it.
        World.Scenes.Finish();
        Loads.Tell(scene, SceneType.Location);
        return scene;
    }

    public sealed class SceneLoads : ILoadSceneManager
    {
        private readonly EventController<SceneEvent, SceneEventParametrs> events = new();

        public void Tell(Scene scene, SceneType type) =>
            events.RaiseEvent<LoadSceneEvent>(new(scene, new SceneContainer { SceneName = scene.Name, SceneType = type }, SceneLoadMode.Additive));

        public void AddListener<TA>(Action<SceneEventParametrs> action, EventContextType eventContextType) where TA : SceneEvent =>
            events.AddListener<TA>(action, eventContextType);

        public void RemoveListener<TR>(Action<SceneEventParametrs> action, EventContextType eventContextType) where TR : SceneEvent =>
            events.RemoveListener<TR>(action, eventContextType);

        /// <summary>
        /// These answers are fixed: a location counts as loaded even before LoadLocation has been
        /// called.
        /// </summary>
        public bool IsSceneReady(string sceneName) => true;
        public bool IsAnyMissionSceneLoaded() => true;
        /// <summary>
        /// The comparison is there only to set the name and give true in one expression.
        /// </summary>
        public bool IsAnyMissionSceneLoaded(out string missionSceneName) => (missionSceneName = "Mission") != "";
        public bool IsMissionSceneLoaded(string sceneName) => sceneName == "Mission";
        public bool IsLocationSceneLoaded(string sceneName) => sceneName == "Location";
        public bool IsAnyLocationSceneLoaded() => true;
        /// <summary>
        /// Asking for a scene here does nothing; a location comes only through LoadLocation.
        /// </summary>
        public void LoadScene(string sceneName, SceneLoadMode loadMode, bool activateAfterLoad) { }
        public void UnloadScene(string sceneName) { }
        public string GetCurrentLocationName() => "Location";
    }
}
