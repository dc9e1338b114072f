namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Fires every gun that is not in the player's hand. A shooter keeps the weapon's <see cref="NPCWeaponConfig"/>, asks whether it may shoot now, and then
/// shoots once.
/// </summary>
public interface INPCShootManager : IBean
{
    /// <summary>Also reloads the weapon, so call it as long as somebody wants to shoot.</summary>
    bool IsAvailableToShoot(NPCWeaponConfig weaponConfig);

    /// <summary>Whether nothing stands between the shooter and the target.</summary>
    bool TargetInVision(Vector3 shootPosition, Transform target, Vector3 targetOffset);

    /// <summary>One shot that hits at once.</summary>
    /// <exception cref="InvalidOperationException">The weapon does not shoot.</exception>
    void NPCShoot(int id, NPCWeaponConfig weaponConfig, Transform muzzleTransform, Vector3 shootPosition, Vector3 shootDirection);

    /// <summary>One projectile, aimed ahead of a moving target.</summary>
    /// <param name="targetDeltaPosition">How far the target went in the last physics step.</param>
    void ShootProjectile(int id, NPCWeaponConfig weaponConfig, Transform muzzleTransform, Vector3 shootPosition,
        Vector3 targetPosition, Vector3 targetDeltaPosition);
}

/// <summary>Loads the weapons that a type of character carries.</summary>
public interface INpcWeaponManager : IBean
{
    /// <summary>One for each weapon of the type, in the same order, with a full clip.</summary>
    NPCWeaponConfig[] PrepareWeapons(NPCInfo npcInfo);
}
