namespace Ostrel.Zelkor.Content;

/// <summary>All vehicles, each from its own file in <c>Vehicles</c>.</summary>
internal static class VehicleRecords
{
    public static VehicleDatabase All => new() { entities = [.. Design.All.Select(static design => design.Info).OrderBy(static info => info.LvlRequier)] };
}
