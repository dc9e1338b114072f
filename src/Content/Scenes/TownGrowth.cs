namespace Ostrel.Zelkor.Content;

/// <summary>The city and the records of all things. Building them takes seconds, so it is done only once, and begins when the program starts.</summary>
public static class TownGrowth
{
    private static readonly Lazy<Task<Town>> growing = new(() => Task.Run(() =>
    {
        _ = Task.Run(() => Databases.Filled);
        var town = Remember() ?? Grow();
        TidyUp();
        _ = Task.Run(() => Model);
        _ = Task.Run(() => Surveyed);
        return town;
    }));

    private static readonly Lazy<Task> surveying = new(() => Task.Run(async () =>
    {
        await Done;
        // Without this, the rest could run inside the call that asks for the ground, and ask for it again.
        await Task.Yield();
        _ = Ground;
        await Shares.Prepare(SceneNames.PortMarisol);
        // Begins to build the navigation mesh early, so that the player does not have to wait for it.
        _ = Task.Run(() => Ways);
        _ = Shares.Prepare(SceneNames.Mission);
    }));

    private static readonly Lazy<(RoadMap Cars, RoadMap Pedestrians)> roads = new(() => (RoadMaps.OfCars(Town), RoadMaps.OfPedestrians(Town)));

    private static readonly Lazy<CityMap> map = new(() => new CityMap(Town));

    private static readonly Lazy<IReadOnlyList<(Vector2 Place, float Reach, Shape Shape)>> model = new(() => MapModel.Build(Town, Map.Painting.Texture.Pixels!));

    private static readonly Lazy<GroundMap> ground = new(() => new GroundMap(Town));

    private static readonly Lazy<NavMesh> ways = new(() => NavMesh.Build(CityScene.WaysOf(Town), CityScene.Walker));

    private static readonly Lazy<NavMesh> carWays = new(() => NavMesh.Build(CityScene.WaysOf(Town, forCars: true), CityScene.Car));

    /// <summary>The folders in which the finished city is kept for the next start. Without them it is built each time.</summary>
    public static UserFolders? Folders { get; set; }

    /// <summary>Done when the city is finished. The first call begins the work.</summary>
    public static Task Done => growing.Value;

    /// <summary>Done when everything that the city's scene needs is ready.</summary>
    public static Task Surveyed => surveying.Value;

    /// <summary>The city. The call waits until it is finished.</summary>
    public static Town Town => growing.Value.GetAwaiter().GetResult();

    /// <summary>The heights and free places of the city, for code that puts something there.</summary>
    public static GroundMap Ground => ground.Value;

    public static CityMap Map => map.Value;

    /// <summary>The small model that the map shows; see <see cref="MapModel.Build"/>.</summary>
    public static IReadOnlyList<(Vector2 Place, float Reach, Shape Shape)> Model => model.Value;

    /// <summary>The graphs of lanes and of pavements.</summary>
    public static (RoadMap Cars, RoadMap Pedestrians) Roads => roads.Value;

    /// <summary>The ground on which people can walk. The first call takes a moment.</summary>
    public static NavMesh Ways => ways.Value;

    /// <summary>The ground on which a car can drive.</summary>
    public static NavMesh CarWays => carWays.Value;

    private static Town? Remember()
    {
        if (Folders is null) return null;
        var town = Kept.Find<Town>([.. Pieces.All(), Materials.Ground]);
        town?.PaintSigns();
        return town;
    }

    private static Town Grow()
    {
        var town = new Town(Plan.Read(Town.PortMarisol));
        if (Folders is not null) Kept.Keep(town, [.. town.Data.Scenery.Kinds, Materials.Ground]);
        return town;
    }

    /// <summary>The saved city. Its key contains the version of the program, because another version may build a different city.</summary>
    private static KeptWork Kept => new(() => Folders!.Cache, "City", string.Join(' ', [Town.PortMarisol,
        .. new[] { typeof(Town), typeof(Scenery), typeof(Clipper2Lib.Clipper), typeof(object) }.Select(static type => type.Module.ModuleVersionId)]));

    /// <summary>Frees the memory that a step has used. The pause does not matter while the game loads.</summary>
    private static void TidyUp() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
}
