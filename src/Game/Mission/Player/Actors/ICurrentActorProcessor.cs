using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Knows the current actor, passes the engine's calls on to it, and answers questions about the player with its help.</summary>
public interface ICurrentActorProcessor : IBean, IPlayerHittable, IIKReactable, IEventController<PlayerActorChangeEvent, PlayerActorEventParametrs>
{
    /// <summary>Makes the actor current. The one before must have stopped.</summary>
    void ProcessNewActor(IPlayerActor actor);

    /// <summary>False and zero while the current actor is stopped.</summary>
    bool GetPlayerPosition(out Vector3 position);

    Quaternion GetPlayerRotation();
    Vector3 GetNPCTargetOffset();
    bool IsCarIDPlayer(int id);
    bool IsCurrentActorHasVehicle();
    bool IsCurrentActorHasVehicle([NotNullWhen(true)] out IPlayerActorWithVehicle? actor);
    bool IsPlayerCarDrive();

    /// <summary>Whether the player would fall if he were put on his feet here.</summary>
    bool IsInTheAir();
    bool CurrentActorCanShoot();
    bool CurrentActorCanRegenStamina();
    bool CurrentActorCanRegenBreath();
    void PlayerEnterInCollision(int ownerID, int otherID, Contact collision);
    void PlayerTriggerEnter(Collider col, CollisionSensorType sensorType);
    void PlayerTriggerExit(Collider col, CollisionSensorType sensorType);
    bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport);
    void PlayerStepOnJumper(Vector3 force);
    void OnRedressFinished();
    Vector3 GetPlayerVelocity();

    /// <summary>Null only before the mission has started.</summary>
    IPlayerActor? GetCurrentActor();
}

/// <summary>Another actor has taken over. It may not be ready yet, so listeners may only check which actor it is.</summary>
public class PlayerActorChangeEvent : BaseEvent;

public readonly record struct PlayerActorEventParametrs;
