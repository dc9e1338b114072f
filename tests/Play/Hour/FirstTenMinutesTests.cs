using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>A stranger starts the game for the first time and does what it suggests, with keys and mouse.</summary>
public sealed class FirstTenMinutesTests(ITestOutputHelper output) : IDisposable
{
    private const float BetweenPictures = 20;

    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly List<(string What, float Second)> firsts = [];
    private float began, pictured;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact, Trait("Length", "Long")]
    public void Something_to_follow_within_one_a_car_within_three_and_a_hunt_within_five()
    {
        using var game = new Game(data, isFirstStart: true);
        game.Run(1);
        game.Tap(Keys.Enter);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true } && !GlobalContext.Instance.GetBean<ILoadingView>().IsActive(), 60, "The city");
        began = Time.UnscaledNow;
        game.Passed += () => Look(game);
        string[] wishes = ["Tutorial/TutorialQuest", "Main/1", "RepeatableMelee/1", "Main/2"];
        try
        {
            foreach (var wish in wishes)
            {
                if (Now > 600) break;
                var local = new Local(game);
                var quests = (QuestManager)game.Ask<IQuestManager>();
                for (var left = 60f; !quests.HasQuest() && left > 0; left -= 0.5f)
                {
                    // What is shown is read; then he goes where the map sends him.
                    while (local.Read()) { }
                    if (wish != wishes[0] && !Walk(game, local, wish)) break;
                    game.Run(0.5f);
                }
                if (!quests.HasQuest()) continue;
                Note($"begins {wish}");
                var won = local.PlayOn(wish, 5);
                Note($"{(won ? "wins" : "loses")} {wish}: {string.Join(' ', local.Done)}");
                game.Until(() =>
                {
                    while (local.Read()) { }
                    return GlobalContext.Instance.GetBean<IGameModeManager>().CurrentGameMode() == GameModeType.GlobalGame
                        && !GlobalContext.Instance.GetBean<ILoadingView>().IsActive() && game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true };
                }, 60, "The city");
            }
        }
        finally
        {
            foreach (var (what, second) in firsts) output.WriteLine($"{second:0} s: {what}");
        }
        Assert.True(At("begins") < 60 && At("drives") < 180 && At("is hunted") < 300, "It drags.");
        Assert.True(firsts.Count(static one => one.What.StartsWith("wins", StringComparison.Ordinal)) > 1, "He has nothing to tell.");

        float At(string what) => firsts.Find(one => one.What.StartsWith(what, StringComparison.Ordinal)) is { What: not null } found ? found.Second : float.MaxValue;
    }

    private float Now => Time.UnscaledNow - began;

    /// <summary>To the mark of a quest, and E.</summary>
    private static bool Walk(Game game, Local local, string quest)
    {
        var quests = (QuestManager)game.Ask<IQuestManager>();
        if (quests.OpenQuests.FirstOrDefault(one => one.GetQuestId() == quest) is not { } wanted) return false;
        var goal = wanted.GetStartPointTransform().Position;
        for (var left = 120f; local.Near(goal) > 1 && left > 0; left -= Clock.Step)
        {
            while (local.Read()) { }
            local.Go(goal);
            game.Frame();
        }
        game.Tap(Keys.E);
        game.Run(0.5f);
        return true;
    }

    private void Look(Game game)
    {
        if (GlobalContext.Instance.GetBean<ILoadingView>().IsActive() || game.World.Scenes.Find<SceneContext>() is null) return;
        var player = game.Ask<IPlayerManager>();
        if (Now - pictured >= BetweenPictures)
        {
            pictured = Now;
            Note($"at {player.GetPlayerPosition():0}, {player.GetPlayerVelocity().Length():0} m/s");
            game.Show($"{Now:000}");
        }
        if (player.IsPlayerCarDrive()) Once("drives");
        if (game.Ask<IPoliceManager>().CurrentCriminalStars() > 0) Once("is hunted by the police");
        if (!player.IsAlive()) Once("dies");
        foreach (var problem in game.Problems) Note(problem);
        game.Problems.Clear();
    }

    private void Once(string what)
    {
        if (!firsts.Exists(one => one.What == what)) Note(what);
    }

    private void Note(string what) => firsts.Add((what, Now));
}
