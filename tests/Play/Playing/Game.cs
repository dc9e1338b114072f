using System.Runtime.CompilerServices;

namespace Ostrel.Zelkor.Play;

/// <summary>
/// The real game, played by a script: the same scenes and the same input as a player's, without a window, a step a
/// frame. Set ZELKOR_PICTURES to a folder to play it in a window and get pictures of the named moments there, and
/// ZELKOR_SIZE to "1920x1080" or the like for pictures of that size.
/// </summary>
public sealed class Game : IDisposable
{
    /// <summary>Every number is another day in the same city, on which all tests must hold as well.</summary>
    private static readonly int luck = int.Parse(Environment.GetEnvironmentVariable("ZELKOR_LUCK") ?? "1");

    private static readonly string? pictures = Environment.GetEnvironmentVariable("ZELKOR_PICTURES");

    public static bool TakesPictures => pictures is not null;

    /// <summary>Graphics drivers don't bear two windows of one program on two threads.</summary>
    private static readonly SemaphoreSlim windows = new(1);

    private readonly GameWindow? window;
    private readonly bool hearsWindow;
    private readonly Sounds? sounds;
    private readonly KeyValueStore store;
    private readonly OwnTime time = new();
    private readonly float frame = Clock.Step;
    private (string Name, float Every, float Since, int Count)? film;

    /// <param name="data">Where it saves: the same folder goes on with the same progress.</param>
    /// <param name="sounds">Where its sound goes, if anyone listens.</param>
    /// <param name="inWindow">
    /// Listens to a window's events, even if nobody wants pictures. Slow work goes on beside the game, as it does for a player,
    /// so no two runs are quite the same.
    /// </param>
    /// <param name="rate">Frames a second; 0 makes every frame one step.</param>
    public Game(string data, string scene = SceneNames.Consent, Sounds? sounds = null, bool inWindow = false, int rate = 0, bool isFirstStart = false)
    {
        this.sounds = sounds;
        if (rate > 0) frame = 1f / rate;
        hearsWindow = inWindow;
        if (inWindow || pictures is not null)
        {
            var size = (Environment.GetEnvironmentVariable("ZELKOR_SIZE") ?? "1280x720").Split('x');
            windows.Wait();
            window = new GameWindow("Zelkor", int.Parse(size[0]), int.Parse(size[1]));
        }
        World = new World(new WorldOptions { Deterministic = !inWindow && rate == 0, Seed = luck }).Equip(GameLayers.Rules, window, sounds);
        World.Reported += (problem, about) => Problems.Add($"{about}: {problem}");
        var folders = new UserFolders("Zelkor", data);
        World.Add(folders);
        World.Add(store = new KeyValueStore(Path.Combine(folders.Data, "saves")));
        World.DefineScenes(isFirstStart).Scenes.Load(scene);
        if (window is not null) World.Part<DrawingPart>().IsOn = false;
    }

    public World World { get; }

    /// <summary>The time that the game itself needed for the last frame in a window, without the driver's work for the picture.</summary>
    public TimeSpan Work { get; private set; }

    /// <summary>Raised before and after every frame: what the script thinks in between is no work of the game.</summary>
    public event Action? Begins, Passed;

    /// <summary>What was reported instead of stopping the game.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>The manager that answers for this interface in the running scene.</summary>
    public T Ask<T>() where T : class, IBean => SceneContext.Instance.GetBean<T>();

