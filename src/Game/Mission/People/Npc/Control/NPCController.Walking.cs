namespace Ostrel.Zelkor.Mission;

/// <summary>The way to where it was sent: along the corners of a path, and round whatever stands there.</summary>
public sealed partial class NPCController
{
    private const float AvoidObstacleTime = 1, AvoidStepTime = 0.2f;
    private const float AvoidAnglePerTick = 10, MinDiffForAvoidTick = 3, NoAvoidance = -1;
    private const float DistanceForNextWaypoint = 0.5f, ClosestToWaypoint = 0.2f, PathActualRange = 2, PathLifeTime = 5;

    /// <summary>In metres: what is in his way.</summary>
    private const float
        LookAhead = 0.8f,
        Girth = 0.25f, // half of it
        Knees = 0.35f, // what is lower is stepped on
        Shoulders = 1.5f;

    private const float IgnoreSensorDistanceWhenNavmesh = 2;
    private const float NearStep = 0.25f, StopDistance = 1.5f, MinAimDistance = 0.2f;
    private const float SpeedMultiplerOnBlockedForward = 0.2f;

    /// <summary>He who gets no further tries another way round, and at last goes back.</summary>
    private const float
        StuckTime = 0.6f, // seconds after which he notices
        StuckWay = 0.3f, // metres that he ought to have made by then
        WayBackAngle = 165, // degrees by which he turns round
        WayBackTime = 1.8f, // seconds for which he goes back where it is narrow
        PatienceTime = 3; // seconds after which he forgets how often he has tried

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

    /// <summary>How fast it goes: 0.4 walks, 1 runs, more sprints.</summary>
    public float ForwardInputWithoutAim { get; set; } = 1;

    /// <summary>It has come to the end of its path.</summary>
    public bool LastWaypointReached { get; private set; }

    public bool PointReached => Vector3.Distance(GetNPCPosition(), lastPointForPath) <= StopDistance;

    /// <summary>Sends it somewhere; zero lets it stand. It ends every fight by hand.</summary>
    public void SetMovementPoint(Vector3 point)
    {
        (movementPoint, inFightState, step) = (point, false, null);
        if (point == Vector3.Zero)
        {
            // Sent on again, he needs a new way.
            (lastPointForPath, deadEnd) = (Vector3.Zero, null);
            EndPath();
            return;
        }
        if (lastPointForPath != Vector3.Zero && Vector3.Distance(point, lastPointForPath) <= PathActualRange) return;
        npcManager.AsyncGetPathToTarget(this, point);
        lastPointForPath = point;
    }

    /// <summary>Sends it to a place nearby, straight and to the very point. It ends every fight by hand.</summary>
    public void StepTo(Vector3 point)
    {
        if (step is null) SetMovementPoint(Vector3.Zero);
        (step, inFightState) = (point, false);
    }

    public Vector3 GetMovementPoint() => movementPoint;

    /// <summary>Near enough to have arrived there.</summary>
    public bool IsNear(Vector3 point) => IsSetuped && ((point - Position) with { Y = 0 }).Length() <= StopDistance;

    /// <summary>Where it will stop.</summary>
    private Vector3 Goal => deadEnd ?? lastPointForPath;

    /// <summary>It is on its way.</summary>
    public bool WantsToGo => IsSetuped && movementPoint != Vector3.Zero && Vector3.Distance(Position, Goal) > StopDistance;

    /// <summary>The answer to its question for a way. The first corner is where it was.</summary>
    /// <param name="leadsThere">False when it leads only as near as one can get. There it stops.</param>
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
    }

    /// <summary>The last half metre it slows down, and it slips past whoever stands in its way.</summary>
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
        var pace = ForwardInputWithoutAim;
        ForwardInputWithoutAim = pace * MathF.Min(1, 0.3f + far);
        if (input.AimInput) GoTowards(way, ref input);
        else (input.LookDirection, input.ForwardInput) = (way, ForwardInputWithoutAim);
        ForwardInputWithoutAim = pace;
    }

    /// <summary>It has run against something that no sensor felt and no way led round.</summary>
    private bool GoesRound(Vector3 point, Vector3 ahead)
    {
        if (Time.Now > pushesUntil) Push(0);
        if (isOffItsWay && Time.Now >= wayRoundUntil)
        {
            // From here another way leads there.
            isOffItsWay = false;
            npcManager.AsyncGetPathToTarget(this, movementPoint);
        }
        if (Vector3.Distance(Position, lastProgress) > StuckWay || Time.Now - lastProgressTime > 2 * StuckTime) (lastProgress, lastProgressTime) = (Position, Time.Now);
        else if (Time.Now > wayRoundUntil && Time.Now - lastProgressTime > StuckTime) TryAnotherWay(point, ahead);
        return Time.Now < wayRoundUntil;
    }

    /// <summary>To the side, where there is room. Where there is none for two, the lot decides who goes back a bit and who pushes on.</summary>
    private void TryAnotherWay(Vector3 point, Vector3 ahead)
    {
        if (Time.Now - wayRoundUntil > PatienceTime) wayRoundTries = 0;
        (lastProgressTime, wayRoundUntil, isOffItsWay) = (Time.Now, Time.Now, true);
        // It is past the corner of its way and stands before the wall: the next way begins here.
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

    /// <summary>Where there is most room, if possible on the side on which it was not.</summary>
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

    /// <summary>How far it could go in this direction, as a share of what it looks ahead.</summary>
    private float RoomTowards(Vector3 way, bool onlyWalls = false)
    {
        var form = Form.Capsule(Position + new Vector3(0, Knees + Girth, 0), Position + new Vector3(0, Shoulders - Girth, 0), Girth);
        var far = MathF.Min(way.Length(), LookAhead);
        return Physics.Sweep(form, Maths.Normalise(way), far, out var hit, new QueryFilter(LayerMask.All, except: Body.GetRigidbody())) && !(onlyWalls && hit.Collider.Body is not null)
            ? hit.Distance / far : 1;
    }

    /// <summary>A little heavier than others, he shoves them aside instead of stopping before them.</summary>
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

    /// <summary>It may cut a corner, but not through the wall that the way leads round.</summary>
    private bool IsPast(Vector3 corner)
    {
        var distance = Vector3.Distance(Position, corner);
        return distance < ClosestToWaypoint
            || distance < DistanceForNextWaypoint && (currentWaypointIndex + 1 >= waypointsToTarget.Count || RoomTowards(waypointsToTarget[currentWaypointIndex + 1] - Position, onlyWalls: true) == 1);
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

    /// <summary>It keeps facing where it aims and goes sideways or backwards.</summary>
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
