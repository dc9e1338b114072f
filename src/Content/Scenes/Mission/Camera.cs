namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Camera : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Camera", static o =>
        {
            CameraRig.Build(o);
            o.Find<SoundListener>(inactive: true)!.Object.Add(new Ears());
        });
        scene.AddBeans("Camera bounds", new CameraBoundsManager());
    }
}

/// <summary>The camera of the mission: two lenses, the probe that keeps it out of walls, and an object for each mode.</summary>
public static class CameraRig
{
    // The curves are straight lines, so that the view follows the mouse exactly. They go on beyond 1 for a high sensitivity. The view turns
    // more slowly up and down than to the sides.
    private static readonly Curve ToTheSides = LookCurve(1), UpAndDown = LookCurve(2.15f);

    /// <summary>The camera cannot stand in houses. It looks past people, cars and all that can be knocked over.</summary>
    private static readonly LayerMask Walls = GameLayers.City;

    private static readonly LayerMask Seen = ~(GameLayers.Map | GameLayers.Preview);

    public static void Build(SceneObject o)
    {
        var lens = o.Add("Lens");
        // The second camera is off until a location needs it. Port Marisol is drawn by one camera.
        var farCity = lens.Add("Far city");
        farCity.IsActive = false;
        lens.Add("Ears").Add(new SoundListener());
        lens.Add("Evening", static eye => Evening.AddCamera(eye, 55, Seen));
        o.Add(new CameraManager
        {
            FollowTarget = o.Add("Before the player is there").Transform,
            GameCamera = lens.Add(new CameraView { Order = 1, Near = 0.3f, Layers = Seen }),
            LowCityCamera = farCity.Add(new CameraView { ShowsShadows = false, Layers = Seen }),
            // The crosshair can only be on things that the player sees.
            focusLayerMask = ~(GameLayers.Player | GameLayers.Swimmers | GameLayers.Zones | GameLayers.Effects
                | GameLayers.CarBarriers | GameLayers.PeopleBarriers | GameLayers.Map | GameLayers.Preview),
            fadingLayers = GameLayers.Vehicles,
            ornamentLayers = GameLayers.Ornaments,
            peopleLayers = GameLayers.People | GameLayers.Ragdolls,
            postLayers = GameLayers.Props,
            wallLayers = Walls,
        });
        o.Add("Probe").Add(new BoxCameraDummy { ProbeMask = Walls, SizeMultiplier = 1.1f });
        var onFoot = o.Add("On foot").Add(OnFoot(new ThirdPersonCameraBehaviour()));
        onFoot.defaultConfig = onFoot.defaultConfig with { IsOnFoot = true };
        var swimming = o.Add("Swimming").Add(OnFoot(new SwimmingCameraBehaviour()));
        onFoot.keepsCourse = swimming.keepsCourse = true;
        swimming.yLimitMin = -45; // there is only water below the player
        o.Add("Wall climbing").Add(OnFoot(new WallClimbingCameraBehaviour()));
        o.Add("Rope").Add(OnFoot(new RopeFlyCameraBehaviour()));
        o.Add("Free fall").Add(InTheAir(new FreeFallCameraBehaviour()));
        var parachute = o.Add("Parachute").Add(InTheAir(new ParachuteCameraBehaviour(), patience: 0.3f));
        parachute.Distance = 10; // the camera also shows the canopy
        parachute.Configs[0] = parachute.Configs[0] with { TargetOffset = new(0, 3.1f, 0), CameraOffset = new(0, -0.12f, 0) };
        // A player who holds a gun without aiming wants to see where he steers.
        (parachute.RotationSpeed, parachute.Configs[2]) = (3, parachute.Configs[0] with { ConfigType = FreeFallConfigType.Armed });
        o.Add("Skateboard").Add(new SkateboardCameraBehaviour
        {
            cameraTargetOffset = new(0, 2, 4), // the crosshair is above his head
            xSpeed = UpAndDown,
            ySpeed = ToTheSides,
            defaultConfig = new(SkateboardConfigType.Default, default, new(0, -0.14f, 0)),
            cameraFovControllerSettings = WiderWithSpeed(4, 16, 1.18f),
        });
        o.Add("Car").Add(BehindVehicles(new ThirdPersonCarCameraBehaviour()));
        o.Add("Car in water").Add(BehindVehicles(new CarInWaterCameraBehaviour()));
        o.Add("Vehicle with guns").Add(new ThirdPersonTankCameraBehaviour
        {
            cameraTargetOffset = new(0, 3, 8.5f),
            xSpeed = UpAndDown,
            ySpeed = ToTheSides,
            yLimitMin = -50, // the player can also fire at what is above him
            yLimitMax = 60,
            configs =
            [
                // The helicopter's tail rises when its nose goes down. The camera is so high that the tail does not cover the crosshair.
                new("Vehicle/Special/HelicopterShark", new(0, 3.2f, 3.5f)),
                new("Vehicle/Special/PoliceHelicopter", new(0, 3.2f, 3.5f)),
                new("Vehicle/Special/Tank", new(0, 2, 0.5f)), // the camera looks over the turret, which would otherwise hide high targets
                new("Vehicle/Special/MechBD100", new(0, 4.2f, 3.2f)), // the camera looks over the head, or the arms would aim at the mech's own back
            ],
        });
        o.Add("Selfie stick").Add(new SelfieStickCameraBehaviour { offset = new(0.12f, 1.55f, 0), angle = 8, distance = 1.1f });
        o.Add("Dialogue").Add(new DialogCameraBehaviour { Offset = new(0, 1.4f, 0), Distance = 2.9f, drop = 0.08f });
        o.Add("Fixed").Add(new HardControllThirdPersonCameraBehaviour { Offset = new(0, 1.2f, 0), Distance = 4, direction = new(-1, -0.15f, 0) });
    }

