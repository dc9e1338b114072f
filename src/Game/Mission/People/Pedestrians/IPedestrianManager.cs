namespace Ostrel.Zelkor.Mission;

/// <summary>Owns the people who walk in the streets. When something happens to one, he is handed over and acts on his own.</summary>
public interface IPedestrianManager : ICollisionEnterManager, IDialableManager, IBean, ICheckID, IHitReceiverManager, IExplodableManager,
    IMeleeHitReceiverManager, IAerostatAttacherManager, IPolicemanHolder, IBattlefieldReact, IKickableManager, IRopeDraggableManager, IDynamicObjectHolder,
    IEvadeCarCollision, ITelekinesisReactable, IVoidZoneReactable, INPCHolder, IFractionEntityContainer
{
    LayerMask GroundLayerMask { get; }
    LayerMask ObstacleLayerMask { get; }

    /// <summary>Creates a guard and returns his runtime id.</summary>
    int SpawnGuardNPCOnPoint(string npcName, Vector3 position, Quaternion rotation);

    /// <summary>Gives a person away, with his model. Both are null for an id that is not held.</summary>
    NPCStatus? RemovePedestrianControl(int id, out SceneObject? npcModel);

    /// <summary>Takes a character back into the streets, at its present place.</summary>
    void AddPedestrianControl(NPCStatus status, SceneObject npcModel);

    /// <summary>Replaces the map's content by all living people here.</summary>
    void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters);

    /// <summary>Adds all people here to the list.</summary>
    void FillNPCTargetsList(List<NPCTarget> targets);

    Transform? GetTargetTransform(int id);
}
