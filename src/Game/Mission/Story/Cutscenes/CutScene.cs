namespace Ostrel.Zelkor.Mission;

/// <summary>One picture of a cut scene: the camera glides from one place to another and looks from one point to another.</summary>
public readonly record struct Shot(float Seconds, Vector3 From, Vector3 To, Vector3 LookFrom, Vector3 LookTo);

/// <summary>
/// Plays pictures one after the other with a camera of its own, in real time: the game may stand still meanwhile. Its object
/// is active only while it plays.
/// </summary>
public sealed class CutScene : Behaviour
{
    internal CameraView view = null!;
    internal Shot[] shots = [];

    /// <summary>Things that appear during the scene, and the seconds after which they do.</summary>
    internal (float Time, SceneObject Thing)[] cues = [];

    /// <summary>The hour of the day, 0 to 24, to which the scene sets the clock. With null the clock goes on as before.</summary>
    internal float? hour;

    /// <summary>Finds the thing that the scene shows, if it may be anywhere. The camera then stands at its height and turns to it.</summary>
    internal Func<Vector3?>? subject;

    private float started, moment;

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since it began.</summary>
    public float Played => Time.WatchedNow - started;

    public float Duration => shots.Sum(static shot => shot.Seconds);
    public Transform Camera => view.Transform;

    public void Play()
    {
        (IsPlaying, started, moment) = (true, Time.WatchedNow, Time.Now);
        foreach (var (_, thing) in cues) thing.IsActive = false;
        Object.IsActive = true;
        Film(true);
        if (hour is { } wanted && World.Scenes.Find<SkyView>() is { } sky) sky.Hour = wanted;
        Show(0);
    }

    public void Stop()
    {
        if (IsPlaying) Film(false);
        IsPlaying = false;
        Object.IsActive = false;
    }

    /// <summary>Some things are switched on only for the player's own cameras. This switches them on for the camera of the scene.</summary>
    private void Film(bool isFilmed)
    {
        foreach (var lod in World.Scenes.Find<CustomLodHelper>()?.Entities ?? [])
        {
            if (!lod.IsAlive) continue;
            lod.IsFilmed = isFilmed;
            lod.UpdateLodState();
        }
    }

    protected override void OnCheck() => Require(view is not null && shots.Length > 0);

    protected override void OnFrame() => Show(Played);

    private void Show(float time)
    {
        view.Moment = moment + time;
        foreach (var (at, thing) in cues)
            if (time >= at && !thing.IsActive) thing.IsActive = true;
        foreach (var shot in shots)
        {
            if (time > shot.Seconds && shot != shots[^1])
            {
                time -= shot.Seconds;
                continue;
            }
            var share = Maths.SmoothStep(0, 1, Maths.Clamp01(time / shot.Seconds));
            var (place, goal) = (Maths.Lerp(shot.From, shot.To, share), Maths.Lerp(shot.LookFrom, shot.LookTo, share));
            if (subject?.Invoke() is { } found) (place.Y, goal) = (found.Y, found);
            view.Transform.Place(place, Maths.LookRotation(goal - place));
            return;
        }
    }
}
