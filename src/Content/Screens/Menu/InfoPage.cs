using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The music of the radio, and the people who made the game.</summary>
[Screen(SceneNames.Global)]
internal static class InfoPage
{
    private static readonly Template heading = Line("Heading", Letters.Heading, 22), clip = Line("Line", Letters.Plain, 4);

    public static Element Make()
    {
        var view = new InfoView
        {
            titleInfoPrefab = heading, clipInfoPrefab = clip,
            customInfos = [new(null, "Zelkor", IsTitle: true), new(null, "AboutZelkor1"), new(null, "AboutZelkor2"), new(null, "AboutZelkor3")],
        };
        return Layers(Evening.Ground(), Page("About the game", Room(), Scroll(Column(4).Out(out view.contentTransform)), Hint("Up+Down", "Scroll")))
            .Named("Info").With(view);
    }

    private static Template Line(string name, Lettering letters, float above) => new(name, o =>
    {
        // There is nothing to choose here. The buttons let arrow keys go from line to line, and the list scrolls with them.
        var (item, stop) = (new InfoItem(), new Button());
        o.Add(new Stack());
        o.Add(Row(16, Element.New("Sign", item.titleImage = new Image { KeepsAspect = true }).Width(56).Height(56),
            Text("", letters, Colours.Cream).Out(out item.titleText))
            .Pad(20, above, 20, 4).With(stop).With(item).On((pen, place) =>
            {
                if (stop.IsFocused) pen.Plate(place, Colours.Cream.Share(0.08f));
            }));
    });
}
