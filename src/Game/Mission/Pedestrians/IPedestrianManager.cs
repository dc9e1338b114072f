namespace Ostrel.Zelkor.Mission;

/// <summary>The people who walk the streets, until something happens to them and they become characters of their own.</summary>
public interface IPedestrianManager : ICollisionEnterManager, IDialableManager, IBean, ICheckID, IHitReceiverManager, IExplodableManager,
    IMeleeHitReceiverManager, IPolicemanHolder, IKickableManager, IRopeDraggableManager, IDynamicObjectHolder, IEvadeCarCollision,
    ITelekinesisReactable, IVoidZoneReactable
{
    LayerMask GroundLayerMask { get; }
    LayerMask ObstacleLayerMask { get; }

    /// <summary>Places somebody who stands on guard, and returns the runtime id.</summary>
    int SpawnGuardNPCOnPoint(string npcName, Vector3 position, Quaternion rotation);

    /// <summary>Replaces the map's content by everybody alive here.</summary>
    void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters);

    Transform? GetTargetTransform(int id);
}
