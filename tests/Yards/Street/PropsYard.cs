using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>One of everything that gives way. Space sends a car through the next.</summary>
[Yard("Props")]
public sealed class PropsYard : StreetYard
{
    private const float Gap = 5;
    private const int Player = 100_001, HisCar = 100_002, Stranger = 100_003;
    private static readonly Piece[] kinds = [.. StreetThing.All.Select(prop => prop.Piece)];

    private readonly List<GameStatisticsType> counted = [];
    private int next;

    protected override void Arrange()
    {
        StandIn.Of<IPlayerManager>(("GetPlayerID", _ => Player), ("IsCarIDPlayer", static given => given[0] is HisCar));
        StandIn.Of<IGameStatisticsManager>(("SendSimpleEvent", given => { counted.Add((GameStatisticsType)given[0]!); return null; }));
        for (var i = 0; i < kinds.Length; i++) Put(kinds[i], PlaceOf(i), 0);
        Put(Piece.Lamp, 200, 0);
    }

    private static float PlaceOf(int kind) => (kind - (kinds.Length - 1) / 2f) * Gap;

    protected override void Play()
    {
        if (Time.Frame == 2) Open();
        if (!World.Part<Input>().IsPressed(Keys.Space)) return;
        Drive(PlaceOf(next), -25, 16);
        next = (next + 1) % kinds.Length;
    }

    [Fact]
    public void A_car_at_town_speed_goes_through_everything_and_they_come_to_rest()
    {
        Open();
        var cars = kinds.Select((_, i) => Drive(PlaceOf(i), -8, 14)).ToArray();
        Run(1.5f);
        for (var i = 0; i < kinds.Length; i++)
        {
            var prop = Find<PseudoDynamicObject>(kinds[i]);
            Assert.True(prop.IsAlreadyDynamic || !prop.Object.IsActive, $"{kinds[i]} stands.");
            Assert.True(cars[i].Transform.Position.Z > 2, $"{kinds[i]} stopped the car at {cars[i].Transform.Position.Z}.");
            cars[i].Object.Destroy();
        }
        Settle(within: 20);
    }

    [Theory, InlineData(HisCar, true), InlineData(Stranger, false)]
    public void Only_what_the_player_knocks_over_counts_as_his(int car, bool isHis)
    {
        Open();
        for (var i = 0; i < kinds.Length; i++) Drive(PlaceOf(i), -8, 14).Object.Add(new Driven { ID = car });
        Run(1.5f);
        var named = Scene.FindAll<PseudoDynamicObject>(inactive: true).Count(static prop => prop.NameForAchievements != "" && prop.Transform.Position.X < 190);
        Assert.Equal(isHis ? named : 0, counted.Count);
    }

    [Fact]
    public void A_gentle_push_moves_nothing()
    {
        Open();
        var lamp = Find<PseudoDynamicObject>(Piece.Lamp);
        Drive(lamp.Transform.Position.X, -4, 0.4f);
        Run(6);
        Assert.False(lamp.IsAlreadyDynamic);
    }

    [Theory, InlineData(Piece.Lamp, 6, 3), InlineData(Piece.Palm, 4.5f, 4)]
    public void Whoever_stands_before_something_and_steps_on_the_gas_brings_it_down(Piece kind, float push, float within)
    {
        Open();
        var prop = Find<PseudoDynamicObject>(kind);
        var car = Drive(prop.Transform.Position.X, -2.24f, 0);
        for (var time = 0f; time < within; time += Clock.Step)
        {
            car.AddForce(new(0, 0, push), ForceMode.Acceleration);
            World.Frame();
        }
        Assert.True((prop.IsAlreadyDynamic || !prop.Object.IsActive) && car.Transform.Position.Z > 0, $"The car is at {car.Transform.Position.Z:0.0}.");
    }

