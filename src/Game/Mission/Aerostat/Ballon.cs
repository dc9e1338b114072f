namespace Ostrel.Zelkor.Mission;

/// <summary>A balloon with its rope. It swells when it is filled and shrinks away when it pops.</summary>
public sealed class Ballon : Behaviour, IWithID
{
    /// <summary>Metres per second squared.</summary>
    public float LiftForce { get; set; }

    /// <summary>Where in the world the thing below it is held.</summary>
    public float LiftHeight { get; set; }

    internal float Acceleration = 1, RopeLenght = 2, startLiftForce = 2, blowAnimationTime = 0.5f;
    internal LineView ropeRenderer = null!;

    private IBollonBlow? bollonBlow;
    private Action? afterBlowAction;
    private float blowTimer, fillTimer;

    public int ID { get; internal set; }
    public float BlowAnimationTime => blowAnimationTime;
    public LineView RopeRenderer => ropeRenderer;

    public void FillBallon(IBollonBlow receiver)
    {
        (blowTimer, fillTimer, bollonBlow) = (0, 0, receiver);
        LiftForce = startLiftForce;
    }

    /// <summary>Pops, and does this when nothing is left of it.</summary>
    public void BlowAway(Action afterAction) => (afterBlowAction, blowTimer) = (afterAction, blowAnimationTime);

    /// <summary>Draws the rope down to a point.</summary>
    internal void PullRope(Vector3 from, Vector3 to)
    {
        ropeRenderer.Points.Clear();
        ropeRenderer.Points.AddRange([from, to]);
        ropeRenderer.Redraw();
    }

    protected override void OnCheck() => Require(blowAnimationTime > 0 && ropeRenderer is not null);

    protected override void OnStep()
    {
        if (fillTimer < blowAnimationTime) fillTimer += Time.Delta;
        if (blowTimer > 0 && (blowTimer -= Time.Delta) <= 0 && afterBlowAction is { } action)
        {
            afterBlowAction = null;
            bollonBlow?.OnBlow(this);
            action();
        }
        var size = afterBlowAction is null ? fillTimer / blowAnimationTime : blowTimer / blowAnimationTime;
        Transform.LocalScale = new(MathF.Max(0.01f, Maths.Clamp01(size)));
    }
}
