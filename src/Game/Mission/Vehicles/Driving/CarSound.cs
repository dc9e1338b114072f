namespace Ostrel.Zelkor.Mission;

/// <summary>The names of the engine sounds.</summary>
public static class CarSoundType
{
    public const string Bicycle = "Bicycle";
    public const string Engine_i4_German = "Engine_i4_German";
    public const string Engine_i6_German = "Engine_i6_German";
    public const string Engine_i6_German_Free = "Engine_i6_German_Free";
    public const string Engine_v8_Classic = "Engine_v8_Classic";
    public const string Engine_v8_Italian_q614 = "Engine_v8_Italian_q614";
    public const string Engine_Variant1 = "Engine_Variant1";
    public const string Engine_Variant2 = "Engine_Variant2";
}

/// <summary>How an engine sounds: one loop in the street, and the parts that the driver hears.</summary>
public sealed class CarSound : IInfo
{
    internal string engineName = "";

    /// <summary>Sounds as quiet as this are not played.</summary>
    internal float optimisationLevel = 0.01f;

    internal float nonPlayerVolume = 1, nonPlayerPitch = 1;
    internal string trafficSound = "";

    /// <summary>Factors for the volume and pitch above, depending on the speed in m/s. Without a curve the factor is 1.</summary>
    internal Curve? roadVolume, roadPitch;

    /// <summary>The most parts that play at once.</summary>
    internal int soundLimit = 3;

    internal float playerVolume = 1;
    internal string startupSound = "", stopSound = "";

    /// <summary>The share of each change that is heard at once, 0 to 1. The rest follows slowly.</summary>
    internal float quickness;

    internal Data[] parts = [];

    public string GetName() => engineName;

    /// <summary>A loop, with its volume and pitch depending on how fast the engine turns, 0 to 1.</summary>
    public sealed record Data(string SoundName, Curve VolumeCurve, Curve PitchCurve)
    {
        /// <summary>Its volume, depending on the throttle from 0 to 1. Without a curve it is always the same.</summary>
        public Curve? LoadCurve { get; init; }
    }
}

public sealed class CarSoundDatabase : Database<CarSound>;
