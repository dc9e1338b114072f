namespace Ostrel.Zelkor.Mission;

/// <summary>What a car is after, and the graph that says how it goes about it.</summary>
/// <param name="MindsPeople">It brakes for those in its way, and they leap aside.</param>
public sealed record CarBehaviour(CarBehaviourType Type, StateGraph<CarBehaviourController> Graph, bool MindsPeople = false);

/// <summary>One car's mind. Actions and decisions of its graph reach the car and everybody else through it.</summary>
public sealed class CarBehaviourController(CarContainer car, SmartCarManager smartCarManager) : StateGraphRunner<CarBehaviourController>
{
    /// <summary>When the wait of this state began; −1 before anybody has asked.</summary>
    public float CacheFloat { get; set; } = -1;

    public CarContainer Car => car;
    public SmartCarManager SmartCarMng => smartCarManager;
    public CarBehaviourType CurrentBehaviourType { get; private set; } = CarBehaviourType.None;

    public bool MindsPeople { get; private set; }

    /// <summary>The car may have been handed on by its own doing.</summary>
    protected override bool CanGoOn => car.IsHeld;

    /// <summary>Begins another behaviour. The same one goes on undisturbed.</summary>
    public void SetBehaviourGraph(CarBehaviour carBehaviour)
    {
        if (carBehaviour.Type == CurrentBehaviourType && CurrentState is not null) return;
        (CurrentBehaviourType, MindsPeople) = (carBehaviour.Type, carBehaviour.MindsPeople);
        (car.Autopilot.FreeWay, car.Autopilot.Passing) = (float.PositiveInfinity, 0);
        CacheFloat = -1;
        Begin(carBehaviour.Graph);
    }

    /// <summary>Once a frame.</summary>
    public void UpdateProcess() => RunGraph();

    /// <summary>Once in each physics step.</summary>
    public void FixedUpdateProcess(bool canDrive, bool isFrozen) => car.Autopilot.FixedUpdateProcess(canDrive, isFrozen);

    protected override void OnStateEntered() => CacheFloat = -1;
}

/// <summary>A car with a mind, in its owner's care.</summary>
public sealed class CarContainer(CarStatus status, IComplexCarPresenter presenter) : HeldVehicle(status, presenter)
{
    public new CarStatus Status { get; } = status;
    public new IComplexCarPresenter Presenter { get; } = presenter;
    public new CarInfo Info { get; } = (CarInfo)status.Info;
    public CarVehicleParent VehicleParent { get; } = presenter.GetCarVehicle();
    public CarAutopilotController Autopilot { get; } = new(presenter, (CarInfo)status.Info, status.OverrideSpeedLimit);
    public CarBehaviourController BehaviourController { get; internal set; } = null!;

    internal CrashVoice Crash { get; } = new();

    /// <summary>Only of cars with guns.</summary>
    public VehicleWeaponController? WeaponController { get; internal set; }

    /// <summary>Until it is given away.</summary>
    public bool IsHeld { get; internal set; } = true;

    /// <summary>The point that follows the way.</summary>
    public Vector3 SensorPosition => Presenter.GetWayPointSensorTransform().Position;
}
