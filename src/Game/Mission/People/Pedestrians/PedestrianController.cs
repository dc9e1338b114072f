namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Walks a person from point to point of the pavements. When something is in the way he waits, turns on the spot until he finds a free direction, and
/// steps there. Call this struct only in the field that holds it, because it changes with each call and a copy would lose that.
/// </summary>
internal struct PedestrianController
{
    private const float
        stepLength = 0.6f, // seconds from one step to the next
        avoidRayLength = 1.9f, // metres within which there must be ground where he steps aside
        raycastOnGroundDelay = 0.1f; // seconds between two searches for the ground below him

    private const float
        TurnSpeed = 90 * MathF.PI, // degrees a second, on the spot
        AvoidPointReached = 0.05f, // the square of the metres to a point at which he has reached it
        PassingRadius = 0.42f, // half of the width that he needs to pass something, in metres
        ArmsLength = 0.9f, // metres ahead of him at which the search for obstacles begins
        Foresight = 3.5f; // metres that he looks ahead

    /// <summary>Metres in which the ground is searched, from a metre above the feet. A footway on a hill may lie a metre above the grass beside it.</summary>
    public const float GroundRayLength = 2.5f;

    /// <summary>Metres a second up or down a step. A body that gets there at once would hit the ground so hard that the person faints.</summary>
    private const float StepSpeed = 3;

    /// <summary>Seconds in which somebody turns round once.</summary>
    private const float FullTurn = 360 / TurnSpeed;

    /// <summary>The highest step that people take, in metres. Walls and tables are higher.</summary>
    private const float HighestStep = 0.5f;

    private static readonly int forwardHash = Animator.Hash("Velocity");
    private static readonly Vector3 Chest = new(0, 0.9f, 0);

    /// <summary>These differ from person to person, so that people pass each other and do not walk in step.</summary>
    private readonly float
        aside = Draw(0.25f, 0.7f), // metres that he keeps to the right
        tempo = Draw(0.88f, 1.16f), // a factor on his pace
        patience = Draw(0.8f, 1.6f); // seconds of getting nowhere after which he turns round

    private readonly Vector3 sensorHalfExtends;
    private readonly Transform presenterTransform, sensorForward;
    private readonly Animator currentAnimator;
    private readonly IRoadManager roadManager;
    private readonly IPedestrianManager pedestrianManager;
    private readonly LayerMask redLights, people;
    private PedestrianAnimatorHandler animatorHandler;
    private State currentState, nextState;
    private RoadPoint? cameFrom;
    private Vector3 avoidPosition, destination, nextStep;
    private bool isMoving;
    private float transitionTime, searchTime = -1, heldUp, stepTimer, rise, destinationThreshold, nextRaycastOnGroundTime = float.MinValue, nextLookTime;

    public PedestrianController(Vector3 sensorHalfExtends, Transform presenterTransform, Transform sensorForward, Animator animator, IRoadManager roadManager,
        IPedestrianManager pedestrianManager, OverrideController clips, List<PedestrianAnimationSetInfo> sets, ModelHelper model,
        IPoolManager poolManager, bool hasEmptyHands, LayerMask redLights, LayerMask people)
    {
        (this.sensorHalfExtends, this.presenterTransform, this.sensorForward, currentAnimator) = (sensorHalfExtends,
            presenterTransform, sensorForward, animator);
        (this.roadManager, this.pedestrianManager, this.redLights, this.people) = (roadManager, pedestrianManager, redLights, people);
        (animator.RootMotion, animator.Pace) = (false, AnimatorPace.Frame);
        animator.Speed *= tempo;
        animator.Set(forwardHash, 0f);
        animatorHandler = new(animator, clips, sets, model, poolManager, hasEmptyHands);
        SetTimedTransition(State.WalkToNextPoint, Draw(0.1f, 1));
    }

    public enum State
    {
        Inactive = -1,
        TimedTransition = 0,
        WalkToNextPoint = 1,
        WalkToAvoidPoint = 2,
        SearchAvoidPointRight = 3,
        SearchAvoidPointLeft = 4,
        SetNewNextPoint = 5,
        SetAvoidPoint = 6,
    }

    /// <summary>The point that he walks to. Without one he stands.</summary>
    public RoadPoint? NextRoadPoint
    {
        get;
        set
        {
            cameFrom = field;
            field = value;
            if (value is null) return;
            destinationThreshold = value.ReachRadius * value.ReachRadius;
            destination = value.Point + ToTheRight(value.Point) * aside;
            nextLookTime = 0;
        }
    }

    public void UpdateProcess()
    {
        HandleStateMachine();
        StepOnGround();
        animatorHandler.DoUpdate();
    }

    public bool IsWalking => isMoving && currentState is State.WalkToNextPoint or State.WalkToAvoidPoint;
    public bool IsAsleep { get; private set; }

    /// <summary>False while he sits, lies or swims.</summary>
    public bool CanWalk => animatorHandler.WalkSpeed > 0;
    public bool HasFreeHands => animatorHandler.HasFreeHands;
    public Vector3 Right => presenterTransform.Right;
    public Vector3 Forward => presenterTransform.Forward;

