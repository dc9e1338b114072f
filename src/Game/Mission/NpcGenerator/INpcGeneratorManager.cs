namespace Ostrel.Zelkor.Mission;

/// <summary>Sends waves of characters at the player, and knows how many people the city can hold.</summary>
public interface INpcGeneratorManager : IBean, IEventController<NpcGeneratorEvent, NpcGeneratorEventParameters>
{
    /// <summary>The most that are active at once; negative values are ignored.</summary>
    int MaxNpcCount { get; set; }

    void Activate();

    /// <summary>Also forgets the plan.</summary>
    void Deactivate();

    /// <summary>Begins a plan.</summary>
    void SetGenerator(IGeneratableData data);

    void SetSpawnPosition(Transform[] positions);

    /// <summary>Takes away everybody who came and lives.</summary>
    void ClearAllGeneratedNpc();

    /// <summary>There are as many people in the game, in the street and in cars, as the quality settings allow.</summary>
    bool MaxNpcInGameReached();
}
