/*
 * Adds physics, navigation and surrounding sensors to the base presenter, and holds a second,
 * plain presenter that has neither body nor agent. Sensors report what blocks them through
 * CollisionSensorBlocked, which stores it per sensor type; others read it with IsSensorBlocked and
 * start afresh with ResetSensors. Nothing clears a report by itself, so a reader sees old blocks
 * until the reset.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The usual body: moved by physics, able to find its way, with sensors around it.</summary>
public sealed class ComplexPlayerPresenter : BasePlayerPresenter
{
    internal Body playerRigidbody = null!;
    internal NavAgent navMeshAgent = null!;
    internal PlayerCollisionSensor[]? collisionSensors;

    /// <summary>
    /// Null until the first Setup. Before that ResetSensors does nothing, while asking for a sensor
    /// throws.
    /// </summary>
    private SensorInfo[]? sensorsInfos;

    public override void Setup(int id, SceneObject playerObject, Skeleton avatar)
    {
        if (sensorsInfos is null)
        {
            sensorsInfos = Array.ConvertAll(Enum.GetValues<CollisionSensorType>(), type => new SensorInfo { SensorType = type });
            ToggleCollisionSensors(false);
        }
        // The agent is off before base.Setup moves this object to the model's place, so it takes
        // no part in that move.
        navMeshAgent.IsEnabled = false;
        base.Setup(id, playerObject, avatar);
    }

    public override void DeInit()
    {
        // Reports are wiped and sensors switched off before the model goes, so the next player
        // does not inherit blocks from this one.
        ResetSensors();
        ToggleCollisionSensors(false);
        navMeshAgent.IsEnabled = false;
        base.DeInit();
    }

    public override PlayerModelType UsedModelType() => PlayerModelType.Simple;
    public override NavAgent? GetNavMeshAgent() => navMeshAgent;
    public override Body? GetRigidbody() => playerRigidbody;

    /// <summary>Switches the sensors on or off, except for those that are always on.</summary>
    public void ToggleCollisionSensors(bool status)
    {
        foreach (var sensor in collisionSensors ?? [])
            if (!sensor.IsAlwaysOn) sensor.Object.IsActive = status;
    }

    /// <summary>
    /// A later report replaces the collider of an earlier one: after A and then B, the sensor is
    /// blocked and names B.
    /// </summary>
    public void CollisionSensorBlocked(CollisionSensorType sensorType, Collider collider)
    {
        var info = InfoOf(sensorType);
        (info.IsBlocked, info.BlockedCollider) = (true, collider);
    }

    /// <summary>Whether something was in the sensor's way at any time since the last reset.</summary>
    public bool IsSensorBlocked(CollisionSensorType sensorType) => InfoOf(sensorType).IsBlocked;

    public bool IsSensorBlocked(CollisionSensorType sensorType, out Collider? blockedCollider)
    {
        var info = InfoOf(sensorType);
        blockedCollider = info.BlockedCollider;
        return info.IsBlocked;
    }

    public void ResetSensors()
    {
        foreach (var info in sensorsInfos ?? []) (info.IsBlocked, info.BlockedCollider) = (false, null);
    }

    protected override void OnCheck() => Require(playerRigidbody is not null && navMeshAgent is not null);

    private SensorInfo InfoOf(CollisionSensorType sensorType)
    {
        foreach (var info in sensorsInfos ?? [])
            if (info.SensorType == sensorType) return info;
        throw new ArgumentException($"Not found sensor for type '{sensorType}'");
    }

    /// <summary>
    /// A class and not a struct, so that InfoOf hands out the stored entry itself and changes made
    /// to it last.
    /// </summary>
    private sealed class SensorInfo
    {
        public CollisionSensorType SensorType;
        public bool IsBlocked;
        public Collider? BlockedCollider;
    }
}

/// <summary>A body without physics, for places where nothing pushes it.</summary>
public sealed class SimplePlayerPresenter : BasePlayerPresenter
{
    public override PlayerModelType UsedModelType() => PlayerModelType.Simple;
    public override NavAgent? GetNavMeshAgent() => null;
    public override Body? GetRigidbody() => null;
}
