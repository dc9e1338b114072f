using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>
/// The story of Port Marisol from the ferry that does not go to the last car that is brought home. Set ZELKOR_DIARY to a
/// file to read there how it goes.
/// </summary>
public sealed class StoryTests(ITestOutputHelper output) : IDisposable
{
    private const int MostTries = 8;

    private static readonly string? diary = Environment.GetEnvironmentVariable("ZELKOR_DIARY");

    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private Game game = null!;

    private QuestManager Quests => (QuestManager)game.Ask<IQuestManager>();
    private static IStorageManager Storage => GlobalContext.Instance.GetBean<IStorageManager>();

    [Fact]
    [Trait("Length", "Long")]
    public void It_is_won_in_one_game_that_is_left_again_and_again()
    {
        Open();
        List<string> story = [];
        var (tries, wins) = (0, 0);
        while (FindNext() is { } quest)
        {
            Equip();
            var money = Storage.Money;
            var won = Play(quest, out var how);
            // The player agrees to everything, so he is also sent to the shop's page to rate the game.
            game.Problems.RemoveAll(static problem => problem.StartsWith("https", StringComparison.Ordinal));
            story.Add($"{quest}: {(won ? "won" : "lost")}, {Storage.Money - money} money, {how}. {string.Join(' ', game.Problems.Take(3))}");
            if (diary is not null) File.AppendAllText(diary, $"{story[^1]}\n");
            tries = won ? 0 : tries + 1;
            Assert.True(tries < MostTries && game.Problems.Count == 0, string.Join('\n', story));
            // After every third quest that he has won he goes to bed; the casino is left by going home.
            if (won && ++wins % 3 == 0 || quest == "Casino/Enter") Sleep();
        }
        output.WriteLine(string.Join("\n", story));
        Assert.All(Lines.Stories.Where(static one => one.Id != "WeaponOffer/Quest1"), one => Assert.True(Quests.IsQuestFinished(one.Id), one.Id));
    }

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    private bool Play(string quest, out string how)
    {
        if (quest == "Casino/Enter")
        {
            how = "through the door";
            Quests.PlayNow(quest);
            game.Until(() =>
            {
                if (Time.Scale == 0) game.Tap(Keys.Enter);
                return GlobalContext.Instance.GetBean<IGameModeManager>().CurrentGameMode() == GameModeType.Casino;
            }, within: 30, "The casino");
            game.Run(4);
            return true;
        }
        // A player who has just woken up in the hospital cannot be taken anywhere yet.
        game.Until(game.Ask<IPlayerManager>().IsAlive, within: 30, "Coming back");
        game.Run(5);
        var local = new Local(game);
        var won = local.Play(quest, minutes: 8);
        how = string.Join(' ', local.Done);
        return won;
    }

    /// <summary>In the order in which the map shows them.</summary>
    private string? FindNext() => Quests.OpenQuests.Select(static quest => quest.GetQuestId()).FirstOrDefault(id => !Quests.IsQuestFinished(id));

    private void Open()
    {
        game = new(data, SceneNames.Mission);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(3);
    }

    /// <summary>Finds everything as he has left it.</summary>
    private void Sleep()
    {
        var before = Look();
        game.Dispose();
        Open();
        Assert.Equal(before, Look());
    }

    private static string Look() =>
        $"{Storage.Money}: {string.Join(' ', GlobalContext.Instance.GetBean<IPreferenceManager>().LoadValue(QuestsKeysContainer.FinishedQuests, new HashSet<string>()).Order())}";

    /// <summary>A gun, a vest and some bandages, as anyone has who has been paid.</summary>
    private void Equip()
    {
        Storage.SetItemCount("Weapon/Pistol/G71", 1, false);
        Storage.SetItemCount("Ammo/9mm", 250, false);
        Storage.SetItemCount("Item/SmallMedkit", 4, false);
        var slots = game.Ask<ISlotsManager>();
        if (!slots.IsItemEquipped("Weapon/Pistol/G71")) slots.EquipItem("Weapon/Pistol/G71");
        game.Ask<IPlayerManager>().AddArmor(100);
    }
}
