namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
internal sealed class Quality : IShare
{
    /// <summary>The quality until the game has measured the speed of the machine.</summary>
    public const int FirstPreset = 1;

    private static readonly DrawingQuality[] drawing =
    [
        new() { Scale = 0.5f, Samples = 1, ShadowTexels = 1024, SoftShadows = false, Reach = 0.5f, Bloom = false },
        new() { Scale = 0.7f, Samples = 1, SmoothsEdges = true, ShadowTexels = 1024, Reach = 0.75f },
        new() { Scale = 1, Samples = 4, ShadowTexels = 2048 },
        new() { Scale = 1, Samples = 8, ShadowTexels = 4096, Reach = 1.6f },
    ];

    private static readonly QualityConfig[] presets =
    [
        new()
        {
            qualityLevelIndex = 0, titleKey = "QualityLow", analyticKey = "low",
            farClipPlane = 2500, maxShaderLOD = ShaderLOD.LOW, screenSizeScale = 0.5f,
            maxParkingCarCount = 16, maxMovingCarCount = 18, maxNpcInCar = new(1, 2), maxActiveNpcCount = 16, maxNpcCount = 96,
            isAvailableWithLowMemory = true, useLowWheelUpdate = true,
        },
        new()
        {
            qualityLevelIndex = 1, titleKey = "QualityMedium", analyticKey = "medium",
            farClipPlane = 4000, maxShaderLOD = ShaderLOD.MID, screenSizeScale = 0.75f,
            maxParkingCarCount = 20, maxMovingCarCount = 24, maxNpcInCar = new(1, 3), maxActiveNpcCount = 24, maxNpcCount = 126,
            isAvailableWithLowMemory = true, spawnAnimals = true,
        },
        new()
        {
            qualityLevelIndex = 2, titleKey = "QualityHigh", analyticKey = "high",
            farClipPlane = 7000, maxShaderLOD = ShaderLOD.HIGH,
            maxParkingCarCount = 30, maxMovingCarCount = 28, maxNpcInCar = new(1, 4), maxActiveNpcCount = 32, maxNpcCount = 148,
            spawnAnimals = true, hqVisual = true, farCustomLod = true,
        },
        new()
        {
            qualityLevelIndex = 3, titleKey = "QualityUltra", analyticKey = "ultra",
            farClipPlane = 9000, maxShaderLOD = ShaderLOD.ULTRA,
            maxParkingCarCount = 44, maxMovingCarCount = 32, maxNpcInCar = new(1, 4), maxActiveNpcCount = 44, maxNpcCount = 160,
            spawnAnimals = true, hqVisual = true, farCustomLod = true,
        },
    ];

    public void AddTo(Scene scene) => scene.AddBeans("Quality", new QualityManager
    {
        configs = presets, qualityLevels = drawing, defaultConfigIndex = FirstPreset, preloadShaders = static () => Bits.All,
    });
}
