namespace Ostrel.Zelkor.Mission;

using CarDecision = StateDecision<CarBehaviourController>;

public enum OperationsFunc { LessThan = 0, GreaterThan = 1, Equal = 2 }

public sealed class AlwaysTrueDecision : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => true;
}

/// <summary>Whether the robot has room to stand up.</summary>
public sealed class CarCanTransformation : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => controller.SmartCarMng.TransformerMng.CanTransformationToRobot(controller.Car.Id);
}

public sealed class IsTransformer : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => controller.SmartCarMng.TransformerMng.IsTransformer(controller.Car.Id);
}

public sealed class CheckDriverFractionDecision(FractionType targetFraction = FractionType.Player) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) =>
        controller.Car.Status.NpcStatus is [{ } driver, ..] && driver.NPCInfo.Fraction == targetFraction;
}

public abstract class CheckFloatValueCarDecision(OperationsFunc operationsFunc, float value) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        var read = GetCheckValue(controller);
        return operationsFunc switch
        {
            OperationsFunc.LessThan => read < value,
            OperationsFunc.GreaterThan => read > value,
            OperationsFunc.Equal => Maths.AreClose(read, value),
            _ => false,
        };
    }

    public abstract float GetCheckValue(CarBehaviourController controller);
}

/// <summary>Compares the share of health that is left.</summary>
public sealed class CheckHealthDecision(OperationsFunc operationsFunc, float value) : CheckFloatValueCarDecision(operationsFunc, value)
{
    public override float GetCheckValue(CarBehaviourController controller) => controller.Car.Status.HealthShare;
}

public sealed class CheckPlayerVelocityDecision(OperationsFunc operationsFunc, float value) : CheckFloatValueCarDecision(operationsFunc, value)
{
    public override float GetCheckValue(CarBehaviourController controller) => controller.SmartCarMng.PlayerMng.GetPlayerVelocity().Length();
}

/// <summary>Compares the seconds for which the car has stood still on its path.</summary>
public sealed class CheckTotalTimeStackDecision(OperationsFunc operationsFunc, float value) : CheckFloatValueCarDecision(operationsFunc, value)
{
    public override float GetCheckValue(CarBehaviourController controller) => controller.Car.Autopilot.TotalStackedTime;
}

/// <summary>The car has not got away from its place for this time, whatever it has tried.</summary>
public sealed class IsHeldUp(float seconds) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => controller.Car.Autopilot.HeldUpTime > seconds;
}

/// <summary>Compares how upright the car stands: 1 is upright, −1 on its roof.</summary>
public sealed class CheckUpDotVehicleDecision(OperationsFunc operationsFunc, float value) : CheckFloatValueCarDecision(operationsFunc, value)
{
    public override float GetCheckValue(CarBehaviourController controller) => controller.Car.VehicleParent.upDot;
}

public abstract class CheckIntValueCarDecision(OperationsFunc operationsFunc, int value) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        var read = GetCheckValue(controller);
        return operationsFunc switch
        {
            OperationsFunc.LessThan => read < value,
            OperationsFunc.GreaterThan => read > value,
            OperationsFunc.Equal => read == value,
            _ => false,
        };
    }

    public abstract int GetCheckValue(CarBehaviourController controller);
}

public sealed class CheckGroundedWheelsDecision(OperationsFunc operationsFunc, int value) : CheckIntValueCarDecision(operationsFunc, value)
{
    public override int GetCheckValue(CarBehaviourController controller) => controller.Car.VehicleParent.groundedWheels;
}

/// <summary>The car is slower than this, in m/s.</summary>
public sealed class CheckVelocityDecision(float minVelocity) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => controller.Car.Presenter.GetRigidBody().Velocity.Length() < minVelocity;
}

/// <summary>The player is at the car's door; or he is near, and the car is damaged; or a quest has sent it after him.</summary>
public sealed class IsProvoked(float atDoor, float healthShare, float near) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        if (controller.SmartCarMng.QuestMng.IsIDQuestTransformer(controller.Car.Id)) return true;
        var distance = Vector3.Distance(controller.Car.Presenter.GetPosition(), controller.SmartCarMng.PlayerMng.GetPlayerPosition());
        return distance < (controller.Car.Status.HealthShare < healthShare ? near : atDoor);
    }
}

