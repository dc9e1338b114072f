namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Camera : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Camera", CameraRig.Build);
}

/// <summary>The camera of the mission: two lenses, the probe that keeps it out of walls, and an object for each mode.</summary>
public static class CameraRig
{
    // Straight lines, since the hand knows best. They go on beyond 1 for a high sensitivity; up and down has a factor of its own.
    private static readonly Curve ToTheSides = LookCurve(1), UpAndDown = LookCurve(2.15f);

    /// <summary>Nobody else may be where the camera is: it looks past people, cars and whatever can be knocked over.</summary>
    private static readonly LayerMask Walls = GameLayers.City;

    private static readonly LayerMask Seen = ~(GameLayers.Map | GameLayers.Preview);

    public static void Build(SceneObject o)
    {
        var lens = o.Add("Lens");
        // Off until a location asks for it: Port Marisol is drawn in one go.
        var farCity = lens.Add("Far city");
        farCity.IsActive = false;
        lens.Add(new SoundListener());
        o.Add(new CameraManager
        {
            FollowTarget = o.Add("Before the player is there").Transform,
            GameCamera = lens.Add(new CameraView { Order = 1, Near = 0.3f, Layers = Seen }),
            LowCityCamera = farCity.Add(new CameraView { ShowsShadows = false, Layers = Seen }),
            focusLayerMask = ~(GameLayers.Player | GameLayers.Zones | GameLayers.Effects),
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

    private static Curve LookCurve(float factor) => Curve.Linear((0, 0), (5, 5 * Controls.FastestTurn * Maths.ToRadians / factor));
}
