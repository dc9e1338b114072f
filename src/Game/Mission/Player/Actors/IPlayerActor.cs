namespace Ostrel.Zelkor.Mission;

/// <summary>What happens to the player's body. The player manager has already counted the damage; the receiver shows it.</summary>
public interface IPlayerHittable
{
    void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir);

    /// <summary>An explosion throws the player. Comes before its damage is counted.</summary>
    void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode);

    void PlayerDie();
    void PlayerResurrect();
}

/// <summary>
/// One way in which the player's body moves: on foot, falling, swimming, driving… Exactly one is current. An actor ends by itself: it
/// stops, and then starts the next one.
/// </summary>
public interface IPlayerActor : IBean, IPlayerHittable, IIKReactable
{
    /// <summary>Takes over the body. Fails while another actor runs.</summary>
    void Play();

    bool IsStopped();

    /// <summary>Called once a frame while the actor is current.</summary>
    void ProcessUpdate();

    /// <summary>Called once in each physics step while the actor is current.</summary>
    void ProcessFixedUpdate();

    /// <summary>Called after all frame updates while the actor is current.</summary>
    void ProcessLateUpdate();

    void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision);
    void OnPlayerTriggerEnter(Collider col, CollisionSensorType sensorType);
    void OnPlayerTriggerExit(Collider col, CollisionSensorType sensorType);

    /// <summary>Returns false, and zero, while the actor is stopped.</summary>
    bool GetPlayerPosition(out Vector3 position);

    Quaternion GetPlayerRotation();

    /// <summary>The offset from the root of the player's body to the point at which others aim.</summary>
    Vector3 GetNPCTargetOffset();

    /// <summary>Whether this is the vehicle that the player drives, enters or leaves.</summary>
    bool IsCarIDPlayer(int id);

    bool IsPlayerVehicleDrive();
    bool IsCanShoot();
    bool IsCanRegenStamina();
    bool IsCanRegenBreath();

    /// <summary>Whether the player was moved. Vehicles move only when forced.</summary>
    bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport);

    void PlayerStepOnJumper(Vector3 force);

    /// <summary>Clothes or body were replaced: find the parts of the model again.</summary>
    void OnRedressFinished();

    Vector3 GetPlayerVelocity();
    bool IsOnGround();

    /// <summary>Brings the player back on foot, at once or by way of another actor. It may be called in every frame.</summary>
    void OnQuestRestart();
}

/// <summary>An actor that holds a vehicle.</summary>
public interface IPlayerActorWithVehicle : IStatusEffectReceiverManager
{
    VehiclePrototype GetVehiclePrototype();
    bool IsVehicleInited();
    bool IsVehicleAlive();
    float GetVehicleHP();
    float GetVehicleMaxHP();
    void LeaveVehicle();
    void RepairVehicle(float amount);

    /// <summary>Returns false, and 0, while the actor is stopped or has no vehicle.</summary>
    bool TryGetVehicleId(out int id);

    void ResetVelocity();
}
