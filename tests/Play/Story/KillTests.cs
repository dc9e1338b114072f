/*
 * Plays through the quests in one long game and copies the save file at each task reached and
 * after each win it brings about. Play fills the list of killed moments, each with its folder and
 * the state expected after a restart. Only when that game has been disposed does the test start a
 * new one from each copy and compare. Look describes the state as text and reads it from the
 * global context, so it speaks for whichever game is running.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Whenever the process is killed, the next start finds what was earned before, and only that.</summary>
public sealed class KillTests(ITestOutputHelper output) : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly List<(string Moment, string Folder, string Expected)> killed = [];

    [Fact]
    [Trait("Length", "Long")]
    public void No_task_of_any_quest_is_the_wrong_moment()
    {
        Play();
        List<string> faults = [];
        foreach (var (moment, folder, expected) in killed)
        {
            using var game = new Game(folder, SceneNames.Menu);
            game.World.Scenes.Finish();
            game.Run(0.5f);
            // Differences are collected rather than asserted at once, so one long run reports them
            // all.
            if (Look() is var found && found != expected) faults.Add($"{moment}: {expected}\n -> {found}");
        }
        output.WriteLine($"Killed {killed.Count} times.");
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    public void Dispose() => Directory.Delete(data, recursive: true);

    private void Play()
    {
        using var game = new Game(Path.Combine(data, "played"), SceneNames.Mission);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(3);
        var (skipper, quests) = (new Skipper(game), (QuestManager)game.Ask<IQuestManager>());
        foreach (var quest in quests.questLinesList.QuestLines.SelectMany(static line => line.questList))
        {
            var before = Look();
            for (var task = 0; skipper.Reach(quest, task); task++)
            {
                // The expected state is the one from before this attempt, not the present one:
                // what an unfinished quest has given him must not survive.
                Kill(game, $"{quest.GetQuestId()} {task}", before);
                quests.FailCurrentQuest();
                skipper.Read();
                Land(game, quest.GetStartPointTransform());
                // Taken anew, because the next attempt starts from what he has after this one was
                // failed and any loan returned.
                before = Look();
            }
            skipper.Read();
            // Some are won by the step after the last that takes time.
            if (quest.GetQuestId() == "Casino/Enter" || quests.IsQuestFinished(quest.GetQuestId()) || !skipper.Reach(quest, 0)) continue;
            quests.CompleteCurrentQuest();
            // The program ends before he has seen his reward. Stars are paid at the next start.
            if (quest.IsStarable) skipper.Read();
            // Here the present state is expected, since the quest is won and its results must
            // last.
            Kill(game, $"{quest.GetQuestId()} won", Look());
            skipper.Read();
        }
    }

    /// <summary>Lands, because a borrowed parachute is given back on the ground.</summary>
    private static void Land(Game game, Transform place)
    {
        var loans = GlobalContext.Instance.GetBean<ILoanManager>();
        if (!loans.HasLent) return;
        game.Ask<IPlayerManager>().TeleportPlayer(place.Position, place.Rotation, isForceTeleport: true);
        game.Until(() => !loans.HasLent, within: 20, "Giving back");
    }

    /// <summary>Keeps the files as they would be if the program ended now.</summary>
    private void Kill(Game game, string moment, string expected)
    {
        // Must come before the copy, which would otherwise hold an older state.
        GlobalContext.Instance.GetBean<IPreferenceManager>().EmergencySave();
        // The count names the folder: 0 for the first moment, 1 for the next. It stays unique
        // because each call adds one entry below.
        var folder = Directory.CreateDirectory(Path.Combine(data, $"{killed.Count}")).FullName;
        File.Copy(Path.Combine(game.World.Part<UserFolders>().Data, "saves"), Path.Combine(folder, "saves"));
        killed.Add((moment, folder, expected));
    }

    /// <summary>Everything he owns, wears and has done.</summary>
    private static string Look()
    {
        var (storage, slots, all, worn) = (GlobalContext.Instance.GetBean<IStorageManager>(), GlobalContext.Instance.GetBean<ISlotsManager>(), new List<IInfo>(), new List<IInfo>());
        storage.GetAllItems(all);
        slots.GetAllEquippedItems(worn);
        // Names are sorted, so two states differ only in content, never in the order in which the
        // managers list things. The text reads like "A:1 B:2, wears B, " followed by the finished
        // quests.
        return $"{string.Join(' ', all.Select(static item => item.GetName()).Order().Select(name => $"{name}:{storage.GetItemCount(name)}"))}, wears {string.Join(' ', worn.Select(static item => item.GetName()).Order())}, "
            + string.Join(' ', GlobalContext.Instance.GetBean<IPreferenceManager>().LoadValue(QuestsKeysContainer.FinishedQuests, new HashSet<string>()).Order());
    }
}
