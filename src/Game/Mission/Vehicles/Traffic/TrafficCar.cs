namespace Ostrel.Zelkor.Mission;

/// <summary>A car of the traffic, driving or parked.</summary>
public sealed class TrafficCar(CarStatus status, ICarPresenter presenter, TrafficCar.State state) : HeldVehicle(status, presenter)
{
    public enum State
    {
        /// <summary>Led along the road.</summary>
        Simple = 0,

        /// <summary>A body like any other.</summary>
        Physics = 1,
    }

    /// <summary>Metres after which somebody who had to wait is on his way again.</summary>
    private const float Edging = 1.5f;

    /// <summary>Where it drives to. Without one it stands.</summary>
    public RoadPoint? NextNode;

    /// <summary>Where it came from: the lane lies between the two.</summary>
    internal RoadPoint? LastNode;

    /// <summary>Where it will go then, once it has made up its mind.</summary>
    internal RoadPoint? AfterNext;

    /// <summary>Along its nose, in metres per second.</summary>
    public float Velocity;

    /// <summary>Of its body in the last step.</summary>
    public Vector3 LinearVelocity, AngularVelocity;

    public float VelocityMax;

    /// <summary>Nothing makes it slow down.</summary>
    public bool Accelerate = true;

    public bool Parking;

    /// <summary>Somebody walks to the car to take it.</summary>
    public bool PreparedForBoarding;

    /// <summary>He gets in.</summary>
    public bool Boarding;

    /// <summary>Seconds since it had to stop, and since it was knocked.</summary>
    public float StopWaitingTime = float.MaxValue, BumpWaitingTime = float.MaxValue;

    /// <summary>Seconds that it waits after either.</summary>
    public float MaxStopWaitingTime, MaxBumpWaitingTime;

    public State CurrentState = state;

    /// <summary>Where the traffic has led it last.</summary>
    public Vector3 LastPosition = presenter.GetPosition();
    public Quaternion LastRotation = presenter.GetRotation();

    /// <summary>Seconds that its driver has been held up, and when he will next sound his horn.</summary>
    internal float HeldUp, NextHonk;

    /// <summary>Seconds before he backed off, on the way to the same point: he does not begin to wait anew for that.</summary>
    internal float HeldUpBefore;

    internal float HeldUpInAll => HeldUp + HeldUpBefore;

    /// <summary>Where that began. Edging forward does not end it.</summary>
    internal Vector3 HeldAt;

    /// <summary>Seconds for which somebody has pushed it along.</summary>
    internal float Pushed;

    /// <summary>Seconds for which its brake lights still burn.</summary>
    internal float Braking;

    /// <summary>Seconds for which it still pushes past others that do not drive ahead of it.</summary>
    internal float Squeezing;

    /// <summary>It may drive over the crossing ahead, or does so already.</summary>
    internal bool HasRightOfWay;

    /// <summary>What stands on its way over the crossing ahead and will not go by itself; −1 if nothing does.</summary>
    internal int BarredBy = -1;

    internal bool IsBarred => BarredBy >= 0;

    /// <summary>Behind the crossing ahead others stand.</summary>
    internal bool FindsNoRoom;

    /// <summary>The one its driver waits for: one of the traffic, or something else that drives or has driven.</summary>
    internal TrafficCar? Before;
    internal bool IsBehindOther;

    /// <summary>Its driver has arrived and leaves the road.</summary>
    internal KerbWay? Parks;

    /// <summary>It does not go on here, and its driver is on his way out.</summary>
    internal Detour? Detour;

    /// <summary>It stands beside its lane, and its driver has to find the way into it first.</summary>
    internal bool Joins;

    /// <summary>Where it came from then.</summary>
    internal RoadPoint? Entry;

    public new CarStatus Status => (CarStatus)base.Status;
    public new CarInfo Info => (CarInfo)base.Status.Info;
    public new ICarPresenter Presenter => (ICarPresenter)base.Presenter;
    public CarVehicleParent VehicleParent => Presenter.GetCarVehicle();

    /// <summary>The traffic leads it along the road, and it goes on by itself.</summary>
    internal bool IsLed => CurrentState == State.Simple && !Parking;

    /// <summary>Edging forward, or knocked, he is still held up.</summary>
    internal bool GotAway => !IsAt(HeldAt);

    public bool HasLivingDriver => Status.NpcStatus is [{ IsDead: false }, ..];

    internal bool IsAt(Vector3 place) => Vector3.DistanceSquared(Transform.Position, place) <= Edging * Edging;

    /// <summary>Another view of the same car.</summary>
    public void ChangePresenter(ICarPresenter shown)
    {
        base.Presenter = shown;
        Status.CarSoundController?.SetTarget(Transform);
    }

    /// <summary>Only who is led along the road looks where he drives.</summary>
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
    /// <summary>The one that this object shows.</summary>
    public static TrafficCar? Showing(this List<TrafficCar> cars, SceneObject shown)
    {
        foreach (var car in cars)
            if (car.Transform.Object == shown) return car;
        return null;
    }
}
