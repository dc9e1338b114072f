namespace Ostrel.Zelkor.Mission;

/// <summary>The traffic lights.</summary>
public interface IStreetIntersectionManager : IBean
{
    /// <summary>A post was knocked over or stands again: intersections near the player look whether they still work.</summary>
    void ChangeTrafficLightPdoState();
}
