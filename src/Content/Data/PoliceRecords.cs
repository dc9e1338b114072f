/*
 * Supplies the list of crimes with their points and the list of police forces, each from its own
 * sheet. Crimes copies its cells almost directly. Pursuit has more to do, because its cells hold
 * small lists: Words splits them, Heavy reads the limits for helicopters, tanks and robots, and
 * Car joins a vehicle with its crew.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>How serious each crime is, and whom the police send.</summary>
internal static class PoliceRecords
{
    public static CriminalActionsDB Crimes => new()
    {
        entities = [.. Sheet.Read("Crimes").Select(row => new CriminalAction
        {
            CriminalType = row.Choice<Criminal>("crime"),
            CriminalPoints = row.Whole("points"),
            NearPolicemanMultiplier = row.Whole("near"),
            PolicemanMultiplier = row.Whole("police"),
            ChargeKey = $"Crime/{row["crime"]}",
        })],
    };

    public static CopSpawnDatabase Pursuits => new() { entities = [.. Sheet.Read("Pursuits").Select(Pursuit)] };

    private static CopSpawnSetInfo Pursuit(SheetRow row)
    {
        // An empty cell comes back from Heavy as (0, 0). The list to spawn is then left empty as
        // well, so limit and list agree that none of this kind may come.
        var (helicopters, tanks, robots) = (Heavy(row["helicopters"]), Heavy(row["tanks"]), Heavy(row["robots"]));
        // Cars are written as vehicle, colon and crew with commas between: "Sedan:A,B" would give
        // "Vehicle/Car/Police/Sedan" with "NPC/A" and "NPC/B". The colon is required, because
        // car[1] does not exist without it. Spaces separate the cars, so none may stand inside an
        // entry.
        return new()
        {
            id = $"Pursuit/{row["stars"]}",
            stars = row.Whole("stars"),
            spawnCopChance = row.Number("chance"),
            smartCopMaxCount = row.Whole("duty"),
            spawnCars = [.. Words(row["cars"]).Select(car => car.Split(':')).Select(car => Car($"Vehicle/Car/Police/{car[0]}", car[1].Split(',')))],
            spawnPedestrians = [.. Words(row["walkers"]).Select(name => $"NPC/{name}")],
            spawnHelicopters = helicopters.Most == 0 ? [] : [Car("Vehicle/Special/PoliceHelicopter", "PoliceSwat1")],
            helicoptersMaxCount = helicopters.Most,
            helicopterSpawnDelay = helicopters.Seconds,
            spawnTanks = tanks.Most == 0 ? [] : [Car("Vehicle/Special/PoliceTank", "PoliceSwat1")],
            tanksMaxCount = tanks.Most,
            tankSpawnDelay = tanks.Seconds,
            spawnTransformers = robots.Most == 0 ? [] : ["Transformer/TransformerPolice"],
            transformersMaxCount = robots.Most,
            transformersSpawnDelay = robots.Seconds,
        };
    }

    private static CarForSpawn Car(string vehicle, params string[] crew) =>
        new(vehicle) { VehicleName = vehicle, NPCName = [.. crew.Select(name => $"NPC/{name}")] };

    /// <summary>
    /// An empty cell arrives from the row as "", and dropping empty entries turns it into an empty
    /// array instead of one blank name.
    /// </summary>
    private static string[] Words(string cell) => cell == "-" ? [] : cell.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Reads a cell: "2/30" means two at most, one every 30 seconds.</summary>
    private static (int Most, float Seconds) Heavy(string cell) =>
        cell.Split('/') is [var most, var seconds] ? (int.Parse(most), float.Parse(seconds)) : (0, 0);
}
