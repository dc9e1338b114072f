namespace Ostrel.Zelkor.Mission;

/// <summary>Sends waves of characters at the player.</summary>
public interface INpcGeneratorManager : IBean, IEventController<NpcGeneratorEvent, NpcGeneratorEventParameters>
{
    /// <summary>The most characters that are there at once. Negative values are ignored.</summary>
    int MaxNpcCount { get; set; }

    void Activate();
    /// <summary>Stops the wave and forgets its plan.</summary>
    void Deactivate();

    /// <summary>Sets the plan from now on.</summary>
    void SetGenerator(IGeneratableData data);
    void SetSpawnPosition(Transform[] positions);
    void ClearAllGeneratedNpc();
    bool MaxNpcInGameReached();
}
