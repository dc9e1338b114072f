/*
 * Checks that the offer panel names the quest or activity on whose sign the player stands. The
 * first test plays and skips all stories, lists the open quests together with the activities, and
 * visits them one by one. The second stays at a single quest and changes the language under him.
 * Both go through Stand, since the panel can only be read after the player has been moved and the
 * game has run on.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>What is offered in the city can be taken where its sign stands.</summary>
public sealed class SignTests : CityPlay
{
    /// <summary>Metres within which another sign could get in the way.</summary>
    private const float Near = 40;

    private readonly QuestManager quests;
    private readonly ActivityOfferPanel offers;

    public SignTests()
    {
        (quests, offers) = ((QuestManager)game.Ask<IQuestManager>(), (ActivityOfferPanel)game.Ask<IActivityOfferPanel>());
        game.Desert();
    }

    [Fact]
    public void Once_the_story_is_told_every_sign_offers_what_it_stands_for()
    {
        var texts = GlobalContext.Instance.GetBean<ILocalizationManager>();
        foreach (var story in Lines.Stories)
        {
            quests.PlayNow(story.Write().GetQuestId());
            quests.SkipCurrentQuest();
        }
        game.Run(1);
        // Both queries are lazy and are read once, when the array is built, so the list stays the
        // same during the walk.
        var open = quests.OpenQuests.Select(static quest => (Name: quest.TitleKey, quest.GetStartPointTransform().Position));
        var others = game.World.Scenes.FindAll<ActivityObject>(inactive: true).Select(static one => (Name: one.OfferDescription.DescriptionKey, Position: one.ActivityPosition));
        (string Name, Vector3 Position)[] all = [.. open, .. others];
        // Without this an empty list would pass, because the loop would find no fault.
        Assert.True(all.Length > 30, $"There are only {all.Length} signs.");
        var faults = new List<string>();
        foreach (var (name, place) in all)
        {
            // Signs of the same name do not count as neighbours, for they would offer the same
            // text.
            var beside = all.Where(one => one.Name != name).MinBy(one => Vector3.Distance(one.Position, place)).Position;
            var hasOther = Vector3.Distance(beside, place) < Near;
            // There are many cash machines, and nothing gets in the way of one that stands alone.
            if (!hasOther && all.Count(one => one.Name == name) > 1) continue;
            if (hasOther)
            {
                // He comes from the one beside it, on foot.
                Stand(beside);
                // Stops 2.4 m short of the sign on the side he comes from: with the sign at 0 and
                // its neighbour at x = 10, he stands at x = 2.4.
                Stand(place + Maths.Normalise(beside - place) * 2.4f);
            }
            Stand(place);
            var offered = offers.panel.Object.IsActive ? offers.description.Value : "nothing";
            if (offered != texts.Translate(name)) faults.Add($"{name} at {place} offers {offered}");
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whatever_is_offered_speaks_another_language_at_once()
    {
        var (texts, errand) = (GlobalContext.Instance.GetBean<ILocalizationManager>(), game.World.Scenes.Find<ErrandPanel>()!);
        quests.PlayNow(OneTicketOut.Story.Write().GetQuestId());
        quests.SkipCurrentQuest();
        game.Run(1);
        Assert.NotNull(quests.GetNextQuest(out var place));
        Stand(place);
        var quest = quests.OpenQuests.First();
        foreach (var language in (LanguageType[])[LanguageType.Ru, LanguageType.De])
        {
            texts.ChangeLanguage(language);
            game.Frame();
            Assert.Equal([texts.Translate(quest.TitleKey), texts.Translate(quest.DescritionKey), texts.Translate(quest.TitleKey)], [offers.description.Value, offers.reason.Value, errand.questText.Value]);
            // A missing text could come back as its own key and still pass the comparison above.
            Assert.NotEqual(quest.DescritionKey, offers.reason.Value);
        }
    }

    private void Stand(Vector3 place)
    {
        player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
        game.Ask<ISectorManager>().UpdateActiveSectorsNow();
        game.Run(0.8f);
    }
}
