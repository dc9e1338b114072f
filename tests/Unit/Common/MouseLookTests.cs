namespace Ostrel.Zelkor.Tests;

public sealed class MouseLookTests
{
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void The_same_way_of_the_hand_turns_the_view_by_the_same_angle_at_any_frame_rate(int framesPerSecond)
    {
        var world = new World().Equip();
        var inputs = new InputManager();
        world.Scenes.Define("Scene",
            scene => scene.AddContext(new SceneContext()),
            scene => scene.AddBeans("Inputs", inputs, Controls.Hands),
            scene => scene.AddBeans("Hud", o =>
            {
                var canvas = o.Add(new Canvas());
                canvas.Add(Ui.LookPad(out _));
            }));
        world.Scenes.Load("Scene");
        world.Scenes.Finish();
        var devices = world.Part<Input>();
        var (rate, turned) = (0f, 0f);
        inputs.SubscribeToInputEvent(InputType.Horizontal, value => rate = value, false);

        devices.Look(Vector2.Zero);
        for (var i = 0; i < 30; i++) world.Frame(1f / framesPerSecond);
        // A tenth of a second of steady movement, 300 steps of the mouse in all.
        var frames = framesPerSecond / 10;
        for (var i = 0; i <= frames; i++)
        {
            if (i < frames) devices.Look(new(300f / frames, 0));
            world.Frame(1f / framesPerSecond);
            turned -= rate * Controls.FastestTurn * world.Clock.SmoothDelta;
        }
        Assert.Equal(300 * 0.09f, turned, 0.1f);
    }
}
