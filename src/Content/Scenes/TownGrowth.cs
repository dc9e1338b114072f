namespace Ostrel.Zelkor.Content;

/// <summary>
/// The city and the records of all things. Building them takes seconds, so it begins with the program and runs beside the menu, once for the whole run.
/// </summary>
public static class TownGrowth
{
    private static readonly Lazy<Task<Town>> growing = new(() => Task.Run(() =>
    {
        _ = Task.Run(() => Databases.Filled);
        var town = Remember() ?? Grow();
        TidyUp();
        _ = Task.Run(() => Map.Picture.Prepare());
        _ = Task.Run(() => Surveyed);
        return town;
    }));

    private static readonly Lazy<Task> surveying = new(() => Task.Run(async () =>
    {
        await Done;
        // Without this pause the rest could run in the middle of a call that asks for the ground, and would ask for it once more.
        await Task.Yield();
        _ = Ground;
        await Shares.Prepare(SceneNames.PortMarisol);
        // The ways are built now. Otherwise the first steps through the city would wait for them.
        _ = Task.Run(() => Ways);
        _ = Shares.Prepare(SceneNames.Mission);
    }));

    private static readonly Lazy<(RoadMap Cars, RoadMap Pedestrians)> roads = new(() => (RoadMaps.OfCars(Town), RoadMaps.OfPedestrians(Town)));

    private static readonly Lazy<CityMap> map = new(() => new CityMap(Town));

    private static readonly Lazy<GroundMap> ground = new(() => new GroundMap(Town));

    private static readonly Lazy<NavMesh> ways = new(() => NavMesh.Build(CityScene.WaysOf(Town), CityScene.Walker));

    private static readonly Lazy<NavMesh> carWays = new(() => NavMesh.Build(CityScene.WaysOf(Town, forCars: true), CityScene.Car));

    /// <summary>The folders in which the finished city is kept for the next start. Without them it is built each time.</summary>
    public static UserFolders? Folders { get; set; }

    /// <summary>Done when the city is finished. Asking for it begins the work.</summary>
    public static Task Done => growing.Value;

    /// <summary>Done when everything is known that the city's scene is built from.</summary>
    public static Task Surveyed => surveying.Value;

    /// <summary>The city. Waits until it is finished.</summary>
    public static Town Town => growing.Value.GetAwaiter().GetResult();

    /// <summary>The heights and free places of the city, for code that puts something there.</summary>
    public static GroundMap Ground => ground.Value;

    public static CityMap Map => map.Value;

    /// <summary>The roads for cars and the ways of pedestrians.</summary>
    public static (RoadMap Cars, RoadMap Pedestrians) Roads => roads.Value;

    /// <summary>The ground on which people can walk. It takes a moment when it is first asked for.</summary>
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

    /// <summary>The kept city. Its key contains the build, because another build may make another city.</summary>
    private static KeptWork Kept => new(() => Folders!.Cache, "City", string.Join(' ', [Town.PortMarisol,
        .. new[] { typeof(Town), typeof(Scenery), typeof(Clipper2Lib.Clipper), typeof(object) }.Select(static type => type.Module.ModuleVersionId)]));

    /// <summary>Each step leaves behind as much memory as it needs. Nobody notices the pause while the game loads.</summary>
    private static void TidyUp() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
}
