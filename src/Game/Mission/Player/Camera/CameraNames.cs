namespace Ostrel.Zelkor.Mission;

/// <summary>The names of the camera modes.</summary>
public static class CameraBehaviourNames
{
    public const string ThirdPersonCameraName = "ThirdPersonCameraBehaviour";
    public const string HardControllThirdPersonCameraBehaviourName = "HardControllThirdPersonCameraBehaviour";
    public const string ThirdPersonCarCameraName = "ThirdPersonCarCameraBehaviour";
    public const string DialogCameraName = "DialogCameraBehaviour";
    public const string SwimmingCameraName = "SwimmingCameraBehaviour";
    public const string WallClimbingCameraName = "WallClimbingCameraBehaviour";
    public const string CarInWaterCameraName = "CarInWaterCameraName";
    public const string ThirdPersonVehicleWithGunCameraName = "ThirdPersonTankCameraBehaviour";
    public const string FreeFallCameraName = "FreeFallCameraBehaviour";
    public const string ParachuteCameraName = "ParachuteCameraBehaviour";
    public const string ScateboardCameraName = "ScateboardCameraBehaviour";
    public const string RopeFlyCameraName = "RopeFlyCameraBehaviour";
    public const string SelfieStickCameraName = "SelfieStickCameraBehaviour";
}

/// <summary>Configurations of the third-person, swimming, climbing and rope modes.</summary>
public static class ThirdPersonConfigType
{
    public const string Default = "Default";
    public const string Aim = "Aim";
    public const string Armed = "Armed";
    public const string Ragdoll = "Ragdoll";
    public const string Climbing = "Climbing";
    public const string SwimAfloat = "SwimAfloat";
    public const string SwimUnderwater = "SwimUnderwater";
    public const string Fly = "Fly";
}

/// <summary>Configurations of the free-fall and parachute modes.</summary>
public static class FreeFallConfigType
{
    public const string Default = "Default";
    public const string Fly = "Fly";
    public const string Armed = "Armed";
    public const string Shooting = "Shooting";
}

public static class SkateboardConfigType
{
    public const string Default = "Default";
}