    private static T OnFoot<T>(T mode) where T : ThirdPersonCameraBehaviour
    {
        // The player's head must not hide people ahead to the left.
        var overTheHead = new Vector3(0, 0.3f, 0);
        mode.headOffset = new(0, 1.6f, 0);
        mode.rightOffset = -0.84f; // the player does not hide somebody at arm's length
        mode.distance = 3.6f;
        mode.defaultLookDir = new(0, -0.12f, 1);
        mode.rotationSpeed = 0.5f;
        mode.xSpeed = UpAndDown;
        mode.ySpeed = ToTheSides;
        mode.yLimitMin = -80; // at the foot of a wall the player can look up for a place to hang his rope
        mode.yLimitMax = 70;
        mode.cameraFovControllerSettings = WiderWithSpeed(6, 25, 1.15f);
        mode.configs =
        [
            new(ThirdPersonConfigType.Aim, false, -1.9f, overTheHead), // straight ahead, so that the crosshair stays on its target
            new(ThirdPersonConfigType.Armed, true, 0, overTheHead), // a player with a gun looks at things far away
            new(ThirdPersonConfigType.Ragdoll, false, 0.8f, new(-0.7f, -1.35f, 0), IsLimp: true), // no signs cover the player there
            new(ThirdPersonConfigType.Climbing, true, 0.6f, default),
            new(ThirdPersonConfigType.SwimAfloat, true, 0.3f, default),
            new(ThirdPersonConfigType.SwimUnderwater, true, 0.6f, default),
            new(ThirdPersonConfigType.Fly, false, 1.6f, default), // the player flies where he looks
        ];
        return mode;
    }

    /// <param name="patience">Seconds after which the camera looks ahead again if the player does not turn it.</param>
    private static T InTheAir<T>(T mode, float patience = 2) where T : FreeFallCameraBehaviour
    {
        mode.Distance = 5.5f;
        mode.RotationSpeed = 1.5f;
        mode.xSpeed = UpAndDown;
        mode.ySpeed = ToTheSides;
        mode.cameraFovControllerSettings = WiderWithSpeed(8, 50, 1.2f);
        mode.Configs =
        [
            Config(FreeFallConfigType.Default, 0, turns: true),
            Config(FreeFallConfigType.Fly, 1.5f, turns: true),
            Config(FreeFallConfigType.Armed, -1, turns: false),
            Config(FreeFallConfigType.Shooting, -2.5f, turns: false) with { TargetOffset = new(0.45f, 1.5f, 0) },
        ];
        return mode;

        FreeFallCameraBehaviour.Config Config(string name, float distance, bool turns) => new()
        {
            ConfigType = name,
            EnableAutoRotation = turns,
            AdditionalDistance = distance,
            TargetOffset = new(0, 1.5f, 0),
            CameraOffset = new(0, -0.25f, 0),
            CameraOffsetBounds = new(0.8f, 0.4f, 0),
            CameraTimeOut = patience,
            yLimitMin = -180,
            yLimitMax = 180,
            xLimitMin = -40,
            xLimitMax = 75,
        };
    }

    private static T BehindVehicles<T>(T mode) where T : ThirdPersonCarCameraBehaviour
    {
        mode.cameraTargetOffset = new(0, 0.9f, 5);
        mode.xSpeed = UpAndDown;
        mode.ySpeed = ToTheSides;
        mode.yLimitMin = -15;
        mode.yLimitMax = 50;
        // The view gets wider up to the speed of the fastest vehicle, so that the player always sees that he gets faster.
        mode.cameraFovControllerSettings = new() { FOVMultiplierPerSpeedCurve = Curve.Linear((4, 1), (15, 1.12f), (30, 1.25f), (58, 1.38f)), FOVLerpRate = 3 };
        // The camera is far enough away to show all four wheels, even of a short car.
        mode.defaultConfig = new("DefaultConfig", new(0, 0.7f, 3.4f));
        mode.configs = [new("Vehicle/Special/Aircraft", new(0, 1.8f, 6))];
        return mode;
    }

    private static CameraFovControllerSettings WiderWithSpeed(float from, float to, float most) =>
        new() { FOVMultiplierPerSpeedCurve = Curve.Ease((from, 1), (to, most)), FOVLerpRate = 3 };

    private static Curve LookCurve(float factor) => Curve.Linear((0, 0), (5, 5 * Controls.FastestTurn * Maths.ToRadians / factor));
}
