namespace Ostrel.Zelkor.Content;

/// <summary>The wind that the player's own speed makes in his ears: a whisper under a parachute, a roar in a long fall.</summary>
internal sealed class Headwind : Behaviour, IBean
{
    /// <summary>Metres a second. Nobody runs as fast as the first.</summary>
    private const float Calm = 9, Storm = 45;

    private const float Loudest = 2.4f, RiseAndFall = 1.2f;

    private static readonly SoundClip clip = Audio.Takes("city.wind.high").First();
    private static readonly SoundStyle style = SoundSources.StyleOf(SoundSources.Find("wind"));

    [Inject] private IPlayerManager playerManager = null!;

    private int sound = Sounds.None;
    private float strength;

    protected override void OnFrame()
    {
        var wanted = Maths.Clamp01((playerManager.GetPlayerVelocity().Length() - Calm) / (Storm - Calm));
        strength = Maths.MoveTowards(strength, wanted, Time.Delta * RiseAndFall);
        if (strength <= 0)
        {
            Stop();
            return;
        }
        var sounds = World.Part<Sounds>();
        if (sound == Sounds.None) sound = sounds.Play(clip, style);
        sounds.SetVolume(sound, strength * Loudest);
        sounds.SetPitch(sound, Maths.Lerp(0.8f, 1.25f, strength));
    }

    protected override void OnDisable() => Stop();

    private void Stop()
    {
        if (sound != Sounds.None) World.Part<Sounds>().Stop(sound);
        sound = Sounds.None;
    }
}
