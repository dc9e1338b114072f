/*
 * Plays each repeatable source of money by script and compares what an hour of it brings with the
 * plan in Sources. Most tests hand one round of play to Measure, which times the rounds, takes the
 * middle one of those won and converts its pay to an hour. By_the_way keeps its own books instead,
 * because finds and dares happen in passing. The constructor gives every test the same weapon,
 * ammunition and medkits, and local and feet do the playing.
 */
using Ostrel.Zelkor.Yards;
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>
/// How long everything takes that pays again and again, for somebody who knows it. <see cref="Sources"/> has these seconds: who makes
/// something shorter or longer changes what an hour brings, and is told so here.
/// </summary>
public sealed class IncomeTests : CityPlay
{
    private readonly ITestOutputHelper output;
    private readonly ICurrentActorProcessor actors;
    private readonly IStorageManager storage;
    private readonly Local local;
    private readonly Walker feet;

    private static IGameModeManager Modes => GlobalContext.Instance.GetBean<IGameModeManager>();

    public IncomeTests(ITestOutputHelper output)
    {
        this.output = output;
        (actors, storage) = (game.Ask<ICurrentActorProcessor>(), game.Ask<IStorageManager>());
        (local, feet) = (new(game), new(game, new(game)));
        // The pistol must be in the store before EquipItem can put it in his hand.
        storage.SetItemCount("Weapon/Pistol/G71", 1, false);
        storage.SetItemCount("Ammo/9mm", 250, false);
        storage.SetItemCount("Item/SmallMedkit", 4, false);
        game.Ask<ISlotsManager>().EquipItem("Weapon/Pistol/G71");
    }

    /// <summary>A player who knows a race wins it, but not at once.</summary>
    [Theory, Trait("Length", "Long")]
    [InlineData("RepeatableMelee/1")]
    [InlineData("MiniGame/TrainerTreadmill")]
    [InlineData("Additional/Parashute")]
    [InlineData("Arena/ZombieWave")]
    [InlineData("Vehicle/FindVehicle_1")]
    [InlineData("Race/1")]
    [InlineData("Race/2")]
    public void Quest(string quest) => Measure(quest, times: quest.Split('/')[0] is "Race" or "Arena" or "Vehicle" ? 6 : 3, () => local.Play(quest, minutes: 9), Sources.Pages);

    [Fact, Trait("Length", "Long")]
    public void Cash_machines()
    {
        // A list of its own, because each round removes the machine it visits. It needs at least
        // twelve entries, as MinBy throws on an empty list of vectors.
        var machines = TownGrowth.Town.Data.Scenery.Pieces[(int)Piece.Atm].Select(static one => one.Position).ToList();
        player.TeleportPlayer(CashMachines.Near(-200, -100).Place, Quaternion.Identity, true);
        game.Run(2);
        Measure("cash machines", times: 12, () =>
        {
            var here = player.GetPlayerPosition();
            var next = machines.MinBy(machine => Vector3.Distance(machine, here));
            machines.Remove(next);
            // Z changes its sign because Near counts that axis the other way round.
            var spot = CashMachines.Near(next.X, -next.Z);
            // Walks frame by frame until he is within half a metre, for 60 seconds at most. If he
            // does not arrive, no hacking begins and the round counts as lost.
            for (var left = 60f; !feet.GoTo(spot.Place, 0.5f) && left > 0; left -= Clock.Step) game.Frame();
            game.Run(0.3f);
            game.Tap(Keys.E);
            game.Run(0.3f);
            // Asked before the screens are read, since the actor may be gone afterwards.
            var isThere = actors.GetCurrentActor() is IAtmHackingActor;
            while (local.Read()) { }
            return isThere;
        });
    }

    /// <summary>He never steps aside in between.</summary>
    [Fact, Trait("Length", "Long")]
    public void Treadmill()
    {
        var spot = Treadmills.Near(-950, 0);
        player.TeleportPlayer(spot.Place, Maths.Euler(0, spot.Facing, 0), true);
        game.Run(1.5f);
        Measure("treadmill", times: 6, () =>
        {
            // The offer may not be there at once after the last round, so E is tapped until it is
            // taken. This waiting is part of the measured time.
            game.Until(() =>
            {
                game.Tap(Keys.E);
                return actors.GetCurrentActor() is ITreadmillActor;
            }, 30, "The offer");
            while (actors.GetCurrentActor() is ITreadmillActor) game.Tap(Keys.W, 0.08f);
            game.Run(0.5f);
            while (local.Read()) { }
            return true;
        });
    }

