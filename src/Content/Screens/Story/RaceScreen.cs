/*
 * Builds the result screen of a race and attaches a RaceResultsView to its root. The time and the
 * results start as empty texts, which the view holds together with the button.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The result of a race.</summary>
[Screen(SceneNames.Mission)]
internal static class RaceScreen
{
    public static Element Make()
    {
        // Comes first, because Out writes into its fields during building.
        var view = new RaceResultsView();
        return Layers(
            Evening.Ground(),
            Column(0, Fit.Middle,
                Row(16, Icon("race", 64, Colours.Sun), Text("", Letters.Title, Colours.Cream).Out(out view.timeText)).Enter(0),
                Gap(24),
                Panel(Text("", Letters.Heading, Colours.Cream).Out(out view.resultsText)).Width(520).Enter(1),
                Gap(32),
                Button("Continue", "Enter").Width(300).Out(out view.continueButton).Enter(4)).At(0.5f, 0.45f)).Named("Race results").With(view);
    }
}
