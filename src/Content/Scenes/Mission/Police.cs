namespace Ostrel.Zelkor.Content;

/// <summary>The law, and the score of whoever breaks it without a pause.</summary>
[Share(SceneNames.Mission)]
file sealed class Police : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Police",
        new PoliceManager
        {
            criminalCurve = Curve.Linear((0, 0), (8, 1), (100, 2), (250, 3), (500, 4), (1000, 5)),
            searchPlayerColor = new(0x6CC4FF),
            // Behind a wall only those next to him notice him.
            nearCopsRadius = 20, searchPlayerRadius = 60, searchDriverRadius = 120, soonForgottenBeyond = 100,
            // Reinforcements come from the next streets beyond the living ones, at the speed of cars.
            spawnGhostCopsDelay = 1, moveSpeedGhost = 16, ghostCallRadius = 220, ghostEagerness = 2,
            // Officers who are about come at once, and don't overlook whom they are told to look for.
            sendCopsActivationDelay = 0.5f, sightOfDriver = 75, recogniseRadius = 12, recogniseCarRadius = 30, roadblockChance = 0.2f,
            solidLayer = GameLayers.Vehicles | GameLayers.Player,
            wallLayer = GameLayers.City,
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
                new("Brawl/Title1", 20), new("Brawl/Title2", 80), new("Brawl/Title3", 200), new("Brawl/Title4", 450), new("Brawl/Title5", 900), new("Brawl/Title6", 1600),
            ],
        });
}
