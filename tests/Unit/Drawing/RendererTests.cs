using System.Reflection;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Ostrel.Zelkor.Tests;

[Collection("Window")]
public sealed class RendererTests
{
    [Fact]
    public void Every_material_of_the_game_is_understood_by_the_graphics_driver()
    {
        SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        using var window = new GameWindow("Test", 640, 360);
        var renderer = new Renderer(window.Gl);
        var materials = typeof(Finishes).Assembly.GetTypes().Append(typeof(Material)).Where(type => !type.ContainsGenericParameters)
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            .Where(field => field.FieldType == typeof(Material)).Select(field => (Material)field.GetValue(null)!).ToList();
        Assert.True(materials.Count > 10);
        foreach (var material in materials) renderer.Prepare(new Shape(new Mesh(), material));
    }

    [Fact]
    public void Whatever_becomes_of_the_window_and_the_quality_the_picture_comes_back()
    {
        SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        using var window = new GameWindow("Test", 640, 360);
        var test = new TestWorld();
        test.World.Equip(window: window);
        test.Add("Sky", o => o.Add(new SkyView { Plan = Daylight.At, Hour = 22 }));
        test.Add("Camera", o => o.At(0, 1.2f, -8).Add(new CameraView()));
        test.Add("Taxi", o => o.Draw(Cars.Taxi)).Turned(0, 40, 0);
        test.Add("Fire", o => o.At(0, 1, -3).Add(new LightView()));
        var drawing = test.World.Part<DrawingPart>();
        var mirror = new PictureTarget(64, 64);
        test.Add("Mirror", o => o.At(0, 1, 6).Turned(0, 180, 0).Add(new CameraView { Target = mirror, Order = 1 }));
        var (size, quality) = ((640, 360), new DrawingQuality());
        using var before = Draw(size, quality);

        (int, int)[] sizes = [(1, 1), (1920, 1080), (333, 1001)];
        DrawingQuality[] qualities = [new() { Scale = 0.5f, Samples = 1, ShadowTexels = 1024, SoftShadows = false, Bloom = false }, new() { Samples = 8, ShadowTexels = 4096 }];
        foreach (var other in sizes)
            foreach (var another in qualities) Draw(other, another).Dispose();

        using var after = Draw(size, quality);
        Assert.Equal(before.Bytes, after.Bytes);
        Assert.True(before.Pixels.Distinct().Count() > 100, "Nothing is to be seen.");
        Assert.Equal(GLEnum.NoError, window.Gl.GetError());
        Assert.Empty(test.Problems);

        SKBitmap Draw((int, int) window, DrawingQuality quality)
        {
            (drawing.Window, drawing.Quality) = (window, quality);
            test.World.Clock.Scale = 0; // the same moment each time
            test.World.Frame();
            test.World.Frame();
            return drawing.Renderer!.TakePicture();
        }
    }
}
