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
            inputs.RaiseInputEvent(InputType.Horizontal, -Way / (rate * Seconds));
            world.Frame(1f / rate);
        }
        var turned = Maths.Angle(stage.GetTargetModel()!.Parent!.Parent!.Transform.LocalRotation, Quaternion.Identity);
        Assert.InRange(turned, 40, 55);
    }
}
