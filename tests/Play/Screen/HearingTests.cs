/*
 * Records what the game would play and judges it by loudness, by samples that are cut off and by
 * the names of the sounds that are playing. Each test gets a new city from the constructor. Go
 * moves the player and throws away what was recorded on the way; Listen then runs the game, takes
 * the recording and returns its loudness in decibels. A recording covers everything since it was
 * last taken, so a test that runs the game between two passages empties it first.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The real city, heard and measured. Set ZELKOR_SOUNDS to a folder to get every passage as a file there.</summary>
public sealed class HearingTests : IDisposable
{
    /// <summary>
    /// Null when the variable is not set; Listen then writes no files.
    /// </summary>
    private static readonly string? files = Environment.GetEnvironmentVariable("ZELKOR_SOUNDS");

    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly Sounds sounds = new(SoundOutput.Recording);
    private readonly Game game;
    private readonly IPlayerManager player;

    public HearingTests()
    {
        game = new Game(data, SceneNames.Mission, sounds);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(4);
        player = game.Ask<IPlayerManager>();
        // Drops the sounds of loading, so that the first passage begins in the finished city.
        sounds.TakeRecording();
    }

    public void Dispose()
    {
        // The game goes first, so that it no longer works in the folder when that is deleted.
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void The_city_lives_and_what_is_loud_stands_out_without_being_cut_off()
    {
        Listen("home", 15);
        Go(-1010, -200);
        var surf = Listen("beach", 20);
        game.Hold(Keys.W);
        Listen("walking on sand", 6);
        game.LetGo(Keys.W);

        Go(-230, 150);
        var street = Listen("centre", 30);
        game.Hold(Keys.W);
        // His steps are the measure for the guns further down, so he runs in the same place where
        // they are fired later.
        var steps = Listen("running", 5);
        game.LetGo(Keys.W);

        Go(-250, -400);
        var park = Listen("park", 30);
        Assert.True(park < street, $"The park has {park:0} dB, the centre {street:0}.");

        Go(-230, 150);
        var inventory = game.Ask<IInventoryManager>();
        foreach (var gun in new[] { "Weapon/Pistol/P20", "Weapon/Shotgun/T4", "Weapon/Rifle/AssaultGun", "Weapon/Heavy/MachineGun" })
        {
            inventory.EquipQuestWeapon(gun);
            // Drawing has a passage of its own, which keeps its sound out of the shots. The second
            // after the shots does the same for the next gun.
            Listen("drawing", 1.5f);
            game.Hold(Keys.MouseLeft);
            var shots = Listen(gun.Split('/')[^1], 2);
            game.LetGo(Keys.MouseLeft);
            Listen("after", 1);
            // Three decibels are about twice the power.
            Assert.True(shots > steps + 3, $"{gun} has {shots:0} dB beside steps of {steps:0}.");
        }
        inventory.UnequipQuestWeapon();
        // First far, then near. Nothing is compared here; Listen itself fails if the blast is cut
        // off.
        foreach (var away in (float[])[60, 12])
        {
            game.Ask<IExplosionManager>().InitExplosion(-1, ExplosionType.Grenade, player.GetPlayerPosition() + new Vector3(away, 1, 0));
            Listen($"blast at {away} m", 4);
        }

        // A range instead of a comparison: the surf must be audible, but not as loud as an event.
        Assert.InRange(surf, -45, -20);
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    [Fact]
    public void Rush_hour_in_the_busiest_street_leaves_room_for_what_matters()
    {
        game.World.Scenes.Find<SkyView>()!.Hour = 17.5f;
        // The shots below bring the hunt upon him, and he has to live through the passage that
        // measures it.
        player.FreezeHp(true);
        Go(-230, 175);
        game.Run(20);
        // The 20 seconds in which the street fills up are still in the recording and would count
        // as rush hour.
        sounds.TakeRecording();
        var street = Listen("rush hour", 20);
        // At least nine engines must be heard, or the street would not be busy enough for the
        // comparison to mean anything.
        Assert.True(game.World.Part<Sounds>().Playing.Count(static name => name.StartsWith("engine")) > 8);
        game.Ask<IInventoryManager>().EquipQuestWeapon("Weapon/Pistol/P20");
        Listen("drawing", 1.5f);
        game.Hold(Keys.MouseLeft);
        var shots = Listen("pistol at rush hour", 2);
        game.LetGo(Keys.MouseLeft);
        var hunted = Listen("hunted at rush hour", 6);
        // With a street at -30 dB, the pistol would have to be above -21, and also more than 2
        // above the hunt.
        Assert.True(shots > street + 9 && shots > hunted + 2, $"The street has {street:0} dB, a pistol {shots:0}, the hunt {hunted:0}.");
    }

    [Fact]
    public void Music_comes_with_the_hunt_grows_with_it_and_goes_with_it()
    {
        Go(-250, -400);
        player.FreezeHp(true);
        var police = game.Ask<IPoliceManager>();
        // Measured before the crime, as the level to which both later passages are compared.
        var calm = Listen("calm", 4);
        police.PlayerCreateCriminal(Criminal.RangeHitCar, -1, player.GetPlayerPosition());
        police.ChangeCriminalPoints(200);
        // Makes sure that he is hunted at all, before the music is judged.
        Assert.True(police.CurrentCriminalStars() > 0);
        // The change from calm to hunt is played and dropped, so the next passage holds the hunt
        // alone. The same happens below with 8 seconds for its end.
        game.Run(2);
        sounds.TakeRecording();
        var hunted = Listen("hunted", 4);
        police.ResetCriminalPoints(true);
        game.Run(8);
        sounds.TakeRecording();
        var after = Listen("forgotten", 4);
        // With -40 dB in the park, the hunt must be above -37 and the end again more than 3 below
        // the hunt.
        Assert.True(hunted > calm + 3 && after < hunted - 3, $"{calm:0} dB in the park, {hunted:0} while hunted, {after:0} afterwards.");
    }

    [Fact]
    public void The_street_steps_back_while_the_sounds_are_paused_and_comes_back_afterwards()
    {
        Go(-230, 150);
        var (all, changer) = (GlobalContext.Instance.GetBean<ISoundManager>(), (ISoundPauseChanger)player);
        all.SetPause(changer, true);
        // The street has this long to fade; what is heard meanwhile is thrown away.
        game.Run(1.5f);
        sounds.TakeRecording();
        game.Run(1);
        // Looks at the highest sample directly, because Listen would fail on the silence that is
        // wanted here. At a full level of 1, the limit of 0.02 is about -34 dB.
        Assert.InRange(sounds.TakeRecording().Max(), 0, 0.02f);
        all.SetPause(changer, false);
        game.Run(1.5f);
        // The check is in Listen, which fails if the street stays silent.
        Listen("back in the street", 2);
    }

    [Fact]
    public void The_shop_begins_with_its_own_piece()
    {
        game.Run(2); // the theme that played while the city was built has faded
        game.Hold(Keys.I);
        game.Until(() => sounds.Playing.Contains("Window Light"), within: 1, "The shop's music");
        // The two pieces must not play on top of each other.
        Assert.DoesNotContain("The City Wakes", sounds.Playing);
        game.LetGo(Keys.I);
    }

    [Fact]
    public void A_driver_hears_the_search_for_a_station_and_his_engine_as_it_stops()
    {
        Go(-525, -1222);
        // Puts the car right beside him, so that the key below reaches its door.
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Brisko", [], player.GetPlayerPosition() + new Vector3(1.9f, 0.1f, 0), Quaternion.Identity, -1);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 8, "The driver's seat");
        game.Run(2);
        game.Tap(Keys.Q);
        // Asked straight after the key, while the search for a station can still be heard.
        Assert.Contains("radio.tune", sounds.Playing);
        game.Tap(Keys.F);
        // Found by the end of its name, so the test does not depend on which engine the car has.
        game.Until(() => sounds.Playing.Any(static name => name.EndsWith(".stop")), within: 5, "The end of the engine");
    }

    /// <summary>Such as the signal that starts a race.</summary>
    [Fact]
    public void A_signal_without_a_place_is_heard_everywhere()
    {
        Go(-525, -1222);
        // The same place a moment earlier is the measure, so the signal has to stand out by
        // itself.
        var before = Listen("before the signal", 1);
        GlobalContext.Instance.GetBean<ISoundManager>().Play(SoundType.Jumper, 0);
        var signal = Listen("signal", 1);
        // Six decibels are about twice the amplitude.
        Assert.True(signal > before + 6, $"The signal has {signal:0} dB beside {before:0}.");
    }

    [Fact]
    public void A_bicycle_at_full_speed_has_no_exhaust()
    {
        game.Desert();
        Go(-525, -1222);
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Moto/Bicycle", [], player.GetPlayerPosition() + new Vector3(0, 0.1f, 1.2f), Maths.Euler(0, 90, 0), -1);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 8, "The saddle");
        game.Hold(Keys.W);
        // Eight seconds of riding, looked at every tenth, because a pop is short and a single look
        // at the end could miss it.
        for (var i = 0; i < 80; i++)
        {
            game.Run(0.1f);
            Assert.DoesNotContain("exhaust.pop", sounds.Playing);
        }
        // A bicycle that hardly moved would keep the loop above quiet without proving anything.
        Assert.True(player.GetPlayerVelocity().Length() > 7, "He is too slow.");
    }

    [Fact]
    public void In_water_the_radio_switches_itself_off()
    {
        game.Desert();
        Go(-525, -1222);
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Brisko", [], player.GetPlayerPosition() + new Vector3(1.9f, 0.1f, 0), Quaternion.Identity, -1);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 8, "The driver's seat");
        game.Run(3);
        var panel = game.World.Scenes.Find<CarView>()!;
        var before = Listen("radio on land", 2);
        // The radio has to be on before the water can switch it off.
        Assert.NotEqual("", panel.radioName.Value);

        // He is moved while he sits in the car.
        player.TeleportPlayer(new(290, -4, 1000), Quaternion.Identity, isForceTeleport: true);
        game.Run(0.4f);
        Assert.Equal("", panel.radioName.Value);
        var wet = Listen("radio in water", 1);
        // The name on the panel could vanish while the music plays on, so the loudness has to fall
        // as well.
        Assert.True(wet < before - 6, $"{before:0} dB before, {wet:0} in the water.");
    }

    /// <summary>
    /// The boat is placed in the sea and the plane on land; the numbers are the place of the
    /// vehicle, from which the player's own is worked out.
    /// </summary>
    [Theory]
    [InlineData(typeof(ShipInfo), 290, -2, 1000)]
    [InlineData(typeof(AircraftInfo), -560, 0.2f, -1214)]
    public void The_engine_of_a_boat_and_of_a_plane_runs_down(Type kind, float x, float y, float z)
    {
        game.Desert();
        // Takes the first vehicle of the wanted kind from the database, so no name has to be kept
        // up to date here.
        var info = game.Ask<IDatabaseManager>().GetAllInfoByType<VehicleInfo>().First(kind.IsInstanceOfType);
        var place = new Vector3(x, y, z);
        // Stands him beside the hull, whatever its width: for a width of 4 he is 2 + 1.1 = 3.1
        // from the middle.
        player.TeleportPlayer(place + new Vector3(-info.VehicleDimensions.X / 2 - 1.1f, 1, 0.4f), Maths.Euler(0, 90, 0), isForceTeleport: true);
        game.Ask<ISectorManager>().UpdateActiveSectorsNow();
        game.Run(1.5f);
        var number = game.Ask<IRuntimeGeneratorID>().GetUniqueID();
        game.Ask<ISpecialVehicleManager>().AddVehicleControl(VehicleStatus.Create(info, number, place, Quaternion.Identity, default));
        game.Run(0.8f);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 8, "The seat");
        var idle = Listen($"{info.GetName().Split('/')[^1]} idle", 2);
        game.Tap(Keys.F);
        game.Until(() => !player.IsPlayerCarDrive(), within: 5, "The way out");
        Assert.Contains(sounds.Playing, static name => name.EndsWith(".stop"));
        // Without this the way out of the seat would be part of the passage and could hide an
        // engine that breaks off.
        sounds.TakeRecording();
        var end = Listen($"{kind.Name} end", 0.6f);
        // The engine may be up to 12 dB quieter than when idle, but an abrupt end would fall
        // further.
        Assert.True(end > idle - 12, $"{idle:0} dB idle, {end:0} as he gets out.");
    }

    private void Go(float x, float z)
    {
        // Looks for free ground near the point, so he does not end up inside something. Where none
        // is found, the test stops with an exception.
        var place = TownGrowth.Ground.FreeNear(x, z, 1)!.Value;
        player.TeleportPlayer(place + Vector3.UnitY * 0.1f, Quaternion.Identity, isForceTeleport: true);
        game.Run(7); // the sound of the new place fades in
        sounds.TakeRecording();
    }

    /// <summary>The loudness of the next seconds, in decibels. None of them is silent or cut off.</summary>
    private double Listen(string passage, float seconds)
    {
        game.Run(seconds);
        // Holds everything since the recording was last taken, not just these seconds.
        var heard = sounds.TakeRecording();
        if (files is not null) WaveFile.Save(Path.Combine(Directory.CreateDirectory(files).FullName, passage + ".wav"), heard);
        // Both channels lie in one array by turns: samples 0 and 1 are the first of left and
        // right, 2 and 3 the second. Each channel therefore gets half the length.
        var (left, right) = (new Signal(new float[heard.Length / 2]), new Signal(new float[heard.Length / 2]));
        for (var i = 0; i < left.Length; i++) (left.Data[i], right.Data[i]) = (heard[2 * i], heard[2 * i + 1]);
        // Nobody hears it when a few samples are too loud.
        var cut = heard.Count(static value => MathF.Abs(value) > 1);
        // Samples of both channels count together, and 19 beyond the range of -1 to 1 are still
        // allowed.
        Assert.True(cut < 20, $"\"{passage}\" is cut off for {cut} samples.");
        // Every block but the last must be louder than -65 dB, so a gap in the middle is noticed
        // even when the whole passage is loud enough.
        Assert.True(Loudness.Blocks(0.5, 0.5, left, right).SkipLast(1).All(block => block > -65), $"\"{passage}\" falls silent.");
        return Loudness.Whole(left, right);
    }
}
