namespace Ostrel.Zelkor.Mission;

/// <summary>A long fall: the body glides where it faces, turns to where the keys point, and falls ever faster.</summary>
public sealed class FreeFallMovementController(LayerMask ground)
{
    private const float GlideSpeed = 10, MaxVelocity = 20, StopMaxVelocity = 10, additionalGravity = 1.8f, animationDampTime = 0.5f;

    /// <summary>How fast the glide changes, so that it begins without a jerk.</summary>
    private const float GlideAcceleration = 25;

    /// <summary>
    /// Lying on an edge, with nothing below his middle, he trembles. He has landed when he gets no further than so many metres in so many seconds.
    /// </summary>
    private const float WedgedTime = 0.3f, WedgedReach = 0.25f;

    private static readonly int forwardInputHash = Animator.Hash("YInput"), sideInputHash = Animator.Hash("XInput");

    private readonly Vector3 gravityDelta = Physics.Gravity * 0.01f;
    private readonly float sqrGravity = (Physics.Gravity * additionalGravity).LengthSquared();
    private Body controlledRigidbody = null!;
    private Transform controlledTransform = null!;
    private Animator controlledAnimator = null!;
    private Vector3 delta, glide, restPosition;
    private float restTime, lastFallSpeed;
    private bool isOnGround;

    /// <summary>How fast it last fell, downwards negative, also when the ground has just stopped it.</summary>
    public float FallSpeed { get; private set; }

    public void Init(Body rigidbody, Transform transform, Animator animator)
    {
        (controlledRigidbody, controlledTransform, controlledAnimator) = (rigidbody, transform, animator);
        (delta, glide, restPosition, restTime, isOnGround) = (default, rigidbody.Velocity with { Y = 0 }, transform.Position, 0, false);
        FallSpeed = lastFallSpeed = rigidbody.Velocity.Y;
    }

    /// <summary>Lets the body go: at rest on the ground, not too fast in the air.</summary>
    public void DeInit()
    {
        if (!controlledRigidbody.IsAlive) return;
        var velocity = controlledRigidbody.Velocity;
        controlledRigidbody.Velocity = isOnGround ? default : Shorten(velocity, StopMaxVelocity);
    }

    public bool IsOnGround() => isOnGround;

    /// <summary>One physics step.</summary>
    public void MoveProcess(in GlideInput input)
    {
        var (velocity, position) = (controlledRigidbody.Velocity, controlledTransform.Position);
        var wanted = input.Ahead * input.ForwardInput + input.ToTheRight * input.SideInput;
        controlledTransform.Forward = Maths.Lerp(controlledTransform.Forward, wanted, Time.Delta) with { Y = 0 };

        var ahead = Maths.Normalise(controlledTransform.Forward with { Y = 0 });
        glide = Maths.MoveTowards(glide, ahead * (GlideSpeed * (1 + Vector3.Dot(ahead, Maths.Normalise(wanted)))), GlideAcceleration * Time.Delta);
        if (delta.LengthSquared() < sqrGravity) delta += gravityDelta;
        var next = Shorten(glide with { Y = velocity.Y }, MaxVelocity) + delta;
        FallSpeed = MathF.Min(next.Y, lastFallSpeed);
        lastFallSpeed = next.Y;

        controlledAnimator.Set(forwardInputHash, input.ForwardInput, animationDampTime);
        controlledAnimator.Set(sideInputHash, input.SideInput, animationDampTime);

        (restPosition, restTime) = Vector3.Distance(position, restPosition) < WedgedReach ? (restPosition, restTime + Time.Delta) : (position, 0);
        isOnGround = restTime > WedgedTime || HasGroundBelow(position);
        controlledRigidbody.Velocity = next;
    }

    private bool HasGroundBelow(Vector3 position) =>
        Physics.Ray(position + new Vector3(0, 0.1f, 0), -Vector3.UnitY, 0.5f, out _, ground);

    private static Vector3 Shorten(Vector3 vector, float length) => vector.LengthSquared() > length * length ? Maths.Normalise(vector) * length : vector;
}
