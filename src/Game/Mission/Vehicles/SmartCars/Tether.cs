namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Keeps a car near enough to the player to be fun, whichever of the two chases the other. Where the car likes to be, it drives at a pace that suits
/// it. It is faster for each metre that it has fallen back from there, and slower for each metre that it has got ahead.
/// </summary>
/// <param name="Lead">Metres ahead of the player at which it likes to be; behind him if negative.</param>
/// <param name="Pull">Metres a second for each metre that it is away from there.</param>
/// <param name="Slowest">In metres a second: it waits, but is not seen to wait.</param>
/// <param name="Fastest">In metres a second.</param>
internal readonly record struct Tether(float Lead, float Pull, float Slowest, float Fastest)
{
    /// <param name="lead">Metres ahead of the player at which the car is now.</param>
    /// <param name="pace">What suits it, in metres a second.</param>
    public float GetSpeed(float lead, float pace) => Maths.Clamp(pace + (Lead - lead) * Pull, Slowest, Fastest);
}
