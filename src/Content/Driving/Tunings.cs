namespace Ostrel.Zelkor.Content;

/// <summary>
/// How each vehicle drives, by its content id. The numbers were found by driving: the yards measure what they lead to
/// (<c>dotnet run --project tests/Yards -- trials</c>), and tests hold each vehicle to what it is meant to be.
/// </summary>
public static partial class Tunings
{
    public static IEnumerable<string> Names => cars.Keys.Concat(others.Keys);

    /// <summary>By content id. What hardly ever rolls, such as an aircraft, does it like a small car.</summary>
    public static DrivingTuning Of(string vehicle) =>
        cars.GetValueOrDefault(vehicle) ?? others.GetValueOrDefault(vehicle) ?? cars["Vehicle/Car/Brisko"];
}
