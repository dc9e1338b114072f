namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Offers : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Weapon offer", new WeaponTestOfferPanelUIController(),
        new RateUsUIController { storeAddress = "https://store.example.org/apps/zelkor", OstrelMail = "hello@ostrel.example.org", productName = "Zelkor" });
}
