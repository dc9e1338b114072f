/*
 * Drives the shop lesson and the kick lesson with real key presses and mouse moves in a running
 * game. Begin puts a one-step quest into the quest lines and waits until its lesson is shown. The
 * test then presses keys, calling See between steps to check that a lesson is still on screen.
 * BeFree comes last and checks that the lesson has let go of the controls. Slots, money and quest
 * state are read from the game's own managers, so the order of the key presses matters.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>A player who follows the lessons buys the kick, gives it a key and tries it out.</summary>
public sealed class KickLessonTests : CityPlay
{
    private const string Kick = AbilityNames.KickAbility;

    private readonly QuestManager quests;
    private readonly ISlotsManager slots;

    public KickLessonTests() => (quests, slots) = ((QuestManager)game.Ask<IQuestManager>(), game.Ask<ISlotsManager>());

    private static ITutorialManager Lessons => GlobalContext.Instance.GetBean<ITutorialManager>();
    private static IStorageManager Storage => GlobalContext.Instance.GetBean<IStorageManager>();

    [Fact]
    public void Buying_it_costs_nothing_and_every_step_shows_its_key()
    {
        var money = Storage.Money;
        Begin("Tutorial/BuyKickAbilityQuest", Shopping);
        See("1 shop");
        game.Tap(Keys.I);
        See("2 shelf");
        // Turns the shelf until the kick is selected, with at most 20 presses so that a missing
        // kick cannot hang the test. Running out of turns raises no error here; it shows later,
        // when the kick is not equipped.
        for (var turns = 0; turns < 20 && game.World.Scenes.Find<ShopView>()!.itemInfoPanel.Info.Name != Kick; turns++) game.Tap(Keys.E);
        See("3 buy");
        game.Tap(Keys.Enter);
        See("4 slot");
        game.Tap(Keys.Enter);
        See("5 back");
        game.Tap(Keys.Escape);
        game.Tap(Keys.P);
        BeFree();
        Assert.True(slots.IsItemEquipped(Kick));
        Assert.Equal(money, Storage.Money);
        Assert.True(quests.IsQuestFinished("Tutorial/BuyKickAbilityQuest"));
    }

    /// <summary>The lesson has a button of its own over the sign of the shelf. It is enough to let go of the mouse, wherever the hand has slipped to.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(400)]
    public void The_mouse_is_led_to_the_kick_by_a_button_that_is_gone_afterwards(float slips)
    {
        Begin("Tutorial/BuyKickAbilityQuest", Shopping);
        game.Tap(Keys.I);
        See("shelf");
        var (mouse, shop) = (game.World.Part<Input>(), game.World.Scenes.Find<ShopView>()!);
        var button = game.World.Scenes.FindAll<ClickTutorialAgent>().Find(static agent => agent.onlyTutorialButton)!;
        // The middle of the button in pixels, taken before the press because the button is
        // inactive once the lesson has moved on.
        var place = button.Area.ToPixel(button.Area.Size / 2);
        mouse.MoveMouse(place);
        game.Run(0.1f);
        game.Hold(Keys.MouseLeft);
        game.Run(0.1f);
        // With 0 the mouse stays on the button; with 400 it is let go 400 pixels away from its
        // middle. Both must select the kick.
        mouse.MoveMouse(place + new Vector2(0, -slips));
        game.Run(0.1f);
        game.LetGo(Keys.MouseLeft);
        See("buy");
        Assert.Equal(Kick, shop.itemInfoPanel.Info.Name);
        Assert.False(button.Object.IsActive);
        game.Tap(Keys.Enter);
        See("slot");
        game.Tap(Keys.Enter);
        game.Tap(Keys.P);
        BeFree();
        Assert.True(slots.IsItemEquipped(Kick));
    }

    [Fact]
    public void Who_has_it_already_only_takes_it_along_and_who_walks_out_begins_again()
    {
        // Owning one kick beforehand makes the lesson go from the shelf straight to equipping,
        // without the buying step.
        Storage.SetItemCount(Kick, 1, false);
        Begin("Tutorial/BuyKickAbilityQuest", Shopping);
        game.Tap(Keys.I);
        game.Run(1);
        game.Tap(Keys.P);
        // Closing the shop in the middle of the lesson must end the quest, or the second Begin
        // would not be a fresh start.
        game.Until(() => !quests.HasQuest(), within: 3, "Giving up");
        BeFree();

        // Starts the quest that the first Begin wrote, instead of replacing it, so this tests a
        // true second attempt.
        Begin("Tutorial/BuyKickAbilityQuest", Shopping, isNew: false);
        game.Tap(Keys.I);
        for (var turns = 0; turns < 20 && game.World.Scenes.Find<ShopView>()!.itemInfoPanel.Info.Name != Kick; turns++) game.Tap(Keys.E);
        See("equip");
        game.Tap(Keys.Enter);
        game.Tap(Keys.Enter);
        game.Tap(Keys.P);
        BeFree();
        Assert.True(slots.IsItemEquipped(Kick));
    }

    [Fact]
    public void It_is_tried_out_with_the_key_it_was_given()
    {
        Storage.SetItemCount(Kick, 1, false);
        // Slots count from 0 and keys from 1, so slot 1 belongs to Digit2. Digit1 below is the
        // wrong key and must leave the lesson showing.
        slots.EquipAbilityInSlot(Kick, 1);
        Begin("Tutorial/KickNPCQuest", static o => o.Add(new CustomScenarioTask { CustomScenarioType = "KickNPCTutorial" }));
        See("kick");
        game.Tap(Keys.Digit1);
        game.Run(2);
        Assert.True(Lessons.IsTutorialShowing());
        game.Tap(Keys.Digit2);
        game.Until(() => !Lessons.IsTutorialShowing(), within: 3, "The kick");
        Assert.True(quests.HasQuest());
        BeFree();
    }

    private static void Shopping(SceneObject o) => o.Add(new GuidedShopTask
    {
        itemName = Kick, buyCustomScenarioType = "BuyKickAbilityTutorial", equipCustomScenarioType = "EquipKickAbilityTutorial",
    });

    private void Begin(string id, Step step, bool isNew = true)
    {
        if (isNew)
        {
            var story = new Story(id, id, id) { Start = static () => Spot.Before("Home", 5), Steps = () => [step] };
            // Removes quests with this id from all lines first, so that PlayNow can only find the
            // one added below.
            foreach (var line in quests.questLinesList.QuestLines) line.questList.RemoveAll(quest => quest.GetQuestId() == id);
            quests.questLinesList.QuestLines[0].questList.Add(story.Write());
        }
        quests.PlayNow(id);
        game.Until(Lessons.IsTutorialShowing, within: 2, "The lesson");
    }

    private void See(string moment)
    {
        game.Run(0.5f);
        game.Show(moment);
        Assert.True(Lessons.IsTutorialShowing(), $"{moment}: nothing is shown");
    }

    /// <summary>
    /// The first Escape must bring up the main view, which shows that keys work again. The second
    /// comes before the problems are checked, so whatever it causes counts too.
    /// </summary>
    private void BeFree()
    {
        game.Run(1);
        Assert.False(Lessons.IsTutorialActive());
        game.Tap(Keys.Escape);
        Assert.True(game.World.Scenes.Find<IMainUIView>()!.IsActive());
        game.Tap(Keys.Escape);
        Assert.Empty(game.Problems);
    }
}
