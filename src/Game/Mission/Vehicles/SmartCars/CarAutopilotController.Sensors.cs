/*
 * Turns what five boxes around the car touch into a correction of its steering and throttle. The
 * constructor places the boxes once. After that, each driving step reads them into the block
 * flags, stretches the front three to suit the speed, and then lets ProceedSensors bend the wanted
 * steering by those flags. The order counts, because ProceedSensors looks only at the flags and at
 * sidePriority, not at the sensors themselves.
 */
namespace Ostrel.Zelkor.Mission;

public sealed partial class CarAutopilotController
{
    private const float UpdateExpandSensorInterval = 0.1f, MaxSensorExpand = 20, MinSensorExpand = 2;
    /// <summary>
    /// The power is how far the wheel moves from the wanted steering, the minimum how far it is
    /// turned at least. With a wanted 0.3, dodging left gives −0.7 normally, but only −0.05 in the
    /// gentle case.
    /// </summary>
    private const float SensorTurnPower = 1, MinSensorTurn = 0.5f, FastDriveSensorTurnPower = 0.1f, FastDriveMinSensorTurn = 0.05f;
    private const float PushingSpeed = 4;
    private const float DriveExpandCoeff = 1.5f, FastDriveExpandCoeff = 1.1f;

    /// <summary>The places and sizes of the sensors, as shares of the car's width, height and length.</summary>
    private static readonly Vector3
        FrontSensorCenterScale = new(0, 0.6f, 0.5f), FrontSensorSizeScale = new(0.5f, 0.8f, float.Epsilon),
        FrontSideSensorCenterScale = new(0.375f, 0.6f, 0.5f), FrontSizeSensorSizeScale = new(0.25f, 0.8f, float.Epsilon),
        SideSensorCenterScale = new(0.625f, 0.6f, 0.3333f), SideSensorSizeScale = new(0.25f, 0.8f, 0.3333f);

    /// <summary>
    /// The way to dodge when both front corners are blocked. It points away from the corner that
    /// was blocked first, and holds until both are clear, so that the car does not waver between
    /// the sides.
    /// </summary>
    private enum SidePriority { None = 0, Left = 1, Right = 2 }

    private VehicleSensor frontSensor = null!, leftSensor = null!, leftSideSensor = null!, rightSensor = null!, rightSideSensor = null!;
    private bool frontSensorBlock, leftSensorBlock, leftSideSensorBlock, rightSensorBlock, rightSideSensorBlock;
    private SidePriority sidePriority;
    private float nextUpdateExpandTime = float.MinValue;

    private void ConfigureSensors()
    {
        frontSensor = Configure(carPresenterInstance.GetFrontSensor(), FrontSensorCenterScale, FrontSensorSizeScale, 1);
        rightSensor = Configure(carPresenterInstance.GetRightSensor(), FrontSideSensorCenterScale, FrontSizeSensorSizeScale, 1);
        leftSensor = Configure(carPresenterInstance.GetLeftSensor(), FrontSideSensorCenterScale, FrontSizeSensorSizeScale, -1);
        rightSideSensor = Configure(carPresenterInstance.GetRightSideSensor(), SideSensorCenterScale, SideSensorSizeScale, 1);
        leftSideSensor = Configure(carPresenterInstance.GetLeftSideSensor(), SideSensorCenterScale, SideSensorSizeScale, -1);

        VehicleSensor Configure(VehicleSensor sensor, Vector3 center, Vector3 size, float side)
        {
            // The side mirrors the centre, so left and right share their numbers. On a car 2 m
            // wide the front box reaches 0.5 m to either side, a corner box goes on from there to
            // 1 m, and a side box from 1 to 1.5 m.
            sensor.SetStartCenterAndSize(carDimensions * center with { X = center.X * side }, carDimensions * size);
            return sensor;
        }
    }

    /// <summary>Takes over what the sensors have noticed since the last call.</summary>
    private void ReadSensors()
    {
        frontSensorBlock = Read(frontSensor);
        leftSensorBlock = Read(leftSensor);
        leftSideSensorBlock = Read(leftSideSensor);
        rightSensorBlock = Read(rightSensor);
        rightSideSensorBlock = Read(rightSideSensor);
        // If both corners become blocked in the same step, the left one is tested first and the
        // car goes right.
        if (sidePriority == SidePriority.None) sidePriority = leftSensorBlock ? SidePriority.Right : rightSensorBlock ? SidePriority.Left : SidePriority.None;
        else if (!leftSensorBlock && !rightSensorBlock) sidePriority = SidePriority.None;

        static bool Read(VehicleSensor sensor)
        {
            var isBlocked = sensor.IsBlocked;
            sensor.ResetState();
            return isBlocked;
        }
    }

    private void ExpandSensors()
    {
        if (nextUpdateExpandTime >= Time.Now) return;
        nextUpdateExpandTime = Time.Now + UpdateExpandSensorInterval;
        // In whole metres, because each change of size is work for the physics.
        var expand = MathF.Min(MathF.Round(MathF.Abs(speed) * 0.5f), MaxSensorExpand);
        frontSensor.SetZExpand(expand);
        // At 20 m/s the front box gets 10 m and the corners 15, or 11 in a hurry. At a standstill
        // the corners keep 2 m.
        var corners = MathF.Max(expand * (fastDrive ? FastDriveExpandCoeff : DriveExpandCoeff), MinSensorExpand);
        leftSensor.SetZExpand(corners);
        rightSensor.SetZExpand(corners);
    }

    /// <summary>Steers past obstacles, and returns the throttle.</summary>
    private float ProceedSensors(ref float steer, float target)
    {
        // The caller then takes both throttle and steering from ProceedStack.
        if (isStacked) return 0;
        // Aiming at 95% of the present speed brakes softly: at 10 m/s the throttle becomes −0.5.
        if (frontSensorBlock) target = fastDrive ? MathF.Max(speed * 0.95f, FeelingSpeed) : speed * 0.95f;
        // A fast car steers gently, or it would get off the road. After it has run up against something it steers hard, to get round it.
        var isGentle = (fastDrive || cruiseVel > Leisurely) && !(frontSensorBlock && speed < PushingSpeed);
        var (power, least) = isGentle ? (FastDriveSensorTurnPower, FastDriveMinSensorTurn) : (SensorTurnPower, MinSensorTurn);
        var (left, right) = (Maths.Clamp(steer - power, -1, -least), Maths.Clamp(steer + power, least, 1));
        if (leftSensorBlock && rightSensorBlock)
        {
            if (!leftSideSensorBlock && !rightSideSensorBlock) steer = sidePriority == SidePriority.Left ? left : right;
            else if (!leftSideSensorBlock) steer = left;
            else if (!rightSideSensorBlock) steer = right;
        }
        else if (rightSensorBlock && !leftSideSensorBlock) steer = left;
        else if (leftSensorBlock && !rightSideSensorBlock) steer = right;
        // These limits come last, so that no dodge turns into a blocked side. With both sides
        // blocked they leave only 0, straight ahead.
        if (rightSideSensorBlock) steer = Maths.Clamp(steer, -1, 0);
        if (leftSideSensorBlock) steer = Maths.Clamp(steer, 0, 1);
        steer = Maths.Clamp(steer, -1, 1);
        // A gap of 1 m/s or more gives full throttle or full brake, a smaller one its share.
        return Maths.Clamp(target - speed, -1, 1);
    }
}
