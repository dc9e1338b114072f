using static Ostrel.Zelkor.Common.StateWords<Ostrel.Zelkor.Mission.NPCBehaviourController>;
using static Ostrel.Zelkor.Mission.AttackTargetType;
using static Ostrel.Zelkor.Mission.NPCBehaviourType;
using Graph = Ostrel.Zelkor.Common.StateGraph<Ostrel.Zelkor.Mission.NPCBehaviourController>;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// What each kind of character does by itself. A fighter comes near, takes aim, attacks for a
/// moment and steps aside. They take turns, and the player can see who is next.
/// </summary>
internal static class NpcBehaviours
{
    /// <summary>Seconds for an attack: a step, then one or two blows. The first one takes longer, so that the player has time to react.</summary>
    private const float StrikeTime = 1.7f, FirstStrikeTime = 2.3f;

    /// <summary>Seconds for which an attack counts for the others, by its kind. Only a few opponents may attack in that time.</summary>
    private const float StrikeTurn = 3.6f, FireTurn = 2;

    /// <summary>If this many opponents are firing, no other one fires from behind the player.</summary>
    private const int FireUnseen = 3;

    /// <summary>A character cannot draw his gun for this many seconds after he was hit.</summary>
    private const float HandsFull = 2.5f;

    /// <summary>People who wait for their turn to strike stand this many metres from the target.</summary>
    private const float Ring = 3.2f;

    /// <summary>A character with a gun uses his fists if the target is nearer than this many metres.</summary>
    private const float TooClose = 1.7f;

    /// <summary>Metres that a character keeps between himself and the player, so that the player can aim at him.</summary>
    private const float ArmsReach = 4;

    /// <summary>A gunman who moves forward stops this many metres from the target.</summary>
    private const float PushesTo = 5;

    /// <summary>Onlookers stand this many metres from a fight.</summary>
    private const float Ringside = 7;

    /// <summary>Metres up to which guns are fired at somebody overhead.</summary>
    private const float Upwards = 32;

    /// <summary>A steady character shows his weapon for this many seconds before he aims.</summary>
    private const float FirstLook = 1.6f;

    private static readonly StateDecision<NPCBehaviourController> hasTarget = new HaveTargetDecision(),
        isExcess = new IsExcessDecision(), reloads = new IsRechargeStateDecision(),
        mayShoot = new MayShootDecision(harmlessStars: 1), mayForgive = new MayForgiveDecision(),
        handsFree = new HasHandsFreeDecision(HandsFull);

    private static readonly StateWay<NPCBehaviourController> nowhere = new([], null, null);

    private static readonly GunStyle usual = new(Sight: 20, Near: 11, AtOnce: 2), hunting = usual with { Sight = 26, Near = 13, Pause = 1.8f, AtOnce = 1 },
        far = new(Sight: 28, Near: 25, TooNear: 14, Aim: 1), pushing = new(Sight: 18, Near: 9, Burst: 0.7f, Pause: 1, IsPushing: true),
        steady = new(Sight: 20, Near: 11, Aim: 1.4f, Burst: 0.5f, Pause: 1.4f, AtOnce: 1, IsSteady: true),
        launcher = new(Sight: 40, Near: 35, TooNear: 12, Aim: 1.5f, Burst: 0.2f, Pause: 3.5f, Weapon: WeaponType.Projectile);

    public static NPCBehaviour[] All =>
    [
        new(Running, Coward()),
        new(ChaseAndAttackPlayer, Fighter("Hunts the player", Player, hunting)),
        new(QwestNPC1, Fighter("Stands his ground", Player, steady)),
        new(ChaseAndAttackClosestEnemy, Fighter("Fights whoever is near", ClosestEnemy, usual with { GivesUp = true })),
        new(QuestActor1, Still("Stands for a quest")),
        new(ChaseAndAttackWithLauncher, Fighter("Rockets", ClosestEnemy, launcher)),
        new(ChaseAndDistanceAttack, Fighter("Keeps away", ClosestEnemy, far)),
        new(ChaseAndAttackWithoutRunaway, Fighter("Pushes on", ClosestEnemy, pushing)),
        new(NPCBehaviourType.Frozen, Still("Frozen")),
        new(ZombieChaseAndAttack, Late("Late", 0.4f)),
        new(ZombieChaseAndExplode, LateWithGas()),
        new(NPCBehaviourType.Dance, Still("Dances")),
        new(Teammate, Mate()),
        new(ChaseAndAttackPlayerAndTeammate, Fighter("Hunts the player and his mate", PlayerOrTeammate, hunting with { AtOnce = 2 })),
        new(ChaseAndDistanceAttackPlayerAndTeammate, Fighter("Keeps away from the player and his mate", PlayerOrTeammate, far)),
        new(TransformerChaseAndAttackPlayer, Robot("Robot hunts the player", Player)),
        new(TransformerChaseAndAttackClosestEnemy, Robot("Robot fights whoever is near", ClosestEnemy)),
    ];

