/*
 * Holds the chosen quality preset, saves its number and hands its limits to the drawing part and
 * to callers. PostResolved must run first: until then currentConfigIndex is -1, and the getters
 * that read the current preset throw. It notes the screen's resolution, checks the saved number
 * and gives it to SetConfig, which saves it and calls Apply if the preset is new. SetConfigLater
 * saves the number but leaves it in laterConfigIndex until OnBeforeLoadScene passes it to
 * SetConfig.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>
/// PreferenceManager sets up its cache and key list in its own PostResolved, and LoadValue works on
/// both, so that method must have run before PostResolved here.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager), typeof(ILoadSceneManager), typeof(IRemoteConfigManager))]
public sealed class QualityManager : Announcer<QualityChangeEvent, QualityChangeEventParametrs>, IQualityManager
{
    private const string QualitySettingsIndexKey = OptionsKeysContainer.QualitySettingsIndexKey;
    private const int MinHeightResolution = 336;
    private const int MinMemory = 2048;

    internal int defaultConfigIndex = 1;

    /// <summary>The presets from low to ultra. Those that some machines cannot use come last.</summary>
    internal QualityConfig[] configs = [];

    /// <summary>The drawing qualities that the presets choose from.</summary>
    internal DrawingQuality[] qualityLevels = [];

    /// <summary>Shapes whose materials are made ready at the start, so that none stalls the game when it first appears.</summary>
    internal Func<IEnumerable<Shape>>? preloadShaders;
    internal DeviceFacts device = DeviceFacts.Here;

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;

    private (int Width, int Height) defaultDeviceResolution;
    private int currentConfigIndex = -1;
    private int? laterConfigIndex;

    public void PostResolved()
    {
        loadSceneManager.AddListener<BeforeLoadSceneEvent>(OnBeforeLoadScene, EventContextType.Global);
        defaultDeviceResolution = World.Part<App>().Screen;
        var saved = preferenceManager.LoadValue(QualitySettingsIndexKey, defaultConfigIndex);
        if (preloadShaders is not null && World.Part<DrawingPart>().Renderer is { } renderer)
            foreach (var shape in preloadShaders()) renderer.Prepare(shape);
        // IsConfigAvailable throws outside the array, so the range is tested first. A number saved
        // on a stronger machine or with a longer list of presets falls back to the default.
        SetConfig(saved >= 0 && saved < configs.Length && IsConfigAvailable(saved) ? saved : defaultConfigIndex);
    }

    public int GetConfigsCount() => configs.Length;
    public int GetCurrentConfigIndex() => currentConfigIndex;

    public List<string> GetAvailableConfigsLocalizationKeys()
    {
        var keys = new List<string>();
        // Presets that are left out shift those after them, so a place in this list equals the
        // preset's index only while the unavailable ones stand last.
        foreach (var config in configs)
            if (IsAvailable(config)) keys.Add(config.titleKey);
        return keys;
    }

    public void SetConfig(int index)
    {
        if (index < 0 || index >= configs.Length) throw new IndexOutOfRangeException($"There is no quality preset {index}.");
        // Choosing the current preset still matters while another one waits: with 1 current and 3
        // waiting, SetConfig(1) drops the 3 and saves 1 over it, but does not apply 1 again.
        if (index == currentConfigIndex && laterConfigIndex is null) return;
        var isNew = index != currentConfigIndex;
        (currentConfigIndex, laterConfigIndex) = (index, null);
        preferenceManager.SaveValue(QualitySettingsIndexKey, index);
        // Both indices are set by now, so listeners of the event raised in Apply read the new
        // preset's limits.
        if (isNew) Apply(configs[index]);
    }

    public void SetConfigLater(int index)
    {
        // currentConfigIndex stays as it is, so the getters keep giving the old limits until the
        // change is applied.
        laterConfigIndex = index;
        preferenceManager.SaveValue(QualitySettingsIndexKey, index);
    }

    public float GetMaxFarClipPlane() => configs[currentConfigIndex].farClipPlane;
    public string GetCurrentQualityAnalyticId() => configs[currentConfigIndex].analyticKey;
    public int GetMaxParkingCarCount() => configs[currentConfigIndex].maxParkingCarCount;
    public int GetMaxMovingCarCount() => configs[currentConfigIndex].maxMovingCarCount;
    public RangedInt GetMaxNpcInCar() => configs[currentConfigIndex].maxNpcInCar;
    public int GetMaxActiveNpcCount() => configs[currentConfigIndex].maxActiveNpcCount;
    public int GetMaxNpcCount() => configs[currentConfigIndex].maxNpcCount;

    public bool IsConfigAvailable(int index) =>
        index >= 0 && index < configs.Length ? IsAvailable(configs[index]) : throw new ArgumentException("Argument out of Range");

    public bool IsAnimalsSpawnEnabled() => configs[currentConfigIndex].spawnAnimals;
    public bool UseLowWheelUpdateEnabled() => configs[currentConfigIndex].useLowWheelUpdate;
    public bool InstancingGPUSupport() => device.InstancingGPUSupport;
    public bool IsHQVisualEnable() => configs[currentConfigIndex].hqVisual;
    public bool IsFarCustomLodEnabled() => configs[currentConfigIndex].farCustomLod;

    protected override void OnCheck()
    {
        Require(defaultConfigIndex >= 0 && defaultConfigIndex < configs.Length);
        Require(Array.TrueForAll(configs, config => config.qualityLevelIndex >= 0 && config.qualityLevelIndex < qualityLevels.Length));
    }

    /// <summary>Scales the resolution, but keeps enough lines for texts to be read, if the screen itself has as many.</summary>
    internal static (int Width, int Height) ScaleResolution((int Width, int Height) screen, float scale)
    {
        // On a screen of 1280 x 720, a scale of 0.4 would leave 288 lines, so the scale becomes
        // 336 / 720 and the result is 597 x 336. A screen of 300 lines is scaled without this
        // limit, because raising it to 336 would enlarge it.
        if (screen.Height > MinHeightResolution && MathF.Round(scale * screen.Height) < MinHeightResolution) scale = (float)MinHeightResolution / screen.Height;
        return ((int)MathF.Round(scale * screen.Width), (int)MathF.Round(scale * screen.Height));
    }

    private bool IsAvailable(QualityConfig config) => (device.SystemMemorySize >= MinMemory || config.isAvailableWithLowMemory)
        && (!config.hqVisual || device is { ImageEffectSupport: true, DepthTextureSupport: true });

    private void OnBeforeLoadScene(SceneEventParametrs parametrs)
    {
        if (laterConfigIndex is { } index) SetConfig(index);
    }

    private void Apply(QualityConfig config)
    {
        var drawing = World.Part<DrawingPart>();
        drawing.Quality = qualityLevels[config.qualityLevelIndex] with { SoftShadows = config.maxShaderLOD >= ShaderLOD.MID };
        if (remoteConfigManager.GetBoolValue(RemoteConfigParameterName.ApplyResolutionScale))
        {
            // This starts from the resolution noted in PostResolved, so the scales of successive
            // presets do not multiply.
            drawing.SceneSize = ScaleResolution(defaultDeviceResolution, config.screenSizeScale);
            World.Part<App>().IsFullScreen = true;
        }
        Events.RaiseEvent<QualityChangeEvent>(default);
    }
}
