/*
 * Plays from a first start until 600 seconds have gone by, and checks how soon there is a quest, a
 * car and a quest won. Each round of the loop waits for a quest or walks to one, plays it and
 * waits for the open city. Meanwhile Look runs after the game's frames and notes what happens to
 * the player. All notes go into firsts with their second, which is printed at the end and searched
 * by the assertions.
 */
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
    public void Something_to_follow_within_one_a_car_within_three_and_a_story_within_ten()
    {
        using var game = new Game(data, isFirstStart: true);
        game.Arrive();
        // Set after the arrival, so starting up does not count, and before Look is hooked in,
        // which reads Now.
        began = Time.UnscaledNow;
        game.Passed += () => Look(game);
        try
        {
            while (Now < 600)
            {
                // Both are fetched anew in each round, since the city may have been loaded again
                // after a quest.
                var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
                while (local.Read()) { }
                // The first quest comes by itself; afterwards he takes what is nearest.
                if (firsts.Exists(static one => one.What.StartsWith("begins", StringComparison.Ordinal))) Walk(game, local, quests);
                else game.Until(quests.HasQuest, 60, "The first quest");
                // The walk may have ended without a quest; then the next round tries again.
                if (quests.CurrentQuest?.GetQuestId() is not { } quest) continue;
                Note($"begins {quest}");
                var won = local.PlayOn(quest, 5);
                Note($"{(won ? "wins" : "loses")} {quest}: {string.Join(' ', local.Done)}");
                // Reading goes on inside the condition, so a message does not hold up the wait.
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
            // The notes are printed even if a wait fails, as they tell how far he came.
            foreach (var (what, second) in firsts) output.WriteLine($"{second:0} s: {what}");
        }
        Assert.True(At("begins") < 60 && At("drives") < 180, "It drags.");
        Assert.True(At("wins") < 600, "He has nothing to tell.");

        // Takes the first note that starts so. If there is none, Find gives a default pair with a
        // null What, and float.MaxValue then misses every limit.
        float At(string what) => firsts.Find(one => one.What.StartsWith(what, StringComparison.Ordinal)) is { What: not null } found ? found.Second : float.MaxValue;
    }

    private float Now => Time.UnscaledNow - began;

    /// <summary>Walks to the nearest mark of a quest and presses E.</summary>
    private static void Walk(Game game, Local local, QuestManager quests)
    {
        // MinBy throws if no quest is open, since a Vector3 cannot be null.
        var goal = quests.OpenQuests.Select(static one => one.GetStartPointTransform().Position).MinBy(local.Near);
        // At most 180 seconds of steps; E is pressed afterwards even if he has not arrived.
        for (var left = 180f; local.Near(goal) > 1 && left > 0; left -= Clock.Step)
        {
            while (local.Read()) { }
            local.Go(goal);
            game.Frame();
        }
        game.Tap(Keys.E);
        game.Run(0.5f);
        while (local.Read()) { }
    }

    private void Look(Game game)
    {
        // Problems of such a frame stay in the list until a later frame notes them.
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
        // Emptied, or the same problems would be noted again after the next frame.
        game.Problems.Clear();
    }

    private void Once(string what)
    {
        // Compares the whole text, while At looks only at its beginning.
        if (!firsts.Exists(one => one.What == what)) Note(what);
    }

    private void Note(string what) => firsts.Add((what, Now));
}
