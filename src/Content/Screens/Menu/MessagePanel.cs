using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>A short message, for example that something is not possible at the moment.</summary>
[Screen(SceneNames.Global, Order = 70)]
internal static class MessagePanel
{
    public static Element Make()
    {
        var view = new MessageView();
        return Layers(
            QuestionDialog.Veil(),
            Panel(Column(32, Text("", Letters.Heading, Colours.Cream).Out(out view.messageText), Button("All right", "Enter", view.Close)))
                .Width(560).At(0.5f, 0.46f).Enter(0)).Named("Message").With(view);
    }
}
