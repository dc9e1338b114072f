/*
 * Builds the achievements page: categories on the left, a scrolling list in the middle, and the
 * chosen achievement with its rewards on the right. Make creates the AchievementsView first, then
 * the tree of elements, in which Out stores the parts in the view's fields, and attaches the view
 * last. The view also receives the panel template for the entries of the list. The paint callbacks
 * read states such as IsSelected and HasReward whenever they run, so they hold no state of their
 * own.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The player's achievements, each with up to five stars.</summary>
[Screen(SceneNames.Global)]
internal static class AchievementPage
{
    private const int Stars = 5;

    /// <summary>
    /// The order here is the order on the page. Make creates a button for each entry and later
    /// pairs the two by index, so both must come from this same array.
    /// </summary>
    private static readonly (AchievementCategory Category, string Icon, string Name)[] categories =
    [
        (AchievementCategory.Moving, "runner", "On the move"), (AchievementCategory.Kills, "foe", "Fights"), (AchievementCategory.Vehicles, "car", "Vehicles"),
        (AchievementCategory.Purchases, "shop", "Purchases"), (AchievementCategory.Collections, "magnet", "Collections"),
        (AchievementCategory.UseItems, "healing", "Used up"), (AchievementCategory.DestroyPDO, "fist", "Broken"),
        (AchievementCategory.Other, "star", "All the rest"),
    ];

    /// <summary>
    /// Each run of this builder makes its own button and AchievementPanel, and the paint callback
    /// captures that pair.
    /// </summary>
    private static readonly Template panel = new("Achievement", o =>
    {
        var button = new Button();
        var deed = new AchievementPanel { button = button, levelStar = Colours.Sun, emptyStar = Colours.Cream.Share(0.2f),
            baseColor = Colours.Cream, fullColor = Colours.Sun };
        var stars = Row(6, [.. Enumerable.Range(0, Stars).Select(_ => Icon("star", 28, Colours.Sun))]);
        // With inactive: true the search also finds stars that are hidden, so the array holds all
        // five.
        deed.stars = [.. stars.Object.FindAll<Pictogram>(inactive: true)];
        o.Add(new Stack());
        // The text for the rate has a fixed width of 130, so the bar beside it keeps its length
        // whatever the numbers are.
        o.Add(Row(20,
                Icon("star", 48, Colours.Cream).Out(out deed.icon),
                Column(8,
                    Row(12, Text("", Letters.Label, Colours.Cream).Out(out deed.achievementNameText), Room(), stars),
                    Row(16, Element.New("Progress", deed.rateSlider = new Bar { Colour = Colours.Cream }).Height(8).Grow(),
                        Text("", Letters.Small, Colours.Quiet, Fit.End).Out(out deed.rateText).Width(130))).Grow())
            .Pad(24, 0, 24, 0).Height(96).With(button).With(deed).On((pen, place) =>
            {
                // A waiting reward outranks selecting and hovering in the choice of colour. A
                // selected panel can still be told apart then by its outline.
                pen.Plate(place, deed.HasReward ? Colours.Sun.Share(0.22f) : Colours.Cream.Share(deed.IsSelected ? 0.17f : button.IsHovered ? 0.12f : 0.07f));
                pen.Facet(place, Colours.Cream.Share(0.035f));
                if (deed.IsSelected) pen.Outline(place, Colours.Sun, 4);
            }));
    });

    public static Element Make()
    {
        var view = new AchievementsView { itemViewPrefab = Prizes.Small, panelPrefab = panel };
        // This must be filled before the tree is built, because the categories there read it by
        // index. The buttons take no focus, so that it stays with the list.
        view.categoryButtons =
            [.. categories.Select(static one => new AchievementCategoryButton { category = one.Category, button = new Button { TakesFocus = false } })];
        return Layers(
            Evening.Ground(),
            Page("Achievements", Row(0, Turn("Q", -1), Gap(8), Turn("E", 1), Room(), Owned.Purse(outlivesScenes: true)),
                Row(32, Fit.Fill,
                    Column(4, [.. categories.Select((one, i) => Category(view.categoryButtons[i], one.Icon, one.Name))]).Width(290),
                    Scroll(Column(12).Out(out view.itemContentPanel)).Grow(),
                    Panel(Column(0,
                        Heading("").Out(out view.infoTitle), Gap(10),
                        Text("", Letters.Plain, Colours.Quiet).Out(out view.infoDescription), Gap(28),
                        Note("Waiting for you").Out(out view.rewardTitle), Note("The next star brings").Out(out view.nextTitle), Gap(10),
                        Row(12).Out(out view.contentHolder).Height(56).Fit(Fit.Start), Gap(16),
                        Note("What pearls are for"),
                        Room(),
                        Column(10,
                            Button("Take it", "Enter", view.AcceptReward).Out(out view.acceptButton),
                            Button("Take all of them", "A", view.AcceptAllRewards).Out(out view.acceptAllButton),
                            Button("Daily tasks", "T", view.DailyTasksButtonClick)))).Width(400)),
                Hint("Up+Down", "Choose"), Hint("Q+E", "Categories"))).Named("Achievements").With(view);

        // Makes a key hint that can also be clicked: Q hands -1 to view.Turn, and E hands it 1.
        Element Turn(string key, int way)
        {
            var button = new Button { Key = key, TakesFocus = false };
            button.Clicked += () => view.Turn(way);
            return Key(key).With(button);
        }
    }

    private static Element Category(AchievementCategoryButton category, string icon, string name)
    {
        // The plate behind the line is painted from the current states, while the colours of icon
        // and text are kept in the elements and have to be set by Show.
        var line = Row(16, Icon(icon, 28, Colours.Quiet).Out(out Pictogram sign), Text(name, Letters.Label, Colours.Quiet).Out(out Text text),
            Room(), Counter(out category.completed))
            .Pad(18, 0, 22, 0).Height(58).Named(name).With(category.button).With(category)
            .On((pen, place) => pen.Sign(place, Colours.Cream.Share(category.IsSelected ? 0.18f : category.button.IsHovered ? 0.08f : 0), Ends.Right));
        // Selection is reported by the category, hovering by the button, so Show listens to both.
        // It uses line, which must be assigned before Show is handed over.
        category.changed += Show;
        category.button.Look(Show);
        return line;

        void Show()
        {
            sign.Colour = text.Colour = category.IsSelected || category.button.IsHovered ? Colours.Cream : Colours.Quiet;
            // Setting the colours is not enough, because the plate depends on the same states and
            // is only painted anew on request.
            line.Redraw();
        }
    }
}
