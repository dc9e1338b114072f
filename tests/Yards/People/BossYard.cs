using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>The player and the Assessor on a wide floor.</summary>
[Yard("Boss")]
public class BossYard : DuelYard
{
    private readonly List<int> killed = [];
    /// <summary>
    /// What the boss last told the health bar. Left is reckoned from it, so it reads 0 until a boss
    /// has been called.
    /// </summary>
    private (bool Shown, float Value, float Most) bar;
    private static readonly int fists = Animator.Hash("SpecialMoveState");
    private int boss = -1;
    /// <summary>
    /// Seconds for which the fists have been up. Steer adds 0.1 at each call, so it is right only
    /// if PlayFor is called with 0.1 seconds.
    /// </summary>
    private float raised;

    private readonly Referee referee = new();

    private BossManager Bosses { get; set; } = null!;

    /// <summary>
    /// Reading this also sets Bosses, so each read may change which manager the tests talk to. The
    /// Build of CrowdYard reads it once.
    /// </summary>
    protected override IEnumerable<Behaviour> Managers => [.. base.Managers, new ExplosionManager { explosionParametrs = Explosions.All, explosionLayerMask = GameLayers.People | GameLayers.Player, ignoredLayer = GameLayers.Sheltered }, Bosses = BossRig.Manager, referee];

    protected override void Build(Scene scene)
    {
        StandIn.Of<ICommonGameUIController>(("SetBossHealthSlider", given =>
        {
            bar = ((bool)given[0]!, (float)given[1]!, (float)given[2]!);
            return null;
        }));
        var receiver = StandIn.Of<IQuestAction>(("BossKilledAction", given =>
        {
            killed.Add((int)given[0]!);
            return null;
        }));
        StandIn.Of<IQuestManager>(("GetActionReceiver", _ => receiver));
        base.Build(scene);
        // The floor to walk on reaches 90 each way from the middle. The farthest call in the
        // fights puts the boss at a depth of 60, well within it.
        World.Part<NavigationPart>().Use(NavMesh.Build(new NavPlan { Surfaces = { new([new(-90, 0, -90), new(90, 0, -90), new(90, 0, 90), new(-90, 0, 90)], NavArea.Default) } }, CityScene.Walker));
    }

