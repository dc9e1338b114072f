namespace Ostrel.Zelkor.Mission;

/// <summary>The vehicles of a quest: where they are, where they go, what hangs on them. They stay in the city after it.</summary>
public sealed class QuestVehicleHelper : Helper
{
    private const int Nothing = -1;

    /// <summary>Metres above the ground where a motor is. Low enough for a car that stands on the slope of the shore.</summary>
    private const float MotorHeight = 0.5f;

    private const float ParkingRadius = 3;

    private const string WreckedKey = "It's a wreck, and you still needed it.";

    private readonly Dictionary<int, QuestVehicleStatus> questVehiclesStatusById = [];

    /// <summary>In the order in which they were created.</summary>
    private readonly List<int> idCache = [];
    private readonly List<Vector3> tempVehiclePositions = [];
    private readonly List<RoadPoint> kerbs = [];

    /// <summary>The vehicle whose distance is on the screen.</summary>
    private int vehicleToMonitorId = Nothing;
    private VehicleDistanceSliderConfig? sliderDistanceConfig;

    /// <param name="wayPoints">For cars that drive along them.</param>
    /// <param name="overrideSpeedLimit">In metres per second; −1 keeps the usual one.</param>
    /// <param name="sliderConfig">Shows the distance to it on the screen, in place of any other.</param>
    public int SpawnQuestCarAtPosition(string vehicleName, string[] npcNames, CarBehaviourType behaviourType, Vector3 pos, Quaternion rot,
        VehicleGroup group, List<Vector3>? wayPoints = null, float overrideSpeedLimit = -1, VehicleDistanceSliderConfig? sliderConfig = null)
    {
        var special = QuestReferences.SpecialVehicleManagerInstance;
        int id;
        if (special.IsSpecialVehicle(vehicleName)) special.TrySpawnSpecialVehicle(vehicleName, pos, rot, out id, npcNames);
        else id = QuestReferences.SmartCarManagerInstance.SpawnSmartCar(vehicleName, npcNames, pos, rot, overrideSpeedLimit);
        // The vehicle's driver may ask for his route at once, so it must be known here before he takes over.
        questVehiclesStatusById[id] = new(id, group, wayPoints) { CurrentPosition = pos, CurrentRotation = rot };
        if (!idCache.Contains(id)) idCache.Add(id);
        SetBehaviorForSmartVehicle(id, behaviourType);
        if (sliderConfig is not null) (vehicleToMonitorId, sliderDistanceConfig) = (id, sliderConfig);
        return id;
    }

    public void SetBehaviorForSmartVehicle(int id, CarBehaviourType behaviourType) =>
        QuestReferences.SmartCarManagerInstance.SetCarBehaviour(id, behaviourType);

    public QuestVehicleStatus? GetQuestVehicleStatusById(int id) => questVehiclesStatusById.GetValueOrDefault(id);
    public bool IsIDQuestVehicle(int id) => questVehiclesStatusById.ContainsKey(id);
    public bool IsSmartVehicle(int id) => QuestReferences.SmartCarManagerInstance.IsContainsParentId(id);
    public bool IsPlayerInCar(int id) => QuestReferences.PlayerManagerInstance.IsCarIDPlayer(id);

    /// <summary>Adds to the list.</summary>
    public void GetIdsByGroup(VehicleGroup vehicleGroup, List<int> ids)
    {
        foreach (var id in idCache)
            if (questVehiclesStatusById[id].Group == vehicleGroup) ids.Add(id);
    }

    /// <summary>The places of all vehicles of this model that are no wrecks and not in the water. The next call overwrites the list.</summary>
    public void GetVehiclePositionsByName(string vehicleName, out List<Vector3> markedVehiclePositions)
    {
        tempVehiclePositions.Clear();
        foreach (var manager in QuestReferences.VehicleManagerInstances)
        {
            manager.GetVehiclesPositionByName(vehicleName, out var positions, broken: 0);
            foreach (var place in positions)
                if (!IsInWater(place)) tempVehiclePositions.Add(place);
        }
        markedVehiclePositions = tempVehiclePositions;
    }

    /// <summary>Puts another vehicle of this model at the nearest kerb that is at least this far away, where the player does not see it appear.</summary>
    public void BringAnother(string vehicleName, float away)
    {
        var (player, traffic) = (QuestReferences.PlayerManagerInstance.GetPlayerPosition(), QuestReferences.TrafficManagerInstance);
        var (nearest, distance) = ((RoadPoint?)null, float.MaxValue);
        kerbs.Clear();
        traffic.GetActiveParkingRoadPoints(kerbs);
        foreach (var kerb in kerbs)
            if (Vector3.Distance(kerb.Point, player) is var way && way > away && way < distance && !traffic.IsSeen(kerb.Point, kerb.Rotation))
                (nearest, distance) = (kerb, way);
        if (nearest is null) return;
        QuestReferences.SpawnCleaner.Clear(nearest.Point, ParkingRadius);
        SpawnQuestCarAtPosition(vehicleName, [], CarBehaviourType.None, nearest.Point, nearest.Rotation, VehicleGroup.Player);
    }

    public List<Vector3>? GetQuestVehicleWayPoints(int id) => GetQuestVehicleStatusById(id)?.QuestWayPoints;

