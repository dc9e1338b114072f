namespace Ostrel.Zelkor.Mission;

/// <summary>Walks a character to where it was sent: along the corners of a path, and round obstacles.</summary>
public sealed partial class NPCController
{
    private const float AvoidObstacleTime = 1, AvoidStepTime = 0.2f;
    private const float AvoidAnglePerTick = 10, MinDiffForAvoidTick = 3, NoAvoidance = -1;
    private const float DistanceForNextWaypoint = 0.5f, ClosestToWaypoint = 0.2f, PathActualRange = 2, PathLifeTime = 5;

    /// <summary>The space before a character that must be free, in metres.</summary>
    private const float
        LookAhead = 0.8f,
        Girth = 0.25f, // half its width
        Knees = 0.35f, // it steps on lower things
        Shoulders = 1.5f;

    /// <summary>Metres that it goes down without hesitating.</summary>
    private const float HighestStep = 1.5f;

    private const float IgnoreSensorDistanceWhenNavmesh = 2;
    private const float NearStep = 0.25f, StopDistance = 1.5f, MinAimDistance = 0.2f;
    private const float SpeedMultiplerOnBlockedForward = 0.2f;

    /// <summary>A character that is stuck tries another way round, and at last goes back.</summary>
    private const float
        StuckTime = 0.6f, // seconds after which it notices
        StuckWay = 0.3f, // metres that it should have made by then
        WayBackAngle = 165, // degrees by which it turns round
        WayBackTime = 1.8f, // seconds for which it goes back in a narrow place
        PatienceTime = 3; // seconds after the last try until it forgets how often it has tried

    private static readonly float[] waysRound = [60, 100, 140];

    private readonly List<Vector3> waypointsToTarget = new(16);
    private Vector3 movementPoint, lastPointForPath;
    private Vector3 lastProgress;
    private Vector3? deadEnd, step;
    private float lastProgressTime, pushesUntil, wayRoundUntil, wayRound = WayBackAngle;
    private int wayRoundTries;
    private bool isOffItsWay, frontBlocked, rightBlocked, leftBlocked;
    private int currentWaypointIndex = -1;
    private float currentAvoidAngle = NoAvoidance, avoidStartTime, lastChangeAvoidAngleTime = -1, getPathTime = -1;

    /// <summary>The character's pace: 0.4 walks, 1 runs, more sprints.</summary>
    public float ForwardInputWithoutAim { get; set; } = 1;

    /// <summary>The character has reached the end of its path.</summary>
    public bool LastWaypointReached { get; private set; }

    public bool PointReached => Vector3.Distance(GetNPCPosition(), lastPointForPath) <= StopDistance;

    /// <summary>Sends the character somewhere; with zero it stands. It stops striking.</summary>
    public void SetMovementPoint(Vector3 point)
    {
        (movementPoint, inFightState, step) = (point, false, null);
        if (point == Vector3.Zero)
        {
            // The character needs a new path to another place.
            (lastPointForPath, deadEnd) = (Vector3.Zero, null);
            EndPath();
            return;
        }
        if (lastPointForPath != Vector3.Zero && Vector3.Distance(point, lastPointForPath) <= PathActualRange) return;
        npcManager.AsyncGetPathToTarget(this, point);
        lastPointForPath = point;
    }

    /// <summary>Sends the character straight to a place nearby, and exactly there. It stops striking.</summary>
    public void StepTo(Vector3 point)
    {
        if (step is null) SetMovementPoint(Vector3.Zero);
        (step, inFightState) = (point, false);
    }

    public Vector3 GetMovementPoint() => movementPoint;

    /// <summary>Whether the character is near enough to a place to have arrived.</summary>
    public bool IsNear(Vector3 point) => IsSetuped && ((point - Position) with { Y = 0 }).Length() <= StopDistance;

    /// <summary>The place where it will stop.</summary>
    private Vector3 Goal => deadEnd ?? lastPointForPath;

    /// <summary>Whether the character is on its way.</summary>
    public bool WantsToGo => IsSetuped && movementPoint != Vector3.Zero && Vector3.Distance(Position, Goal) > StopDistance;

    /// <summary>Takes the path that the character has asked for. Its first corner is where the character stood then.</summary>
    /// <param name="leadsThere">False when the path only leads as near as possible. The character stops at its end.</param>
    public void PathCalculated(IReadOnlyList<Vector3> waypoints, bool leadsThere = true)
    {
        deadEnd = leadsThere ? null : waypoints[^1];
        waypointsToTarget.Clear();
        for (var i = 0; i < waypoints.Count; i++) waypointsToTarget.Add(waypoints[i]);
        currentWaypointIndex = waypoints.Count > 1 ? 1 : 0;
        (getPathTime, LastWaypointReached) = (Time.Now, false);
    }

    public void SensorBlocked(CollisionSensorType sensorType)
    {
        switch (sensorType)
        {
            case CollisionSensorType.Front: frontBlocked = true; break;
            case CollisionSensorType.Right: rightBlocked = true; break;
            case CollisionSensorType.Left: leftBlocked = true; break;
        }
    }