    /// <param name="Sight">The character begins to fire at this distance from the target, in metres.</param>
    /// <param name="Near">Metres from the target at which he stops coming nearer.</param>
    /// <param name="TooNear">Metres from the target within which he steps back.</param>
    /// <param name="Aim">Seconds for which he aims before he fires, as a warning.</param>
    /// <param name="AtOnce">He waits if this many others are firing at the same target.</param>
    /// <param name="IsPushing">Whether he keeps moving towards his target, and only steps aside when he is near it.</param>
    /// <param name="IsSteady">Whether he stays at his place, so that a beginner can hit him.</param>
    /// <param name="Leash">If the player is more than this many metres away, the character leaves other targets and follows him.</param>
    /// <param name="Fists">If the target is nearer than this many metres, he uses his fists.</param>
    private readonly record struct GunStyle(float Sight, float Near, float TooNear = 0, float Fists = TooClose,
        float Aim = 0.8f, float Burst = 0.8f, float Pause = 2, int AtOnce = 3, bool IsPushing = false, bool IsSteady = false,
        bool GivesUp = false, float Leash = 0, WeaponType Weapon = WeaponType.Range);

    private static StateWay<NPCBehaviourController> After(float seconds, string go) => When(new WaitTimeDecision(seconds), go);
    private static StateDecision<NPCBehaviourController> Within(AttackTargetType whom, float metres) => new RangeToTargetDecision(RangeOf(whom), metres);
    private static StateDecision<NPCBehaviourController> Beyond(AttackTargetType whom, float metres) =>
        new RangeToTargetDecision(RangeOf(whom), metres, isGreater: true);

    private static RangeToTargetDecision.TargetType RangeOf(AttackTargetType whom) => whom switch
    {
        Player => RangeToTargetDecision.TargetType.Player,
        PlayerOrTeammate => RangeToTargetDecision.TargetType.PlayerOrTeammate,
        _ => RangeToTargetDecision.TargetType.BestTarget,
    };

    private static Graph Still(string name) => new(name) { { "Stand", Do(new StopMoveAction(), new SetShootTargetAction(None)) } };

    /// <summary>A character who looks at what has happened, and then flees.</summary>
    private static Graph Coward() => new("Flees")
    {
        { "Look", Do(new StopMoveAction(), new SetShootTargetAction(None)), When(hasTarget, go: "Startle"), After(0.6f, "Run") },
        { "Startle", Do(new SetShootTargetAction(ClosestEnemy)), After(0.5f, "Run") },
        { "Run", Do(new SetShootTargetAction(None), new RunAwayAction(Direction.Back)), After(1.5f, "Run on") },
        { "Run on", Do(new RunAwayAction(Direction.Forward)) },
    };

    private static Graph Fighter(string name, AttackTargetType whom, GunStyle style)
    {
        var graph = new Graph(name)
        {
            { "Begin", Do(new DrawMapIcon(), new SetShootTargetAction(None)),
                When(hasTarget, otherwise: whom == ClosestEnemy ? "Calm" : null),
                style.GivesUp ? When(new OnlyWatchesDecision(helpers: 0, seconds: 90), go: "Watch") : nowhere,
                WhenAll([new HaveWeaponTypeDecision(style.Weapon), mayShoot], go: style.IsSteady ? "Let him look" : "Draw"),
                style == far ? When(new HaveWeaponTypeDecision(WeaponType.Projectile), go: "Mouth full") : nowhere, Then("Fists up") },
        };
        if (style == far) AddSpit(graph, whom);
        if (whom == ClosestEnemy) AddCalm(graph);
        AddGun(graph, whom, style);
        AddFists(graph, whom, style);
        if (style.GivesUp)
        {
            // Onlookers form a ring around a fight. They leave when somebody shoots.
            graph.Add("Watch", Do(new StopMoveAction(), new SetShootTargetAction(None)), When(new HearsShotsDecision(), go: "Give up"),
                When(Within(whom, Ringside), go: "Make room"), After(2, "Begin"));
            graph.Add("Make room", Do(new SetShootTargetAction(None), new KeepAwayAction(whom, 0.6f)), Lost(whom),
                When(Beyond(whom, Ringside + 2), go: "Look round"), After(4, "Look round"));
            graph.Add("Look round", Do(new ChaseAction(whom, 0.3f)), Lost(whom), After(0.5f, "Watch"));
            graph.Add("Give up", Do(new GiveUpAction()));
            // After a push or the theft of his car a character strikes once. If the player walks away, he does not follow for long.
            graph.Add("Enough?", Do(), When(mayForgive, go: "Let it go", otherwise: "Hang back"));
            graph.Add("Let it go", Do(new SetShootTargetAction(None), new ForgiveAction()), Then("Calm"));
        }
        return graph;
    }

