using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Asks the player how he likes the game. He can choose not to be asked again.</summary>
[Screen(SceneNames.Mission, Order = 90)]
internal static class RatePanel
{
    private const int Stars = 5;

    public static Element Make()
    {
        var view = new RateUsView { activeColor = Colours.Sun, nonActiveColor = Colours.Cream.Share(0.22f) };
        var stars = Row(14, [.. Enumerable.Range(1, Stars).Select(count => Star(view, count))]);
        view.rateStars = [.. stars.Object.FindAll<Pictogram>(inactive: true)];
        var comment = Input("").Out(out view.commentField);
        return Layers(
            QuestionDialog.Veil(),
            Panel(Column(0, Fit.Middle,
                Heading("Do you like it here?"), Gap(24),
                stars, Gap(28),
                Column(12, Note("What should be better?"), comment,
                    Row(12, Button("Send", "Enter", view.SendComment).Grow(), Button("Back", "Esc", view.CloseCommentPanel).Grow()))
                    .Width(560).Out(out view.commentPanel),
                Column(8,
                    // Enter postpones the question, because the player may still hold that key from the page before.
                    Button("Ask me later", "Enter", view.RememberLater),
                    Button("That many stars", "R", view.Rate),
                    Button("Never ask again", "N", view.NoThanks)).Width(560).Out(out var answers))).Width(680).At(0.5f, 0.46f).Enter(0))
            .Named("Rate").With(view).With(new UnlessWriting { Box = view.commentPanel, Answers = answers });
    }

    private static Element Star(RateUsView view, int count)
    {
        var button = new Button();
        button.Clicked += () => view.SetStars(count);
        var star = Layers(Icon("star", 64, Colours.Sun)).Pad(4).With(button);
        button.Look(() => star.Nudge(0, button.IsFocused ? 5 : 0));
        return star;
    }

    private sealed class UnlessWriting : Behaviour
    {
        internal required Element Box, Answers;

        protected override void OnFrame() => Answers.Show(!Box.Object.IsActive);
    }
}
