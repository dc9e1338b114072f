namespace Ostrel.Zelkor.Mission;

/// <summary>Lets people of the city take parked cars.</summary>
public sealed partial class TrafficManager
{
    /// <summary>Metres from the player at which a car that stands in the way is free for others.</summary>
    private const float
        LeftBehind = 15,
        LeftForGood = 60; // the one in which he came, because he may need it to get away

    /// <summary>Seconds for which the car in which he came may block a crossing while he is near, and after which it counts as a new time.</summary>
    private const float
        MayBlock = 25,
        Anew = 30;

    /// <summary>The people who may drive each car.</summary>
    private readonly Dictionary<string, List<string>> carsForNPC = [];

    private (int Id, float Since, float Last) blocker = (-1, 0, 0);

    public List<int> GetParkedCarsForBoarding(string npcName)
    {
        var cars = new List<int>();
        if (AreStreetsClosed || CountMoveCar >= maxMovingCarCount) return cars;
        foreach (var car in Held)
            if (car is { Parking: true, PreparedForBoarding: false, Info.AllowedToEnterForPedestrians: true } && IsAnybodys(car)
                && carsForNPC.TryGetValue(car.Info.GetName(), out var names) && names.Contains(npcName))
                cars.Add(car.Id);
        return cars;
    }

    public int FindCarInTheWay()
    {
        // He has come back for it. If he leaves it on a crossing again, it may stand there as long as the first time.
        if (playerManager.IsCarIDPlayer(blocker.Id)) blocker.Id = -1;
        foreach (var waiting in Held)
        {
            if (!waiting.IsLed || waiting.HeldUp < Patience.Squeezes) continue;
            foreach (var car in Held)
            {
                var isOnCrossing = car.Id == waiting.BarredBy;
                if (car is not { Parking: true, PreparedForBoarding: false }
                    || !isOnCrossing && waiting.Transform.ToLocal(car.Transform.Position) is not { Z: > 0 and < 9, X: > -1.4f and < 1.4f }) continue;
                var isBlocker = isOnCrossing && waiting.HeldUp > Patience.HasEnough && vehicleEntrance.IsOwn(car.Id);
                if (isBlocker) blocker = (car.Id, car.Id == blocker.Id && Time.Now - blocker.Last < Anew ? blocker.Since : Time.Now, Time.Now);
                if (DistanceTo(car) > LeftBehind && IsAnybodys(car, blocksCrossing: isBlocker && Time.Now - blocker.Since > MayBlock)) return car.Id;
            }
        }
        return -1;
    }

    public void PrepareCarForBoarding(int carID, string npcName, out AnimatorController? animator)
    {
        animator = null;
        if (Find(carID) is not { } car) return;
        car.PreparedForBoarding = true;
        animator = car.Info.GetInCarNPCAnimator(npcName);
    }

    public void BoardingInCar(int carID)
    {
        if (Find(carID) is { } car) car.Boarding = true;
    }

    public void FreeCarOfBoarding(int carID)
    {
        if (Find(carID) is not { } car) return;
        car.PreparedForBoarding = car.Boarding = false;
        SetCarDoorState(carID, (int)SitPosition.Driver, false);
    }

    public bool GetCarDoorState(int carID, int doorIndex) => Find(carID)?.Presenter.GetSeats()[doorIndex].IsOpen() ?? false;

    public void SetCarDoorState(int carID, int doorIndex, bool open)
    {
        if (Find(carID)?.Presenter.GetSeats() is not { } seats || doorIndex >= seats.Length) return;
        if (open) seats[doorIndex].Open(withAnimation: true);
        else seats[doorIndex].Close(withAnimation: true);
    }

    public bool GetCarDoorOpenParameters(int carID, int doorIndex, out Vector3 position, out Quaternion rotation)
    {
        (position, rotation) = (default, default);
        if (Find(carID)?.Presenter.GetSeats()[doorIndex].GetOpenPosition() is not { } beside) return false;
        (position, rotation) = (beside.Position, beside.Rotation);
        return true;
    }

    public void SetNpcAsDriver(int carID, NPCStatus npcStatus, SceneObject npcModel)
    {
        if (Find(carID) is not { } car) return;
        car.Status.NpcStatus = [npcStatus];
        poolManager.ReturnToPool(npcModel);
        smartCarManager.AddVehicleControl(RemoveVehicleControl(carID)!);
        smartCarManager.SetCarBehaviour(carID, CarBehaviourType.ReturnToTraffic);
    }

    /// <summary>
    /// Whether anybody may take the car. Cars that the player has bought and cars of quests stay where they are, and so does the one in which he came.
    /// But if nobody gets past that one on a crossing, whole streets would wait until he comes back.
    /// </summary>
    private bool IsAnybodys(TrafficCar car, bool blocksCrossing = false) =>
        !questManager.IsIDQuestVehicle(car.Id) && !deliveryManager.IsDeliveredVehicle(car.Id)
        && (blocksCrossing || !vehicleEntrance.IsOwn(car.Id) || DistanceTo(car) >= LeftForGood);

    private float DistanceTo(TrafficCar car) => Vector3.Distance(car.Transform.Position, playerManager.GetPlayerPosition());

    /// <summary>The person who wanted the car gives up, and the player can take it again.</summary>
    private void AbortBoarding(TrafficCar car)
    {
        if (!car.PreparedForBoarding) return;
        car.PreparedForBoarding = car.Boarding = false;
        npcManager.AbortPutInCar(car.Id);
    }
}
