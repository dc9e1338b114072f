using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The player's statistics, one on each card.</summary>
[Screen(SceneNames.Global)]
internal static class StatisticsPage
{
    private static readonly Template line = new("Statistic", o =>
    {
        var panel = o.Add(new GameStatisticsViewPanel());
        // There is nothing to choose here. The buttons let arrow keys go from line to line, and the list scrolls with them.
        var stop = new Button();
        o.Add(new Stack());
        o.Add(Row(20,
            Icon("star", 40, Colours.Sun).Out(out panel.icon),
            Column(0,
                Text("", Letters.Label, Colours.Cream).Out(out panel.title),
                Text("", Letters.Small, Colours.Quiet).Out(out panel.description)).Grow(),
            Text("", Letters.Number, Colours.Sun, Fit.End).Out(out panel.value))
            .Pad(24, 14).With(stop).On((pen, place) => pen.Plate(place, Colours.Cream.Share(stop.IsFocused ? 0.2f : 0.06f))));
    });

    public static Element Make()
    {
        var view = new GameStatisticsView { panelTemplate = line };
        view.panelsRoot = Grid(2, 12);
        return Layers(Evening.Ground(), Page("Statistics", Room(), Scroll(view.panelsRoot), Hint("Up+Down", "Scroll"))).Named("Statistics").With(view);
    }
}
