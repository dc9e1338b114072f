namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Shop : IShare
{
    /// <summary>The money that a player gets for a gem. It is little, so that he only exchanges gems when a small sum is missing.</summary>
    private const int MoneyForGem = 100;

    public void AddTo(Scene scene)
    {
        scene.AddBeans("Shop",
            new ShopUIController
            {
                favoriteGuns =
                [
                    GameStatisticsType.FavoritePistol, GameStatisticsType.FavoriteSMG, GameStatisticsType.FavoriteShotgun, GameStatisticsType.FavoriteRifle,
                    GameStatisticsType.FavoriteHeavy, GameStatisticsType.FavoriteRPG,
                ],
            },
            new OffersManager(),
            new SkillUIController(),
            new ExchangeUIController { exchangeValue = MoneyForGem });
        // The first of the two is the one for all pages.
        scene.AddBeans("Shop stage",
            new ModelPreviewManager { modelPreviewInfo = ShopStage.Turning, containerPrefab = ShopStage.Turntable, previewLayer = GameLayers.Preview },
            new ShopModelPreviewManager { modelPreviewInfo = ShopStage.Turning, containerPrefab = ShopStage.Turntable, previewLayer = GameLayers.Preview },
            new ShopPreviewManager { shopPrefab = ShopStage.Room });
        scene.AddBeans("Shop shelves", o =>
        {
            var camera = o.Add("Shelf").At(0, -1200, 0);
            o.Add(new ShopShelf
            {
                camera = camera.Add(new CameraView
                {
                    Near = 0.1f, Far = 12, Order = -8, Layers = GameLayers.Preview, Background = default(Vector4),
                    Light = Daylight.Studio, ShowsShadows = false, FlatSize = 1,
                }),
                hanger = Mannequin.Hanger, wornViews = Mannequin.Views, previewLayer = GameLayers.Preview,
            });
            camera.IsActive = false;
        });
    }
}
