namespace Ostrel.Zelkor.Content;

/// <summary>The wind in the player's ears when he is fast: soft below a parachute, loud in a long fall. In a car it is softer than the engine.</summary>
internal sealed class Headwind : Behaviour, IBean
{
    private const float RiseAndFall = 1.2f;

    /// <summary>The speeds in metres a second at which the wind begins and is loudest, and its greatest volume. Runners do not hear it.</summary>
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
