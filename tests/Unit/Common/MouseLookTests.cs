/*
 * Drives real input devices frame by frame and checks what the input manager tells its subscribers
 * about looking, changing weapons, sprinting and diving. Each test gets a scene with a small HUD
 * from Open, subscribes to one input type, then moves, presses or turns something and runs frames.
 * Nothing is expected to arrive before a frame has run, so the frames between the steps are part
 * of each test.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class MouseLookTests
{
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void The_same_way_of_the_hand_turns_the_view_by_the_same_angle_at_any_frame_rate(int framesPerSecond)
    {
        var (world, inputs) = Open();
        var devices = world.Part<Input>();
        var (rate, turned) = (0f, 0f);
        inputs.SubscribeToInputEvent(InputType.Horizontal, value => rate = value, false);

        devices.Look(Vector2.Zero);
        // Idle frames first, so that the start of the scene has no part in the measured turn.
        for (var i = 0; i < 30; i++) world.Frame(1f / framesPerSecond);
        // A tenth of a second of steady movement, 300 steps of the mouse in all.
        var frames = framesPerSecond / 10;
        // One frame more than there are movements: the last has no new movement but still adds
        // what the view turns in it. At 30 frames per second that is 3 movements of 100 steps and
        // 4 frames summed, at 144 it is 14 movements of about 21.4.
        for (var i = 0; i <= frames; i++)
        {
            if (i < frames) devices.Look(new(300f / frames, 0));
            world.Frame(1f / framesPerSecond);
            // The subscriber only keeps the latest rate, so the angle has to be summed up here,
            // frame by frame, as rate times top speed times time.
            turned -= rate * Controls.FastestTurn * world.Clock.SmoothDelta;
        }
        // 300 steps at 0.09 each make 27, whatever the frame rate, give or take 0.1.
        Assert.Equal(300 * 0.09f, turned, 0.1f);
    }

    [Fact]
    public void Playing_with_keys_and_mouse_allocates_nothing()
    {
        var (world, inputs) = Open();
        var devices = world.Part<Input>();
        var frame = 0;
        inputs.SubscribeToInputEvent(InputType.Horizontal, static _ => { }, false);
        devices.Press(Keys.W);
        TestWorld.AssertNoGarbage(() =>
        {
            for (var i = 0; i < 10; i++)
            {
                // The counter lives outside the delegate and goes up here, before the checks below
                // read it. A run of ten frames thus sees it go from 1 to 10: Space is let go at 5
                // and pressed at 10, while W stays down throughout.
                devices.Look(new(frame++ % 7, 0));
                if (frame % 10 == 0) devices.Press(Keys.Space);
                if (frame % 10 == 5) devices.Release(Keys.Space);
                world.Frame();
            }
        });
    }

    [Fact]
    public void The_wheel_leads_through_the_weapons_both_ways()
    {
        var (world, inputs) = Open();
        var heard = new List<float>();
        inputs.SubscribeToInputEvent(InputType.ChangeWeapon, heard.Add, false);
        for (var i = 0; i < 10; i++) world.Frame();
        // Whatever was reported while the scene settled is thrown away, so only the wheel is left
        // in the list.
        heard.Clear();
        foreach (var notch in (int[])[-1, 1])
        {
            world.Part<Input>().TurnWheel(notch);
            // Enough frames for the value to fall back to 0 before the next notch. The list
            // therefore reads 1, 0 for the notch of -1, then -1, 0 for the notch of 1.
            for (var i = 0; i < 5; i++) world.Frame();
        }
        Assert.Equal([1, 0, -1, 0], heard);
    }

    /// <summary>Touchpads and fine wheels tell of a notch in many small parts, and a quick hand turns several at once.</summary>
    [Theory, InlineData(3, 1), InlineData(1, 3), InlineData(0.1f, 30), InlineData(0.05f, 60)]
    public void Three_notches_change_three_weapons_on_every_wheel(float part, int parts)
    {
        // Part times parts is three in each case, for example 0.1 thirty times, so small parts
        // must be added up and a big one must be split.
        var (world, inputs) = Open();
        var changes = 0;
        // A change is followed by a return to 0, which must not count as another.
        inputs.SubscribeToInputEvent(InputType.ChangeWeapon, value => changes += value != 0 ? 1 : 0, false);
        for (var i = 0; i < 10; i++) world.Frame();
        changes = 0;
        for (var i = 0; i < parts; i++)
        {
            world.Part<Input>().TurnWheel(-part);
            world.Frame();
            world.Frame();
        }
        // Three notches in one turn come out one after another, with a 0 between them. The two
        // frames in the loop may be too few for that, so more follow.
        for (var i = 0; i < 5; i++) world.Frame();
        Assert.Equal(3, changes);
    }

    [Fact]
    public void Whoever_holds_the_key_before_its_button_is_there_need_not_press_it_again()
    {
        var (world, inputs) = Open();
        var heard = new List<float>();
        inputs.SubscribeToInputEvent(InputType.Sprint, heard.Add, false);
        // The button is found by its setting, so another one in the HUD with TakesHeldKey could be
        // picked instead. Its object is switched off before the key goes down, which is the case
        // under test.
        var button = world.Scenes.FindAll<InputButton>().First(static button => button.TakesHeldKey).Object;
        button.IsActive = false;
        world.Part<Input>().Press(Keys.LeftShift);
        for (var i = 0; i < 5; i++) world.Frame();
        Assert.Empty(heard);
        button.IsActive = true;
        for (var i = 0; i < 5; i++) world.Frame();
        world.Part<Input>().Release(Keys.LeftShift);
        for (var i = 0; i < 5; i++) world.Frame();
        // Five frames of holding give a single 1, and letting go gives the 0.
        Assert.Equal([1, 0], heard);
    }

    /// <summary>Held since before there was water, or only tapped.</summary>
    [Theory, InlineData(Keys.C, -1, true), InlineData(Keys.C, -1, false), InlineData(Keys.Space, 1, false)]
    public void The_keys_to_dive_and_to_come_up_count_whenever_and_however_they_are_pressed(Keys key, float way, bool isHeldBefore)
    {
        var (world, inputs) = Open();
        var (keys, heard, down) = (world.Part<Input>(), new List<float>(), 0);
        var button = world.Scenes.FindAll<InputButton>().First(static button => button.Type is InputType.Dive).Object;
        button.IsActive = false;
        if (isHeldBefore) keys.Press(key);
        for (var i = 0; i < 5; i++) world.Frame();
        // Subscribing only after the idle frames keeps anything they might report out of the list.
        inputs.SubscribeToInputEvent(InputType.Dive, heard.Add, false);
        button.IsActive = true;
        if (!isHeldBefore) keys.Press(key);
        world.Frame();
        keys.Release(key);
        // Counts the frames from the release until the closing 0 has come. The limit of 200 lets a
        // value that never ends fail at the assertions below instead of hanging the run.
        for (; heard.Count < 2 && down < 200; down++) world.Frame();
        Assert.Equal([way, 0], heard);
        // The key was down for a single frame after the button appeared, yet the value must last
        // between half a second and a second.
        Assert.InRange(down * Clock.Step, 0.5f, 1);
    }

    /// <summary>
    /// Builds the scene the tests share and returns once it is fully loaded, so that callers can
    /// subscribe and search for buttons at once. The HUD holds just the controls the tests need,
    /// and two of them are looked up by Type or TakesHeldKey; keep those settings when changing it.
    /// </summary>
    private static (World, IInputManager) Open()
    {
        var world = new World().Equip();
        var inputs = new InputManager();
        world.Scenes.Define("Scene",
            scene => scene.AddContext(new SceneContext()),
            scene => scene.AddBeans("Inputs", inputs, Controls.Hands),
            scene => scene.AddBeans("Hud", o => o.Add(new Canvas()).Add(Ui.Layers(Ui.LookPad(out _), Ui.MoveStick(), Ui.ActionTile("leap", InputType.Jump),
                Ui.Hint("X", "Weapons").At(1, 1).With(new Button { TakesFocus = false }).With(new InputButton { Type = InputType.ChangeWeapon, Sensitivity = 1, RaiseOnUp = true, Key = Keys.X }),
                Ui.Row(0).With(new InputButton { Type = InputType.Sprint, RaiseOnUp = true, Key = Keys.LeftShift, TakesHeldKey = true }),
                Ui.Row(0).With(new InputButton { Type = InputType.Dive })))));
        world.Scenes.Load("Scene");
        world.Scenes.Finish();
        return (world, inputs);
    }
}
