namespace Ostrel.Zelkor.Mission;

/// <summary>Sends waves of characters at the player.</summary>
public interface INpcGeneratorManager : IBean, IEventController<NpcGeneratorEvent, NpcGeneratorEventParameters>
{
    /// <summary>The most that are active at once; negative values are ignored.</summary>
    int MaxNpcCount { get; set; }

    void Activate();
    void Deactivate();
    void SetSpawnPosition(Transform[] positions);
    void ClearAllGeneratedNpc();
    bool MaxNpcInGameReached();
}