    [Fact, Trait("Length", "Long")]
    public void Money_that_lies_about()
    {
        // Only money near the ground, below 2 m, so that a walk or a drive can reach it. What lies
        // on roofs is left out.
        var finds = game.World.Scenes.Find(SceneNames.PortMarisol)!.FindAll<PickupSpawner>().Where(static one => one.PickupName == "Pickup/Currency/Money" && one.Transform.Position.Y < 2).Select(static one => one.Transform.Position).ToList();
        GoHome();
        Measure("money that lies about", times: 10, () =>
        {
            var (here, money) = (player.GetPlayerPosition(), storage.Money);
            var next = finds.MinBy(find => Vector3.Distance(find, here));
            finds.Remove(next);
            Travel(next, 0.5f);
            // Travel gives up without a word, so only a higher balance proves that he got there
            // and took it.
            return storage.Money > money;
        });
    }

    /// <summary>Money from finds and challenges, for a player who does everything and for one who only fights. Work must pay better.</summary>
    [Theory, Trait("Length", "Long")]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(3, false)]
    [InlineData(1, true)]
    public void By_the_way(int seed, bool fights)
    {
        var somebody = new Restless(game, seed);
        somebody.Settle();
        var (quests, dares) = (game.Ask<IQuestManager>(), game.Ask<IChallengeManager>());
        var (dared, found, begun, met, seconds) = (0, 0, 0, 0, 0f);
        var (isDare, isFind, money) = (false, false, storage.Money);
        // The listeners only raise flags or count. Which source the money came from is decided in
        // Passed below, by comparing the balance with the one before.
        dares.AddListener<ChallengeStartEvent>(_ => begun++, EventContextType.Scene);
        dares.AddListener<ChallengeFinishEvent>(_ => isDare = true, EventContextType.Scene);
        game.Ask<IPickupManager>().AddListener<PickupCollectedEvent>(one => isFind |= one.info.GetName() == "Pickup/Currency/Money", EventContextType.Scene);
        game.Passed += () =>
        {
            var gain = storage.Money - money;
            money = storage.Money;
            // Time in a quest or behind a stopped screen does not count. Its money is still taken
            // into the balance above, so it is not credited to a later find.
            if (!quests.HasQuest() && Time.Scale > 0)
            {
                seconds += Clock.Step;
                // A dare goes first: if one ends in the same step in which money is picked up, the
                // whole gain is booked to the dare. Dares that pay nothing are not in met.
                if (gain > 0 && isDare) (dared, met) = (dared + gain, met + 1);
                else if (gain > 0 && isFind) found += gain;
            }
            // Flags last for one step only, so that later money from elsewhere is not taken for a
            // find or a dare.
            isDare = isFind = false;
        };
        // Twenty minutes of counted time; with quests and screens in between, the run takes
        // longer.
        while (seconds < 1200)
        {
            if (!fights)
            {
                somebody.Go();
                continue;
            }
            somebody.Brawl();
            while (local.Read()) { }
            game.Run(1);
        }
        // 1200 seconds are a third of an hour, so 50 found become 150 an hour.
        var hours = seconds / 3600;
        output.WriteLine($"An hour brings {found / hours:0} found and {dared / hours:0} for {met / hours:0.0} of {begun / hours:0.0} dares; {(fights ? Sources.Find("fights").MoneyInHour(0) : Sources.ByTheWay):0} counted");
        Assert.InRange((found + dared) / hours, 1, Sources.Plan);
    }

    /// <summary>There is no traffic here, because nobody is faster on any other day.</summary>
    private void GoHome()
    {
        game.SendEverybodyHome();
        // The managers are switched off before the ground is cleared, or they could fill the
        // streets again.
        foreach (var traffic in game.World.Scenes.Find(SceneNames.Mission)!.FindAll<TrafficManager>()) traffic.IsEnabled = false;
        game.ClearGround(Vector3.Zero, 3000);
        player.TeleportPlayer(Spot.Before("Home", 8).Place, Quaternion.Identity, true);
        game.Run(2);
    }

    /// <summary>In a car from the kerb if it is far, and the last steps on foot.</summary>
    private void Travel(Vector3 goal, float within)
    {
        // A car of -1 means that none was parked yet, and since is when the last one was. After
        // 240 seconds he stops wherever he is.
        var (until, car, since) = (Time.Now + 240, -1, 0f);
        while (Time.Now < until && local.Near(goal) > within)
        {
            if (local.Read()) continue;
            if (player.IsPlayerCarDrive())
            {
                // He leaves the car at 45 m but only looks for one beyond 120 m. The gap keeps him
                // from getting in and out again at the border.
                if (local.Near(goal) > 45) local.Go(goal);
                else if (local.Brake()) local.GetOut();
            }
            else if (local.Near(goal) <= 120)
            {
                feet.GoTo(goal, within);
            }
            else
            {
                // Another car comes if he is still on foot 20 seconds after the last one was
                // parked.
                if (car < 0 || Time.Now - since > 20)
                {
                    // The script is stuck in a corner that a player would get out of.
                    if (car >= 0) player.TeleportPlayer(TownGrowth.Town.Networks.Foot[TownGrowth.Town.Networks.NearestFoot(player.GetPlayerPosition())].Place, Quaternion.Identity, isForceTeleport: true);
                    (car, since) = (ParkCar(), Time.Now);
                }
                local.GetIn((_, id) => id == car);
            }
            game.Frame();
        }
    }

    private int ParkCar()
    {
        var streets = TownGrowth.Town.Networks;
        var lane = streets.Lanes[streets.NearestLane(player.GetPlayerPosition())];
        // Room is made first, so that the car does not appear inside another one. It faces the
        // lane's first link, ready to drive off.
        game.ClearGround(lane.Place, 8);
        return game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Kelvo", [], lane.Place + Vector3.UnitY * 0.2f, Maths.LookRotation(streets.Lanes[lane.Links[0]].Place - lane.Place), -1);
    }

    [Theory, Trait("Length", "Long")]
    [InlineData(GameModeType.ArenaBoss1)]
    [InlineData(GameModeType.AssaultMission)]
    public void Outing_and_back(string mode)
    {
        var outing = Outing.All.Single(outing => outing.Mode == mode);
        var gate = outing.Gate();
        var quests = game.Ask<IQuestManager>();
        // The quest that the outing follows is started and completed at once, so that the story
        // has come far enough for the gate.
        quests.PlayNow(outing.After);
        game.Run(0.5f);
        quests.CompleteCurrentQuest();
        // Six seconds of taps get him past what the finished quest shows: Enter while time stands
        // still, otherwise a step forward.
        for (var i = 0; i < 12; i++) game.Tap(Time.Scale == 0 ? Keys.Enter : Keys.W, 0.5f);
        Measure(outing.Story.Id, times: 2, () =>
        {
            // Managers and Local are asked for anew in each round, because the game mode has
            // changed in between.
            game.Ask<IPlayerManager>().TeleportPlayer(gate.Place, Maths.Euler(0, gate.Facing, 0), true);
            game.Until(() =>
            {
                game.Tap(Keys.E, 0.5f);
                return Modes.CurrentGameMode() == mode;
            }, 20, "The gate");
            Arrive(mode);
            game.Until(() => game.Ask<IQuestManager>().HasQuest(), 10, "The quest");
            var won = new Local(game).PlayOn(outing.Story.Id, minutes: 6);
            game.Run(0.5f);
            // Some closing screens want Enter and others Escape, so the keys take turns until time
            // runs again, eight times at most.
            for (var i = 0; i < 8 && Time.Scale == 0; i++) game.Tap(i % 2 == 0 ? Keys.Enter : Keys.Escape, 0.5f);
            // The way back belongs to the round, so both loadings count in its time.
            Arrive(GameModeType.GlobalGame);
            return won;
        });

        void Arrive(string there)
        {
            // The mode changes before the place is ready. Only when the loading view is gone and
            // time runs can he be moved.
            game.Until(() => Modes.CurrentGameMode() == there, 10, there);
            game.Until(static () => !GlobalContext.Instance.GetBean<ILoadingView>().IsActive() && Time.Scale > 0, 60, "Arriving");
        }
    }

    /// <param name="extra">Seconds that the script does not need, but a player.</param>
    private void Measure(string name, int times, Func<bool> play, float extra = 0)
    {
        List<float> seconds = [];
        for (var i = 0; i < times; i++)
        {
            // Unscaled time, because screens that stop the game cost a player time as well.
            var (money, now) = (storage.Money, Time.UnscaledNow);
            var won = play();
            if (won) seconds.Add(Time.UnscaledNow - now + extra);
            output.WriteLine($"{name} {i + 1}: {(won ? "won" : "lost")} in {Time.UnscaledNow - now:0} s, money {storage.Money - money} {local.Done.LastOrDefault()}");
        }
        Assert.NotEmpty(seconds);
        // The middle one of the rounds won: with six it is the fourth shortest, with three the
        // second. A single slow round hardly matters. The name must be one that Sources knows.
        var (usual, source) = (seconds.Order().ElementAt(seconds.Count / 2), Sources.Find(name));
        // A source that pays 100 and takes 60 seconds brings 6000 an hour.
        var inHour = source.Pays(9).Money * 3600 / usual;
        output.WriteLine($"{name}: {usual:0} s, {source.Seconds:0} counted; {inHour:0} money an hour, {Sources.Plan:0} planned");
        Assert.InRange(inHour, Sources.Plan / 4, Sources.Plan * 2);
    }
}
