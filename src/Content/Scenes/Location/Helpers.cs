/*
 * Bakes the sectors of the city grid into the scene through LocationBaker.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.PortMarisol, Order = 1000)]
file sealed class Helpers : IShare
{
    public void AddTo(Scene scene) => new LocationBaker(CityGrid.Sectors).Bake(scene);
}