    [Theory]
    [InlineData(DamageType.Bullet, 10, 3195)]
    [InlineData(DamageType.Blunt, 10, 3190)]
    [InlineData(DamageType.Collision, 10, 3190)]
    [InlineData(DamageType.Blunt, 3200, 0)]
    public void Takes_what_it_does_not_shrug_off(DamageType type, float damage, float left)
    {
        Call(20);
        Assert.Equal((true, 3200f, 3200f), bar);
        // A blow by the boss itself must take nothing. Only the second one counts: a bullet of 10
        // takes 5 and leaves 3195, while a blunt 10 takes all 10 and leaves 3190.
        Strike(damage, type, by: boss);
        Strike(damage, type);
        Assert.Equal((true, left, 3200f), bar);
        Assert.Equal(left > 0, Bosses.IsHitTargetLivelyAndNotDead(boss, default, default));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_beats_it_has_won_a_fight(bool isPlayer)
    {
        Call(20);
        // Either blow alone exceeds the 3200 it has, yet the second one must not count as another
        // win.
        for (var i = 0; i < 2; i++) Strike(5000, DamageType.Fire, isPlayer ? Player.GetPlayerID() : -1);
        Assert.Equal(isPlayer ? 1 : 0, referee.Won);
    }

    [Fact]
    public void Dies_once_lies_for_a_while_and_takes_its_bar_along()
    {
        Call(20);
        Run(1);
        Strike(5000, DamageType.Fire);
        Strike(5000, DamageType.Fire);
        Assert.Equal([boss], killed);
        Dictionary<int, IBaseNPCPresenter> living = [];
        Bosses.GetPresenters(living);
        Assert.Empty(living);
        // The body is still there after 4.8 seconds and gone after 5.2, so it has to be removed
        // between the two.
        Run(4.8f);
        Assert.NotNull(Bosses.GetTargetTransform(boss));
        Run(0.4f);
        Assert.Null(Bosses.GetTargetTransform(boss));
        Assert.False(bar.Shown);
    }

    /// <summary>Otherwise it would fire at once, from anywhere.</summary>
    [Fact]
    public void Nothing_holds_it_up_when_it_has_just_come()
    {
        // The clock already stands at two seconds when the boss comes, so a wait counted from the
        // start of the world instead of from its coming would show here.
        Run(2);
        Call(24);
        Assert.False(Bosses.Find(boss)!.Controller.IsHeldUp);
    }

    [Fact]
    public void Comes_near_and_fires_five_shots_before_it_has_to_reckon()
    {
        Call(24);
        var health = Player.GetPlayerHP();
        RunUntil(() => Player.GetPlayerHP() < health, within: 10);
        // Health was read before the first hit, so the loss covers the whole round of shots. The
        // two seconds after it must cost nothing more.
        Run(6.5f);
        var after = Player.GetPlayerHP();
        Assert.InRange(health - after, 18, 50);
        Run(2);
        Assert.Equal(after, Player.GetPlayerHP());
        Assert.True(after > 0);
    }

    [Fact]
    public void Below_half_it_runs_at_the_player_and_whoever_stays_is_struck()
    {
        Call(24);
        // This leaves 1500 of 3200, just below the half at 1600.
        Strike(1700, DamageType.Fire);
        var health = Player.GetPlayerHP();
        RunUntil(() => Vector3.Distance(Player.GetPlayerPosition(), Bosses.GetTargetTransform(boss)!.Position) < 4.1f, within: 8);
        // The blow has to land between 1.2 and 1.8 seconds after it has come near. Until then the
        // player must have lost nothing, not even during the run.
        Run(1.2f);
        Assert.Equal(health, Player.GetPlayerHP());
        Run(0.6f);
        Assert.InRange(health - Player.GetPlayerHP(), 20, 75);
        Assert.Equal(1500, bar.Value);
    }

    internal float Health => Player.GetPlayerHP();
    internal float Left => bar.Value / 3200;

    internal void Meet(float away, Skill skill)
    {
        Run(0.4f);
        // The numbers follow the order of the default weapons in DuelYard: fists are 0, the gun is
        // 1.
        Inventory.ReplaceWeapon(skill == Skill.Brawler ? 0 : 1);
        Inventory.ToggleInfinityAmmo(true);
        Call(away);
    }

    /// <summary>Plays for a while, as well as this skill allows. All of them aim well enough.</summary>
    internal void PlayFor(float seconds, Skill skill)
    {
        if (skill != Skill.Idle) Steer(skill);
        Run(seconds);
    }

    private void Steer(Skill skill)
    {
        var way = Bosses.GetTargetTransform(boss)!.Position - Player.GetPlayerPosition();
        var (distance, isAngry, body) = ((way with { Y = 0 }).Length(), Left < 0.5f, Scene.Find<BossPresenter>()!.GetAnimator());
        // The next state counts too, so the time starts while the body still blends into the blow.
        // As soon as neither state is the fists, it falls back to zero.
        raised = body.State().Is(fists) || body.NextState().Is(fists) ? raised + 0.1f : 0;
        var isRunning = skill is not (Skill.Clumsy or Skill.Brawler or Skill.Rooted) && raised > (skill == Skill.Fair ? 0.6f : 0.3f);
        var isFar = distance > 28 && skill is not (Skill.Clumsy or Skill.Brawler or Skill.Rooted);
        // Between near and far the player stands still. A skilled one keeps 21 to 27 away while
        // the boss is calm; once it is angry, near is 0 and he no longer backs off.
        var (near, far) = (skill, isAngry) switch { (Skill.Brawler, _) => (0, 1.5f), (Skill.Rooted, _) => (0, 3.5f), (Skill.Skilled, false) => (21f, 27f), (_, false) => (10, 18), _ => (0, 18) };
        // A player who runs away looks ahead. Only a clumsy one walks straight into a rocket.
        var aside = isRunning ? 180 : isFar ? 50 : 0;
        // Zero degrees looks along Z, so a boss straight along X is at 90. Running away adds 180
        // and turns his back to it; coming from afar adds 50, so he nears it at a slant.
        var turn = Maths.DeltaAngle(Cameras.GetGameCameraTransform().Euler.Y, MathF.Atan2(way.X, way.Z) * Maths.ToDegrees + aside);
        // The farther off he looks, the faster he turns, up to the limit of 400, which is reached
        // at about 67 degrees.
        Inputs.RaiseInputEvent(InputType.Horizontal, Maths.Clamp(turn * -6, -400, 400) / Controls.FastestTurn);
        Inputs.RaiseInputEvent(InputType.VerticalMove, aside > 0 || distance > far ? 1 : distance < near ? -1 : 0);
        Inputs.RaiseInputEvent(InputType.Sprint, aside > 0 ? 1 : 0);
        // He fires only when he looks within 8 degrees of the boss and is neither fleeing nor
        // coming at a slant.
        Inputs.RaiseInputEvent(InputType.Shoot, MathF.Abs(turn) < 8 && aside == 0 ? 1 : 0);
    }

    protected override void Play()
    {
        if (boss < 0 && Time.Now > 0.3f) Call(11);
    }

    /// <summary>Somewhere off the middle of the world, which stands for nowhere.</summary>
    private void Call(float away)
    {
        Player.TeleportPlayer(new(20, 0.1f, 20), Quaternion.Identity, isForceTeleport: true);
        // It stands away units along Z from the player and is turned by 180 to face him. A later
        // call overwrites the id, and the tests then lose sight of the earlier boss.
        boss = Bosses.SpawnBoss("Boss/Transformer", new(20, 0, 20 + away), Maths.Euler(0, 180, 0));
    }

    private sealed class Referee : Behaviour, IFactReceiver
    {
        public int Won { get; private set; }

        void IFactReceiver.ReceiveEvent(HitNPCContainer fact) => Won += fact is { NPCWasDie: true, IsPlayerKill: true } ? 1 : 0;
    }

    /// <summary>
    /// The id -1 stands for nobody, so such a blow is not put down to the player.
    /// </summary>
    private void Strike(float damage, DamageType type, int by = -1) => Dialer.Dial<IExplodableManager>(boss).Explode(boss, by, default, default, damage, type, 0, default);
}