public sealed class DistanceToPlayer(float distance = 20) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) =>
        Vector3.Distance(controller.Car.Presenter.GetPosition(), controller.SmartCarMng.PlayerMng.GetPlayerPosition()) < distance;
}

/// <summary>
/// The car is near enough for its crew to catch the player on foot. A player in a car has to be nearer, or he drives off while they get out.
/// </summary>
public sealed class IsWithinReach(float metres, float beforeCar) : CarDecision
{
    private const float
        Running = 4, // m/s below which the crew can catch him on foot
        Rolling = 1; // m/s below which his car counts as standing

    public override bool GetDecision(CarBehaviourController controller)
    {
        var player = controller.SmartCarMng.PlayerMng;
        var (reach, speed) = player.IsPlayerCarDrive() ? (beforeCar, Rolling) : (metres, Running);
        return player.GetPlayerVelocity().Length() < speed && Vector3.Distance(controller.Car.Presenter.GetPosition(), player.GetPlayerPosition()) < reach;
    }
}

/// <summary>The player is coming up from behind, along the same road.</summary>
public sealed class PlayerComesFromBehind(float metres) : CarDecision
{
    private const float
        Slowest = 8, // m/s
        Ahead = 0.8f, // the least cosine of the angle between his direction and the direction to this car
        Along = 0.7f; // the least cosine of the angle between his direction and this car's

    public override bool GetDecision(CarBehaviourController controller)
    {
        var (player, car) = (controller.SmartCarMng.PlayerMng, controller.Car.Transform);
        var (velocity, way) = (player.GetPlayerVelocity(), car.Position - player.GetPlayerPosition());
        var (speed, distance) = (velocity.Length(), way.Length());
        return speed > Slowest && distance < metres && Vector3.Dot(velocity, way) > Ahead * speed * distance
            && Vector3.Dot(velocity, car.Forward) > Along * speed;
    }
}

/// <summary>The driver is dead, or there is none.</summary>
public sealed class DriverIsDead : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => controller.Car.Status.NpcStatus is not [{ IsDead: false }, ..];
}

/// <summary>Somebody is getting out. Until he stands beside the car, nobody can get in.</summary>
public sealed class SomebodyGetsOut : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        if (controller.Car.Status.NpcStatus is not { } people) return false;
        foreach (var person in people)
            if (person is { IsDead: false, EjectProgress: >= 0 }) return true;
        return false;
    }
}

public sealed class IsInWater(params WaterInteractionType[] inWaterTypes) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) =>
        Array.IndexOf(inWaterTypes, controller.SmartCarMng.WaterMng.GetWaterInteractionType(controller.Car.Presenter.GetPosition())) >= 0;
}

/// <summary>The player swims, or steers a boat.</summary>
public sealed class PlayerIsAfloat : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) =>
        controller.SmartCarMng.ActorMng.GetCurrentActor() is ISwimmingPlayerActor or IShipPlayerActor;
}

/// <summary>True if all of the decisions are. It asks every one of them, because some also do something.</summary>
public sealed class MultiDecision(params CarDecision[] decisions) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        var agree = decisions.Length > 0;
        foreach (var decision in decisions) agree &= decision.GetDecision(controller);
        return agree;
    }
}

public sealed class PlayerInPoliceSearchRadius : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => controller.SmartCarMng.PoliceMng.PlayerInSearchRadius();
}

public sealed class PoliceStarsGraterThan(int policeStars) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => controller.SmartCarMng.PoliceMng.CurrentCriminalStars() > policeStars;
}

public sealed class TargetWayPointReached : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller) => controller.Car.Autopilot.LastWaypointReached;
}

/// <summary>Counts from the first question in this state. All decisions of the state share that time.</summary>
public sealed class CarWaitTimeDecision(float waitTime) : CarDecision
{
    public override bool GetDecision(CarBehaviourController controller)
    {
        if (controller.CacheFloat < 0) controller.CacheFloat = Time.Now;
        return Time.Now - controller.CacheFloat > waitTime;
    }
}
