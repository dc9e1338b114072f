namespace Ostrel.Zelkor.Tests;

/// <summary>Police cars beyond the living part of the city, on a long straight road through it.</summary>
public class ReinforcementTests
{
    private const float Alive = 100, Call = 260, Step = 0.28f;

    private static readonly RoadPoint[] road = [.. Enumerable.Range(0, 201).Select(static i => new RoadPoint
    {
        Parking = false, Point = new(i * 20 - 2000, 0, 0), LinkedPointIndexes = i is 0 ? [1] : i is 200 ? [199] : [i - 1, i + 1],
    })];

    private readonly List<float> seen = [], woken = [], speeds = [];
    private readonly ISmartCarManager cars;
    private readonly GhostPoliceCars ghosts;
    private readonly TestWorld test = new();

    public ReinforcementTests()
    {
        test.World.Equip();
        cars = StandIn.Of<ISmartCarManager>(("SpawnSmartCar", given => Note(woken, given[2])), ("SetDown", given => Note(speeds, given[2])));
        var sectors = StandIn.Of<ISectorManager>(
            ("GetSectorCount", _ => 40),
            ("GetSector", given => (int)(((Vector3)given[0]!).X + 2000) / 100),
            ("GetSectorCenter", given => new Vector3((int)given[0]! * 100 - 1950, 0, 0)),
            ("IsInActiveSector", given => MathF.Abs(((Vector3)given[0]!).X) < Alive),
            ("GetActiveSectors", given =>
            {
                ((List<int>)given[0]!).AddRange([19, 20]);
                return null;
            }));
        var roads = StandIn.Of<IRoadManager>(("GetCountRoadPoints", _ => road.Length), ("GetRoadPoint", given => road[(int)given[0]!]));
        ghosts = new(roads, sectors, StandIn.Of<IMapManager>(("SetMapIcon", given => Note(seen, given[2]))), StandIn.Of<IRuntimeGeneratorID>(("GetUniqueID", _ => 7)), new RandomSource(3), LayerMask.All);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void They_come_from_near_by_and_are_real_where_the_city_lives_if_there_is_room(bool hasRoom)
    {
        var car = new CarForSpawn("Car") { VehicleName = "Car", NPCName = ["Officer"] };
        for (var i = 0; i < 40; i++) ghosts.CreateNewGhost([car], 1, 50, (Vector3.Zero, Call));
        var made = ghosts.Count;
        Assert.InRange(made, 2, 8);
        ghosts.MoveGhost(Step, Vector3.Zero, 2, 40, default, cars, _ => hasRoom);
        Assert.All(seen, static x => Assert.InRange(MathF.Abs(x), Alive, Call + 50));

        for (var i = 0; i < 20_000 && ghosts.Count > 0; i++) ghosts.MoveGhost(Step, Vector3.Zero, 2, 40, default, cars, _ => hasRoom);
        Assert.Equal(0, ghosts.Count);
        Assert.Equal(hasRoom ? made : 0, woken.Count);
    }

    [Fact]
    public void None_becomes_real_in_the_middle_of_other_cars()
    {
        var row = test.Add("Row of cars", static o => o.Add(new BoxCollider { Size = new(2 * Alive + 20, 3, 3) }));
        for (var i = 0; i < 40; i++) ghosts.CreateNewGhost([new CarForSpawn("Car") { VehicleName = "Car", NPCName = ["Officer"] }], 1, 50, (Vector3.Zero, Call));
        var made = ghosts.Count;
        Move();
        Assert.Equal((made, 0), (ghosts.Count, woken.Count));
        row.Destroy();
        test.World.Frame();
        // Also while the player looks at a menu.
        Time.Scale = 0;
        test.World.Frame();
        ghosts.MoveGhost(0, Vector3.Zero, 2, 40, default, cars, static _ => true);
        Assert.Equal(made, woken.Count);
        Assert.All(speeds, static speed => Assert.True(float.IsFinite(speed)));
        Assert.NotEmpty(speeds);

        void Move()
        {
            for (var i = 0; i < 20_000; i++) ghosts.MoveGhost(Step, Vector3.Zero, 2, 40, default, cars, static _ => true);
        }
    }

    private static object? Note(List<float> list, object? place)
    {
        list.Add(((Vector3)place!).X);
        return 0;
    }
}
