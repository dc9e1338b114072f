namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(ISoundManager), typeof(IDatabaseManager))]
public sealed class AmbientManager : Behaviour, IAmbientManager, IPostResolved
{
    private const float ambientUpdateTime = 4;
    private const float waterTimeThreshold = 0.8f;
    private const float crossfadeTime = 2;

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IExternalThreadExecuter externalThreadExecuter = null!;
    [Inject] private IMainThreadExecutor mainThreadExecutor = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private LocationAmbient? location;
    private float updateTimer, waterTimer;

    private int curAmbientID = -1;
    private volatile string? curAmbientString;
    private bool isUnderwater;

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);

    protected override void OnFrame()
    {
        if (location is null || location.UnderwaterSound.Length > 0 && CheckWater(location.UnderwaterSound)) return;
        if (updateTimer > 0) updateTimer -= Time.Delta;
        else UpdateAmbient(location);
    }

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer is not { SceneType: SceneType.Location }) return;
        location = databaseManager.GetInfo<LocationAmbient>(loadSceneManager.GetCurrentLocationName());
        waterTimer = waterTimeThreshold;
    }

    /// <summary>Whether the camera counts as under water. A short dip does not.</summary>
    private bool CheckWater(string underwaterSound)
    {
        if (waterManager.GetWaterInteractionType(cameraManager.GetGameCameraPosition()) == WaterInteractionType.Underwater)
        {
            if (!isUnderwater && waterTimer > 0)
            {
                waterTimer -= Time.Delta;
                return false;
            }
            isUnderwater = true;
            if (curAmbientString != underwaterSound) ChangeAmbient(underwaterSound);
            return true;
        }
        if (!isUnderwater) return false;
        (waterTimer, isUnderwater) = (waterTimeThreshold, false);
        UpdateAmbient(location!);
        return false;
    }

    private void UpdateAmbient(LocationAmbient around)
    {
        updateTimer = ambientUpdateTime;
        var place = playerManager.GetPlayerPosition();
        externalThreadExecuter.Run(_ =>
        {
            if (Choose(around, place) is { } sound && sound != curAmbientString) mainThreadExecutor.Run(() => ChangeAmbient(sound));
        }, EventContextType.Scene);
    }

    internal static string? Choose(LocationAmbient around, Vector3 place)
    {
        foreach (var bound in around.BoundSoundList)
            if (bound.Holds(place)) return bound.SoundString;
        var (nearest, sound) = (float.PositiveInfinity, (string?)null);
        foreach (var point in around.PointSoundList)
            if (Vector3.DistanceSquared(point.Position, place) is var distance && distance <= nearest) (nearest, sound) = (distance, point.SoundString);
        return sound;
    }

    private void ChangeAmbient(string sound)
    {
        if (sound == curAmbientString) return; // the same sound was chosen twice before the first request was carried out
        if (curAmbientID >= 0) curAmbientID = soundManager.CrossfadeTo(curAmbientID, sound, crossfadeTime);
        if (curAmbientID < 0) curAmbientID = soundManager.Play(sound, 0); // no sound was playing, or it has ended meanwhile
        curAmbientString = sound;
    }
}
