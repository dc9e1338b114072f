namespace Ostrel.Zelkor.Global;

/// <summary>Limits how many sounds of one kind play at once, and chooses who gives way.</summary>
public interface IChannelManager : IBean
{
    /// <summary>Admits a sound, perhaps in place of another one. False if it may not play.</summary>
    bool FillChannelWith(RuntimeSoundInfo runtimeSoundInfo, int soundId, Vector3 position);
    void CleatChannelFrom(int soundId);
}

/// <summary>How many sounds may play at once from sources of one template.</summary>
public readonly record struct SoundChannelSetting(Template sourceIdentifier, int quantityLimit)
{
    /// <summary>
    /// Seconds in which the same sound from the same place is played only once: a salvo is one shot, and a body that rolls over the ground one fall.
    /// At 0 every sound is played.
    /// </summary>
    public float Apart { get; init; }
}
