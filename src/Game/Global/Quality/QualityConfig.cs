namespace Ostrel.Zelkor.Global;

/// <summary>A quality preset: what is drawn, and how full the city is.</summary>
public sealed record QualityConfig
{
    /// <summary>Which of the engine's drawing qualities it uses.</summary>
    public int qualityLevelIndex { get; init; }

    /// <summary>Key of the title in the options.</summary>
    public string titleKey { get; init; } = "localizationKey";
    public string analyticKey { get; init; } = "analyticKey";
    public float farClipPlane { get; init; } = 200;
    public ShaderLOD maxShaderLOD { get; init; } = ShaderLOD.LOW;

    /// <summary>A share of the screen's own resolution.</summary>
    public float screenSizeScale { get; init; } = 1;
    public int maxParkingCarCount { get; init; } = 5;
    public int maxMovingCarCount { get; init; } = 5;
    public RangedInt maxNpcInCar { get; init; } = new(1, 2);
    public int maxActiveNpcCount { get; init; } = 10;
    public int maxNpcCount { get; init; } = 10;

    /// <summary>Whether the preset is offered on machines with less than 2 GB of memory.</summary>
    public bool isAvailableWithLowMemory { get; init; }
    public bool spawnAnimals { get; init; }

    /// <summary>Whether the wheels of vehicles are calculated less often.</summary>
    public bool useLowWheelUpdate { get; init; }

    /// <summary>Whether the camera has effects that not every machine can draw.</summary>
    public bool hqVisual { get; init; }
    public bool farCustomLod { get; init; }
}

public enum ShaderLOD
{
    LOW = 600,
    MID = 700,
    HIGH = 800,
    ULTRA = 900,
}

/// <summary>What this machine can do.</summary>
/// <param name="SystemMemorySize">In megabytes.</param>
public readonly record struct DeviceFacts(bool InstancingGPUSupport, bool DepthTextureSupport, bool ImageEffectSupport, int SystemMemorySize)
{
    /// <summary>All machines that run OpenGL 3.3 have the first three.</summary>
    public static DeviceFacts Here => new(true, true, true, (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20));
}
