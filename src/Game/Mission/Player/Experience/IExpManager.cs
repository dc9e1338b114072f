namespace Ostrel.Zelkor.Mission;

/// <summary>The player's experience and level. The level never falls.</summary>
public interface IExpManager : IBean, IEventController<PlayerEvent, PlayerEventParametrs>
{
    void AddExperience(float amount);

    /// <summary>Adds the experience for such a deed at the player's level.</summary>
    void AddExperience(ExperienceGainEventType eventType);

    /// <summary>How much of the present level is done, from 0 to 1.</summary>
    float GetLevelProgress();

    int GetCurrentLevel();
}

/// <summary>Deeds that give experience by a table.</summary>
public enum ExperienceGainEventType
{
    KillNpc = 30,
    DestroyVehicle = 40,
}
