namespace Ostrel.Zelkor.Mission;

/// <summary>What a vehicle changes about the view from behind it.</summary>
/// <param name="ConfigName">The name of the vehicle's record.</param>
/// <param name="AdditionalOffset">Up and back, in metres.</param>
public readonly record struct CarCameraConfig(string ConfigName, Vector3 AdditionalOffset)
{
    public static readonly CarCameraConfig Default = new("DefaultConfig", Vector3.Zero);

    /// <summary>The vehicle length in metres that the base offset of the modes is meant for.</summary>
    internal const float UsualCarModelLength = 5;

    internal static CarCameraConfig Find(List<CarCameraConfig> configs, string configName, CarCameraConfig fallback)
    {
        foreach (var config in configs)
            if (config.ConfigName == configName) return config;
        return fallback;
    }
}
