/*
 * Draws the sensor boxes, outline and radii from a CarInfo as coloured wire shapes on child
 * objects of the viewer. TrafficCarInfoViewer makes its missing sensor markers when it is enabled,
 * then redraws each shape from the current CarInfo every late frame, so a changed value shows at
 * once. SmartCarInfoViewer makes markers for its two avoid sensors in the same way. Both rely on
 * Marker, which creates the child objects and refills their LineView with points local to the
 * marker.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shows a car's traffic sensors beside its model, as a help for tuning. The game never uses it.</summary>
public sealed class TrafficCarInfoViewer : Behaviour
{
    private const float PointRadius = 0.5f;

    internal LayerMask terrain;
    internal CarInfo? carInfo;
    internal Transform? carModelInstance;
    internal Transform? fullStopForwardSensor, fullStopLeftSensor, fullStopRightSensor, decelerationForwardSensor;
    internal Vector4 fullStopForwardSensorColor = new(0, 0, 1, 1), fullStopLeftSensorColor = new(1, 0.92f, 0.016f, 1),
        fullStopRightSensorColor = new(0, 1, 1, 1), decelerationForwardSensorColor = new(1, 0, 0, 1);

    private LineView? outline, rear, reach;

    protected override void OnEnable()
    {
        // Only a missing sensor gets a marker, so an assigned transform is kept and enabling again
        // adds no second child.
        fullStopForwardSensor ??= Marker.Make(this, nameof(fullStopForwardSensor));
        fullStopLeftSensor ??= Marker.Make(this, nameof(fullStopLeftSensor));
        fullStopRightSensor ??= Marker.Make(this, nameof(fullStopRightSensor));
        decelerationForwardSensor ??= Marker.Make(this, nameof(decelerationForwardSensor));
    }

    protected override void OnLateFrame()
    {
        // Both must be set. Otherwise the method leaves at once, and lines drawn in an earlier
        // frame stay as they were.
        if (carInfo is not { } info || carModelInstance is null) return;
        // The info holds half extents while ShowBox takes full sizes, hence the doubling: a half
        // extent of 1.5 gives an edge of 3.
        Marker.ShowBox(fullStopForwardSensor!, info.FullStopForwardSensorOffset, info.FullStopForwardSensorHalfExtends * 2, fullStopForwardSensorColor);
        Marker.ShowBox(fullStopLeftSensor!, info.FullStopLeftSensorOffset, info.FullStopLeftSensorHalfExtends * 2, fullStopLeftSensorColor);
        Marker.ShowBox(fullStopRightSensor!, info.FullStopRightSensorOffset, info.FullStopRightSensorHalfExtends * 2, fullStopRightSensorColor);
        Marker.ShowBox(decelerationForwardSensor!, info.DecelerationForwardSensorOffset,
            info.DecelerationForwardSensorHalfExtends * 2, decelerationForwardSensorColor);
        var magenta = new Vector4(1, 0, 1, 1);
        outline ??= Marker.Make(this, nameof(outline)).Object.Add(new LineView());
        rear ??= Marker.Make(this, nameof(rear)).Object.Add(new LineView());
        reach ??= Marker.Make(this, nameof(reach)).Object.Add(new LineView());
        // Raised by half the height so that the box stands on the marker's parent instead of being
        // centred on it: a height of 1.5 puts the centre at 0.75.
        Marker.ShowBox(outline.Transform, Vector3.UnitY * (info.VehicleDimensions.Y / 2), info.VehicleDimensions, new(0, 1, 0, 1));
        Marker.ShowBall(rear, -Vector3.UnitZ * info.RearOffset, PointRadius, magenta);
        Marker.ShowBall(reach, default, info.CheckPointDetectionRadius, magenta);
    }
}

/// <summary>Shows the sensors of a car with a mind in the same way.</summary>
public sealed class SmartCarInfoViewer : Behaviour
{
    internal LayerMask terrain;
    internal CarInfo? carInfo;
    internal Transform? carModelInstance, avoidLeftSensor, avoidRightSensor;
    internal Vector4 avoidLeftSensorColor = new(1, 0.92f, 0.016f, 1), avoidSensorColor = new(0, 1, 1, 1);

    protected override void OnEnable()
    {
        avoidLeftSensor ??= Marker.Make(this, nameof(avoidLeftSensor));
        avoidRightSensor ??= Marker.Make(this, nameof(avoidRightSensor));
    }
}

/// <summary>
/// Shared drawing helpers. Each shape is one continuous line, so the order of its points decides
/// which strokes appear.
/// </summary>
file static class Marker
{
    private const float Width = 0.03f;
    private const int Sides = 24;

    /// <summary>Corners of a box in an order that draws every edge.</summary>
    private static readonly int[] edges = [0, 1, 3, 2, 0, 4, 5, 1, 5, 7, 3, 7, 6, 2, 6, 4];

    public static Transform Make(Behaviour viewer, string name) => viewer.Object.Add(name).Transform;

    public static void ShowBox(Transform marker, Vector3 offset, Vector3 size, Vector4 colour)
    {
        // The offset moves the marker itself, and the points stay centred on its origin.
        marker.LocalPosition = offset;
        var line = marker.Object.Get<LineView>() ?? marker.Object.Add(new LineView());
        Begin(line, colour);
        // The three bits of a corner's number choose the side on x, y and z. Corner 5 is binary
        // 101, which gives (0.5, -0.5, 0.5) before scaling by the size.
        foreach (var corner in edges) line.Points.Add(new Vector3((corner & 1) - 0.5f, (corner >> 1 & 1) - 0.5f, (corner >> 2) - 0.5f) * size);
        line.Redraw();
    }

    /// <summary>Draws a ball as three circles.</summary>
    public static void ShowBall(LineView line, Vector3 offset, float radius, Vector4 colour)
    {
        line.Transform.LocalPosition = offset;
        Begin(line, colour);
        for (var circle = 0; circle < 3; circle++)
            for (var i = 0; i <= Sides; i++)
            {
                // Steps of 15 degrees. The loop includes i = Sides, which repeats the first point
                // and closes the circle, so each circle takes 25 points.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
                line.Points.Add(radius * (circle switch { 0 => new Vector3(cos, sin, 0), 1 => new(cos, 0, sin), _ => new(0, cos, sin) }));
            }
        line.Redraw();
    }

    /// <summary>
    /// Clears the old points because the same line is filled again on each call; without this they
    /// would pile up frame after frame.
    /// </summary>
    private static void Begin(LineView line, Vector4 colour)
    {
        (line.IsLocal, line.StartWidth, line.EndWidth, line.StartColour, line.EndColour) = (true, Width, Width, colour, colour);
        line.Points.Clear();
    }
}
