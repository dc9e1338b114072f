/*
 * Draws a rope from a moving source to a fixed point. A shot stores its data and enters
 * Increasing; OnLateFrame then moves the state on by elapsed time, through Straightening to
 * Holding or Decreasing. RopePointsMaker supplies the points while the rope grows and straightens;
 * after that two ends are enough. Progress is measured from startTime, so a change of state has to
 * go through Enter, which sets both together.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The rope as it is seen: it shoots out in a spiral, pulls straight, and holds or comes back.</summary>
public sealed class RopeVisualController : Behaviour
{
    private const float IncreasingTime = 0.2f, StraighteningTime = 0.1f, Length = 1;

    internal LineView lineRenderer = null!;

    private readonly RopePointsMaker maker = new(MathF.PI / 5, 0.1f, 20, 0.1f);
    private RopeState state;
    private float startTime;
    private Transform? source;
    private Vector3 point;
    private Action? onTargetReached;
    private bool ropeFly;

    private enum RopeState
    {
        Disabled = 0,
        Increasing = 1,
        Decreasing = 2,
        Holding = 3,
        Straightening = 4,
    }

    /// <summary>Shoots a rope that lets go when it has reached the target.</summary>
    public void ShootRopeDrag(Transform source, Vector3 toPoint, Action? onTargetReached) => ShootRope(source, toPoint, onTargetReached, fly: false);

    /// <summary>Shoots a rope that holds until it is put away.</summary>
    public void ShootRopeFly(Transform source, Vector3 toPoint, Action? onTargetReached) => ShootRope(source, toPoint, onTargetReached, fly: true);

    /// <summary>
    /// The start time is copied too, so the rope goes on from the same moment of its animation. The
    /// curve is rebuilt because each controller has its own maker. A callback still waiting is then
    /// held by both controllers.
    /// </summary>
    public void CopySettingsFrom(RopeVisualController other)
    {
        (state, startTime, source, point, onTargetReached, ropeFly) = (other.state, other.startTime,
            other.source, other.point, other.onTargetReached, other.ropeFly);
        maker.CreateCurve(source is null ? 0 : Vector3.Distance(source.Position, point));
        lineRenderer.IsEnabled = state != RopeState.Disabled;
    }

    /// <summary>
    /// Drops a waiting callback without calling it.
    /// </summary>
    public void Disable()
    {
        (state, onTargetReached) = (RopeState.Disabled, null);
        lineRenderer.Points.Clear();
        lineRenderer.IsEnabled = false;
    }

    protected override void OnCheck() => Require(lineRenderer is not null);

    protected override void OnLateFrame()
    {
        if (state == RopeState.Disabled || !source.IsAlive) return;
        // Local Z now runs along the rope, so a point needs only a distance on that axis and a
        // small offset round it.
        Transform.Place(source.Position, Maths.LookRotation(point - source.Position, Vector3.UnitY, Transform.Rotation));
        var end = new Vector3(0, 0, Vector3.Distance(source.Position, point));
        switch (state)
        {
            case RopeState.Increasing:
                var grown = Progress(IncreasingTime);
                maker.Draw(lineRenderer.Points, grown, straight: 0);
                if (grown >= 1) Enter(RopeState.Straightening);
                break;
            case RopeState.Straightening:
                var pulled = Progress(StraighteningTime);
                maker.Draw(lineRenderer.Points, 1, pulled);
                if (pulled < 1) break;
                // The new state is entered and the callback cleared before the call, so the
                // callback may shoot or disable the rope without its changes being overwritten.
                Enter(ropeFly ? RopeState.Holding : RopeState.Decreasing);
                var reached = onTargetReached;
                onTargetReached = null;
                reached?.Invoke();
                break;
            case RopeState.Holding:
                lineRenderer.Stretch(default, end);
                break;
            case RopeState.Decreasing:
                // The rope comes back in the time it took to go out: with a distance of 5, after
                // 0.1 s, left is 0.5 and the end is at 2.5.
                var left = 1 - Progress(IncreasingTime);
                lineRenderer.Stretch(default, end * left);
                if (left <= 0) Disable();
                break;
        }
        lineRenderer.Redraw();
    }

    private void ShootRope(Transform source, Vector3 toPoint, Action? onTargetReached, bool fly)
    {
        (this.source, point, this.onTargetReached, ropeFly) = (source, toPoint, onTargetReached, fly);
        Enter(RopeState.Increasing);
        if (Vector3.Distance(source.Position, toPoint) is > Length and var distance) maker.CreateCurve(distance);
        lineRenderer.IsEnabled = true;
    }

    private void Enter(RopeState next) => (state, startTime) = (next, Time.Now);
    private float Progress(float time) => Maths.Clamp01((Time.Now - startTime) / time);
}

/// <summary>Makes the points of a rope: a spiral that becomes narrower and ends in a straight line.</summary>
internal sealed class RopePointsMaker(float phiSpeed, float maxR, float maxL, float dz)
{
    private readonly List<(float R, float Phi, float Z)> points = [];

    public void CreateCurve(float distance)
    {
        points.Clear();
        points.Add(default);
        // With the values the controller passes, a rope of 30 winds over its first 20 only, one
        // turn in ten steps of 0.1, and then runs straight. The radius shrinks from about 0.1 to
        // 0.
        var length = MathF.Min(maxL, distance);
        var slope = MathF.Tan(maxR / maxL);
        for (var i = 1; i <= (int)(length / dz); i++) points.Add((slope * (length - i * dz), i * phiSpeed, i * dz));
        points.Add((0, 0, distance));
    }

    /// <param name="share">The share of the rope that is out.</param>
    /// <param name="straight">How straight the spiral is pulled, from 0 to 1.</param>
    public void Draw(List<Vector3> into, float share, float straight)
    {
        into.Clear();
        if (points.Count == 0) return;
        // The points must be in order of Z: the first one at or past reach is cut to it and ends
        // the loop. With a length of 5 and a share of 0.5, the last point is at 2.5.
        var reach = points[^1].Z * share;
        foreach (var (r, phi, z) in points)
        {
            var (sin, cos) = MathF.SinCos(phi);
            into.Add(new(r * (1 - straight) * sin, r * (1 - straight) * cos, MathF.Min(z, reach)));
            if (z >= reach) return;
        }
    }
}
