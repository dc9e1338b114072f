namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The driving of everything on wheels. Its holder sets the inputs and then calls <see cref="FixedUpdateProcess"/> once
/// in each physics step. Cars that are only led along the road call <see cref="UpdateProcessFake"/> instead.
/// </summary>
public partial class CarVehicleParent : VehicleParent
{
    /// <summary>The slip above which spinning wheels screech.</summary>
    private const float SlipThreshold = 0.2f;

    private const float DeadZone = 0.01f, ParkingSpeed = 5, RestingSpeed = 1;

    /// <summary>Metres in a step beyond those that its speed explains. A vehicle that has moved farther was put somewhere else.</summary>
    private const float LongestStep = 0.5f;

    internal VehicleAssist VehicleAssistForUpdate = null!;
    internal SteeringControl SteeringControlForUpdate = null!;
    internal GasMotor EngineForUpdate = null!;
    internal GearboxTransmission GearboxTransmissionForUpdate = null!;

    /// <summary>Parts that are stepped after the gearbox.</summary>
    internal IFixedUpdateProcess[] TargetsIFixedUpdateProcess = [];

    internal Suspension[] SuspensionsForUpdate = [];
    internal Wheel[] WheelsForUpdate = [];
    internal VehicleBalance? VehicleBalanceforUpdate;
    internal TracksVisualisator? TracksVisualisatorForUpdate;
    internal Vector3 CenterOfMassOffset;

    /// <summary>The size of a box that is as hard to turn as the vehicle. Without it, the shape of the vehicle's colliders decides.</summary>
    internal Vector3? BoxOfInertia;

    internal ForceMode AssistForceMode = ForceMode.Acceleration, WheelForceMode = ForceMode.Acceleration;
    internal ForceMode SuspensionForceMode = ForceMode.Acceleration, BalanceForceMode = ForceMode.Acceleration;

    /// <summary>The throttle that the player himself gives.</summary>
    internal float carPlayerActor_yAxis;

    /// <summary>The player drives. Keys steer in steps, so he gets help; all others drive with the grip of their tyres.</summary>
    internal bool IsInPlayersHand;

    /// <summary>Factors for a vehicle that only stands there.</summary>
    private const float
        Keel = 0.9f, // on the height of its centre of mass
        Sluggish = 3f; // on how hard it is to turn

    /// <summary>The same as <see cref="Keel"/> for cars: a car whose wheels slide against a kerb only sways, and does not turn over.</summary>
    private const float CarKeel = 0.6f;

    /// <summary>The share of its weight that a parked car has in a crash. A row of parked cars must fly apart, and not stand like a wall.</summary>
    private const float Yielding = 0.3f;

    /// <summary>
    /// The greatest speed at which a blow can throw a vehicle up (Lift, in m/s) and tip it over (Tilt, in radians a second). Without these limits a kerb
    /// would act like a ramp.
    /// </summary>
    private static readonly (float Lift, float Tilt)
        standingFirm = (0.7f, 1), // a parked car
        drivingFirm = (float.PositiveInfinity, 1.5f), // a car that somebody drives
        ridingFirm = (2, 0.3f); // a bike with its rider

    /// <summary>A bike without its rider may fly and tumble. If it slides under a car, the car pushes it aside, and not down into the road.</summary>
    private static readonly (float Lift, float Tilt) lyingLoose = (float.PositiveInfinity, float.PositiveInfinity);

    private Vector3? lastCenterOfMass;
    private Vector3 lastPlace;
    private bool wheelsGetContact = true, skipFirstFrameSuspension;

    public float accelInput { get; private set; }
    public float brakeInput { get; private set; }
    public float steerInput { get; private set; }
    public float ebrakeInput { get; private set; }
    public float pitchInput { get; private set; }
    public float rollInput { get; private set; }
    public bool UseRollAssist { get; private set; }

    /// <summary>The velocity relative to the ground, in the vehicle's own axes.</summary>
    public Vector3 localVelocity { get; private set; }

    public Vector3 localAngularVel { get; private set; }
    public Vector3 forwardDir { get; private set; }
    public Vector3 rightDir { get; private set; }
    public Vector3 upDir { get; private set; }
    public float forwardDot { get; private set; }
    public float rightDot { get; private set; }

    /// <summary>1 upright, 0 on its side, −1 upside down.</summary>
    public float upDot { get; private set; }

    public bool reversing { get; private set; }

    public int groundedWheels { get; private set; }
    public Vector3 wheelNormalAverage { get; private set; }
    public Vector3 wheelContactsVelocity { get; private set; }

    /// <summary>The rotation into the axes of the ground: z points away from it, and y in the vehicle's direction.</summary>
    public Quaternion norm { get; private set; } = Quaternion.Identity;

    public override void SetupVehicle(Body? r)
    {
        base.SetupVehicle(r);
        r?.Steadiness = IsCar ? drivingFirm : IsBike ? ridingFirm : null;
        accelInput = brakeInput = steerInput = ebrakeInput = pitchInput = rollInput = carPlayerActor_yAxis = 0;
        UseRollAssist = reversing = IsInPlayersHand = false;
        localVelocity = localAngularVel = forwardDir = rightDir = upDir = wheelNormalAverage = wheelContactsVelocity = default;
        forwardDot = rightDot = upDot = VelocityMagnitude = SqrVelocityMagnitude = 0;
        groundedWheels = 0;
        skipFirstFrameSuspension = true;
        VehicleAssistForUpdate.ResetParameters();
        SteeringControlForUpdate.ResetParameters();
        EngineForUpdate.ResetParameters();
        GearboxTransmissionForUpdate.ResetParameters();
        foreach (var suspension in SuspensionsForUpdate) suspension.ResetParameters();
        foreach (var wheel in WheelsForUpdate) wheel.ResetParameters();
        SetCenterOfMass(true);
        wheelsGetContact = true;
    }