    [Fact]
    public void What_is_down_between_a_car_and_a_wall_breaks_and_holds_nobody()
    {
        Open();
        var bench = Find<PseudoDynamicObject>(Piece.Bench);
        var x = bench.Transform.Position.X;
        Scene.Add("Wall", o => o.At(x, 1.5f, 2.5f).Add(new BoxCollider { Size = new(4, 3, 1) })).Layer = GameLayers.City;
        var car = Drive(x, -6, 7);
        for (var time = 0f; time < 6 && (bench.Object.IsActive || !bench.IsAlreadyDynamic && time < 2); time += Clock.Step)
        {
            car.AddForce(new(0, 0, 6), ForceMode.Acceleration);
            World.Frame();
        }
        Assert.False(bench.Object.IsActive, $"It lies at {bench.Transform.Position}, the car is at {car.Transform.Position} and goes {car.Velocity}.");
    }

    [Fact]
    public void What_lies_about_far_away_is_put_back_and_stands_again_when_the_player_returns()
    {
        Open();
        var far = Scene.FindAll<PseudoDynamicObject>(inactive: true).Single(prop => prop.Transform.Position.X == 200);
        Assert.False(far.Object.IsActive);
        var eye = Scene.Add("Eye").At(190, 0, 0).Transform;
        Sectors.AddAdditionalTrackTransform(eye, 60);
        RunUntil(() => far.Object.IsActive, within: 3);

        Props.Drag(far.ID, far.Transform.Position + Vector3.UnitY * 3, new(0, 2, 9));
        Run(2);
        Assert.True(far.IsAlreadyDynamic && !far.navMeshObstacle!.IsEnabled);
        Assert.NotEqual(new Vector3(200, 0, 0), far.Transform.Position);
        Assert.True(ScaleOf(Piece.Lamp, 1).Length() < 0.0001f, "The lamp in the scenery is out of sight.");

        Sectors.RemoveAdditionalTrackTransform(eye, 60);
        RunUntil(() => !far.Object.IsActive, within: 5);
        Sectors.AddAdditionalTrackTransform(eye, 60);
        RunUntil(() => far.Object.IsActive, within: 3);
        Assert.True(!far.IsAlreadyDynamic && far.navMeshObstacle.IsEnabled);
        Assert.Equal(new Vector3(200, 0, 0), far.Transform.Position);
        Assert.Equal(Vector3.One, ScaleOf(Piece.Lamp, 1));
    }

    [Fact]
    public void Hits_break_what_has_hit_points_and_push_only_what_moves()
    {
        Open();
        var (bench, crate) = (Find<PseudoDynamicObject>(Piece.Bench), Find<HittablePseudoDynamicObject>(Piece.Crate));
        HitParams Shot(PseudoDynamicObject at) => new() { OwnerId = at.ID, OtherId = 7, Damage = 15, DamageType = DamageType.Bullet, HitPos = at.Transform.Position + Vector3.UnitY * 0.5f, HitDir = Vector3.UnitZ };
        Props.Hit(Shot(bench));
        Assert.False(bench.IsAlreadyDynamic);
        var cone = Find<PseudoDynamicObject>(Piece.Cone);
        Props.Hit(Shot(cone));
        Props.Hit(Shot(crate));
        World.Frame();
        Assert.InRange(cone.RigidbodyInstance!.Velocity.Length(), 1, 8); // light as it is, it falls and does not fly off
        Assert.InRange(crate.RigidbodyInstance!.Velocity.Z, 1, 13);
        Props.Hit(Shot(crate));
        Assert.False(crate.IsDestroyed);
        Props.Hit(Shot(crate));
        Assert.False(crate.Object.IsActive);
        Assert.False(Props.Grab(12345, default));
    }

    private sealed class Driven : Component, IWithID
    {
        public int ID { get; init; }
    }

    private Vector3 ScaleOf(Piece piece, int index) => Scene.Find<SceneryView>()!.Scenery.Pieces[(int)piece][index].Scale;
}
