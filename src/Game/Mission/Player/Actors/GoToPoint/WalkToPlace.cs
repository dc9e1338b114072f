namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Walks the player's body to a place while he presses no keys. The animations move the body, an agent plans the path, and the body steps aside for
/// things right before it. If it gets no nearer for a while, the caller should give up.
/// </summary>
internal sealed class WalkToPlace
{
    private const float AvoidAnglePerTick = 60, MinDiffForAvoidtick = 3, AvoidTime = 1, PassingDistance = 0.8f;

    /// <summary>Metres from the place within which a path counts as reaching it, because the walkable ground may end before the place.</summary>
    private const float ReachFromMesh = 1;

    private const float
        Patience = 10, // seconds without progress after which the player gives up
        Progress = 0.25f; // metres that count as progress

    /// <summary>Seconds without progress after which it is enough to be close to the place.</summary>
    private const float PatienceNearby = 1;

    /// <summary>Planned paths keep far away from parked cars. If one is a detour, the player checks whether he can go straight.</summary>
    private const float
        DetourShare = 1.15f, // how many times as long as the straight line a detour is
        Detour = 0.3f, // metres by which it must also be longer
        Nearby = 10; // metres from the place within which he checks this

    /// <summary>In metres.</summary>
    private const float
        Girth = 0.28f, // half of the player's width
        Step = 0.45f, // the height that he can step over
        Height = 1.5f, // the height that must be free for his head
        Stride = 0.7f, // between two checks of the ground
        Slope = 0.5f; // by which the ground may be higher or lower

    private ComplexPlayerPresenter presenter = null!;
    private NavAgent playerNavMeshAgent = null!;
    private Walker walker = null!;
    private float currentAvoidAngle, avoidStartTime, nearest, lastProgress;

    /// <summary>The layers of things that can stand in the way.</summary>
    public LayerMask Obstacles { get; init; }

    /// <summary>The share of a wrong direction that is corrected each second.</summary>
    public float TurnSpeed { get; init; } = 2;

    /// <summary>Metres from the place at which the player has reached it.</summary>
    public float StopDistance { get; init; } = 0.2f;

    /// <summary>Degrees from the body's direction to the direction in which it has to go, positive to the right.</summary>
    public float Error { get; private set; }

    public bool HasGivenUp => HeldUpFor > Patience;

    /// <summary>Seconds without progress.</summary>
    private float HeldUpFor => Time.Now - lastProgress;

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

    /// <summary>One physics step. True when the player has reached the place.</summary>
    /// <param name="evadesAfter">Metres from the place within which he no longer steps aside for things.</param>
    /// <param name="toTheLeft">Whether he passes wide obstacles on the left.</param>
    public bool Go(Vector3 target, float evadesAfter = 0, bool toTheLeft = false)
    {
        if (!playerNavMeshAgent.IsEnabled) FindMesh();
        var isOnMesh = playerNavMeshAgent is { IsEnabled: true, IsOnMesh: true };
        // Tiny movements of the target, such as a car trembling on its springs, must not start a new search in every step: none would ever end.
        if (isOnMesh && !(playerNavMeshAgent.Destination is { } known && Vector3.Distance(known, target) <= StopDistance / 2))
            playerNavMeshAgent.Destination = target;
        var hasWay = isOnMesh && playerNavMeshAgent is { IsPending: false, Corners.Count: > 0 };
        var distance = Vector3.Distance(Body.Position, target);
        var remaining = hasWay ? playerNavMeshAgent.Remaining : distance;
        var isOpen = distance < Nearby && remaining > distance * DetourShare + Detour && IsOpen(target);
        if (isOpen) remaining = distance;
        if (distance < nearest - Progress) (nearest, lastProgress) = (distance, Time.Now);

        var direction = Maths.Normalise((hasWay && !isOpen && remaining > StopDistance ? playerNavMeshAgent.NextCorner : target) - Body.Position);
        if (remaining > evadesAfter) CalculateAvoidAngle(target, direction, toTheLeft);
        var wanted = Aside(direction) with { Y = 0 };
        Error = wanted == default ? 0 : Maths.Angle(wanted, Body.Forward with { Y = 0 }) * Maths.Sign(Body.DirectionToLocal(wanted).X);
        if (Time.Now - avoidStartTime > AvoidTime) currentAvoidAngle = 0;
        Body.Rotation = Maths.Euler(0, Body.Euler.Y + Error * MathF.Min(1, Time.Delta * TurnSpeed), 0);
        // The paths of others may be searched first, so this one may have to wait. A player who is already at the place needs no path.
        if (isOnMesh && !hasWay && HeldUpFor < PatienceNearby) return false;
        // If the player has just missed the place, he would circle around it for ever.
        var hasPassed = distance < PassingDistance
            && (Maths.Angle(direction with { Y = 0 }, Body.Forward with { Y = 0 }) > 60 || Time.Now - lastProgress > PatienceNearby);
        return hasPassed || remaining < StopDistance && distance < StopDistance + ReachFromMesh;
    }

    /// <summary>The agent only plans the path. It is put where the player stands.</summary>
    private void FindMesh()
    {
        // Clears the old destination. Otherwise the agent would first search the path there, perhaps across the town.
        (playerNavMeshAgent.Speed, playerNavMeshAgent.Destination) = (0, null);
        playerNavMeshAgent.IsEnabled = true;
        if (!playerNavMeshAgent.Warp(Body.Position)) playerNavMeshAgent.IsEnabled = false;
    }

    /// <summary>Whether nothing stands between the player and the place, and there is ground all the way.</summary>
    private bool IsOpen(Vector3 target)
    {
        var (from, way) = (Body.Position, target - Body.Position);
        var distance = way.Length();
        if (Physics.Sweep(Form.Capsule(from + Vector3.UnitY * (Step + Girth), from + Vector3.UnitY * (Height - Girth), Girth),
            way / distance, distance, out _, Obstacles)) return false;
        for (var gone = Stride; gone < distance; gone += Stride)
            if (!Physics.Ray(from + way * (gone / distance) + Vector3.UnitY * Slope, -Vector3.UnitY, 2 * Slope, out _, Obstacles)) return false;
        return true;
    }

    private Vector3 Aside(Vector3 direction) => Vector3.Transform(direction, Maths.Euler(0, currentAvoidAngle, 0));

    /// <summary>Turns farther and farther aside while something stands right before the player.</summary>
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
