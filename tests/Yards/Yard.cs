using System.Reflection;

namespace Ostrel.Zelkor.Yards;

/// <summary>The name under which a yard is opened by hand.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class YardAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>
/// A small scene for one feature. As a test it runs without a window, a step a frame; opened by hand it is there to be
/// played. Managers it does not add itself are answered by do-nothing objects.
/// </summary>
public abstract class Yard : IDisposable
{
    [ThreadStatic] private static World? next;

    private readonly List<Exception> problems = [];

    protected Yard()
    {
        World = next ?? new World(new WorldOptions { Deterministic = IsStepByStep, Seed = Luck }).Equip(Rules);
        next = null;
        World.Reported += (problem, _) => problems.Add(problem);
        World.Scenes.Define("Yard", scene => scene.AddContext(new SceneContext { IsTestContext = true }), Build);
        Scene = World.Scenes.Load("Yard");
        World.Scenes.Finish();
    }

    protected World World { get; }
    protected Scene Scene { get; }

    /// <summary>What was reported instead of stopping the game. A yard that expects problems empties the list.</summary>
    protected List<Exception> Problems => problems;

    /// <summary>Which layers touch each other.</summary>
    protected virtual CollisionRules? Rules => null;

    /// <summary>Makes every frame one step of the physics, however long it is said to take.</summary>
    protected virtual bool IsStepByStep => true;

    /// <summary>The seed for everything that is left to chance.</summary>
    protected virtual int Luck => 1;

    /// <summary>Adds what stands in the yard. Fields of the yard are set by then, its constructor has not run.</summary>
    protected abstract void Build(Scene scene);

    /// <summary>Called before each frame of a yard that is open in a window.</summary>
    protected virtual void Play() { }

    protected void Run(float seconds) => World.Run(seconds);

    /// <summary>Runs until it holds; fails when it does not within this many seconds of the game.</summary>
    protected void RunUntil(Func<bool> holds, float within)
    {
        for (var left = within; !holds(); left -= Clock.Step)
        {
            Assert.True(left > 0, $"It did not happen within {within} s.");
            World.Frame();
        }
    }

    /// <summary>Presses a key of the player's keyboard for a frame.</summary>
    protected void Tap(Keys key)
    {
        World.Part<Input>().Press(key);
        World.Frame();
        World.Part<Input>().Release(key);
        World.Frame();
    }

    /// <summary>A plain floor to stand on, 200 m square.</summary>
    protected static SceneObject AddFloor(Scene scene, uint colour = 0xB9A88C) => scene.Add("Floor", o =>
    {
        o.At(0, -0.5f, 0).Add(new BoxCollider { Size = new(200, 1, 200) });
        var mesh = new Mesh();
        mesh.Box(new(-100, -0.5f, -100), new(100, 0.5f, 100), Mesh.Rgb(colour, 255));
        o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
    });

    public void Dispose()
    {
        World.Close();
        Assert.Empty(problems);
        GC.SuppressFinalize(this);
    }

    internal static IEnumerable<(string Name, Type Type)> All => typeof(Yard).Assembly.GetTypes()
        .Where(type => type.GetCustomAttribute<YardAttribute>() is not null)
        .Select(type => (type.GetCustomAttribute<YardAttribute>()!.Name, type));

    internal static void Open(Type type, GameWindow window, Sounds sounds)
    {
        next = new World().Equip(window: window, sounds: sounds);
        using var yard = (Yard)Activator.CreateInstance(type)!;
        if (yard.Scene.Find<CameraView>() is null) yard.Scene.Add("Camera", o => o.At(0, 6, -14).Turned(18, 0, 0).Add(new CameraView()));
        if (yard.Scene.Find<SkyView>() is null) yard.Scene.Add("Sky", o => o.Add(new SkyView { Plan = Daylight.At, Hour = 15 }));
        yard.Scene.Add("Player's hand", o => o.Add(new Hand { Play = yard.Play }));
        window.Run(yard.World);
    }

    private sealed class Hand : Behaviour
    {
        internal Action Play = null!;

        protected override void OnFrame() => Play();
    }
}
