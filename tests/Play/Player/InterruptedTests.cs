/*
 * Interrupts the player in many activities and checks that he afterwards stands, sees and is
 * steered as before. The helpers of the base class start an activity, an ending cuts it off, and
 * ComeBack clears away quests, pauses and wanted points until he walks on Field again. Look then
 * puts the state of camera, time, panels, mouse and movement into one string, which is compared
 * with the one taken at the start. Other tests cover lying, getting up and dying.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>
/// Whatever the player is doing when he dies, falls or is taken elsewhere, he then stands there as usual. For drives see <see cref="BadEndTests"/>.
/// </summary>
public sealed class InterruptedTests : DoingPlay
{
    /// <summary>He has fallen on a table, which gives way while he gets up.</summary>
    [Fact]
    public void Nobody_gets_up_in_the_air()
    {
        // The box is 1 high and its middle lies at 0.5, so its top is 1 above the field; he is set
        // down at 1.1, just over it.
        var table = game.World.Scenes.Active.Add("Table", static o => o.At(Field + new Vector3(0, 0.5f, 0)).Add(new BoxCollider { Size = new(4, 1, 4) }));
        player.TeleportPlayer(Field + Vector3.UnitY * 1.1f, Quaternion.Identity, isForceTeleport: true);
        game.Run(0.5f);
        actors.GetCurrentActor()!.PlayerExplode(Vector3.UnitY, DamageType.Simple, 1, ForceMode.VelocityChange);
        Until<RagdollPlayerActor>(2, "The fall");
        var animator = player.GetCurrentPlayerPresenter().GetAnimator();
        // The animator is used as the sign that he is getting up, because the actor is still the
        // ragdoll at that time.
        game.Until(() => animator.IsEnabled, within: 8, "Getting up");
        game.Run(0.2f);
        table.Destroy();
        game.Run(0.4f);
        // With the table gone he must still be in the ragdoll, and his foot must be near the
        // ground, not a metre up where the table was.
        Assert.IsType<RagdollPlayerActor>(actors.GetCurrentActor());
        Assert.InRange(animator.PositionOf(HumanBone.LeftFoot).Y - Field.Y, -0.2f, 0.4f);
    }

    [Fact, Trait("Length", "Long")]
    public void Afterwards_he_stands_there_as_before()
    {
        foreach (var item in (string[])[Parachute, Board, Stick]) Wear(item);
        Equip("Rope", 0);
        Equip("WallClimbing", 3);
        var ladder = TownGrowth.Town.Spawns.First(static spawn => spawn.Kind == "ladder");
        // Eight metres out from the ladder along its own forward axis; with a yaw of 0 that is
        // Place plus (0, 0, 8). The yaw is kept in radians and AngleAxis takes degrees.
        var sea = ladder.Place + Vector3.Transform(Vector3.UnitZ * 8, Maths.AngleAxis(ladder.Yaw * Maths.ToDegrees, Vector3.UnitY));
        (Type Way, Action Begin)[] doings =
        [
            (typeof(AtmHackingActor), () => Use(CashMachines.Near(-200, -100))),
            (typeof(TreadmillActor), () => Use(Treadmills.Near(-950, 0))),
            (typeof(SelfieStickPlayerActor), TakeSelfie),
            (typeof(SkateBoardPlayerActor), Skate),
            (typeof(FreeFallPlayerActor), () => GoTo(Field + new Vector3(0, 90, 0), 1)),
            (typeof(ParachutePlayerActor), Glide),
            (typeof(SwimmingPlayerActor), () => GoTo(sea, 2)),
            (typeof(RopeFlyActor), () => Shoot(0.8f)),
            (typeof(WallClimbPlayerActor), Climb),
            (typeof(GoToPointPlayerActor), GoDown),
        ];
        (string Name, Action Act)[] ends = [("dies", player.CallDie), ("is called away", () => quests.PlayNow("Main/2")), ("is taken elsewhere", () => GoTo(Field, 0))];
        // The first ComeBack brings him to the same start as all later ones, so that the later
        // strings differ just by what an interruption left behind.
        ComeBack();
        var before = Look();
        // The comparison below would accept a bad state if it were bad from the start, so the end
        // of the first string is checked on its own.
        Assert.EndsWith("stands still True, in his place True", before, StringComparison.Ordinal);
        // Ten activities with three endings make thirty rounds, each of which starts from the
        // state that ComeBack left.
        foreach (var (way, begin) in doings)
            foreach (var (name, act) in ends)
            {
                begin();
                // Without this an activity that never began would pass as one that ended well.
                Assert.IsType(way, actors.GetCurrentActor());
                act();
                game.Run(0.3f);
                // Keys still held from the activity would move him on and spoil the check that he
                // stands still.
                game.LetGo(Keys.W);
                Press(InputType.Ability1, 0);
                ComeBack();
                Assert.True(before == Look(), $"{way.Name}, and he {name}: {before} -> {Look()}");
            }
        Assert.Empty(game.Problems);
    }

    /// <summary>Offers that come only when they are of use have their own tests.</summary>
    [Fact]
    public void Whatever_he_does_each_key_that_he_could_use_is_played()
    {
        foreach (var item in (string[])[Board, Stick]) Wear(item);
        Equip("Rope", 0);
        Equip("WallClimbing", 3);
        var (canvases, dead) = (game.World.Part<Canvases>(), new List<string>());
        foreach (var begin in (Action[])[() => Use(CashMachines.Near(-200, -100)), () => Use(Treadmills.Near(-950, 0)), TakeSelfie, Skate, Glide, () => Shoot(0.8f), Climb])
        {
            begin();
            var way = actors.GetCurrentActor()!;
            // What a player can give at this moment: buttons that can be pressed and reached, the
            // axes, and four inputs added by hand. The query runs inside AddRange below, so it
            // sees the buttons while the activity still lasts.
            var played = game.World.Scenes.FindAll<InputButton>().Where(button => button.CanPress && canvases.Reaches(button.Need<Element>())).Select(static button => button.Type)
                .Concat(Controls.Hands.PlayAxes.Select(static axis => axis.Type)).Concat([InputType.Horizontal, InputType.Vertical, InputType.Interact, InputType.Parachute]);
            // What the actor listens to, less what can be played; whatever remains is an input
            // that nobody could give. It is gathered with the actor's name over all activities.
            dead.AddRange(((InputManager)inputs).HeardBy(way).Except(played).Select(type => $"{way.GetType().Name}: {type}"));
            game.LetGo(Keys.W);
            Press(InputType.Ability1, 0);
            ComeBack();
        }
        Assert.Empty(dead);
    }

    [Fact]
    public void Whoever_is_taken_elsewhere_while_he_gets_up_stays_there()
    {
        Lie();
        // Lying quite still is taken as the moment before he gets up, and a little later he is
        // moved in the middle of it.
        game.Until(() => player.GetPlayerVelocity() == default, within: 20, "Getting up");
        game.Run(0.2f);
        GoTo(street, 0);
        game.Until(() => actors.GetCurrentActor() is DefaultPlayerActor, within: 20, "Standing");
        // Getting up must end at the new place, not pull him back to where he lay.
        Assert.InRange(Vector3.Distance(At, street), 0, 3);
    }

    [Fact]
    public void Whoever_takes_a_quest_while_he_lies_is_taken_along()
    {
        var local = new Local(game);
        Lie();
        quests.PlayNow("Additional/Parashute");
        while (local.Read()) { }
        game.Run(1);
        // The quest was asked for while he lay, and must still be running a second after the
        // reading is done.
        Assert.NotNull(quests.CurrentQuest);
    }

    [Fact]
    public void Whoever_was_beaten_down_wakes_up_on_his_feet_and_clean()
    {
        GoTo(Field, 0);
        while (player.IsAlive())
        {
            player.HitMelee(new() { OwnerId = player.GetPlayerID(), OtherId = -1, Damage = 1000, DamageType = DamageType.Blunt, HitPos = At });
            game.Run(0.1f);
        }
        game.Until(player.IsAlive, within: 20, "Waking up");
        var animator = player.GetCurrentPlayerPresenter().GetAnimator();
        // From hips to head. A normalized Y above 0.95 keeps the spine within about 18 degrees of
        // upright.
        var spine = animator.PositionOf(HumanBone.Head) - animator.PositionOf(HumanBone.Hips);
        Assert.True(Vector3.Normalize(spine).Y > 0.95f, $"He hangs in the air: {spine}.");
        Assert.All(game.World.Scenes.FindAll<UIPseudoparticle>(), static mark => Assert.True(mark.IsFree, "Blood of the last fight lies on the picture."));
    }

    /// <summary>Says no to everything until he walks again.</summary>
    private void ComeBack()
    {
        // Several things can hold him at once, so each round removes what it can and looks again.
        // Eighty rounds of at least half a second are the limit.
        for (var tries = 0; !(player.IsAlive() && Time.Scale == 1 && !metro.IsInMetro && actors.GetCurrentActor() is DefaultPlayerActor); tries++)
        {
            Assert.True(tries < 80, $"He does not come back: {actors.GetCurrentActor()}, {panels.GetOpenedPopUp()}");
            if (quests.HasQuest()) quests.FailCurrentQuest();
            if (Time.Scale == 0) game.Tap(metro.IsInMetro ? Keys.B : Keys.Escape);
            else if (player.IsAlive() && actors.GetCurrentActor() is not (GoToPointPlayerActor or RagdollPlayerActor)) GoTo(Field, 0);
            game.Run(0.5f);
        }
        // Needed again, because the loop is skipped when he already walks about with a quest
        // running.
        if (quests.HasQuest()) quests.FailCurrentQuest();
        game.Ask<IPoliceManager>().ResetCriminalPoints(false);
        GoTo(Field, 2);
        player.HealPlayer(1000);
    }

    /// <summary>
    /// A string rather than a flag, so that a failure shows which part differs. The first check in
    /// the long test relies on the last two parts and their wording, so new parts belong before
    /// them.
    /// </summary>
    private string Look() => $"{camera.GetCurrentMode().GetType().Name}, follows him {camera.GetFollowTarget() == player.GetPlayerTransform()}, time {Time.Scale}, "
        + $"{panels.GetCurrentOpenedContentView()}, {panels.GetCurrentToolbarView()}, question {panels.IsHaveOpenedPopup()}, hidden {panels.IsUIHidden()}, "
        + $"mouse {game.World.Part<Input>().IsMouseCaptured}, stands still {player.GetPlayerVelocity().Length() < 0.1f}, in his place {Vector3.Distance(At, Field) < 1}";
}
