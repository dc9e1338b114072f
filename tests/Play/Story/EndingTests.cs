/*
 * Wins, fails and abandons quests through the quest manager, then watches the screen for what
 * appears and what stays. The constructor fetches the reward page, the errand panel and the offer
 * panel, and the tests look at them while they run the game in small steps. Hears searches the
 * in-game messages by how they begin, and Read gives a text only while its panel is visible, so an
 * old text on a hidden panel counts as nothing. The walk over the stories collects its faults in a
 * list and asserts at the end, so one bad story does not hide the next.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>A quest ends before the next one begins.</summary>
public sealed class EndingTests : CityPlay
{
    private readonly QuestManager quests;
    private readonly GameRewardView page;
    private readonly ErrandPanel errand;
    private readonly ActivityOfferPanel offers;

    public EndingTests()
    {
        (quests, page) = ((QuestManager)game.Ask<IQuestManager>(), (GameRewardView)game.Ask<IGameRewardView>());
        (errand, offers) = (game.World.Scenes.Find<ErrandPanel>()!, (ActivityOfferPanel)game.Ask<IActivityOfferPanel>());
    }

    /// <summary>He wins in the middle of a fight, and stands where a quest can be begun.</summary>
    [Fact]
    public void He_sees_what_he_has_won_before_he_hears_what_comes_next()
    {
        var police = game.Ask<IPoliceManager>();
        var skipper = new Skipper(game);
        game.Ask<IStorageManager>().SetItemCount(AbilityNames.KickAbility, 1, false);
        game.Ask<ISlotsManager>().EquipItem(AbilityNames.KickAbility);
        List<string> faults = [];
        foreach (var story in Lines.Stories.Where(static one => one.Id != "Casino/Enter"))
        {
            quests.PlayNow(story.Id);
            skipper.Read();
            game.Run(0.2f);
            var quest = quests.CurrentQuest!;
            // The full score goes in before the reward slot is updated and the rewards are
            // counted, so that both steps work with it.
            quest.LastStars = quest.MaxStars;
            quest.UpdateRequiredRewardSlot();
            var (stand, paysThings) = (quest.GetStartPointTransform(), quest.GetRewards().Count > 0);
            // The points go up just before the quest is completed and are reset straight after, so
            // the win itself falls into the trouble but the wait below does not.
            police.ChangeCriminalPoints(600);
            quests.CompleteCurrentQuest();
            police.ResetCriminalPoints(sendStatistics: false);
            player.TeleportPlayer(stand.Position, stand.Rotation, isForceTeleport: true);
            var (wasSeen, early) = (false, "");
            // Two seconds of frames at most, and none for a quest that pays nothing: early then
            // stays empty and no fault is noted. The wait ends once the page has been seen and
            // time runs again. The 0.3 seconds and the key press below are not charged to it, so a
            // long page cannot use it up.
            for (var left = paysThings ? 2f : 0; left > 0 && !(wasSeen && Time.Scale > 0); left -= Clock.Step)
            {
                game.Frame();
                // Only while time runs can these panels be too early; with time stopped the turn
                // goes on to look for the page.
                if (early == "" && Time.Scale > 0) early = $"{Read(errand.panel, errand.errandText)} {Read(offers.panel, offers.description)}".Trim();
                if (!wasSeen && Hears($"{story.Title}: +")) early = "a line tells it first";
                if (Time.Scale > 0) continue;
                // The Enter below may close the page, so one sight of it is remembered.
                wasSeen |= page.IsActive();
                game.Run(0.3f);
                game.Tap(Keys.Enter);
            }
            // && binds before ||, so a paying quest without its page is a fault, and so is a text
            // that came too early. A paying story that shows neither gives "title: no page, ".
            if (paysThings && !wasSeen || early != "") faults.Add($"{story.Title}: {(wasSeen ? "" : "no page, ")}{early}");
            game.Run(1);
            if (Read(errand.panel, errand.questText) == "") faults.Add($"{story.Title}: nothing comes next");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Otherwise it would stand over another quest, on the other side of the town. Whoever has won hears the last joke first.</summary>
    [Theory]
    [InlineData("won"), InlineData("lost"), InlineData("given up"), InlineData("begun anew")]
    public void What_somebody_says_in_a_quest_ends_with_it_or_before_the_next(string how)
    {
        var local = new Local(game);
        quests.PlayNow("RepeatableMelee/1");
        while (local.Read()) { }
        foreach (var _ in (ReadOnlySpan<int>)[1, 2, 3]) quests.GetActionReceiver().PickUpTaskItemAction("Pickup/Quest/Receipt", 1);
        game.Until(() => Hears("The receipt"), within: 3, "A remark");
        switch (how)
        {
            case "won":
                quests.CompleteCurrentQuest();
                // The next quest has to begin while the last remark is still on the screen, or the
                // check below would prove nothing for this case.
                game.Until(() => !local.Read() && Hears("The receipt: One knife. Butter."), within: 20, "The last remark");
                quests.PlayNow("Main/1");
                break;
            case "lost": quests.FailCurrentQuest(); break;
            // Two cases share this branch, and only "begun anew" passes true.
            default: quests.AbortCurrentQuest(needRestart: how == "begun anew"); break;
        }
        // About 120 looks, one every 0.1 seconds, so that a remark which comes late is caught as
        // well as one which stays.
        for (var left = 12f; left > 0; left -= 0.1f)
        {
            game.Run(0.1f);
            Assert.False(Hears("The receipt"), how);
            while (local.Read()) { }
        }
    }

    /// <summary>It has nothing to do with the quest, and he is told only once.</summary>
    [Fact]
    public void No_quest_takes_away_the_warning_that_nothing_is_saved()
    {
        const string warning = "Your progress is not being saved";
        var (store, blocked) = (game.World.Part<KeyValueStore>(), Path.Combine(game.World.Part<UserFolders>().Data, "saves.new"));
        // A folder that bears this name makes the Flush below throw, and the value set in between
        // gives it something to write.
        Directory.CreateDirectory(blocked);
        store.Set("anything", 1);
        // ThrowsAny accepts derived types too, and both IOException and
        // UnauthorizedAccessException derive from SystemException.
        Assert.ThrowsAny<SystemException>(store.Flush);
        game.Until(() => Hears(warning), within: 9, "The warning");
        Directory.Delete(blocked);
        // The message object itself is kept, because the last check asks whether this very one is
        // still active; a second message with the same words would satisfy Hears.
        var shown = game.World.Scenes.FindAll<InGameMessage>().First(news => news.messageText.Value.StartsWith(warning, StringComparison.Ordinal));
        Assert.True(quests.PlayNow("RepeatableMelee/1"));
        Assert.True(shown.Object.IsActive);
    }

    private bool Hears(string who) => game.World.Scenes.FindAll<InGameMessage>().Exists(news => news.messageText.Value.StartsWith(who, StringComparison.Ordinal));

    private static string Read(Element panel, Text text) => panel.Object.IsActiveInHierarchy ? text.Value : "";
}