    public void SetSteer(float f) => steerInput = Maths.Clamp(f, -1, 1);

    /// <summary>Above 0 the vehicle goes forwards; below 0 it brakes and then goes backwards. Parking holds it where it is.</summary>
    public void SetAccel(float f, bool parking)
    {
        accelInput = f = Maths.Clamp(f, -1, 1);
        SetBrake(0);
        if (f < -DeadZone)
        {
            accelInput = 0;
            SetBrake(1);
        }
        if (parking || MathF.Abs(f) < DeadZone && VelocityMagnitude < ParkingSpeed)
        {
            accelInput = 0;
            SetBrake(0);
            SetEbrake(1);
        }
        else SetEbrake(0);
    }

    public void SetBrake(float f) => brakeInput = Maths.Clamp(f, -1, 1);

    /// <summary>Once at rest, the vehicle stays braked until somebody gives throttle or brake.</summary>
    public void SetEbrake(float f)
    {
        var rests = (f > 0 || ebrakeInput > 0) && VelocityMagnitude < RestingSpeed && Maths.AreClose(accelInput, 0) && Maths.AreClose(brakeInput, 0);
        ebrakeInput = rests ? 1 : Maths.Clamp01(f);
    }

    public void SetPitch(float f) => pitchInput = Maths.Clamp(f, -1, 1);

    public void SetRoll(float f, bool useRollAssist)
    {
        UseRollAssist = useRollAssist;
        rollInput = Maths.Clamp(f, -1, 1);
    }

    /// <summary>A shove past an obstacle.</summary>
    public void PushCar(Vector3 vecToPush, float pushForce, float rotateForce)
    {
        if (VehicleBody is not { } body) return;
        body.AddForce(vecToPush * pushForce);
        body.AddTorque(vecToPush * rotateForce);
    }

    /// <summary>The speed of the engine as a share of its highest. Call it once in each step.</summary>
    public float GetTargetEnginePitch() => EngineForUpdate.GetTargetPitch();

    public int GetCurrentGear() => GearboxTransmissionForUpdate.currentGear;

    /// <summary>How loud the tyres screech, 0 to 1.</summary>
    public float GetWheelScreechAmount()
    {
        var most = 0f;
        foreach (var wheel in WheelsForUpdate)
            most = MathF.Max(most, Maths.Clamp01(MathF.Max(MathF.Abs(wheel.sidewaysSlip), MathF.Abs(wheel.forwardSlip) - SlipThreshold)));
        return most * most;
    }

    /// <summary>Puts the centre of mass back in its place if something has moved it; when forced, in any case.</summary>
    public void SetCenterOfMass(bool forceSet)
    {
        if (VehicleBody is not { } body || !forceSet && body.CentreOfMass == lastCenterOfMass) return;
        body.Inertia = InertiaOf(body);
        lastCenterOfMass = body.CentreOfMass = CenterOfMassOffset;
    }

    /// <summary>
    /// Sets the weight of a vehicle that only stands there. It stands on stiff feet without springs, and would trip over them if it were not heavy below.
    /// </summary>
    /// <param name="mass">Its whole weight, if somebody sits in it. An empty car is lighter, so that it gives way.</param>
    public void WeighDown(Body standing, float? mass = null)
    {
        // Lorries and tanks have no limits: they are hard to move anyway.
        standing.Steadiness = IsCar ? standingFirm : IsBike ? lyingLoose : null;
        standing.Mass = mass ?? standing.Mass * (IsCar ? Yielding : 1);
        (standing.Inertia, standing.CentreOfMass) = (InertiaOf(standing) * Sluggish,
            CenterOfMassOffset with { Y = CenterOfMassOffset.Y * (IsCar ? CarKeel : Keel) });
    }

    internal bool IsCar => WheelsForUpdate.Length == 4;
    private bool IsBike => WheelsForUpdate.Length == 2;

    /// <summary>The player slows down, and does not yet drive backwards.</summary>
    internal bool IsBrakedByPlayer => IsInPlayersHand && carPlayerActor_yAxis < 0 && ebrakeInput >= 1 && localVelocity.Z > 0;

    private Vector3? InertiaOf(Body body) =>
        BoxOfInertia is { } b ? new Vector3(b.Y * b.Y + b.Z * b.Z, b.X * b.X + b.Z * b.Z, b.X * b.X + b.Y * b.Y) * (body.Mass / 12) : null;

    protected override void OnCheck()
    {
        Require(VehicleAssistForUpdate is not null && SteeringControlForUpdate is not null);
        Require(EngineForUpdate is not null && GearboxTransmissionForUpdate is not null);
        Require(WheelsForUpdate.All(static wheel => wheel is not null) && SuspensionsForUpdate.All(static suspension => suspension is not null));
    }
}
