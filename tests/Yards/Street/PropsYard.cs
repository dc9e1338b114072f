/*
 * Sets up one of each kind of street prop in a row along x and drives car-sized blocks through
 * them or hits them directly. The tests check what gives way, what stands firm, what is counted
 * and what is put back. A further lamp far from the row serves the test of props that come and go
 * with the player's distance. Every test calls Open first, since the props have to be brought to
 * life before they can be found and hit.
 */
using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>One of everything that gives way. Space sends a car through the next.</summary>
[Yard("Props")]
public sealed class PropsYard : StreetYard
{
    private const float Gap = 5;
    /// <summary>
    /// The index in this array fixes a prop's place in the row and the car that is meant for it.
    /// </summary>
    private static readonly Piece[] kinds = [.. StreetThing.All.Select(prop => prop.Piece)];

    private readonly List<GameStatisticsType> counted = [];
    private int next;

    protected override void Arrange()
    {
        // Records the kind of each event, so that a test can count them without real statistics.
        StandIn.Of<IGameStatisticsManager>(("SendSimpleEvent", given => { counted.Add((GameStatisticsType)given[0]!); return null; }));
        for (var i = 0; i < kinds.Length; i++) Put(kinds[i], PlaceOf(i), 0);
        // Put after the row, so it comes after the row's own lamp among the scenery's lamps;
        // ScaleOf(Piece.Lamp, 1) relies on that order.
        Put(Piece.Lamp, 200, 0);
    }

    /// <summary>
    /// Centres the row on x = 0: four kinds would stand at -7.5, -2.5, 2.5 and 7.5. Dividing by 2f
    /// keeps the half that whole numbers would drop.
    /// </summary>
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
        // ToArray creates all cars now. Left lazy, the query would make none before the run.
        var cars = kinds.Select((_, i) => Drive(PlaceOf(i), -8, 14)).ToArray();
        Run(1.5f);
        for (var i = 0; i < kinds.Length; i++)
        {
            var prop = Find<PseudoDynamicObject>(kinds[i]);
            Assert.True(prop.IsAlreadyDynamic || !prop.Object.IsActive, $"{kinds[i]} stands.");
            // Unhindered, a car would get from -8 to 13 in 1.5 seconds; past 2 it has gone through
            // the prop at 0.
            Assert.True(cars[i].Transform.Position.Z > 2, $"{kinds[i]} stopped the car at {cars[i].Transform.Position.Z}.");
            cars[i].Object.Destroy();
        }
        Settle(within: 20);
    }

    [Fact]
    public void What_is_knocked_over_counts_by_its_kind()
    {
        Open();
        for (var i = 0; i < kinds.Length; i++) Drive(PlaceOf(i), -8, 14);
        Run(1.5f);
        // Leaves out the far lamp, which no car reaches, and the kinds without a name, which are
        // expected to send no event. Inactive props are included, since those that broke count
        // too.
        var named = Scene.FindAll<PseudoDynamicObject>(inactive: true).Count(static prop => prop.NameForAchievements != "" && prop.Transform.Position.X < 190);
        Assert.Equal(named, counted.Count);
    }

    [Fact]
    public void A_gentle_push_moves_nothing()
    {
        Open();
        var lamp = Find<PseudoDynamicObject>(Piece.Lamp);
        // The block is 4.2 long, so its front starts at -1.9 and would be at 0.5 after the six
        // seconds: time enough to lean on the lamp.
        Drive(lamp.Transform.Position.X, -4, 0.4f);
        Run(6);
        Assert.False(lamp.IsAlreadyDynamic);
    }

    [Fact]
    public void A_phone_box_that_falls_loses_panes()
    {
        Open();
        var box = Find<PseudoDynamicObject>(StreetThing.Named("PhoneBox").Piece);
        box.SetUpRigidBody();
        var part = Assert.Single(box.pdoParts);
        Assert.Contains(part.TemplateInstance!.Shape, part.MeshVariables);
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
        // While the moving lamp is in use, its copy in the scenery is shrunk to nothing, or the
        // lamp would be seen twice. The end of the test expects the full scale back.
        Assert.True(ScaleOf(Piece.Lamp, 1).Length() < 0.0001f, "The lamp in the scenery is out of sight.");

        // Going away must switch the lamp off, and only coming back shows whether it was reset:
        // upright at its old place, with its obstacle on again.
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
        // The hits show in the velocities only after a frame.
        World.Frame();
        Assert.InRange(cone.RigidbodyInstance!.Velocity.Length(), 1, 8); // light as it is, it falls and does not fly off
        Assert.InRange(crate.RigidbodyInstance!.Velocity.Z, 1, 13);
        // The crate has taken one hit of 15 above. It must survive the second, 30 in all, and
        // break at the third, 45.
        Props.Hit(Shot(crate));
        Assert.False(crate.IsDestroyed);
        Props.Hit(Shot(crate));
        Assert.False(crate.Object.IsActive);
        Assert.False(Props.Grab(12345, default));
    }

    private Vector3 ScaleOf(Piece piece, int index) => Scene.Find<SceneryView>()!.Scenery.Pieces[(int)piece][index].Scale;
}
