/*
 * Plays a film to its end with the game's clock at 0 and the window out of focus for a while, and
 * counts how often the end is reported. Both ways to begin one, a quest's task and a ride, add to
 * the same counter, so one test can check both.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>Short scenes that the player watches while the game stands still.</summary>
public sealed class FilmTests
{
    private readonly TestWorld test = new();
    private int ends;

    /// <summary>The quest's scene takes 10 s, the ride down to the metro 3 s.</summary>
    [Theory, InlineData(true, 10), InlineData(false, 3)]
    public void A_film_waits_for_a_player_who_is_in_another_window(bool isInQuest, float seconds)
    {
        test.World.Equip();
        if (isInQuest) BeginScene(seconds);
        else BeginRide(seconds);
        var app = test.World.Part<App>();
        // A film must go on although the game's time stands still.
        test.World.Clock.Scale = 0;
        test.World.Run(1);
        app.SetFocus(false);
        // This is far longer than either film, so any of it that counted would end the film too
        // early.
        test.World.Run(60);
        app.SetFocus(true);
        // For 10 s: 1 + 8.8 = 9.8 s are seen, so it has not ended. With 0.4 s more it is 10.2 s,
        // and it must have ended once.
        test.World.Run(seconds - 1.2f);
        Assert.Equal(0, ends);
        test.World.Run(0.4f);
        Assert.Equal(1, ends);
        Assert.Empty(test.Problems);
    }

    private void BeginScene(float seconds)
    {
        var film = new CutScene { shots = [new(seconds, default, Vector3.UnitX, Vector3.UnitZ, Vector3.UnitZ)] };
        test.Add("Film", o =>
        {
            o.IsActive = false;
            film.view = o.Add("Camera").Add(new CameraView());
            o.Add(film);
        });
        var task = new TimelineTask { playableDirector = film };
        test.Add("Task").Add(task);
        task.MakeGlobalReference(new()
        {
            CameraManagerInstance = StandIn.Of<ICameraManager>(), SectorManagerInstance = StandIn.Of<ISectorManager>(),
            CutsceneUiControllerInstance = StandIn.Of<ICutsceneUIController>(),
        });
        task.StartTask(_ => ends++);
    }

    private void BeginRide(float seconds)
    {
        var film = new TimelineController { timeline = [new(0, default, Vector3.UnitZ), new(seconds, Vector3.UnitX, Vector3.UnitZ)] };
        var place = test.Add("Film", o =>
        {
            film.timelineCamera = o.Add("Camera").Add(new CameraView());
            o.Add(film);
        }).Transform;
        film.StartCutScene(StandIn.Of<ICutsceneUIController>(), StandIn.Of<ICameraManager>(), place, () => ends++);
    }
}
