using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Owns every character that acts on its own: those who fight, flee, lie on the ground or were touched in any way. Calm passers-by belong to the <see cref="IPedestrianManager"/>. What can be done to characters is found through the dialer, or with <c>GetModule</c>
/// right after one was handed over.
/// </summary>
public interface INPCManager : IDynamicObjectHolder, IForcedRemove, INPCHolder, IModularEntityManager
{
    /// <summary>No room for another one who acts on his own.</summary>
    bool IsMaxActiveNpcReached { get; }

    /// <summary>Places somebody new and returns the runtime id.</summary>
    int SpawnSmartNPC(string npcName, Vector3 position, Quaternion rotation);

    void RemoveAllNotQuestActorNPC();

    /// <summary>Takes a character over with its model, where it stands. It acts at once.</summary>
    void TakeControllAboveNPC(SceneObject npcModel, NPCStatus status);

    /// <summary>Gives a character away; both are the caller's from then on.</summary>
    bool TryRemoveNPCControl(int id, [NotNullWhen(true)] out NPCStatus? status, [NotNullWhen(true)] out SceneObject? npcModel);

    /// <param name="kickForce">An impulse for every limb, or zero.</param>
    void DropNPCToRagdoll(int id, OrderExecute execute, Vector3 kickForce);

    Surface GetHighFrictionMaterial();
    Surface GetZeroFrictionMaterial();
    LayerMask GetGroundLayerMask();

    /// <summary>Something is in the way of a body's sensor. It tells so in every step.</summary>
    void PresenterSensorBlocked(SmartNPCPresenter presenter, CollisionSensorType sensorType);

    /// <summary>The answer goes to the controller's <c>PathCalculated</c>, some frames later. Without ground nearby there is none.</summary>
    void AsyncGetPathToTarget(NPCController controller, Vector3 targetPoint);

    /// <summary>Shouts at whom it fights, unless somebody has just done so.</summary>
    void CallOut(int id);

    bool IsRagdollControllerCanStandUp(NPCRagdollController ragdollController);

    /// <summary>It stands and wants to be led again.</summary>
    void RagdollControllerStandUp(NPCRagdollController ragdollController);

    /// <summary>There is no room to get up.</summary>
    void RagdollControllerFailedWakeupAttempt(NPCRagdollController ragdollController);

    /// <summary>Fills the map with every living character, by runtime id.</summary>
    void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters);

    /// <summary>One who does so already goes on undisturbed.</summary>
    void SetNPCBehaviour(int idNPC, NPCBehaviourType behaviourType);

    /// <summary>Only for the living, and at least 1.</summary>
    void SetNPCCurrentHP(int idNPC, int hp);

    /// <summary>Whether it may vanish when nobody is near to see it.</summary>
    void SetNPCRemovableInactiveSector(int idNPC, bool value);

    /// <summary>The one a character wants to fight now, or the empty target.</summary>
    /// <exception cref="InvalidOperationException">The character is not held here.</exception>
    NPCTarget GetBestTargetForNPC(int idNPC);

    Transform? GetBestTargetTransformForNPC(int idNPC);
    Transform? GetBestTargetTransformForNPC(int idNPC, out Vector3 shootOffset);

    /// <summary>Where to aim at a character: its spine while it lies limp. None for an id that is not held.</summary>
    Transform? GetTargetTransform(int id);

    /// <summary>It stands on its feet and lives.</summary>
    bool IsNPCAllRight(int idNPC);

    bool IsNPCAlive(int idNPC);

    /// <summary>The nearest to the player of those who draw back an arm against him: now is the time to get away. −1 for nobody.</summary>
    int GetWhoDrawsBack();

    /// <summary>A civilian who has less than this share of his health left, and wants no more.</summary>
    bool HasHadEnough(int idNPC, float share);

    /// <summary>A civilian whom the player has left alone for a while, whatever he had done to him.</summary>
    bool MayForgivePlayer(int idNPC);

    /// <summary>The player owes it nothing any more.</summary>
    void ForgivePlayer(int idNPC);

    /// <summary>A civilian to whom the one he would fight has done nothing.</summary>
    bool IsBystander(int idNPC);

    /// <summary>In the last moments somebody fired a gun near it, or something blew up.</summary>
    bool HasHeardShots(int idNPC);

    bool IsPolicemanAfterPlayer(int idNPC);

    /// <summary>A moment ago the player has shot an officer.</summary>
    bool HavePoliceBeenShot { get; }

    /// <summary>Fights the player, or is about to.</summary>
    bool IsFightingPlayer(int idNPC);

    /// <summary>Lies on the ground now, and goes on fighting the player when it is up again.</summary>
    bool WillFightPlayerAgain(int idNPC);

    /// <summary>Fights at the player's side, or stands there for a quest.</summary>
    bool IsPlayersFriend(int idNPC);

    /// <summary>For some seconds everybody looks up at a screen and not at the player. A hit ends it.</summary>
    void WatchSpot();

    void SetMapIconForNPC(int idNPC, MapIconType iconType);
    MapIconType GetMapIconTypeForNPC(int idNPC);

    /// <summary>It leaps out of a car's way, and may take it amiss.</summary>
    void JumpAside(int id);

    /// <summary>Sends a character to the driver's seat of a parked car in the traffic.</summary>
    void PutNpcInCar(int idNpc, int idVehicle);

    /// <summary>Those about to get into this car let it be.</summary>
    void AbortPutInCar(int idVehicle);

    /// <summary>The player's team-mate turns against this attacker.</summary>
    void AddTargetForTeammate(int targetId);

    /// <summary>None without a living team-mate.</summary>
    Transform? GetTeammateTransform();

    /// <param name="ratio">The share of full health that the team-mate gets back.</param>
    void RefreshTeammateHealth(float ratio);
}

public enum OrderExecute
{
    Now = 0,

    /// <summary>With the next frames; at most one a frame, which is kinder to crowds.</summary>
    Delay = 1,
}

/// <summary>Characters that can leap out of a car's way.</summary>
public interface IEvadeCarCollision : IDialableManager
{
    void JumpAside(int id);
}

public static class NPCManagerExtensions
{
    /// <summary>Whether somebody within so many metres of the player fights him.</summary>
    /// <param name="near">Room to look in.</param>
    /// <param name="opponent">One of them.</param>
    public static bool IsPlayerInFight(this INPCManager npcs, Vector3 player, float metres, List<int> near, out int opponent)
    {
        npcs.GetIDsInSphereNonAlloc(player, metres, near);
        foreach (var id in near)
        {
            opponent = id;
            if (npcs.IsNPCAllRight(id) && npcs.IsFightingPlayer(id)) return true;
        }
        opponent = -1;
        return false;
    }
}
