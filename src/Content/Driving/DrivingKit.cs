using Ratio = Ostrel.Zelkor.Mission.Gear;

namespace Ostrel.Zelkor.Content;

/// <summary>Adds wheels, suspension, engine and colliders to the model of a vehicle.</summary>
public static class DrivingKit
{
    /// <summary>The surface of a vehicle's body. It slides along walls and does not get caught.</summary>
    public static readonly Surface Bodywork = new() { Friction = 0.12f, FrictionMix = Mix.Minimum, Bounce = 0.1f };

    /// <summary>The position of a wheel in the model, as a share of its travel.</summary>
    private const float RestTravel = 0.6f;

    /// <summary>The fastest fall in m/s that the suspension can stop. After a faster one the vehicle sinks into the ground for a moment.</summary>
    private const float HardestLanding = 25;

    /// <summary>Tyres of ordinary cars smoke and screech only above this slip. They stay quiet if they spin a little when the car pulls away.</summary>
    private const float QuietSlip = 5;

    /// <summary>The same for a bicycle, whose wheel would spin at each start.</summary>
    private const float PedalledSlip = 40;

    /// <summary>The fastest turn of a vehicle that stands on one wheel, in radians a second.</summary>
    private const float TurnOnOneWheel = 1.2f;

    // The first steep part of the curve keeps parked cars from creeping downhill.
    private static readonly Curve forwardGrip = ForwardGrip(1), quietForwardGrip = ForwardGrip(QuietSlip), pedalledForwardGrip = ForwardGrip(PedalledSlip);
    private static readonly Curve sidewaysGrip = Curve.Linear((0, 0), (0.005f, 0.25f), (0.1f, 0.9f), (0.2f, 1), (0.6f, 0.9f));
    private static readonly Curve throttle = Curve.Linear((0, 0), (0.5f, 0.85f), (0.9f, 1));
    private static readonly Curve torque = Curve.Linear((0, 1), (6, 1), (8, 0.6f));
    private static readonly Curve legs = Curve.Linear((0, 1), (3, 1), (4, 0.5f));
    private static readonly Curve steerIn = Curve.Linear((0, 1.6f), (0.4f, 1.2f));

    /// <summary>Makes a template's root object a vehicle that drives. The wheels are where the model has marks.</summary>
    public static CarVehicleParent AddDriving(this SceneObject o, MeshView view, Model model, DrivingTuning tuning)
    {
        var vp = o.Add(new CarVehicleParent());
        Fit(o, vp, view, model, tuning);
        return vp;
    }

