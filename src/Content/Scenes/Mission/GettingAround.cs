/*
 * Puts the player's actors for vehicles on one object: one for getting in, one for getting out,
 * and one for each kind of vehicle. The mission scene passes VehicleActorRig.Add to its builder.
 * Several actors share the same presenter templates, so a change to such a template affects more
 * than one of them.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class GettingAround : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Getting around", VehicleActorRig.Add);
}

/// <summary>How the player gets into vehicles, drives them, and gets out.</summary>
public static class VehicleActorRig
{
    /// <summary>
    /// What blocks the player around vehicles. People are left out here and added only in the
    /// checks for getting in and out.
    /// </summary>
    private static readonly LayerMask solid = GameLayers.City | GameLayers.Props | GameLayers.Vehicles;

    public static void Add(SceneObject o)
    {
        // The car and helicopter templates and the seated character here are the same ones that
        // the driving actors use, so a vehicle keeps its kind of presenter from entering to
        // driving. Zero friction with the minimum mix makes every contact frictionless, whatever
        // the other surface is.
        o.Add(new GoToCarPlayerActor
        {
            complexCarPresenterPrefab = Presenters.DrivenCar,
            complexHelicopterPresenterPrefab = Presenters.FlownHelicopter,
            npcPresenterPrefab = NpcRig.Seated,
            playerPhysicMaterial = new() { Friction = 0, FrictionMix = Mix.Minimum },
            collisionLayerMask = solid,
            enterObstacleLayers = solid | GameLayers.People,
            openDoorProgressSpeed = 2,
            sitProgressSpeed = 1.6f,
        });
        o.Add(new CarPlayerActor { sourceLayers = GameLayers.Sources });
        // The wait before standing up, 0.95, is about twice the wait before a ragdoll, 0.45.
        o.Add(new GetOutFromCarPlayerActor { exitObstacleLayers = solid | GameLayers.People, timeWaitBeforeStanding = 0.95f, timeWaitBeforeRagdoll = 0.45f });
        o.Add(new TankPlayerActor { complexTankPresenterPrefab = Presenters.DrivenTank, npcPresenterPrefab = NpcRig.Seated });
        o.Add(new HelicopterPlayerActor { complexHelicopterPresenterPrefab = Presenters.FlownHelicopter });
        o.Add(new AircraftPlayerActor { complexAircraftPresenterPrefab = Presenters.FlownAircraft });
        o.Add(new ShipPlayerActor { complexShipPresenterPrefab = Presenters.SteeredShip, underWaterDPS = 1 });
        o.Add(new MechPlayerActor { complexMechPresenterPrefab = Presenters.WalkedMech });
    }
}
