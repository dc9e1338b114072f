namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The player as a whole: identity, vital values, body, death and respawn. Everything that is done to the player's runtime id arrives here.
/// </summary>
public interface IPlayerManager : IEventController<PlayerEvent, PlayerEventParametrs>, IHitReceiverManager, IDialableManager, ICheckID,
    ICollisionEnterManager, IExplodableManager, IMeleeHitReceiverManager, IJumperReactableManager, IVoidZoneReactable, IBean
{
    /// <summary>Whether the player is an archetype, with another body and other clothes.</summary>
    bool IsArchetype { get; }

    ArchetypeInfo? CurrentArchetype { get; }

    /// <summary>Replaces the body model by a fresh simple one at this place.</summary>
    void SpawnPlayerOnTransform(Transform transform);

    /// <summary>Makes the presenter of exactly this class the current one. Asking for the class that is current changes nothing.</summary>
    T ChangePlayerPresenter<T>() where T : class, IPlayerPresenter;

    IPlayerPresenter GetCurrentPlayerPresenter();

    /// <summary>What actors move and turn. It changes with the presenter.</summary>
    Transform GetPlayerTransform();

    /// <summary>Where the player is, even inside a vehicle.</summary>
    Vector3 GetPlayerPosition();

    Vector3 GetPlayerVelocity();

    /// <summary>The point at which others aim: the player's body, or the middle of what he drives.</summary>
    Vector3 GetAimPoint();

    /// <summary>Adds health, without regard to armour and damage rules. A negative amount hurts and may kill.</summary>
    void HealPlayer(float amount);

    bool IsEnoughStaminaForAction(StaminaActionType actionType);

    /// <summary>Whether he has the strength for one more step of this kind of sprint. When none is left, he must wait until a fifth of it is back.</summary>
    bool CanSprint(StaminaActionType actionType);

    bool IsEnoughBreathForAction(BreathActionType actionType);

    /// <summary>Spends what the action costs, whether or not enough is left.</summary>
    void ConfirmStaminaAction(StaminaActionType actionType);

    void ConfirmBreathAction(BreathActionType actionType);

    float GetPlayerHP();
    float GetPlayerMaxHP();
    float GetPlayerArmor();
    float GetPlayerMaxArmor();
    float GetPlayerStamina();
    float GetPlayerBreath();
    float GetPlayerMaxStamina();
    void AddArmor(float amount);
    void AddStamina(float amount);
    bool IsAlive();

    /// <summary>Whether the player was knocked down a moment ago. Then nobody strikes or shoots him, unless he goes on rolling about.</summary>
    bool IsHelpless { get; }

    /// <summary>Kills at once, past armour, medkits and the revive offer.</summary>
    void CallDie();

    /// <summary>Brings the player back to life at the respawn point, with full health.</summary>
    void Resurrect();

    void PresenterEnterInTrigger(Collider collider, CollisionSensorType sensorType);
    void PresenterExitFromTrigger(Collider collider, CollisionSensorType sensorType);

    /// <summary>Puts the equipped clothes on the body. An archetype stays as it is.</summary>
    void DressPlayerModel();

    /// <summary>The body has finished changing clothes.</summary>
    void PresenterRedress();

    /// <summary>Puts the current weapon's model into the hand.</summary>
    void SetWeaponModel();

    int GetPlayerID();
    bool IsCarIDPlayer(int id);
    bool IsPlayerCarDrive();

    /// <summary>Tells whether the player moved. A vehicle moves along only when forced.</summary>
    bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport = false, float delay = 0);

    bool IsAttacking();

    /// <summary>Whether the player is under water without breath. Medicine does not help then.</summary>
    bool IsDrowning { get; }

    /// <summary>While frozen, health neither falls nor rises.</summary>
    void FreezeHp(bool isFreeze);

    void FreezeStamina(bool isFreeze);
    LayerMask GetGroundedLayerMask();
    LayerMask GetWallLayerMask();
    void ApplyGodModeEffect();
    string GetCurrentWeaponName();
    bool Immortal();
    bool IsUnderWater();

    /// <summary>The player's vehicle tells its health here, and whether the player sits in it.</summary>
    void PlayersVehicleHPChange(float currentHP, float maxHP, bool isInCar);
}

/// <summary>Hears of every successful teleport of the player, once it is done.</summary>
public interface IPlayerTeleportEventReceiver : IBean
{
    void OnPlayerTeleport(Vector3 position);
}
