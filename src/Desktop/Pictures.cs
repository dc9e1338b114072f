/*
 * Writes what the renderer shows as PNG files. SaveViews loads the city, moves one camera from
 * view to view and hands each settled frame to Save. Save also reports a blank picture to the
 * world, which lets a strict run fail.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Ostrel.Zelkor.Desktop;

internal static class Pictures
{
    /// <summary>Saves a picture of the window. Does nothing if there is no window.</summary>
    public static void Save(World world, string folder, string name)
    {
        if (world.Part<DrawingPart>().Renderer is not { } renderer) return;
        using var picture = renderer.TakePicture();
        // A blank picture is reported but still saved.
        if (IsEmpty(picture)) world.Report(new InvalidOperationException("Nothing is drawn."), name);
        Directory.CreateDirectory(folder);
        using var file = File.Create(Path.Combine(folder, name + ".png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 90);
    }

    /// <summary>
    /// Empty means that all pixels equal the first, whatever its colour.
    /// </summary>
    private static bool IsEmpty(SKBitmap picture)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        return !pixels.ContainsAnyExcept(pixels[0]);
    }

    /// <summary>Saves pictures of the city from named views or from any point.</summary>
    public static void SaveViews(World world, GameWindow window, string folder, string[] names)
    {
        world.Part<DrawingPart>().Window = (window.Width, window.Height);
        world.Scenes.Load(SceneNames.PortMarisol);
        // Completes the loading, so that Active is the city when the camera is added.
        world.Scenes.Finish();
        var scene = world.Scenes.Active;
        var camera = scene.Add("Camera", o => o.Add(new CameraView())).Need<CameraView>();
        foreach (var view in names.SelectMany(CityView.Named).Distinct().Select(view => view.InStreet(TownGrowth.Town.Networks)))
        {
            camera.FieldOfView = view.Angle * Maths.ToDegrees;
            camera.Transform.Place(view.Eye, Maths.LookRotation(view.Target - view.Eye));
            scene.Find<SkyView>()!.Hour = view.Hour;
            // Draws at least once, and goes on while the renderer is not warm or still has old
            // shadows. Without a renderer one pass is enough.
            do world.Frame();
            while (world.Part<DrawingPart>().Renderer is { IsWarm: false } or { HasOldShadows: true });
            world.Frame();
            Save(world, folder, view.Name);
        }
    }
}
