/*
 * Gives yards with street props their floor, scenery and managers, and the helpers their tests
 * share. Build calls Arrange, where a subclass names its things with Put, turns them into scenery,
 * and then adds managers, props and the baked location. Nothing is brought to life until Open
 * announces the location as loaded and waits for the prop manager's queue to empty. After that,
 * Find, Drive and Settle work on the live props.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>A floor with things of the street on it, and the managers that bring them to life.</summary>
public abstract class StreetYard : Yard
{
    private readonly Location location = new();
    /// <summary>
    /// Filled by Put and read once, when Build makes the scenery; whatever is put later does not
    /// appear.
    /// </summary>
    private readonly List<(Piece Piece, Vector3 Place)> things = [];

    /// <summary>
    /// The sector manager and the baker both use this grid, so they divide the ground in the same
    /// way.
    /// </summary>
    protected static SectorManagerConfig Grid { get; } = SectorManagerConfig.Over(new(new(-300, -10, -300), new(300, 100, 300)), 20, 30, 250, 280);

    protected override CollisionRules Rules => GameLayers.Rules;

    private protected PDOManager Props { get; private set; } = null!;
    protected SectorManager Sectors { get; private set; } = null!;

    /// <summary>Where things stand; call it from <see cref="Arrange"/>.</summary>
    protected void Put(Piece piece, float x, float z) => things.Add((piece, new(x, 0, z)));

    protected abstract void Arrange();

    /// <summary>More managers.</summary>
    protected virtual IEnumerable<Behaviour> Managers => [];

    protected override void Build(Scene scene)
    {
        AddFloor(scene, 0x8A8F94).Layer = GameLayers.City;
        // Has to come before Scenery(), which reads what was put.
        Arrange();
        scene.Add("Scenery", o => o.Add(new SceneryView { Scenery = Scenery() }));
        Sectors = new SectorManager { config = Grid };
        Props = new PDOManager { subRendererTemplate = new("Moving prop", o => o.Add(new MeshView { Shape = Content.Props.Crate.Shape })) };
        scene.AddBeans("Street", [location, new PoolManager(), new RuntimeGeneratorID(), new UniversalDialer(), Sectors, Props, .. Managers]);
        scene.AddStreetProps(scene.Find<SceneryView>(inactive: true)!.Scenery);
        // Bakes last, when the scenery and the props are already in the scene.
        scene.AddPiece(() => new LocationBaker(Grid).Bake(scene));
    }

    /// <summary>Lets everything appear.</summary>
    protected void Open()
    {
        // The event starts the loading, and the wait lets it finish: a test that looked at the
        // props earlier could find some not yet active.
        location.Tell(Scene);
        RunUntil(Props.ActivateQueryIsEmpty, within: 10);
    }

    /// <summary>
    /// Goes from the piece to the name of its street thing and takes the first object so named,
    /// even an inactive one. Throws if there is none.
    /// </summary>
    private protected T Find<T>(Piece piece) where T : PseudoDynamicObject =>
        Scene.FindAll<T>(inactive: true).First(prop => prop.Object.Name == StreetThing.All.First(thing => thing.Piece == piece).Name);

    /// <summary>Runs until nothing moves any more.</summary>
    protected void Settle(float within)
    {
        // Searches the scene anew at each call. A prop without a rigid body counts as resting, as
        // does one whose body is asleep.
        IEnumerable<PseudoDynamicObject> Restless() => Scene.FindAll<PseudoDynamicObject>().Where(prop => prop.RigidbodyInstance is { IsAsleep: false });
        for (var left = within; Restless().Any(); left -= Clock.Step)
        {
            // Reached only while something moves, so it fails just when the time is up, and names
            // the props that are still restless.
            Assert.True(left > 0, $"Still moving: {string.Join(", ", Restless().Select(prop => $"{prop.Object.Name} at {prop.Transform.Position} with {prop.RigidbodyInstance!.Velocity}, {prop.RigidbodyInstance.AngularVelocity}"))}");
            World.Frame();
        }
    }

    /// <summary>Drives a car-sized block along z.</summary>
    protected Body Drive(float x, float z, float speed) => Scene.Add("Car", o =>
    {
        o.Layer = GameLayers.Vehicles;
        o.At(x, 0.1f, z).Draw(RuvelloDolcetto.Sculpture);
        o.Add(new Body { Mass = 1300, Velocity = new(0, 0, speed) });
        // Without friction the block keeps its speed until it hits something. Its underside is
        // 0.15 above the floor: 0.1 from the object and 0.05 from the box.
        o.Add(new BoxCollider { Size = new(1.8f, 1.1f, 4.2f), Center = new(0, 0.6f, 0), Surface = new() { Friction = 0 } });
    }).Need<Body>();

    private Scenery Scenery()
    {
        // Indexed by the number of the piece and then by the order of Put within that kind.
        var pieces = new Instance[Pieces.Count][];
        var starts = new int[pieces.Length][];
        for (var i = 0; i < pieces.Length; i++)
        {
            pieces[i] = [.. things.Where(thing => thing.Piece == (Piece)i).Select(thing => new Instance(thing.Place, 0, Vector3.One, uint.MaxValue))];
            // With a single chunk, each kind needs only its beginning and its end: three crates
            // give 0 and 3, a kind that was not put gives 0 and 0.
            starts[i] = [0, pieces[i].Length];
        }
        // The one chunk spans the same ground as the grid, from -300 to 300 both ways.
        return Engine.Scenery.None with { Chunks = [new(new(-300, -10, -300), new(300, 50, 300))], Ground = Engine.Scenery.None.Ground with { Starts = [0, 0], IsRaised = [false] }, Kinds = Pieces.All(), Pieces = pieces, Starts = starts, Walls = [[]] };
    }

    /// <summary>The yard as a location that loads when it is told to.</summary>
    private sealed class Location : Behaviour, ILoadSceneManager
    {
        private readonly EventController<SceneEvent, SceneEventParametrs> events = new();

        /// <summary>
        /// Raises the load event for a scene that already exists, marked as a location, so that
        /// listeners start their work on it.
        /// </summary>
        public void Tell(Scene scene) =>
            events.RaiseEvent<LoadSceneEvent>(new(scene, new SceneContainer { SceneName = scene.Name, SceneType = SceneType.Location }, SceneLoadMode.Additive));

        public void AddListener<TA>(Action<SceneEventParametrs> action, EventContextType eventContextType) where TA : SceneEvent =>
            events.AddListener<TA>(action, eventContextType);

        public void RemoveListener<TR>(Action<SceneEventParametrs> action, EventContextType eventContextType) where TR : SceneEvent =>
            events.RemoveListener<TR>(action, eventContextType);

        public bool IsSceneReady(string sceneName) => true;
        public bool IsAnyMissionSceneLoaded() => true;
        /// <summary>
        /// Sets the name and answers in one expression; the comparison is true each time.
        /// </summary>
        public bool IsAnyMissionSceneLoaded(out string missionSceneName) => (missionSceneName = "Yard") != "";
        public bool IsMissionSceneLoaded(string sceneName) => sceneName == "Yard";
        public bool IsLocationSceneLoaded(string sceneName) => sceneName == "Yard";
        public bool IsAnyLocationSceneLoaded() => true;
        /// <summary>
        /// Loading and unloading do nothing, since the yard's scene is there from the start.
        /// </summary>
        public void LoadScene(string sceneName, SceneLoadMode loadMode, bool activateAfterLoad) { }
        public void UnloadScene(string sceneName) { }
        public string GetCurrentLocationName() => "Yard";
    }
}
