namespace Ostrel.Zelkor.Content;

/// <summary>The network of roads, its traffic lights, and the player's route to a place.</summary>
[Share(SceneNames.Mission)]
file sealed class Roads : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Roads",
        new RoadManager { carMap = TownGrowth.Roads.Cars, pedestrianMap = TownGrowth.Roads.Pedestrians },
        new StreetIntersectionManager { changeLineInterval = 20 },
        new GpsManager { gpsMap = StreetMap.Of(TownGrowth.Town), gpsLines = [new(GpsLineType.QuestMark), new(GpsLineType.PlayerMark), new(GpsLineType.Free)],
            useAdvancedLogic = true },
        new RoadArrows { arrow = Marks.RoadArrow, corner = Marks.RoadSign, tooFast = Marks.RoadSignTooFast });
}
