namespace Ostrel.Zelkor.Mission;

/// <summary>Where a gun takes its cartridges from.</summary>
public interface IWeaponAmmo
{
    /// <summary>False, and nothing taken, when fewer are loaded.</summary>
    bool DecreaseAmmo(int value);

    int GetLoadedAmmo();
    int GetCartridgeClipSize();

    /// <summary>Whether a reload runs now.</summary>
    bool StartReloading();

    bool IsReloading();
    bool IsAvailableToShoot();

    /// <summary>What is carried besides the clip.</summary>
    int GetTotalAmmo();
}
