/*
 * Puts the player among opponents and lets tests, trials or a watcher see how the fight goes.
 * Enter sets up a ring of chosen enemies, while Serve has the generator send a wave; both keep the
 * ids in enemies, on which Left and Nearest work. Steer turns the nearest opponent into input
 * events, and FightToTheEnd leaves that to a PlainPlayer and counts the outcome. Inputs hold until
 * they are raised again, so they come before the Run or Frame that is to act on them.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>The player against one, three and eight of them.</summary>
[Yard("Arena")]
public class ArenaYard : DuelYard
{
    /// <summary>
    /// Enter adds to this list, whereas Serve empties and refills it on every pass.
    /// </summary>
    private readonly List<int> enemies = [];
    private readonly Dictionary<int, IBaseNPCPresenter> present = [];

    private NpcGeneratorManager Generator { get; set; } = null!;
    /// <summary>
    /// Reading this property creates the managers and sets Generator on the way, so it has to be
    /// read before Serve uses the generator.
    /// </summary>
    protected override IEnumerable<Behaviour> Managers =>
        [.. base.Managers, Generator = new(), new ExplosionManager { explosionParametrs = Explosions.All, explosionLayerMask = GameLayers.People | GameLayers.Player, ignoredLayer = GameLayers.Sheltered }];

    public IReadOnlyList<int> Enemies => enemies;
    public float Health => Player.GetPlayerHP();
    /// <summary>
    /// Those who are alive but run away do not count, so a fight can be over with survivors.
    /// </summary>
    public int Left => enemies.Count(Fights);

    [Theory]
    [InlineData("NPC/DefaultNPC")]
    [InlineData("Zombie/Spit")] // has nothing but what is in his mouth
    public void Enemies_come_and_strike(string type)
    {
        Enter(type, 1);
        var health = Player.GetPlayerHP();
        RunUntil(() => Player.GetPlayerHP() < health, within: 20);
    }

    /// <summary>When he runs straight at an opponent, his own back hides that one from the camera.</summary>
    [Fact]
    public void One_sees_whom_one_fights_from_the_first_moment()
    {
        Enter("NPC/DefaultNPC", 1, distance: 10);
        // The key counts as held until the 0 below, so he runs on while RunUntil waits for the
        // distance to close.
        Inputs.RaiseInputEvent(InputType.VerticalMove, 1);
        RunUntil(() => Vector3.Distance(There(), Player.GetPlayerPosition()) < 1.5f, within: 10);
        Inputs.RaiseInputEvent(InputType.VerticalMove, 0);
        Run(0.3f);
        var eye = Cameras.GetGameCameraPosition();
        // Both directions start at the camera and are flattened, so this is the angle on the
        // ground between player and opponent. Under 7 degrees the one would stand behind the
        // other.
        Assert.InRange(Maths.Angle((Player.GetPlayerPosition() - eye) with { Y = 0 }, (There() - eye) with { Y = 0 }), 7, 40);

        Vector3 There() => Ward.Of(enemies[0]).GetInstancePosition();
    }

    /// <summary>Also while he catches his breath with somebody at his heels.</summary>
    [Fact]
    public void Whoever_flees_keeps_his_view()
    {
        Enter("NPC/DefaultNPC", 1, distance: 4);
        Run(0.3f);
        // The view is taken before he turns to flee, and compared after two seconds of running and
        // a pause of 1.5.
        var view = Cameras.GetGameCameraForward() with { Y = 0 };
        Inputs.RaiseInputEvent(InputType.VerticalMove, -1);
        Run(2);
        Inputs.RaiseInputEvent(InputType.VerticalMove, 0);
        Run(1.5f);
        Assert.InRange(Maths.Angle(view, Cameras.GetGameCameraForward() with { Y = 0 }), 0, 5);
    }

    /// <summary>However near he has come.</summary>
    [Fact]
    public void Nobody_fires_twice_from_one_spot()
    {
        Enter("NPC/BlackGangster2", 1, distance: 6);
        KeepAlive();
        // So far away that the first burst passes the distance check, having none before it to be
        // compared with.
        var last = new Vector3(float.MaxValue);
        for (var burst = 0; burst < 5; burst++)
        {
            RunUntil(() => IsFiring(), within: 10);
            var here = Ward.Of(enemies[0]).GetInstancePosition();
            Assert.True(Vector3.Distance(here, last) > 0.8f, $"Burst {burst} comes from where the last one came from.");
            last = here;
            // Without waiting for the end of the burst, the next pass would find the same one
            // still going on and measure no distance.
            RunUntil(() => !IsFiring(), within: 5);
        }

        bool IsFiring() => Ward.Of(enemies[0]).BehaviourController.CurrentState?.Name == "Fire";
    }

    /// <summary>Puts them in a ring around the player, who has insulted all of them.</summary>
    internal void Enter(string type, int count, float distance = 16) => Enter([.. Enumerable.Repeat(type, count)], distance);

    internal void Enter(string[] types, float distance = 16)
    {
        // The middle of the world stands for nowhere.
        Player.TeleportPlayer(new(20, 0.1f, 20), Quaternion.Identity, isForceTeleport: true);
        foreach (var (i, type) in types.Index())
        {
            // The angle starts at +z and goes towards +x, and the heading is turned by 180 degrees
            // to face the middle. The second of four at 16 m stands at (36, 20) and looks along
            // 270 degrees, back at the player.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / types.Length);
            var id = Place(type, 20 + sin * distance, 20 + cos * distance, i * 360f / types.Length + 180);
            Ward.StatusOf(id).AttackedByID(Player.GetPlayerID());
            enemies.Add(id);
        }
    }

    /// <summary>Plays a wave of the arena until nobody is left, and tells how long that took.</summary>
    internal float Serve(int wave, Skill skill, float most)
    {
        Run(0.5f);
        Player.TeleportPlayer(new(20, 0.1f, 20), Quaternion.Identity, isForceTeleport: true);
        TakeGun();
        Wave.Reset();
        // The count includes the wave itself: wave 0 takes one call of Next after the reset, wave
        // 2 takes three.
        for (var i = 0; i <= wave; i++) Wave.Next();
        Generator.MaxNpcCount = 14;
        // Eight places on an ellipse around the player, 22 m away along x and 16 m along z.
        Generator.SetSpawnPosition([.. Enumerable.Range(0, 8).Select(i => Scene.Add($"Side {i}", o => o.At(20 + MathF.Cos(i * MathF.Tau / 8) * 22, 0, 20 + MathF.Sin(i * MathF.Tau / 8) * 16)).Transform)]);
        Generator.SetGenerator(NowServing.Waves[wave]);
        Generator.Activate();
        var time = 0f;
        // It also ends when the player dies or the time is up, so the caller has to look at Health
        // to know who won. The step in which the last one fell is included in the time.
        for (var isOver = false; time < most && Health > 0 && !isOver; time += 0.1f)
        {
            enemies.Clear();
            People.GetPresenters(present);
            enemies.AddRange(present.Keys);
            // In the first second an empty arena means that nobody has come yet, not that the wave
            // is beaten.
            isOver = time > 1 && Left == 0;
            if (skill != Skill.Idle) Steer(withGun: true, skill);
            Run(0.1f);
        }
        return time;
    }

    /// <summary>A frame of somebody who turns to the nearest and hits him.</summary>
    internal void PlayFor(float seconds, bool withGun = false)
    {
        // A gun already in hand is kept, so that repeated calls do not change weapons each time.
        if (withGun && Inventory.GetCurrentWeapon() is not IRangeWeapon) TakeGun();
        Steer(withGun);
        Run(seconds);
    }

    /// <summary>Plays until one side is down, and counts.</summary>
    internal Figures FightToTheEnd(bool withGun, float frame, float most)
    {
        if (withGun) TakeGun();
        var hand = new PlainPlayer(Inputs, Cameras, Player);
        var (full, health, theirs) = (Health, Health, TheirHealth());
        var (time, taken, landed, atOnce) = (0f, 0, 0, 0);
        // The frame length is both the step of the world and the step of the clock, so the same
        // fight can be played at different frame rates.
        for (; time < most && Left > 0 && Health > 0; time += frame)
        {
            var (nearest, there, away) = Nearest();
            // He finishes one before he turns to the next, unless that one is upon him.
            if (withGun && hand.Opponent is not -1 and var last && People.IsNPCAllRight(last) && Fights(last) && away > 4) (nearest, there) = (last, Ward.Of(last).GetInstancePosition());
            hand.Fight(nearest, there, withGun, frame);
            World.Frame(frame);
            // Frames with a loss are counted, not blows: two hits within one frame make one. The
            // same holds for those that land on the others, whose health is summed up.
            if (Health < health) taken++;
            if (TheirHealth() is var now && now < theirs) landed++;
            (health, theirs) = (Health, now);
            // Keeps the highest number that were striking or firing in the same frame, not a
            // total.
            atOnce = Math.Max(atOnce, enemies.Count(id => People.IsNPCAllRight(id) && StateOf(id) is "Strike" or "Fire"));
        }
        // Health is given as a share of what he had at the start, and not below 0 if the last blow
        // took more than was left.
        return new(time, MathF.Max(0, Health) / full, Left, taken, landed, atOnce);

        float TheirHealth() => enemies.Sum(id => People.IsNPCAlive(id) ? Ward.StatusOf(id).CurrentHP : 0);
    }

    private string? StateOf(int id) => Ward.Of(id).BehaviourController.CurrentState?.Name;

    internal void Frames(int count)
    {
        for (var i = 0; i < count; i++) World.Frame();
    }

    /// <summary>Lets this many act at once, and removes none of them.</summary>
    internal void KeepAll(int count) => (Scene.Find<NpcMaintainer>()!.MaxActiveNpc, Scene.Find<NpcMaintainer>()!.ExcessPercent) = (count, 0);

    /// <summary>
    /// Reaches those who are in the list at this moment, so it belongs after Enter.
    /// </summary>
    internal void KeepAlive()
    {
        Player.FreezeHp(true);
        foreach (var id in enemies)
        {
            People.SetNPCCurrentHP(id, 1000000);
            Ward.StatusOf(id).CurrentEqulibriumPoints = Ward.StatusOf(id).NPCInfo.MaxEquilibrium;
        }
    }

    /// <summary>
    /// FOE names the type of the three opponents, and PASSIVE, set to anything, keeps the player
    /// from fighting back.
    /// </summary>
    protected override void Play()
    {
        if (enemies.Count == 0 && Time.Now > 0.5f) Enter(Environment.GetEnvironmentVariable("FOE") ?? "NPC/DefaultNPC", 3);
        if (Time.Now > 4 && Environment.GetEnvironmentVariable("PASSIVE") is null) Steer(withGun: false);
    }

    private void TakeGun()
    {
        Inventory.ReplaceWeapon(1);
        Inventory.ToggleInfinityAmmo(true);
    }

    /// <summary>
    /// Raises all its inputs on every call, zeros included, which releases what the last call
    /// pressed. Above Clumsy he backs away from anyone nearer than 6 m, and only the Skilled one
    /// runs sideways while the nearest is more than 10 m off. With nobody left the distance is
    /// float.MaxValue and he does not shoot.
    /// </summary>
    private void Steer(bool withGun, Skill skill = Skill.Clumsy)
    {
        var (here, (nearest, there, most)) = (Player.GetPlayerPosition(), Nearest());
        var (isCareful, isRunning) = (skill > Skill.Clumsy && most < 6, skill == Skill.Skilled && most > 10);
        Inputs.RaiseInputEvent(InputType.VerticalMove, isCareful ? -1 : 0);
        Inputs.RaiseInputEvent(InputType.HorizontalMove, isRunning ? 1 : 0);
        Inputs.RaiseInputEvent(InputType.Shoot, nearest != -1 && (withGun || most < 3.5f) ? 1 : 0);
        var (turn, up) = (0f, 0f);
        if (nearest != -1)
        {
            // A gun hits what the crosshair lies on, and it kicks.
            var (eye, sight) = Cameras.GetShootRay();
            // With a gun the direction is taken from the eye to 1.3 m above the opponent's
            // position, since the shot follows the sight. By hand it is taken from the player
            // himself, and the height does not matter.
            var way = there + Vector3.UnitY * 1.3f - eye;
            if (withGun) up = (MathF.Asin(Maths.Normalise(way).Y) - MathF.Asin(sight.Y)) * Maths.ToDegrees;
            else way = there - here;
            turn = Maths.DeltaAngle(Cameras.GetGameCameraTransform().Euler.Y, MathF.Atan2(way.X, way.Z) * Maths.ToDegrees);
        }
        // The turn grows with the error up to a limit: 10 degrees ask for -150, and from about 27
        // degrees on it stays at 400 either way.
        Inputs.RaiseInputEvent(InputType.Horizontal, Maths.Clamp(turn * -15, -400, 400) / Controls.FastestTurn);
        Inputs.RaiseInputEvent(InputType.Vertical, up * -8 / Controls.FastestTurn);
    }

    /// <summary>It lives, and has not given up.</summary>
    private bool Fights(int id) => People.IsNPCAlive(id) && Ward.Of(id).BehaviourController.CurrentBehaviourType != NPCBehaviourType.Running;

    /// <summary>
    /// Gives the id -1 and the distance float.MaxValue if nobody is fit to fight, so callers check
    /// the id before they use the place. Of two equally near the earlier in the list wins.
    /// </summary>
    private (int Id, Vector3 Place, float Away) Nearest()
    {
        var (here, nearest) = (Player.GetPlayerPosition(), (Id: -1, Place: Vector3.Zero, Away: float.MaxValue));
        foreach (var id in enemies)
            if (People.IsNPCAllRight(id) && Fights(id) && Ward.Of(id).GetInstancePosition() is var place && Vector3.Distance(place, here) is var away && away < nearest.Away) nearest = (id, place, away);
        return nearest;
    }
}
