using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The middle of the screen: the crosshair, a sign for a hit, and the heat of the weapon.</summary>
internal static class Sight
{
    public static Element Make(DefaultView view)
    {
        view.crosshairParts =
        [
            Stroke(new(18, 0)), Stroke(new(-18, 0)), Stroke(new(0, 18)), Stroke(new(0, -18)), Stroke(default),
        ];
        return Layers(
            Element.New("Crosshair").Width(2).Height(2).Free()
                .Add(Layers(view.crosshairParts).Free().Out(out view.free), Barred().Out(out view.blocked)).Out(out view.crosshair),
            Hit(view).Free(),
            Heat(view).At(0.5f, 0.5f)).Named("Sight");
    }

    /// <summary>A short line that points to the middle of the crosshair, or the point in its middle.</summary>
    private static Element Stroke(Vector2 at)
    {
        var along = at == default ? default : Maths.Normalise(at) * 6;
        var stroke = Draw(24, 24, (pen, place) =>
        {
            // On an element, y grows downwards.
            var way = along with { Y = -along.Y };
            foreach (var (colour, width) in ((Colour, float)[])[(Colours.Ink.Share(0.75f), 7), (Colours.Cream, 3.5f)])
                pen.Line(place.Middle - way, place.Middle + way, colour, at == default ? width + 1 : width);
        }).Free();
        stroke.AnchoredPosition = at;
        return stroke;
    }

    /// <summary>The sign that replaces the crosshair if something would stop the shot. It is no red cross, because that means a hit.</summary>
    private static Element Barred() => Draw(64, 64, static (pen, place) =>
    {
        var slash = new Vector2(1, -1) * 12;
        foreach (var (colour, width, inset) in ((Colour, float, float)[])[(Colours.Ink.Share(0.75f), 11, 8), (Colours.Cream, 5, 11)])
        {
            pen.Ring(place.Inset(inset), colour, width);
            pen.Line(place.Middle - slash, place.Middle + slash, colour, width);
        }
    }).Free().Show(false);

    private static Element Hit(DefaultView view)
    {
        view.hitMarkImages = [Icon("close", 62, Colours.Cream).Object.Need<Pictogram>()];
        return Layers([.. view.hitMarkImages.Select(static image => image.Element)]).Width(64).Height(64).Named("Hit").Out(out view.hitMark).Show(false);
    }

    private static Element Heat(DefaultView view)
    {
        view.heatProgress = new HeatProgress { normal = Part(Colours.Cream), overclock = Part(Colours.Coral) };
        return Layers(
            view.heatProgress.normal.Need<Element>(), view.heatProgress.overclock.Need<Element>(),
            Text("", Letters.Key, Colours.Coral).Out(out view.heatProgress.overclockText).At(0.5f, -0.26f))
            .Width(150).Height(150).Named("Heat").With(view.heatProgress);

        static HeatPart Part(Colour colour)
        {
            Arc heat = new() { Colour = colour }, back = new() { Colour = colour };
            var part = new HeatPart { heatProgress = heat, heatProgressBack = back };
            Layers(Element.New("Back", back), Element.New("Heat", heat)).With(part);
            return part;
        }
    }

    private sealed class Arc : Visual, IArc
    {
        private float from, length, opacity = 1;

        public required Colour Colour { get; init; }
        public float Opacity { set => Change(ref opacity, value); }

        public void Show(float from, float length)
        {
            Change(ref this.from, from);
            Change(ref this.length, length);
        }

        protected override void Paint(Pen pen, Area place) => pen.Arc(place, Colour.Share(opacity), from, length, 7);
    }
}
