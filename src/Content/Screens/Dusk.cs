using SkiaSharp;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// The background of pages without a scene behind them: a blurred view over the roofs of Port Marisol
/// in the evening. It was taken with <c>--views -60:92:-210>-260:34:180@19.2</c>.
/// </summary>
internal static class Dusk
{
    private const int Width = 640, Height = 360;

    private static readonly Picture picture = Picture.Draw(Width, Height, Paint);

    public static Element Ground() => Element.New("Dusk").Block().On(static (pen, place) =>
    {
        pen.Picture(picture, place, towards: new(0.5f, 0.5f));
        pen.Gradient(place, Colours.Ink.Share(0.25f), Colours.Ink.Share(0.5f)); // darker, because there is text on it
    });

    private static void Paint(SKCanvas canvas)
    {
        using var stream = typeof(Dusk).Assembly.GetManifestResourceStream("dusk.jpg")!;
        using var bitmap = SKBitmap.Decode(stream);
        canvas.DrawBitmap(bitmap, SKRect.Create(Width, Height), new SKSamplingOptions(SKFilterMode.Linear));
    }
}
