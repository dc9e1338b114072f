namespace Ostrel.Zelkor.Content;

/// <summary>The city, which takes seconds to grow: it does so beside the game, from the first moment on, and once for the whole run.</summary>
public static class TownGrowth
{
    private static readonly Lazy<Task<Town>> growing = new(() => Task.Run(() => new Town(Plan.Read(Town.PortMarisol))));

    private static readonly Lazy<GroundMap> ground = new(() => new GroundMap(Town));

    /// <summary>Done when the city has grown. Asking for it begins the growth.</summary>
    public static Task Done => growing.Value;

    /// <summary>Waits if need be.</summary>
    public static Town Town => growing.Value.GetAwaiter().GetResult();

    /// <summary>For whoever puts something into the city.</summary>
    public static GroundMap Ground => ground.Value;
}
