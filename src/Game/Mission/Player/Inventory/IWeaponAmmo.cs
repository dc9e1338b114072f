namespace Ostrel.Zelkor.Mission;

/// <summary>Where a gun takes its cartridges from.</summary>
public interface IWeaponAmmo
{
    /// <summary>False, and nothing taken, when fewer are loaded.</summary>
    bool DecreaseAmmo(int value);

    int GetLoadedAmmo();
    int GetCartridgeClipSize();

    /// <summary>There is room in the clip, something to fill it with, and a free hand.</summary>
    bool CanReload();

    /// <summary>Whether a reload runs now.</summary>
    bool StartReloading();

    bool IsReloading();
    bool IsAvailableToShoot();

    /// <summary>What is carried besides the clip.</summary>
    int GetTotalAmmo();
}
