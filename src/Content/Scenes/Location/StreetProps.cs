/*
 * Adds the street props, roofs and standing bodies of the grown town to Port Marisol.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.PortMarisol)]
file sealed class Furniture : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddStreetProps(TownGrowth.Town.Data.Scenery);
        scene.AddRoofs(TownGrowth.Town.Data.Scenery);
        scene.AddStandingBodies(TownGrowth.Town, CityGrid.Sectors);
    }
}
