/*
 * Plays sounds by key and steers them by id, and also keeps the volumes, the muffled pause and the
 * radio. Play asks the channel manager for a place; Begin then puts a playback into
 * activePlaybackMap, where calls by id find it, and into playbackQueue, where OnFrame gives it its
 * turns. Stop only marks an id, and the source goes back to the pool at the playback's next turn.
 * Crossfades have their own queue and can end a playback earlier. PostResolved must run before the
 * first frame, because it makes the radio that OnFrame updates.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(IPreferenceManager), typeof(IDatabaseManager), typeof(IPoolManager))]
public sealed class SoundManager : Behaviour, ISoundManager, IRadioManager
{
    /// <summary>
    /// With 50 sounds playing, a playback waits up to three frames for its turn, and so do its stop
    /// and its move to the target.
    /// </summary>
    private const int MaxSoundHandlesPerUpdate = 20;
    private const int MaxCrossfadeHandlesPerUpdate = 20;
    private const float SnapshotTransitionTime = 0.1f;

    /// <summary>The volumes of a new installation.</summary>
    internal const float FirstMusicVolume = 0.25f, FirstSoundVolume = 0.5f;

    private const string mainSnapshotName = "Main", pauseSnapshotName = "Pause";

    internal AudioMixer audioMixer = null!;

    /// <summary>Plays sounds that have neither a place nor an id.</summary>
    internal SoundSource uiSoundEmitter = null!;
    internal Template radioSource = null!;
    internal RadioStationDatabase? radioStations;
    internal SoundClip silence = null!;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private WireboxContext context = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IChannelManager channelManager = null!;

    /// <summary>
    /// Holds the playbacks that calls by id can reach. The queue may also hold released ones, which
    /// count as expired and leave at their next turn.
    /// </summary>
    private readonly Dictionary<int, Playback> activePlaybackMap = [];
    private readonly HashSet<int> deletePlaybackIdSet = [];
    private readonly Queue<Playback> playbackQueue = new();
    private readonly Queue<Crossfade> crossfadeQueue = new();

    /// <summary>Playbacks that are used again, because there are very many steps and horns.</summary>
    private readonly Stack<Playback> spare = new();
    private readonly List<ISoundPauseChanger> pauseChangers = [];
    private RadioController radio = null!;
    private SoundSnapshot mainSnapshot = null!, pauseSnapshot = null!;
    private int playbackIdCounter;
    private bool soundStatus, isPostResolved;
    private float curMusicVolume, curSoundVolume, curEffectVolume, curVoicesVolume, curRadioVolume;

    private Sounds Sounds => World.Part<Sounds>();

    public void PostResolved()
    {
        loadSceneManager.AddListener<UnloadSceneEvent>(OnSceneUnload, EventContextType.Global);
        (mainSnapshot, pauseSnapshot) = (audioMixer.FindSnapshot(mainSnapshotName), audioMixer.FindSnapshot(pauseSnapshotName));
        radio = context.InjectDependenciesTo(new RadioController(poolManager, radioSource, radioStations, silence));
        LoadVolumes();
        isPostResolved = true;
    }

    public void PlayOneShotUI(string type)
    {
        // Only the clip comes from the record; the style is that of the UI emitter. The sound
        // passes by the channels and the map, so no limit applies and Stop cannot reach it.
        if (!IsNone(type)) Sounds.Play(databaseManager.GetInfo<SoundInfo>(type).GetRuntimeSoundInfo(World.Random).Clip, uiSoundEmitter.Style);
    }

    public int Play(string type, float additionalClipLength)
    {
        var id = Play(type, Vector3.Zero, null, additionalClipLength);
        SetSpatialBlend(id, 0); // without a place it is heard everywhere, whatever its kind
        return id;
    }

    public int Play(string type, Vector3 position, float additionalClipLength) => Play(type, position, null, additionalClipLength);
    public int Play(string type, Transform targetTransform, float additionalClipLength) =>
        Play(type, targetTransform.Position, targetTransform, additionalClipLength);

    public int CrossfadeTo(int playbackId, string type, float time)
    {
        if (IsNone(type) || !activePlaybackMap.TryGetValue(playbackId, out var from)) return Sounds.None;
        // The channel manager is not asked, so the new sound begins even if its channel is full.
        var to = Begin(++playbackIdCounter, databaseManager.GetInfo<SoundInfo>(type).GetRuntimeSoundInfo(World.Random), Vector3.Zero, null, 0);
        // Starts silent, and Advance raises it. Without a fade time it keeps its volume, and the
        // old sound ends at the fade's first turn.
        if (time > 0) to.SetVolume(0);
        crossfadeQueue.Enqueue(new(0, time, from, to));
        return to.Id;
    }

    public float GetDistanceToPoint(int playbackId, Vector3 point) => Find(playbackId)?.GetDistanceTo(point) ?? float.PositiveInfinity;
    public float GetTimeToEnd(int playbackId) => Find(playbackId)?.GetTimeToEnd() ?? 0;
    public bool IsPlaying(int playbackId) => activePlaybackMap.ContainsKey(playbackId);

    public void Stop(int playbackId)
    {
        // Marks active ids only. Delete removes a mark when its playback ends, so a mark for a
        // sound that is over would be left behind.
        if (activePlaybackMap.ContainsKey(playbackId)) deletePlaybackIdSet.Add(playbackId);
    }

    public void SetPitch(int playbackId, float pitch) => Find(playbackId)?.SetPitch(pitch);
    public void SetVolume(int playbackId, float volume) => Find(playbackId)?.SetVolume(volume);
    public void SetSpatialBlend(int playbackId, float spatialBlend) => Find(playbackId)?.SetSpatialBlend(spatialBlend);

    public void SetParams(int playbackId, float volume, float pitch)
    {
        SetVolume(playbackId, volume);
        SetPitch(playbackId, pitch);
    }

    public void SetTarget(int playbackId, Transform target) => Find(playbackId)?.SetTarget(target);

    public void SetPause(ISoundPauseChanger pauseChanger, bool isPaused)
    {
        // Each asker is listed once, so one release undoes all its requests. If one of two askers
        // lets go, the count is 1 and the sound stays muffled.
        if (!isPaused) pauseChangers.Remove(pauseChanger);
        else if (!pauseChangers.Contains(pauseChanger)) pauseChangers.Add(pauseChanger);
        FadePause();
    }

    public float GetMusicVolume() => curMusicVolume;
    public float GetSoundVolume() => curSoundVolume;
    public float GetRadioVolume() => curRadioVolume;
    public float GetVoicesVolume() => curVoicesVolume;
    public float GetEffectVolume() => curEffectVolume;
    public bool GetEnableSoundStatus() => soundStatus;

    public void SetMusicVolume(float volume) => SetVolume(ref curMusicVolume, volume, "musicVol", OptionsKeysContainer.MusicVolumeKey);
    public void SetSoundVolume(float volume) => SetVolume(ref curSoundVolume, volume, "soundVol", OptionsKeysContainer.SoundVolumeKey);
    public void SetRadioVolume(float volume) => SetVolume(ref curRadioVolume, volume, "radioVol", OptionsKeysContainer.RadioVolumeKey);
    public void SetVoicesVolume(float volume) => SetVolume(ref curVoicesVolume, volume, "voicesVol", OptionsKeysContainer.VoicesVolumeKey);
    public void SetEffectVolume(float volume) => SetVolume(ref curEffectVolume, volume, "effectVol", OptionsKeysContainer.EffectVolumeKey);

    public void SetEnableSoundsStatus(bool status)
    {
        soundStatus = status;
        // Switches the master group alone, so the other volumes keep their values for when sound
        // is on again.
        SetDecibels("masterVol", status ? 1 : 0);
        preferenceManager.SaveValue(OptionsKeysContainer.MasterVolumeKey, status);
    }

    public void SetActiveRadio(bool status, RadioType type) => radio.SetActiveRadio(status, type);
    public void SwitchStation(bool nextStation) => radio.SwitchStation(nextStation);
    public void FillContentForRadioView(Image radioIcon, Text radioName) => radio.FillContentForRadioView(radioIcon, radioName);
    public void FillContentForRadioView(Image radioIcon, Text radioName, out bool isRadioActive) =>
        radio.FillContentForRadioView(radioIcon, radioName, out isRadioActive);

    protected override void OnCheck()
    {
        Require(audioMixer is not null && uiSoundEmitter is not null && radioSource is not null && silence is not null);
    }

    protected override void OnStart()
    {
        // If PostResolved has not run yet, it will load the volumes itself.
        if (isPostResolved) LoadVolumes();
    }

    protected override void OnFrame()
    {
        // The count is fixed before the loop, so a playback that goes back into the queue is not
        // handled twice in one frame.
        for (var left = Math.Min(MaxSoundHandlesPerUpdate, playbackQueue.Count); left > 0; left--)
        {
            var playback = playbackQueue.Dequeue();
            if (playback.IsExpired || deletePlaybackIdSet.Contains(playback.Id))
            {
                Delete(playback);
                // Playbacks become spare only here. Each is in the queue once, so one that a
                // crossfade or a scene unload has already released cannot land on the stack twice.
                if (!IsFading(playback)) spare.Push(playback);
                continue;
            }
            playback.FollowTarget();
            playbackQueue.Enqueue(playback);
        }
        radio.UpdateRadio();
        for (var left = Math.Min(MaxCrossfadeHandlesPerUpdate, crossfadeQueue.Count); left > 0; left--) Advance(crossfadeQueue.Dequeue());
    }

    /// <summary>A playback that is fading must not be used again: the fade would go on with its next sound.</summary>
    private bool IsFading(Playback playback)
    {
        foreach (var fade in crossfadeQueue)
            if (fade.From == playback || fade.To == playback) return true;
        return false;
    }

    private void FadePause()
    {
        Sounds.Fade(mainSnapshot, pauseChangers.Count == 0 ? 1 : 0, SnapshotTransitionTime);
        Sounds.Fade(pauseSnapshot, pauseChangers.Count == 0 ? 0 : 1, SnapshotTransitionTime);
    }

    private static bool IsNone(string? type) => string.IsNullOrEmpty(type) || type == SoundType.None;

    private Playback? Find(int playbackId) => activePlaybackMap.GetValueOrDefault(playbackId);

    private int Play(string type, Vector3 position, Transform? target, float additionalClipLength)
    {
        if (IsNone(type)) return Sounds.None;
        var id = ++playbackIdCounter;
        var info = databaseManager.GetInfo<SoundInfo>(type).GetRuntimeSoundInfo(World.Random);
        // The channel stores the id, so it is needed before the answer. A sound that gives way is
        // only marked by Stop, and overlaps with the new one until its turn.
        if (channelManager.FillChannelWith(info, id, position)) return Begin(id, info, position, target, additionalClipLength).Id;
        // A refused sound leaves its number unused, so the next one can have it.
        playbackIdCounter--;
        return Sounds.None;
    }

    private Playback Begin(int id, RuntimeSoundInfo info, Vector3 position, Transform? target, float additionalClipLength)
    {
        if (!spare.TryPop(out var playback)) playback = new Playback();
        playback.Begin(id, poolManager, info, position, target, additionalClipLength);
        activePlaybackMap.Add(id, playback);
        playbackQueue.Enqueue(playback);
        return playback;
    }

    /// <summary>
    /// Can run twice for one playback, first from a finished crossfade and then from OnFrame. The
    /// second run finds no entries and no source, because the Id stays the same until the playback
    /// is used again.
    /// </summary>
    private void Delete(Playback playback)
    {
        channelManager.CleatChannelFrom(playback.Id);
        deletePlaybackIdSet.Remove(playback.Id);
        activePlaybackMap.Remove(playback.Id);
        playback.Release();
    }

    private void Advance(Crossfade fade)
    {
        // With a fade of 2 s and a frame of 0.5 s, a step adds 0.25: the old sound goes to 0.75
        // and the new one to 0.25. A time of 0 avoids the division and ends the fade at once.
        var progress = fade.Time > 0 ? fade.Progress + Time.UnscaledDelta / fade.Time : 1;
        // Either sound may be over before the fade is. The fade then runs on for the other one.
        if (!fade.From.IsExpired) fade.From.SetVolume(1 - progress);
        if (!fade.To.IsExpired) fade.To.SetVolume(Math.Min(progress, 1));
        if (progress >= 1) Delete(fade.From);
        else crossfadeQueue.Enqueue(fade with { Progress = progress });
    }

    /// <summary>
    /// The field keeps the plain volume for the getter, while the mixer gets it in decibels.
    /// </summary>
    private void SetVolume(ref float current, float volume, string parameter, string key)
    {
        current = volume;
        SetDecibels(parameter, volume);
        preferenceManager.SaveValue(key, volume);
    }

    private void SetDecibels(string parameter, float volume) => Sounds.SetDecibels(audioMixer.Parameters[parameter], Decibels.FromVolume(volume));

    /// <summary>
    /// Goes through the setters, so that fields, mixer and preferences agree. They also save, so a
    /// first start writes the default volumes.
    /// </summary>
    private void LoadVolumes()
    {
        SetEnableSoundsStatus(preferenceManager.LoadValue(OptionsKeysContainer.MasterVolumeKey, true));
        SetMusicVolume(preferenceManager.LoadValue(OptionsKeysContainer.MusicVolumeKey, FirstMusicVolume));
        SetSoundVolume(preferenceManager.LoadValue(OptionsKeysContainer.SoundVolumeKey, FirstSoundVolume));
        SetEffectVolume(preferenceManager.LoadValue(OptionsKeysContainer.EffectVolumeKey, 0.25f));
        SetVoicesVolume(preferenceManager.LoadValue(OptionsKeysContainer.VoicesVolumeKey, 0.25f));
        SetRadioVolume(preferenceManager.LoadValue(OptionsKeysContainer.RadioVolumeKey, 0.125f));
    }

    private void OnSceneUnload(SceneEventParametrs parametrs)
    {
        // An object that asked for the pause may have gone with its scene.
        if (pauseChangers.RemoveAll(static changer => !changer.IsAlive) > 0) FadePause();
        if (parametrs.SceneContainer?.SceneType is not SceneType.Mission) return;
        foreach (var playback in activePlaybackMap.Values)
        {
            channelManager.CleatChannelFrom(playback.Id);
            playback.Release();
        }
        // The two queues keep their entries. Those playbacks have no source now, so OnFrame clears
        // them out at their turns, and their fades run out without setting a volume.
        activePlaybackMap.Clear();
        deletePlaybackIdSet.Clear();
        SetActiveRadio(false, RadioType.None);
    }

    /// <summary>
    /// Progress is the part that is done and Time the whole length in seconds. Advance puts a
    /// changed copy back into the queue.
    /// </summary>
    private readonly record struct Crossfade(float Progress, float Time, Playback From, Playback To);
}
