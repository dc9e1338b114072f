/*
 * Puts the manager with the player's values on one object and gives that object three child
 * bodies: walking, standing and lying. Each body has its own animator and its own presenter, but
 * only the walking one gets physics, navigation and collision sensors here. The stamina costs go
 * to the manager and also answer the public question of what a stat makes cheaper.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Adds the player to a scene: his health and other values, and the presenters of his body.</summary>
public static class PlayerRig
{
    /// <summary>
    /// Used both by the manager's check for ground and by the footing of the walking body, so the
    /// two agree on what can be stood on. Walls are a narrower choice: the city alone.
    /// </summary>
    private static readonly LayerMask ground = GameLayers.City | GameLayers.Props | GameLayers.Vehicles;

    /// <summary>
    /// A new list on each read, so the manager's list is never the one that `CostLoweredBy`
    /// searches. That method takes the first entry with the stat, so name a stat in one entry only.
    /// For example, `StatTypes.EyeLaserStamina` gives 0.6, and a stat that no entry names gives 1.
    /// </summary>
    private static List<StaminaCost> Efforts =>
    [
        new() { ActionType = StaminaActionType.Sprint, Cost = 0.25f },
        new() { ActionType = StaminaActionType.Jump, Cost = 10 },
        new() { ActionType = StaminaActionType.FastSwimming, Cost = 0.25f, Stat = StatTypes.SwimmingStaminaCost },
        new() { ActionType = StaminaActionType.Kick, Cost = 20 },
        new() { ActionType = StaminaActionType.Rope, Cost = 12 },
        new() { ActionType = StaminaActionType.FlySprint, Cost = 0.3f },
        new() { ActionType = StaminaActionType.EyeLaser, Cost = 0.6f, Stat = StatTypes.EyeLaserStamina },
        new() { ActionType = StaminaActionType.Telekinesis, Cost = 0.4f },
    ];

    /// <summary>The stamina that an action costs without this stat; 1 if the stat makes nothing cheaper.</summary>
    public static float CostLoweredBy(string stat) => Efforts.Find(effort => effort.Stat == stat)?.Cost ?? 1;

    public static void Add(SceneObject o)
    {
        // Models and bones have to come from the same `PlayerBody`, because its models are built
        // with exactly these bones. Change both together.
        o.Add(new PlayerManager
        {
            defaultSpawnPlace = PlaceType.Home,
            resurrectTime = 2.2f,
            maxArmor = 100,
            lowestGround = Town.SeaFloor / 2,
            walkerKind = CityScene.Walker,
            models = [.. PlayerBody.Hero.Models],
            animatorAvatar = PlayerBody.Hero.Bones,
            groundedLayerMask = ground,
            wallLayerMask = GameLayers.City,
            vehicleLayerMask = GameLayers.Vehicles,
            deadMessageKey = "Player/Dead",
            bustedMessageKey = "Player/Busted",
            staminaConfigs = Efforts,
            breathConfigs = [new() { ActionType = BreathActionType.Underwater, Cost = 0.06f }],
            damageReducers =
            [
                new() { Stat = StatTypes.MeleeDefence, DamageTypes = [DamageType.Blunt, DamageType.Slice] },
                new() { Stat = StatTypes.BulletsDefence, DamageTypes = [DamageType.Bullet, DamageType.Energy] },
                new() { Stat = StatTypes.ExplosionDefence },
                new() { Stat = StatTypes.ImpactDefence, DamageTypes = [DamageType.Collision] },
                new() { Stat = StatTypes.FallDefence, DamageTypes = [DamageType.Fall] },
            ],
        });
        o.Add("Walking", AddComplex);
        o.Add("Standing", body =>
        {
            AddAnimation(body);
            body.Add(new SimplePlayerPresenter());
        });
        // This body alone gets its controller here, through the animator that `AddAnimation`
        // returns; the other two are left without one at this point. The camera target is created
        // before the presenter is added, so the presenter has it from the start.
        o.Add("Lying", body =>
        {
            AddAnimation(body).Controller = GettingUp.Controller;
            body.Add(new RagdollPlayerPresenter { cameraTarget = body.Add("Camera target").Transform });
        });
    }

    /// <summary>
    /// The order matters: the rigid body and the agent are made first because the presenter takes
    /// them as it is created, and the sensors come last because each one needs the finished
    /// presenter. The agent starts disabled, and frozen turning keeps collisions from tipping the
    /// player over.
    /// </summary>
    private static void AddComplex(SceneObject o)
    {
        o.Layer = GameLayers.Player;
        AddAnimation(o);
        o.AddFooting(ground);
        o.Add(new Footfalls());
        var presenter = new ComplexPlayerPresenter
        {
            playerRigidbody = o.Add(new Body { Mass = 80, Frozen = Axes.Turn, IsContinuous = true, FeelsBlows = true }),
            navMeshAgent = o.Add(new NavAgent { Kind = CityScene.Walker, IsEnabled = false }),
        };
        o.Add(presenter);
        // Positions are the centres of the boxes, relative to the player. The front box, centred
        // at 0.75 with a depth of 0.9, covers 0.30 to 1.20 ahead of him. The near box, centred at
        // height 0.75 and 2.3 high, goes from 1.90 down to 0.40 below his origin.
        presenter.collisionSensors =
        [
            Sensor(CollisionSensorType.Front, new(0, 1, 0.75f), new(0.7f, 1.2f, 0.9f)),
            Sensor(CollisionSensorType.Right, new(0.75f, 1, 0.35f), new(0.7f, 1.2f, 0.9f)),
            Sensor(CollisionSensorType.Left, new(-0.75f, 1, 0.35f), new(0.7f, 1.2f, 0.9f)),
            // This sensor reaches down to the roof of a vehicle on which the player stands.
            Sensor(CollisionSensorType.Near, new(0, 0.75f, 0), new(13, 2.3f, 13), isAlwaysOn: true),
            Sensor(CollisionSensorType.Main, new(0, 1, 0.9f), new(1.2f, 1.6f, 1.6f), isAlwaysOn: true),
        ];

        // Ties both sides together: the sensor knows its presenter, and the returned sensor goes
        // into the presenter's list. The box is a trigger, so it notices things without pushing
        // them.
        PlayerCollisionSensor Sensor(CollisionSensorType type, Vector3 at, Vector3 size, bool isAlwaysOn = false)
        {
            var sensor = new PlayerCollisionSensor { playerPresenter = presenter, sensorType = type, alwaysOn = isAlwaysOn };
            o.Add($"Sensor {type}", space =>
            {
                // Sensors that can be switched off also notice walls. The others notice only people and vehicles.
                space.Layer = isAlwaysOn ? GameLayers.Zones : GameLayers.Player;
                space.At(at).Add(new BoxCollider { Size = size, IsTrigger = true });
                space.Add(sensor);
            });
            return sensor;
        }
    }

    private static Animator AddAnimation(SceneObject o)
    {
        var animator = o.Add(new Animator());
        o.Add(new IKReceiver());
        return animator;
    }
}
