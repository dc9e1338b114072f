namespace Ostrel.Zelkor.Content;

/// <summary>How weapons grow. The shop shows it before any game is played.</summary>
[Share(SceneNames.Global)]
file sealed class WeaponUpgrades : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Weapon upgrades", new WeaponProgressionTracker(), new WeaponModsManager(), new WeaponModsUIController());
}
