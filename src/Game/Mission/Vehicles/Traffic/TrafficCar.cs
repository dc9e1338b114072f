namespace Ostrel.Zelkor.Mission;

/// <summary>A car of the traffic, driving or parked.</summary>
public sealed class TrafficCar(CarStatus status, ICarPresenter presenter, TrafficCar.State state) : HeldVehicle(status, presenter)
{
    public enum State
    {
        /// <summary>Led along the road.</summary>
        Simple = 0,

        /// <summary>Moved by physics, as a knocked or a parked car.</summary>
        Physics = 1,
    }

    /// <summary>Metres after which a driver who had to wait counts as on his way again.</summary>
    private const float Edging = 1.5f;

    /// <summary>The point that the car drives to. Without one it stands.</summary>
    public RoadPoint? NextNode;

    /// <summary>The point that the car came from. Its lane lies between the two.</summary>
    internal RoadPoint? LastNode;

    /// <summary>The point after the next one, once it is chosen.</summary>
    internal RoadPoint? AfterNext;

    /// <summary>The speed in the direction of the car's nose, in metres per second.</summary>
    public float Velocity;

    /// <summary>The velocities in the last step.</summary>
    public Vector3 LinearVelocity, AngularVelocity;

    public float VelocityMax;

    /// <summary>Nothing ahead makes the car slow down.</summary>
    public bool Accelerate = true;

    public bool Parking;

    /// <summary>Somebody walks to the car to take it.</summary>
    public bool PreparedForBoarding;

    /// <summary>That person gets in.</summary>
    public bool Boarding;

    public float
        StopWaitingTime = float.MaxValue, // seconds since the car had to stop
        BumpWaitingTime = float.MaxValue; // seconds since it was knocked

    /// <summary>Seconds for which the car waits.</summary>
    public float
        MaxStopWaitingTime, // after a stop
        MaxBumpWaitingTime; // after a knock

    public State CurrentState = state;

    /// <summary>The last pose to which the traffic has led the car.</summary>
    public Vector3 LastPosition = presenter.GetPosition();
    public Quaternion LastRotation = presenter.GetRotation();

    internal float
        HeldUp, // seconds for which the driver has been held up
        NextHonk; // the value of HeldUp at which he sounds his horn again

    /// <summary>Seconds for which the driver had been held up before he last backed off or was knocked. They count until he reaches the next point.</summary>
    internal float HeldUpBefore;

    internal float HeldUpInAll => HeldUp + HeldUpBefore;

    /// <summary>The place where the driver was held up. Moving forward a little does not end it.</summary>
    internal Vector3 HeldAt;

    /// <summary>Seconds for which the brake lights stay on.</summary>
    internal float Braking;

    /// <summary>Seconds for which the driver still squeezes past others.</summary>
    internal float Squeezing;

    /// <summary>The car may drive over the crossing ahead, or is on it.</summary>
    internal bool HasRightOfWay;

    /// <summary>The id of an obstacle on the crossing ahead that will not go away by itself; −1 if there is none.</summary>
    internal int BarredBy = -1;

    internal bool IsBarred => BarredBy >= 0;

    /// <summary>There is no room beyond the crossing ahead, because others stand there.</summary>
    internal bool FindsNoRoom;

    /// <summary>The car of the traffic that the driver waits for.</summary>
    internal TrafficCar? Before;

    /// <summary>The driver waits for another vehicle, which the traffic does not lead.</summary>
    internal bool IsBehindOther;

    /// <summary>The way out of a jam that the driver has found.</summary>
    internal Detour? Detour;

    /// <summary>The car stands beside its lane, and the driver has to find a way into it first.</summary>
    internal bool Joins;

    /// <summary>The point from which the car drove on to the crossing.</summary>
    internal RoadPoint? Entry;

    public new CarStatus Status => (CarStatus)base.Status;
    public new CarInfo Info => (CarInfo)base.Status.Info;
    public new ICarPresenter Presenter => (ICarPresenter)base.Presenter;
    public CarVehicleParent VehicleParent => Presenter.GetCarVehicle();

    /// <summary>The traffic leads the car along the road.</summary>
    internal bool IsLed => CurrentState == State.Simple && !Parking;

    /// <summary>The car has left the place where it was held up.</summary>
    internal bool GotAway => !IsAt(HeldAt);

    public bool HasLivingDriver => Status.NpcStatus is [{ IsDead: false }, ..];

    internal bool IsAt(Vector3 place) => Vector3.DistanceSquared(Transform.Position, place) <= Edging * Edging;

    /// <summary>Replaces the object that shows the car.</summary>
    public void ChangePresenter(ICarPresenter shown)
    {
        base.Presenter = shown;
        Status.CarSoundController?.SetTarget(Transform);
    }

    /// <summary>Sets up the sensors. Only cars that are led along the road have any.</summary>
    public void SetupSensors()
    {
        if (Presenter is not ISimpleCarPresenter simple) return;
        simple.GetFullStopForwardSensor().LocalPosition = Info.FullStopForwardSensorOffset;
        simple.GetFullStopLeftSensor().LocalPosition = Info.FullStopLeftSensorOffset;
        simple.GetFullStopRightSensor().LocalPosition = Info.FullStopRightSensorOffset;
        simple.GetDecelerationForwardSensor().LocalPosition = Info.DecelerationForwardSensorOffset;
    }
}

internal static class TrafficCars
{
    /// <summary>The car that this object shows.</summary>
    public static TrafficCar? Showing(this List<TrafficCar> cars, SceneObject shown)
    {
        foreach (var car in cars)
            if (car.Transform.Object == shown) return car;
        return null;
    }
}
