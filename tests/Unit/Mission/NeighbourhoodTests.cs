using static Ostrel.Zelkor.Mission.FractionType;

namespace Ostrel.Zelkor.Tests;

public sealed class NeighbourhoodTests
{
    /// <summary>
    /// The bounds reach 300 to each side of the origin, so the tests' places at 240 and 250 are
    /// inside and 999 is outside.
    /// </summary>
    private static readonly SectorManagerConfig grid = SectorManagerConfig.Over(new(new(-300, -10, -300), new(300, 100, 300)), 20, 30, 250, 280);

    [Fact]
    public void The_players_standing_shifts_for_good_and_others_go_by_their_table()
    {
        // These are shifts on top of the standing at the start, not the standing itself.
        // Civilians: 1 - 1 = 0, which is neutral.
        var saved = new Dictionary<string, float> { ["CivilianChangedPlayerRelation"] = -1, ["ArmyChangedPlayerRelation"] = 5 };
        var factions = new FractionManager
        {
            startPlayerRelations = [new(Civilian, 1), new(Police, -0.99f)],
            npcRelations = [new(Police, Gangster, Relation.Hostile), new(Gangster, Police, Relation.Friendly)],
        };
        _ = new MissionStage(_ => StandIn.Of<IPreferenceManager>(
            ("LoadValue", given => saved.GetValueOrDefault((string)given[0]!)), ("SaveValue", given => saved[(string)given[0]!] = (float)given[1]!)), factions);

        Assert.Equal(Relation.Neutral, factions.GetRelation(Player, Civilian));
        factions.ChangePlayerRelation(Civilian, 1);
        // Adding 1 brings the shift to 0 and the sum to 1, which is friendly. What is saved is the
        // shift, 0.
        Assert.Equal((Relation.Friendly, 0f), (factions.GetRelation(Civilian, Player), saved["CivilianChangedPlayerRelation"]));
        // -0.99 is still neutral; the -0.01 below brings it to -1, where hostility begins.
        Assert.Equal(Relation.Neutral, factions.GetRelation(Player, Police));
        factions.ChangePlayerRelation(Police, -0.01f);
        Assert.Equal(Relation.Hostile, factions.GetRelation(Player, Police));
        // A shift of 5 is saved for the army, but it has no standing at the start, and it stays
        // neutral.
        Assert.Equal(Relation.Neutral, factions.GetRelation(Player, Army));
        // The second row names this pair in this order as friendly, yet the answer is that of the
        // first row, which names it the other way round.
        Assert.Equal(Relation.Hostile, factions.GetRelation(Gangster, Police));
        Assert.Equal(Relation.Neutral, factions.GetRelation(Undead, Army));
    }

    [Fact]
    public void People_and_cars_come_from_the_districts_around()
    {
        var van = new CarForSpawn("Van");
        var city = new LocationDistricts
        {
            locationName = "Location",
            districts = [new() { Type = "west", NpcProbabilities = [new("Ann", 2), new("Bob", 6)] }, new() { Type = "east", NpcProbabilities = [new("Eve", 1)], CarProbabilities = [new(van, 1)] }],
            districtPoints = [new("west", new(-250, 0, 0)), new("west", new(-250, 0, 30)), new("west", new(-250, 0, 60)), new("nobody", new(-250, 0, 90)), new("west", new(-250, 0, -30)), new("east", new(250, 0, 0))],
        };
        var districts = new DistrictManager { sectorConfig = grid };
        // The districts are looked up as "District" and the name of the location, so the name
        // LoadLocation uses matters here.
        var stage = new MissionStage(_ => StandIn.Of<IDatabaseManager>(("GetInfo", given => (string)given[0]! == "DistrictLocation" ? city : null)), districts);
        Assert.False(districts.TryGetPedestrianForPosition(default, out _));
        stage.LoadLocation(_ => { });

        var met = Enumerable.Range(0, 4000).Select(_ => districts.TryGetPedestrianForPosition(new(-240, 0, 0), out var name) ? name : "").CountBy(name => name).ToDictionary();
        // An empty name would be a draw that failed. None may occur, even though one of the points
        // near belongs to a district that does not exist.
        Assert.Equal(["Ann", "Bob"], met.Keys.Order());
        // Weights need not add up to 1: Bob has 6 of 2 + 6, or 0.75.
        Assert.InRange(met["Bob"] / 4000f, 0.72f, 0.78f);
        Assert.False(districts.TryGetCarForPosition(new(-240, 0, 0), out _)); // the sixth point is too far down the list
        Assert.True(districts.TryGetCarForPosition(new(240, 0, 0), out var car));
        Assert.Same(van, car);
        Assert.False(districts.TryGetCarForPosition(new(999, 0, 0), out _));
    }

