namespace Ostrel.Zelkor.Content;

/// <summary>The people in the streets.</summary>
[Share(SceneNames.Mission)]
file sealed class Pedestrians : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Pedestrians",
        new PedestrianManager
        {
            groundLayerMask = GameLayers.City | GameLayers.Props,
            // Their ways keep clear of walls.
            obstacleLayerMask = GameLayers.Props | GameLayers.Vehicles | GameLayers.Player | GameLayers.Ragdolls | GameLayers.PeopleBarriers,
            checkSpawnLayer = GameLayers.Props | GameLayers.Vehicles | GameLayers.People | GameLayers.Player,
            sightLayer = GameLayers.City,
            // A street that takes a minute to fill would look deserted to whoever drives through.
            roundPause = 0.1f,
            minDistanceBetweenNPCSpawn = 6,
            checkSpawnCollisionRadius = 0.6f,
            farEnough = 90,
            dummyNPCPresenterPrefab = NpcRig.Dummy,
            pedestrianAnimator = Passersby.Controller,
        });
}
