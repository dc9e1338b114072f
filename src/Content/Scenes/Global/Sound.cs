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
    });
}
