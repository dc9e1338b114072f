/*
 * Builds the database of abilities from the sheet "Abilities". For each row, Ability takes the
 * texts and switches from the sheet, while Way supplies the controller, the allowed actors and the
 * settings, and ModelOf the model for the shop. Sold then completes the record from the same row.
 * The id of the row ties these together, so a new ability needs a row, a case in Way and a case in
 * ModelOf.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The player's abilities and their settings.</summary>
internal static class AbilityRecords
{
    /// <summary>
    /// The jetpack, flying, the rope and the drone all build on this list, so a change here reaches
    /// all four. The rope and the drone copy it into longer lists. Climbing walls has a list of its
    /// own, without FlyPlayerActor.
    /// </summary>
    private static readonly ClassTypeReference[] whereOneTakesOff =
        [typeof(DefaultPlayerActor), typeof(FreeFallPlayerActor), typeof(SwimmingPlayerActor), typeof(FlyPlayerActor)];

    /// <summary>
    /// Shared by the kick, telekinesis and the eye laser. An actor added here would allow all
    /// three.
    /// </summary>
    private static readonly ClassTypeReference[] onFoot = [typeof(DefaultPlayerActor)];

    /// <summary>
    /// Each access reads the sheet again and makes new records, so a caller that wants to keep the
    /// same objects must hold on to the result.
    /// </summary>
    public static AbilityDatabase All => new() { entities = [.. Sheet.Read("Abilities").Select(Ability)] };

    /// <summary>
    /// Kept in a field so that each database gets the same template. The child "Line" is made while
    /// the controller is being initialised, so the controller already has its line when it is added
    /// to the object.
    /// </summary>
    private static readonly Template rope = new("Rope", o => o.Add(new RopeVisualController
    {
        lineRenderer = o.Add("Line").Add(new LineView { IsLocal = true, StartWidth = 0.028f, EndWidth = 0.028f,
            StartColour = new(0.16f, 0.13f, 0.12f, 1), EndColour = new(0.16f, 0.13f, 0.12f, 1) }),
    }));

    /// <summary>
    /// Turns one row into a record. The switches count as on only if the cell is exactly "yes"; any
    /// other text, such as "Yes", means off. The cell "icon" serves both the shop and the button.
    /// </summary>
    private static AbilityInfo Ability(SheetRow row)
    {
        // Runs before ModelOf, so an id that neither switch knows stops here, with the message
        // from Way. The parameters are null for the jetpack and for flying, which have no
        // settings.
        var (controller, actors, parameters) = Way(row["id"]);
        return new AbilityInfo
        {
            abilityName = row["id"],
            icon = Icons.Find(row["icon"]),
            shopModel = ShownModel.Afloat(ModelOf(row["id"])),
            abilityButtonSprite = Icons.Find(row["icon"]),
            isActiveAbility = row["key"] == "yes",
            needsGear = row["gear"] == "yes",
            controllerType = controller,
            affectedActors = actors,
            abilityParametrs = parameters,
        }.Sold(row, ShopCategory.Abilities);
    }

    /// <summary>
    /// Covers the same nine names as Way. A name missing here stops the building of the whole
    /// database with an exception, rather than leaving an ability without a model in the shop.
    /// </summary>
    private static Model ModelOf(string ability) => ability switch
    {
        AbilityNames.JetpackAbility => Powers.Licence,
        AbilityNames.KickAbility => Powers.Boot,
        AbilityNames.RopeAbility => Powers.Grapnel,
        AbilityNames.ImpactLanding => Powers.Crater,
        AbilityNames.DroneAbility => Gear.Drone,
        AbilityNames.WallClimbAbility => Powers.Gecko,
        AbilityNames.Telekinesis => Powers.Lifted,
        AbilityNames.EyeLaserAbility => Powers.Stare,
        AbilityNames.FlyAbility => Powers.Wings,
        _ => throw new AuthoringException($"Nothing shows \"{ability}\""),
    };

    /// <summary>How an ability works: what controls it, during which ways of moving it can be used, and its settings.</summary>
    private static (ClassTypeReference Controller, ClassTypeReference[] Actors, BaseAbilityParametrs? Parameters) Way(string ability) => ability switch
    {
        AbilityNames.JetpackAbility => (typeof(JetpackAbilityController), whereOneTakesOff, null),
        AbilityNames.FlyAbility => (typeof(FlyAbilityController), whereOneTakesOff, null),
        AbilityNames.RopeAbility =>
            (typeof(RopeAbilityController), [.. whereOneTakesOff, typeof(RopeFlyActor), typeof(WallClimbPlayerActor)], new RopeAbilityParametrs
        {
            MaxRopeDistance = 120,
            FlyAcceleration = 30,
            MaxSpeed = 1600,
            RopeParameters = [new(EntityType.NPC, 0.1f, 1.5f), new(EntityType.Vehicle, 0.35f, 1.2f),
                new(EntityType.PDO, 0.1f, 1.4f), new(EntityType.Boss, 0.6f, 0.2f)],
            RopeVisualControllerPrefab = rope,
            RopeShootSound = "Rope/Shot",
        }),
        AbilityNames.WallClimbAbility => (typeof(WallClimbAbilityController), [typeof(DefaultPlayerActor), typeof(FreeFallPlayerActor),
            typeof(SwimmingPlayerActor), typeof(RopeFlyActor), typeof(WallClimbPlayerActor)], new WallClimbAbilityParameters
        {
            LayerMask = GameLayers.City,
            StartClimbDistance = 1,
            ClimbDistance = 0.42f,
            ClimbDistanceForRunning = 0.5f,
            HorizontalSpeed = 3,
            VerticalSpeed = 3.4f,
            VerticalSprintSpeed = 9,
            RotateSpeed = 360,
            BreakClimbOnJumpTime = 0.6f,
            HorizontalSpeedCurve = Curve.Linear((0, 0.5f), (0.25f, 1)),
            VerticalSpeedCurve = Curve.Linear((0, 0.5f), (0.3f, 1)),
        }),
        AbilityNames.KickAbility => (typeof(KickAbilityController), onFoot, new KickAbilityParametrs
        {
            LayerMaskForKick = GameLayers.People | GameLayers.Ragdolls | GameLayers.Vehicles | GameLayers.WithoutWheels | GameLayers.Props,
            // The speed that a kick gives to things, by their mass. People and bins fly, cars slide, and a tank hardly moves.
            KickParametrs =
            [
                new() { TargetType = EntityType.NPC, Damage = 30, forceByMass = Speeds((1, 13), (100, 13)) },
                new() { TargetType = EntityType.Vehicle, Damage = 120, forceByMass = Speeds((100, 20), (1500, 17), (4000, 12), (20000, 5)) },
                new() { TargetType = EntityType.PDO, Damage = 60, forceByMass = Speeds((1, 18), (60, 16), (300, 9), (2000, 3)) },
                new() { TargetType = EntityType.Boss, Damage = 80, forceByMass = Speeds((1, 6), (300, 5)) },
            ],
        }),
        AbilityNames.Telekinesis => (typeof(TelekinesisController), onFoot, new TelekinesisAbilityParametrs()),
        AbilityNames.EyeLaserAbility =>
            (typeof(EyeLaserAbilityController), onFoot, new EyeLaserAbilityParametrs { weaponName = "Weapon/LaserVision/EyeLaser" }),
        AbilityNames.DroneAbility => (typeof(DroneAbilityController),
            [.. whereOneTakesOff, typeof(ParachutePlayerActor), typeof(SkateBoardPlayerActor), typeof(RopeFlyActor),
                typeof(WallClimbPlayerActor), typeof(ImpactLandingPlayerActor)],
            new DroneAbilityParametrs
            {
                WeaponName = "Weapon/SMG/Edon",
                DronePresenter = DroneRig.Drone,
                // The drone's places beside the player. None of them hides the crosshair.
                FollowOffsets = [new(-0.9f, 2.2f, 0.6f), new(-1.5f, 1.9f, 0.2f), new(2.2f, 2.5f, 0.8f), new(-0.3f, 2.8f, 1), new(-1.9f, 2.6f, 1.2f)],
                MoveSpeed = 26,
                RotateSpeed = 9,
                ChangePositionPeriod = 4,
                FlipPeriod = 11,
                AppearanceDelay = 0.8f,
                ShootAnimationLength = DroneRig.ShotSeconds,
                ShootStateTime = 1.5f,
            }),
        AbilityNames.ImpactLanding => (typeof(ImpactLandingAbilityController), [typeof(FreeFallPlayerActor)], new ImpactLandingAbilityParameters()),
        _ => throw new AuthoringException($"Nobody knows how \"{ability}\" is done"),
    };

    /// <summary>Converts the wanted speeds for each mass to impulses.</summary>
    private static Curve Speeds(params ReadOnlySpan<(float Mass, float Speed)> speeds)
    {
        // One entry for each pair, in the order given. The callers list the masses from light to
        // heavy.
        var impulses = new (float, float)[speeds.Length];
        // Impulse is mass times speed. For vehicles, (1500, 17) becomes 25500 and (20000, 5)
        // becomes 100000, so the heavy one gets the larger impulse and still moves more slowly.
        for (var i = 0; i < speeds.Length; i++) impulses[i] = (speeds[i].Mass, speeds[i].Mass * speeds[i].Speed);
        // The line runs between impulses, not speeds. For props, 60 kg has 960 and 300 kg has
        // 2700, so 180 kg gets 1830, a speed of about 10.2 and not the 12.5 halfway between 16 and
        // 9. For people, both ends have speed 13, so each mass between them gets 13 too.
        return Curve.Linear(impulses);
    }
}
