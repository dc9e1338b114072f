namespace Ostrel.Zelkor.Content;

/// <summary>The people in the streets.</summary>
[Share(SceneNames.Mission)]
file sealed class Pedestrians : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Pedestrians",
        new PedestrianManager
        {
            groundLayerMask = GameLayers.City | GameLayers.Props,
            // During the first quest nobody hits back, because beginners hit bystanders by mistake.
            arePeaceful = scene.Name == SceneNames.TutorialMission,
            // Buildings are not among these layers, because pedestrians' paths never lead through them.
            obstacleLayerMask = GameLayers.Props | GameLayers.Vehicles | GameLayers.Ragdolls | GameLayers.PeopleBarriers,
            checkSpawnLayer = GameLayers.Props | GameLayers.Vehicles | GameLayers.People | GameLayers.Player,
            checkGuardLayer = GameLayers.City | GameLayers.Vehicles | GameLayers.People | GameLayers.Player,
            sightLayer = GameLayers.City,
            redLightLayer = GameLayers.PeopleBarriers,
            peopleLayer = GameLayers.People | GameLayers.Player,
            sleepingSet = "Sleeper", siesta = new(14, 16),
            // People appear near the player. In a wider circle the same number of people would look like empty streets.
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
