namespace Ostrel.Zelkor.Global;

/// <summary>
/// Plays sounds by key (see <see cref="SoundType"/>). A playing sound is known by its id; -1 is none. Calls for a sound
/// that is over do nothing.
/// </summary>
public interface ISoundManager : IPostResolved
{
    /// <summary>Plays a sound once, for buttons and the like. It cannot be changed any more.</summary>
    void PlayOneShotUI(string type);

    /// <summary>
    /// Returns the id, or -1 if too many sounds of this kind play already. The sound still counts as playing for the additional seconds after its end.
    /// </summary>
    int Play(string type, float additionalClipLength);
    int Play(string type, Vector3 position, float additionalClipLength);

    /// <summary>The sound moves with the target.</summary>
    int Play(string type, Transform targetTransform, float additionalClipLength);

    /// <summary>Fades from a playing sound to a new one, whose id comes back.</summary>
    int CrossfadeTo(int playbackId, string type, float time);

    /// <summary>In metres. 0 for a sound without a position, infinite for one that is over.</summary>
    float GetDistanceToPoint(int playbackId, Vector3 point);

    /// <summary>In seconds. Infinite for a loop, 0 for a sound that is over.</summary>
    float GetTimeToEnd(int playbackId);
    bool IsPlaying(int playbackId);
    void Stop(int playbackId);
    void SetPitch(int playbackId, float pitch);
    void SetVolume(int playbackId, float volume);
    void SetSpatialBlend(int playbackId, float spatialBlend);
    void SetParams(int playbackId, float volume, float pitch);
    void SetTarget(int playbackId, Transform target);

    /// <summary>Sound is muffled while anybody asks for it.</summary>
    void SetPause(ISoundPauseChanger pauseChanger, bool isPaused);

    float GetMusicVolume();
    float GetSoundVolume();
    float GetRadioVolume();
    float GetVoicesVolume();
    float GetEffectVolume();
    bool GetEnableSoundStatus();

    /// <summary>0 to 1; saved at once, like all volumes.</summary>
    void SetMusicVolume(float volume);
    void SetSoundVolume(float volume);
    void SetRadioVolume(float volume);
    void SetVoicesVolume(float volume);
    void SetEffectVolume(float volume);
    void SetEnableSoundsStatus(bool status);
}

/// <summary>Asks for the muffled sound of a pause.</summary>
public interface ISoundPauseChanger;
