namespace Ostrel.Zelkor.Mission;

/// <summary>Turns a held trigger into attacks of one kind of weapon.</summary>
public interface IWeaponTypeControl : IBean
{
    WeaponType GetWeaponType();
    void Equip(IWeapon weapon, IReadOnlyList<Transform>? muzzles, bool isAimed);
    void Unequip();

    /// <summary>Whether something that the weapon fired is still on its way. It then needs further physics steps.</summary>
    bool IsHaveActivity();

    IRangeWeapon? GetRangeWeaponConfig();
    void InputChanged(bool state);
    bool IsNeedShot();

    /// <summary>Forgets a click that came before the weapon was ready.</summary>
    void GiveUpEarlyShot();
    float TimeSinceLastShot();

    /// <summary>The person or vehicle beside the crosshair for which the next shot at close range is meant, and the point to hit; −1 for none.</summary>
    (int Id, Vector3 Place) GetMeant();

    /// <summary>Whether an obstacle near the muzzle would stop a shot at the crosshair's target, while the player is about to shoot.</summary>
    bool IsBlocked();
    bool IsAnimateReload();
    void SetModificator(IWeaponModificator? modificator);
    void StopAttack();

    /// <summary>Once per physics step.</summary>
    void FixedUpdateProcess();

    /// <summary>Once per frame.</summary>
    void UpdateProcess();
}
