namespace Ostrel.Zelkor.Mission;

internal static class UsedWeapon
{
    extension(IInventoryManager inventory)
    {
        /// <summary>
        /// What the player has hit somebody with. That is not always what he holds now: his last grenade has left his hand before it explodes,
        /// and a gun may belong to his vehicle.
        /// </summary>
        /// <returns>The name is empty if only the type is known.</returns>
        public (WeaponType Type, string Name) WeaponOf(in HitParams hit)
        {
            var held = inventory.GetCurrentWeaponInfo();
            var type = held?.WeaponType ?? WeaponType.Melee;
            var launches = type is WeaponType.Grenade or WeaponType.Projectile;
            return hit.DamageType switch
            {
                DamageType.Bullet when type != WeaponType.Range => (WeaponType.Range, ""),
                DamageType.Fire when !launches && type != WeaponType.Thrower => (WeaponType.Grenade, ""),
                _ when hit.IsMissile && !launches => (WeaponType.Grenade, ""),
                _ => (type, held?.GetName() ?? ""),
            };
        }
    }
}
