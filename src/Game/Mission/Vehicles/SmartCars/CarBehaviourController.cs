namespace Ostrel.Zelkor.Mission;

/// <summary>What a car wants to do, and the graph of states by which it does that.</summary>
/// <param name="MindsPeople">It brakes for people in its way, and they leap aside.</param>
public sealed record CarBehaviour(CarBehaviourType Type, StateGraph<CarBehaviourController> Graph, bool MindsPeople = false);

/// <summary>The mind of one car. The actions and decisions of its graph get everything they need from here.</summary>
public sealed class CarBehaviourController(CarContainer car, SmartCarManager smartCarManager) : StateGraphRunner<CarBehaviourController>
{
    /// <summary>When the present state began to wait; −1 before a decision has asked.</summary>
    public float CacheFloat { get; set; } = -1;

    public CarContainer Car => car;
    public SmartCarManager SmartCarMng => smartCarManager;
    public CarBehaviourType CurrentBehaviourType { get; private set; } = CarBehaviourType.None;

    public bool MindsPeople { get; private set; }

    /// <summary>Where an action or a decision puts a path together. Its graph belongs to all games in this process, and has no list of its own.</summary>
    internal List<Vector3> Points => smartCarManager.Points;

    /// <summary>An action may have given the car away.</summary>
    protected override bool CanGoOn => car.IsHeld;

    /// <summary>Begins another behaviour. If it is the present one, nothing happens.</summary>
    public void SetBehaviourGraph(CarBehaviour carBehaviour)
    {
        if (carBehaviour.Type == CurrentBehaviourType && CurrentState is not null) return;
        (CurrentBehaviourType, MindsPeople) = (carBehaviour.Type, carBehaviour.MindsPeople);
        (car.Autopilot.FreeWay, car.Autopilot.Passing) = (float.PositiveInfinity, 0);
        Begin(carBehaviour.Graph);
    }

    /// <summary>Call it once a frame.</summary>
    public void UpdateProcess() => RunGraph();

    /// <summary>Call it once in each physics step.</summary>
    public void FixedUpdateProcess(bool canDrive, bool isFrozen) => car.Autopilot.FixedUpdateProcess(canDrive, isFrozen);

    protected override void OnStateEntered() => CacheFloat = -1;
}

/// <summary>A car with a mind, as long as its manager holds it.</summary>
public sealed class CarContainer(CarStatus status, IComplexCarPresenter presenter) : HeldVehicle(status, presenter)
{
    public new CarStatus Status { get; } = status;
    public new IComplexCarPresenter Presenter { get; } = presenter;
    public new CarInfo Info { get; } = (CarInfo)status.Info;
    public CarVehicleParent VehicleParent { get; } = presenter.GetCarVehicle();
    public CarAutopilotController Autopilot { get; } = new(presenter, (CarInfo)status.Info, status.OverrideSpeedLimit);
    public CarBehaviourController BehaviourController { get; internal set; } = null!;

    internal CrashVoice Crash { get; } = new();

    /// <summary>Null for cars without guns.</summary>
    public VehicleWeaponController? WeaponController { get; internal set; }

    /// <summary>False as soon as the car is given away.</summary>
    public bool IsHeld { get; internal set; } = true;

    /// <summary>The point of the car that has to follow its path.</summary>
    public Vector3 SensorPosition => Presenter.GetWayPointSensorTransform().Position;
}
