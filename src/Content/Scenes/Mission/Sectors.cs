namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Sectors : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Sectors", new SectorManager
    {
        config = CityGrid.Sectors,
        activeArea = 55_000, // in m²: 132 m around the player, so that he does not see people and cars come and go
    });
}
