using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>How long everything takes that pays again and again, for somebody who knows it. The economy is counted from these seconds.</summary>
public sealed class IncomeTests : CityPlay
{
    private const float Minutes = 10;

    private readonly ITestOutputHelper output;
    private readonly ICurrentActorProcessor actors;
    private readonly IStorageManager storage;
    private readonly Local local;
    private readonly Walker feet;

    public IncomeTests(ITestOutputHelper output)
    {
        this.output = output;
        (actors, storage) = (game.Ask<ICurrentActorProcessor>(), game.Ask<IStorageManager>());
        (local, feet) = (new(game), new(game, new(game)));
        storage.SetItemCount("Weapon/Pistol/G71", 1, false);
        storage.SetItemCount("Ammo/9mm", 250, false);
        storage.SetItemCount("Item/SmallMedkit", 4, false);
        game.Ask<ISlotsManager>().EquipItem("Weapon/Pistol/G71");
    }

    [Theory, Trait("Length", "Long")]
    [InlineData("RepeatableMelee/1")]
    [InlineData("MiniGame/TrainerTreadmill")]
    [InlineData("Additional/Parashute")]
    [InlineData("Arena/ZombieWave")]
    [InlineData("Vehicle/FindVehicle_1")]
    [InlineData("Race/1")]
    [InlineData("Race/2")]
    public void Quest(string quest) => Measure(quest, times: 3, () => local.Play(quest, minutes: 9));

    [Fact, Trait("Length", "Long")]
    public void Cash_machines()
    {
        var machines = TownGrowth.Town.Data.Scenery.Pieces[(int)Piece.Atm].Select(static one => one.Position).ToList();
        player.TeleportPlayer(CashMachines.Near(-200, -100).Place, Quaternion.Identity, true);
        game.Run(2);
        var start = Time.UnscaledNow;
        Measure("cash machines", times: 12, () =>
        {
            var here = player.GetPlayerPosition();
            var next = machines.MinBy(machine => Vector3.Distance(machine, here));
            machines.Remove(next);
            var spot = CashMachines.Near(next.X, -next.Z);
            for (var left = 60f; !feet.GoTo(spot.Place, 0.5f) && left > 0; left -= Clock.Step) game.Frame();
            game.Run(0.3f);
            game.Tap(Keys.E);
            game.Run(0.3f);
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

    [Theory, Trait("Length", "Long")]
    [InlineData(GameModeType.ArenaBoss1)]
    [InlineData(GameModeType.AssaultMission)]
    public void Outing_and_back(string mode)
    {
        var outing = Outing.All.Single(outing => outing.Mode == mode);
        var gate = outing.Gate();
        Measure(outing.Story.Id, times: 2, () =>
        {
            game.Ask<IPlayerManager>().TeleportPlayer(gate.Place, Maths.Euler(0, gate.Facing, 0), true);
            game.Run(1.5f);
            game.Tap(Keys.E);
            Arrive(mode);
            game.Until(() => game.Ask<IQuestManager>().HasQuest(), 10, "The quest");
            var won = new Local(game).PlayOn(outing.Story.Id, minutes: 6);
            game.Run(0.5f);
            for (var i = 0; i < 8 && Time.Scale == 0; i++) game.Tap(i % 2 == 0 ? Keys.Enter : Keys.Escape, 0.5f);
            Arrive(GameModeType.GlobalGame);
            return won;
        });

        void Arrive(string there)
        {
            game.Until(() => GlobalContext.Instance.GetBean<IGameModeManager>().CurrentGameMode() == there, 10, there);
            game.Until(static () => !GlobalContext.Instance.GetBean<ILoadingView>().IsActive() && Time.Scale > 0, 60, "Arriving");
        }
    }

    private void Measure(string name, int times, Func<bool> play)
    {
        List<float> seconds = [];
        for (var i = 0; i < times; i++)
        {
            var (money, now) = (storage.Money, Time.UnscaledNow);
            var won = play();
            if (won) seconds.Add(Time.UnscaledNow - now);
            output.WriteLine($"{name} {i + 1}: {(won ? "won" : "lost")} in {Time.UnscaledNow - now:0} s, money {storage.Money - money} {local.Done.LastOrDefault()}");
        }
        if (Environment.GetEnvironmentVariable("ZELKOR_INCOMES") is { } file) File.AppendAllText(file, $"{name}: {string.Join(" ", seconds.Select(static one => $"{one:0}"))}\n");
        Assert.NotEmpty(seconds);
    }
}
