using static Ostrel.Zelkor.Mission.CheckObstaclesResult;

namespace Ostrel.Zelkor.Mission;

/// <summary>Which door, and how he gets there.</summary>
public sealed partial class GoToCarPlayerActor
{
    private const float AdditionalPlayerRotateSpeed = 6, IgnoreAvoidDinamicObstaclesDistance = 0.5f;

    /// <summary>He runs, and walks the last metres.</summary>
    private const float WalkingDistance = 1.6f, SlowestPace = 0.4f;

    /// <summary>Metres by which the other side must be nearer for him to go there instead.</summary>
    private const float ChangesSide = 0.5f;

    /// <summary>Seconds in which he turns to the door that he has reached.</summary>
    private const float TurnToDoorTime = 0.2f;

    /// <summary>Metres between him and the bodywork.</summary>
    private const float RoomAtCorner = 0.5f;

    /// <summary>Metres a second for the last steps to the handle.</summary>
    private const float StepSpeed = 2.2f;

    /// <summary>Metres from which he swings himself on to a saddle, and from its middle to where he stands beside it.</summary>
    private const float ReachOfSaddle = 1.05f, BesideSaddle = 0.75f;

    /// <summary>Seconds on his way after which he swings himself on from farther off, and by how many metres for each further second.</summary>
    private const float LongestWayToSaddle = 0.8f, Haste = 2;

    /// <summary>What he steps aside for.</summary>
    internal LayerMask collisionLayerMask;

    /// <summary>Where people are found.</summary>
    internal LayerMask sourceLayers;

    /// <summary>What blocks a door.</summary>
    internal LayerMask enterObstacleLayers;

    /// <summary>How near to the door he must come, in metres.</summary>
    internal float stopChasegDistance = 0.2f;

    private readonly VehicleExitObstacleChecker vehicleExitObstacleChecker = new();
    private readonly Hit[] hitResults = new Hit[10];
    private Elbows elbows = null!;
    private WalkToPlace walk = null!;

    /// <summary>0 is the driver's, 1 the passenger's.</summary>
    private int currentOpenDoor;

    /// <summary>1 on its right and −1 on its left, once he has chosen.</summary>
    private int sideOfSaddle;

    /// <summary>1 to pass before it and −1 behind it on the way to the other side, once he has chosen.</summary>
    private int endToPass;

    /// <summary>There is no door on his side: he climbs in there all the same, instead of running round the whole machine.</summary>
    private bool isOppositeDoor;

    /// <summary>Where he gets in.</summary>
    private Vector3 Threshold => isOppositeDoor ? Opposite(Door) : Door.GetOpenPosition().Position;

    /// <summary>From the top of the vehicle he climbs down to a door. If there is none, or it lies upside down, he is inside at once.</summary>
    private void CheckEnterObstacles()
    {
        currentOpenDoor = 0;
        currentState = GoToCarActorState.Chase;
        (sideOfSaddle, endToPass, isOppositeDoor) = (0, 0, false);
        if (IsSaddled || !PlayerOnCar()) return;
        var isClear = vehicleExitObstacleChecker.CheckDriverExit() == Clear;
        if (!isClear && vehicleExitObstacleChecker.CheckPassengerExit() == Clear) (isClear, currentOpenDoor) = (true, 1);
        if (isClear && (currentOpenDoor == 1 || !CarIsInvert()))
        {
            Body.Place(Door.GetOpenPosition().Position, Door.GetOpenPosition().Rotation);
            return;
        }
        StopWalking();
        CarryBody();
        currentState = isClear ? GoToCarActorState.Control : GoToCarActorState.TeleportInside;
    }

    private bool PlayerOnCar()
    {
        var count = Physics.RayAll(Body.Position + Vector3.UnitY * 0.1f, -Vector3.UnitY, 0.5f, hitResults, playerManager.GetGroundedLayerMask());
        foreach (var hit in hitResults.AsSpan(0, count))
            if (hit.Collider.Object.IsInside(VehicleRoot.Object)) return true;
        return false;
    }

    private bool IsSaddled => vehicleInfo!.Prototype is VehiclePrototype.Moto or VehiclePrototype.Bicycle;

    /// <summary>A saddle is mounted from the side on which one stands, and what lies is put up first.</summary>
    private void GoToSaddle()
    {
        var saddle = Seats[0].GetSitPosition().Position with { Y = VehicleRoot.Position.Y };
        var right = Maths.Normalise(Vector3.Cross(Vector3.UnitY, VehicleRoot.Forward));
        if (sideOfSaddle == 0)
        {
            sideOfSaddle = Vector3.Dot(Body.Position - saddle, right) > 0 ? 1 : -1;
            if (IsWalled(sideOfSaddle) && !IsWalled(-sideOfSaddle)) sideOfSaddle = -sideOfSaddle;
        }
        var distance = ((saddle - Body.Position) with { Y = 0 }).Length();
        var late = MathF.Max(0, Time.Now - beganWalking - LongestWayToSaddle);
        if (distance > ReachOfSaddle && late > 0 && IsWalled(1) && IsWalled(-1))
        {
            LeaveVehicle();
            return;
        }
        if (distance > ReachOfSaddle + late * Haste && !Move(saddle + right * (sideOfSaddle * BesideSaddle))) return;
        StopWalking();
        CarryBody();
        StopEngine();
        currentState = GoToCarActorState.PutUp;

        bool IsWalled(int side) => VehicleRoot.Up.Y > StandsFirmly && vehicleExitObstacleChecker.HasObstacle(saddle, saddle + right * (side * BesideSaddle)) == ExistNoBody;
    }

