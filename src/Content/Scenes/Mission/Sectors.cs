namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Sectors : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Sectors", new SectorManager
    {
        config = CityGrid.Sectors,
        activeArea = 55_000, // in m²: a circle of 132 m, so that the player does not see people and cars appear
    });
}
