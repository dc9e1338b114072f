/*
 * Draws the screen effects for wind, low health, blows and the side from which harm came. Wind and
 * blood use pictures that are drawn once and shared through two static arrays, whereas the red
 * edges are gradients painted to fit the current size. The builders create hidden elements or
 * disabled images and hand them to UIAirEffect, HarmEdges and BloodEmitter. DrawnAhead prepares
 * both arrays in the background when the wind layer starts.
 */
using SkiaSharp;

namespace Ostrel.Zelkor.Content;

/// <summary>Effects on the screen for wind in fast flight, and for blows.</summary>
internal static partial class HudScreen
{
    private static readonly Picture[] streaks = [.. Enumerable.Range(0, 4).Select(Streaks)], blows = [.. Enumerable.Range(0, 6).Select(Blow)];

    private static Element Wind(CommonGameView view)
    {
        var layer = Element.New("Wind", new Image { IsEnabled = false }).Out(out Image image);
        // The effect gets its own copy of the array, so changes to its list do not reach the
        // shared one. DrawnAhead hangs on this element but prepares the blows as well.
        view.uiAirEffect = new UIAirEffect { image = image, sprites = [.. streaks] };
        return Ui.Layers(layer).With(view.uiAirEffect).With(new DrawnAhead());
    }

    /// <summary>Thin lines near the edges of the screen. The middle stays clear.</summary>
    private static Picture Streaks(int frame) => Picture.Draw(960, 540, canvas =>
    {
        // The four pictures use the seeds 1 to 4, which gives each its own pattern. An additional
        // draw from chance inside the loop would change all lines after it.
        var chance = new RandomSource(frame + 1);
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
        for (var i = 0; i < 46; i++)
        {
            var (sin, cos) = MathF.SinCos(chance.Next() * MathF.Tau);
            var (from, length) = (chance.Range(0.62f, 1f), chance.Range(0.12f, 0.4f));
            paint.StrokeWidth = chance.Range(1f, 3.2f);
            paint.Color = new SKColor(0xFF, 0xF6, 0xE6, (byte)chance.Range(50f, 130f));
            canvas.DrawLine(Edge(from), Edge(from + length), paint);

            // Share 1 lies on an ellipse larger than the picture, and the canvas cuts off the
            // rest. The smallest share, 0.62, is 347 pixels from the centre sideways and 248 up or
            // down, so the middle stays empty.
            SKPoint Edge(float share) => new(480 + cos * 560 * share, 270 + sin * 400 * share);
        }
    });

    /// <summary>Red edges of the screen, for a player with little health.</summary>
    private static Element Danger() => Element.New("Danger").On(static (pen, place) =>
    {
        // The clear end is the same coral with no opacity, so the band fades without changing its
        // hue. On a screen of 1920 by 1080 the bands are about 250 wide and 140 high, and they
        // overlap in the corners.
        var (edge, clear) = (Colours.Coral.Share(0.42f), Colours.Coral.Share(0));
        var (across, down) = (place.Width * 0.13f, place.Height * 0.13f);
        pen.Gradient(place with { Right = place.Left + across }, edge, clear, down: false);
        pen.Gradient(place with { Left = place.Right - across }, clear, edge, down: false);
        pen.Gradient(place with { Bottom = place.Top + down }, edge, clear);
        pen.Gradient(place with { Top = place.Bottom - down }, clear, edge);
    }).Show(false);

    /// <summary>A red edge on the side from which the player was hurt.</summary>
    private static Element Harm(CommonGameView view)
    {
        // The position in the array is the side: 0 left, 1 right, 2 top, 3 bottom. HarmEdges
        // receives them in this order.
        view.harmEdges = new HarmEdges { edges = [Edge(0), Edge(1), Edge(2), Edge(3)] };
        return Ui.Layers(view.harmEdges.edges).Named("Harm").With(view.harmEdges);

        static Element Edge(int side) => Element.New("Edge").On((pen, place) =>
        {
            var (edge, clear, across, down) = (Colours.Coral.Share(0.6f), Colours.Coral.Share(0), place.Width * 0.09f, place.Height * 0.11f);
            if (side == 0) pen.Gradient(place with { Right = place.Left + across }, edge, clear, down: false);
            else if (side == 1) pen.Gradient(place with { Left = place.Right - across }, clear, edge, down: false);
            else if (side == 2) pen.Gradient(place with { Bottom = place.Top + down }, edge, clear);
            else pen.Gradient(place with { Top = place.Bottom - down }, clear, edge);
        }).Show(false);
    }

    private static Element Blood(CommonGameView view)
    {
        var marks = new List<UIPseudoparticle>();
        var layer = Element.New("Blood");
        foreach (var blow in blows)
        {
            var mark = Element.New("Blow", new Image { Picture = blow, IsEnabled = false }).Free().Out(out Image image);
            marks.Add(new UIPseudoparticle { image = image });
            // The index ^1 is the particle added just above, so each image is driven by the object
            // that also stands in the emitter's list.
            layer.Add(mark.With(marks[^1]));
        }
        view.bloodEmitter = new BloodEmitter { bloodImagesList = marks, fadeTime = 0.9f };
        return layer.With(view.bloodEmitter);
    }

    /// <summary>A red splash of flat facets, for a blow.</summary>
    private static Picture Blow(int shape) => Picture.Draw(420, 420, canvas =>
    {
        var chance = new RandomSource(shape + 11);
        using var paint = new SKPaint { IsAntialias = true };
        // The second ring is drawn over the first at 0.6 of its size, which leaves a lighter rim
        // around a darker core.
        for (var ring = 0; ring < 2; ring++)
        {
            const int corners = 18;
            using var builder = new SKPathBuilder();
            for (var i = 0; i < corners; i++)
            {
                // A step is 20 degrees and the shift at most 4 either way. Neighbours stay at
                // least 12 degrees apart, so the outline never crosses itself.
                var (sin, cos) = MathF.SinCos((i + chance.Range(-0.2f, 0.2f)) / corners * MathF.Tau);
                // Even corners reach far and odd ones stay near, which makes nine spikes. The
                // longest is 200 from the centre at 210, so nothing leaves the picture of 420.
                var reach = (i % 2 == 0 ? chance.Range(120f, 200f) : chance.Range(55f, 85f)) * (ring == 0 ? 1 : 0.6f);
                var point = new SKPoint(210 + cos * reach, 210 + sin * reach);
                if (i == 0) builder.MoveTo(point);
                else builder.LineTo(point);
            }
            builder.Close();
            using var path = builder.Detach();
            paint.Color = ring == 0 ? new SKColor(0xFF, 0x6F, 0x52, 0x60) : new SKColor(0xE2, 0x45, 0x32, 0x70);
            canvas.DrawPath(path, paint);
        }
    });

    /// <summary>Draws the pictures in the background. Otherwise the game would stop for a moment when they are first needed.</summary>
    private sealed class DrawnAhead : Behaviour
    {
        protected override void OnStart()
        {
            if (World.PartIfPresent<DrawingPart>()?.Renderer is null) return;
            // The drawing code runs off the game's own thread here, so it should use nothing but
            // its number, constants and local objects, as Streaks and Blow do.
            foreach (var picture in streaks.Concat(blows)) World.Background.Run(picture.Prepare);
        }
    }
}
