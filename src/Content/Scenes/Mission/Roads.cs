namespace Ostrel.Zelkor.Content;

/// <summary>The network of roads, and its traffic lights.</summary>
[Share(SceneNames.Mission)]
file sealed class Roads : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Roads",
        new RoadManager { carMap = TownGrowth.Roads.Cars, pedestrianMap = TownGrowth.Roads.Pedestrians },
        new StreetIntersectionManager { changeLineInterval = 20 });
}
