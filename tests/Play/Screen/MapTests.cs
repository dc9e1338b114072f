/*
 * Drives the large map in a running city and reads the outcome from the map manager, the view's
 * panels and the player. The tests cover teleporting to the middle of the map, going round the
 * marks of quests and houses, beginning a quest while he lies in the street, and filters that undo
 * themselves. Where quests must be waiting, the tutorial is first played and completed, and its
 * follow-up is read to the end before the map opens.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The large map, by its keys.</summary>
public sealed class MapTests : CityPlay
{
    /// <summary>Developers scroll the map in their panel to the place they want to be at.</summary>
    [Fact]
    public void A_developer_is_taken_to_the_middle_of_his_map()
    {
        var all = GlobalContext.Instance;
        all.GetBean<CheatManager>().Install(new DefaultCheatImplementation(player, game.Ask<IStorageManager>(), game.Ask<IQuestManager>(),
            all.GetBean<ILoadSceneManager>(), game.Ask<IPoliceManager>(), game.Ask<IInventoryManager>(), game.Ask<IDailyTaskManager>()));
        var (panel, start) = ((CheatView)all.GetBean<ICheatView>(), player.GetPlayerPosition());
        game.Tap(Keys.Escape);
        game.Run(0.5f);
        panel.Open();
        game.Run(0.5f);
        game.Show("panel");
        Assert.True(panel.teleportButton.Object.IsActiveInHierarchy && panel.teleportButton.IsInteractable);
        panel.teleportButton.Click();
        game.Run(0.5f);
        game.Tap(Keys.D, 1);
        game.Show("map");
        // Taken while the map is still open, because Enter closes it; 0.5 on both axes is the
        // middle of the view.
        var middle = game.Ask<IMapManager>().MapViewportToWorldXZ(new(0.5f));
        // Without this distance the last check would prove nothing: on a map still centred on him,
        // he could stay where he is and pass. Height is set to zero because the map only gives a
        // place on the ground plane.
        Assert.True(Vector3.Distance(middle with { Y = 0 }, start with { Y = 0 }) > 50, $"The map still shows {middle}.");
        game.Tap(Keys.Enter);
        game.Run(0.5f);
        Assert.False(panel.IsActive());
        Assert.True(Vector3.Distance(player.GetPlayerPosition() with { Y = 0 }, middle with { Y = 0 }) < 5, $"He is at {player.GetPlayerPosition()}, not {middle}.");
    }

    [Fact]
    public void One_key_leads_round_all_quests_that_wait_and_one_round_all_houses()
    {
        var (local, quests, map) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), (MapView)GlobalContext.Instance.GetBean<IMapView>());
        foreach (var done in (string[])["Tutorial/TutorialQuest", "Main/1"])
        {
            quests.PlayNow(done);
            game.Run(0.5f);
            quests.CompleteCurrentQuest();
            game.Run(0.5f);
            // The loop has no body because Read does the work itself; it is called until it
            // returns false.
            while (local.Read()) { }
        }
        game.Run(5);
        while (local.Read()) { }
        game.Tap(Keys.M);
        game.Until(map.IsActive, within: 3, "The map");
        game.Run(0.3f);
        List<string> seen = [];
        // Ends at the first name that comes up twice. The limit of 20 keeps a key that never comes
        // round from looping for ever.
        while (seen.Count < 20 && !seen.Contains(Name()))
        {
            seen.Add(Name());
            game.Show(Name());
            game.Tap(Keys.Digit1);
            game.Run(0.3f);
            var sight = map.mapArea.Object.Find<MapCanvas>()!;
            // The name comes from the panel and the position from the highlighted mark, so the
            // mark has to be looked up anew after each press.
            var chosen = game.Ask<IMapManager>().Marks.First(mark => mark.ID == game.Ask<IMapManager>().GetHighlitedMarkID());
            var (x, y) = (sight.ToView(chosen.Position).X, sight.ToView(chosen.Position).Y);
            // View coordinates run from 0 to 1 here, so a chosen mark must lie at least a
            // twentieth of the view away from every edge.
            Assert.True(x is > 0.05f and < 0.95f && y is > 0.05f and < 0.95f, $"{Name()} lies at {x} {y}.");
        }
        // The repeated name must be the first one. A, B, C, D, A is a full round; A, B, C, B would
        // stop the loop too, but fails here because the key is caught in a smaller circle.
        Assert.Equal(seen[0], Name());
        Assert.InRange(seen.Count, 4, 12);
        Assert.DoesNotContain("One Ticket Out", seen);

        // So does another from house to house.
        HashSet<string> houses = [];
        for (var i = 0; i < 10; i++)
        {
            game.Tap(Keys.Digit2);
            game.Run(0.3f);
            houses.Add(map.propertyMapInfoPanel.nameText.Value);
        }
        // Ten presses with at most nine different names mean that some house came up again, so the
        // key goes round here as well.
        Assert.InRange(houses.Count, 3, 9);
        Assert.False(map.propertyMapInfoPanel.buyButton.IsInteractable, "He has no money for a house.");

        // He owns two, and one pays already. At the other one he can let all of them pay at once, also after a look at the first.
        var (properties, marks) = (game.Ask<IPropertyManager>(), game.Ask<IMapManager>());
        game.Ask<IStorageManager>().SetItemCount(SelectiveStringTagsContainer.DefaultCurrency, 10_000_000, false);
        // The two marks are put in a list before the first purchase, so that marks may change
        // while houses are bought.
        foreach (var house in marks.Marks.Where(static mark => mark.Type == MapIconType.Property).Take(2).ToList()) Assert.True(properties.BuyProperty(house.ID));
        var bought = game.Ask<IPreferenceManager>().LoadValue(PropertyKeyContainer.BoughtProperties, new Dictionary<string, DateTime>());
        // One house gets the earliest date there is and the other keeps the date of its purchase,
        // which puts the two in different states for the round below.
        bought[bought.Keys.First()] = DateTime.MinValue;
        game.Run(0.5f);
        // A set, because twenty presses pass the same houses several times. Two pairs remain if
        // each house looks the same at every visit; a panel left over from the house before would
        // add a third.
        HashSet<(bool Pays, bool Offers)> own = [];
        for (var i = 0; i < 20; i++)
        {
            game.Tap(Keys.Digit2);
            game.Run(0.3f);
            var house = marks.Marks.First(mark => mark.ID == marks.GetHighlitedMarkID());
            if (properties.GetPropertyInfoForMap(house.ID)!.IsBought) own.Add((house.Type == MapIconType.PropertyWithRevenue, map.adsPanel.Object.IsActiveInHierarchy));
        }
        // False sorts before true, so the house that does not pay yet comes first. It must show
        // the offer, and the one that pays must not.
        Assert.Equal([(false, true), (true, false)], own.Order());
        Assert.Empty(game.Problems);

        string Name() => map.questRewadInfoPanel.nameText.Value;
    }

    /// <summary>The world stands still meanwhile: he would never get up.</summary>
    [Fact]
    public void Who_lies_in_the_street_can_begin_from_the_map()
    {
        var (local, quests, actors, map) = (new Local(game), game.Ask<IQuestManager>(), game.Ask<ICurrentActorProcessor>(), GlobalContext.Instance.GetBean<IMapView>());
        quests.PlayNow("Tutorial/TutorialQuest");
        game.Run(0.5f);
        quests.CompleteCurrentQuest();
        game.Run(5);
        while (local.Read()) { }
        actors.GetCurrentActor()!.PlayerExplode(Vector3.UnitX, DamageType.Simple, 2, ForceMode.VelocityChange);
        game.Run(1);
        // The explosion only throws him. The test needs him at rest on the ground, so it waits for
        // IsLying and not just for the ragdoll.
        game.Until(() => actors.GetCurrentActor() is IRagdollPlayerActor { IsLying: true }, within: 4, "The ground");
        game.Tap(Keys.M);
        game.Until(map.IsActive, within: 3, "The map");
        game.Run(0.3f);
        game.Tap(Keys.Digit1);
        game.Run(0.3f);
        game.Tap(Keys.Enter);
        game.Run(1);
        Assert.True(quests.HasQuest() && !map.IsActive());
        // A quest alone is not enough: he must also have left the ragdoll, or he would begin it
        // lying down.
        Assert.IsNotAssignableFrom<IRagdollPlayerActor>(actors.GetCurrentActor());
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_filter_that_is_switched_off_again_leaves_the_map_as_it_was()
    {
        var map = (MapView)GlobalContext.Instance.GetBean<IMapView>();
        game.Tap(Keys.M);
        game.Until(map.IsActive, within: 3, "The map");
        game.Run(0.3f);
        var before = Shown();
        // This and the next check make sure that there is something to lose. With no marks and no
        // card, before and after would be equal whatever the filters did.
        Assert.Contains($"{MapIconType.MetroStation}", before.Marks);
        Assert.NotEqual("", before.Card);
        foreach (var filter in map.sortButtons)
        {
            filter.Button.Click();
            game.Run(0.1f);
            // Proves that the first click did something; otherwise a dead button would pass the
            // comparison after the second click.
            Assert.NotEqual(before.Marks, Shown().Marks);
            filter.Button.Click();
            game.Run(0.1f);
            Assert.Equal(before, Shown());
        }
        Assert.Empty(game.Problems);

        (string Marks, string Card, bool IsOpen) Shown() => (
            string.Join(' ', game.Ask<IMapManager>().Marks.Where(static mark => mark.IsActive).Select(static mark => $"{mark.Type}").Distinct().Order()),
            map.questRewadInfoPanel.nameText.Value, map.questRewadInfoPanel.root.Object.IsActive);
    }
}
