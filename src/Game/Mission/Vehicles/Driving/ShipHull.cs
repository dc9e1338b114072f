namespace Ostrel.Zelkor.Mission;

/// <summary>An effect that the hull stirs up while its point is in the water.</summary>
public sealed record WaterVFXStruct(WaterEffectType VFXType, Transform VFXParent, Transform ControlPoint);

/// <summary>Keeps a boat afloat, upright and rocking.</summary>
public sealed class ShipHull : Component
{
    private const float ArchimedesForceMultiplier = 25000, WaterVelocityResistanceMultiplier = 1000, LiftForceMultiplier = 2000;
    private const float StabilityMultiplier = 100000, WaterTorqueResistance = 10000, PitchingMultiplier = 1500, MinVelocityForPitching = 10;
    private const float ImmersedUnderWaterVolume = 7, OriginalBoatMass = 3000;

    /// <summary>How the ground brakes and rights a boat that runs up the beach, per second, and how near the keel must be to it, in metres.</summary>
    private const float GroundDrag = 2, GroundRighting = 20, NearGround = 0.3f;

    /// <summary>Factors on the forces that right the boat and calm it: it resists pitching more than rolling or turning.</summary>
    private static readonly Vector3 rotationStabilisationCorrector = new(1, 1, 10), rotationResistanceCorrector = new(1, 2, 10);

    internal ShipVehicleParent vehicleParent = null!;

    /// <summary>The two ends of the boat. When both are under water, it has gone under.</summary>
    internal Transform shipSternPoint = null!, shipBowPoint = null!;

    internal Transform shipBottomPoint = null!;
    internal Transform rightBoardBottomPoint = null!, leftBoardBottomPoint = null!, frontBoardBottomPoint = null!, backBoardBottomPoint = null!;

    /// <summary>Where the depth is measured.</summary>
    internal Transform sternCenterPoint = null!, bowCenterPoint = null!;

    internal float groundCheckDistance = 0.1f;
    internal Curve speedLiftCurve = Curve.Constant(0), waterResistanceToVelocityCurve = Curve.Constant(1);

    /// <summary>The waves, depending on the time that the boat has been in the water. Both curves repeat.</summary>
    internal Curve waterWaveHeightCurve = Curve.Constant(1), waterWaveShakeCurve = Curve.Constant(0);

    internal List<WaterVFXStruct> WaterVFXList = [];

    private IWaterManager waterManager = null!;
    private BoatState currentState;
    private float cOMtoBottomDistance = 1, underWaterVolume, shakingTimer, massProportion = 1;

    public bool IsOnGround { get; private set; }

    private Body Body => vehicleParent.VehicleBody!;

    public void SetParameters(IWaterManager water)
    {
        waterManager = water;
        cOMtoBottomDistance = MathF.Max(0.01f, vehicleParent.Transform.Position.Y - shipBottomPoint.Position.Y);
        if (vehicleParent.VehicleBody is { } body) massProportion = body.Mass / OriginalBoatMass;
    }

    /// <summary>Finds out whether the boat floats, is under water or stands on ground.</summary>
    public BoatState GetCheckResults()
    {
        IsOnGround = Physics.Ray(Body.Transform.Position, -Vector3.UnitY, groundCheckDistance, out _, VehicleGlobalControlManager.GroundMaskStatic);
        if (!(IsWet(rightBoardBottomPoint) || IsWet(leftBoardBottomPoint) || IsWet(frontBoardBottomPoint) || IsWet(backBoardBottomPoint)))
            return currentState = IsOnGround ? BoatState.Grounded : BoatState.Air;
        if (IsWet(shipBowPoint) && IsWet(shipSternPoint))
        {
            underWaterVolume = ImmersedUnderWaterVolume;
            return currentState = BoatState.Immersed;
        }
        underWaterVolume = MathF.Min(ImmersedUnderWaterVolume, (DepthOf(bowCenterPoint) + DepthOf(sternCenterPoint)) / 2 / cOMtoBottomDistance);
        return currentState = BoatState.Water;
    }

    public void UpdateShipHull()
    {
        VisualPSProcess();
        Scrape();
        if (currentState is BoatState.Grounded or BoatState.Air) return;
        shakingTimer += Clock.Step;
        var (body, velocity) = (Body, Body.Velocity);
        var speed = velocity.Length();
        underWaterVolume *= waterWaveHeightCurve[shakingTimer];

        var lift = underWaterVolume * ArchimedesForceMultiplier + LiftForceMultiplier * speedLiftCurve[speed];
        var drag = (underWaterVolume + 1) * WaterVelocityResistanceMultiplier * waterResistanceToVelocityCurve[speed];
        body.AddForce((Vector3.UnitY * lift - velocity * drag) * massProportion);

        var righting = MakeDirectionsCorrections(Vector3.Cross(body.Transform.Up, Vector3.UnitY), rotationStabilisationCorrector) * StabilityMultiplier;
        var damping = MakeDirectionsCorrections(body.AngularVelocity, rotationResistanceCorrector) * -WaterTorqueResistance;
        var rocking = speed < MinVelocityForPitching ? Vector3.UnitZ * (waterWaveShakeCurve[shakingTimer] * PitchingMultiplier) : default;
        body.AddTorque((righting + damping + rocking) * massProportion);
    }

    /// <summary>The ground brakes the hull and keeps it on its keel. Otherwise a fast boat would leap up the beach and land on its roof.</summary>
    private void Scrape()
    {
        const float above = 0.6f;
        var from = shipBottomPoint.Position + Vector3.UnitY * above;
        if (!Physics.Ray(from, -Vector3.UnitY, above + NearGround, out _, VehicleGlobalControlManager.GroundMaskStatic)) return;
        var body = Body;
        body.AddForce(-body.Velocity * GroundDrag, ForceMode.Acceleration);
        body.AddTorque(Vector3.Cross(body.Transform.Up, Vector3.UnitY) * GroundRighting - body.AngularVelocity * GroundDrag, ForceMode.Acceleration);
    }

    private Vector3 MakeDirectionsCorrections(Vector3 value, Vector3 weights)
    {
        var place = Body.Transform;
        return Along(place.Forward) * weights.X + Along(place.Up) * weights.Y + Along(place.Right) * weights.Z;

        Vector3 Along(Vector3 axis) => axis * Vector3.Dot(value, axis);
    }

    private bool IsWet(Transform point) => waterManager.IsInWater(point.Position);

    private float DepthOf(Transform point) =>
        MathF.Abs(waterManager.GetWaterPointDistanceToSurface(point.Position - Vector3.UnitY * cOMtoBottomDistance, Vector3.UnitY));

    private void VisualPSProcess()
    {
        foreach (var (effect, parent, control) in WaterVFXList)
        {
            if (currentState != BoatState.Water || !IsWet(control))
            {
                waterManager.StopWaterVFX(effect, parent);
                continue;
            }
            parent.Position = control.Position - Vector3.UnitY * waterManager.GetWaterPointDistanceToSurface(control.Position, Vector3.UnitY);
            parent.LocalRotation = control.LocalRotation;
            waterManager.PlayWaterVFX(effect, parent, Body.Velocity);
        }
    }

    protected override void OnCheck()
    {
        Require(vehicleParent is not null);
        Require(shipSternPoint is not null && shipBowPoint is not null && shipBottomPoint is not null);
        Require(rightBoardBottomPoint is not null && leftBoardBottomPoint is not null && frontBoardBottomPoint is not null && backBoardBottomPoint is not null);
        Require(sternCenterPoint is not null && bowCenterPoint is not null);
    }
}
