namespace Ostrel.Zelkor.Content;

/// <summary>What the player can do beyond what people can.</summary>
internal static class AbilityRecords
{
    private static readonly ClassTypeReference[] whereOneTakesOff =
        [typeof(DefaultPlayerActor), typeof(FreeFallPlayerActor), typeof(SwimmingPlayerActor), typeof(FlyPlayerActor)];

    public static AbilityDatabase All => new() { entities = [.. Sheet.Read("Abilities").Select(Ability)] };

    private static readonly Template rope = new("Rope", o => o.Add(new RopeVisualController
    {
        lineRenderer = o.Add("Line").Add(new LineView { IsLocal = true, StartWidth = 0.028f, EndWidth = 0.028f, StartColour = new(0.16f, 0.13f, 0.12f, 1), EndColour = new(0.16f, 0.13f, 0.12f, 1) }),
    }));

    private static AbilityInfo Ability(SheetRow row)
    {
        var (controller, actors, parameters) = Way(row["id"]);
        return new AbilityInfo
        {
            abilityName = row["id"],
            icon = Icons.Find(row["icon"]),
            abilityButtonSprite = Icons.Find(row["icon"]),
            isActiveAbility = row["key"] == "yes",
            controllerType = controller,
            affectedActors = actors,
            abilityParametrs = parameters,
        }.Sold(row, ShopCategory.Abilities);
    }

    private static (ClassTypeReference Controller, ClassTypeReference[] Actors, BaseAbilityParametrs? Parameters) Way(string ability) => ability switch
    {
        AbilityNames.JetpackAbility => (typeof(JetpackAbilityController), whereOneTakesOff, null),
        AbilityNames.FlyAbility => (typeof(FlyAbilityController), whereOneTakesOff, null),
        AbilityNames.RopeAbility => (typeof(RopeAbilityController), [.. whereOneTakesOff, typeof(RopeFlyActor), typeof(WallClimbPlayerActor)], new RopeAbilityParametrs
        {
            MaxRopeDistance = 120,
            FlyAcceleration = 30,
            MaxSpeed = 1600,
            RopeParameters = [new(EntityType.NPC, 0.1f, 0.5f), new(EntityType.Vehicle, 0.35f, 0.4f), new(EntityType.PDO, 0.1f, 0.6f), new(EntityType.Boss, 0.6f, 0.2f)],
            RopeVisualControllerPrefab = rope,
            RopeShootSound = "Attack/Aerostat/ShootRope",
        }),
        AbilityNames.WallClimbAbility => (typeof(WallClimbAbilityController), [typeof(DefaultPlayerActor), typeof(FreeFallPlayerActor), typeof(SwimmingPlayerActor), typeof(RopeFlyActor), typeof(WallClimbPlayerActor)], new WallClimbAbilityParameters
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
        AbilityNames.ImpactLanding => (typeof(ImpactLandingAbilityController), [typeof(FreeFallPlayerActor)], new ImpactLandingAbilityParameters()),
        _ => throw new AuthoringException($"Nobody knows how \"{ability}\" is done"),
    };
}
