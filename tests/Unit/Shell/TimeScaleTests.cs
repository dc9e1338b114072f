/*
 * Checks how TimeScaleManager settles requests from several sources. One test plays short strings
 * of pause, slow and resume steps and compares the scale and the pause flag left at the end; the
 * other unloads the scene of someone who paused and did not resume.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class TimeScaleTests
{
    /// <summary>P pauses, S slows, R resumes; each with the name of who does it.</summary>
    [Theory]
    [InlineData("Pa Pb Ra", 0, true)]
    [InlineData("Pa Pb Ra Rb", 1, false)]
    [InlineData("Pa Rb", 0, true)]
    [InlineData("Sa Sa Ra", 0.5f, false)]
    [InlineData("Sa Sa Ra Ra", 1, false)]
    [InlineData("Pa Sb", 0.5f, true)] // dying while a dialog is open
    [InlineData("Pa Sb Rb", 0, true)]
    [InlineData("Sa Pb Rb", 0.5f, false)] // time must not stand still for good after a dialog
    [InlineData("Pa Pa Ra", 1, false)]
    public void The_last_request_that_still_stands_decides(string steps, float scale, bool isPause)
    {
        var manager = new TimeScaleManager();
        new ShellWorld().Start(manager);
        // Requests belong to the one who made them: in "Pa Rb" the resume of b leaves the pause of
        // a standing. Slowing twice takes two resumes, pausing twice takes one.
        var changers = new Dictionary<char, Changer> { ['a'] = new(), ['b'] = new() };
        foreach (var step in steps.Split(' '))
            (step[0] switch { 'P' => manager.Pause, 'S' => manager.ReduceTimeScale, _ => (Action<ITimeScaleChanger>)manager.Resume })(changers[step[1]]);
        Assert.Equal((scale, isPause), (Time.Scale, manager.IsPause()));
    }

    [Fact]
    public void Whoever_goes_with_his_scene_does_not_leave_time_stopped()
    {
        var manager = new TimeScaleManager();
        var world = new ShellWorld().Start(manager).World;
        world.Scenes.Define("Dialog", scene => scene.Add("Dialog", o => o.Add(new Changer())));
        var dialog = world.Scenes.Add("Dialog");
        world.Scenes.Finish();
        manager.Pause(dialog.Find<Changer>()!);
        // No Resume follows: after one frame the manager must have dropped the request by itself.
        world.Scenes.Unload(dialog);
        world.Frame();
        Assert.Equal(1, Time.Scale);
    }

    private sealed class Changer : Behaviour, ITimeScaleChanger;
}
