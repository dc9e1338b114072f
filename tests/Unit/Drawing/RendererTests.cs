/*
 * Draws real pictures without a screen and judges them by their pixels and by the triangles they
 * cost. All tests but the first follow one path: choose the offscreen driver, open a window, equip
 * a TestWorld with it, set the size and quality on DrawingPart, run frames, then take the picture
 * from its renderer. The renderer is read only after a first frame. Where pictures are compared
 * pixel by pixel the clock stands still, so that a difference can come only from what the test has
 * changed.
 */
using System.Reflection;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Ostrel.Zelkor.Tests;

/// <summary>
/// Tests of one collection do not run side by side, so those gathered under this name never have
/// their windows open at once.
/// </summary>
[Collection("Window")]
public sealed class RendererTests
{
    [WindowFact]
    public void Every_material_of_the_game_is_understood_by_the_graphics_driver()
    {
        // Must come before the window is made, since SDL reads this hint when its video part
        // starts.
        SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        using var window = new GameWindow("Test", 640, 360);
        var renderer = new Renderer(window.Gl);
        // Finds materials by reflection, so a new static Material field in this assembly is tested
        // without being listed here. Open generic types are left out because their static fields
        // cannot be read.
        var materials = typeof(Finishes).Assembly.GetTypes().Append(typeof(Material)).Where(type => !type.ContainsGenericParameters)
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            .Where(field => field.FieldType == typeof(Material)).Select(field => (Material)field.GetValue(null)!).ToList();
        // Guards against a search that finds nothing, with which the loop below would pass unseen.
        Assert.True(materials.Count > 10);
        foreach (var material in materials) renderer.Prepare(new Shape(new Mesh(), material));
    }

