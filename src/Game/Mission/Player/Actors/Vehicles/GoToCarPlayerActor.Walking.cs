using static Ostrel.Zelkor.Mission.CheckObstaclesResult;

namespace Ostrel.Zelkor.Mission;

/// <summary>Chooses the door and leads the player there.</summary>
public sealed partial class GoToCarPlayerActor
{
    private const float AdditionalPlayerRotateSpeed = 6, IgnoreAvoidDinamicObstaclesDistance = 0.5f;

    /// <summary>The player's pace for the last steps to the handle, as a share.</summary>
    private const float SlowestPace = 0.4f;

    /// <summary>Metres by which the way to the other side must be shorter for the player to go there.</summary>
    private const float ChangesSide = 0.5f;

    /// <summary>Seconds in which the player turns to the door that he has reached.</summary>
    private const float TurnToDoorTime = 0.2f;

    /// <summary>Metres between the player and the bodywork at its corners.</summary>
    private const float RoomAtCorner = 0.5f;

    /// <summary>Metres a second of the last steps to the handle.</summary>
    private const float StepSpeed = 2.2f;

    /// <summary>Metres.</summary>
    private const float
        ReachOfSaddle = 1.05f, // from the saddle, within which the player gets on
        BesideSaddle = 0.75f; // from the middle of the saddle to where he stands beside it

    /// <summary>A player who is held up gets on from farther away.</summary>
    private const float
        LongestWayToSaddle = 0.8f, // seconds after which this begins
        Haste = 2; // metres that are added for each further second

    /// <summary>The layers of things that the player steps aside for.</summary>
    internal LayerMask collisionLayerMask;

    /// <summary>The layers of things that can block a door.</summary>
    internal LayerMask enterObstacleLayers;

    /// <summary>Metres from the door at which the player has reached it.</summary>
    internal float stopChasegDistance = 0.2f;

    private readonly VehicleExitObstacleChecker vehicleExitObstacleChecker = new();
    private readonly Hit[] hitResults = new Hit[10];
    private WalkToPlace walk = null!;

    /// <summary>0 is the driver's door, 1 the passenger's.</summary>
    private int currentOpenDoor;

    /// <summary>The side on which the player gets on: 1 right, −1 left, 0 while that is open.</summary>
    private int sideOfSaddle;

    /// <summary>The end of the vehicle round which the player walks to the other side: 1 front, −1 rear, 0 while that is open.</summary>
    private int endToPass;

    /// <summary>Whether the player climbs in where there is no door. The door is on the other side, and the way round the machine would be long.</summary>
    private bool isOppositeDoor;

    /// <summary>The place from which the player gets in.</summary>
    private Vector3 Threshold => isOppositeDoor ? Opposite(Door) : Door.GetOpenPosition().Position;

    /// <summary>A player who stands on the vehicle is put beside a free door. If there is none, or the car lies upside down, he is inside at once.</summary>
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

    /// <summary>Walks to the side of the saddle that is nearer. A vehicle that lies on its side is put up first.</summary>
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

        bool IsWalled(int side) => VehicleRoot.Up.Y > StandsFirmly
            && vehicleExitObstacleChecker.HasObstacle(saddle, saddle + right * (side * BesideSaddle)) == ExistNoBody;
    }

    /// <summary>The player stands still while he puts the vehicle up, although his body is already fixed to it.</summary>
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
    /// Chooses the nearer door, unless the other one is easier to get through. A free door is best; then one that people or cars block, which
    /// may move on; then one at a wall.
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
        isOppositeDoor = opposite != ExistNoBody
            && (driver == ExistNoBody || Vector3.Distance(Body.Position, Opposite(Door)) < DistanceTo(0) + (isOppositeDoor ? ChangesSide : -ChangesSide));
        if (isOppositeDoor) obstacles = opposite;

        float DistanceTo(int seat) => Vector3.Distance(Body.Position, Seats[seat].GetOpenPosition().Position);
    }

    private Vector3 Opposite(VehicleSit door) => VehicleRoot.ToWorld(VehicleRoot.ToLocal(door.GetOpenPosition().Position) * new Vector3(-1, 1, 1));

    /// <summary>
    /// One step to the door; true when the player stands there. If he comes from the other side of the car, he has to walk round two of its corners. If
    /// he comes from its front or rear, he has to walk round one.
    /// </summary>
    private bool MoveToDoor()
    {
        var (door, at, half) = (VehicleRoot.ToLocal(Threshold), VehicleRoot.ToLocal(Body.Position), vehicleInfo!.VehicleDimensions / 2);
        var side = Maths.Sign(door.X);
        if (at.X * side > half.X || MathF.Abs(door.X) < half.X) return Move(Threshold);
        if (MathF.Abs(at.Z) > half.Z + RoomAtCorner / 2) Move(Corner(side, Maths.Sign(at.Z)));
        else if (at.X * side > -half.X) return Move(Threshold);
        else
        {
            if (endToPass == 0) endToPass = FindWayRound(side, at.Z + door.Z > 0 ? 1 : -1);
            Move(Corner(-side, endToPass));
        }
        return false;
    }

    /// <summary>Chooses the end of the vehicle round which to walk: 1 front, −1 rear. It is the one with a free way, or else the shorter way.</summary>
    private int FindWayRound(float side, int shorter)
    {
        return !IsClear(shorter) && IsClear(-shorter) ? -shorter : shorter;

        bool IsClear(int end) => vehicleExitObstacleChecker.HasObstacle(Body.Position, Corner(-side, end)) == Clear
            && vehicleExitObstacleChecker.HasObstacle(Corner(-side, end), Corner(side, end)) == Clear;
    }

    private Vector3 Corner(float side, float end) =>
        VehicleRoot.ToWorld(new(side * (vehicleInfo!.VehicleDimensions.X / 2 + RoomAtCorner), 0, end * (vehicleInfo.VehicleDimensions.Z / 2 + RoomAtCorner)));

    /// <summary>One step; true when the player has reached the place.</summary>
    private bool Move(Vector3 place)
    {
        var hasArrived = walk.Go(place, IgnoreAvoidDinamicObstaclesDistance, toTheLeft: currentOpenDoor == 1);
        Animator.Set(VehicleUtils.PlayerForwardHash, 1 - MathF.Abs(walk.Error) / 360, 0.1f);
        Animator.Set(VehicleUtils.PlayerSideHash, MathF.Sin(walk.Error * Maths.ToRadians), 0.1f);
        return hasArrived;
    }
}
