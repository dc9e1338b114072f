/*
 * Builds the dialog and hands its picture, text and buttons to a YesNoView, which has to supply
 * the words because they start empty. Answer makes both answers and bundles their parts for the
 * view. Veil is also the backdrop of other panels, so changing it changes them too.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>A question above everything else, with one or two answers.</summary>
[Screen(SceneNames.Global, SceneNames.Mission, Order = 100)]
internal static class QuestionDialog
{
    public static Element Make()
    {
        var view = new YesNoView();
        return Layers(
            Veil(),
            Panel(Column(0,
                Element.New("Picture", new Image { KeepsAspect = true }).Height(290).Out(out view.topImage),
                Text("", Letters.Heading, Colours.Cream).Out(out view.messageText),
                Gap(32),
                Row(16, Answer("Enter", out view.firstButtonStaff), Answer("Esc", out view.secondButtonStaff)),
                Button("Close", "C").Out(out view.closeButton))).Width(680).At(0.5f, 0.46f).Enter(0)).Named("Question").With(view);
    }

    /// <summary>A dark layer that keeps keys and pointers from the elements below it.</summary>
    public static Element Veil() => Element.New("Veil").Block().On(static (pen, place) => pen.Plate(place, Colours.Ink.Share(0.62f), 0));

    /// <summary>
    /// Returns the element for the row and hands out its parts separately. The text is found inside
    /// the finished button, even if it is inactive, because Button does not hand it out.
    /// </summary>
    private static Element Answer(string key, out ButtonStaff staff)
    {
        var line = Button("", key, more: Icon("check", 28, Colours.Cream).Out(out Pictogram sign)).Grow().Out(out Button button);
        staff = new ButtonStaff { Button = button, ButtonText = line.Object.Find<Text>(inactive: true)!, ButtonImage = sign };
        return line;
    }
}
