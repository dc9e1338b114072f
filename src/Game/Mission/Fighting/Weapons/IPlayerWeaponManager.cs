namespace Ostrel.Zelkor.Mission;

/// <summary>Fires the player's weapons, in his hand or on his vehicle, as long as a shoot button is held. Each slot has one weapon at most.</summary>
public interface IPlayerWeaponManager : IBean, IEventController<PlayerShotEvent, PlayerShotEventParametrs>
{
    bool IsShooting();

    /// <summary>Without a modificator, shots go where they are aimed.</summary>
    void SetModificator(IWeaponModificator? modificator);

    /// <summary>A null weapon empties the slot. Without muzzles the shots leave the player's own weapon.</summary>
    void EquipWeapon(IWeapon? weapon, IReadOnlyList<Transform>? muzzles, ShotSlot slot, bool isAimed);

    /// <summary>Empties both slots and takes up the inventory's current weapon again.</summary>
    void UnequipWeapons();

    /// <summary>0 right after a shot, 1 when the next one can follow.</summary>
    float ShotSlotCooldown(ShotSlot slot);

    /// <summary>Creates a control that the caller runs itself; null for melee weapons. Without ammunition of its own it uses the inventory's.</summary>
    IWeaponTypeControl? CreateWeaponControl(WeaponType type, IWeaponAmmo? ammo);
}

public enum ShotSlot
{
    Shoot = 0,

    /// <summary>The second gun of a vehicle.</summary>
    Fire = 1,
}

/// <summary>The player has fired.</summary>
public class PlayerShotEvent : BaseEvent;

/// <summary>A point on the line of the shot, and the recoil of a launcher.</summary>
public readonly record struct PlayerShotEventParametrs(Vector3 HitPosition, int RecoilForce);

/// <summary>Settings for all of the player's shots.</summary>
public interface IShootParametrs : IBean
{
    /// <summary>Whether the player holds the gun to his eye, and means exactly the thing under the crosshair.</summary>
    bool TakesAim { get; }

    /// <summary>The visible effect of a hit on scenery.</summary>
    string GetEnvironmentEffect(DamageType damageType);

    LayerMask GetShootLayerMask();
}
