namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Sound : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Sound", o =>
    {
        var emitter = o.Add(new SoundSource { Style = SoundSources.OfInterface });
        o.Add(new SoundManager
        {
            audioMixer = Mixer.Game, uiSoundEmitter = emitter,
            radioSource = SoundSources.Radio, radioStations = RadioStations.All, silence = RadioStations.Silence,
        });
        o.Add(new ChannelManager { channelsSetting = SoundSources.Channels });
        o.Add(new Rehearsal());
    });

    /// <summary>Calculates short sounds while the player is in the menu. Otherwise the first shot would be heard late.</summary>
    private sealed class Rehearsal : Behaviour
    {
        protected override void OnStart()
        {
            var sounds = World.Part<Sounds>();
            foreach (var clip in SoundRecords.Short.Concat(Footfalls.All).Concat(Strike.Sounds)) sounds.Prepare(clip);
        }
    }
}