    /// <summary>Lets a character walk on after he has had no opponent for a while.</summary>
    private static void AddCalm(Graph graph)
    {
        graph.Add("Calm", Do(new StopMoveAction(), new SetShootTargetAction(None)), When(hasTarget, go: "Begin"),
            When(isExcess, go: "Leave"), After(4, "Leave"));
        graph.Add("Leave", Do(new RunAwayAction(Direction.Forward, 0.4f)), When(hasTarget, go: "Begin"));
    }

    private static void AddGun(Graph graph, AttackTargetType whom, GunStyle style)
    {
        var aim = new SetShootTargetAction(whom);
        var isLeft = style.Leash > 0 ? When(Beyond(Player, style.Leash), go: "Catch up") : nowhere;
        graph.Add("Draw", Do(new ChangeWeaponAction(style.Weapon)), When(Within(whom, 5), go: "Keep off"),
            When(Within(whom, style.Near), go: "Look", otherwise: "Approach"));
        graph.Add("Approach", Do(new SetShootTargetAction(None), new ChaseAction(whom)), Lost(whom), isLeft, When(Within(whom, style.Fists), go: "Fists up"),
            WhenAll([Within(whom, style.Sight), new WaitTimeDecision(0.3f)], go: "Look"),
            // He can't come nearer to somebody who hovers above him.
            WhenAll([new RangeToTargetDecision(RangeOf(whom), style.Near, excludeYCoord: true), Within(whom, Upwards),
                new TargetInVisionDecision(TargetInVisionDecision.TargetType.BestTarget), new WaitTimeDecision(0.3f)], go: "Look"));
        // Only a character who sees his target takes aim. All others go on looking for a place to shoot from.
        graph.Add("Look", Do(aim), Lost(whom), isLeft,
            When(new TargetInVisionDecision(TargetInVisionDecision.TargetType.ShootTarget), go: "My turn to fire?", otherwise: "No line"));
        // If only a friend is in the way, the character need not run closer: a step to the side is enough.
        graph.Add("No line", Do(), When(Beyond(whom, style.Near + 1), go: "Approach"),
            When(new RandomDecision(new(0, 0.7f)), go: "Keep off", otherwise: "Approach"));
        graph.Add("My turn to fire?", Do(), When(new TakeTurnDecision(whom, style.AtOnce, FireTurn, unseen: FireUnseen, growsWithStars: true),
            go: "Aim", otherwise: "Choose a way"));
        graph.Add("Aim", Do(aim, new StopMoveAction()), Lost(whom), When(Within(whom, style.Fists), go: "Fists up"),
            Spares(whom, "Choose a way"), After(style.Aim, "Fire"));
        graph.Add("Fire", Do(aim, new ShootAction()), Lost(whom), Spares(whom, "Choose a way"), When(reloads, go: "Reload"),
            After(style.Burst, "Choose a way"));
        // The character turns his back to reload, and everybody hears it. The player can attack meanwhile. A companion stays.
        graph.Add("Reload", Do(new SetShootTargetAction(None), style.Leash > 0 ? new StopMoveAction() : new RunAwayAction(Direction.Back, 0.7f)),
            Lost(whom), When(reloads, otherwise: "Look"));
        if (style.IsSteady) graph.Add("Let him look", Do(new StopMoveAction(), new ChangeWeaponAction(style.Weapon)), Lost(whom), After(FirstLook, "Draw"));

        graph.Add("Keep off", Do(aim, new KeepPlaceAction(whom, style.Near - 2, style.IsPushing ? 1 : 0.7f)), Lost(whom),
            When(Within(whom, style.Fists), go: "Fists up"), After(MathF.Max(1.2f, style.Pause - 0.8f), "Look"));
        // When the character is as near as he wants, he steps aside, so that he does not fire from one spot all the time.
        if (style.IsPushing) graph.Add("Choose a way", Do(), Beaten(style), When(Within(whom, PushesTo + 1), go: "Keep off", otherwise: "Push on"));
        else if (style.IsSteady) graph.Add("Choose a way", Do(aim, new StopMoveAction()), Lost(whom), When(Beyond(whom, style.Near + 1), go: "Push on"),
            When(Within(whom, ArmsReach), go: "Keep off"), After(style.Pause, "Look"));
        else graph.Add("Choose a way", Do(), Beaten(style), isLeft, When(Beyond(whom, style.Near + 1), go: "Push on", otherwise: "Keep off"));
        graph.Add("Push on", Do(new SetShootTargetAction(None), new ChaseAction(whom)), Lost(whom), isLeft,
            When(Within(whom, style.IsPushing ? PushesTo : style.Near), go: "Look"), After(style.Pause, "Look"));
    }