    [WindowFact]
    public void Whatever_becomes_of_the_window_and_the_quality_the_picture_comes_back()
    {
        SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        using var window = new GameWindow("Test", 640, 360);
        var test = new TestWorld();
        test.World.Equip(window: window);
        test.Add("Sky", o => o.Add(new SkyView { Plan = Daylight.At, Hour = 22 }));
        test.Add("Camera", o => o.At(0, 1.2f, -8).Add(new CameraView()));
        test.Add("Taxi", o => o.Draw(Content.Detour.Sculpture)).Turned(0, 40, 0);
        test.Add("Fire", o => o.At(0, 1, -3).Add(new LightView()));
        var drawing = test.World.Part<DrawingPart>();
        // A second camera with a target of its own, which keeps its 64 by 64 while the window
        // changes around it.
        var mirror = new PictureTarget(64, 64);
        test.Add("Mirror", o => o.At(0, 1, 6).Turned(0, 180, 0).Add(new CameraView { Target = mirror, Order = 1 }));
        var (size, quality) = ((640, 360), new DrawingQuality());
        using var before = Draw(size, quality);

        (int, int)[] sizes = [(1, 1), (1920, 1080), (333, 1001)];
        DrawingQuality[] qualities = [new() { Scale = 0.5f, Samples = 1, ShadowTexels = 1024, SoftShadows = false, Bloom = false }, new() { Samples = 8, ShadowTexels = 4096 }];
        // Six pictures, three sizes by two qualities, are drawn and thrown away only to make the
        // renderer change its targets over and over.
        foreach (var other in sizes)
            foreach (var another in qualities) Draw(other, another).Dispose();

        using var after = Draw(size, quality);
        Assert.Equal(before.Bytes, after.Bytes);
        // Two empty pictures would be equal as well, so the scene must also show more than 100
        // colours.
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

    [WindowFact]
    public void What_buildings_hide_is_left_out_and_nobody_sees_a_difference()
    {
        SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        using var window = new GameWindow("Test", 640, 360);
        var test = new TestWorld();
        test.World.Equip(window: window);
        test.World.Clock.Scale = 0;
        test.Add("Sky", o => o.Add(new SkyView { Plan = Daylight.At, Hour = 10 }));
        var camera = test.Add("Camera", o => o.Add(new CameraView()));
        var drawing = test.World.Part<DrawingPart>();
        (drawing.Window, drawing.Quality) = ((640, 360), new() { Samples = 1, ShadowTexels = 1024 });
        var city = TownGrowth.Town.Data.Scenery;
        // The same city with every list of walls emptied, so that nothing can hide anything. The
        // outer array keeps its length, one entry for each of the city's.
        var glass = city with { Walls = [.. city.Walls.Select(_ => Array.Empty<Wall>())] };
        string[] places = ["centre", "park", "roofs"];

        var all = Look(glass);
        var seen = Look(city);
        // Only the first place, the centre, has to become cheaper: of 1,000,000 triangles fewer
        // than 600,000 may be left. The other places are judged by their pixels alone.
        Assert.True(seen[0].Triangles < all[0].Triangles * 0.6f, $"Of {all[0].Triangles} triangles, {seen[0].Triangles} are still drawn.");
        for (var i = 0; i < places.Length; i++)
        {
            // Up to 59 of the 230,400 pixels may differ.
            var others = seen[i].Picture.Pixels.Zip(all[i].Picture.Pixels).Count(pixel => pixel.First != pixel.Second);
            Assert.True(others < 60, $"{others} pixels have changed at {places[i]}.");
        }

        List<(SKBitmap Picture, int Triangles)> Look(Scenery scenery)
        {
            var shown = test.Add("City", o => o.Add(new SceneryView { Scenery = scenery }));
            List<(SKBitmap, int)> pictures = [];
            foreach (var place in places)
            {
                // The places are beginnings of view names, and First throws if no view starts so.
                var view = CityView.All.First(view => view.Name.StartsWith(place, StringComparison.Ordinal)).InStreet(TownGrowth.Town.Networks);
                camera.Transform.Place(view.Eye, Maths.LookRotation(view.Target - view.Eye));
                // Frames are run until the renderer is warm, and one more gives both the picture
                // and the triangle count, so neither comes from a half-prepared scene.
                do test.World.Frame();
                while (!drawing.Renderer!.IsWarm);
                test.World.Frame();
                pictures.Add((drawing.Renderer.TakePicture(), drawing.Cost.Triangles));
            }
            // The city is taken away and a frame is drawn without it, so that the next call does
            // not show two cities in one another.
            shown.Destroy();
            test.World.Frame();
            return pictures;
        }
    }

    [WindowFact]
    public void Shadows_that_grow_share_by_share_end_up_like_those_drawn_at_once()
    {
        SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        using var window = new GameWindow("Test", 640, 360);
        var test = new TestWorld();
        test.World.Equip(window: window);
        test.World.Clock.Scale = 0;
        var sky = test.Add("Sky", o => o.Add(new SkyView { Plan = Daylight.At, Hour = 10 })).Need<SkyView>();
        var camera = test.Add("Camera", o => o.Add(new CameraView()));
        var drawing = test.World.Part<DrawingPart>();
        var usual = new DrawingQuality { Samples = 1, ShadowTexels = 1024 };
        (drawing.Window, drawing.Quality) = ((640, 360), usual);
        test.Add("City", o => o.Add(new SceneryView { Scenery = TownGrowth.Town.Data.Scenery with { } }));
        var view = CityView.All.First(static view => view.Name.StartsWith("roofs", StringComparison.Ordinal)).InStreet(TownGrowth.Town.Networks);
        camera.Transform.Place(view.Eye, Maths.LookRotation(view.Target - view.Eye));
        do test.World.Frame();
        while (!drawing.Renderer!.IsWarm);

        // A small move of the camera and of the sun makes the shadows old without a change of
        // quality. The assertion after the next frame makes sure of it, for otherwise the loop
        // would have nothing to watch.
        camera.Transform.Position += new Vector3(25, 0, 10);
        sky.Hour += 0.03f;
        test.World.Frame();
        Assert.True(drawing.Renderer.HasOldShadows);
        var most = 0;
        while (drawing.Renderer.HasOldShadows)
        {
            test.World.Frame();
            // Keeps the dearest frame of the renewal, to be measured against the cost of a frame
            // in which no shadow is old.
            most = Math.Max(most, drawing.Cost.Triangles);
        }
        test.World.Frame();
        var usually = drawing.Cost.Triangles;
        var grown = drawing.Renderer.TakePicture().Pixels;
        // Going to another shadow size and back makes the renderer draw all shadows afresh in a
        // single frame, which gives both the picture and the cost to compare with.
        drawing.Quality = usual with { ShadowTexels = 512 };
        test.World.Frame();
        drawing.Quality = usual;
        test.World.Frame();
        var atOnce = drawing.Cost.Triangles;
        Assert.False(drawing.Renderer.HasOldShadows);
        var others = drawing.Renderer.TakePicture().Pixels.Zip(grown).Count(static pixel => pixel.First != pixel.Second);
        Assert.True(others == 0, $"{others} pixels differ.");
        // The dearest frame may add less than a fifth of what drawing all at once adds. If a usual
        // frame has 100,000 triangles and the full one 200,000, the peak must stay below 120,000.
        Assert.True((most - usually) * 5 < atOnce - usually, $"Shadows add {most - usually} triangles to a picture, and {atOnce - usually} when all are drawn at once.");
    }

    [WindowFact]
    public void Everything_keeps_its_place_when_others_come_and_go()
    {
        SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        using var window = new GameWindow("Test", 320, 180);
        var test = new TestWorld();
        test.World.Equip(window: window);
        test.World.Clock.Scale = 0;
        // Shadows are off here and bloom is off below, so that a row does not alter the pixels of
        // its neighbours.
        test.Add("Camera", o => o.At(0, 1, -12).Add(new CameraView { Background = Vector4.UnitW, ShowsShadows = false }));
        test.Add("Floor", o => o.Add(new MeshView { Shape = Box(0xFFFFFF, new(-9, -0.2f, -9), new(9, 0, 9)) }));
        // The rows stand at one depth, at heights 0 to 0.8, 1.5 to 2.3 and 3 to 3.8, so none
        // covers another.
        var (red, green, blue) = (Row(0xFF0000, 0), Row(0x00FF00, 1.5f), Row(0x0000FF, 3));
        var drawing = test.World.Part<DrawingPart>();
        (drawing.Window, drawing.Quality) = ((320, 180), new() { Samples = 1, ShadowTexels = 512, Bloom = false });

        // Rows leave and return in changing company, and the last round repeats the first, so each
        // must come back exactly as it was.
        SceneObject[][] rounds = [[red, green, blue], [blue], [red, blue], [green], [red, green, blue]];
        Dictionary<SceneObject, int> whole = [];
        foreach (var shown in rounds)
        {
            foreach (var row in (SceneObject[])[red, green, blue]) row.IsActive = shown.Contains(row);
            test.World.Frame();
            test.World.Frame();
            using var picture = drawing.Renderer!.TakePicture();
            int Pixels(Func<SKColor, bool> ofColour) => picture.Pixels.Count(ofColour);
            // The colour must outweigh the other two together, which keeps the white floor out:
            // grey 200, 200, 200 fails as 400 is not below 200, while 180, 40, 40 passes.
            Check(red, Pixels(static p => p.Red > 60 && p.Green + p.Blue < p.Red));
            Check(green, Pixels(static p => p.Green > 60 && p.Red + p.Blue < p.Green));
            Check(blue, Pixels(static p => p.Blue > 60 && p.Red + p.Green < p.Blue));

            void Check(SceneObject row, int pixels)
            {
                // A hidden row must leave no pixel. The first time a row is shown its count is
                // stored and must exceed 100; each later time TryAdd refuses, and the count must
                // equal the stored one.
                if (!shown.Contains(row)) Assert.Equal(0, pixels);
                else if (!whole.TryAdd(row, pixels)) Assert.Equal(whole[row], pixels);
                else Assert.True(pixels > 100, $"{pixels} pixels");
            }
        }
        Assert.Empty(test.Problems);

        SceneObject Row(uint colour, float high)
        {
            var shape = Box(colour, new(-0.4f, 0, -0.4f), new(0.4f, 0.8f, 0.4f));
            return test.Add("Row", row =>
            {
                // The height also sets the number of boxes: 3 for red, 5 for green (i stays below
                // 4.5) and 6 for blue. Rows mixed up with each other would therefore show in the
                // counts.
                for (var i = 0; i < 3 + high; i++) row.Add("Box", o => o.At(i * 1.5f - 3, high, 0).Add(new MeshView { Shape = shape }));
            });
        }

        static Shape Box(uint colour, Vector3 low, Vector3 high)
        {
            var mesh = new Mesh();
            mesh.Box(low, high, Mesh.Rgb(colour));
            return new Shape(mesh, Material.Plain);
        }
    }

    [WindowFact]
    public void What_comes_or_goes_at_a_distance_fades()
    {
        SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        using var window = new GameWindow("Test", 320, 180);
        var test = new TestWorld();
        test.World.Equip(window: window);
        test.Add("Camera", o => o.At(0, 1, -20).Add(new CameraView { FieldOfView = 20, Background = Vector4.UnitW }));
        var drawing = test.World.Part<DrawingPart>();
        (drawing.Window, drawing.Quality) = ((320, 180), new() { Samples = 1 });
        // One frame without her, so that she comes into a picture that is already running.
        test.World.Frame();

        var ana = test.Add("Ana", o => Casting.Police(woman: true).Add(o, OnFoot.Controller));
        // The frames add up, from left to right: the first value is taken after 15 frames, when
        // she is still fading in, the second after 35.
        var (coming, whole) = (LightAfter(15), LightAfter(20));
        Assert.InRange(coming, whole * 0.2f, whole * 0.8f);
        ana.Destroy();
        Assert.InRange(LightAfter(15), whole * 0.2f, whole * 0.8f);
        // Again 35 frames in all, now since she was destroyed. The background is black, so light
        // of exactly 0 means that nothing of her is left.
        Assert.Equal(0, LightAfter(20));

        // Somebody who has just come must not be missing from a talk, in which time stands still.
        test.Add("Ana again", o => Casting.Police(woman: true).Add(o, OnFoot.Controller));
        // She gets a single frame before time stops, and two frames later must be there as fully
        // as after the whole fade.
        test.World.Frame();
        test.World.Clock.Scale = 0;
        Assert.InRange(LightAfter(2), whole * 0.9f, whole * 1.1f);
        Assert.Empty(test.Problems);

        // Adds up the red, green and blue of all pixels. Even an all-white picture gives only 320
        // * 180 * 765 = 44,064,000, which fits the int that Sum counts in.
        float LightAfter(int frames)
        {
            while (frames-- > 0) test.World.Frame();
            using var picture = drawing.Renderer!.TakePicture();
            return picture.Pixels.Sum(static pixel => pixel.Red + pixel.Green + pixel.Blue);
        }
    }
}
