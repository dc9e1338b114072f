namespace Ostrel.Zelkor.Mission;

/// <summary>A long fall: the body glides where it faces, turns to where the keys point, and falls ever faster.</summary>
public sealed class FreeFallMovementController(LayerMask ground)
{
    private const float GlideSpeed = 10, MaxVelocity = 20, StopMaxVelocity = 10, additionalGravity = 1.8f, animationDampTime = 0.5f;

    /// <summary>Metres a second squared. The glide changes gradually, so that it begins without a jerk.</summary>
    private const float GlideAcceleration = 25;

    /// <summary>A body that lies on an edge, without ground below its middle, trembles. It has landed when it hardly moves any more.</summary>
    private const float
        WedgedTime = 0.3f, // seconds
        WedgedReach = 0.25f; // metres that it may move in that time

    private static readonly int forwardInputHash = Animator.Hash("YInput"), sideInputHash = Animator.Hash("XInput");

    private readonly Vector3 gravityDelta = Physics.Gravity * 0.01f;
    private readonly float sqrGravity = (Physics.Gravity * additionalGravity).LengthSquared();
    private Body controlledRigidbody = null!;
    private Transform controlledTransform = null!;
    private Animator controlledAnimator = null!;
    private Vector3 delta, glide, restPosition;
    private float restTime, lastFallSpeed;
    private bool isOnGround;

    /// <summary>The last vertical speed of the fall, downwards negative. It is kept when the ground has stopped the body.</summary>
    public float FallSpeed { get; private set; }

    public void Init(Body rigidbody, Transform transform, Animator animator)
    {
        (controlledRigidbody, controlledTransform, controlledAnimator) = (rigidbody, transform, animator);
        (delta, glide, restPosition, restTime, isOnGround) = (default, rigidbody.Velocity with { Y = 0 }, transform.Position, 0, false);
        FallSpeed = lastFallSpeed = rigidbody.Velocity.Y;
    }

    /// <summary>Leaves the body at rest on the ground, or with a limited speed in the air.</summary>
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
