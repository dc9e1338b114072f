namespace Ostrel.Zelkor.Content;

/// <summary>The upgrades of weapons. They are global, because the shop also shows them in the menu.</summary>
[Share(SceneNames.Global)]
file sealed class WeaponUpgrades : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Weapon upgrades", new WeaponProgressionTracker(), new WeaponModsManager(), new WeaponModsUIController());
}
