namespace Ostrel.Zelkor.Content;

/// <summary>
/// How each vehicle drives, by its id. The numbers were found by driving: <c>dotnet run --project tests/Yards --
/// trials</c> measures their results, and tests check that each vehicle drives as it should.
/// </summary>
public static partial class Tunings
{
    /// <summary>Vehicles that rarely drive on land. They sound like a small car there.</summary>
    private static readonly string[] seldomRolling = ["Vehicle/Special/Aircraft", "Vehicle/Special/LaunchShip"];

    public static IEnumerable<string> Names => cars.Keys.Concat(others.Keys);

    public static DrivingTuning Of(string vehicle) =>
        cars.GetValueOrDefault(vehicle) ?? others.GetValueOrDefault(vehicle)
        ?? (seldomRolling.Contains(vehicle) ? cars["Vehicle/Car/Brisko"] : null)
        ?? throw new KeyNotFoundException($"Nobody has said in Tunings how {vehicle} drives.");
}