    /// <summary>Lets a character spit. The spit is slow, so that the player can step aside, and does not fly far.</summary>
    private static void AddSpit(Graph graph, AttackTargetType whom)
    {
        var aim = new SetShootTargetAction(whom);
        graph.Add("Mouth full", Do(new ChangeWeaponAction(WeaponType.Projectile)), Then("Shuffle up"));
        graph.Add("Shuffle up", Do(new SetShootTargetAction(None), new ChaseAction(whom, 0.6f)), Lost(whom),
            WhenAll([Within(whom, 13), new WaitTimeDecision(0.3f)], go: "Squint"));
        graph.Add("Squint", Do(aim), Lost(whom),
            When(new TargetInVisionDecision(TargetInVisionDecision.TargetType.ShootTarget), go: "Lean back", otherwise: "Shuffle up"));
        graph.Add("Lean back", Do(aim, new StopMoveAction()), Lost(whom), After(1, "Spit"));
        graph.Add("Spit", Do(aim, new ShootAction()), Lost(whom), After(0.4f, "Swallow"));
        graph.Add("Swallow", Do(aim, new StopMoveAction()), Lost(whom), After(2.4f, "Shuffle up"));
    }

    private static void AddFists(Graph graph, AttackTargetType whom, GunStyle style)
    {
        var face = new SetShootTargetAction(whom);
        graph.Add("Fists up", Do(), When(new HaveWeaponTypeDecision(WeaponType.Melee), go: "Bare hands", otherwise: "Helpless"));
        graph.Add("Helpless", Do(new SetShootTargetAction(None), new RunAwayAction(Direction.Back)), After(4, "Begin"));
        graph.Add("Bare hands", Do(new ChangeWeaponAction(WeaponType.Melee)), Then("Close in"));
        graph.Add("Close in", Do(new SetShootTargetAction(None), new ChaseAction(whom)), Lost(whom),
            style.GivesUp ? WhenAll([new WaitTimeDecision(6), mayForgive], go: "Let it go") : nowhere,
            WhenAll([Beyond(whom, 6), new HaveWeaponTypeDecision(style.Weapon), mayShoot], go: "Draw"), When(Within(whom, 5), go: "My turn?"));
        // While a character waits for his turn, he stays at a place of his own, out of reach, where the player can see him.
        graph.Add("Hang back", Do(face, new KeepPlaceAction(whom, Ring, 0.85f)), Lost(whom), Beaten(style),
            WhenAll([Beyond(whom, TooClose + 0.6f), new HaveWeaponTypeDecision(style.Weapon), mayShoot, handsFree], go: "Draw"),
            When(Beyond(whom, 8), go: "Close in"), After(0.5f, "My turn?"));
        graph.Add("My turn?", Do(), When(new TakeTurnDecision(whom, most: 2, StrikeTurn, unseen: 1), go: "Go in", otherwise: "Hang back"));
        graph.Add("Go in", Do(face, new StepUpAction(whom, 0.9f)), Lost(whom),
            When(Within(whom, 1.5f), go: "Strike"), After(1.6f, "Hang back"));
        graph.Add("Strike", Do(face, new SetMeleeFightAction(whom), new MeleeFight()),
            Lost(whom), When(Beyond(whom, 4), go: "Hang back"), Spares(whom, "Hang back"),
            style.GivesUp ? After(FirstStrikeTime, "Enough?") : After(StrikeTime, "Hang back"));
    }

