namespace Ostrel.Zelkor.Mission;

/// <summary>Lifts one entity by its balloon and pulls it after a point. The entity's manager calls it every physics step.</summary>
public sealed class AerostatController(float accelerationMultiplier = 1, float followAccelerationMultiplier = 1) : IBollonBlow
{
    private const float AerostatDrag = 1, AerostatAngularDrag = 1, FollowDistance = 1;

    private readonly List<Tied> additionalFollowObjects = [];
    private Tied? target;
    private Vector3 localAttachPoint, followPoint;
    private float timer;
    private bool isFollow;

    public Ballon? Ballon { get; private set; }

    public void Init(Ballon ballon)
    {
        Ballon = ballon;
        ballon.FillBallon(this);
        ballon.LiftForce = ballon.startLiftForce * accelerationMultiplier;
        timer = 0;
    }

    /// <summary>Ties the balloon to a body. If this body replaces another one, it takes over the speed of that one.</summary>
    public void Attach(Body body, Vector3 localPoint)
    {
        if (target is { Body.IsAlive: true } old)
        {
            body.Velocity = old.Body.Velocity;
            old.Release();
        }
        target = new(body);
        (localAttachPoint, isFollow) = (localPoint, false);
        followPoint = body.Transform.ToWorld(localPoint);
    }

    public void SetHeight(float height)
    {
        if (Ballon is not null) Ballon.LiftHeight = height;
    }

    public void MoveToPoint(Vector3 point)
    {
        (followPoint, isFollow) = (point, true);
        SetHeight(point.Y);
    }

    /// <summary>Stops the pull towards the point. The load stays at its height.</summary>
    public void StopFollow() => isFollow = false;

    public Vector3 GetAttachPoint() => localAttachPoint;

    public void GetAttachPoint(out Transform? transform, out Vector3 localPoint) =>
        (transform, localPoint) = (target?.Body.Transform, localAttachPoint);

    /// <summary>Sets further bodies that are pulled along. They replace the last ones.</summary>
    public void SetAdditionalFollowObjects(IReadOnlyList<Body> bodies)
    {
        ReleaseAdditional();
        foreach (var body in bodies) additionalFollowObjects.Add(new(body));
    }

    public void ProceedFixedUpdate()
    {
        if (Ballon is not { } ballon || target is not { Body: { IsAlive: true } body }) return;
        var attachPoint = body.Transform.ToWorld(localAttachPoint);
        ballon.Carry(body.Transform, localAttachPoint);
        // In every step, because a car that leaves the ground sets its own values again.
        (body.Drag, body.AngularDrag) = (AerostatDrag, AerostatAngularDrag);
        timer += Time.Delta;
        if (timer < ballon.BlowAnimationTime) return;

        var height = body.Transform.Position.Y;
        var change = ballon.Acceleration * Time.Delta * accelerationMultiplier;
        if (height < ballon.LiftHeight) ballon.LiftForce += change;
        if (height > ballon.LiftHeight) ballon.LiftForce = MathF.Max(0, ballon.LiftForce - change);

        var way = (followPoint - attachPoint) with { Y = 0 };
        if (isFollow && way.Length() > FollowDistance)
        {
            var pull = way * Time.Delta * followAccelerationMultiplier;
            body.AddForceAt(pull, attachPoint, ForceMode.VelocityChange);
            foreach (var other in additionalFollowObjects)
                if (other.Body.IsAlive) other.Body.AddForceAt(pull, attachPoint, ForceMode.VelocityChange);
        }
        var lift = ballon.LiftForce * (height > ballon.LiftHeight ? 1 : MathF.Max(1, ballon.LiftHeight - height));
        body.AddForceAt(Vector3.UnitY * lift, attachPoint, ForceMode.Acceleration);
    }

    public void OnBlow(Ballon ballon)
    {
        ReleaseAdditional();
        target?.Release();
        ballon.PullRope(Vector3.Zero, Vector3.Zero);
    }

    private void ReleaseAdditional()
    {
        foreach (var other in additionalFollowObjects) other.Release();
        additionalFollowObjects.Clear();
    }

    /// <summary>A body that hangs in the air, and the drag that it had before.</summary>
    private sealed class Tied
    {
        private readonly float drag, angularDrag;

        public Tied(Body body)
        {
            (Body, drag, angularDrag) = (body, body.Drag, body.AngularDrag);
            (body.Drag, body.AngularDrag) = (AerostatDrag, AerostatAngularDrag);
        }

        public Body Body { get; }

        public void Release()
        {
            if (Body.IsAlive) (Body.Drag, Body.AngularDrag) = (drag, angularDrag);
        }
    }
}
