/*
 * Builds the station database from a few arguments for each music station. Music turns them into
 * initials and numbered track names, and Logo paints the initials with SkiaSharp. Patrol is put
 * together by hand, since its clips are takes of one call instead of numbered tracks.
 */
using SkiaSharp;

namespace Ostrel.Zelkor.Content;

/// <summary>The radio stations of Port Marisol.</summary>
internal static class RadioStations
{
    public static readonly SoundClip Silence = new("silence", () => new(new short[Sounds.Rate * 7])) { Seconds = 7 };

    public static RadioStationDatabase All { get; } = new()
    {
        entities =
        [
            Music("Brass Harbour", "funk", 0xE2503A, 3),
            Music("Night Chrome", "wave", 0x8A5BD6, 3),
            Music("Slow Tide", "lofi", 0x2F9C95, 3),
            Music("Undertow", "surf", 0xF2C14E, 3),
            new() { stationName = "Patrol", logoSprite = Logo("P", 0x3E6C8F), typeOfRadio = RadioType.RadioSet, audioClips = [.. Audio.Takes("radio.call")] },
        ],
    };

    /// <summary>
    /// "Brass Harbour", "funk" and 3 give the logo BH and the clips radio.funk.1 to radio.funk.3.
    /// Two spaces in a row would leave an empty word without a first letter.
    /// </summary>
    private static RadioStationInfo Music(string name, string scores, uint colour, int tracks) => new()
    {
        stationName = name,
        logoSprite = Logo(string.Concat(name.Split(' ').Select(word => word[0])), colour),
        typeOfRadio = RadioType.Radio,
        audioClips = [.. Enumerable.Range(1, tracks).Select(track => Audio.Music($"radio.{scores}.{track}"))],
    };

    /// <summary>The station's letters on a plate of its colour, with radio waves.</summary>
    private static Picture Logo(string letters, uint colour) => Picture.Draw(128, 128, canvas =>
    {
        // The station colours have no alpha bits, so without this the plate would be transparent.
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(colour | 0xFF000000) };
        canvas.DrawRoundRect(4, 4, 120, 120, 26, 26, paint);
        paint.Color = SKColors.White.WithAlpha(70);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 7;
        // All three rings have their centre at (64, 32), with radii of 20, 40 and 60. Angles run
        // clockwise from the right, so the arcs open downwards.
        for (var ring = 1; ring <= 3; ring++) canvas.DrawArc(SKRect.Create(64 - ring * 20, 20 - ring * 20 + 12, ring * 40, ring * 40), 25, 130, false, paint);
        paint.Style = SKPaintStyle.Fill;
        paint.Color = new SKColor(0xFF151A2D);
        using var file = typeof(RadioStations).Assembly.GetManifestResourceStream("loud");
        using var font = new SKFont(SKTypeface.FromStream(file), 62);
        canvas.DrawText(letters, 64, 104, SKTextAlign.Center, font, paint);
    });
}