    /// <summary>The same for a vehicle that can also fly or swim.</summary>
    public static void Fit(SceneObject o, CarVehicleParent vp, MeshView view, Model model, DrivingTuning tuning)
    {
        var wheels = model.Marked("wheel").Select(mark => AddWheel(o, vp, view, mark, model, tuning)).ToArray();
        var suspensions = wheels.Select(static wheel => wheel.suspensionParent).ToArray();
        var steered = suspensions.Where(static suspension => suspension.steerEnabled).ToArray();

        vp.CenterOfMassOffset = new(0, tuning.CentreOfMass.X, tuning.CentreOfMass.Y);
        vp.BoxOfInertia = model.Body;
        vp.WheelsForUpdate = wheels;
        vp.SuspensionsForUpdate = suspensions;
        vp.VehicleAssistForUpdate = o.Add(new VehicleAssist
        {
            vp = vp, DefaultDrag = 0.01f, downforce = tuning.Downforce,
            driftSpinAssist = tuning.Propulsion == Propulsion.Tracks ? 0 : tuning.SlideHelp, driftSpinSpeed = tuning.SlideTurn,
            driftSpinCurve = Curve.Linear((0, 0), (tuning.SlideHelpFrom, 1)),
            hold = wheels.Sum(static wheel => wheel.sidewaysFriction), help = tuning.Propulsion != Propulsion.Engine ? 0 : tuning.Lean > 0 ? 12 : 7.5f,
            hangOut = tuning.Lean > 0 ? 0 : 0.15f + tuning.SlideTurn * 0.25f,
            autoRollOver = true, rollCheckDistance = MathF.Max(2.2f, model.Body.Y + 0.6f), rollOverForce = 30,
            rollSpeedThreshold = tuning.Lean > 0 ? 3 : 15, strugglePush = 5,
        });
        vp.SteeringControlForUpdate = o.Add(new SteeringControl
        {
            vp = vp, steeredWheels = steered, steerRate = tuning.SteerRate, alignRate = 0.4f,
            steerCurve = Curve.Linear(tuning.SteerAt), steerPerTimeCurve = steerIn,
            rotationPart = SteeringPart(o, view, tuning),
        });

        var gearbox = o.Add(tuning.Propulsion == Propulsion.Pedals ? new BicycleTransmission() : new GearboxTransmission());
        gearbox.vp = vp;
        gearbox.outputDrives = [.. suspensions.Select(static suspension => suspension.targetDrive)];
        gearbox.driveDividePower = 1;
        gearbox.gears = [.. tuning.Gears.Select(static ratio => new Ratio(ratio))];
        gearbox.startGear = Array.IndexOf(tuning.Gears, 0);
        (gearbox.automatic, gearbox.skidSteerDrive) = (tuning.Propulsion != Propulsion.Pedals, tuning.Propulsion == Propulsion.Tracks);
        (gearbox.shiftDelay, gearbox.shiftThreshold) = (tuning.ShiftDelay, 0.8f);
        vp.GearboxTransmissionForUpdate = gearbox;
        vp.EngineForUpdate = o.Add(new GasMotor
        {
            vp = vp, power = tuning.Power, inputCurve = throttle, torqueCurve = tuning.Propulsion == Propulsion.Pedals ? legs : torque, driveDividePower = 1,
            outputDrives = [gearbox.targetDrive], transmission = gearbox,
        });

        vp.TargetsIFixedUpdateProcess = tuning.Propulsion switch
        {
            Propulsion.Pedals =>
            [
                o.Add(new PedalsRotate
                {
                    Vp = vp, MotorDriveForce = gearbox.targetDrive, Crank = new(view, "pedals"), RotateFactor = 0.003f,
                    PedalsForFreeze = [new(view, "pedal left"), new(view, "pedal right")],
                }),
            ],
            Propulsion.Tracks => [o.Add(new TrackDrive
            {
                vp = vp, lead = tuning.Push.Front * 0.62f, squat = 0.06f * model.Body.Z * model.Body.Z,
                turnRate = Curve.Linear((0, tuning.SlideTurn * 1.3f), (4, tuning.SlideTurn * 1.1f), (15, tuning.SlideTurn * 0.7f)),
            })],
            _ => [],
        };
        if (tuning.Propulsion == Propulsion.Tracks)
            vp.TracksVisualisatorForUpdate = o.Add(new TracksVisualisator
            {
                trackRenderers = [view], yTrackOffset = 0,
                leftRuns = RunsOf("left"), rightRuns = RunsOf("right"),
                link = model.Parts.Find(static part => part.Name.StartsWith("tread", StringComparison.Ordinal)).Open,
                visualisationContents = [.. model.Parts.Where(static part => part.Name.StartsWith("wheel", StringComparison.Ordinal)).Select(part =>
                    new TracksVisualisator.VisualisationContent(suspensions.MinBy(one => Vector3.DistanceSquared(one.wheel.visualRest, part.Pivot))!,
                        new(view, part.Name), default))],
            });
        ModelPart[] RunsOf(string side) =>
            [.. model.Parts.Where(part => part.Name.StartsWith("tread", StringComparison.Ordinal) && part.Name.EndsWith(side, StringComparison.Ordinal))
            .Select(part => new ModelPart(view, part.Name))];

        if (tuning.Lean == 0) return;
        vp.VehicleBalanceforUpdate = o.Add(new VehicleBalance
        {
            vp = vp, leanFactor = new(tuning.Wheelie, TurnOnOneWheel, tuning.Lean), leanSmoothness = 0.88f, slideLeanFactor = 0, endoSpeedThreshold = 30,
            leanRollCurve = Curve.Linear((0, 0.1f), (4, 0.4f), (14, 1)),
            leanYawCurve = Curve.Linear((0, 1), (1, 1)), // if only the front wheel steered, the bike would swing round
        });
    }

