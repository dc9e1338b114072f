using System.Globalization;

namespace Ostrel.Zelkor.Mission;

/// <summary>Saves what the player sees as a picture in his picture folder.</summary>
public static class ScreenshotHelper
{
    /// <summary>Call it at the end of a frame, when everything has been drawn.</summary>
    /// <returns>The new file. Null where nothing is drawn.</returns>
    /// <exception cref="IOException">It could not be written.</exception>
    public static string? CaptureScreenshot(World world)
    {
        if (world.Part<DrawingPart>().Renderer is not { } renderer) return null;
        var path = NewFile(world.Part<UserFolders>().Pictures, DateTime.Now);
        renderer.SavePicture(path);
        return path;
    }

    /// <summary>Named after the moment. A second picture in the same second gets a number.</summary>
    public static string NewFile(string folder, DateTime now)
    {
        var name = now.ToString("'screen_'yyyy-MM-dd_HH-mm-ss", CultureInfo.InvariantCulture);
        var path = Path.Combine(folder, name + ".png");
        for (var i = 2; File.Exists(path); i++) path = Path.Combine(folder, $"{name}_{i}.png");
        return path;
    }
}
