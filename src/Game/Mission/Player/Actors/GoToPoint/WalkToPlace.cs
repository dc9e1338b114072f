namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Walks the player's body to a place by itself: the clips move it, an agent knows the way, and it steps aside for what stands right before it. If it
/// gets no nearer for a while, its caller should give up.
/// </summary>
internal sealed class WalkToPlace
{
    private const float AvoidAnglePerTick = 60, MinDiffForAvoidtick = 3, AvoidTime = 1, PassingDistance = 0.8f;

    /// <summary>The way may end at the edge of what can be walked on; farther off, the place was not reached.</summary>
    private const float ReachFromMesh = 1;

    /// <summary>Seconds without coming nearer that are borne, and how much nearer counts, in metres.</summary>
    private const float Patience = 10, Progress = 0.25f;

    /// <summary>Seconds after which somebody who is as good as there, yet held up, need not come nearer.</summary>
    private const float PatienceNearby = 1;

    /// <summary>The known ways keep well clear of what is parked, so he looks whether he could go straight.</summary>
    private const float
        DetourShare = 1.15f, // times as long as the straight way, a known one is a detour
        Detour = 0.3f, // if it is also so many metres longer
        Nearby = 10; // metres from the goal within which he looks

    /// <summary>In metres.</summary>
    private const float
        Girth = 0.28f, // half of his width
        Step = 0.45f, // what he steps over
        Height = 1.5f, // what he must not knock his head on
        Stride = 0.7f, // between two looks at the ground
        Slope = 0.5f; // by which the ground may be higher or lower there

    private ComplexPlayerPresenter presenter = null!;
    private NavAgent playerNavMeshAgent = null!;
    private Walker walker = null!;
    private float currentAvoidAngle, avoidStartTime, nearest, lastProgress;

    /// <summary>What stands in the way between the player and the place.</summary>
    public LayerMask Obstacles { get; init; }

    /// <summary>How much of a wrong direction is turned away each second.</summary>
    public float TurnSpeed { get; init; } = 2;

    /// <summary>How near is there, in metres.</summary>
    public float StopDistance { get; init; } = 0.2f;

    /// <summary>Degrees to the right in which the way lies.</summary>
    public float Error { get; private set; }

    /// <summary>Metres to go.</summary>
    public float Remaining { get; private set; }

    public bool HasGivenUp => HeldUpFor > Patience;

    /// <summary>Seconds since he last came nearer.</summary>
    public float HeldUpFor => Time.Now - lastProgress;

    private Transform Body => presenter.GetTransform();

    public void Begin(ComplexPlayerPresenter body, LayerMask ground)
    {
        (presenter, playerNavMeshAgent) = (body, body.GetNavMeshAgent()!);
        (currentAvoidAngle, avoidStartTime, nearest, lastProgress) = (0, float.NegativeInfinity, float.PositiveInfinity, Time.Now);
        body.ToggleCollisionSensors(true);
        body.GetAnimator().RootMotion = true;
        walker = body.GetRigidbody()!.StandOn(ground, body.GetMainCollider());
    }

    public void End()
    {
        presenter.ToggleCollisionSensors(false);
        playerNavMeshAgent.IsEnabled = walker.IsEnabled = false;
        presenter.GetAnimator().RootMotion = false;
    }

    /// <summary>Standing still on purpose costs no patience.</summary>
    public void Wait() => lastProgress = Time.Now;

