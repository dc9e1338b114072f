namespace Ostrel.Zelkor.Content;

/// <summary>The camera of the mission: two lenses, the probe that keeps it out of walls, and an object for each mode.</summary>
public static class CameraRig
{
    /// <summary>Degrees a second that a look channel at 1 means: more than any flick of the hand.</summary>
    public const float FastestTurn = 7200;

    // Straight lines, since the hand knows best. They go on beyond 1 for a high sensitivity; up and down has a factor of its own.
    private static readonly Curve ToTheSides = LookCurve(1), UpAndDown = LookCurve(2.15f);

    /// <summary>Nobody else may be where the camera is: it looks past people, cars and whatever can be knocked over.</summary>
    private static readonly LayerMask Walls = Layer.Default;

    public static void Build(SceneObject o)
    {
        var lens = o.Add("Lens");
        var manager = o.Add(new CameraManager
        {
            FollowTarget = o.Add("Before the player is there").Transform,
            GameCamera = lens.Add(new CameraView { Order = 1 }),
            LowCityCamera = lens.Add("Far city").Add(new CameraView { ShowsShadows = false }),
            focusLayerMask = LayerMask.All,
            transparancyProcessInfo = new() { fadeDistance = 1.2f },
        });
        o.Add("Probe").Add(new BoxCameraDummy { ProbeMask = Walls, SizeMultiplier = 1.1f });
        o.Add("On foot").Add(OnFoot(new ThirdPersonCameraBehaviour()));
        o.Add("Swimming").Add(OnFoot(new SwimmingCameraBehaviour()));
        o.Add("Wall climbing").Add(OnFoot(new WallClimbingCameraBehaviour()));
        o.Add("Rope").Add(OnFoot(new RopeFlyCameraBehaviour()));
    }

    private static T OnFoot<T>(T mode) where T : ThirdPersonCameraBehaviour
    {
        mode.headOffset = new(0, 1.6f, 0);
        mode.rightOffset = -0.45f;
        mode.distance = 3.6f;
        mode.defaultLookDir = new(0, -0.12f, 1);
        mode.rotationSpeed = 0.5f;
        mode.xSpeed = UpAndDown;
        mode.ySpeed = ToTheSides;
        mode.yLimitMin = -45;
        mode.yLimitMax = 70;
        mode.cameraFovControllerSettings = new() { FOVMultiplierPerSpeedCurve = Curve.Ease((4, 1), (25, 1.15f)), FOVLerpRate = 3 };
        mode.configs =
        [
            new(ThirdPersonConfigType.Aim, false, -1.9f, new(0.1f, 0.02f, 0)),
            new(ThirdPersonConfigType.Ragdoll, false, 0.8f, new(0, -0.7f, 0)),
            new(ThirdPersonConfigType.Climbing, true, 0.6f, default),
            new(ThirdPersonConfigType.SwimAfloat, true, 0.3f, default),
            new(ThirdPersonConfigType.SwimUnderwater, true, 0.6f, default),
            new(ThirdPersonConfigType.Fly, true, 1.6f, default),
        ];
        return mode;
    }

    private static Curve LookCurve(float factor) => Curve.Linear((0, 0), (5, 5 * FastestTurn * Maths.ToRadians / factor));
}
