/*
 * Adds the panel that offers weapons to try and the panel that asks for a rating, whose store
 * address depends on the scene's world.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Offers : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Weapon offer", new WeaponTestOfferPanelUIController(),
        new RateUsUIController { storeAddress = $"{Settings.StoreOf(scene.World)}/store/apps/details?id=zelkor",
            OstrelMail = "hello@ostrel.example.org", productName = "Zelkor" });
}
