/*
 * Drives the launch through the player's own keys: boarding it, leaving it, and meeting a quay, a
 * beach, a bridge and a pillar. The two tests about boarding go through the swim or the jetty
 * themselves, while those about quays and bridges call SwimAboard first, which leaves him at the
 * wheel in open water, and then teleport him or put up a wall. What he is doing is read from the
 * type of the current actor: swimming, at the wheel or on his feet. Directions are yaw angles in
 * degrees, where 0 faces +Z and 90 faces +X.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Out of the water into a boat, and out of it again.</summary>
public sealed class BoatTests : StickPlay
{
    /// <summary>
    /// Where the open water tests put the player; the boats are spawned 4 to 20 m from here towards
    /// +X.
    /// </summary>
    private static readonly Vector3 open = new(290, 0, 1000);

    private readonly ISpecialVehicleManager boats;
    private readonly Hands hands;

    public BoatTests() => (boats, hands) = (game.Ask<ISpecialVehicleManager>(), new(game));

    [Fact]
    public void Whoever_swims_straight_at_a_boat_gets_aboard_at_either_end_and_side()
    {
        game.Desert();
        player.TeleportPlayer(open, Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        var place = open + new Vector3(20, 0, 0);
        Assert.True(boats.TrySpawnSpecialVehicle("Vehicle/Special/LaunchShip", place, Quaternion.Identity, out var boat));
        game.Run(2);
        for (var side = 0; side < 360; side += 90)
        {
            // Read anew for each side, because the boat may have moved since the last round.
            boats.GetVehiclePositionAndRotation(boat, out place, out var turn);
            // He starts 8 m from the boat, at an angle that turns with it: 0 is before its bow, 90
            // on its right, 180 behind it.
            player.TeleportPlayer(place + Vector3.Transform(Vector3.UnitZ * 8, turn * Maths.Euler(0, side, 0)), Quaternion.Identity, isForceTeleport: true);
            game.Until(() => actors.GetCurrentActor() is ISwimmingPlayerActor, within: 4, "Swimming");
            // The condition does the steering as well: each time it is asked, he turns towards the
            // boat and holds W only while what is left to turn is under 60 either way. Height is
            // taken out of the distance, so being low in the water does not count against him.
            game.Until(() =>
            {
                hands.Press(Keys.W, MathF.Abs(hands.Turn(place)) < 60);
                return Vector3.Distance(player.GetPlayerPosition() with { Y = place.Y }, place) < 4;
            }, within: 8, "Swimming there");
            game.Show($"boat {side} before");
            // He lets go of the strokes for it, and glides on.
            for (var tries = 0; tries < 3 && actors.GetCurrentActor() is not IShipPlayerActor; tries++)
            {
                hands.Tap(Keys.F);
                game.Run(0.8f);
            }
            Assert.True(actors.GetCurrentActor() is IShipPlayerActor, $"From {side} degrees he stays in the water, {player.GetPlayerPosition() - place:0.0} from its middle.");
            game.Run(1); // he sits down first
            game.Show($"boat {side} inside");
            // The last time he leaves it at full speed.
            var isFast = side == 270;
            if (isFast)
            {
                game.Hold(Keys.W);
                game.Run(4);
                game.LetGo(Keys.W);
            }
            game.Tap(Keys.F);
            game.Run(1.5f);
            game.Show($"boat {side} left");
            // After the leap he has to turn up swimming. On the other three sides the boat lies
            // still, and he has to end on his feet.
            if (isFast) game.Until(() => actors.GetCurrentActor() is ISwimmingPlayerActor, within: 8, "Swimming after the leap");
            game.Run(1.5f);
            game.Show($"boat {side} after");
            Assert.True(isFast || actors.GetCurrentActor() is IDefaultPlayerActor, $"{actors.GetCurrentActor()} after {side}");
        }
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void From_the_jetty_in_the_park_one_takes_a_boat_out_on_the_lake()
    {
        game.Desert();
        player.TeleportPlayer(new(-304, 1, -385), Maths.Euler(0, 90, 0), isForceTeleport: true);
        game.Run(3);
        game.Hold(Keys.W);
        // He starts at X -304 and faces +X, so this is 7 m of walking.
        game.Until(() => player.GetPlayerPosition().X > -297, within: 4, "On the jetty");
        game.LetGo(Keys.W);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is IShipPlayerActor, within: 6, "At the wheel");
        game.Run(1);
        // Taken once he is at the wheel, so that the 15 m below are the boat's way and not his
        // walk to it.
        var moored = player.GetPlayerPosition();
        game.Hold(Keys.W);
        game.Run(2.5f);
        game.LetGo(Keys.W);
        Assert.True(Vector3.Distance(player.GetPlayerPosition(), moored) > 15, $"From {moored} it only comes to {player.GetPlayerPosition()}.");
        Assert.Empty(game.Problems);
    }

    /// <summary>Beyond a quay there is water, too, and no way out of it.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Whoever_leaves_a_fast_boat_along_a_quay_swims_on_its_side_of_it(int side)
    {
        game.Desert();
        SwimAboard();
        game.Hold(Keys.W);
        game.Run(3);
        // The direction from the boat to the wall: its right for 1, its left for -1.
        var (boat, aside) = (player.GetPlayerTransform().Position, player.GetPlayerTransform().Right * side);
        // The wall is 0.6 m thick, so with its middle 2.6 m from the boat's position its near face
        // is 2.3 m away.
        var quay = boat + aside * 2.6f;
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Quay", o =>
        {
            o.Layer = GameLayers.City;
            o.At(quay).Add(new BoxCollider { Size = new(0.6f, 12, 200) });
            // Turned along the boat's heading with the tilt taken out, so the 200 m run beside the
            // boat and the wall stands upright.
            o.Transform.Rotation = Maths.LookRotation(player.GetPlayerTransform().Forward with { Y = 0 });
        });
        game.LetGo(Keys.W);
        game.Tap(Keys.F);
        game.Until(() => !player.IsPlayerCarDrive(), within: 5, "Overboard");
        game.Run(0.5f);
        // Measured from the middle of the wall towards its far side: below zero he is still on the
        // boat's side.
        Assert.True(Vector3.Dot(player.GetPlayerPosition() - quay, aside) < 0, $"{Vector3.Dot(player.GetPlayerPosition() - quay, aside):F1} m into the quay.");
    }

    [Fact]
    public void Whoever_leaves_a_fast_boat_in_a_bend_is_not_run_over_by_it()
    {
        game.Desert();
        foreach (var (turn, seconds) in ((Keys, float)[])[(Keys.A, 1), (Keys.A, 1.5f), (Keys.D, 1)])
        {
            player.TeleportPlayer(open, Quaternion.Identity, isForceTeleport: true);
            game.Run(2);
            Assert.True(boats.TrySpawnSpecialVehicle("Vehicle/Special/LaunchShip", open + new Vector3(4, 0, 0), Quaternion.Identity, out var boat));
            game.Run(1);
            game.Tap(Keys.F);
            game.Until(() => actors.GetCurrentActor() is IShipPlayerActor, within: 5, "Getting in");
            game.Run(1);
            game.Hold(Keys.W);
            game.Run(5);
            game.Hold(turn);
            game.Run(seconds);
            // F comes while W and the turn are still held, so he leaves at speed and within the
            // bend; the keys are let go only afterwards.
            game.Tap(Keys.F);
            game.LetGo(turn);
            game.LetGo(Keys.W);
            game.Until(() => !player.IsPlayerCarDrive(), within: 5, "Overboard");
            // Health is checked after every single frame for 3 s, and losing a tenth of it or more
            // counts as being hit.
            for (var time = 0f; time < 3; time += Clock.Step)
            {
                game.Frame();
                Assert.True(player.GetPlayerHP() > player.GetPlayerMaxHP() * 0.9f, $"With {turn} for {seconds} s it hits him after {time:0.0} s.");
            }
            game.Until(() => actors.GetCurrentActor() is ISwimmingPlayerActor or IDefaultPlayerActor, within: 15, "Swimming, or standing on deck");
            // The next round spawns its boat at the same place, so this one has to go first.
            boats.ForcedRemoveObjectByID(boat);
        }
    }

    /// <summary>At full speed, on the west beach.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(150)]
    public void A_boat_that_runs_up_the_beach_stays_on_its_keel(float z)
    {
        game.Desert();
        // Facing +X, which is towards the land.
        var ahead = Maths.Euler(0, 90, 0);
        player.TeleportPlayer(new(-1180, 0, z), ahead, isForceTeleport: true);
        game.Run(2);
        Assert.True(boats.TrySpawnSpecialVehicle("Vehicle/Special/LaunchShip", new(-1176, 0, z), ahead, out _));
        game.Run(2);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is IShipPlayerActor, within: 5, "Getting in");
        game.Run(1);
        game.Hold(Keys.W);
        for (var time = 0f; time < 12; time += Clock.Step)
        {
            game.Frame();
            // An upright boat has 1 here and one on its side 0; 0.7 is a tilt of about 45 degrees.
            Assert.True(player.GetPlayerTransform().Up.Y > 0.7f, $"It turns over after {time:0.0} s.");
        }
        game.LetGo(Keys.W);
        game.Show($"On the beach {z}");
        // It was spawned at X -1176, so it has to come 116 to 206 m: far enough to show that it
        // ran ashore, but not without end.
        Assert.InRange(player.GetPlayerTransform().Position.X, -1060, -970);
    }

    [Fact]
    public void Below_a_bridge_one_sees_where_to()
    {
        game.Desert();
        SwimAboard();
        player.TeleportPlayer(new(350, -2.2f, 1078), Maths.Euler(0, -21, 0), isForceTeleport: true, delay: 0);
        game.Run(1.5f);
        game.Hold(Keys.W);
        var camera = game.Ask<ICameraManager>();
        // He starts at Z 1078, so the view is checked every 0.1 s over 37 m.
        while (player.GetPlayerPosition().Z < 1115)
        {
            game.Run(0.1f);
            // In the player's own space -Z is behind him, so the camera has to stay more than 4 m
            // back and must not tip steeply.
            var lens = player.GetPlayerTransform().ToLocal(camera.GetGameCameraPosition());
            Assert.True(lens.Z < -4 && Maths.ToEuler(camera.GetGameCameraRotation()).X < 20, $"At {player.GetPlayerPosition()} he is seen from {lens}.");
        }
    }

    /// <summary>Head on, at a pillar of the bridge.</summary>
    [Theory]
    [InlineData(328, 1040, 0)]
    public void Whoever_has_hit_a_wall_gets_off_it_at_once(float x, float z, float facing)
    {
        game.Desert();
        SwimAboard();
        player.TeleportPlayer(new(x, -2.2f, z), Maths.Euler(0, facing, 0), isForceTeleport: true, delay: 0);
        game.Run(0.5f);
        var boat = player.GetPlayerTransform();
        game.Hold(Keys.W);
        // Speed has to come first: at the start he is slower than 2 as well, and without this wait
        // the next one would be over before he reached the pillar.
        game.Until(() => player.GetPlayerVelocity().Length() > 10, within: 4, "Speed");
        game.Until(() => player.GetPlayerVelocity().Length() < 2, within: 4, "The wall");
        // W stays down a little longer, so that the boat is pressed against the wall before it has
        // to come off.
        game.Run(0.3f);
        game.LetGo(Keys.W);
        game.Hold(Keys.S);
        // The transform follows the boat, so its position is copied here to measure against 1.7 s
        // later.
        var wall = boat.Position;
        game.Run(1.7f);
        game.Show($"off {facing}");
        Assert.True(Vector3.Distance(boat.Position, wall) > 2, $"{Vector3.Distance(boat.Position, wall):0.0} m");
    }

    /// <summary>Their ledges stand out from the quay.</summary>
    [Fact]
    public void A_boat_that_scrapes_along_a_quay_slides_off_its_stairs()
    {
        game.Desert();
        player.FreezeHp(true);
        SwimAboard();
        List<string> stops = [];
        // Of the ladders, only the 13th and the 17th in the order of the town's list.
        foreach (var stairs in TownGrowth.Town.Spawns.Where(static spawn => spawn.Kind == "ladder").Where(static (_, i) => i is 12 or 16))
            foreach (var side in (ReadOnlySpan<int>)[-90, 90])
                foreach (var (angle, back, off) in (ReadOnlySpan<(float, float, float)>)[(12, 22, 5.5f), (30, 14, 7.5f)])
                {
                    // Yaw is stored in radians, and Maths.Euler takes degrees.
                    var outwards = Maths.Euler(0, stairs.Yaw * Maths.ToDegrees, 0);
                    // The start lies off metres out from the stairs and back metres before them
                    // along the quay. Held straight, the flat course drifts 22 * tan 12 = 4.7 m
                    // inwards and passes 0.8 m out from the stairs' place; the steep one has used
                    // up its 7.5 m after 13 of the 14 m, just before them.
                    var place = stairs.Place + Vector3.Transform(Vector3.UnitZ * off, outwards) - Vector3.Transform(Vector3.UnitZ * back, outwards * Maths.Euler(0, side, 0));
                    // The angle has the same sign as side, which turns the bow from along the quay
                    // towards it: 90 becomes 102 for the flat course, and -90 becomes -102.
                    player.TeleportPlayer(place, outwards * Maths.Euler(0, side + MathF.Sign(side) * angle, 0), isForceTeleport: true, delay: 0);
                    game.Run(0.5f);
                    game.Hold(Keys.W);
                    game.Run(6);
                    // With W held for 6 s, a speed under 2 means that it hangs somewhere. The
                    // places are collected, so one failure names them all.
                    if (player.GetPlayerVelocity().Length() < 2) stops.Add($"{player.GetPlayerPosition():0}");
                    game.LetGo(Keys.W);
                }
        Assert.True(stops.Count == 0, $"It is stuck at {string.Join(", ", stops)}");
    }

    /// <summary>
    /// Puts the player into open water facing +Z with a boat 8 m to his right, swims there sideways
    /// with D and climbs in, pressing F up to three times. It returns the boat's id with the player
    /// at the wheel, or fails the test.
    /// </summary>
    private int SwimAboard()
    {
        player.TeleportPlayer(open, Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        Assert.True(boats.TrySpawnSpecialVehicle("Vehicle/Special/LaunchShip", open + new Vector3(8, 0, 0), Quaternion.Identity, out var boat));
        game.Run(1);
        game.Hold(Keys.D);
        game.Until(() => Vector3.Distance(player.GetPlayerPosition() with { Y = 0 }, open + new Vector3(8, 0, 0)) < 4, within: 8, "Swimming there");
        game.LetGo(Keys.D);
        for (var tries = 0; tries < 3 && actors.GetCurrentActor() is not IShipPlayerActor; tries++)
        {
            hands.Tap(Keys.F);
            game.Run(0.8f);
        }
        Assert.True(actors.GetCurrentActor() is IShipPlayerActor, $"{player.GetPlayerPosition() - open}");
        return boat;
    }
}
