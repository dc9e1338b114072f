/*
 * Builds the page of daily tasks: the list and the seven places for finished days on the left, the
 * chosen task with its reward and buttons on the right. Make creates DailyTaskPanelView and its
 * seven day items first, because the tree is built around them, and attaches the view last. Tasks
 * are made from the row template, while the days are fixed parts of the page, built by Day. Both
 * paint their state from the objects they belong to.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The five tasks for today, and the rewards for doing them on several days.</summary>
[Screen(SceneNames.Global)]
internal static class DailyTaskPage
{
    /// <summary>
    /// Button and task are made anew in each run, so each line paints only its own state.
    /// </summary>
    private static readonly Template row = new("Task", o =>
    {
        var button = new Button();
        var task = new DailyTaskItemView { button = button, baseColor = Colours.Cream, fullColor = Colours.Sun };
        o.Add(new Stack());
        o.Add(Row(20,
                Icon("star", 46, Colours.Cream).Out(out task.icon),
                Column(8,
                    Row(12, Text("", Letters.Label, Colours.Cream).Out(out task.taskNameText), Room(),
                        Icon("check", 24, Colours.Sky).Out(out task.doneMark), Text("", Letters.Label, Colours.Quiet).Out(out task.rateText)),
                    Element.New("Progress", task.rateSlider = new Bar { Colour = Colours.Cream }).Height(10)).Grow())
            .Pad(24, 0, 28, 0).Height(88).With(button).With(task).On((pen, place) =>
            {
                // A highlighted task keeps its yellow plate even when it is selected or hovered.
                // The outline is then what shows the selection.
                pen.Plate(place, task.IsHighlighted ? Colours.Sun.Share(0.22f)
                    : Colours.Cream.Share(task.IsSelected ? 0.17f : button.IsHovered ? 0.12f : 0.07f));
                pen.Facet(place, Colours.Cream.Share(0.035f));
                if (task.IsSelected) pen.Outline(place, Colours.Sun, 4);
            }));
    });

    public static Element Make()
    {
        var view = new DailyTaskPanelView { rewardItemViewPrefab = Prizes.Small, viewPanelPrefab = row };
        // The items must exist before the tree, since Day fills in their button, icons and text.
        // Seven of them share one row in equal widths.
        view.dayRewardUIItems = [.. Enumerable.Range(0, 7).Select(static _ => new DayRewardUIItem())];
        // The waiting note is stored twice: waitText for the words, and waitNote for the whole
        // row, so that the clock can be hidden along with them.
        return Layers(
            Evening.Ground(),
            Page("Daily tasks", Row(0, Room(), Owned.Purse(outlivesScenes: true)),
                Row(32, Fit.Fill,
                    Column(28,
                        Column(12).Out(out view.itemContentPanel),
                        Column(12,
                            Note("A day on which all five are done fills a place. Its gems are yours."),
                            Row(12, [.. view.dayRewardUIItems.Select(Day)]),
                            Note("What pearls are for"))).Grow(),
                    Panel(Column(0,
                        Heading("").Out(out view.dailyTaskHeader), Gap(10),
                        Text("", Letters.Plain, Colours.Quiet).Out(out view.dailyTaskDescription), Gap(28),
                        Note("For it you get").Out(out view.rewardHeaderText), Gap(10),
                        Row(12).Out(out view.contentHolder).Height(56).Fit(Fit.Start),
                        Room(),
                        Column(10,
                            Button("Take it", "Enter", view.GetReward).Out(out view.acceptButton),
                            Row(12, Icon("clock", 26, Colours.Sun), Note("").Out(out view.waitText).Grow()).Out(out view.waitNote),
                            Button("Another task", "V", view.OnReplaceClick, Icon("screen", 22, Colours.Quiet)).Out(out view.rewardAdsButtonContainer),
                            Button("Achievements", "T", view.OnAchievementsClick)))).Width(440)),
                Hint("Up+Down", "Choose"))).Named("Daily tasks").With(view);
    }

    /// <summary>
    /// Takes the index as its second parameter, which lets Select pass it along. The label counts
    /// from 1, so index 0 shows 1.
    /// </summary>
    private static Element Day(DayRewardUIItem day, int index)
    {
        var button = day.dayButton = new Button();
        // The gem and the check mark lie on the same spot, and the view gets both to choose what
        // is seen.
        return Column(4, Fit.Middle,
                Note($"{index + 1}"),
                Layers(
                    Icon("pearl", 40, Colours.Sky).Out(out day.gemIcon).At(0.5f, 0.5f),
                    Icon("check", 36, Colours.Cream).Out(out day.tookMark).At(0.5f, 0.5f)).Height(46),
                Text("", Letters.Label, Colours.Cream, Fit.Middle).Out(out day.amountText))
            .Pad(6, 4).Height(118).Grow().With(button).With(day).On((pen, place) =>
            {
                // Only a day with all tasks completed is yellow and gets an outline with the
                // focus. On other days the focus is not drawn.
                var isOpen = day.Status == DayStatus.AllTasksCompleted;
                pen.Plate(place, isOpen ? Colours.Sun.Share(0.28f) : Colours.Cream.Share(0.08f));
                if (button.IsFocused && isOpen) pen.Outline(place, Colours.Sun, 4);
            });
    }
}
