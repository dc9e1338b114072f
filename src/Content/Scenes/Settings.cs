namespace Ostrel.Zelkor.Content;

/// <summary>
/// What whoever hands the game out may write into config.txt beside the saves, such as <c>StoreAddress = https://…</c>.
/// </summary>
internal static class Settings
{
    private const string DefaultStore = "https://store.example.org";

    public static LocalConfigFile Of(World world) => new(world.PartIfPresent<UserFolders>() is { } folders ? Path.Combine(folders.Data, "config.txt") : null);

    /// <summary>The host of the shop that sells the games of the house.</summary>
    public static string StoreOf(World world)
    {
        if (Of(world).Find("StoreAddress") is not { } address) return DefaultStore;
        if (RequestManager.IsSafe(address)) return address.TrimEnd('/');
        world.Report(new FormatException($"The StoreAddress in config.txt is not one that begins with https: {address}"), "Settings");
        return DefaultStore;
    }
}
