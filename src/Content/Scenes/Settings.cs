namespace Ostrel.Zelkor.Content;

/// <summary>
/// Settings in config.txt beside the saves, such as <c>StoreAddress = https://…</c>. They are meant for people who publish the game.
/// </summary>
internal static class Settings
{
    private const string DefaultStore = "https://store.example.org";

    public static LocalConfigFile Of(World world) => new(world.PartIfPresent<UserFolders>() is { } folders ? Path.Combine(folders.Data, "config.txt") : null);

    /// <summary>The address of the shop that sells the studio's games.</summary>
    public static string StoreOf(World world)
    {
        if (Of(world).Find("StoreAddress") is not { } address) return DefaultStore;
        if (RequestManager.IsSafe(address)) return address.TrimEnd('/');
        world.Report(new FormatException($"The StoreAddress in config.txt is not one that begins with https: {address}"), "Settings");
        return DefaultStore;
    }
}
