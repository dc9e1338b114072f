namespace Ostrel.Zelkor.Content;

/// <summary>
/// The wind that the player's own speed makes in his ears: a whisper under a parachute, a roar in a long fall. At the wheel he hears his engine
/// first, and of the wind only what comes through the window.
/// </summary>
internal sealed class Headwind : Behaviour, IBean
{
    private const float RiseAndFall = 1.2f;

    /// <summary>Metres a second at which it begins and at which it is loudest, and how loud that is. It begins above the pace of a runner.</summary>
    private static readonly (float Calm, float Storm, float Loudest) inTheOpen = (9, 45, 2.4f), atTheWheel = (18, 60, 0.9f);

    private static readonly SoundClip clip = Audio.Takes("city.wind.high").First();
    private static readonly SoundStyle style = SoundSources.StyleOf(SoundSources.Find("wind"));

    [Inject] private IPlayerManager playerManager = null!;

    private int sound = Sounds.None;
    private float strength;
    private bool drives;

    protected override void OnFrame()
    {
        if (drives != playerManager.IsPlayerCarDrive()) (drives, strength) = (!drives, 0);
        var (calm, storm, loudest) = drives ? atTheWheel : inTheOpen;
        var wanted = Maths.InverseLerp(calm, storm, playerManager.GetPlayerVelocity().Length());
        strength = Maths.MoveTowards(strength, wanted, Time.Delta * RiseAndFall);
        if (strength <= 0)
        {
            Stop();
            return;
        }
        var sounds = World.Part<Sounds>();
        if (sound == Sounds.None) sound = sounds.Play(clip, style);
        sounds.SetVolume(sound, strength * loudest);
        sounds.SetPitch(sound, Maths.Lerp(0.8f, 1.25f, strength));
    }

    protected override void OnDisable() => Stop();

    private void Stop()
    {
        if (sound != Sounds.None) World.Part<Sounds>().Stop(sound);
        sound = Sounds.None;
    }
}
