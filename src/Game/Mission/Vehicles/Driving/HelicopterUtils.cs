namespace Ostrel.Zelkor.Mission;

/// <summary>The sound of a rotor.</summary>
public static class HelicopterUtils
{
    private const float EnginForceToPitchProportion = 0.1f, MinPitch = 0, MaxPitch = 1.2f;

    /// <summary>Starts the sound of a rotor that does not turn yet. The caller keeps the id in the helicopter's record.</summary>
    public static int PlayBladeSound(ISoundManager soundManager, string sound, Transform transform)
    {
        var id = soundManager.Play(sound, transform, 0);
        soundManager.SetParams(id, 1, 0);
        return id;
    }

    public static void SoundProcess(ISoundManager soundManager, int playbackId, float engineForce) =>
        soundManager.SetPitch(playbackId, Maths.Clamp(engineForce * EnginForceToPitchProportion, MinPitch, MaxPitch));

    public static void StopSound(ISoundManager soundManager, int playbackId) => soundManager.Stop(playbackId);
}
