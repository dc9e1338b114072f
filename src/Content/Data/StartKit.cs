namespace Ostrel.Zelkor.Content;

/// <summary>The things that the player has at the beginning of the game.</summary>
internal static class StartKit
{
    public static DefaultEquip[] All =>
        [.. Sheet.Read("StartKit").Select(row => new DefaultEquip(row["id"], row.Whole("count"), NeedEquip: row["equipped"] == "yes"))];
}