    /// <summary>Whether the player stands right before this person, who then only steps aside, because walking on would push the player.</summary>
    public bool IsHeldByPlayer { get; set; }

    /// <summary>Makes way for others by small steps, but not into a wall. If he gets nowhere for a while, he turns round.</summary>
    /// <param name="velocity">The velocity of these steps. It is added to that of his walk.</param>
    public void GiveWay(Vector3 velocity)
    {
        var (speed, way) = (velocity.Length(), Maths.Normalise(velocity));
        if (Physics.Ray(presenterTransform.Position + Chest, way, PassingRadius + speed * Time.Delta, out var wall,
            new(pedestrianManager.ObstacleLayerMask | pedestrianManager.GroundLayerMask)))
            // Without room at the side he steps back.
            velocity = IsWalking && Vector3.Dot(velocity, presenterTransform.Forward) is < 0 and var back ? presenterTransform.Forward * back
                : velocity - wall.Normal * MathF.Min(0, Vector3.Dot(velocity, wall.Normal));
        presenterTransform.Position += velocity with { Y = 0 } * Time.Delta;
        if (!IsWalking) currentAnimator.Set(forwardHash, MathF.Min(1, speed / animatorHandler.WalkSpeed), damping: 0.12f);
        else if (Vector3.Dot(velocity, presenterTransform.Forward) > animatorHandler.WalkSpeed * -0.6f) heldUp = 0;
        else if ((heldUp += Time.Delta) > patience && cameFrom is not null) (NextRoadPoint, heldUp) = (cameFrom, 0);
    }

    public void FallAsleep(PedestrianAnimationSetInfo set)
    {
        IsAsleep = true;
        animatorHandler.Keep(set);
    }

    public void WakeUp()
    {
        IsAsleep = false;
        animatorHandler.Resume();
    }

    /// <summary>Lets him drop the thing that he carries, and returns it.</summary>
    public CarriedThing? LetGo() => animatorHandler.LetGo(isMoving ? presenterTransform.Forward * animatorHandler.WalkSpeed : default);

    /// <summary>Whether a foot comes down in this frame.</summary>
    public bool UpdateStepTimer(float deltaTime, out Vector3 stepPosition)
    {
        stepPosition = default;
        if (!IsWalking)
        {
            stepTimer = stepLength;
            return false;
        }
        if (stepTimer > 0)
        {
            stepTimer -= deltaTime;
            return false;
        }
        stepTimer = stepLength;
        stepPosition = presenterTransform.Position;
        return true;
    }

    public void SetTimedTransition(State next, float time) => (currentState, nextState, transitionTime) = (State.TimedTransition, next, time);

    public void Deinit() => animatorHandler.Deinit();

    private static float Draw(float from, float to) => World.Current.Random.Range(from, to);

    private void HandleStateMachine()
    {
        switch (currentState)
        {
            case State.TimedTransition:
                Stand();
                transitionTime -= Time.Delta;
                if (transitionTime <= 0) currentState = nextState;
                break;
            case State.WalkToNextPoint: WalkToNextPoint(); break;
            case State.WalkToAvoidPoint: WalkToAvoidPoint(); break;
            case State.SearchAvoidPointRight: SearchAvoidPoint(TurnSpeed, State.SearchAvoidPointLeft, Draw(0.1f, 1)); break;
            case State.SearchAvoidPointLeft: SearchAvoidPoint(-TurnSpeed, State.SearchAvoidPointRight, 5); break;
            case State.SetNewNextPoint: SetNewNextPoint(); break;
            case State.SetAvoidPoint: SetAvoidPoint(); break;
        }
    }

    private void WalkToNextPoint()
    {
        if (NextRoadPoint is null) Stand();
        else if (IsBlocked())
        {
            Stand();
            // At a red light he stands and waits. He looks for no way round.
            if (redLights != default && !IsFree(redLights)) return;
            searchTime = Draw(FullTurn, 2);
            SetTimedTransition(State.SearchAvoidPointRight, Draw(2, 5));
        }
        else if (Vector3.DistanceSquared(presenterTransform.Position, destination) < destinationThreshold) currentState = State.SetNewNextPoint;
        else
        {
            if (Time.Now > nextLookTime || Vector3.DistanceSquared(presenterTransform.Position, nextStep) < 0.3f)
                (nextStep, nextLookTime) = (LookForWay(), Time.Now + Draw(0.4f, 0.7f));
            WalkTo(nextStep);
        }
    }

    private void SetNewNextPoint()
    {
        if (NextRoadPoint!.LinkedPointIndexes.Count == 0)
        {
            // A dead end, where he stays.
            Stand();
            currentState = State.Inactive;
            return;
        }
        NextRoadPoint = roadManager.GetRoadPoint(World.Current.Random.Pick(NextRoadPoint.LinkedPointIndexes), RoadMapType.Pedestrian);
        currentState = State.WalkToNextPoint;
    }

