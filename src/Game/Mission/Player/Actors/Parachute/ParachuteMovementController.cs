namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Moves a body below a parachute: it glides where it faces, leans into its turns about a point above the head, and sinks faster with the nose down.
/// It loses the speed of the fall little by little.
/// </summary>
public sealed class ParachuteMovementController(LayerMask ground)
{
    private const float GlideSpeed = 15, MaxVerticalVelocity = 3, RotationLimitAngleZ = 20, RotationLimitAngleX = 15;
    private const float TailorCoef = 0.5f, FlyRange = 1.5f, RotationThreshold = 0.1f;

    /// <summary>The part of the body's weight that the canopy carries, in metres a second squared.</summary>
    private const float Lift = 6.5f;

    /// <summary>Metres a second squared.</summary>
    private const float
        GlideAcceleration = 18, // by which the glide changes
        OpeningBrake = 22; // by which the opening canopy brakes a long fall

    private Body controlledRigidbody = null!;
    private Transform controlledTransform = null!;
    private Vector3 glide, swing;
    private float rotationOffset, pitch, lean, speedLimit;
    private float shootVelocityMultiplicator = 1;
    private bool isOnGround;

    /// <param name="yRotationPointOffset">From the feet up to the point about which the body swings.</param>
    public void Init(Body rigidbody, Transform transform, float yRotationPointOffset)
    {
        (controlledRigidbody, controlledTransform, rotationOffset) = (rigidbody, transform, yRotationPointOffset);
        (glide, swing, pitch, lean, isOnGround) = (rigidbody.Velocity with { Y = 0 }, default, 0, 0, false);
        speedLimit = rigidbody.Velocity.Length();
    }

    /// <summary>Leaves the body at rest.</summary>
    public void DeInit()
    {
        if (controlledRigidbody.IsAlive) controlledRigidbody.Velocity = default;
    }

    public bool IsOnGround() => isOnGround;

    /// <summary>Brings the glide to this share of its speed. Call it once a frame.</summary>
    public void SlowDownParachute(float mult) =>
        shootVelocityMultiplicator = Maths.Lerp(shootVelocityMultiplicator, Maths.Clamp01(mult), Maths.PerFrame(0.1f, Time.Delta));

    /// <summary>One physics step.</summary>
    public void MoveProcess(in GlideInput input)
    {
        var sinking = controlledRigidbody.Velocity.Y - swing.Y;
        var aside = input.ToTheRight * input.SideInput;
        var ahead = Maths.Normalise(Maths.Lerp(Maths.Normalise(controlledTransform.Forward with { Y = 0 }), aside, Time.Delta));

        var way = Maths.Normalise(new Vector3(input.SideInput, -input.ForwardInput, 0));
        sinking = Maths.Lerp(sinking, (way.Y - 1) * MaxVerticalVelocity * MathF.Abs(way.Y), Time.Delta) + Lift * Time.Delta;
        var wanted = ahead * ((FlyRange - input.ForwardInput) * TailorCoef * GlideSpeed * shootVelocityMultiplicator);
        glide = Maths.MoveTowards(glide, wanted, GlideAcceleration * Time.Delta);

        speedLimit = MathF.Max(GlideSpeed * shootVelocityMultiplicator, speedLimit - OpeningBrake * Time.Delta);
        var velocity = glide with { Y = sinking };
        if (velocity.Length() is var speed && speed > speedLimit) velocity *= speedLimit / speed;

        Swing(input, ahead, MathF.Abs(sinking));
        controlledRigidbody.Velocity = velocity + swing;
        isOnGround = Physics.Ray(controlledTransform.Position + new Vector3(0, 0.1f, 0), -Vector3.UnitY, 0.5f, out _, ground);
    }

    /// <summary>Leans and tips the body about the point above its head, so that the feet swing. It does so no faster than it sinks.</summary>
    private void Swing(in GlideInput input, Vector3 ahead, float sinking)
    {
        var most = sinking * (90 / MathF.PI) * Time.Delta / rotationOffset;
        pitch += Turn(pitch, RotationLimitAngleX * input.ForwardInput, most);
        lean += Turn(lean, -RotationLimitAngleZ * input.SideInput, most);
        var before = controlledTransform.Up;
        controlledTransform.Rotation = Maths.LookRotation(ahead, Vector3.UnitY, controlledTransform.Rotation) * Maths.Euler(pitch, 0, lean);
        swing = (before - controlledTransform.Up) * (rotationOffset / Time.Delta);
    }

    private static float Turn(float from, float to, float most) =>
        MathF.Abs(to - from) <= RotationThreshold ? 0 : Maths.Clamp(Maths.Lerp(from, to, Time.Delta) - from, -most, most);
}