    private void DropSensorsStatus() => frontBlocked = rightBlocked = leftBlocked = false;

    private void EndPath()
    {
        waypointsToTarget.Clear();
        currentWaypointIndex = -1;
    }

    private void Walk(ref HumanoidMovementInput input)
    {
        if (step is { } next)
        {
            Step(next, ref input);
            return;
        }
        var point = CalculateMovementPoint();
        Body.SensesWalls = currentWaypointIndex < 0;
        input.LookDirection = CalculateLookDirection(point);
        if (point == Vector3.Zero || Vector3.Distance(Position, Goal) <= StopDistance) return;
        if (input.AimInput) GoTowards(Maths.Normalise(point - Position), ref input);
        else (input.ForwardInput, input.SprintInput) = (ForwardInputWithoutAim, ForwardInputWithoutAim > 1);
        if (GoesRound(point, input.LookDirection)) Turn(wayRound, ref input);
        else if (pushesUntil == 0) ObstacleAvoidance(point, ref input);
        // Beyond the end of a way is the sea, and also round those who stand there.
        var mayLeaveGround = deadEnd is not null || currentWaypointIndex < 0;
        if (mayLeaveGround && input.ForwardInput > 0 && IsBrink(Maths.Normalise(input.LookDirection with { Y = 0 }))) input.ForwardInput = 0;
    }

    /// <summary>Goes straight to a near place, past others who stand in the way. On the last half metre it slows down.</summary>
    private void Step(Vector3 point, ref HumanoidMovementInput input)
    {
        Body.SensesWalls = true;
        input.LookDirection = CalculateLookDirection(point);
        var way = (point - Position) with { Y = 0 };
        var far = way.Length();
        if (far < NearStep) return;
        way /= far;
        if (far > LookAhead && RoomTowards(way) < 1)
        {
            var (left, right) = (Turned(way, -55), Turned(way, 55));
            way = RoomTowards(left) >= RoomTowards(right) ? left : right;
        }
        if (IsBrink(way)) return;
        var pace = ForwardInputWithoutAim;
        ForwardInputWithoutAim = pace * MathF.Min(1, 0.3f + far);
        if (input.AimInput) GoTowards(way, ref input);
        else (input.LookDirection, input.ForwardInput) = (way, ForwardInputWithoutAim);
        ForwardInputWithoutAim = pace;
    }

    /// <summary>Whether the character goes round an obstacle that its sensors have not noticed and that its path does not avoid.</summary>
    private bool GoesRound(Vector3 point, Vector3 ahead)
    {
        if (Time.Now > pushesUntil) Push(0);
        if (isOffItsWay && Time.Now >= wayRoundUntil)
        {
            // From here the character needs a new path.
            isOffItsWay = false;
            npcManager.AsyncGetPathToTarget(this, movementPoint);
        }
        if (Vector3.Distance(Position, lastProgress) > StuckWay || Time.Now - lastProgressTime > 2 * StuckTime)
            (lastProgress, lastProgressTime) = (Position, Time.Now);
        else if (Time.Now > wayRoundUntil && Time.Now - lastProgressTime > StuckTime) TryAnotherWay(point, ahead);
        return Time.Now < wayRoundUntil;
    }

    /// <summary>Turns to the side with more room. In a place that is too narrow for two, chance decides who goes back a little and who pushes on.</summary>
    private void TryAnotherWay(Vector3 point, Vector3 ahead)
    {
        if (Time.Now - wayRoundUntil > PatienceTime) wayRoundTries = 0;
        (lastProgressTime, wayRoundUntil, isOffItsWay) = (Time.Now, Time.Now, true);
        // At the first try there may be a wall, because the character has cut a corner of its path. Then a new path is enough.
        if (++wayRoundTries == 1 && RoomTowards(point - Position, onlyWalls: true) < 1) return;
        var isNarrow = wayRoundTries > 3;
        if (isNarrow && World.Current.Random.Chance(0.5f))
        {
            Push(WayBackTime);
            return;
        }
        wayRound = MathF.CopySign(WayBackAngle, -wayRound);
        if (!isNarrow) wayRound = FindWayRound(ahead);
        wayRoundUntil = Time.Now + (isNarrow ? WayBackTime : StuckTime);
    }

    /// <summary>The angle with most room. If two have the same, the one on the side that was not tried last.</summary>
    private float FindWayRound(Vector3 ahead)
    {
        var (best, most) = (0f, -1f);
        foreach (var angle in waysRound)
            for (var side = 1; side >= -1; side -= 2)
            {
                var way = MathF.CopySign(angle, side * wayRound);
                var room = RoomTowards(Turned(ahead, way));
                if (room > most + 0.1f) (best, most) = (way, room);
            }
        return best;
    }

    /// <summary>How far the character can go in a direction, as a share of the distance that it looks ahead.</summary>
    private float RoomTowards(Vector3 way, bool onlyWalls = false)
    {
        var form = Form.Capsule(Position + new Vector3(0, Knees + Girth, 0), Position + new Vector3(0, Shoulders - Girth, 0), Girth);
        var far = MathF.Min(way.Length(), LookAhead);
        return Physics.Sweep(form, Maths.Normalise(way), far, out var hit, new QueryFilter(LayerMask.All, except: Body.GetRigidbody()))
            && !(onlyWalls && hit.Collider.Body is not null)
            ? hit.Distance / far : onlyWalls || !IsBrink(Maths.Normalise(way)) ? 1 : 0;
    }

