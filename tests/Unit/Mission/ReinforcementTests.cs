namespace Ostrel.Zelkor.Tests;

/// <summary>Police cars beyond the living part of the city, on two long straight roads that meet in its middle.</summary>
public class ReinforcementTests
{
    private const float Alive = 100, Step = 0.28f;

    /// <summary>
    /// Points lie 20 m apart from -2000 to 2000, and each links to its neighbour towards the
    /// middle. Points 99 and 100 link to each other, so a ghost that gets there stays in the living
    /// part.
    /// </summary>
    private static readonly RoadPoint[] road = [.. Enumerable.Range(0, 201).Select(static i => new RoadPoint
    {
        Parking = false, Point = new(i * 20 - 2000, 0, 0), LinkedPointIndexes = [i < 100 ? i + 1 : i - 1],
    })];

    private readonly List<float> seen = [], woken = [];
    private readonly ISmartCarManager cars;
    private readonly GhostPoliceCars ghosts;
    private readonly TestWorld test = new();

    public ReinforcementTests()
    {
        test.World.Equip();
        cars = StandIn.Of<ISmartCarManager>(("SpawnSmartCar", given => Note(woken, given[2])));
        // 40 sectors of 100 m cover the road. Sectors 19 and 20 have their centres at -50 and 50
        // and together are the 200 m where the city lives.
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
    public void They_are_real_where_the_city_lives_if_there_is_room(bool hasRoom)
    {
        var car = new CarForSpawn("Car") { VehicleName = "Car", NPCName = ["Officer"] };
        for (var i = 0; i < 40; i++) ghosts.CreateNewGhost([car], 1, 50);
        var made = ghosts.Count;
        ghosts.MoveGhost(Step, 40, default, cars, () => hasRoom);
        Assert.Equal(made, seen.Count);
        Assert.All(seen, static x => Assert.True(MathF.Abs(x) > Alive));

        // Without room the ghosts still disappear on arrival, but no car is spawned for them.
        for (var i = 0; i < 20_000 && ghosts.Count > 0; i++) ghosts.MoveGhost(Step, 40, default, cars, () => hasRoom);
        Assert.Equal(0, ghosts.Count);
        Assert.Equal(hasRoom ? made : 0, woken.Count);
    }

    [Fact]
    public void None_becomes_real_in_the_middle_of_other_cars()
    {
        // The row is 220 m wide and so reaches 10 m beyond the living part on both sides. Ghosts
        // that find no free place are kept and wait.
        var row = test.Add("Row of cars", static o => o.Add(new BoxCollider { Size = new(2 * Alive + 20, 3, 3) }));
        for (var i = 0; i < 40; i++) ghosts.CreateNewGhost([new CarForSpawn("Car") { VehicleName = "Car", NPCName = ["Officer"] }], 1, 50);
        var made = ghosts.Count;
        for (var i = 0; i < 20_000; i++) ghosts.MoveGhost(Step, 40, default, cars, static () => true);
        Assert.Equal((made, 0), (ghosts.Count, woken.Count));
        row.Destroy();
        test.World.Frame();
        // A step of 0 is enough to wake all of them, since they are already in the living part.
        ghosts.MoveGhost(0, 40, default, cars, static () => true);
        Assert.Equal(made, woken.Count);
    }

    private static object? Note(List<float> list, object? place)
    {
        list.Add(((Vector3)place!).X);
        return 0;
    }
}
