namespace Ostrel.Zelkor.Mission;

/// <summary>Watches over grounds that the player should stay away from.</summary>
public interface IDangerAreaManager : IBean
{
    /// <summary>The owner of the ground that the player is on; <see cref="FractionType.Player"/> if nobody owns it.</summary>
    FractionType GetActiveDangerAreaFraction();

    /// <summary>Whether being there calls the police.</summary>
    bool IsGuarded(Vector3 place);
}
