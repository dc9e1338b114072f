namespace Ostrel.Zelkor.Mission;

using CarDecision = StateDecision<CarBehaviourController>;

/// <summary>Asks for a path to somewhere. True when the request has been taken.</summary>
public abstract class CreatePathRequest : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => FindTarget(controller) is { } target
        && controller.SmartCarMng.PathfindMng.CreatePathRequest(controller.Car.Id, controller.Car.SensorPosition, target, RequestAgent.Car);

    protected abstract Vector3? FindTarget(CarBehaviourController controller);
}

/// <summary>Asks for a path to where the police look for the player.</summary>
public sealed class CreatePathRequestToCriminalPosition : CreatePathRequest
{
    protected override Vector3? FindTarget(CarBehaviourController controller) => controller.SmartCarMng.PoliceMng.SearchCriminalPosition();
}

/// <summary>Asks for a path away from here, in the direction in which the car points.</summary>
public sealed class CreatePathRequestToExitPoint : CreatePathRequest
{
    private const float MaxDistanceToExitPoint = 50, SearchPointRange = 20;

    protected override Vector3? FindTarget(CarBehaviourController controller)
    {
        var (sensor, kind) = (controller.Car.Presenter.GetWayPointSensorTransform(), controller.SmartCarMng.car);
        var away = sensor.Position + sensor.Forward * MaxDistanceToExitPoint;
        if (Navigation.Prepare(kind, away, SearchPointRange)) return null;
        return Navigation.Nearest(kind, away, SearchPointRange, out var point) ? point : sensor.Position;
    }
}

/// <summary>Asks for a path back to the road, where the traffic will take over the car.</summary>
public sealed class CreatePathRequestToNearestRoadPoint : CreatePathRequest
{
    protected override Vector3? FindTarget(CarBehaviourController controller)
    {
        var status = controller.Car.Status;
        var point = status.RoadPointBehindJam;
        status.RoadPointBehindJam = null;
        if (point is null && !controller.SmartCarMng.TrafficMng.TryGetNearestRoadPoint(status.LastWorldPosition, out point)) return null;
        status.RoadPointForReturnToTraffic = point;
        return point.Point;
    }
}

/// <param name="useRandomOffsetForward">Whether it leads to a place before the player, and not to him.</param>
/// <param name="usePlayerVelocityChecking">Whether it leads to where he will be in a second.</param>
public sealed class CreatePathRequestToPlayer(bool useRandomOffsetForward = false, bool usePlayerVelocityChecking = false,
    RangedFloat? randomOffsetForward = null) : CreatePathRequest
{
    private readonly RangedFloat ahead = randomOffsetForward ?? new(0, 5);

    protected override Vector3? FindTarget(CarBehaviourController controller)
    {
        var player = controller.SmartCarMng.PlayerMng;
        var (target, velocity) = (player.GetPlayerPosition(), player.GetPlayerVelocity());
        if (usePlayerVelocityChecking && velocity != Vector3.Zero) return target + velocity;
        return useRandomOffsetForward ? target + player.GetCurrentPlayerPresenter().GetTransform().Forward * ahead.Random() : target;
    }
}

/// <summary>Asks for a path to somewhere far from the player.</summary>
public sealed class CreatePathRequestToRandomInactiveSector : CreatePathRequest
{
    protected override Vector3? FindTarget(CarBehaviourController controller) => controller.SmartCarMng.TrafficMng.GetRandomRoadPointInactiveSector()?.Point;
}

/// <summary>Follows the car's own lane, away from the player. False when no lane is there.</summary>
public sealed class GetPathAlongLane(float metres) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        if (!controller.SmartCarMng.TrafficMng.TryGetWayAhead(controller.Car.Transform, controller.SmartCarMng.PlayerMng.GetPlayerPosition(), metres,
            controller.Points)) return false;
        controller.Car.Autopilot.SetWayPoints(controller.Points);
        return true;
    }
}

/// <summary>Takes the path as soon as it has been found.</summary>
public class GetPathFromRequest : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        if (!controller.SmartCarMng.PathfindMng.GetPointsFromPathRequest(controller.Car.Id, controller.Points)) return false;
        controller.Car.Autopilot.Follow(controller.Points, controller.SmartCarMng.WaterMng);
        return true;
    }
}

/// <summary>The player is farther than this many metres from any road.</summary>
public sealed class PlayerIsOffRoad(float metres) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        var player = controller.SmartCarMng.PlayerMng.GetPlayerPosition();
        return !controller.SmartCarMng.TrafficMng.TryGetNearestRoadPoint(player, out var road) || Vector3.Distance(road.Point, player) > metres;
    }
}

/// <summary>Takes the path if it is longer than this many metres.</summary>
public sealed class GetLongPathFromRequest(float metres) : GetPathFromRequest
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        if (!base.GetDecision(controller)) return false;
        var (way, last) = (0f, controller.Car.SensorPosition);
        foreach (var point in controller.Points) (way, last) = (way + Vector3.Distance(last, point), point);
        return way > metres;
    }
}

public sealed class GetPathToPlayer : GetPathFromRequest;

public class RemovePathRequest : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => controller.SmartCarMng.PathfindMng.RemovePathRequest(controller.Car.Id);
}

public sealed class RemovePathRequestToPlayer : RemovePathRequest;

/// <summary>Takes the path that the quest has for this car.</summary>
public sealed class GetPathFromQuestManager : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        controller.Car.Autopilot.SetWayPoints(controller.SmartCarMng.QuestMng.GetQuestVehicleWayPoints(controller.Car.Id));
        return true;
    }
}
