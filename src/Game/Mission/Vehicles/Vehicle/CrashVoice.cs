namespace Ostrel.Zelkor.Mission;

/// <summary>The sound of a car that hits something. It is as loud as the blow, and does not repeat at once.</summary>
internal sealed class CrashVoice
{
    /// <summary>The change of the car's speed, in m/s.</summary>
    private const float
        Silent = 0.3f, // up to here nothing is heard
        Breaking = 3, // from here on metal breaks
        Loudest = 8; // from here on it gets no louder

    private const float Quietest = 0.1f, Pause = 0.25f;

    private float last = float.NegativeInfinity;

    /// <param name="change">The change of the car's speed, in m/s.</param>
    public void Sound(ISoundManager soundManager, float change, Vector3 place)
    {
        if (change <= Silent || Time.Now - last < Pause) return;
        last = Time.Now;
        var sound = soundManager.Play(change < Breaking ? SoundType.HitCarLight : SoundType.HitCarHard, place, 0);
        soundManager.SetVolume(sound, Maths.Clamp(change / Loudest, Quietest, 1));
    }
}