    /// <summary>Whether it goes down steeply there, as at a quay: nobody steps off it for a better place in a fight.</summary>
    private bool IsBrink(Vector3 way) =>
        !Physics.Ray(Position + way * LookAhead + Vector3.UnitY * Knees, -Vector3.UnitY, Knees + HighestStep, out _);

    /// <summary>Makes the character a little heavier for a while, so that it pushes others aside.</summary>
    private void Push(float seconds)
    {
        if (seconds > 0 == pushesUntil > 0) return;
        pushesUntil = seconds > 0 ? Time.Now + seconds : 0;
        Body.GetRigidbody().Mass += seconds > 0 ? 1 : -1;
    }

    private void Turn(float angle, ref HumanoidMovementInput input)
    {
        input.LookDirection = Turned(input.LookDirection, angle);
        if (input.AimInput) GoTowards(input.LookDirection, ref input);
    }

    private Vector3 CalculateMovementPoint()
    {
        var point = movementPoint == Vector3.Zero ? movementPoint : deadEnd ?? movementPoint;
        if (currentWaypointIndex >= 0)
        {
            point = waypointsToTarget[currentWaypointIndex];
            if (IsPast(point) && ++currentWaypointIndex >= waypointsToTarget.Count - 1)
            {
                EndPath();
                LastWaypointReached = true;
            }
        }
        if (getPathTime >= 0 && Time.Now - getPathTime >= PathLifeTime)
        {
            if (movementPoint != Vector3.Zero) npcManager.AsyncGetPathToTarget(this, movementPoint);
            getPathTime = -1;
        }
        return point;
    }

    /// <summary>Whether the character may go on to the next corner. It may cut corners, but not through walls.</summary>
    private bool IsPast(Vector3 corner)
    {
        var distance = Vector3.Distance(Position, corner);
        return distance < ClosestToWaypoint
            || distance < DistanceForNextWaypoint && (currentWaypointIndex + 1 >= waypointsToTarget.Count
                || RoomTowards(waypointsToTarget[currentWaypointIndex + 1] - Position, onlyWalls: true) == 1);
    }

    private Vector3 CalculateLookDirection(Vector3 point)
    {
        var forward = Body.Transform.Forward;
        if (shootTarget.IsAlive)
        {
            var towards = (shootTarget!.Position - Position) with { Y = 0 };
            return towards.Length() > MinAimDistance ? Maths.Normalise(towards) : forward;
        }
        return point == Vector3.Zero ? forward : Maths.Normalise(point - Position);
    }

    /// <summary>Goes in a direction without turning, so that it still faces its target.</summary>
    private void GoTowards(Vector3 direction, ref HumanoidMovementInput input)
    {
        var local = Body.Transform.DirectionToLocal(direction);
        (input.ForwardInput, input.SideInput) = (local.Z * ForwardInputWithoutAim, local.X * ForwardInputWithoutAim);
    }

    private void ObstacleAvoidance(Vector3 point, ref HumanoidMovementInput input)
    {
        if (frontBlocked)
        {
            TurnFurtherAway(input);
            avoidStartTime = Time.Now;
        }
        if (currentAvoidAngle == NoAvoidance || currentWaypointIndex >= 0 && Vector3.Distance(Position, point) <= IgnoreSensorDistanceWhenNavmesh) return;
        Turn(currentAvoidAngle, ref input);
        if (frontBlocked) input.ForwardInput *= SpeedMultiplerOnBlockedForward;
        if (Time.Now - avoidStartTime > AvoidObstacleTime) currentAvoidAngle = lastChangeAvoidAngleTime = NoAvoidance;
    }

    private void TurnFurtherAway(in HumanoidMovementInput input)
    {
        var ahead = Maths.Normalise(input.LookDirection with { Y = 0 });
        var way = Turned(Maths.Normalise(ahead * input.ForwardInput + new Vector3(ahead.Z, 0, -ahead.X) * input.SideInput), currentAvoidAngle);
        if (currentAvoidAngle != NoAvoidance && Maths.Angle(Body.Transform.Forward, way) >= MinDiffForAvoidTick
            && (lastChangeAvoidAngleTime < 0 || Time.Now - lastChangeAvoidAngleTime <= AvoidStepTime)) return;
        if (rightBlocked && leftBlocked) currentAvoidAngle += AvoidAnglePerTick * Maths.Sign(currentAvoidAngle);
        else if (rightBlocked) currentAvoidAngle -= AvoidAnglePerTick;
        else if (leftBlocked) currentAvoidAngle += AvoidAnglePerTick;
        lastChangeAvoidAngleTime = Time.Now;
    }

    private static Vector3 Turned(Vector3 direction, float angle) => Vector3.Transform(direction, Maths.Euler(0, angle, 0));
}