    private static Wheel AddWheel(SceneObject o, CarVehicleParent vp, MeshView view, Marker mark, Model model, DrivingTuning tuning)
    {
        var (isLeft, isFront, hasTracks) = (mark.At.X < 0, mark.At.Z > 0, tuning.Propulsion == Propulsion.Tracks);
        float Of(Axles axles) => isFront ? axles.Front : axles.Rear;

        var holder = o.Add($"Suspension {mark.Name["wheel ".Length..]}")
            .At(mark.At with { Y = mark.Size + RestTravel * tuning.Travel }).Turned(0, isLeft ? -90 : 90, 0);
        var suspension = holder.Add(new Suspension
        {
            vp = vp,
            brakeForce = tuning.FootBrake, ebrakeForce = Of(tuning.Brake),
            steerEnabled = isFront && !hasTracks, steerRangeMin = -tuning.Steering, steerRangeMax = tuning.Steering,
            ackermannFactor = mark.At.X == 0 ? 0 : 0.08f,
            driveEnabled = tuning.Driven == Driven.All || tuning.Driven == Driven.Front == isFront,
            suspensionDistance = tuning.Travel, springForce = tuning.Spring, springDampening = tuning.Damping,
        });
        // The wheels stop a fall within one or two physics steps, without throwing the vehicle up again.
        suspension.hardContactForce = 0.8f / (Clock.Step * model.Marked("wheel").Count());
        suspension.hardContactSensitivity = HardestLanding;
        suspension.targetDrive.active = suspension.driveEnabled;
        suspension.SetInitialParams();
        var part = model.Find(mark.Name);
        var above = model.Parts[part].Parent;
        var (grip, stretch) = tuning.Propulsion == Propulsion.Pedals ? (pedalledForwardGrip, PedalledSlip)
            : Of(tuning.SlideAt) >= 2 ? (quietForwardGrip, QuietSlip) : (forwardGrip, 1);
        return suspension.wheel = holder.Add("Wheel").At(0, -tuning.Sway, 0).Add(new Wheel
        {
            vp = vp, suspensionParent = suspension, tireRadius = mark.Size, tireWidth = 0.1f,
            visual = hasTracks ? default : new(view, part), visualRest = mark.At,
            // The fork of a bike turns with the wheel.
            steeredVisual = new(view, above >= 0 && model.Parts[above].Name.StartsWith("steer ", StringComparison.Ordinal) ? above : -1),
            forwardFriction = Of(tuning.Push), sidewaysFriction = Of(tuning.Grip), sidewaysSlipDependence = Of(tuning.SlideAt),
            forwardFrictionCurve = grip, forwardCurveStretch = stretch,
            sidewaysFrictionCurve = sidewaysGrip,
            slipDependence = SlipDependenceMode.independent, compressionFrictionFactor = 0, feedbackRpmBias = 1, axleFriction = 0.5f,
        });
    }

    private static RotationPart? SteeringPart(SceneObject o, MeshView view, DrivingTuning tuning)
    {
        if (view.Find("steering wheel") is >= 0 and var wheel)
            return o.Add(new RotationPart { part = new(view, wheel), steerRangeMin = -150, steerRangeMax = 150 });
        return view.Find("steer") is >= 0 and var fork
            ? o.Add(new RotationPart { part = new(view, fork), steerRangeMin = -tuning.Steering, steerRangeMax = tuning.Steering })
            : null;
    }

    private static Curve ForwardGrip(float stretch) => Curve.Linear((0, 0), (0.005f / stretch, 0.25f), (0.3f / stretch, 0.7f), (1 / stretch, 1));
}
