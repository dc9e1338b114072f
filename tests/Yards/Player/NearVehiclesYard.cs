/*
 * Checks which vehicle the player takes when the interact key goes down, using trigger boxes for
 * vehicles and proxies for the managers that judge them. Build registers the proxies beside real
 * input, player and actor beans; a test then adds boxes, lets time run and raises the key. Proxies
 * for going, driving and waking write phrases such as "goes to 2" into one list, which the tests
 * compare. They read the locked id, the wanted id and the sight anew at each call, so a test may
 * change those fields midway.
 */
using System.Reflection;

namespace Ostrel.Zelkor.Yards;

/// <summary>A car, a tank and a car that is really a robot, all within reach. Boxes stand for them.</summary>
[Yard("Near vehicles")]
public sealed class NearVehiclesYard : Yard
{
    private const int Locked = 1, Car = 2, Tank = 3, Robot = 4;

    private readonly List<string> done = [];
    /// <summary>
    /// The locked id is refused entry and the wanted one belongs to a quest. Zero matches none of
    /// the boxes, so it stands for no vehicle.
    /// </summary>
    private int locked = Locked, wanted;
    private Vector3 sight = Vector3.UnitZ;
    private IInputManager inputs = null!;
    private ICurrentActorProcessor processor = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        Mocks.AreListed = true;
        Answer<IVehicleManager>(("IsContainsParentId", _ => true), ("IsPlayerCanGetInVehicle", id => (int)id! != locked));
        Answer<ISpecialVehicleManager>(("IsContainsParentId", id => (int)id! == Tank), ("GetSpecialVehicleStatus", _ => new TankStatus { Info = null! }));
        Answer<ICameraManager>(("GetGameCameraForward", _ => sight));
        Answer<IQuestManager>(("IsIDQuestVehicle", id => (int)id! == wanted));
        Answer<ITransformerManager>(("IsTransformer", id => (int)id! == Robot), ("MakeSmart", id => Note($"wakes {id}")));
        Answer<IGoToCarPlayerActor>(("IsStopped", _ => true), ("Play", id => Note($"goes to {id}")));
        Answer<ITankPlayerActor>(("IsStopped", _ => true), ("Play", id => Note($"drives {id}")));

        scene.AddBeans("World", new PoolManager(), new UniversalDialer(), new SkinnedMeshCombiner(), new WardrobeCatalogue());
        inputs = scene.AddBeans("Input", new InputManager()).Need<InputManager>();
        scene.AddBeans("Player", PlayerRig.Add);
        processor = scene.AddBeans("Actors", ActorRig.Add).Need<CurrentActorProcessor>();
    }

    [Theory]
    [InlineData("", Locked)]
    [InlineData("goes to 2", Locked, Car)]
    [InlineData("drives 3", Tank)]
    [InlineData("wakes 4", Robot)]
    public void Gets_into_the_first_one_that_lets_him(string expected, params int[] near)
    {
        Run(0.5f);
        foreach (var id in near)
            Scene.Add($"Vehicle {id}", o =>
            {
                // Centres run from 2.05 for id 1 to 2.2 for id 4, so boxes 1.5 deep overlap and
                // the car lies only 5 cm behind the locked one.
                o.At(0, 0.6f, 2 + id * 0.05f).Layer = GameLayers.Sources;
                o.Add(new BoxCollider { Size = new(1.6f, 1, 1.5f), IsTrigger = true });
                o.Add(new Plate()).Init(id, o.Transform);
            });
        Run(0.2f);
        inputs.RaiseInputEvent(InputType.Interact, 0.5f);
        Assert.Empty(done);
        inputs.RaiseInputEvent(InputType.Interact, 1);
        Assert.Equal(expected, string.Join(' ', done));
        Assert.Equal(expected is "" or "wakes 4", !processor.GetCurrentActor()!.IsStopped());
    }

    [Fact]
    public void Notices_when_the_one_beside_him_becomes_free()
    {
        Gets_into_the_first_one_that_lets_him("", Locked);
        locked = 0;
        inputs.RaiseInputEvent(InputType.Interact, 0);
        inputs.RaiseInputEvent(InputType.Interact, 1);
        Assert.Equal(["goes to 1"], done);
    }

    [Theory]
    [InlineData("goes to 5", 1, 0), InlineData("goes to 6", -1, 0), InlineData("goes to 7", 1, 7)]
    public void Means_the_one_that_he_looks_at_unless_his_quest_wants_another(string expected, int ahead, int quest)
    {
        (sight, wanted) = (Vector3.UnitZ * ahead, quest);
        Run(0.5f);
        // Vehicle 6 is nearest to the origin, yet looking north picks 5. When the quest wants 7,
        // it wins although it is farthest off and behind him.
        foreach (var (id, z) in ((int, float)[])[(6, -1.5f), (5, 2.2f), (7, -4.4f)])
            Scene.Add($"Vehicle {id}", o =>
            {
                o.At(0, 0.6f, z).Layer = GameLayers.Sources;
                o.Add(new BoxCollider { Size = new(1.6f, 1, 1.5f), IsTrigger = true });
                o.Add(new Plate()).Init(id, o.Transform);
            });
        Run(0.2f);
        inputs.RaiseInputEvent(InputType.Interact, 1);
        Assert.Equal([expected], done);
    }

    /// <summary>A player who looks at the vehicle may be a step or two away.</summary>
    [Theory, InlineData(1, 1), InlineData(-1, 0)]
    public void Goes_to_one_that_has_rolled_on_a_little(int ahead, int count)
    {
        sight = Vector3.UnitZ * ahead;
        Run(0.5f);
        Scene.Add("Vehicle", o =>
        {
            o.At(0, 0.6f, 3.3f).Layer = GameLayers.Sources;
            o.Add(new BoxCollider { Size = new(1.6f, 1, 1.5f), IsTrigger = true });
            o.Add(new Plate()).Init(Car, o.Transform);
        });
        Run(0.2f);
        inputs.RaiseInputEvent(InputType.Interact, 1);
        Assert.Equal(count, done.Count);
    }

    private object? Note(string what)
    {
        done.Add(what);
        return null;
    }

    private static void Answer<T>(params (string Name, Func<object?, object?> Answer)[] answers) where T : class, IBean
    {
        // The runtime derives a class from Answers that implements T, so Answers must not be
        // sealed, and its table can be filled only after creation.
        var made = DispatchProxy.Create<T, Answers>();
        ((Answers)(object)made).All = answers;
        Mocks.Add(made);
    }

    private class Answers : DispatchProxy
    {
        internal (string Name, Func<object?, object?> Answer)[] All = [];

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            // Matches by name alone and passes on just the first argument, so overloads share an
            // answer.
            foreach (var (name, answer) in All)
                if (name == method!.Name) return answer(arguments is [var first, ..] ? first : null);
            // Null cannot be unboxed to a bool, so unlisted methods return the default value. Void
            // counts as a value type but cannot be instantiated.
            return method!.ReturnType.IsValueType && method.ReturnType != typeof(void) ? Activator.CreateInstance(method.ReturnType) : null;
        }
    }

    private sealed class Plate : BaseSource
    {
        public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.Vehicle;
    }
}