    /// <summary>
    /// With 2 stars the crime is reported, with 3 it no longer is. Ground that is no crime to enter
    /// is never reported, but its people still turn on him.
    /// </summary>
    [Theory]
    [InlineData(15, true, 2, 1)]
    [InlineData(15, true, 3, 0)]
    [InlineData(15, false, 0, 0)]
    [InlineData(15.1f, true, 0, 0)]
    public void Guarded_ground_turns_its_people_on_the_player_and_may_call_the_police(float x, bool isCrime, int stars, int calls)
    {
        var (reported, registered) = (0, 0);
        var areas = new DangerAreaManager();
        var stage = new MissionStage(_ =>
        {
            StandIn.Of<IPlayerManager>(("GetPlayerPosition", _ => new Vector3(x, 0, 0)), ("GetPlayerID", _ => 4));
            StandIn.Of<IPoliceManager>(("CurrentCriminalStars", _ => stars), ("PlayerCreateCriminal", _ => reported++));
            StandIn.Of<IBattlefieldManager>(("RegisterSource", _ => registered++));
        }, areas);
        // With no area loaded the answer is the player's own faction, the same as when he stands
        // outside.
        Assert.Equal(Player, areas.GetActiveDangerAreaFraction());
        stage.LoadLocation(scene => scene.Add("Areas", o => o.Add(new DangerAreaHelper { Areas = [new(new(10, 0, 0), new(10, 10, 10), Army, isCrime)] })));
        stage.Run(0.25f);
        // The area is 10 wide about x = 10, so it ends at 15, and the edge itself still counts as
        // inside.
        var isInside = x <= 15;
        Assert.Equal((isInside ? 1 : 0, calls), (registered, reported));
        Assert.Equal(isInside ? Army : Player, areas.GetActiveDangerAreaFraction());
    }

    [Fact]
    public void A_jump_pad_throws_each_thing_once_in_half_a_second()
    {
        var thrown = new List<(int, Vector3)>();
        var pads = new JumperManager();
        SimpleJumper pad = null!;
        var stage = new MissionStage(stage =>
        {
            stage.World.Equip();
            var owner = StandIn.Of<IJumperReactableManager>(("ApplyJumperForce", given => { thrown.Add(((int)given[0]!, (Vector3)given[1]!)); return null; }));
            // Whatever id is dialled leads to this one owner, which writes down each throw.
            StandIn.Of<IUniversalDialer>(("Dial", _ => owner));
        }, new SectorManager { config = grid }, pads);
        stage.LoadLocation(scene =>
        {
            pad = scene.Add("Pad", o =>
            {
                o.Add(new BoxCollider { Size = new(4, 1, 4), IsTrigger = true });
                // Only the direction of this vector counts, not its length: the throw below is (0,
                // 20, 0) and not 40.
                o.Add(new SimpleJumper { forceDirection = new(0, 2, 0), forceMultipler = 20 });
            }).Need<SimpleJumper>();
            scene.Add("Helper", o => o.Add(new JumperHelper { jumpers = [pad] }));
        });
        stage.Run(0.1f);
        Assert.True(pad.Object.IsActive);

        // The crate has no id, so no owner can be asked and its body has to be thrown directly.
        var crate = stage.World.Scenes.Active.Add("Crate", o => { o.At(-1, 1.5f, 0).Add(new Body()); o.Add(new BoxCollider()); }).Need<Body>();
        var car = stage.World.Scenes.Active.Add("Car", o =>
        {
            o.At(1, 1.5f, 0).Add(new Body { HasGravity = true });
            o.Add(new Entity());
            o.Add(new BoxCollider());
            // A second collider of the same car also meets the pad, but the car must be thrown
            // once.
            o.Add("Wing").At(0, 0.2f, 0).Add(new BoxCollider());
        });
        stage.Run(0.4f);
        Assert.InRange(crate.Velocity.Y, 14, 20);
        Assert.Equal([(7, new Vector3(0, 20, 0))], thrown);

        // The switch must reach pads that came with a location, and work both ways.
        pads.AllObjectsEnable = false;
        Assert.False(pad.Object.IsActive);
        pads.AllObjectsEnable = true;
        Assert.True(pad.Object.IsActive);
    }

    private sealed class Entity : Component, IWithID
    {
        public int ID => 7;
    }
}