    /// <summary>One physics step; true once he is there.</summary>
    /// <param name="evadesAfter">Steps aside only while more than so many metres are left.</param>
    /// <param name="toTheLeft">Where to pass by something as wide as he can see.</param>
    public bool Go(Vector3 target, float evadesAfter = 0, bool toTheLeft = false)
    {
        if (!playerNavMeshAgent.IsEnabled) FindMesh();
        var isOnMesh = playerNavMeshAgent is { IsEnabled: true, IsOnMesh: true };
        // A car that trembles on its springs is no reason to look for another way in every step: none would ever be found.
        if (isOnMesh && !(playerNavMeshAgent.Destination is { } known && Vector3.Distance(known, target) <= StopDistance / 2)) playerNavMeshAgent.Destination = target;
        var hasWay = isOnMesh && playerNavMeshAgent is { IsPending: false, Corners.Count: > 0 };
        var distance = Vector3.Distance(Body.Position, target);
        Remaining = hasWay ? playerNavMeshAgent.Remaining : distance;
        var isOpen = distance < Nearby && Remaining > distance * DetourShare + Detour && IsOpen(target);
        if (isOpen) Remaining = distance;
        if (distance < nearest - Progress) (nearest, lastProgress) = (distance, Time.Now);

        var direction = Maths.Normalise((hasWay && !isOpen && Remaining > StopDistance ? playerNavMeshAgent.NextCorner : target) - Body.Position);
        if (Remaining > evadesAfter) CalculateAvoidAngle(target, direction, toTheLeft);
        var wanted = Aside(direction) with { Y = 0 };
        Error = wanted == default ? 0 : Maths.Angle(wanted, Body.Forward with { Y = 0 }) * Maths.Sign(Body.DirectionToLocal(wanted).X);
        if (Time.Now - avoidStartTime > AvoidTime) currentAvoidAngle = 0;
        Body.Rotation = Maths.Euler(0, Body.Euler.Y + Error * MathF.Min(1, Time.Delta * TurnSpeed), 0);
        // The long ways of others may be looked for first. If he already stands there he need not know his own.
        if (isOnMesh && !hasWay && HeldUpFor < PatienceNearby) return false;
        // Having just missed the place, he would circle around it for ever.
        var hasPassed = distance < PassingDistance && (Maths.Angle(direction with { Y = 0 }, Body.Forward with { Y = 0 }) > 60 || Time.Now - lastProgress > PatienceNearby);
        return hasPassed || Remaining < StopDistance && distance < StopDistance + ReachFromMesh;
    }

    /// <summary>The agent only plans: it stands where the player does.</summary>
    private void FindMesh()
    {
        // It would first look for the way from here to where he went the last time, which may be across the town.
        (playerNavMeshAgent.Speed, playerNavMeshAgent.Destination) = (0, null);
        playerNavMeshAgent.IsEnabled = true;
        if (!playerNavMeshAgent.Warp(Body.Position)) playerNavMeshAgent.IsEnabled = false;
    }

    /// <summary>Nothing stands between him and the place, and there is ground all the way.</summary>
    private bool IsOpen(Vector3 target)
    {
        var (from, way) = (Body.Position, target - Body.Position);
        var distance = way.Length();
        if (Physics.Sweep(Form.Capsule(from + Vector3.UnitY * (Step + Girth), from + Vector3.UnitY * (Height - Girth), Girth), way / distance, distance, out _, Obstacles)) return false;
        for (var gone = Stride; gone < distance; gone += Stride)
            if (!Physics.Ray(from + way * (gone / distance) + Vector3.UnitY * Slope, -Vector3.UnitY, 2 * Slope, out _, Obstacles)) return false;
        return true;
    }

    private Vector3 Aside(Vector3 direction) => Vector3.Transform(direction, Maths.Euler(0, currentAvoidAngle, 0));

    /// <summary>Turns ever further aside while something stands right before him.</summary>
    private void CalculateAvoidAngle(Vector3 target, Vector3 direction, bool toTheLeft)
    {
        if (presenter.IsSensorBlocked(CollisionSensorType.Front) && Physics.Line(Body.Position + Vector3.UnitY, target + Vector3.UnitY, out _, Obstacles))
        {
            if (currentAvoidAngle == 0 || Maths.Angle(Body.Forward, Aside(direction)) < MinDiffForAvoidtick)
            {
                var (right, left) = (presenter.IsSensorBlocked(CollisionSensorType.Right), presenter.IsSensorBlocked(CollisionSensorType.Left));
                currentAvoidAngle += (right == left ? toTheLeft : right) ? -AvoidAnglePerTick : AvoidAnglePerTick;
            }
            avoidStartTime = Time.Now;
        }
        presenter.ResetSensors();
    }
}
