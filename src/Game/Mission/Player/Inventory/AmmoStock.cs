namespace Ostrel.Zelkor.Mission;

/// <summary>The cartridges for one gun: those in its clip and those carried besides. The player's storage counts both.</summary>
internal readonly record struct AmmoStock(IStorageManager Storage, RangeWeaponInfo Gun, string ClipId)
{
    public AmmoStock(IStorageManager storage, RangeWeaponInfo gun) : this(storage, gun, storage.GetAmmoTypeCartridge(gun.GetName())) { }

    public int Loaded
    {
        get => Storage.GetItemCount(ClipId);
        set
        {
            Gun.CartridgeAmmo = value;
            Storage.SetItemCount(ClipId, value, false);
        }
    }

    public int Carried
    {
        get => Storage.GetItemCount(Gun.AmmoType);
        set => Storage.SetItemCount(Gun.AmmoType, value, false);
    }

    /// <summary>The record of a gun that was just bought has a full clip. For all others the saved count is right.</summary>
    public void Synchronise() => Loaded = Gun.CartridgeAmmo != 0 ? Gun.CartridgeAmmo : Loaded;

    public void Fill(int clipSize)
    {
        var all = Loaded + Carried;
        Loaded = Math.Min(clipSize, all);
        Carried = all - Loaded;
    }
}
