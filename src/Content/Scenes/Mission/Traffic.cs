namespace Ostrel.Zelkor.Content;

/// <summary>The cars in the streets.</summary>
[Share(SceneNames.Mission)]
file sealed class Traffic : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Traffic",
        new TrafficManager
        {
            simpleCarPresenterPrefab = Presenters.LedCar,
            physicsCarPresenterPrefab = Presenters.LooseCar,
            npcPresenterPrefab = NpcRig.Seated,
            checkSpawnLayer = GameLayers.Vehicles | GameLayers.Player | GameLayers.People | GameLayers.Props,
            checkCollisionLayer = GameLayers.Vehicles | GameLayers.Player | GameLayers.People | GameLayers.Ragdolls | GameLayers.CarBarriers,
            barrierLayer = GameLayers.CarBarriers,
            sightLayer = GameLayers.City,
            distanceUpdateCarFakePhysics = 30,
        });
}
