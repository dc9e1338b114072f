namespace Ostrel.Zelkor.Content;

/// <summary>
/// How each vehicle drives, by its content id. The numbers were found by driving: the yards measure what they lead to
/// (<c>dotnet run --project tests/Yards -- trials</c>), and tests hold each vehicle to what it is meant to be.
/// </summary>
public static partial class Tunings
{
    /// <summary>What hardly ever rolls does it like a small car.</summary>
    private static readonly string[] seldomRolling = ["Vehicle/Special/Aircraft", "Vehicle/Special/LaunchShip"];

    public static IEnumerable<string> Names => cars.Keys.Concat(others.Keys);

    public static DrivingTuning Of(string vehicle) =>
        cars.GetValueOrDefault(vehicle) ?? others.GetValueOrDefault(vehicle)
        ?? (seldomRolling.Contains(vehicle) ? cars["Vehicle/Car/Brisko"] : null) ?? throw new KeyNotFoundException($"Nobody has said in Tunings how {vehicle} drives.");
}
