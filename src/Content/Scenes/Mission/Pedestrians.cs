namespace Ostrel.Zelkor.Content;

/// <summary>The people in the streets.</summary>
[Share(SceneNames.Mission)]
file sealed class Pedestrians : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Pedestrians",
        new PedestrianManager
        {
            groundLayerMask = GameLayers.City | GameLayers.Props,
            // During the first quest nobody hits back, because a beginner's fists hit bystanders, too, and he already has two opponents.
            arePeaceful = scene.Name == SceneNames.TutorialMission,
            // The ways of pedestrians keep clear of walls, so the city itself is not among these.
            obstacleLayerMask = GameLayers.Props | GameLayers.Vehicles | GameLayers.Ragdolls | GameLayers.PeopleBarriers,
            checkSpawnLayer = GameLayers.Props | GameLayers.Vehicles | GameLayers.People | GameLayers.Player,
            checkGuardLayer = GameLayers.City | GameLayers.Vehicles | GameLayers.People | GameLayers.Player,
            sightLayer = GameLayers.City,
            redLightLayer = GameLayers.PeopleBarriers,
            peopleLayer = GameLayers.People | GameLayers.Player,
            hurriedSet = "Frightened",
            sleepingSet = "Sleeper", siesta = new(14, 16),
            // People appear near the player. Spread over a wider circle, the same number would leave every street empty.
            spawnNPCRange = new(8, 36),
            foresight = 2.5f,
            arrivalTime = 1,
            shareOfGuards = 0.4f,
            lookAhead = 11,
            // The streets fill quickly, so that they do not look deserted to a player who drives through.
            stepsPerFrame = 3,
            roundPause = 0.15f,
            minDistanceBetweenNPCSpawn = 4,
            checkSpawnCollisionRadius = 0.6f,
            farEnough = 65,
            dummyNPCPresenterPrefab = NpcRig.Dummy,
            pedestrianAnimator = Passersby.Controller,
        });
}
