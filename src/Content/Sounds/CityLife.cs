using System.Runtime.InteropServices;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// Single birds, horns, dogs and bells around the player. Each is heard for a while from its place, then another one begins somewhere else.
/// </summary>
internal sealed class CityLife : Behaviour, IBean
{
    private const float AllDay = 24, Dawn = 5.5f, Dusk = 19;

    private static readonly SoundStyle near = new() { Group = Mixer.City, Near = 22, Far = 220 }, far = new() { Group = Mixer.City, Near = 130, Far = 900 };

    private static readonly Voice
        sparrow = new("bird.sparrow", near, 7, 45, 5, (3, 9), (1.2f, 4), Dawn, Dusk),
        blackbird = new("bird.blackbird", near, 15, 70, 9, (3, 7), (3, 7), Dawn - 1, Dusk + 1.5f),
        finch = new("bird.finch", near, 10, 55, 6, (2, 6), (3, 8), Dawn, Dusk), dove = new("bird.dove", near, 12, 60, 8, (3, 6), (2.2f, 5), Dawn, Dusk),
        gull = new("bird.gull", near, 20, 90, 16, (1, 4), (2, 7), Dawn - 0.5f, Dusk + 0.5f),
        wings = new("bird.wings", near, 5, 15, 3, (1, 2), (1, 2), Dawn, Dusk),
        owl = new("bird.owl", near, 30, 90, 10, (2, 4), (6, 14), Dusk + 1, Dawn - 1),
        cricket = new("cricket", near, 5, 25, 0.3f, (8, 20), (2.5f, 3.4f), Dusk, Dawn),
        dog = new("dog.bark", near, 30, 110, 0.6f, (2, 6), (0.9f, 3), 0, AllDay), horn = new("horn.distant", far, 80, 300, 1, (1, 3), (0.6f, 2.5f), 0, AllDay),
        bell = new("bell.church", far, 180, 320, 20, (3, 7), (2.4f, 2.4f), Dawn + 1, Dusk + 2),
        clank = new("harbour.clank", far, 70, 220, 3, (2, 5), (0.7f, 4), 0, AllDay),
        ship = new("horn.ship", far, 250, 500, 10, (1, 2), (5, 8), 0, AllDay);

    /// <summary>For each kind of place: its voices, and the usual pause between two of them in seconds.</summary>
    private static readonly Dictionary<string, (float Pause, Voice[] Voices)> places = new()
    {
        [SoundType.CityAmbient] = (5, [horn, horn, horn, sparrow, dove, wings, dog]),
        [SoundType.CityStreetAmbient] = (6, [horn, horn, sparrow, sparrow, dove, dog, blackbird]),
        [SoundType.FarCityAmbient] = (8, [sparrow, blackbird, finch, dog, dog, horn, cricket, cricket]),
        [SoundType.CityPark1Ambient] = (4, [sparrow, blackbird, blackbird, finch, finch, dove, wings, owl, cricket, cricket, dog]),
        [SoundType.CityPark2Ambient] = (5, [finch, finch, blackbird, dove, gull, cricket, cricket, owl]),
        [AmbientRecords.OldTown] = (6, [sparrow, sparrow, dove, dove, wings, bell, dog, horn, cricket]),
        [AmbientRecords.Industry] = (6, [clank, clank, clank, horn, dog, gull, sparrow]),
        [SoundType.BeachAmbient] = (7, [gull, gull, gull, wings, dog]),
        [SoundType.Ocean1Ambient] = (12, [gull, gull, ship]),
        [SoundType.Ocean2Ambient] = (8, [gull, gull, gull, clank, clank, ship, dog]),
    };

    /// <summary>The hours at which the city goes to sleep and wakes up.</summary>
    private const float Asleep = 21.5f, Awake = 5;
    private const float FallingAsleep = 12;

