namespace Ostrel.Zelkor.Mission;

/// <summary>The traffic lights.</summary>
public interface IStreetIntersectionManager : IBean
{
    /// <summary>Called when a post was knocked over or stands again. Intersections near the player then check whether they still work.</summary>
    void ChangeTrafficLightPdoState();
}
