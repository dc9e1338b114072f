/*
 * Checks the hidden gesture that brings up the build's label: six steps sideways, with no long
 * pause and no clear step up between them. The test feeds scroll events straight into the input
 * manager and looks at the label after each stage.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class BuildDataTests
{
    [Fact]
    public void The_build_shows_itself_after_a_long_way_sideways_without_a_step_up()
    {
        var label = new Text("", Letters.Plain, Colours.Cream);
        var world = new CommonWorld(scene => scene.AddBeans("Build", o =>
        {
            o.Add(new Canvas()).Add(Element.New("Line", label).Show(false));
            o.Add(new InputManager());
            o.Add(new BuildData { label = label, buildInfo = new("a1b2", "nightly", "2030-01-01", BuildingType.Auto) });
        }));
        var inputs = world.Bean<IInputManager>();
        // A player looks at the city again and again.
        for (var look = 0; look < 3; look++)
        {
            Roll(4);
            // The pause must wipe out the four steps before it, or the second look would already
            // bring the count to eight.
            world.World.Run(2.1f);
        }
        Assert.False(label.Element.Object.IsActive);
        Roll(5);
        inputs.RaiseInputEvent(InputType.VerticalScrollMap, 0.003f); // a trembling hand
        Assert.False(label.Element.Object.IsActive);
        // This has to start the count anew. Otherwise the five steps that follow would be the
        // sixth to the tenth, and the label would show too early.
        inputs.RaiseInputEvent(InputType.VerticalScrollMap, 0.5f);
        Roll(5);
        Assert.False(label.Element.Object.IsActive);
        // The sixth step since the push upwards.
        Roll(1);
        Assert.True(label.Element.Object.IsActive);
        Assert.Equal("rev. a1b2, date: 2030-01-01, pkg: nightly ", label.Value);

        // The channel tells changes only, and a step back to 0 adds nothing.
        void Roll(int steps)
        {
            for (var i = 0; i < steps; i++)
            {
                inputs.RaiseInputEvent(InputType.HorizontalScrollMap, 1);
                inputs.RaiseInputEvent(InputType.HorizontalScrollMap, 0);
            }
        }
    }
}
