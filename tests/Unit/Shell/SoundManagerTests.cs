/*
 * Checks the sound manager with real channels, pool and database in a small world, using silent
 * clips of known length. The constructor gives each kind of source its own channel with a small
 * limit, so that a test can fill it with two or three sounds. Pass then moves time on in short
 * frames and fails on any problem the world has noted. Sounds are followed by the number that Play
 * returns, which is negative when nothing was started.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class SoundManagerTests
{
    /// <summary>
    /// The names stand for lengths: second lasts one second and third lasts three.
    /// </summary>
    private static readonly SoundClip second = Clip("1 s", 1), third = Clip("3 s", 3);
    private static readonly Template flat = Source("Flat", blend: 0), placed = Source("Placed", blend: 1), barrel = Source("Barrel", blend: 1), loop = Source("Loop", blend: 0, loops: true);

    private readonly ShellWorld world = new();
    private readonly SoundManager sounds = new()
    {
        audioMixer = Mixer.Game, uiSoundEmitter = new SoundSource(), radioSource = flat, radioStations = Stations(), silence = second,
    };

    public SoundManagerTests()
    {
        StandIn.Of<IQualityManager>();
        // The number is how many sounds of a source may play at once. Apart is the time in seconds
        // within which the same sound at nearly the same place is not started again.
        var channels = new ChannelManager { channelsSetting = [new(flat, 2), new(placed, 2), new(barrel, 9) { Apart = 0.1f }, new(loop, 1)] };
        SoundInfo[] infos = [Info("short", flat, second), Info("long", flat, third), Info("here", placed, third), Info("shot", barrel, second), Info("thud", barrel, third), Info("loop", loop, second)];
        var records = new DatabaseManager { soundDatabase = new() { entities = [.. infos] } };
        world.Start(sounds, sounds.uiSoundEmitter, channels, new PoolManager(), records);
    }

    [Fact]
    public void A_full_channel_gives_up_what_ends_soonest_and_never_a_loop()
    {
        // The channel holds two. The third sound takes the place of the short one, which has one
        // second left where the long one has three.
        var (first, next) = (sounds.Play("long", 0), sounds.Play("short", 0));
        var last = sounds.Play("long", 0);
        Pass(0.1f);
        Assert.Equal((true, false, true), (sounds.IsPlaying(first), sounds.IsPlaying(next), sounds.IsPlaying(last)));

        var loop = sounds.Play("loop", 0);
        // The one place of this channel is taken by a loop, which has no end and is not given up,
        // so the new sound is refused.
        Assert.Equal(-1, sounds.Play("loop", 0));
        Assert.Equal(-1, sounds.Play("None", 0));
        Pass(4);
        Assert.Equal((false, true, float.PositiveInfinity), (sounds.IsPlaying(last), sounds.IsPlaying(loop), sounds.GetTimeToEnd(loop)));
    }

    [Fact]
    public void What_sounds_alike_in_one_place_and_moment_is_heard_once()
    {
        // The order matters, as the first shot is what the others are measured against. Two away
        // is the same place, twenty is another, and a thud is another sound although it shares the
        // channel.
        Assert.Equal((true, false, true, true), (Plays("shot", 0), Plays("shot", 2), Plays("shot", 20), Plays("thud", 0)));
        // Longer than the 0.1 seconds set for the channel, so the same shot may be heard again.
        Pass(0.15f);
        Assert.True(Plays("shot", 0));

        bool Plays(string type, float away) => sounds.Play(type, new Vector3(away, 0, 0), 0) >= 0;
    }

    [Fact]
    public void A_sound_follows_its_target_and_its_source_begins_anew()
    {
        var car = world.Test.Add("Car");
        var id = sounds.Play("here", car.Transform, 0);
        // A source that kept this pitch for its next sound would not report the full three seconds
        // at the end of the test.
        sounds.SetPitch(id, 0);
        car.Transform.Position = new(30, 0, 0);
        Pass(0.05f);
        Assert.Equal(30, sounds.GetDistanceToPoint(id, Vector3.Zero), 0.01f);
        // Without its target the sound stays where it was last, at 30.
        car.Destroy();
        Pass(0.05f);
        Assert.Equal(30, sounds.GetDistanceToPoint(id, Vector3.Zero), 0.01f);

        sounds.Stop(id);
        Pass(0.05f);
        Assert.Equal(float.PositiveInfinity, sounds.GetDistanceToPoint(id, Vector3.Zero));
        Assert.Equal(3, sounds.GetTimeToEnd(sounds.Play("here", 0)), 0.05f);
    }

    [Fact]
    public void One_sound_fades_into_the_next_and_a_mission_takes_all_with_it()
    {
        var from = sounds.Play("loop", 0);
        var to = sounds.CrossfadeTo(from, "long", 0.5f);
        // The fade lasts 0.5 seconds: at 0.4 both are heard, and after 0.6 the old one has ended.
        Pass(0.4f);
        Assert.Equal((true, true), (sounds.IsPlaying(from), sounds.IsPlaying(to)));
        Pass(0.2f);
        Assert.Equal((false, true), (sounds.IsPlaying(from), sounds.IsPlaying(to)));
        to = sounds.CrossfadeTo(to, "loop", 0);
        Pass(0.05f);
        Assert.True(sounds.IsPlaying(to));

        // Only the coming or going of a mission ends the sounds; the menu leaves them alone.
        // Afterwards new ones can start as before.
        world.Tell(SceneType.Menu);
        Assert.True(sounds.IsPlaying(to));
        world.Tell(SceneType.Mission);
        Assert.False(sounds.IsPlaying(to));
        Assert.True(sounds.IsPlaying(sounds.Play("loop", 0)));
    }

    [Fact]
    public void What_is_stopped_while_it_fades_out_takes_no_later_sound_with_it()
    {
        var from = sounds.Play("loop", 0);
        sounds.CrossfadeTo(from, "long", 0.5f);
        Pass(0.1f);
        // Stopped at 0.1 seconds of a fade of 0.5. The end of the fade falls into the last Pass,
        // when the later sound is playing and must not be stopped in its stead.
        sounds.Stop(from);
        Pass(0.1f);
        var later = sounds.Play("here", 0);
        Pass(0.6f);
        Assert.True(sounds.IsPlaying(later));
    }

    [Fact]
    public void Whoever_wanted_silence_and_went_with_his_scene_leaves_no_silence_behind()
    {
        var (mixer, menu) = (world.World.Part<Sounds>(), world.Test.Add("Menu").Add(new Menu()));
        var loudness = mixer.GetLoudness(Mixer.Effects);
        sounds.SetPause(menu, true);
        Pass(0.5f);
        Assert.InRange(mixer.GetLoudness(Mixer.Effects), 0, loudness / 10);
        // The menu goes without taking back its pause. After the next scene event the manager must
        // no longer count it, and the loudness returns.
        menu.Object.Destroy();
        Pass(0.1f);
        world.Tell(SceneType.Menu);
        Pass(0.5f);
        Assert.Equal(loudness, mixer.GetLoudness(Mixer.Effects), 0.01f);
    }

    [Fact]
    public void Steps_ask_for_no_memory_while_one_place_fades_into_the_next()
    {
        // So long a fade is still under way in all the frames that are measured.
        sounds.CrossfadeTo(sounds.Play("loop", 0), "loop", 1000);
        TestWorld.AssertNoGarbage(() =>
        {
            sounds.Stop(sounds.Play("here", 0));
            for (var frame = 0; frame < 3; frame++) world.World.Frame(0.02f);
        });
    }

    [Fact]
    public void Volumes_reach_the_mixer_and_are_kept()
    {
        // Nothing is saved yet, so these are the defaults that the manager itself passes when it
        // loads.
        Assert.Equal((0.25f, 0.5f, 0.125f, true), (sounds.GetMusicVolume(), sounds.GetSoundVolume(), sounds.GetRadioVolume(), sounds.GetEnableSoundStatus()));
        sounds.SetMusicVolume(1);
        sounds.SetSoundVolume(0);
        sounds.SetEnableSoundsStatus(false);
        var mixer = world.World.Part<Sounds>();
        // Full volume is 0 decibels and none is -80. Switching sounds off silences the master
        // group and leaves the music's own value alone.
        Assert.Equal((0, -80, -80), (mixer.GetDecibels(Mixer.Music), mixer.GetDecibels(Mixer.Sound), mixer.GetDecibels(SoundGroup.Master)));
        Assert.Equal((1f, 0f, false), (world.Saved["MusicVolume"], world.Saved["SoundVolume"], world.Saved["MasterVolume"]));
    }

    [Fact]
    public void A_radio_station_goes_on_while_another_is_heard()
    {
        var (logo, name) = (new Image(), new Text("", Letters.Plain, Colours.Cream));
        world.Test.Add("Dashboard", o => o.Add(Element.New("Logo", logo)).Add(Element.New("Name", name)));
        sounds.SetActiveRadio(true, RadioType.Radio);
        // Single also checks that the radio uses one source and that nothing else plays.
        var source = world.World.Scenes.FindAll<SoundSource>().Single(one => one.IsPlaying);
        // A known starting point, so that the two seconds measured below are those that passed on
        // the other station.
        source.Seek(0);
        var (clip, station) = (source.Clip, Shown());
        sounds.SwitchStation(true);
        Assert.NotEqual(station, Shown());
        Pass(2);
        // Two stations are of this type, so the second switch leads back to the first. "Patrol" is
        // of the other type and takes no part.
        sounds.SwitchStation(true);
        Assert.Equal((station, clip), (Shown(), source.Clip));
        Assert.Equal(2, source.SecondsIn, 0.05f);

        sounds.SetActiveRadio(false, RadioType.Radio);
        Assert.Equal(("", false), (Shown(), source.IsPlaying));
        sounds.SetActiveRadio(true, RadioType.Radio);
        // Far from the start, so that a position carried over to the other type would be noticed.
        source.Seek(30);
        sounds.SetActiveRadio(true, RadioType.RadioSet);
        Pass(0.1f);
        Assert.Equal(("Patrol", true), (Shown(), source.IsPlaying));
        Assert.InRange(source.SecondsIn, 0, 0.1f); // the music does not go on

        string Shown()
        {
            sounds.FillContentForRadioView(logo, name);
            return name.Value;
        }
    }

    private void Pass(float seconds)
    {
        // Runs whole frames until the time is used up, so it may go slightly over: 0.05 seconds
        // take three frames, which is 0.06.
        for (; seconds > 0; seconds -= 0.02f) world.World.Frame(0.02f);
        Assert.Empty(world.Test.Problems);
    }

    private static SoundClip Clip(string name, float seconds) => new(name, () => new(new short[(int)(seconds * Sounds.Rate)])) { Seconds = seconds };
    private static Template Source(string name, float blend, bool loops = false) =>
        new(name, o => o.Add(new SoundSource { Style = new() { SpatialBlend = blend, Loops = loops } }));
    private static SoundInfo Info(string key, Template source, SoundClip clip) => new() { soundType = key, source = source, clips = [clip] };

    private static RadioStationDatabase Stations() => new()
    {
        entities = [Station("One", RadioType.Radio), Station("Two", RadioType.Radio), Station("Patrol", RadioType.RadioSet)],
    };

    private static RadioStationInfo Station(string name, RadioType type) => new() { stationName = name, typeOfRadio = type, audioClips = [Clip(name, 60)] };

    /// <summary>
    /// Serves as the one who asks for a pause; SetPause needs no more of it than who it is.
    /// </summary>
    private sealed class Menu : Behaviour, ISoundPauseChanger;
}
