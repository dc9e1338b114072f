namespace Ostrel.Zelkor.Tests;

public class PoliceTests
{
    private readonly List<string> told = [];
    private readonly HashSet<int> onTheMap = [];
    private readonly Station station = new();
    /// <summary>
    /// Points go in and stars come out: 50 points lie between 10 and 100, which gives 1.44 and
    /// counts as one star, while 1000 points give five.
    /// </summary>
    private readonly PoliceManager police = new() { criminalCurve = Curve.Linear((0, 0), (10, 1), (100, 2), (300, 3), (500, 4), (1000, 5)) };
    private readonly MissionStage stage;
    private Vector3 player;
    private float health = 100;
    private int onDuty, tanks, lastId;

    public PoliceTests()
    {
        var car = new CarForSpawn("Car") { VehicleName = "Car" };
        var records = new DatabaseManager
        {
            criminalActionDatabase = new() { entities = [new CriminalAction { CriminalType = Criminal.KillCar, CriminalPoints = 50, NearPolicemanMultiplier = 2, PolicemanMultiplier = 4 }, new CriminalAction { CriminalType = Criminal.MeleeHitNPC, CriminalPoints = 5 }] },
            copSpawnDatabase = new()
            {
                entities =
                [
                    new CopSpawnSetInfo { id = "0", smartCopMaxCount = 3 },
                    new CopSpawnSetInfo { id = "2", stars = 2, smartCopMaxCount = 3, spawnCopChance = 1, spawnCars = [car], spawnTanks = [car], tanksMaxCount = 1, tankSpawnDelay = 40 },
                    new CopSpawnSetInfo { id = "5", stars = 5, smartCopMaxCount = 3, spawnCars = [car] },
                ],
            },
        };
        stage = new MissionStage(made =>
        {
            made.World.Add(new PhysicsPart());
            Surround();
        }, records, station, police);
        police.AddListener<PoliceStarsChangeEvent>(news => told.Add($"{news.CurrentStars} stars"), EventContextType.Scene);
    }

    /// <summary>
    /// KillCar is worth 50, doubled near an officer. Against officer 7 the first crime brings 11
    /// points, just over the 10 of the first star, and the second adds 50 * 4 = 200, without the
    /// near multiplier. In the last two cases the second crime adds nothing.
    /// </summary>
    [Theory]
    [InlineData(Criminal.KillCar, 0, false, 50, 100)]
    [InlineData(Criminal.KillCar, 0, true, 100, 200)] // an officer is near
    [InlineData(Criminal.KillCar, 7, true, 11, 211)] // done to an officer
    [InlineData(Criminal.MeleeHitNPC, 0, true, 10, 10)] // too little for a star, but near an officer
    [InlineData(Criminal.RopeDragCar, 7, false, 11, 11)] // worth nothing, but done to an officer
    public void A_crime_weighs_by_who_suffers_and_who_sees_it(Criminal crime, int victim, bool near, int first, int second)
    {
        station.Cops = [Officer(7, near ? 30 : 1000)];
        police.PlayerCreateCriminal(crime, victim, default);
        Assert.Equal(first, police.CurrentCriminalPoints());
        police.PlayerCreateCriminal(crime, victim, default);
        Assert.Equal(second, police.CurrentCriminalPoints());
    }

    [Fact]
    public void Each_star_is_announced_and_whoever_stays_away_for_half_a_minute_is_forgotten()
    {
        // Twenty crimes of 50 points make 1000, which is five stars. The first crime gives 50
        // points and one star, the second makes it 100 and two stars.
        for (var i = 0; i < 20; i++) police.PlayerCreateCriminal(Criminal.KillCar, 0, default);
        Assert.Equal(["1 stars", "PoliceStar1 1", "GetPoliceStars 1", "2 stars", "PoliceStar2 1", "GetPoliceStars 1"], told.Take(6));
        Assert.Equal(5, told.Count(word => word.StartsWith("PoliceStar")));

        // He is still where the crimes happened, so 40 seconds do not help him. The half minute
        // counts from his departure: 29 seconds are too few, 31 are enough.
        stage.Run(40);
        Assert.Equal(5, police.CurrentCriminalStars());
        player = new(10000, 0, 0);
        stage.Run(29);
        Assert.Equal(5, police.CurrentCriminalStars());
        stage.Run(2);
        Assert.Equal(0, police.CurrentCriminalPoints());
        Assert.Contains("ResetPoliceRate 5", told);
        Assert.Empty(stage.Problems);
    }

    /// <summary>His crime was far away.</summary>
    [Theory]
    [InlineData(35, true)]
    [InlineData(45, false)]
    public void The_search_follows_him_while_a_patrol_is_near(float metres, bool isFollowed)
    {
        // The crime is reported at the origin, 5 km from him, so he is within the search only if
        // the officer's nearness has moved it to him.
        player = new(0, 0, 5000);
        station.Cops = [Officer(7, 5000 + metres)];
        police.PlayerCreateCriminal(Criminal.KillCar, 0, default);
        stage.Run(1);
        Assert.Equal(isFollowed, police.PlayerInSearchRadius());
    }

