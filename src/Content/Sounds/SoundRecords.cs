/*
 * Turns a text table and a few engine names into the database that links sound keys to clips. Read
 * parses the table, OfEngine and OfGears compose the keys of vehicle engines, and both ways end in
 * Record, which looks up the kind of source and gathers the clips through ClipsOf. The static
 * members depend on their order: the engine names must be set before All is built, and All before
 * Short, which filters it. A mistake in a kind of source shows up when the class is initialised,
 * not when the sound is played.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The sounds behind each sound key of the game: each line has the kind of source, the key, and the sounds from which one is chosen.</summary>
internal static class SoundRecords
{
    /// <summary>
    /// Columns are parted by spaces, so neither keys nor sound names may contain one. The first
    /// word must be a kind known to SoundSources, the second is the key that the game asks for, and
    /// all further words are sounds to choose from. A name may be repeated to give it more entries:
    /// Car/CopSiren lists siren.wail twice and siren.yelp once. The prefix "music:" marks a piece
    /// of music instead of an effect. Empty lines only separate groups, but a remark of two or more
    /// words would be read as a record.
    /// </summary>
    private const string Sheet = """
        theme    Music/MenuMusic              music:menu
        jingle   Quest/Complete               music:victory
        jingle   Quest/Fail                   music:defeat

        theme    Music/Shop                   music:shop
        theme    Music/Casino                 music:lounge
        music    TV/Slow                      music:radio.lofi.1
        music    TV/Bright                    music:radio.surf.2
        music    TV/Surf                      music:radio.surf.1
        music    TV/Funk                      music:radio.funk.1
        spot     TV/Sea                       city.beach
        spot     TV/Hill                      city.hill
        spot     TV/Wind                      city.water.above
        spot     TV/Works                     city.industry
        spot     TV/Deep                      city.water.below
        spot     TV/Night                     city.centre
        spot     TV/Street                    city.traffic
        spot     TV/Hall                      city.casino

        sign     UI/ButtonClick               ui.choose
        sign     UI/MenuTabSelect             ui.move
        sign     UI/Back                      ui.back
        sign     UI/Purchase                  ui.buy
        sign     UI/Refusal                   ui.error
        sign     UI/MapOpens                  ui.map.open
        sign     UI/MapCloses                 ui.map.close
        sign     News/Level                   ui.levelup
        sign     News/Reward                  ui.reward
        sign     News/Wanted                  ui.wanted
        sign     News/Errand                  ui.objective
        sign     News/Quest                   phone.message
        sign     Radio/Tune                   radio.tune
        sign     Pickup/Ammo                  gun.round.in
        sign     Pickup/Money                 ui.pickup
        sign     Pickup/Collectible           ui.star
        sign     Pickup/Quest                 ui.objective
        sign     Quest/Phone                  phone.ring
        sign     Hit/HitMark                  ui.hit
        sign     Hit/CriticalHitMark          ui.hit.critical

        bed      Ambient/City                 city.centre
        bed      Ambient/CityStreet           city.traffic
        bed      Ambient/FarCity              city.suburb
        bed      Ambient/CityPark1            city.park
        bed      Ambient/CityPark2            city.hill
        bed      Ambient/OldTown              city.oldtown
        bed      Ambient/Industry             city.industry
        bed      Ambient/Beach                city.beach
        bed      Ambient/Ocean1               city.water.above
        bed      Ambient/Ocean2               city.harbour
        bed      Ambient/Lava                 city.industry
        bed      Ambient/Underwater           city.water.below
        bed      Ambient/Casino               city.casino

        shot     Attack/Pistol/Laser          gun.beam.shot
        shot     Attack/Pistol/Normal         gun.pistol.shot
        shot     Attack/Pistol/Silenced       gun.silenced.shot
        shot     Attack/Revolver/Normal       gun.revolver.shot
        shot     Attack/SMG/Normal            gun.smg.shot
        shot     Attack/Sniper/Normal         gun.sniper.shot
        shot     Attack/MachineGun/Normal     gun.machinegun.shot
        shot     Attack/Shotgun/Normal        gun.shotgun.shot
        shot     Attack/Launcher/Grenade      gun.launcher.shot
        shot     Attack/Launcher/Rocket       gun.launcher.shot
        shot     Attack/Rifle/Laser/Single    gun.beam.shot
        shot     Attack/Rifle/Normal/Single   gun.rifle.shot
        thing    Attack/Rifle/Laser/Automatic gun.beam.fire
        shot     Attack/Helicopter/MachineGun gun.rotary.shot
        shot     Attack/Helicopter/Launcher   gun.launcher.shot
        blast    Attack/Tank/Gun              tank.shot
        thing    Attack/Thrower/Flame         gun.flame.fire
        thing    Attack/Thrower/Freeze        gun.frost.fire
        thing    Attack/Thrower/Dance         gun.dance.fire
        thing    Attack/Gravigun/Hold         gun.glove.idle
        shot     Attack/Gravigun/Shoot        gun.glove.hit
        hit      Attack/FailedAttack/Gun      gun.dry
        hit      Attack/Melee                 hit.swing
        hit      Attack/Aerostat/ShootRope    cloth.fast
        hit      Attack/Molotov/Throw         hit.swing
        blast    Attack/Molotov/Explosion     explosion.small
        hit      Attack/Molotov/Burning       fire.patch
        blast    Attack/Explosion/Fire        explosion.near
        blast    Attack/Explosion/FireSmall   explosion.small
        hit      Weapon/ChooseGun             gun.draw
        hit      Weapon/Reload                gun.reload
        hit      Weapon/Reload/Long           gun.reload.long
        hit      Weapon/Reload/Shells         gun.reload.shells
        hit      Weapon/Reload/Revolver       gun.reload.revolver

        crash    Hit/Car/Hard                 crash.hard
        crash    Hit/Car/Light                crash.light
        hit      Hit/Bullet/Body              impact.flesh
        hit      Hit/Melee/Body               hit.punch hit.kick
        hit      Hit/Laser/Body               impact.flesh
        hit      Hit/Shotgun/Body             impact.flesh
        body     Hit/BodyToBody               fall.body
        hit      Hit/MetalBarrel              impact.metal

        step     Move/Human                   step.sole
        hit      Move/Mech                    mech.step
        voice    NPC/Vocalize/FromCar/Man     voice.low.effort voice.mid.effort
        voice    NPC/Vocalize/Agressive/Man   voice.low.effort voice.mid.effort
        voice    NPC/Vocalize/Agressive/Woman voice.high.effort
        voice    NPC/Vocalize/Coward/Man      voice.low.pain voice.mid.pain
        voice    NPC/Vocalize/Coward/Woman    voice.high.pain voice.high.fall
        voice    NPC/Vocalize/Zombie          voice.low.fall
        voice    NPC/Vocalize/Hit/Man         voice.low.pain voice.mid.pain
        voice    NPC/Vocalize/Hit/Woman       voice.high.pain
        voice    NPC/Vocalize/Cop             voice.mid.effort
        voice    NPC/Vocalize/CopWoman        voice.high.effort
        sign     Player/Death                 voice.mid.fall
        wind     Player/HealthLow             body.heart
        self     Player/StaminaLow            breath.out breath.in
        self     Player/Healthpack            ui.reward
        self     Player/Swim                  water.stroke
        wind     Parachute/AmbientWind        wind.drive
        self     Parachute/Open               parachute.open
        wind     Glider/Engine/Default        plane.propeller
        self     Glider/Open                  parachute.open
        wind     Jetpack/Engine               jetpack.burn
        self     Jetpack/Ignition             jetpack.start
        self     Jetpack/CutOff               jetpack.stop
        hit      Rope/Shot                    rope.shot
        hit      Rope/Pull                    rope.pull
        wind     SkateBoard/Roll              board.roll
        self     SkateBoard/Push              board.push
        self     SkateBoard/Land              board.land
        sign     Selfie/Shutter               camera.shutter

        hit      Environment/WaterStream      water.jet
        hit      Environment/ElectricSpark    spark
        hit      Environment/PlasticHit       impact.wood
        hit      Environment/MetalHit         impact.metal
        hit      Environment/GlassHit         impact.glass
        thing    Environment/Fire             fire.burn
        thing    Environment/LootableCrate    chest.glow
        hit      Environment/Jumper           jump.pad
        hit      Environment/LootableDrop     ui.pickup

        hit      Casino/SlotMachine/Bet       casino.chip
        hit      Casino/SlotMachine/Spin      casino.lever
        spot     Casino/SlotMachine/Roll      casino.reels
        hit      Casino/SlotMachine/StopRoll  casino.reel.stop
        hit      Casino/SlotMachine/Wrong     casino.lose
        hit      Casino/CoinWin               casino.win
        hit      Casino/Card/Bet              casino.chips
        hit      Casino/Card/CardTouch        casino.card

        thing    Car/Brake                    tyre.squeal
        hit      Car/Enter                    door.open
        siren    Car/CopSiren                 siren.wail siren.wail siren.yelp
        horn     Car/Horn/Small               horn.small horn.scooter
        horn     Car/Horn/Car                 horn.car
        horn     Car/Horn/Big                 horn.big horn.truck
        machine  Helicopter/Blades            heli.rotor
        machine  Boat/Engine/Variant1         boat.motor
        hit      Boat/Engine/Variant1/Stop    boat.stop
        machine  Plane/Engine                 plane.propeller
        hit      Plane/Engine/Stop            plane.stop
        engine   Mech/Engine/STD              engine.electric
        thing    Bicycle/Chain                bicycle.chain
        thing    Bicycle/Ride                 tyre.road
        """;

    /// <summary>
    /// The first name goes into the keys and the second into the clip names, so ("i4_German",
    /// "small") links Car/Engine/i4_German/Idle to engine.small.1.off. Renaming the first breaks
    /// whoever asks for the key, renaming the second breaks the lookup of the clip. This array must
    /// stay above All, whose initialiser reads it; static initialisers run from top to bottom, and
    /// below All it would still be null there.
    /// </summary>
    private static readonly (string Family, string Engine)[] engines =
    [
        ("i4_German", "small"), ("i6_German", "six"), ("i6_German_Free", "rasp"), ("v8_Classic", "muscle"), ("v8_Italian", "sport"),
        ("v8_Italian_q614", "scream"),
    ];

    /// <summary>
    /// Joins the records of the table, eight for each engine in the array, and those of the two
    /// engines with gears: three general ones plus one per gear, so ten for Variant1 and eight for
    /// Variant2. Nothing checks that keys are unique; if one occurs twice, both records stay in the
    /// list and ClipOf takes the earlier, so the table wins over composed keys.
    /// </summary>
    public static SoundDatabase All { get; } = new()
    {
        entities = [.. Read(), .. engines.SelectMany(OfEngine), .. OfGears("Variant1", "bike", 7), .. OfGears("Variant2", "diesel", 5)],
    };

    /// <summary>Sounds that must be heard at once when the player does something, the most frequent first.</summary>
    public static IEnumerable<SoundClip> Short { get; } =
    [
        .. new[] { "sign", "step", "self", "hit", "shot" }
            .SelectMany(kind => All.entities.Where(info => info.source == SoundSources.Find(kind)))
            .SelectMany(info => info.clips).Distinct(),
    ];

    /// <summary>The first sound behind a key.</summary>
    public static SoundClip ClipOf(string key) => All.entities.First(info => info.soundType == key).clips[0];

    /// <summary>
    /// Yields one record for each line with at least two words, in the order of the table. A line
    /// with a kind and a key but no sounds also matches and gives a record without clips, for which
    /// ClipOf would have nothing to return, so each key needs at least one sound.
    /// </summary>
    private static IEnumerable<SoundInfo> Read()
    {
        // Dropping empty entries lets the columns be padded with any number of spaces: "theme
        // Music/Shop    music:shop" becomes exactly three words. An empty line becomes no words at
        // all, does not fit the pattern and is skipped.
        foreach (var line in Sheet.Split('\n'))
            if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var source, var key, .. var sounds]) yield return Record(source, key, sounds);
    }

    /// <summary>
    /// For engines whose keys name ranges of speed instead of gears. Idle, Low, Med and High climb
    /// through recordings 1 to 4, but not all in the same variant: Idle takes "off", the other
    /// three "on". MaxRpm goes back to recording 3 in its "off" variant, so it is not a further
    /// step above High. The clip names are fixed here and do not follow VehicleSounds.Engine.Speeds
    /// as those in OfGears do.
    /// </summary>
    private static IEnumerable<SoundInfo> OfEngine((string Family, string Engine) car) =>
    [
        .. OfEveryEngine(car.Family, car.Engine),
        Record("engine", $"Car/Engine/{car.Family}/Idle", $"engine.{car.Engine}.1.off"),
        Record("engine", $"Car/Engine/{car.Family}/Low", $"engine.{car.Engine}.2.on"),
        Record("engine", $"Car/Engine/{car.Family}/Med", $"engine.{car.Engine}.3.on"),
        Record("engine", $"Car/Engine/{car.Family}/High", $"engine.{car.Engine}.4.on"),
        Record("engine", $"Car/Engine/{car.Family}/MaxRpm", $"engine.{car.Engine}.3.off"),
    ];

    /// <summary>
    /// Spreads the gears evenly over the recordings, from the first for the lowest gear to the last
    /// for the highest. RecordingOf counts from 0 and clip names from 1, hence the two shifts by
    /// one. If Engine.Speeds is 4, seven gears get the recordings 1, 1, 2, 3, 3, 3, 4, because
    /// MathF.Round takes halves to the even number, and five gears get 1, 2, 3, 3, 4. There must be
    /// at least two gears, since RecordingOf divides by their number less one.
    /// </summary>
    private static IEnumerable<SoundInfo> OfGears(string family, string engine, int gears) =>
    [
        .. OfEveryEngine(family, engine),
        .. Enumerable.Range(1, gears)
            .Select(gear => Record("engine", $"Car/Engine/{family}/G{gear}", $"engine.{engine}.{1 + RecordingOf(gear - 1, gears)}.on")),
    ];

    /// <summary>
    /// The three records that every engine has, whether its other keys name gears or ranges of
    /// speed. Only Traffic is of the kind "engine", which loops and begins anywhere in the clip.
    /// Startup and Stop are of the kind "hit", because they must be heard once and from their
    /// beginning; as engines they would repeat.
    /// </summary>
    private static SoundInfo[] OfEveryEngine(string family, string engine) =>
    [
        Record("engine", $"Car/Engine/{family}/Traffic", $"engine.{engine}.street"),
        Record("hit", $"Car/Engine/{family}/Startup", $"engine.{engine}.start"),
        Record("hit", $"Car/Engine/{family}/Stop", $"engine.{engine}.stop"),
    ];

    /// <summary>The index of the engine's recording for one of several steps of speed. Both begin with 0.</summary>
    public static int RecordingOf(int step, int steps) => (int)MathF.Round((VehicleSounds.Engine.Speeds - 1f) * step / (steps - 1));

    /// <summary>
    /// Puts the takes of all the sounds into one flat list, so Hit/Melee/Body holds those of
    /// hit.punch followed by those of hit.kick. A sound with more takes therefore has more entries,
    /// and a repeated name keeps its repeats. The kind is used twice: to find the source, where an
    /// unknown word throws, and in ClipsOf to decide how the clips are fetched.
    /// </summary>
    private static SoundInfo Record(string source, string key, params string[] sounds) => new()
    {
        soundType = key,
        source = SoundSources.Find(source),
        clips = [.. sounds.SelectMany(sound => ClipsOf(source, sound))],
    };

    /// <summary>
    /// The kind is tested before the name, so the same name can be fetched in two ways: city.beach
    /// goes through Audio.Effects.Bed for Ambient/Beach, but through Audio.Takes for TV/Sea. For
    /// the same reason a bed cannot use the "music:" prefix, which would be passed on as part of
    /// its name. Elsewhere the prefix is cut off, so "music:radio.lofi.1" asks for the piece
    /// radio.lofi.1. Beds and music give exactly one clip.
    /// </summary>
    private static IEnumerable<SoundClip> ClipsOf(string source, string sound) =>
        source == "bed" ? [Audio.Effects.Bed(sound)]
        : sound.StartsWith("music:") ? [Audio.Music(sound["music:".Length..])]
        : Audio.Takes(sound);
}
