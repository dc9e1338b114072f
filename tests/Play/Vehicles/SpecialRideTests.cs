/*
 * Seats the player in a special vehicle, works it by held keys, and judges by position and speed
 * what came of it. The tests hand their driving to Ride as a callback. Ride finds the vehicle,
 * puts him beside it, gets him in, runs the callback once he has become the expected actor, gets
 * him out again and looks at what is left behind. So a callback can take for granted that he is
 * inside, and it must leave him in a state from which one tap of F lets him out. Hold and Fires
 * are the building blocks for the callbacks.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The player takes what waits for him, goes for a turn, and leaves it standing.</summary>
public sealed class SpecialRideTests : CityPlay
{
    [Fact]
    public void Flies_a_helicopter() => Ride<IHelicopterPlayerActor>("HelicopterShark", () =>
    {
        Hold(4.5f, Keys.Space);
        game.Show("Helicopter above its pad");
        // The height is absolute, not a climb measured from the pad.
        Assert.True(player.GetPlayerPosition().Y > 8, "It does not rise.");
        Hold(3, Keys.W);
        game.Show("Helicopter ahead");
        Hold(2, Keys.W, Keys.D);
        game.Show("Helicopter in a bend");
        // Hold has let go of the keys by now, so this is the speed the helicopter still carries
        // out of the bend.
        Assert.True(player.GetPlayerVelocity().Length() > 15, "It does not fly.");
    });

    [Fact]
    public void Takes_a_tank_for_a_turn() => Ride<ITankPlayerActor>("Tank", () =>
    {
        Hold(4, Keys.W);
        game.Show("Tank ahead");
        Hold(2, Keys.D);
        game.Show("Tank turns");
        Hold(2, Keys.W);
        game.Show("Tank away");
        Fires("Tank");
    });

    [Fact]
    public void Walks_in_the_mech() => Ride<IMechPlayerActor>("MechBD100", () =>
    {
        var place = player.GetPlayerPosition();
        Hold(3, Keys.W);
        game.Show("Mech ahead");
        Assert.True(Vector3.Distance(place, player.GetPlayerPosition()) > 5, "It does not walk.");
        Hold(2, Keys.W, Keys.D);
        game.Show("Mech in a bend");
        // To the side and back, as the camera sees it: wherever he pushes, there it goes. On the runway nothing is in its way.
        player.TeleportPlayer(new(-500, 0.5f, -1206), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        foreach (var key in (Keys[])[Keys.D, Keys.S, Keys.A])
        {
            // The first four seconds are not measured, so the mech has time to turn to the new
            // key. Only the two after them count: more than 3 m, or over 1.5 m a second.
            Hold(4, key);
            place = player.GetPlayerPosition();
            Hold(2, key);
            Assert.True(Vector3.Distance(place, player.GetPlayerPosition()) > 3, $"It does not follow {key}.");
        }
        Fires("Mech");
    });

    /// <summary>A lamp post, a hydrant with a kerb before and after it, and a house that it scrapes along.</summary>
    [Fact]
    public void Nothing_small_stops_the_mech()
    {
        game.Desert();
        Ride<IMechPlayerActor>("MechBD100", () =>
        {
            // Each start is a place and a turn about the upright axis. Only the third is turned,
            // so that the mech meets the wall at a slant.
            foreach (var (place, facing) in ((Vector3, float)[])[(new(-207, 0.4f, 478), 0), (new(395.1f, 0.4f, 181), 0), (new(-204.8f, 0.4f, 483.3f), 27)])
            {
                player.TeleportPlayer(place, Maths.Euler(0, facing, 0), isForceTeleport: true);
                game.Run(2);
                // Read after the two seconds of settling, so that sliding or dropping after the
                // teleport does not count as way made.
                var from = player.GetPlayerPosition();
                Hold(3.5f, Keys.W);
                game.Show($"Mech from {place.X:0}");
                Assert.True(Vector3.Distance(from, player.GetPlayerPosition()) > 9, $"From {from} it gets to {player.GetPlayerPosition()}.");
            }
        });
    }

    [Fact]
    public void A_mech_that_walks_off_a_roof_keeps_its_way() => Ride<IMechPlayerActor>("MechBD100", () =>
    {
        var roof = new Vector3(-500, 9, -1206);
        // The centre lies at half the height: 4.5 with a box 9 high, which therefore reaches from
        // 0 to 9. The edge is 7 m from the middle, where the mech starts.
        game.World.Scenes.Active.Add("Roof", o => o.At(roof with { Y = roof.Y / 2 }).Add(new BoxCollider { Size = new(14, roof.Y, 14) }));
        player.TeleportPlayer(roof + Vector3.UnitY * 0.3f, Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        // The height it really stands at, so the limits below hold wherever the mech's own origin
        // lies. With top at 9, the edge counts as passed below 8.5 and the ground as reached below
        // 0.5.
        var top = player.GetPlayerPosition().Y;
        game.Hold(Keys.W);
        game.Until(() => player.GetPlayerPosition().Y < top - 0.5f, within: 8, "The edge");
        // Let go as soon as it falls: whatever way it makes from here on is its own momentum.
        game.LetGo(Keys.W);
        var edge = player.GetPlayerPosition();
        game.Until(() => player.GetPlayerPosition().Y < top - roof.Y + 0.5f, within: 4, "The ground");
        // The fall itself is taken out by the zero Y. Under 2 m it would have dropped like a
        // stone, over 8 m it would have flown.
        Assert.InRange(((player.GetPlayerPosition() - edge) with { Y = 0 }).Length(), 2, 8);
        game.Until(() => player.GetPlayerVelocity().Length() < 0.5f, within: 3, "Standing");
    });

    /// <summary>
    /// What can fail here are the checks in Ride. How far the boat gets is measured in
    /// By_sea_by_land_and_by_air_in_one_go.
    /// </summary>
    [Fact]
    public void Steers_a_boat() => Ride<IShipPlayerActor>("LaunchShip", () =>
    {
        Hold(4, Keys.W);
        game.Show("Boat ahead");
        Hold(1.5f, Keys.W, Keys.D);
        game.Show("Boat in a bend");
    });

    [Fact]
    public void Takes_off_in_the_plane() => Ride<IAircraftPlayerActor>("Aircraft", () =>
    {
        // Asked before any key is pressed. Hints returns an array, so a whole text must match, not
        // a part of one.
        Assert.Contains("Take off", Hints());
        Hold(5, Keys.Space);
        game.Show("Plane on the runway");
        Hold(4, Keys.Space, Keys.S);
        game.Show("Plane in the air");
        Assert.True(player.GetPlayerPosition().Y > 12, "It does not fly.");
        Assert.DoesNotContain("Take off", Hints());
        Assert.Contains("Steer", Hints());
        Hold(3, Keys.Space, Keys.D);
        game.Show("Plane in a bend");

        // Reads the texts anew at each call and leaves out those that are hidden, so a hint that
        // was switched off counts as gone.
        string[] Hints() =>
            [.. game.World.Scenes.Find<AircraftView>()!.Object.FindAll<Text>().Where(static text => text.Object.IsActiveInHierarchy).Select(static text => text.Value)];
    });

    /// <summary>Somebody's day out: everything that waits in the city, one after the other in one game.</summary>
    [Fact, Trait("Length", "Long")]
    public void By_sea_by_land_and_by_air_in_one_go()
    {
        // Taken before the first ride, as GoAshore brings him back here each time.
        var home = player.GetPlayerPosition();
        player.FreezeHp(true);
        // Given and equipped before the rides begin, so that Space can open it after he has left
        // the plane in the air.
        game.Ask<IStorageManager>().ChangeItemCount("Item/Parachute/Controllable", 1, false);
        game.Ask<ISlotsManager>().EquipItem("Item/Parachute/Controllable");
        Ride<IShipPlayerActor>("LaunchShip", () =>
        {
            var berth = player.GetPlayerPosition();
            Hold(9, Keys.W);
            game.Show("Day 1 across the harbour");
            Assert.True(Vector3.Distance(berth, player.GetPlayerPosition()) > 60, "The boat does not go.");
        });
        GoAshore();
        Ride<ITankPlayerActor>("Tank", () =>
        {
            var hall = player.GetPlayerPosition();
            Hold(7, Keys.W);
            game.Show("Day 2 out of the barracks");
            Assert.True(Vector3.Distance(hall, player.GetPlayerPosition()) > 20, "The tank does not go.");
        });
        Ride<IHelicopterPlayerActor>("HelicopterShark", () =>
        {
            Hold(7, Keys.Space);
            Hold(6, Keys.W);
            game.Show("Day 3 over the roofs");
            Assert.True(player.GetPlayerPosition().Y > 20, "The helicopter does not rise.");
        });
        GoAshore();
        Ride<IAircraftPlayerActor>("Aircraft", () =>
        {
            Hold(6, Keys.Space);
            Hold(9, Keys.Space, Keys.S);
            game.Show("Day 4 from the runway");
            Assert.True(player.GetPlayerPosition().Y > 40, "The plane does not climb.");
        });
        // Ride comes back some three seconds after he got out. Both actors are accepted here, but
        // two seconds after the tap only the parachute will do.
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IFreeFallPlayerActor or IDefaultPlayerActor, within: 6, "The jump");
        game.Tap(Keys.Space);
        game.Run(2);
        game.Show("Day 5 under the parachute");
        Assert.True(game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IParachutePlayerActor, "The parachute stays shut.");
        GoAshore();
        Ride<IMechPlayerActor>("MechBD100", () =>
        {
            Hold(5, Keys.W);
            game.Show("Day 6 on two legs");
        });

        // Dry feet on firm ground before the next one.
        void GoAshore()
        {
            player.TeleportPlayer(home, Quaternion.Identity, isForceTeleport: true);
            // He may still be swimming, falling or hanging on the parachute when he is moved, so
            // the wait is for the walking actor and not for a fixed time.
            game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 15, "Standing");
            game.Run(2);
        }
    }

    /// <summary>
    /// T is the actor he must become inside, and name is the end of the vehicle's name. An
    /// assertion that fails in turn ends the ride at once, without his getting out.
    /// </summary>
    private void Ride<T>(string name, Action turn) where T : IPlayerActor
    {
        var actors = game.Ask<ICurrentActorProcessor>();
        List<Vector3> places = [];
        // Also refills places, which the code below reads; that is why it is called once more
        // further down with its answer dropped.
        bool IsThere()
        {
            game.Ask<ISpecialVehicleManager>().GetVehiclesPositionByName($"Vehicle/Special/{name}", out places);
            return places.Count > 0;
        }
        if (!IsThere())
        {
            // Nothing is listed yet, so he goes to the spawn point, 9 m to its right, and waits
            // there for the vehicle to turn up.
            var point = game.World.Scenes.Find<SpecialVehicleManager>()!.spawnInfos.First(one => one.NameVehicle.EndsWith(name, StringComparison.Ordinal)).SpawnPoint!;
            player.TeleportPlayer(point.Position + point.Right * 9 + new Vector3(0, 1.5f, 0), Quaternion.Identity, isForceTeleport: true);
            game.Until(IsThere, within: 8, name);
        }
        // The manager gives positions without a rotation. The spawn point nearest to the vehicle
        // lends its axes instead.
        var berth = game.World.Scenes.Find<SpecialVehicleManager>()!.spawnInfos.MinBy(one => Vector3.Distance(one.SpawnPoint!.Position, places[0])).SpawnPoint!;
        // Where he stands as seen from the vehicle: 5 m behind the plane, 2.4 m before the mech,
        // 3.2 m to the left of the others. The boat's offset is in world axes. Turning him against
        // this offset makes him face the vehicle.
        var aside = name switch { "LaunchShip" => new(-1.5f, 1.5f, 0), "MechBD100" => berth.Forward * 2.4f, "Aircraft" => berth.Forward * -5, _ => berth.Right * -3.2f };
        player.TeleportPlayer(places[0] + aside + new Vector3(0, 0.3f, 0), name == "LaunchShip" ? Quaternion.Identity : Maths.LookRotation(-aside with { Y = 0 }), isForceTeleport: true);
        game.Run(1.2f);
        game.Show($"{name} before");
        // The vehicle may have moved while he landed, so the distance is taken from fresh
        // positions.
        IsThere();
        Assert.True(places.Count > 0 && Vector3.Distance(places[0], player.GetPlayerPosition()) < 9, $"He is at {player.GetPlayerPosition()}, it is at {string.Join(", ", places)}.");
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is T, within: 9, typeof(T).Name);
        game.Run(1.5f);
        game.Show($"{name} inside");
        turn();
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is not T, within: 5, "Outside");
        // Time for the engine to fall silent and for the vehicle to fade, both of which are
        // checked below.
        game.Run(3);
        game.Show($"{name} after");
        // The view may stand in what he has left, as long as that has faded.
        var around = new Collider[8];
        // Overlap returns how many colliders it met, and the span cuts off the unused rest of the
        // array. If it met none, nothing is checked.
        foreach (var met in around.AsSpan(0, Physics.Overlap(Form.Sphere(game.Ask<ICameraManager>().GetGameCameraPosition(), 0.3f), around, GameLayers.Vehicles)))
            Assert.Equal(0, met.Object.Root.Find<ObjectView>()!.Opacity);
        Assert.DoesNotContain(game.World.Part<Sounds>().Playing, static clip => clip.StartsWith("engine.", StringComparison.Ordinal) && clip.EndsWith(".on", StringComparison.Ordinal));
        // Checked after each ride, so the long test stops at the one that caused the problem.
        Assert.Empty(game.Problems);
    }

    /// <summary>Fires the vehicle's gun. The shots must not hit the vehicle itself.</summary>
    private void Fires(string vehicle)
    {
        game.Hold(Keys.MouseLeft);
        game.Until(() => game.World.Scenes.FindAll<Projectile>().Count > 0, within: 4, $"{vehicle} fires");
        // The player's position stands for the muzzle, taken in the same moment as the first shell
        // is found.
        var (shell, at) = (game.World.Scenes.FindAll<Projectile>()[0], player.GetPlayerPosition());
        game.LetGo(Keys.MouseLeft);
        var last = at;
        // The position is read before each frame. When the shell goes off, last still holds where
        // it was just before. One that flies on is followed for twelve frames at most.
        for (var i = 0; i < 12 && shell.Object.IsActive; i++)
        {
            last = shell.Transform.Position;
            game.Frame();
            if (i == 4) game.Show($"{vehicle} fires");
        }
        Assert.True(Vector3.Distance(last, at) > 6, $"It explodes after {Vector3.Distance(last, at):0.0} m.");
    }

    /// <summary>
    /// Presses all the keys together, lets the time pass and releases them, so the next step starts
    /// with none held. game.Hold alone would leave them down.
    /// </summary>
    private void Hold(float seconds, params ReadOnlySpan<Keys> keys)
    {
        foreach (var key in keys) game.Hold(key);
        game.Run(seconds);
        foreach (var key in keys) game.LetGo(key);
    }
}
