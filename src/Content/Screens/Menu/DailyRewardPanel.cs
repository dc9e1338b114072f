/*
 * Builds the panel with the presents for each day. Make only provides the frame and an empty
 * contentPlace, and hands DailyRewardView three templates that nest: a row holds days, and a day
 * holds presents in its rewardListPlace. The buttons call the view to take the present or to
 * close.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The presents for each day on which the player starts the game.</summary>
[Screen(SceneNames.Global, Order = 80)]
internal static class DailyRewardPanel
{
    private static readonly Template row = new("Days", o => o.Add(new Flow { Gap = 12 }));

    private static readonly Template present = new("Present", o =>
    {
        var view = Prizes.View();
        o.Add(new Stack());
        o.Add(Column(4, Fit.Middle, Icon("gift", 44, Colours.Sun).Out(out view.icon),
            Text("", Letters.Label, Colours.Cream, Fit.Middle).Out(out view.amountLabel)).Width(112));
        // The view is added last, when its icon and label are already set.
        o.Add(view);
    });

    private static readonly Template day = new("Day", o =>
    {
        var item = new DayRewardsContainerUIItem();
        o.Add(new Element()).Grow(); // days side by side are equally wide
        o.Add(new Stack());
        // The place for presents has a fixed height of 86, so days are equally high whatever they
        // hold.
        o.Add(Column(10,
                Row(10, Text("", Letters.Small, Colours.Quiet).Out(out item.dayText), Room(), Icon("check", 22, Colours.Sky).Out(out item.acceptedMark)),
                Row(0, Room(), Row(4).Out(out item.rewardListPlace), Room()).Height(86))
            .Pad(18, 12).With(item).On((pen, place) =>
            {
                // The current day is tested first, so it stays bright even if it also counts as
                // missed. Missed days are fainter than ordinary ones.
                pen.Plate(place, Colours.Cream.Share(item.IsCurrent ? 0.18f : item.IsMissed ? 0.03f : 0.08f));
                if (item.IsCurrent) pen.Outline(place, Colours.Sun, 4);
            }));
    });

    public static Element Make()
    {
        var view = new DailyRewardView { rowUIPrefab = row, dayRewardsContainerUIPrefab = day, rewardUIPrefab = present };
        return Layers(
            QuestionDialog.Veil(),
            Panel(Column(0,
                Heading("Good to see you"), Gap(8),
                Note("Something waits here every day."), Gap(24),
                Column(12).Out(out view.contentPlace), Gap(28),
                Row(16, Button("Take it", "Enter", view.AcceptButtonPressed).Grow(), Button("Later", "Esc", view.Close).Grow())))
                    .Width(660).At(0.5f, 0.46f).Enter(0))
            .Named("Daily reward").With(view);
    }
}
