/*
 * Checks the two stages that show a model on a page. The first test sends hand movements through
 * the input manager and measures how far the figure has turned, and the second projects a model
 * through the camera and compares its size on the screen with the element it was given.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class ModelPreviewTests
{
    /// <summary>A tenth of the screen in half a second, on slow and fast machines.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(60)]
    [InlineData(240)]
    public void A_figure_turns_with_the_hand_at_every_frame_rate(int rate)
    {
        const float Way = 0.1f, Seconds = 0.5f;
        var shell = new ShellWorld(deterministic: false);
        StandIn.Of<IUICameraManager>(("GetCameraRightDirection", static _ => Vector3.UnitX));
        var (inputs, stage) = (new InputManager(), new ShopModelPreviewManager { modelPreviewInfo = ShopStage.Turning, containerPrefab = ShopStage.Turntable });
        var world = shell.Start(inputs, new PoolManager(), stage).World;
        stage.StartShow(new Template("Figure", static o => o.Add(new ShownSize { High = new(1, 2, 1) })), Element.New("Stage"));
        world.Frame(1f / rate);
        inputs.RaiseInputEvent(InputType.TouchPadPress, 1);
        for (var frame = 0; frame < rate * Seconds; frame++)
        {
            // The way is shared out over the frames, 10 parts of 0.01 at 20 frames a second and 30
            // of about 0.0033 at 60, so the sum is equal at any rate.
            inputs.RaiseInputEvent(InputType.Horizontal, -Way / (rate * Seconds));
            world.Frame(1f / rate);
        }
        // The rotation sits two levels above the model. The angle has no sign, so this checks how
        // far it turned and not which way.
        var turned = Maths.Angle(stage.GetTargetModel()!.Parent!.Parent!.Transform.LocalRotation, Quaternion.Identity);
        Assert.InRange(turned, 40, 55);
    }

    /// <summary>Wherever it is to be seen, and however large it is, it fills that part of the page and does not reach beyond.</summary>
    [Theory]
    [InlineData(0.3f, 0.5f, 400, 600, 1, 3, 1)]
    [InlineData(0.7f, 0.4f, 600, 300, 1, 3, 1)]
    [InlineData(0.5f, 0.5f, 500, 500, 0.2f, 0.1f, 0.4f)]
    public void A_model_fits_into_its_part_of_the_page(float x, float y, float width, float height, float wide, float high, float deep)
    {
        var (camera, stage) = (new CameraView { FieldOfView = 40 }, new ModelPreviewManager { modelPreviewInfo = ShopStage.Turning, containerPrefab = ShopStage.Turntable });
        var world = new ShellWorld().Start(new InputManager(), new PoolManager(), camera, new UICameraManager { uiCamera = camera }, stage).World;
        camera.Transform.Place(new(5, -900, 3), Maths.Euler(10, 40, 0));
        world.Part<Canvases>().Resize(1280, 720);
        var (page, place) = (Element.New("Page"), Element.New("Place").Anchor(new(x, y), Vector2.Zero, new(width, height)));
        page.Add(place);
        world.Scenes.Active.Add("Canvas", o => o.Add(new Canvas()).Add(page));
        world.Frame();
        var size = new Vector3(wide, high, deep);
        // The model stands one unit above its own origin, so a stage that centred the origin
        // instead of the bounds would miss the middle. With a height of 3 that middle lies at 2.5.
        var thing = new Template("Thing", o => o.Add(new ShownSize { Low = new(-wide / 2, 1, -deep / 2), High = new(wide / 2, 1 + high, deep / 2) }));
        // A part without any size does no lasting harm.
        stage.StartShow(thing, Element.New("Nothing").Anchor(default, Vector2.Zero, Vector2.Zero));
        stage.StartShow(thing, place);
        world.Frame();

        var middle = stage.GetTargetModel()!.Transform.ToWorld(new(0, 1 + high / 2, 0));
        var seen = camera.ToScreen(middle);
        var (min, max) = place.Pixels;
        Assert.True(Vector2.Distance(new(seen.X, seen.Y), (min + max) / 2) < 2, $"{seen}");
        // Pixels per unit at the model's distance. The 20 degrees are half of the camera's field
        // of view of 40 and have to change with it.
        var scale = camera.Size.Y / (2 * MathF.Tan(20 * Maths.ToRadians) * seen.Z);
        // The tighter direction decides. Width counts as the larger of wide and deep because the
        // model turns: in the last case 0.4 of depth outweighs 0.2 of width and 0.1 of height.
        Assert.InRange(MathF.Max(MathF.Max(size.X, size.Z) * scale / (max.X - min.X), size.Y * scale / (max.Y - min.Y)), 0.9f, 1.02f);
        stage.StopShow();
        Assert.Null(stage.GetTargetModel());
    }
}
