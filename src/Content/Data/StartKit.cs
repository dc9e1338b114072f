namespace Ostrel.Zelkor.Content;

/// <summary>What the player begins the game with.</summary>
internal static class StartKit
{
    public static DefaultEquip[] All =>
        [.. Sheet.Read("StartKit").Select(row => new DefaultEquip(row["id"], row.Whole("count"), NeedEquip: row["equipped"] == "yes"))];
}
