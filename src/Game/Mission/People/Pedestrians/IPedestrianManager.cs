namespace Ostrel.Zelkor.Mission;

/// <summary>The people who walk the streets, until something happens to them and they become characters of their own.</summary>
public interface IPedestrianManager : ICollisionEnterManager, IDialableManager, IBean, ICheckID, IHitReceiverManager, IExplodableManager,
    IMeleeHitReceiverManager, IAerostatAttacherManager, IPolicemanHolder, IBattlefieldReact, IKickableManager, IRopeDraggableManager, IDynamicObjectHolder,
    IEvadeCarCollision, ITelekinesisReactable, IVoidZoneReactable, INPCHolder, IFractionEntityContainer
{
    LayerMask GroundLayerMask { get; }
    LayerMask ObstacleLayerMask { get; }

    /// <summary>Places somebody who stands on guard, and returns the runtime id.</summary>
    int SpawnGuardNPCOnPoint(string npcName, Vector3 position, Quaternion rotation);

    /// <summary>Gives somebody away, with the model. Neither for an id that is not held.</summary>
    NPCStatus? RemovePedestrianControl(int id, out SceneObject? npcModel);

    /// <summary>Takes a character back into the street, where it stands.</summary>
    void AddPedestrianControl(NPCStatus status, SceneObject npcModel);

    /// <summary>Replaces the map's content by everybody alive here.</summary>
    void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters);

    /// <summary>Adds everybody here to the list.</summary>
    void FillNPCTargetsList(List<NPCTarget> targets);

    Transform? GetTargetTransform(int id);

    /// <summary>Where somebody fights the player. People who walk go elsewhere.</summary>
    Vector3? Trouble { get; }

    /// <summary>Whether somebody of this type walks where the player looks.</summary>
    bool IsInSight(string npcName);

    /// <summary>Keeps this type out of the streets, until another type or none is named.</summary>
    void KeepAway(string? npcName);
}