    private static StateWay<NPCBehaviourController> Lost(AttackTargetType whom) => whom == ClosestEnemy ? When(hasTarget, otherwise: "Begin") : nowhere;

    private static StateWay<NPCBehaviourController> Spares(AttackTargetType whom, string go) => When(new SparesDecision(whom), go);

    /// <summary>A character who can give up does so when he has lost too much health.</summary>
    private static StateWay<NPCBehaviourController> Beaten(GunStyle style) => style.GivesUp ? When(new HasHadEnoughDecision(0.3f), go: "Give up") : nowhere;

    /// <summary>People who follow the player slowly, and never stop.</summary>
    private static Graph Late(string name, float pace) => new(name)
    {
        { "Begin", Do(new DrawMapIcon()), Then("Come") },
        { "Come", Do(new ChaseAction(Player, pace)), When(Within(Player, 1.8f), go: "Strike") },
        { "Strike", Do(new SetMeleeFightAction(Player), new MeleeFight()), When(Beyond(Player, 2.6f), go: "Come"), After(1.2f, "Sway") },
        { "Sway", Do(new StopMoveAction()), After(0.7f, "Come") },
    };

    private static Graph LateWithGas() => new("Late, with gas")
    {
        { "Begin", Do(new DrawMapIcon()), Then("Come") },
        { "Come", Do(new ChaseAction(Player, 0.7f)), When(Within(Player, 2), go: "Swell") },
        { "Swell", Do(new StopMoveAction()), After(0.5f, "Burst") },
        { "Burst", Do(new ExplodeAction(), new DieAction()), Then("Over") },
        { "Over", Do() },
    };

    private static Graph Mate()
    {
        var graph = new Graph("Fights at the player's side")
        {
            { "Begin", Do(new DrawMapIcon(), new SetShootTargetAction(None)), When(Beyond(Player, 14), go: "Catch up"),
                When(hasTarget, go: "Arm", otherwise: "Follow") },
            { "Follow", Do(new SetShootTargetAction(None), new ChaseAction(Player)), When(Within(Player, 4), go: "Wait"),
                When(hasTarget, go: "Begin"), When(Beyond(Player, 8), go: "Catch up") },
            { "Catch up", Do(new SetShootTargetAction(None), new ChaseAction(Player, 1.2f)), When(Within(Player, 5), go: "Begin") },
            { "Wait", Do(new StopMoveAction(), new SetShootTargetAction(None)), When(hasTarget, go: "Arm"),
                When(Beyond(Player, 6), go: "Follow"), When(Within(Player, 1.4f), go: "Make way") },
            // The character keeps a distance, so that he does not stand in the player's way.
            { "Make way", Do(new SetShootTargetAction(None), new KeepPlaceAction(Player, 2.2f)),
                When(hasTarget, go: "Arm"), When(Beyond(Player, 2), go: "Wait") },
            { "Arm", Do(), When(new HaveWeaponTypeDecision(WeaponType.Range), go: "Draw", otherwise: "Fists up") },
        };
        AddGun(graph, ClosestEnemy, usual with { Near = 8, Fists = 0, Leash = 20, Aim = 0.5f, Burst = 3, Pause = 1 });
        AddFists(graph, ClosestEnemy, usual);
        return graph;
    }

    /// <summary>A robot that turns into a car when its target is far away, because it is faster then.</summary>
    private static Graph Robot(string name, AttackTargetType whom)
    {
        var graph = new Graph(name)
        {
            { "Begin", Do(new DrawMapIcon(), new SetShootTargetAction(None)), When(hasTarget, otherwise: whom == ClosestEnemy ? "Alone" : null),
                WhenAll([Beyond(whom, 45), new CanTransformation()], go: "Fold up"),
                When(new HaveWeaponTypeDecision(WeaponType.Range), go: "Draw", otherwise: "Fists up") },
            { "Fold up", Do(new StopMoveAction(), new TransformationAction()), After(6, "Begin") },
        };
        if (whom == ClosestEnemy) graph.Add("Alone", Do(new RunAwayAction(Direction.Forward, 0.4f)), When(hasTarget, go: "Begin"),
            WhenAll([new WaitTimeDecision(4), new CanTransformation()], go: "Fold up"));
        AddGun(graph, whom, usual with { Near = 20, Sight = 24, Burst = 1.6f, Pause = 2.5f });
        AddFists(graph, whom, usual);
        return graph;
    }
}