    /// <summary>He stands still meanwhile, though the vehicle carries him already.</summary>
    private void PutUp()
    {
        var (place, turn) = (Body.Position, Body.Rotation);
        if (parking?.PutUp(playerManager.GetGroundedLayerMask()) == true)
        {
            Body.Place(place, turn);
            return;
        }
        if (vehicleStatus!.NpcStatus is not null) passage = new(Body, vehiclePresenterInstance!, Door.GetOpenPosition(), TurnToDoorTime);
        currentState = GoToCarActorState.Sit;
    }

    private bool CarIsInvert() => VehicleRoot.Up.Y <= 0;

    /// <summary>
    /// The nearer door, unless the other one is easier to get through: a free one beats one behind things that may move on,
    /// and these beat a wall.
    /// </summary>
    private void SelectOpenPosition(out CheckObstaclesResult obstacles)
    {
        var (driver, passenger) = (vehicleExitObstacleChecker.CheckDriverExit(), vehicleExitObstacleChecker.CheckPassengerExit());
        currentOpenDoor = passenger != NoSitPosition && DistanceTo(0) >= DistanceTo(1) ? 1 : 0;
        var (near, far) = currentOpenDoor == 0 ? (driver, passenger) : (passenger, driver);
        var isOtherBetter = near == ExistWithBody && far == Clear || near == ExistNoBody && far is Clear or ExistWithBody;
        if (isOtherBetter) currentOpenDoor = 1 - currentOpenDoor;
        obstacles = isOtherBetter ? far : near;
        if (passenger != NoSitPosition) return;
        var opposite = vehicleExitObstacleChecker.HasObstacle(Door.GetSitPosition().Position, Opposite(Door));
        isOppositeDoor = opposite != ExistNoBody && (driver == ExistNoBody || Vector3.Distance(Body.Position, Opposite(Door)) < DistanceTo(0) + (isOppositeDoor ? ChangesSide : -ChangesSide));
        if (isOppositeDoor) obstacles = opposite;

        float DistanceTo(int seat) => Vector3.Distance(Body.Position, Seats[seat].GetOpenPosition().Position);
    }

    private Vector3 Opposite(VehicleSit door) => VehicleRoot.ToWorld(VehicleRoot.ToLocal(door.GetOpenPosition().Position) * new Vector3(-1, 1, 1));

    /// <summary>One step to the door; true once he stands there. From the other side he passes two corners first, and from the bumper one.</summary>
    private bool MoveToDoor()
    {
        var (door, at, half) = (VehicleRoot.ToLocal(Threshold), VehicleRoot.ToLocal(Body.Position), vehicleInfo!.VehicleDimensions / 2);
        var side = Maths.Sign(door.X);
        if (at.X * side > half.X || MathF.Abs(door.X) < half.X) return Move(Threshold);
        if (MathF.Abs(at.Z) > half.Z + RoomAtCorner / 2) Move(Corner(side, Maths.Sign(at.Z)), isCorner: true);
        else if (at.X * side > -half.X) return Move(Threshold);
        else
        {
            if (endToPass == 0) endToPass = FindWayRound(side, at.Z + door.Z > 0 ? 1 : -1);
            Move(Corner(-side, endToPass), isCorner: true);
        }
        return false;
    }

    /// <summary>1 to pass before it and −1 behind it: there where he gets through, or else the shorter way.</summary>
    private int FindWayRound(float side, int shorter)
    {
        return !IsClear(shorter) && IsClear(-shorter) ? -shorter : shorter;

        bool IsClear(int end) => vehicleExitObstacleChecker.HasObstacle(Body.Position, Corner(-side, end)) == Clear && vehicleExitObstacleChecker.HasObstacle(Corner(-side, end), Corner(side, end)) == Clear;
    }

    private Vector3 Corner(float side, float end) =>
        VehicleRoot.ToWorld(new(side * (vehicleInfo!.VehicleDimensions.X / 2 + RoomAtCorner), 0, end * (vehicleInfo.VehicleDimensions.Z / 2 + RoomAtCorner)));

    /// <summary>One step; true once he stands there.</summary>
    /// <param name="isCorner">He only passes there.</param>
    private bool Move(Vector3 place, bool isCorner = false)
    {
        var hasArrived = walk.Go(place, IgnoreAvoidDinamicObstaclesDistance, toTheLeft: currentOpenDoor == 1);
        elbows.Use(Body, walk.HeldUpFor);
        var pace = isCorner ? 1 : Maths.Clamp(walk.Remaining / WalkingDistance, SlowestPace, 1);
        Animator.Set(VehicleUtils.PlayerForwardHash, (1 - MathF.Abs(walk.Error) / 360) * pace, 0.1f);
        Animator.Set(VehicleUtils.PlayerSideHash, MathF.Sin(walk.Error * Maths.ToRadians), 0.1f);
        return hasArrived;
    }
}
