/*
 * Turns the weapons listed for an NPC into configs, one per entry and in the same order, by
 * looking up each name in the database.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class NpcWeaponManager : Behaviour, INpcWeaponManager
{
    /// <summary>Enough that nobody ever runs out of ammunition.</summary>
    internal const int Clips = 100000;

    [Inject] private IDatabaseManager databaseManager = null!;

    public NPCWeaponConfig[] PrepareWeapons(NPCInfo npcInfo)
    {
        var weapons = new NPCWeaponConfig[npcInfo.UsedWeapons.Count];
        for (var i = 0; i < weapons.Length; i++)
        {
            var (name, position, rotation) = npcInfo.UsedWeapons[i];
            var weapon = databaseManager.GetInfo<NPCWeaponInfo>(name);
            var gun = weapon as IRangeWeapon;
            // Without an IRangeWeapon both speeds fall back to 1 and both ammo counts to 0. A clip
            // of 30 gives an ExistingAmmo of 30 * 100000 = 3000000.
            weapons[i] = new()
            {
                Weapon = weapon, PositionOffset = position, RotationOffset = rotation, ShootSpeed = gun?.FireRate ?? 1, ReloadSpeed = gun?.ReloadSpeed ?? 1,
                CartridgeAmmo = gun?.CartridgeClipSize ?? 0, ExistingAmmo = (gun?.CartridgeClipSize ?? 0) * Clips,
            };
        }
        return weapons;
    }
}
