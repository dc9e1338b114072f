namespace Ostrel.Zelkor.Mission;

/// <summary>Sends waves of characters at the player.</summary>
public interface INpcGeneratorManager : IBean, IEventController<NpcGeneratorEvent, NpcGeneratorEventParameters>
{
    /// <summary>The most that are active at once; negative values are ignored.</summary>
    int MaxNpcCount { get; set; }

    void Activate();
    /// <summary>Forgets the plan.</summary>
    void Deactivate();

    /// <summary>Changes who comes from now on.</summary>
    void SetGenerator(IGeneratableData data);
    void SetSpawnPosition(Transform[] positions);
    void ClearAllGeneratedNpc();
    bool MaxNpcInGameReached();
}
