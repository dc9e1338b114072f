namespace Ostrel.Zelkor.Content;

/// <summary>The people in the streets.</summary>
[Share(SceneNames.Mission)]
file sealed class Pedestrians : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Pedestrians",
        new PedestrianManager
        {
            groundLayerMask = GameLayers.City | GameLayers.Props,
            // A beginner's fists hit bystanders, too, and he has two foes already.
            arePeaceful = scene.Name == SceneNames.TutorialMission,
            // Their ways keep clear of walls.
            obstacleLayerMask = GameLayers.Props | GameLayers.Vehicles | GameLayers.Ragdolls | GameLayers.PeopleBarriers,
            checkSpawnLayer = GameLayers.Props | GameLayers.Vehicles | GameLayers.People | GameLayers.Player,
            checkGuardLayer = GameLayers.City | GameLayers.Vehicles | GameLayers.People | GameLayers.Player,
            sightLayer = GameLayers.City,
            redLightLayer = GameLayers.PeopleBarriers,
            peopleLayer = GameLayers.People | GameLayers.Player,
            hurriedSet = "Frightened",
            sleepingSet = "Sleeper", siesta = new(14, 16),
            // Everybody is near enough to be met: the same people spread over a wider circle would leave every street empty.
            spawnNPCRange = new(8, 36),
            foresight = 2.5f,
            arrivalTime = 1,
            shareOfGuards = 0.4f,
            lookAhead = 11,
            // A street that takes a minute to fill would look deserted to whoever drives through.
            stepsPerFrame = 3,
            roundPause = 0.15f,
            minDistanceBetweenNPCSpawn = 4,
            checkSpawnCollisionRadius = 0.6f,
            farEnough = 65,
            dummyNPCPresenterPrefab = NpcRig.Dummy,
            pedestrianAnimator = Passersby.Controller,
        });
}
