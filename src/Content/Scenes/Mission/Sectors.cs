namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Sectors : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Sectors", new SectorManager
    {
        config = CityGrid.Sectors,
        activeArea = 55_000, // 132 m around whoever stands: people and cars come and go where nobody sees it
    });
}
