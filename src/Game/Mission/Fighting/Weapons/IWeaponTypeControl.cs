namespace Ostrel.Zelkor.Mission;

/// <summary>Turns a held trigger into attacks of one kind of weapon.</summary>
public interface IWeaponTypeControl : IBean
{
    WeaponType GetWeaponType();
    void Equip(IWeapon weapon, IReadOnlyList<Transform>? muzzles, bool isAimed);
    void Unequip();

    /// <summary>Something that it fired is still on its way, so it needs further steps.</summary>
    bool IsHaveActivity();

    IRangeWeapon? GetRangeWeaponConfig();
    void InputChanged(bool state);
    bool IsNeedShot();
    float TimeSinceLastShot();

    /// <summary>Whom at close range the next shot is meant for although the crosshair is not on him, and where it goes; −1 for nobody.</summary>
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