    /// <summary>Leaves the vehicle to the city, where it drives on. False if it does not belong to the quest.</summary>
    public bool RemoveVehicleFromQuest(int id)
    {
        if (!questVehiclesStatusById.Remove(id)) return false;
        idCache.Remove(id);
        if (IsSmartVehicle(id)) SetBehaviorForSmartVehicle(id, CarBehaviourType.CowardCar);
        if (id != vehicleToMonitorId) return true;
        (vehicleToMonitorId, sliderDistanceConfig) = (Nothing, null);
        QuestReferences.QuestManagerInstance.UpdateQuestVehicleDistanceView(null);
        return true;
    }

    /// <summary>Removes the newest first.</summary>
    public void RemoveAllVehiclesFromQuest()
    {
        while (idCache.Count > 0) RemoveVehicleFromQuest(idCache[^1]);
    }

    /// <summary>A motor does not run under water, so a car that was left there is put at the nearest kerb.</summary>
    public void PullOutOfWater(int id)
    {
        if (IsPlayerInCar(id) || GetQuestVehicleStatusById(id) is not { IsAttachToAerostat: false } status) return;
        if (IsInWater(status.CurrentPosition)) ParkAtKerb(status);
    }

    public void RemoveCarById(int vehicleID) => ForcedRemoveVehicleByID(vehicleID);

    /// <summary>Removes the vehicle from the world. The quest still knows it.</summary>
    public bool ForcedRemoveVehicleByID(int id)
    {
        foreach (var manager in QuestReferences.VehicleManagerInstances)
            if (manager.ForcedRemoveObjectByID(id)) return true;
        return false;
    }

    public override void UpdateProcess()
    {
        foreach (var id in idCache) Locate(questVehiclesStatusById[id]);
        if (sliderDistanceConfig is null || !questVehiclesStatusById.TryGetValue(vehicleToMonitorId, out var monitored)) return;
        sliderDistanceConfig.CurrentValue = Vector3.Distance(monitored.CurrentPosition, QuestReferences.PlayerManagerInstance.GetPlayerPosition());
        QuestReferences.QuestManagerInstance.UpdateQuestVehicleDistanceView(sliderDistanceConfig);
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (GetQuestVehicleStatusById(vehicleID) is { FailQuestIfDestroyed: true }) Lose(WreckedKey);
    }

    public override void AerostatBind(int objectId)
    {
        if (GetQuestVehicleStatusById(objectId) is { } status) status.IsBindOnAerostat = true;
    }

    public override void AerostatBrakeBind(int objectId)
    {
        if (GetQuestVehicleStatusById(objectId) is { } status) status.IsBindOnAerostat = false;
    }

    public override void VehicleWasAttachAerostat(int vehicleID)
    {
        if (GetQuestVehicleStatusById(vehicleID) is { } status) status.IsAttachToAerostat = true;
    }

    public override void VehicleWasDetachAerostat(int vehicleID)
    {
        if (GetQuestVehicleStatusById(vehicleID) is { } status) status.IsAttachToAerostat = false;
    }

    public override void ResetHelper() => RemoveAllVehiclesFromQuest();

    private bool IsInWater(Vector3 vehicle) => QuestReferences.WaterManagerInstance.IsInWater(vehicle + Vector3.UnitY * MotorHeight);

    private void ParkAtKerb(QuestVehicleStatus status)
    {
        var owner = Array.Find(QuestReferences.VehicleManagerInstances, manager => manager.IsContainsParentId(status.Id));
        // Boats stay in the water.
        if (owner is null or ISpecialVehicleManager || FindKerb(status) is not { } kerb || owner.RemoveVehicleControl(status.Id) is not { } car) return;
        (car.LastWorldPosition, car.LastWorldRotation) = (kerb.Point, kerb.Rotation);
        (car.LastVelocity, car.LastAngularVelocity) = (default, default);
        owner.AddVehicleControl(car);
        (status.CurrentPosition, status.CurrentRotation) = (kerb.Point, kerb.Rotation);
    }

    /// <summary>The nearest parking place, or the nearest lane if there is none.</summary>
    private RoadPoint? FindKerb(QuestVehicleStatus status)
    {
        kerbs.Clear();
        QuestReferences.TrafficManagerInstance.GetActiveParkingRoadPoints(kerbs);
        var nearest = kerbs.MinBy(kerb => Vector3.DistanceSquared(kerb.Point, status.CurrentPosition));
        if (nearest is null) QuestReferences.TrafficManagerInstance.TryGetNearestRoadPoint(status.CurrentPosition, out nearest);
        if (nearest is not null) QuestReferences.SpawnCleaner.Clear(nearest.Point, ParkingRadius);
        return nearest;
    }

    private void Locate(QuestVehicleStatus status)
    {
        if (IsPlayerInCar(status.Id))
        {
            status.CurrentPosition = QuestReferences.PlayerManagerInstance.GetPlayerPosition();
            return;
        }
        foreach (var manager in QuestReferences.VehicleManagerInstances)
        {
            if (!manager.IsContainsParentId(status.Id)) continue;
            if (manager.GetVehiclePositionAndRotation(status.Id, out var position, out var rotation))
                (status.CurrentPosition, status.CurrentRotation) = (position, rotation);
            return;
        }
    }
}
