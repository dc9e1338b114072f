namespace Ostrel.Zelkor.Mission;

/// <summary>The vehicles of a quest: where they are, where they go, what hangs on them. They stay in the city after it.</summary>
public sealed class QuestVehicleHelper : Helper
{
    private const int Nothing = -1;

    /// <summary>Metres above the ground where a motor is. Low enough for a car that stands on the slope of the shore.</summary>
    private const float MotorHeight = 0.5f;

    private const float ParkingRadius = 3;

    /// <summary>The number of other vehicles around the player's car with which it stands in a jam.</summary>
    private const int Others = 3;

    private const float
        Hemmed = 6.5f, // metres around the car within which these others count
        LongestJam = 5, // seconds after which the car is helped out
        OutOfJam = 15; // metres from the jam at which it is put down, at least

    /// <summary>The player drives to and fro and gets nowhere.</summary>
    private const float
        LongestShunting = 15, // seconds after which he is helped
        ToAndFro = 1.5f, // metres that he drives in vain before he is helped
        SameSpot = 5, // metres from the place within which he gets nowhere
        HemmedShunting = 9; // metres around the car within which others count

    private const string SetDownKey = "Your car stands at the next kerb.", WreckedKey = "It's a wreck, and you still needed it.";
    private const float IconSize = 65;

    private readonly Dictionary<int, QuestVehicleStatus> questVehiclesStatusById = [];

    /// <summary>In the order in which they were created.</summary>
    private readonly List<int> idCache = [];
    private readonly List<Vector3> tempVehiclePositions = [];
    private readonly List<RoadPoint> kerbs = [];
    private readonly List<int> near = [];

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
        questVehiclesStatusById[id] = new(id, group, wayPoints) { CurrentPosition = pos, CurrentRotation = rot,
            Icon = QuestReferences.Database.GetInfo<VehicleInfo>(vehicleName).Icon };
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

    /// <summary>The places of all vehicles of this model that are in one piece and not in the water. The next call overwrites the list.</summary>
    /// <param name="broken">Percent of its health. A vehicle that has no more than this is left out.</param>
    public void GetVehiclePositionsByName(string vehicleName, int broken, out List<Vector3> markedVehiclePositions)
    {
        tempVehiclePositions.Clear();
        foreach (var manager in QuestReferences.VehicleManagerInstances)
        {
            manager.GetVehiclesPositionByName(vehicleName, out var positions, broken);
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
        // Putting a car elsewhere may end the quest, which removes all its cars.
        for (var i = idCache.Count - 1; i >= 0; i--)
            if (i < idCache.Count) FreeFromJam(questVehiclesStatusById[idCache[i]]);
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

    /// <summary>
    /// Helps the player's car out of a jam. If he gets out, it is put at a kerb beyond the jam. If he stays in it and drives to and fro for a
    /// while, he is put there with it.
    /// </summary>
    private void FreeFromJam(QuestVehicleStatus status)
    {
        var isInside = IsPlayerInCar(status.Id);
        status.WasDriven |= isInside;
        if (isInside) status.Shunted += Vector3.Distance(status.CurrentPosition, status.LastPosition);
        status.LastPosition = status.CurrentPosition;
        // Pushing other cars along also moves him a few metres, but he drives many more to and fro.
        var gained = Vector3.Distance(status.CurrentPosition, status.HeldAt);
        if (status.Group != VehicleGroup.Player || !status.WasDriven || gained > MathF.Max(SameSpot, status.Shunted / 2)
            || CountNear(status, isInside ? HemmedShunting : Hemmed) < Others)
        {
            (status.HeldAt, status.HemmedSince, status.Shunted) = (status.CurrentPosition, Time.Now, 0);
            return;
        }
        // A driver who waits at a red light does not drive back, so he is not helped.
        var hasTried = status.Shunted - gained > ToAndFro;
        if (Time.Now - status.HemmedSince < (isInside ? LongestShunting : LongestJam) || isInside && !hasTried) return;
        status.HemmedSince = Time.Now;
        if (isInside ? DriveToKerb(status) : ParkAtKerb(status, OutOfJam))
            QuestReferences.CommonGameUIControllerInstance.CreateInGameMessage(QuestReferences.LocalizationManager.Translate(SetDownKey),
                MessageType.SitInCar, status.Icon, IconSize);
    }

    private bool IsInWater(Vector3 vehicle) => QuestReferences.WaterManagerInstance.IsInWater(vehicle + Vector3.UnitY * MotorHeight);

    private int CountNear(QuestVehicleStatus status, float radius)
    {
        var count = 0;
        foreach (var manager in QuestReferences.VehicleManagerInstances)
        {
            near.Clear();
            manager.GetIDsInSphereNonAlloc(status.CurrentPosition, radius, near);
            foreach (var id in near)
                if (id != status.Id) count++;
        }
        return count;
    }

    /// <returns>Whether the car stands at a kerb now.</returns>
    private bool ParkAtKerb(QuestVehicleStatus status, float away = 0)
    {
        var owner = Array.Find(QuestReferences.VehicleManagerInstances, manager => manager.IsContainsParentId(status.Id));
        // Boats stay in the water.
        if (owner is null or ISpecialVehicleManager || FindKerb(status, away) is not { } kerb || owner.RemoveVehicleControl(status.Id) is not { } car)
            return false;
        (car.LastWorldPosition, car.LastWorldRotation) = (kerb.Point, kerb.Rotation);
        (car.LastVelocity, car.LastAngularVelocity) = (default, default);
        owner.AddVehicleControl(car);
        (status.CurrentPosition, status.CurrentRotation) = (kerb.Point, kerb.Rotation);
        return true;
    }

    /// <summary>Puts the player at a kerb, together with his car.</summary>
    private bool DriveToKerb(QuestVehicleStatus status)
    {
        if (FindKerb(status, OutOfJam) is not { } kerb
            || !QuestReferences.PlayerManagerInstance.TeleportPlayer(kerb.Point, kerb.Rotation, isForceTeleport: true)) return false;
        QuestReferences.CameraManagerInstance.GetCurrentMode().ResetCameraToDefaultPosition();
        return true;
    }

    /// <summary>
    /// The nearest parking place outside the jam; null if the car is parked already. If there is no parking place, a car that was in the
    /// water gets the nearest lane.
    /// </summary>
    private RoadPoint? FindKerb(QuestVehicleStatus status, float away)
    {
        kerbs.Clear();
        QuestReferences.TrafficManagerInstance.GetActiveParkingRoadPoints(kerbs);
        var (nearest, distance) = ((RoadPoint?)null, float.MaxValue);
        foreach (var kerb in kerbs)
        {
            var way = Vector3.Distance(kerb.Point, status.CurrentPosition);
            if (away > 0 && way < ParkingRadius) return null;
            if (way > away && way < distance) (nearest, distance) = (kerb, way);
        }
        if (nearest is null && away == 0) QuestReferences.TrafficManagerInstance.TryGetNearestRoadPoint(status.CurrentPosition, out nearest);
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
