/*
 * Describes which people and cars appear in each kind of district and where those districts lie.
 * The kinds come from the "Districts" sheet and the places from the town plan. The static fields
 * are filled once, from top to bottom, and cars needs both kinds and drivers, so their order must
 * stay. Cars and All then hand out the same car objects.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The people and cars of the city's districts. Every district of the plan becomes a point in its middle.</summary>
internal static class DistrictRecords
{
    private static readonly IReadOnlyList<SheetRow> kinds = Sheet.Read("Districts");

    /// <summary>Only people without a bag, because a driver has no place for it.</summary>
    private static readonly string[] drivers = ["NPC/SimpleMan1", "NPC/Tourist1", "NPC/UrbanMan1", "NPC/SimpleWoman2"];

    /// <summary>
    /// A car may be listed in several districts. Distinct keeps ToDictionary from throwing on the
    /// repeated name, and the districts share one CarForSpawn.
    /// </summary>
    private static readonly Dictionary<string, CarForSpawn> cars = kinds.SelectMany(row => Names(row["cars"])).Select(car => car.Name).Distinct()
        .ToDictionary(name => name, name => new CarForSpawn($"Spawn/{name}") { VehicleName = IdOf(name), NPCName = drivers });

    public static CarSpawnDatabase Cars => new() { entities = [.. cars.Values] };

    /// <summary>
    /// A point's "style" on the plan has to match a "district" in the sheet to find its people and
    /// cars. The plan's y becomes a negative z: (100, 50) turns into (100, 0, -50).
    /// </summary>
    public static DistrictDatabase All => new()
    {
        entities =
        [
            new LocationDistricts
            {
                locationName = SceneNames.PortMarisol,
                districts =
                [
                    .. kinds.Select(row => new District
                    {
                        Type = row["district"],
                        NpcProbabilities = [.. Names(row["people"]).Select(static one => new NpcWithChance($"NPC/{one.Name}", one.Weight))],
                        CarProbabilities = [.. Names(row["cars"]).Select(one => new CarWithChance(cars[one.Name], one.Weight))],
                    }),
                ],
                districtPoints =
                [
                    .. Plan.Read(Town.PortMarisol).All("district")
                        .Select(district => new DistrictPoint(district.Text("style"), new(district.At.X, 0, -district.At.Y))),
                ],
            },
            new LocationDistricts { locationName = SceneNames.CasinoHall }, // there are no pedestrians in the casino
        ],
    };

    /// <summary>
    /// Looks for the short name among cars, motorcycles and transformers. First throws if no design
    /// fits, so a misspelt car fails when the fields are filled.
    /// </summary>
    private static string IdOf(string name) =>
        Design.All.First(design => design.Id == $"Vehicle/Car/{name}" || design.Id == $"Vehicle/Moto/{name}" || design.Id == $"Transformer/{name} Vehicle").Id;

    /// <summary>
    /// Reads words with an optional weight, which is 1 if left out: "Van:2.5 Taxi" gives (Van, 2.5)
    /// and (Taxi, 1). An empty cell gives nothing.
    /// </summary>
    private static IEnumerable<(string Name, float Weight)> Names(string cell) =>
        from word in cell.Split(' ', StringSplitOptions.RemoveEmptyEntries)
        let parts = word.Split(':')
        select (parts[0], parts.Length > 1 ? float.Parse(parts[1], System.Globalization.CultureInfo.InvariantCulture) : 1f);
}
