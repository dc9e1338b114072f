/*
 * Checks how an id leads to the manager that owns it, and what the dialer gives when nobody does.
 * The scenes are built with MissionStage from small managers that write down what reaches them.
 * One test lets two bodies fall on each other, so a report passes from collider to router, to the
 * entity's filter and through the dialer to the managers. The others cover the id generator and
 * modules that receive the entities of a manager of their own type.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class EntityTests
{
    /// <summary>Owns bodies with ids and writes down what reaches them.</summary>
    private sealed class Crowd(params int[] own) : Behaviour, ICollisionEnterManager, IHitReceiverManager
    {
        public List<string> Heard { get; } = [];
        /// <summary>
        /// No test uses -5 as an id, so nobody counts as a passenger unless a test names one.
        /// </summary>
        public int Passenger { get; init; } = -5;

        public bool IsContainsParentId(int id) => own.Contains(id);
        /// <summary>
        /// Sets the list to null and gives false in one expression: null is never "not null".
        /// </summary>
        public bool GetChildrensIds(int id, out List<int>? ids) => (ids = null) is not null;
        public bool IsContainsChildId(int id) => id == Passenger;
        public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => withIDs.Clear();
        public void CollisionEnter(int ownerID, int otherID, Contact collision) => Heard.Add($"{ownerID} meets {otherID}");
        public void Hit(HitParams hitParams) => Heard.Add($"{hitParams.OwnerId} hit");
        public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => true;
    }

    /// <summary>An entity with several colliders, as presenters are built.</summary>
    private sealed class Dummy(int id, IUniversalDialer dialer) : Behaviour, IWithID, ICollisionEnter
    {
        public CollisionEnterFilter Filter { get; } = new();
        public int ID => id;

        protected override void OnCreate()
        {
            // All routers get the same receiver, so contacts of both colliders meet in one filter.
            // The routers must exist by now, though the test adds them after this component in the
            // same build action.
            foreach (var router in Object.FindAll<CollisionEnterRouter>()) router.СollisionEnterReciever = this;
        }

        public void OnCollisionEnter(Contact collision) => Filter.Send(ID, collision.OtherRoot.IdOf(), collision, dialer);
    }

    [Fact]
    public void Two_entities_that_fall_on_each_other_reach_each_manager_once()
    {
        Crowd people = new(1), cars = new(2);
        var dialer = new UniversalDialer();
        var stage = new MissionStage(stage => stage.World.Equip(), people, cars, dialer);
        SceneObject Entity(int id, float height) => stage.World.Scenes.Active.Add($"Entity {id}", o =>
        {
            o.At(0, height, 0).Add(new Body { Mass = 50 });
            o.Add(new Dummy(id, dialer));
            // Two colliders under one body touch in the same step, which is what would double the
            // reports without the filter.
            foreach (var x in (float[])[-0.6f, 0.6f])
            {
                var part = o.Add("Part").At(x, 0, 0);
                part.Add(new BoxCollider());
                part.Add(new CollisionEnterRouter());
            }
        });
        Entity(1, 1.6f);
        // The lower one is kinematic and stays in place, so the upper one lands on it.
        Entity(2, 0).Need<Body>().IsKinematic = true;
        stage.Run(1);
        Assert.Equal("1 meets 2", people.Heard[0]);
        Assert.Equal("2 meets 1", cars.Heard[0]);
        Assert.Equal(people.Heard.Count, cars.Heard.Count);
        Assert.True(people.Heard.Count <= 2, "One report a step: both halves touch in the same one.");
    }

    [Fact]
    public void Hits_on_what_nobody_owns_vanish_and_passengers_lead_to_their_car()
    {
        Crowd people = new(1), cars = new(2) { Passenger = 7 };
        var dialer = new UniversalDialer();
        _ = new MissionStage(cars, people, dialer);
        dialer.Dial<IHitReceiverManager>(1).Hit(new HitParams { OwnerId = 1 });
        // Nobody owns 99, yet the dialer must give something that can be called and does nothing.
        dialer.Dial<IHitReceiverManager>(99).Hit(new HitParams { OwnerId = 99 });
        Assert.Equal(["1 hit"], people.Heard);
        Assert.Empty(cars.Heard);
        Assert.Same(cars, dialer.Dial<IHitReceiverManager>(7, checkChildId: true));
        // Without the flag a passenger's id finds no owner. Crowd answers true to everyone, so
        // false proves that neither crowd was asked.
        Assert.False(dialer.Dial<IHitReceiverManager>(7).IsHitTargetLivelyAndNotDead(7, default, default));
        // Id 1 has an owner, but Crowd does not take status effects, so this answer too comes from
        // what the dialer gives in place of a manager.
        Assert.True(dialer.Dial<IStatusEffectReceiverManager>(1).IsIgnoreStatusEffect(1, "Flame"));
        Assert.Equal(EntityType.Vehicle, dialer.Dial<IEntityProcessor>(99).GetTargetType());
    }

    [Fact]
    public void Ids_begin_at_1_and_go_round_after_the_last()
    {
        var ids = new RuntimeGeneratorID();
        Assert.Equal([1, 2], [ids.GetUniqueID(), ids.GetUniqueID()]);
        // From max - 3 the next id is max - 2. The call after it throws, but also sets the count
        // back, so the two after that give 0 and 1.
        ids.Id = int.MaxValue - 3;
        Assert.Equal(int.MaxValue - 2, ids.GetUniqueID());
        Assert.Equal("ATTENTION! Read max id value!", Assert.Throws<InvalidOperationException>(() => ids.GetUniqueID()).Message);
        Assert.Equal([0, 1], [ids.GetUniqueID(), ids.GetUniqueID()]);
    }

    [Fact]
    public void Modules_follow_the_managers_of_their_kind()
    {
        var (people, register, other) = (new People(), new Register(), new Numbers());
        _ = new MissionStage(people, register, other, new ModuleManager());
        people.Events.RaiseEvent<EntityControlAddedEvent>(new("Ann"));
        people.Events.RaiseEvent<EntityControlAddedEvent>(new("Bob"));
        people.Events.RaiseEvent<EntityControlRemovedEvent>(new("Ann"));
        // Ann was added and removed again, so Bob alone is left. Had Numbers been wired to this
        // manager, its AddEntity would have thrown.
        Assert.Equal(["Bob"], register.Names);
        Assert.Same(register, people.GetModule<Register>());
        // Numbers is in the same scene, but takes int and not string, so the manager of strings
        // must not know it.
        Assert.Null(people.GetModule<Numbers>());
    }

    private sealed class People : Behaviour, IModularEntityManager<string>
    {
        public EventController<ModularEntityManagerEvent, ModularEntityManagerEventInfo<string>> Events { get; } = new();

        public void AddListener<TA>(Action<ModularEntityManagerEventInfo<string>> action, EventContextType eventContextType) where TA : ModularEntityManagerEvent =>
            Events.AddListener<TA>(action, eventContextType);

        public void RemoveListener<TR>(Action<ModularEntityManagerEventInfo<string>> action, EventContextType eventContextType) where TR : ModularEntityManagerEvent =>
            Events.RemoveListener<TR>(action, eventContextType);
    }

    private sealed class Register : Behaviour, IEntityManagerModule<string>
    {
        public List<string> Names { get; } = [];
        public void AddEntity(string entity) => Names.Add(entity);
        public void RemoveEntity(string entity) => Names.Remove(entity);
    }

    private sealed class Numbers : Behaviour, IEntityManagerModule<int>
    {
        public void AddEntity(int entity) => throw new InvalidOperationException("Not of my kind.");
        public void RemoveEntity(int entity) { }
    }
}
