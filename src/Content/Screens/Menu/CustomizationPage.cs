/*
 * Builds the page on which the player chooses a body: the row of types with title and description
 * on the left, and an empty stage on the right. CustomizationUIView gets the tile template and the
 * mannequin, and fills the parts that Out stores in its fields.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Shows the player, and lets him choose another body.</summary>
[Screen(SceneNames.Global)]
internal static class CustomizationPage
{
    private static readonly Template tile = new("Body type", o =>
    {
        var button = new Button();
        var type = new TypeButtonView { button = button };
        o.Add(new Stack());
        o.Add(Icon("person", 64, Colours.Cream).Out(out type.image).Fit(Fit.Middle).Pad(28).Width(120).Height(120).With(button).With(type).On((pen, place) =>
        {
            // The ink below keeps the tile dark enough over the scene, and the cream above it
            // shows the state. Selecting outranks hovering.
            pen.Plate(place, Colours.Ink.Share(0.55f));
            pen.Plate(place, Colours.Cream.Share(type.IsSelected ? 0.17f : button.IsHovered ? 0.12f : 0.06f));
            if (type.IsSelected) pen.Outline(place, Colours.Sun, 4);
        }));
    });

    public static Element Make()
    {
        var view = new CustomizationUIView { typeButton = tile, playerMannequin = Mannequin.Double };
        // The stage draws nothing itself. The view takes its area as playerviewRect.
        return Layers(
            ShopPage.Shade(),
            Page("Who are you?", Room(),
                Row(24, Fit.Fill,
                    Column(0, Row(14).Out(out view.content), Gap(32),
                        Text("", Letters.Title, Colours.Cream).Out(out view.typeTitle), Gap(8),
                        Text("", Letters.Plain, Colours.Quiet).Out(out view.typeDescription), Gap(36),
                        Button("That is me", "Enter", view.OnSelectButtonClick).Width(360).Fit(Fit.Start), Room()).Width(560),
                    Element.New("Stage").Grow().Out(out view.playerviewRect)),
                Hint("Left+Right", "Choose"), Hint("Esc", "Back"))).Named("Customization").With(view);
    }
}