    private static readonly SoundClip stillness = Audio.Effects.Bed("city.night");
    private static readonly SoundStyle still = new() { Group = Mixer.City, SpatialBlend = 0, Loops = true, Importance = 6 };

    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly RandomSource chance = new(5);
    private readonly List<Singer> singers = [];
    private readonly LocationAmbient town = AmbientRecords.All.entities[0];
    private SkyView? sky;
    private float pause = 2, darkness;
    private int night = Sounds.None;

    protected override void OnDisable() => Sleep(0);

    protected override void OnFrame()
    {
        if (sky is not null) Sleep(Maths.MoveTowards(darkness, sky.Hour is > Asleep or < Awake ? 1 : 0, Time.Delta / FallingAsleep));
        for (var i = singers.Count - 1; i >= 0; i--)
            if (!Sing(ref CollectionsMarshal.AsSpan(singers)[i])) singers.RemoveAt(i);

        pause -= Time.Delta;
        if (pause > 0) return;
        pause = 1; // try another voice soon, because this one sleeps at this hour
        if (World.Scenes.Find(SceneNames.PortMarisol) is not { IsLoaded: true } location) return;
        var around = AmbientManager.Choose(town, playerManager.GetPlayerPosition());
        if (around is null || !places.TryGetValue(around, out var place)) return;
        sky ??= location.Find<SkyView>();
        var voice = chance.Pick(place.Voices);
        if (!voice.IsAwake(sky?.Hour ?? 12)) return;
        pause = place.Pause * chance.Range(0.3f, 1.7f);
        singers.Add(Begin(voice));
    }

    /// <summary>Makes the city quieter at night and fades in the sounds of the night.</summary>
    private void Sleep(float deep)
    {
        if (deep == darkness) return;
        var sounds = World.Part<Sounds>();
        if (darkness == 0) night = sounds.Play(stillness, still);
        darkness = deep;
        sounds.Fade(Mixer.Night, darkness, 0);
        sounds.SetVolume(night, darkness);
        if (darkness == 0) sounds.Stop(night);
    }

    private Singer Begin(Voice voice)
    {
        var (sin, cos) = MathF.SinCos(chance.Range(0, MathF.Tau));
        var away = chance.Range(voice.Near, voice.Far);
        var at = World.Part<Sounds>().Ear + new Vector3(sin * away, 0, cos * away);
        at.Y = MathF.Max(at.Y - 1.5f, 0) + voice.Height;
        return new(voice, at, chance.Range(0.92f, 1.08f), chance.Range(voice.Times.Least, voice.Times.Most + 1));
    }

    /// <summary>Plays the sounds of a voice at its place. Returns false after the last one.</summary>
    private bool Sing(ref Singer singer)
    {
        singer.Wait -= Time.Delta;
        if (singer.Wait > 0) return true;
        var sounds = World.Part<Sounds>();
        if (waterManager.GetWaterInteractionType(sounds.Ear) != WaterInteractionType.Underwater)
            sounds.SetPitch(sounds.Play(chance.Pick(singer.Voice.Takes), singer.At, singer.Voice.Style), singer.Pitch * chance.Range(0.98f, 1.02f));
        singer.Wait = chance.Range(singer.Voice.Rest.Least, singer.Voice.Rest.Most);
        return --singer.Left > 0;
    }

    /// <param name="Near">The least distance from the player in metres. Far is the greatest one, and Height the height above the ground.</param>
    /// <param name="Times">How many times it is heard before another voice begins.</param>
    /// <param name="Rest">Seconds between two of its sounds.</param>
    /// <param name="From">The hour from which it is heard, until To.</param>
    private sealed record Voice(string Sound, SoundStyle Style, float Near, float Far, float Height, (int Least, int Most) Times,
        (float Least, float Most) Rest, float From, float To)
    {
        public SoundClip[] Takes { get; } = [.. Audio.Takes(Sound)];

        public bool IsAwake(float hour) => From < To ? hour >= From && hour < To : hour >= From || hour < To;
    }

    private record struct Singer(Voice Voice, Vector3 At, float Pitch, int Left, float Wait = 0);
}
