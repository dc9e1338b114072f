namespace Ostrel.Zelkor.Global;

/// <summary>The chosen quality preset and the limits it sets to the living city. Every change is announced.</summary>
public interface IQualityManager : IPostResolved, IEventController<QualityChangeEvent, QualityChangeEventParametrs>
{
    int GetConfigsCount();
    int GetCurrentConfigIndex();

    /// <summary>The titles of the presets that this machine can use, in their order.</summary>
    List<string> GetAvailableConfigsLocalizationKeys();

    /// <summary>Applies and saves a preset.</summary>
    void SetConfig(int index);

    /// <summary>
    /// Saves a preset that would interrupt the game if it were applied now. The next loading screen hides the change, unless the player has
    /// chosen another preset by then.
    /// </summary>
    void SetConfigLater(int index);
    float GetMaxFarClipPlane();
    string GetCurrentQualityAnalyticId();
    int GetMaxParkingCarCount();
    int GetMaxMovingCarCount();
    RangedInt GetMaxNpcInCar();
    int GetMaxActiveNpcCount();
    int GetMaxNpcCount();
    bool IsConfigAvailable(int index);
    bool IsAnimalsSpawnEnabled();
    bool UseLowWheelUpdateEnabled();

    /// <summary>A fact of the machine, whatever the preset.</summary>
    bool InstancingGPUSupport();
    bool IsHQVisualEnable();
    bool IsFarCustomLodEnabled();
}

public class QualityChangeEvent : BaseEvent;

public readonly record struct QualityChangeEventParametrs;