    /// <summary>Agrees, as every newcomer has to.</summary>
    public void Arrive()
    {
        Run(0.5f);
        Tap(Keys.Enter);
        Until(() => World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true } && !GlobalContext.Instance.GetBean<ILoadingView>().IsActive(), 60, "The city");
        TakePresent();
    }

    /// <summary>Today's present would lie on the first menu that he opens.</summary>
    public void TakePresent() =>
        GlobalContext.Instance.GetBean<IPreferenceManager>().SaveValue(DailyRewardKeysContainer.LastRewardDate, DateTime.UtcNow);

    /// <summary>Sets whether he is asked, before he dies, if a spot may save him.</summary>
    public void OfferLife(bool isOffered) => ParametersOf((RemoteConfigManager)GlobalContext.Instance.GetBean<IRemoteConfigManager>())
        [RemoteConfigParameterName.EnableDontDie].Value = isOffered;

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "remoteConfigParameters")]
    private static extern ref Dictionary<RemoteConfigParameterName, RemoteConfigParameter> ParametersOf(RemoteConfigManager manager);

    /// <summary>Leaves the city to the player alone: where nobody else matters, hours of play take minutes.</summary>
    public void Desert()
    {
        Type[] others = [typeof(TrafficManager), typeof(PedestrianManager), typeof(NpcGeneratorManager), typeof(SmartCarManager), typeof(StandingCarManager), typeof(FlockManager), typeof(PathfindManager)];
        foreach (var one in World.Scenes.Find(SceneNames.Mission)!.FindAll<Behaviour>())
            if (others.Contains(one.GetType())) one.IsEnabled = false;
    }

    /// <summary>Nobody walks or stands in the streets any more.</summary>
    public void SendEverybodyHome()
    {
        var streets = (PedestrianManager)Ask<IPedestrianManager>();
        Dictionary<int, IBaseNPCPresenter> all = [];
        streets.GetPresenters(all);
        foreach (var id in all.Keys)
        {
            streets.RemovePedestrianControl(id, out var model);
            model!.IsActive = false;
        }
        streets.IsEnabled = false;
    }

    /// <summary>Takes away all cars around a place: those that meet others as they appear are thrown about.</summary>
    /// <param name="all">Takes away tanks, boats and whatever flies as well.</param>
    public void ClearGround(Vector3 place, float radius = 6, bool all = false)
    {
        List<int> here = [];
        IVehicleManager[] owners = [Ask<ITrafficManager>(), Ask<ISmartCarManager>(), Ask<ISpecialVehicleManager>()];
        foreach (var owner in all ? owners : owners[..2])
        {
            ((ICheckID)owner).GetIDsInSphereNonAlloc(place, radius, here);
            foreach (var id in here) ((IForcedRemove)owner).ForcedRemoveObjectByID(id);
        }
    }

    /// <summary>Sets down a new vehicle of any kind. Returns its id.</summary>
    public int AddVehicle(string vehicle, Vector3 place, Quaternion turn)
    {
        var (info, id) = (Ask<IDatabaseManager>().GetInfo<VehicleInfo>(vehicle), Ask<IRuntimeGeneratorID>().GetUniqueID());
        var status = info.Prototype == VehiclePrototype.Transformer
            ? new CarStatus { Info = info, VehicleID = id, CurrentHealth = info.DefaultHealth, LastWorldPosition = place, LastWorldRotation = turn }
            : VehicleStatus.Create(info, id, place, turn, new(new(0xE2503Au), new(0xF4EDE1u)));
        var special = Ask<ISpecialVehicleManager>();
        (special.IsSpecialVehicle(vehicle) ? (IVehicleManager)special : Ask<ITrafficManager>()).AddVehicleControl(status);
        return id;
    }

    /// <summary>From now on takes a picture every few seconds, if anyone wants to see them.</summary>
    public void Film(string name, float every) => film = pictures is null ? null : (name, every, 0, 0);

    public void StopFilm() => film = null;

    public void Frame()
    {
        if (film is { } roll && World.Part<DrawingPart>().IsOn == false)
        {
            film = roll with { Since = roll.Since + frame };
            if (film.Value.Since >= roll.Every)
            {
                film = roll with { Since = 0, Count = roll.Count + 1 };
                Show($"{roll.Name} {roll.Count + 1:000}", isPatient: false);
            }
        }
        Begins?.Invoke();
        if (window is null)
        {
            World.Frame(frame);
            Passed?.Invoke();
            return;
        }
        if (hearsWindow) window.ReadEvents(World.Part<Input>(), World.Part<App>());
        World.Part<Canvases>().Resize(window.Width, window.Height);
        World.Part<DrawingPart>().Window = (window.Width, window.Height);
        time.Start();
        World.Frame();
        Work = time.Stop();
        // Between two pictures there is nothing to show, and no screen's pace to keep.
        if (hearsWindow || World.Part<DrawingPart>().IsOn) window.Show();
        Passed?.Invoke();
    }

    public void Run(float seconds)
    {
        for (var left = seconds; left > 0; left -= frame) Frame();
    }

    public void Until(Func<bool> holds, float within, string what)
    {
        for (var left = within; !holds(); left -= frame)
        {
            Assert.True(left > 0, $"{what} did not happen within {within} s. {string.Join("\n", Problems.Take(5))}");
            Frame();
        }
    }

    public void Tap(Keys key, float seconds = 0.1f)
    {
        World.Part<Input>().Press(key);
        Run(seconds);
        World.Part<Input>().Release(key);
        Run(0.06f);
    }

    public void Hold(Keys key) => World.Part<Input>().Press(key);
    public void LetGo(Keys key) => World.Part<Input>().Release(key);

    /// <summary>A picture of this moment, if anyone wants to see it. Nothing is drawn in between.</summary>
    /// <param name="isPatient">Waits until all of it can be seen.</param>
    public void Show(string moment, bool isPatient = true)
    {
        if (pictures is null) return;
        World.Part<DrawingPart>().IsOn = true;
        Hold(Keys.F12); // without a key the game would show controls for fingers
        Frame();
        LetGo(Keys.F12);
        Frame();
        // The first pictures of a place lack something.
        for (var left = isPatient ? 30 : 5; left > 0 && !World.Part<DrawingPart>().Renderer!.IsWarm; left--) Frame();
        World.Part<DrawingPart>().IsOn = false;
        World.Part<DrawingPart>().Renderer!.SavePicture(Path.Combine(pictures, $"{moment}.png"));
    }

    public void Dispose()
    {
        World.Part<App>().Quit();
        World.Frame();
        World.Close();
        store.Dispose();
        sounds?.Dispose();
        time.Dispose();
        if (window is null) return;
        window.Dispose();
        windows.Release();
    }
}
