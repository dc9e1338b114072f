using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Owns every character that acts on its own: those who fight, flee, lie on the ground or were touched in any way. Calm passers-by belong to the <see
/// cref="IPedestrianManager"/>. To do something to a character, find its manager with the dialer. Right after a character was handed over to this
/// manager, <c>GetModule</c> is enough.
/// </summary>
public interface INPCManager : IDynamicObjectHolder, IForcedRemove, INPCHolder, IModularEntityManager
{
    /// <summary>Whether no more characters can act on their own.</summary>
    bool IsMaxActiveNpcReached { get; }

    /// <summary>Creates a character and returns its runtime id.</summary>
    int SpawnSmartNPC(string npcName, Vector3 position, Quaternion rotation);

    void RemoveAllNotQuestActorNPC();

    /// <summary>Takes over a character with its model, at its present place. It acts at once.</summary>
    void TakeControllAboveNPC(SceneObject npcModel, NPCStatus status);

    /// <summary>Gives a character away. Its record and its model belong to the caller then.</summary>
    bool TryRemoveNPCControl(int id, [NotNullWhen(true)] out NPCStatus? status, [NotNullWhen(true)] out SceneObject? npcModel);

    /// <param name="kickForce">An impulse for every limb, or zero.</param>
    void DropNPCToRagdoll(int id, OrderExecute execute, Vector3 kickForce);

    Surface GetHighFrictionMaterial();
    Surface GetZeroFrictionMaterial();
    LayerMask GetGroundLayerMask();

    /// <summary>Called in every step in which something is in a sensor of a body.</summary>
    void PresenterSensorBlocked(SmartNPCPresenter presenter, CollisionSensorType sensorType);

    /// <summary>Asks for a path. Some frames later the controller's <c>PathCalculated</c> is called, unless there is no ground nearby.</summary>
    void AsyncGetPathToTarget(NPCController controller, Vector3 targetPoint);

    bool IsRagdollControllerCanStandUp(NPCRagdollController ragdollController);

    /// <summary>Called when a body has got up, and its character can act again.</summary>
    void RagdollControllerStandUp(NPCRagdollController ragdollController);

    /// <summary>Called when there is no room for a body to get up.</summary>
    void RagdollControllerFailedWakeupAttempt(NPCRagdollController ragdollController);

    /// <summary>Fills the map with every living character, by runtime id.</summary>
    void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters);

    /// <summary>Sets a character's behaviour. If it is the present one, nothing happens.</summary>
    void SetNPCBehaviour(int idNPC, NPCBehaviourType behaviourType);

    /// <summary>Sets the health of a living character, to 1 at least.</summary>
    void SetNPCCurrentHP(int idNPC, int hp);

    /// <summary>Sets whether the character may disappear when the player is far away.</summary>
    void SetNPCRemovableInactiveSector(int idNPC, bool value);

    /// <summary>The person whom a character wants to fight now, or an empty target.</summary>
    /// <exception cref="InvalidOperationException">The character is not held here.</exception>
    NPCTarget GetBestTargetForNPC(int idNPC);

    Transform? GetBestTargetTransformForNPC(int idNPC);
    Transform? GetBestTargetTransformForNPC(int idNPC, out Vector3 shootOffset);

    /// <summary>The point to aim at. While the character lies limp it is its spine. Null for an id that is not held.</summary>
    Transform? GetTargetTransform(int id);

    /// <summary>Whether the character lives and stands on its feet.</summary>
    bool IsNPCAllRight(int idNPC);

    bool IsNPCAlive(int idNPC);

    /// <summary>Whether the character is a civilian with less than this share of his health left, who stops fighting.</summary>
    bool HasHadEnough(int idNPC, float share);

    /// <summary>Whether the character is a civilian whom the player attacked, but has left alone for a while.</summary>
    bool MayForgivePlayer(int idNPC);

    /// <summary>Lets the character forget what the player has done to it.</summary>
    void ForgivePlayer(int idNPC);

    /// <summary>Whether the character is a civilian who is about to fight somebody who has done nothing to him.</summary>
    bool IsBystander(int idNPC);

    /// <summary>Whether somebody has just fired a gun near the character, or something has exploded.</summary>
    bool HasHeardShots(int idNPC);

    bool IsPolicemanAfterPlayer(int idNPC);

    /// <summary>Whether the character fights the player, or is about to.</summary>
    bool IsFightingPlayer(int idNPC);

    /// <summary>Whether the character lies on the ground, and will fight the player again when it is up.</summary>
    bool WillFightPlayerAgain(int idNPC);

    /// <summary>Whether the character fights at the player's side, or is there for a quest.</summary>
    bool IsPlayersFriend(int idNPC);

    void SetMapIconForNPC(int idNPC, MapIconType iconType);
    MapIconType GetMapIconTypeForNPC(int idNPC);

    /// <summary>Lets the character leap out of a car's way. It may get angry.</summary>
    void JumpAside(int id);

    /// <summary>Sends a character to the driver's seat of a parked car in the traffic.</summary>
    void PutNpcInCar(int idNpc, int idVehicle);

    /// <summary>Stops characters who are about to get into this car.</summary>
    void AbortPutInCar(int idVehicle);

    /// <summary>Lets the player's team-mate fight this attacker.</summary>
    void AddTargetForTeammate(int targetId);

    /// <summary>Null if there is no living team-mate.</summary>
    Transform? GetTeammateTransform();

    /// <param name="ratio">The share of full health that the team-mate gets.</param>
    void RefreshTeammateHealth(float ratio);
}

public enum OrderExecute
{
    Now = 0,

    /// <summary>In one of the next frames. Only one order is carried out in each frame, so that crowds do not make a frame long.</summary>
    Delay = 1,
}

/// <summary>Characters that can leap out of a car's way.</summary>
public interface IEvadeCarCollision : IDialableManager
{
    void JumpAside(int id);
}
