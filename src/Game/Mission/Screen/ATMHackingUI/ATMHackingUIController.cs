/*
 * Judges whether the handle on the view keeps to a line of connected points. SetCriticalDistance
 * has to come before SetScheme, which draws the line in the matching width and puts the handle at
 * the start. After that CheckDistance tests the way covered since the previous call, and
 * CheckDestination tells whether the end is reached. Opening the view switches the camera state
 * off and pauses the game, and closing it undoes both.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class ATMHackingUIController : BaseUIController, IATMHackingUIController, ITimeScaleChanger
{
    /// <summary>
    /// The number of points on the hand's path that are checked for each critical distance, so that a quick hand cannot jump from one part
    /// of the line to another.
    /// </summary>
    private const int DeltaCount = 10;

    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IATMHackingView atmHackingView = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private Vector2[] scheme = [];
    private int time;
    private float criticalDistance;
    private Vector2 lastPosition;

    private Vector2 HandlePosition => atmHackingView.GetHandlePosition() is var handle ? new(handle.X, handle.Y) : default;

    public override void OnOpen()
    {
        base.OnOpen();
        cameraManager.SetCameraState(false);
        timeScaleManager.Pause(this);
    }

    public override void OnClose()
    {
        base.OnClose();
        cameraManager.SetCameraState(true);
        timeScaleManager.Resume(this);
    }

    public void SetCriticalDistance(float value) =>
        criticalDistance = value > 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "No hand is that steady.");

    /// <summary>
    /// Needs at least one point, as the first is the start. The array is kept without a copy, so
    /// the caller should not change it afterwards.
    /// </summary>
    public void SetScheme(Vector2[] points)
    {
        scheme = points;
        atmHackingView.ClearGraphicScheme();
        atmHackingView.CreateGraphicScheme(scheme, criticalDistance * 2);
        // The start must be known before ResetScheme, which moves the handle there.
        atmHackingView.SetStartHandlePosition(new(scheme[0], 0));
        ResetScheme();
    }

    public void ResetScheme()
    {
        atmHackingView.ResetPosition();
        // Otherwise the next check would test the jump back to the start as if the hand had made
        // it.
        lastPosition = HandlePosition;
    }

    public bool CheckDistance()
    {
        var position = HandlePosition;
        var way = position - lastPosition;
        var (length, delta) = (way.Length(), criticalDistance / DeltaCount);
        // Walks along the straight way in small steps. With a critical distance of 20 the step is
        // 2, so a move of 7 is tested at 2, 4 and 6, and then at its end.
        for (var done = delta; done < length; done += delta)
            if (!IsOnTrack(lastPosition + way * (done / length))) return false;
        lastPosition = position;
        return IsOnTrack(position);
    }

    public bool CheckDestination() => CheckDestination(HandlePosition);

    public void SetTime(float seconds)
    {
        // Rounds down to whole seconds and never below 0: 59.9 shows as 59. The view is written to
        // only when this number changes.
        var whole = Math.Max(0, (int)MathF.Floor(seconds));
        if (whole == time) return;
        time = whole;
        atmHackingView.SetTime(time);
    }

    private bool CheckDestination(Vector2 position) => scheme.Length > 0 && Vector2.Distance(position, scheme[^1]) < criticalDistance;

    private bool IsOnTrack(Vector2 position)
    {
        for (var i = 0; i + 1 < scheme.Length; i++)
        {
            var (way, from) = (scheme[i + 1] - scheme[i], position - scheme[i]);
            var length = way.Length();
            // Two equal points have no direction, and dividing by their distance would spoil the
            // result.
            if (length == 0) continue;
            way /= length;
            // The direction has length 1 here, so the cross product is the distance to the endless
            // line through both points.
            if (MathF.Abs(way.X * from.Y - way.Y * from.X) > criticalDistance) continue;
            // How far along the part the hand is. For a part from (0, 0) to (100, 0) and a
            // critical distance of 10, the position (40, 6) is 40 along and on the line. At (-5,
            // 6) it is before the beginning, but 7.8 away from it, and still passes.
            var along = Vector2.Dot(way, from);
            // Each part of the line has a round beginning.
            if (along < 0 ? from.Length() < criticalDistance : along <= length) return true;
        }
        // The end of the line is round as well, because a quick hand goes a little too far.
        return CheckDestination(position);
    }
}
