namespace Ostrel.Zelkor.Content;

/// <summary>
/// What takes seconds to make: the city, and the records of all things. It is made beside the game, from the first moment
/// on, and once for the whole run.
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
        // The one who waits for the city may have grown it himself, in the middle of asking for its ground.
        await Task.Yield();
        _ = Ground;
        await Shares.Prepare(SceneNames.PortMarisol);
        // Now, not in the first steps through the city.
        _ = Task.Run(() => Ways);
        _ = Shares.Prepare(SceneNames.Mission);
    }));

    private static readonly Lazy<(RoadMap Cars, RoadMap Pedestrians)> roads = new(() => (RoadMaps.OfCars(Town), RoadMaps.OfPedestrians(Town)));

    private static readonly Lazy<CityMap> map = new(() => new CityMap(Town));

    private static readonly Lazy<GroundMap> ground = new(() => new GroundMap(Town));

    private static readonly Lazy<NavMesh> ways = new(() => NavMesh.Build(CityScene.WaysOf(Town), CityScene.Walker));

    private static readonly Lazy<NavMesh> carWays = new(() => NavMesh.Build(CityScene.WaysOf(Town, forCars: true), CityScene.Car));

    /// <summary>Where the grown city is kept for the next start. Without folders it grows each time.</summary>
    public static UserFolders? Folders { get; set; }

    /// <summary>Done when the city has grown. Asking for it begins the growth.</summary>
    public static Task Done => growing.Value;

    /// <summary>Done when everything is known that the city's scene is built from.</summary>
    public static Task Surveyed => surveying.Value;

    /// <summary>Waits if need be.</summary>
    public static Town Town => growing.Value.GetAwaiter().GetResult();

    /// <summary>For whoever puts something into the city.</summary>
    public static GroundMap Ground => ground.Value;

    public static CityMap Map => map.Value;

    /// <summary>What cars drive on and people walk on.</summary>
    public static (RoadMap Cars, RoadMap Pedestrians) Roads => roads.Value;

    /// <summary>Where one can walk. Takes a moment when first asked for.</summary>
    public static NavMesh Ways => ways.Value;

    /// <summary>Where there is room for a car.</summary>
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

    /// <summary>A new build may grow another city.</summary>
    private static KeptWork Kept => new(() => Folders!.Cache, "City", string.Join(' ', [Town.PortMarisol,
        .. new[] { typeof(Town), typeof(Scenery), typeof(Clipper2Lib.Clipper), typeof(object) }.Select(static type => type.Module.ModuleVersionId)]));

    /// <summary>Each of these steps leaves behind as much as it makes. While the game loads, nobody minds the pause.</summary>
    private static void TidyUp() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
}
