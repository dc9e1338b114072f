namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Keeps a car near the player, whichever of the two chases the other. The car has a place where it likes to be. It drives faster for each metre behind
/// that place, and slower for each metre ahead of it.
/// </summary>
/// <param name="Lead">The place where the car likes to be: metres ahead of the player, or behind him if negative.</param>
/// <param name="Pull">Metres a second for each metre that it is away from there.</param>
/// <param name="Slowest">In metres a second. It is not 0, so that nobody sees the car wait.</param>
/// <param name="Fastest">In metres a second.</param>
internal readonly record struct Tether(float Lead, float Pull, float Slowest, float Fastest)
{
    /// <param name="lead">Metres ahead of the player at which the car is now.</param>
    /// <param name="pace">The speed at the place where the car likes to be, in metres a second.</param>
    public float GetSpeed(float lead, float pace) => Maths.Clamp(pace + (Lead - lead) * Pull, Slowest, Fastest);
}
