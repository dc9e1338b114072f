namespace Ostrel.Zelkor.Mission;

/// <summary>Where a gun takes its cartridges from.</summary>
public interface IWeaponAmmo
{
    /// <summary>Takes cartridges out of the clip. If there are fewer, returns false and takes none.</summary>
    bool DecreaseAmmo(int value);

    int GetLoadedAmmo();
    int GetCartridgeClipSize();

    /// <summary>Whether there is room in the clip, ammunition to fill it with, and a free hand.</summary>
    bool CanReload();

    /// <summary>Starts a reload if possible. Returns whether one is running.</summary>
    bool StartReloading();

    bool IsReloading();
    bool IsAvailableToShoot();

    /// <summary>The cartridges that are carried outside the clip.</summary>
    int GetTotalAmmo();
}