    private void SearchAvoidPoint(float speed, State otherWay, float pause)
    {
        Stand();
        presenterTransform.Rotation *= Maths.AngleAxis(speed * Time.Delta, Vector3.UnitY);
        if (!IsBlocked()) currentState = State.SetAvoidPoint;
        else if ((searchTime -= Time.Delta) < 0)
        {
            searchTime = Draw(FullTurn, 2);
            SetTimedTransition(otherWay, pause);
        }
    }

    private void SetAvoidPoint()
    {
        if (Physics.Ray(sensorForward.Position, -sensorForward.Up, avoidRayLength, out var hit, new(pedestrianManager.GroundLayerMask)))
        {
            avoidPosition = hit.Point;
            SetTimedTransition(State.WalkToAvoidPoint, Draw(0, 0.2f));
        }
        else currentState = State.SearchAvoidPointRight;
    }

    private void WalkToAvoidPoint()
    {
        if (IsBlocked())
        {
            searchTime = Draw(FullTurn, 2);
            SetTimedTransition(State.SearchAvoidPointLeft, 0.5f);
        }
        else if (Vector3.DistanceSquared(presenterTransform.Position, avoidPosition) < AvoidPointReached) SetTimedTransition(State.WalkToNextPoint, 0.5f);
        else WalkTo(avoidPosition);
    }

    private void WalkTo(Vector3 target)
    {
        isMoving = true;
        var way = presenterTransform.DirectionToLocal(target - presenterTransform.Position);
        // He turns faster if the angle to his goal is larger.
        var turn = MathF.Atan2(way.X, way.Z) * Maths.Lerp(180, 360, way.Z) * Time.Delta;
        presenterTransform.Rotation *= Maths.AngleAxis(turn, Vector3.UnitY);
        if (!IsHeldByPlayer)
            presenterTransform.Position += presenterTransform.DirectionToWorld(Maths.Normalise(way)) * animatorHandler.WalkSpeed * tempo * Time.Delta;
        currentAnimator.Set(forwardHash, 1, damping: 0.1f);
    }

    /// <summary>Goes up or down to the ground below him.</summary>
    private void StepOnGround()
    {
        if (NextRoadPoint is null) return;
        var here = presenterTransform.Position;
        if (Time.Now > nextRaycastOnGroundTime)
        {
            nextRaycastOnGroundTime = Time.Now + raycastOnGroundDelay;
            // A person on the grass beside a footway must be able to step up to it, even if it lies higher than other steps.
            var way = MathF.Max(destination.Y, cameFrom?.Point.Y ?? destination.Y);
            if (Physics.Ray(here + Vector3.UnitY, -Vector3.UnitY, GroundRayLength, out var ground, new(pedestrianManager.GroundLayerMask))
                && ground.Point.Y < MathF.Max(here.Y, way) + HighestStep)
                rise = ground.Point.Y - here.Y;
        }
        if (rise == 0) return;
        var step = Math.Clamp(rise, -StepSpeed * Time.Delta, StepSpeed * Time.Delta);
        rise -= step;
        presenterTransform.Position = here + Vector3.UnitY * step;
    }

    /// <summary>The next place to walk to. He sees obstacles and people some steps ahead, and passes them on the side where there is room.</summary>
    private Vector3 LookForWay()
    {
        var here = presenterTransform.Position;
        var (far, way, right) = (Vector3.Distance(here, destination), Maths.Normalise((destination - here) with { Y = 0 }), ToTheRight(destination));
        if (far < ArmsLength * 2) return destination;
        var ahead = Vector3.Lerp(here, destination, MathF.Min(1, Foresight / far));
        // The search begins a little ahead of him, or it would find himself.
        var from = here + way * ArmsLength;
        var inTheWay = ~(~pedestrianManager.ObstacleLayerMask | redLights) | pedestrianManager.GroundLayerMask | people;
        foreach (var shift in (ReadOnlySpan<float>)[0, 0.7f, -0.7f, 1.3f, -1.3f, 2.2f, -2.2f])
        {
            var to = ahead + right * shift;
            if (!Physics.Sweep(Form.Sphere(from + Chest, PassingRadius), Maths.Normalise(to - from), Vector3.Distance(from, to), out _, new(inTheWay)))
                return to;
        }
        return ahead;
    }

    private Vector3 ToTheRight(Vector3 point) =>
        Maths.Normalise((point - presenterTransform.Position) with { Y = 0 }) is var way ? new(way.Z, 0, -way.X) : default;

    private void Stand()
    {
        isMoving = false;
        currentAnimator.Set(forwardHash, 0, damping: 0.12f);
    }

    /// <summary>Whether something is right before him.</summary>
    private bool IsBlocked() => !IsFree(pedestrianManager.ObstacleLayerMask);
    private bool IsFree(LayerMask layers) => Physics.IsFree(Form.Box(sensorForward.Position, sensorHalfExtends * 2, sensorForward.Rotation), new(layers));
}
