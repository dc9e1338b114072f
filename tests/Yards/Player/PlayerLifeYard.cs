/*
 * Checks the player's health, armour, stamina, breath, death and return by calling PlayerManager
 * directly and reading its values back. Build puts him on a floor with a box of water far off to
 * the side, and adds a Tally that stands in for the tracking service and counts his deaths. Most
 * tests go through Hit, which fills in the ids that make a hit count. Where something takes time,
 * such as coming back to life, the test runs the scene until it has happened.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>What hits, healing, armour and death do to the player. All services but his own do nothing.</summary>
[Yard("Player life")]
public sealed class PlayerLifeYard : Yard
{
    private const int Other = 1;
    private const float Sea = 200;

    private PlayerManager player = null!;
    private Tally tally = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        var water = new WaterManager { walkOffset = 0.5f, swimOffset = 1.2f, underwaterOffset = 1.8f, getOutOffset = 1, findWaterOnStart = false };
        scene.AddBeans("World", new PoolManager(), new UniversalDialer(), new SkinnedMeshCombiner(), new WardrobeCatalogue(), water);
        // The box is 100 wide and 10 high around (200, -5, 0), so its surface lies at height 0 and
        // it ends at x = 150, well clear of the player at the origin. It is handed to the manager
        // here because findWaterOnStart is off.
        scene.Add("Sea", o => water.AddBounds(o.Add(new SimpleWaterBounds { Size = new(100, 10, 100), Center = new(Sea, -5, 0) })));
        tally = scene.AddBeans("Tally", new Tally()).Need<Tally>();
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
    }

    /// <summary>
    /// Armour takes at most 30 of 100 damage, and each point of it stops 3. With 100 armour, 30 is
    /// stopped for 10 points, which leaves 30 health and 90 armour. With only 5 points, 15 is
    /// stopped and 85 goes through, which leaves 15 health. Water and collisions pass armour by and
    /// do not wear it down.
    /// </summary>
    [Theory]
    [InlineData(DamageType.Simple, 100, 100, 30, 90)]
    [InlineData(DamageType.Simple, 5, 100, 15, 0)]
    [InlineData(DamageType.Simple, 0, 40, 60, 0)]
    [InlineData(DamageType.Water, 100, 40, 60, 100)]
    [InlineData(DamageType.Collision, 100, 40, 60, 100)]
    public void Armour_takes_its_share_of_a_hit(DamageType type, float armour, float damage, float health, float armourLeft)
    {
        player.AddArmor(armour);
        Hit(damage, type);
        Assert.Equal((health, armourLeft), (player.GetPlayerHP(), player.GetPlayerArmor()));
    }

    [Fact]
    public void Only_what_others_do_to_the_player_hurts()
    {
        // The first hit names the player as his own opponent, the second belongs to another owner
        // id; neither may cost health.
        player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = player.GetPlayerID(), Damage = 10 });
        player.Hit(new() { OwnerId = player.GetPlayerID() + 7, OtherId = Other, Damage = 10 });
        Assert.Equal(100, player.GetPlayerHP());
    }

    [Fact]
    public void A_fatal_hit_kills_once_and_the_player_comes_back_whole()
    {
        Hit(1000);
        Assert.False(player.IsAlive());
        Hit(1000);
        Assert.Equal(1, tally.Deaths);
        RunUntil(player.IsAlive, within: 6);
        Assert.Equal((100f, 150f, 100f), (player.GetPlayerHP(), player.GetPlayerStamina(), player.GetPlayerBreath()));
    }

    [Fact]
    public void A_hit_that_he_has_left_behind_does_not_whirl_his_body_away()
    {
        // The hit lies 300 units away, as if he had moved on since. The fastest limb must still
        // get a push of at least 1, but no more than 25, however far off the hit was.
        player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = Other, Damage = 1, HitPos = new(-300, 1, 0), HitDir = Vector3.UnitZ });
        var limbs = player.ChangePlayerPresenter<RagdollPlayerPresenter>().GetModelHelper()!.Rigidbodies;
        Run(Clock.Step);
        Assert.InRange(limbs.Max(static limb => limb.Velocity.Length()), 1, 25);
    }

    [Fact]
    public void Whoever_cannot_be_hurt_survives_all_but_his_armour_does_not()
    {
        player.AddArmor(50);
        player.FreezeHp(true);
        // The full hit still wears the 50 armour down to nothing although no health is lost, and a
        // direct call to die is refused as well.
        Hit(1000);
        player.CallDie();
        Assert.Equal((true, 100f, 0f), (player.IsAlive(), player.GetPlayerHP(), player.GetPlayerArmor()));
    }

    [Fact]
    public void Health_that_was_frozen_in_death_is_full_again_in_life()
    {
        Hit(1000);
        // Frozen only after death, at no health: coming back must still fill it to 100 and must
        // not count a second death.
        player.FreezeHp(true);
        RunUntil(player.IsAlive, within: 6);
        Run(0.1f);
        Assert.Equal((true, 100f, 1), (player.IsAlive(), player.GetPlayerHP(), tally.Deaths));
    }

    [Fact]
    public void Who_has_run_himself_out_of_breath_needs_a_fifth_of_it_back()
    {
        List<bool> exhausted = [];
        player.AddListener<PlayerStaminaChangeEvent>(change => exhausted.Add(change.StaminaParametrs.IsExhausted), EventContextType.Global);
        // Full stamina is 150, so a fifth is 30. The steps leave 0.1, 20.1, 29.1, 31.1 and 11.1:
        // he stays exhausted until he passes 30, and falling below it again does not exhaust him
        // anew.
        foreach (var change in (float[])[-149.9f, 20, 9, 2, -20]) player.AddStamina(change);
        Assert.Equal([true, true, true, false, false], exhausted);
    }

    [Fact]
    public void Whoever_has_no_breath_left_drowns_until_he_is_out_of_the_water()
    {
        // Five below the surface he does not drown while he has breath. The loop spends it one
        // action at a time, and no frame runs in between, so IsDrowning has to follow breath and
        // position at once.
        player.GetPlayerTransform().Position = new(Sea, -5, 0);
        Assert.False(player.IsDrowning);
        while (player.IsEnoughBreathForAction(BreathActionType.Underwater)) player.ConfirmBreathAction(BreathActionType.Underwater);
        Assert.True(player.IsDrowning);
        player.GetPlayerTransform().Position = default;
        Assert.False(player.IsDrowning);
    }

    private void Hit(float damage, DamageType type = DamageType.Simple) =>
        player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = Other, Damage = damage, DamageType = type });

    private sealed class Tally : Behaviour, IGameplayTrackingManager
    {
        public int Deaths { get; private set; }

        public void PostResolved() { }
        public void ActiveActor(IPlayerActor? actor) { }
        public void PlayerPosition(Vector3 position) { }
        public void TrackEvent(TrackingId id, int eventCount) => Deaths += id == TrackingId.PlayerDied ? eventCount : 0;
    }
}
