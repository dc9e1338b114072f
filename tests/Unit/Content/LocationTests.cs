namespace Ostrel.Zelkor.Tests;

public sealed class LocationTests
{
    [Fact]
    public void Nothing_in_the_city_stands_in_a_wall_or_leads_nowhere()
    {
        var test = new TestWorld();
        test.World.Equip(GameLayers.Rules).DefineScenes();
        var scene = test.World.Scenes.Load(SceneNames.PortMarisol);
        test.World.Scenes.Finish();
        Assert.Empty(test.Problems);
        var baker = new LocationBaker(CityGrid.Sectors);
        baker.Bake(scene);
        Assert.Empty(baker.FindProblems(TownGrowth.Town.Networks));
        foreach (var type in Enum.GetValues<PlaceType>().Where(type => type != PlaceType.None))
            Assert.True(TownGrowth.Ground.IsFree(scene.Find<MapPlacesHelper>()!.GetMapPlacePoint(type).Position, 0.4f), $"{type} is no place to stand.");
    }
}
