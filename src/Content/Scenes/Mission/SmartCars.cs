/*
 * Adds path finding on the roads and the manager of cars that drive by behaviour graphs. Both get
 * the same CityScene.Car, so that paths are planned for the car that drives them. The people layer
 * is in both masks, people and solid.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Cars that drive after somebody, or away from him.</summary>
[Share(SceneNames.Mission)]
file sealed class SmartCars : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Smart cars",
        new PathfindManager { car = CityScene.Car, roads = NavArea.Default },
        new SmartCarManager { complexCarPresenterPrefab = Presenters.DrivenCar, npcPresenterPrefab = NpcRig.Seated,
            carBehaviours = CarGraphs.All, car = CityScene.Car, people = GameLayers.People | GameLayers.Ragdolls | GameLayers.Player, vehicles = GameLayers.Vehicles,
            solid = GameLayers.City | GameLayers.Props | GameLayers.Vehicles | GameLayers.People });
}
