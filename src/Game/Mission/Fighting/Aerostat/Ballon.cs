namespace Ostrel.Zelkor.Mission;

/// <summary>A balloon with its rope. It swells when it is filled and bursts when it pops.</summary>
public sealed class Ballon : Behaviour, IWithID
{
    private const float
        BurstTime = 0.08f, // seconds in which it swells before it bursts
        BurstSize = 1.3f; // its size at the end of them, as a multiple

    /// <summary>Metres per second squared.</summary>
    public float LiftForce { get; set; }

    /// <summary>The height in the world at which the load is held.</summary>
    public float LiftHeight { get; set; }

    internal float Acceleration = 1, RopeLenght = 2, startLiftForce = 2, blowAnimationTime = 0.5f;
    internal LineView ropeRenderer = null!;

    /// <summary>The skin that swells, and what is seen and heard when it bursts.</summary>
    internal MeshView skin = null!;
    internal ParticleView shreds = null!;
    internal SoundSource bang = null!;
    internal uint[] colours = [];

    private IBollonBlow? bollonBlow;
    private Action? afterBlowAction;
    private Transform? load;
    private Vector3 localAttachPoint;
    private float blowTimer, fillTimer;

    public int ID { get; internal set; }
    public float BlowAnimationTime => blowAnimationTime;
    public LineView RopeRenderer => ropeRenderer;

    public void FillBallon(IBollonBlow receiver)
    {
        (blowTimer, fillTimer, bollonBlow, load) = (0, 0, receiver, null);
        LiftForce = startLiftForce;
        if (colours.Length > 0) skin.Paint(World.Random.Pick(colours));
        Swell();
    }

    /// <summary>Pops the balloon, and calls the action when nothing is left of it.</summary>
    public void BlowAway(Action afterAction)
    {
        (afterBlowAction, blowTimer, load) = (afterAction, blowAnimationTime, null);
        // The owner is told at once, because the load may hang on another balloon before the last shred of this one has fallen.
        bollonBlow?.OnBlow(this);
    }

    /// <summary>Draws the rope down to a point.</summary>
    internal void PullRope(Vector3 from, Vector3 to) => ropeRenderer.Stretch(from, to);

    /// <summary>From now on the balloon floats above this point of its load.</summary>
    internal void Carry(Transform load, Vector3 localAttachPoint)
    {
        (this.load, this.localAttachPoint) = (load, localAttachPoint);
        Follow();
    }

    protected override void OnCheck() =>
        Require(blowAnimationTime > BurstTime && ropeRenderer is not null && skin is not null && shreds is not null && bang is not null);

    protected override void OnStep()
    {
        if (blowTimer <= 0)
        {
            fillTimer = MathF.Min(fillTimer + Time.Delta, blowAnimationTime);
            return;
        }
        if ((blowTimer -= Time.Delta) > 0 || afterBlowAction is not { } action) return;
        afterBlowAction = null;
        action();
    }

    /// <summary>Follows the load after each frame, because bodies move smoothly between the physics steps.</summary>
    protected override void OnLateFrame()
    {
        Follow();
        Swell();
    }

    private void Follow()
    {
        if (!load.IsAlive) return;
        var attachPoint = load!.ToWorld(localAttachPoint);
        Transform.Position = attachPoint + Vector3.UnitY * RopeLenght;
        PullRope(Transform.Position, attachPoint);
    }

    private void Swell()
    {
        var burst = (blowAnimationTime - blowTimer) / BurstTime;
        var isWhole = blowTimer <= 0 || burst < 1;
        if (skin.IsEnabled && !isWhole)
        {
            shreds.Play();
            bang.Play();
        }
        skin.IsEnabled = isWhole;
        skin.Transform.LocalScale = new(blowTimer > 0 ? Maths.Lerp(1, BurstSize, burst)
            : MathF.Max(0.05f, Maths.SmoothStep(0, 1, fillTimer / blowAnimationTime)));
    }
}