    [Fact]
    public void Whoever_fires_into_the_air_before_an_officer_stays_wanted()
    {
        player = new(0, 0, 5000);
        station.Cops = [Officer(7, 5030)];
        // This crime has no entry in the database, so the star comes from the officer 30 m away
        // and not from its own worth.
        police.PlayerCreateCriminal(Criminal.RangeHitEmpty, -1, player);
        stage.Run(1);
        Assert.Equal(1, police.CurrentCriminalStars());
    }

    [Fact]
    public void Small_sins_fade_and_death_ends_the_hunt()
    {
        police.ChangeCriminalPoints(3);
        stage.Run(5.5f);
        Assert.Equal(2, police.CurrentCriminalPoints());
        // 2 + 500 points would be four stars, yet his death clears them without the
        // ResetPoliceRate message that follows an escape.
        police.ChangeCriminalPoints(500);
        health = 0;
        stage.Run(0.1f);
        Assert.Equal(0, police.CurrentCriminalPoints());
        Assert.DoesNotContain("ResetPoliceRate 4", told);
    }

    [Fact]
    public void Only_officers_within_the_search_are_sent()
    {
        station.Cops = [Officer(7, 1000), Officer(8, 100)];
        police.PlayerCreateCriminal(Criminal.KillCar, 0, default);
        stage.Run(2);
        Assert.Contains("officer 8", station.Sent);
        Assert.DoesNotContain("officer 7", station.Sent);
    }

    [Fact]
    public void More_police_come_only_while_there_is_room_and_tanks_take_their_time()
    {
        // 400 points give 3.5 on the curve, so three stars. No spawn set has exactly three, and
        // the one for two stars applies, the only one with tanks.
        police.ChangeCriminalPoints(400);
        Assert.True(police.NeedSpawnPoliceCar(out _));
        onDuty = 3;
        Assert.False(police.NeedSpawnPoliceCar(out _));

        tanks = 1;
        Assert.False(police.NeedSpawnPoliceTank(out _));
        tanks = 0;
        Assert.False(police.NeedSpawnPoliceTank(out _));
        stage.Run(41);
        Assert.True(police.NeedSpawnPoliceTank(out _));
        ((IFactReceiver)police).ReceiveEvent(new DestroyedVehiclesManagerContainer(VehiclePrototype.Tank, Kindred.Police));
        // The destroyed tank starts the delay of 40 seconds anew, so 39 are not enough, although
        // there is room for a tank.
        stage.Run(39);
        Assert.False(police.NeedSpawnPoliceTank(out _));
    }

    private void Surround()
    {
        // A road far away, on which nobody gets anywhere.
        StandIn.Of<ISectorManager>(("GetSectorCount", _ => 1));
        StandIn.Of<IRoadManager>(("GetCountRoadPoints", _ => 1), ("GetRoadPoint", _ => new RoadPoint { Parking = false, Point = new(900, 0, 0), LinkedPointIndexes = [] }));
        StandIn.Of<IRuntimeGeneratorID>(("GetUniqueID", _ => ++lastId));
        StandIn.Of<IMapManager>(("SetMapIcon", given => onTheMap.Add((int)given[0]!)));
        StandIn.Of<IPlayerManager>(("GetPlayerPosition", _ => player), ("GetPlayerHP", _ => health), ("GetPlayerID", _ => 1));
        // The given list is refilled on each call: first the onDuty officers in cars, then the
        // tanks. Ids start at 100 to stay apart from officers 7 and 8.
        StandIn.Of<ISmartCarManager>(("GetAlivePolicemansPositions", given =>
        {
            ((List<Policeman>)given[0]!).Clear();
            for (var i = 0; i < onDuty + tanks; i++) ((List<Policeman>)given[0]!).Add(Officer(100 + i, 9999, i < onDuty ? PolicemanType.NpcInVehicle : PolicemanType.Tank));
            return null;
        }));
        StandIn.Of<IGameStatisticsManager>(("SendSimpleEvent", Note));
        StandIn.Of<IGameplayTrackingManager>(("TrackEvent", Note));
    }

    private object? Note(object?[] given)
    {
        told.Add($"{given[0]} {given[1]}");
        return null;
    }

    /// <summary>
    /// The distance is measured from the origin along Z and not from the player, so a test that
    /// moves him has to add his 5000 m.
    /// </summary>
    private static Policeman Officer(int id, float away, PolicemanType type = PolicemanType.Npc) => new(new(id, new(0, 0, away), Quaternion.Identity), type);

    private sealed class Station : Behaviour, IPolicemanHolder
    {
        public Policeman[] Cops = [];
        public List<string> Sent { get; } = [];
        public bool MovesSearch => true;

        public void GetAlivePolicemansPositions(List<Policeman> positions)
        {
            positions.Clear();
            positions.AddRange(Cops);
        }

        public bool MakePolicemanActive(int ID)
        {
            Sent.Add($"officer {ID}");
            return true;
        }

        public bool IsIDPoliceman(int ID) => Cops.Any(cop => cop.IdPosition.ID == ID);
    }
}
