/*
 * Defines the player's events and the data sent with them. The event classes are empty and serve
 * as type arguments: PlayerManager raises PlayerPresenterChangeEvent by naming the class and
 * passing a PlayerEventParametrs. That one struct serves all these events, so a receiver must read
 * the part that belongs to the event it listens to.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>What happens to the player. Each event fills its own part of <see cref="PlayerEventParametrs"/>.</summary>
public abstract class PlayerEvent : BaseEvent;

public sealed class PlayerPresenterChangeEvent : PlayerEvent;
public sealed class PlayerHPChangeEvent : PlayerEvent;
public sealed class PlayerStaminaChangeEvent : PlayerEvent;
public sealed class PlayerBreathChangeEvent : PlayerEvent;
public sealed class PlayerArmorChangeEvent : PlayerEvent;
public sealed class PlayerDieEvent : PlayerEvent;
public sealed class PlayerRessurectEvent : PlayerEvent;
public sealed class PlayerInteractVehicleEvent : PlayerEvent;
public sealed class PlayerLevelUpEvent : PlayerEvent;
public sealed class PlayerAddExpEvent : PlayerEvent;

/// <summary>
/// Parts that the sender leaves out hold defaults: numbers are 0, flags false and references null,
/// even NewPresenter, whose type does not allow null. A 0 in HPParametrs during another event
/// therefore says nothing about health.
/// </summary>
public readonly record struct PlayerEventParametrs
{
    public PresenterEventParametrs PresenterParametrs { get; init; }
    public HPEventParametrs HPParametrs { get; init; }
    public StaminaEventParametrs StaminaParametrs { get; init; }
    public BreathEventParameters BreathParameters { get; init; }
    public ArmorEventParametrs ArmorParametrs { get; init; }
    public MuzzleEventParametrs MuzzleParametrs { get; init; }
    public LevelEventParametrs LevelParametrs { get; init; }
    public ExpEventParametrs ExpParametrs { get; init; }
    public VehicleEventParameters VehicleInteractionParameters { get; init; }
}

public readonly record struct PresenterEventParametrs(IPlayerPresenter NewPresenter);
public readonly record struct HPEventParametrs(float CurrentHP, float MaxHP);
public readonly record struct StaminaEventParametrs(float CurrentStamina, float CurrentMaxStamina, bool IsExhausted);
public readonly record struct BreathEventParameters(float CurrentBreath, float CurrentMaxBreath, bool IsChoked);
/// <summary>
/// Carries no maximum, unlike health, stamina and breath; a receiver that shows a share needs
/// GetPlayerMaxArmor as well.
/// </summary>
public readonly record struct ArmorEventParametrs(float CurrentArmor);
public readonly record struct MuzzleEventParametrs(Transform NewMuzzle);
public readonly record struct LevelEventParametrs(int PrevLevel, int NewLevel);
public readonly record struct ExpEventParametrs(float LevelProgress);
public readonly record struct VehicleEventParameters(float CurrentVehicleHP, float MaxVehicleHP, bool IsInCar);
