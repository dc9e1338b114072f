namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Sectors : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Sectors", new SectorManager { config = CityGrid.Sectors });
}
