/*
 * Configures what the player carries: the fist as the default weapon, four kits that restore
 * something, and three parachutes. Each kit is tied to an item type, a sound, a visual effect and
 * an amount.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Inventory : IShare
{
    /// <summary>
    /// Shared by the med kit and the repair kit, so a change affects both. The stamina kit has a
    /// much lower limit of its own, and the armour sets none.
    /// </summary>
    private const float WhenBadlyNeeded = 0.25f;

    /// <summary>
    /// The Procent values are fractions, not percentages: the med kit restores 0.6, which is 60
    /// percent, and the stamina kit restores 1, which is everything.
    /// </summary>
    public void AddTo(Scene scene) => scene.AddBeans("Inventory", new InventoryManager
    {
        defaultWeapons = ["Weapon/Melee/Fist"],
        usableMedKit = new() { itemType = UsableType.SmallMedkit, useSound = "Player/Healthpack", visualEffect = "Inventory/MedKit",
            restoreHPProcent = 0.6f, ValueProcentForAuto = WhenBadlyNeeded },
        usableArmor = new() { itemType = UsableType.Armor, useSound = "Player/Healthpack", visualEffect = "Inventory/Armor", addArmorProcent = 0.5f },
        usableStaminaKit = new() { itemType = UsableType.StaminaKit, useSound = "Player/Healthpack",
            visualEffect = "Inventory/StaminaKit", restoreStaminaProcent = 1, ValueProcentForAuto = 0.05f },
        usableRepairKit = new() { itemType = UsableType.RepairKit, useSound = "Player/Healthpack", visualEffect = "Inventory/RepairKit",
            repairProcent = 0.5f, ValueProcentForAuto = WhenBadlyNeeded },
        usableInfantryParachute = Parachute(UsableType.InfantryParachute),
        usableControllableParachute = Parachute(UsableType.ControllableParachute),
        usableGlider = Parachute(UsableType.GliderParachute),
    });

    // There is no sound here, because the player's actor plays it.
    private static UsableParachute Parachute(string item) => new() { itemType = item, useSound = SoundType.None, visualEffect = "None" };
}
