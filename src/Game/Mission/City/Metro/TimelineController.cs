namespace Ostrel.Zelkor.Mission;

/// <summary>Where a camera is at a given time, and the point that it looks at. Both are relative to the place of the scene.</summary>
public readonly record struct TimelineKey(float Time, Vector3 Position, Vector3 LookAt);

/// <summary>Plays a short scene at a place, with a camera of its own, even while the game is paused.</summary>
public sealed class TimelineController : Behaviour
{
    private const float TimeForSkip = 2;

    internal TimelineKey[] timeline = [];
    internal CameraView timelineCamera = null!;

    private float activateTime;
    private ICutsceneUIController cutsceneUiController = null!;
    private ICameraManager cameraManagerInstance = null!;
    private Action? onStop;

    public bool IsActive { get; private set; }

    public void StartCutScene(ICutsceneUIController ui, ICameraManager camera, Transform place, Action? afterwards)
    {
        (cutsceneUiController, cameraManagerInstance, onStop) = (ui, camera, afterwards);
        Transform.Place(place.Position, place.Rotation);
        (activateTime, IsActive, timelineCamera.Object.IsActive) = (Time.WatchedNow, true, true);
        Show(0);
        cutsceneUiController.HideUi();
        cameraManagerInstance.SetCameraState(false);
    }

    public void StopCutScene()
    {
        ForceStop();
        onStop?.Invoke();
    }

    /// <summary>Ends the scene without calling back.</summary>
    public void ForceStop()
    {
        if (!IsActive) return;
        (IsActive, timelineCamera.Object.IsActive) = (false, false);
        cutsceneUiController.UnHideUi();
        cameraManagerInstance.SetCameraState(true);
    }

    protected override void OnCheck() => Require(timeline.Length > 1 && timelineCamera is not null);

    protected override void OnFrame()
    {
        if (!IsActive) return;
        var time = Time.WatchedNow - activateTime;
        if (time >= TimeForSkip) cutsceneUiController.ActivateSkipButton(StopCutScene);
        if (time >= timeline[^1].Time) StopCutScene();
        else Show(time);
    }

    private void Show(float time)
    {
        var next = 1;
        while (next < timeline.Length - 1 && timeline[next].Time <= time) next++;
        var (from, to) = (timeline[next - 1], timeline[next]);
        var share = Maths.SmoothStep(0, 1, Maths.InverseLerp(from.Time, to.Time, time));
        var eye = Transform.ToWorld(Maths.Lerp(from.Position, to.Position, share));
        timelineCamera.Transform.Place(eye, Maths.LookRotation(Transform.ToWorld(Maths.Lerp(from.LookAt, to.LookAt, share)) - eye));
    }
}
