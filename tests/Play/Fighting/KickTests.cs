/*
 * Uses the kick, telekinesis, eye laser, drone and jetpack on people and cars and measures where
 * everybody ends up. PowerPlay supplies the running game and the helpers: Equip puts a power into
 * a slot, Person and Car set up a target and return its id, and PlaceOf finds that id again later.
 * A test equips first, sets up targets, gives input and lets time run before it measures, since
 * effects need simulated time to show.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Powers that throw things and people, each with its key.</summary>
public sealed class KickTests : PowerPlay
{
    [Fact]
    public void A_kick_a_lift_and_a_look_do_to_people_what_one_expects()
    {
        // Slots count from 0, so slot 0 answers to Ability1, slot 1 to Ability2 and slot 2 to
        // Ability3.
        Equip("Kick", 0);
        Equip("Telekinesis", 1);
        Equip("EyeLaser", 2);
        Equip("Drone", 3);
        var kicked = Person(0, 1.6f);
        game.Run(2);
        Show("ready");
        Tap(InputType.Ability1);
        game.Run(0.3f);
        Show("kick");
        game.Run(3);
        Assert.True(Vector3.Distance(PlaceOf(kicked), At) > 10, $"He lies at {PlaceOf(kicked) - At}");

        var lifted = Person(2, 6);
        game.Run(0.3f);
        Aim(PlaceOf(lifted));
        game.Run(0.1f);
        Tap(InputType.Ability2);
        game.Run(0.5f);
        // Whoever is lifted follows the view, so a slight push on the vertical axis raises him.
        // The axis keeps its value until it is set to 0.
        Press(InputType.Vertical, -0.004f);
        game.Run(0.5f);
        Press(InputType.Vertical, 0);
        game.Run(0.7f);
        Show("lift");
        Assert.True(PlaceOf(lifted).Y > 1.5f, $"He hangs at {PlaceOf(lifted) - At}");
        // The same key again lets go of him, and he has to be back near the ground 2 later.
        Tap(InputType.Ability2);
        game.Run(2);
        Assert.True(PlaceOf(lifted).Y < 1, "He hangs on.");

        var looked = Person(-2, 9);
        game.Run(0.3f);
        // The place is passed as a function, so it can be read again if he moves during the
        // aiming.
        AimAt(looked, () => PlaceOf(looked));
        var stamina = player.GetPlayerStamina();
        Press(InputType.Ability3);
        game.Run(0.5f);
        Show("laser");
        game.Until(() => !people.IsNPCAlive(looked), within: 4, "Melting him");
        Press(InputType.Ability3, 0);
        Assert.True(player.GetPlayerStamina() < stamina);
        Assert.Empty(game.Problems);
    }

    /// <summary>A turn of the view does not turn his body, and whoever runs aside or back points elsewhere too. People stand all round him.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_kick_goes_where_he_looks(bool isHero)
    {
        Equip("Kick", 2);
        game.Ask<IStorageManager>().SetItemCount("Archetype/Superhero", 1, false);
        if (isHero) game.Ask<ISlotsManager>().EquipItem("Archetype/Superhero");
        // Collected instead of asserted at once, so one run reports on all nine cases.
        List<string> faults = [];
        // Each case gives the turn of the view in degrees, the key he runs with or default for
        // none, the distance of the target ahead, and whether he is punched meanwhile. At 5 metres
        // the target is out of reach, and nobody may be moved.
        foreach (var (turn, runs, away, punched) in ((float, Keys, float, bool)[])
        [
            (0, default, 1.3f, false), (60, default, 1.3f, false), (120, default, 2, false), (180, default, 1.3f, false), (90, default, 5, false),
            (0, Keys.W, 2, false), (0, Keys.D, 1.3f, false), (0, Keys.S, 2, false), (60, default, 1.3f, true),
        ])
        {
            player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            game.Run(1);
            Face(At + Vector3.Transform(Vector3.UnitZ * 50, Maths.Euler(0, turn, 0)));
            if (runs != default) game.Hold(runs);
            game.Run(runs == default ? 0.1f : 0.7f);
            // Taken after the run, so the ring forms around where he is by then. Car and Person
            // expect offsets from Field, hence the subtraction.
            var (here, look) = (At - Field, Maths.Normalise(camera.GetGameCameraForward() with { Y = 0 }));
            // Two metres away stands a car.
            int[] crowd = [.. ((float[])[0, 90, 180, 270])
                .Select(angle => here + Vector3.Transform(look, Maths.Euler(0, angle, 0)) * (angle == 0 ? away : 1.3f))
                .Select((place, number) => number == 0 && away == 2 ? Car(place.X, place.Z) : Person(place.X, place.Z))];
            var places = Array.ConvertAll(crowd, PlaceOf);
            // Sets the body against the view just before the kick, which must still go where he
            // looks.
            if (turn == 180) player.GetPlayerTransform().Forward = -look;
            game.Hold(Keys.Digit3);
            var upright = 1f;
            for (var i = 0; i < 45; i++)
            {
                // Blows fall at frames 0, 12, 24 and 36, dealt by the person behind him.
                if (punched && i % 12 == 0)
                    player.HitMelee(new() { OwnerId = player.GetPlayerID(), OtherId = crowd[2], Damage = 1, DamageType = DamageType.Blunt, HitPos = At });
                game.Frame();
                // Keeps the lowest value seen: 1 is upright, and the limit of 0.9 below is a lean
                // of about 26 degrees.
                upright = MathF.Min(upright, player.GetPlayerTransform().Up.Y);
            }
            game.LetGo(Keys.Digit3);
            if (runs != default) game.LetGo(runs);
            var hit = crowd.Zip(places, (id, place) => Vector3.Distance(PlaceOf(id), place) > 3);
            // Only the first, who stands ahead, may have moved more than 3 metres, and only if he
            // stood within reach.
            if (!hit.SequenceEqual([away < 3, false, false, false]))
                faults.Add($"turned by {turn}, runs {runs}, {away} m away, punched {punched}: {string.Join(' ', hit)}");
            if (upright < 0.9f) faults.Add($"turned by {turn}, runs {runs}: he turns head over heels ({upright:0.0})");
            // The crowd mixes people and a car, so both managers are asked to remove each id. The
            // field must be empty for the next case.
            foreach (var one in crowd) foreach (var owner in (IForcedRemove[])[people, game.Ask<ISmartCarManager>()]) owner.ForcedRemoveObjectByID(one);
            game.Run(1);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>He does not kick before he is down again.</summary>
    [Fact]
    public void Whoever_jumps_instead_of_kicking_faces_the_way_he_flies()
    {
        Equip("Kick", 2);
        game.Run(1);
        Face(At + new Vector3(0, 1, 30));
        game.Hold(Keys.Digit3);
        game.Run(0.04f);
        game.Tap(Keys.Space);
        game.LetGo(Keys.Digit3);
        // He now flies sideways while the view still points ahead, so body and view have to part.
        game.Hold(Keys.D);
        game.Run(0.6f);
        Assert.False(actors.GetCurrentActor()!.IsOnGround());
        Assert.InRange(Maths.Angle(player.GetPlayerTransform().Forward, player.GetPlayerVelocity() with { Y = 0 }), 0, 20);
    }

    [Fact]
    public void A_drone_is_nowhere_before_it_comes()
    {
        var scene = game.World.Scenes.Find(SceneNames.Mission)!;
        // The farthest drone, or null if there is none: Max over nullable values returns null for
        // an empty sequence, where plain floats would throw.
        float? Away() => scene.FindAll<DronePresenter>().Select(drone => (float?)Vector3.Distance(drone.animator.Transform.Position, At)).Max();
        Equip("Drone", 3);
        game.Run(0.4f);
        Assert.Null(Away());
        game.Run(2);
        Assert.InRange(Away()!.Value, 0, 5);
        // A player who falls loses his jetpack, and it must not come back where he fell.
        player.TeleportPlayer(Field + new Vector3(0, 30, 0), Quaternion.Identity, true);
        game.Run(0.2f);
        // Knocks him off his feet in the air, after which no drone may be left in the scene.
        actors.GetCurrentActor()!.PlayerExplode(Vector3.UnitY, DamageType.Simple, 1, ForceMode.VelocityChange);
        game.Run(0.5f);
        Assert.Null(Away());
        Assert.Empty(game.Problems);
    }

    /// <summary>He can use his other powers at once, without a step or a jump first.</summary>
    [Fact]
    public void Whoever_loses_his_jetpack_in_the_air_can_kick()
    {
        const string Jetpack = "Item/Parachute/Jetpack";
        game.Ask<IStorageManager>().ChangeItemCount(Jetpack, 1, false);
        var slots = game.Ask<ISlotsManager>();
        slots.EquipItem(Jetpack);
        Equip("Jetpack", 0);
        Equip("Kick", 1);
        game.Run(1);
        Tap(InputType.Ability1);
        game.Run(0.5f);
        Assert.IsAssignableFrom<IFlyPlayerActor>(actors.GetCurrentActor());
        // Taken away in mid-air, so he falls; the wait below lets him become the ordinary actor
        // again before he kicks.
        slots.UnequipItem(Jetpack);
        var kicked = Person(0, 1.6f);
        game.Run(1.7f);
        Assert.IsAssignableFrom<IDefaultPlayerActor>(actors.GetCurrentActor());
        Tap(InputType.Ability2);
        game.Run(3);
        Assert.True(Vector3.Distance(PlaceOf(kicked), At) > 10, $"He lies at {PlaceOf(kicked) - At}");
    }
}
