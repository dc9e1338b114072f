/*
 * Builds the objects that carry the presenters of people: one template each for those who act, who
 * are calm, who have fallen and who sit in vehicles. Each gets a layer, an Animator, a presenter
 * and, through Source, a trigger capsule on a layer of its own. Only the acting person also has a
 * rigid body, footing and three sensors for walls. Manager hands three of the templates to a new
 * NPCManager, together with the controllers of NpcOnFoot.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The presenters of characters: their bodies with colliders and sensors.</summary>
internal static class NpcRig
{
    /// <summary>
    /// What people can stand on. The footing and both ground masks of the manager share it, so they
    /// agree on what is ground.
    /// </summary>
    private static readonly LayerMask ground = GameLayers.City | GameLayers.Props | GameLayers.Vehicles;

    public static readonly Template Smart = new("Acting person", o =>
    {
        o.Layer = GameLayers.People;
        o.Add(new Animator());
        o.AddFooting(ground);
        var presenter = new SmartNPCPresenter
        {
            // The presenter itself receives the collisions of all its parts.
            UseCollisionRouters = false,
            npcRigidbody = o.Add(new Body { Mass = 80, Frozen = Axes.Turn, MaxDepenetrationSpeed = 3 }),
            Source = Source(o),
        };
        // The sensors below keep a reference to the presenter, so it has to exist before they are
        // made.
        o.Add(presenter);
        // The boxes reach from 0.45 to 1.65 above the feet. The front one covers 0.35 to 1.15
        // ahead and 0.3 to either side; the others begin 0.4 to the side, so the three do not
        // overlap.
        presenter.collisionSensors =
        [
            Sensor(CollisionSensorType.Front, new(0, 1.05f, 0.75f), new(0.6f, 1.2f, 0.8f)),
            Sensor(CollisionSensorType.Right, new(0.7f, 1.05f, 0.4f), new(0.6f, 1.2f, 0.9f)),
            Sensor(CollisionSensorType.Left, new(-0.7f, 1.05f, 0.4f), new(0.6f, 1.2f, 0.9f)),
        ];

        SmartNPCCollisionSensor Sensor(CollisionSensorType type, Vector3 at, Vector3 size)
        {
            var sensor = new SmartNPCCollisionSensor { presenterReciever = presenter, sensorType = type, walls = GameLayers.City };
            o.Add($"Sensor {type}", space =>
            {
                // The space starts inactive, so its trigger finds nothing until it is switched on.
                space.IsActive = false;
                space.At(at).Add(new BoxCollider { Size = size, IsTrigger = true, SkipsTriggers = true });
                space.Add(sensor);
            });
            return sensor;
        }
    });

    /// <summary>People who wait, and passers-by.</summary>
    public static readonly Template Dummy = new("Calm person", o =>
    {
        o.Layer = GameLayers.People;
        o.Add(new Animator());
        o.Add(new DummyNPCPresenter { Source = Source(o), sensorForward = o.Add("Ahead").At(0, 1, 0.9f).Transform });
    });

    public static readonly Template Limp = new("Fallen person", o =>
    {
        o.Layer = GameLayers.Ragdolls;
        // The controller is fixed here, while the animators of the other three templates start
        // without one.
        o.Add(new Animator { Controller = GettingUp.Controller });
        o.Add(new RagdollNPCPresenter { Source = Source(o) });
    });

    /// <summary>People in vehicles.</summary>
    public static readonly Template Seated = new("Seated person", o =>
    {
        o.Layer = GameLayers.People;
        o.Add(new Animator());
        o.Add(new TransportNPCPresenter { Source = Source(o), UseCollisionRouters = false });
    });

    /// <summary>
    /// Each read makes a new manager with new materials, so read it once and keep the result.
    /// </summary>
    public static NPCManager Manager => new()
    {
        dummyPresenterPrefab = Dummy,
        smartPresenterPrefab = Smart,
        ragdollNPCPresenter = Limp,
        defaultSmartAnimatorController = NpcOnFoot.Controller,
        behaviours = NpcBehaviours.All,
        waitingAnimators = NpcOnFoot.Waiting,
        hitVisualEffects = [new(HitableType.Blood, "Hit/Blood"), new(HitableType.Mechanism, VisualEffectType.HitSparks)],
        highFrictionMaterial = new() { Friction = 1, FrictionMix = Mix.Maximum },
        zeroFrictionMaterial = new() { Friction = 0, FrictionMix = Mix.Minimum },
        groundLayerMask = ground,
        ragdollWakeUpGroundLayerMask = ground,
        walkerKind = CityScene.Walker,
    };

    /// <summary>The collider by which blades, flames and the player's car find people.</summary>
    private static NPCSource Source(SceneObject o)
    {
        var source = o.Add("Source");
        source.Layer = GameLayers.Sources;
        // The centre lies at half the height, so the capsule stands on the ground. As a trigger it
        // is found without pushing anything.
        source.Add(new CapsuleCollider { Radius = 0.3f, Height = 1.7f, Center = new(0, 0.85f, 0), IsTrigger = true });
        return source.Add(new NPCSource());
    }
}
