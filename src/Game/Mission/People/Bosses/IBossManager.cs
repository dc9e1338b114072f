namespace Ostrel.Zelkor.Mission;

/// <summary>The bosses that quests bring.</summary>
public interface IBossManager : ICollisionEnterManager, IHitReceiverManager, IExplodableManager,
    IMeleeHitReceiverManager, IKickableManager, IStatusEffectReceiverManager,
    IVoidZoneReactable, IRopeDraggableManager
{
    /// <summary>Places a boss and returns its runtime id.</summary>
    int SpawnBoss(string bossName, Vector3 position, Quaternion rotation);

    void RemoveBoss(int id);

    /// <summary>Replaces the map's content by every living boss.</summary>
    void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters);

    Transform? GetTargetTransform(int id);
}
