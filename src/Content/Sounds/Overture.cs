namespace Ostrel.Zelkor.Content;

/// <summary>Plays the menu's theme before the menu appears and while a scene is loaded. It fades out when the city can be heard.</summary>
internal sealed class Overture : Behaviour, IBean
{
    /// <summary>Seconds in which the theme fades out.</summary>
    private const float Fade = 4;

    [Inject] private IMenuToolbarView menu = null!;
    [Inject] private ILoadingView loading = null!;
    [Inject] private ILoadSceneManager scenes = null!;

    private int sound = Sounds.None;
    private float volume;

    public static SoundClip Theme => Audio.Music("menu");

    protected override void OnFrame()
    {
        var sounds = World.Part<Sounds>();
        // An open menu plays its own music. If that is the theme, it goes on with it.
        var isDue = !menu.IsActive() && (loading.IsActive() || !scenes.IsAnyLocationSceneLoaded());
        if (isDue && !sounds.IsPlaying(sound)) sound = sounds.Play(Theme, SoundSources.OfThemes);
        if (!sounds.IsPlaying(sound)) return;
        volume = isDue ? 1 : volume - Time.UnscaledDelta / Fade;
        if (volume > 0) sounds.SetVolume(sound, volume);
        else sounds.Stop(sound);
    }
}
