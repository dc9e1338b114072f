namespace Ostrel.Zelkor.Content;

/// <summary>The police, and the points for several crimes in a row.</summary>
[Share(SceneNames.Mission)]
file sealed class Police : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Police",
        new PoliceManager
        {
            criminalCurve = Curve.Linear((0, 0), (8, 1), (100, 2), (250, 3), (500, 4), (1000, 5)),
            battlefieldRangeCurve = Curve.Linear((0, 0), (1, 7), (5, 15)),
            // No wider than the small map shows while he walks, so that he sees the edge.
            searchPlayerRadius = 140, searchPlayerColor = new(0x6CC4FF),
            // Reinforcements come at the speed of cars.
            spawnGhostCopsDelay = 1, moveSpeedGhost = 16, sendCopsActivationDelay = 0.5f,
            solidLayer = GameLayers.Vehicles | GameLayers.Player,
        },
        new SmartHelicopterManager
        {
            complexHelicopterPresenterPrefab = Presenters.FlownHelicopter,
            npcPresenterPrefab = NpcRig.Seated,
            helicopterBoxCastLayerMask = GameLayers.City,
        },
        new BrawlScoreManager
        {
            timeToAggressiveAction = 12,
            brawlActions =
            [
                new(BrawlActionTypes.PeacefulNPC, 5), new(BrawlActionTypes.ArmedNPC, 15), new(BrawlActionTypes.PoliceNPC, 20),
                new(BrawlActionTypes.CivilCar, 25), new(BrawlActionTypes.PoliceCar, 40), new(BrawlActionTypes.PoliceHelicopter, 120),
            ],
            brawlTitleMessages =
            [
                new("Brawl/Title1", 20), new("Brawl/Title2", 80), new("Brawl/Title3", 200), new("Brawl/Title4", 450),
                new("Brawl/Title5", 900), new("Brawl/Title6", 1600),
            ],
        });
}
