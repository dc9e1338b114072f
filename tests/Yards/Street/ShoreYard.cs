/*
 * Sends one swimmer into the sea at points all along the coast of the whole city and checks that
 * he gets out again. Bathe makes one such trip: over a beach he walks back, from a quay he swims
 * to the nearest ladder and climbs. Walk moves him by holding the forward input and turning look,
 * which the replaced camera reports as its direction. A second test checks breathing after a dive.
 */
using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>The whole city, empty but for one swimmer: wherever he goes into the water, he finds the way back on to the land.</summary>
[Yard("Shore")]
public sealed class ShoreYard : Yard
{
    private const float Apart = 50;

    private readonly Town town = TownGrowth.Town;
    private PlayerManager player = null!;
    private ICurrentActorProcessor processor = null!;
    private IInputManager inputs = null!;
    /// <summary>
    /// The camera's direction as the game sees it. Walk sets it before each frame, and so steers
    /// the player.
    /// </summary>
    private Vector3 look = Vector3.UnitZ;

    protected override CollisionRules Rules => GameLayers.Rules;

    private IPlayerActor Actor => processor.GetCurrentActor()!;

    protected override void Build(Scene scene)
    {
        StandIn.Of<ICameraManager>(("GetGameCameraForward", _ => look));
        var sea = new Sea();
        sea.Prepare();
        scene.AddBeans("World", new PoolManager(), new RuntimeGeneratorID { Id = 1000 }, new UniversalDialer(), new SkinnedMeshCombiner(), new ShortMemory(),
            new WardrobeCatalogue(), new WaterManager { walkOffset = 0.5f, swimOffset = 1.2f, underwaterOffset = 1.8f, getOutOffset = 1 });
        scene.AddCity(town);
        sea.AddTo(scene);
        var water = scene.Find<WaterManager>(inactive: true)!;
        // The bounds are read from the scene, so the city and the sea must be in it before the
        // water manager can be given them.
        foreach (var bounds in scene.Find<WaterHelper>(inactive: true)!.bounds) water.AddBounds(bounds);
        inputs = scene.AddBeans("Input", new InputManager()).Need<InputManager>();
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        processor = scene.AddBeans("Actors", ActorRig.Add).Need<CurrentActorProcessor>();
        scene.AddBeans("Ways of moving", MoveRig.Add);
    }

    [Fact]
    public void Whoever_goes_into_the_sea_comes_out_again_anywhere()
    {
        Run(0.5f);
        List<string> lost = [];
        var tried = 0;
        foreach (var outline in town.Streets.Land)
        {
            var coast = Shapes.Points(outline).ToArray();
            // The first point is repeated at the end, so that the last stretch back to the start
            // is tried as well.
            Vector2[] closed = [.. coast, coast[0]];
            // An outline 120 long is tried at 7, 57 and 107.
            for (float at = 7, length = Shapes.Length(closed); at < length; at += Apart)
            {
                var (place, direction) = Shapes.Along(closed, at);
                // The sea is taken to lie to the left of the way the outline runs, so outlines
                // must keep the land on their right.
                var outwards = -Shapes.TurnRight(direction);
                tried++;
                // Only a failure returns text. Failures are gathered, so one run reports all bad
                // places; places that Bathe skips still count as tried.
                if (Bathe(Compass.Turn(new Vector3(place.X, 0, place.Y)), Compass.Turn(new Vector3(outwards.X, 0, outwards.Y))) is { } wrong) lost.Add(wrong);
            }
        }
        Assert.True(lost.Count == 0, $"{lost.Count} of {tried}:\n{string.Join('\n', lost)}");
    }

    [Theory, InlineData(2.2f, true), InlineData(5, false)]
    public void A_swimmer_just_below_the_surface_comes_up_for_air(float depth, bool breathes)
    {
        Run(0.5f);
        var ladder = town.Spawns.First(static one => one.Kind == "ladder");
        // Eight out from a ladder and 1.5 below the surface, so that he is swimming from the
        // start.
        player.TeleportPlayer((ladder.Place + Turned(ladder.Yaw, Vector3.UnitZ) * 8) with { Y = town.WaterLevel - 1.5f }, Quaternion.Identity, isForceTeleport: true);
        Run(0.5f);
        Assert.IsType<SwimmingPlayerActor>(Actor);
        // Diving is held until he is deep enough and then let go; the four seconds after that give
        // him time to rise if he is going to.
        inputs.RaiseInputEvent(InputType.Dive, -1);
        RunUntil(() => Position.Y < town.WaterLevel - depth, within: 8);
        inputs.RaiseInputEvent(InputType.Dive, 0);
        Run(4);
        Assert.Equal(breathes, Actor.IsCanRegenBreath());
    }

    /// <summary>
    /// Returns null if he came ashore or if there is no open water here, otherwise a description of
    /// where he got stuck.
    /// </summary>
    private string? Bathe(Vector3 shore, Vector3 outwards)
    {
        if (GroundAt(shore + outwards * 8) > town.WaterLevel) return null; // a bridge, or a pier
        // Ground that is below -1 five steps inland means a beach. There he starts 16 inland, at a
        // quay only 1.5 from the edge.
        var isSandy = GroundAt(shore - outwards * 5) < -1;
        var start = shore - outwards * (isSandy ? 16 : 1.5f);
        // The same player makes every trip, so he is healed before each one.
        player.HealPlayer(1000);
        player.TeleportPlayer(start with { Y = GroundAt(start) }, Maths.LookRotation(outwards, Vector3.UnitY, Quaternion.Identity), isForceTeleport: true);
        Run(0.2f);
        if (!Walk(outwards, () => Actor is SwimmingPlayerActor, within: 12)) return Lost("does not get into the water");
        // The condition never holds, so he swims out for the full two seconds; the result has no
        // meaning here.
        Walk(outwards, () => false, within: 2);

        if (isSandy) Walk(-outwards, () => Position.Y > town.WaterLevel + 0.3f && Actor.IsOnGround(), within: 20);
        else
        {
            var ladder = town.Spawns.Where(static one => one.Kind == "ladder").MinBy(one => Vector3.Distance(one.Place, shore))!;
            var (toSea, alongSteps) = (Turned(ladder.Yaw, Vector3.UnitZ), Turned(ladder.Yaw, -Vector3.UnitX));
            var before = ladder.Place + toSea * 2.5f;
            // The way is worked out anew in each frame, so drifting is corrected. Height is left
            // out of the distance, since he swims below the ladder's place.
            if (!Walk(() => before - Position, () => ((before - Position) with { Y = 0 }).Length() < 0.7f, within: 30)) return Lost($"does not get to the ladder at {ladder.Place}");
            if (!Walk(() => ladder.Place - toSea - Position, () => Actor is DefaultPlayerActor && Actor.IsOnGround(), within: 8, tapping: InputType.Jump)) return Lost($"does not get on to the ledge at {ladder.Place}");
            Walk(() => ladder.Place + toSea * 0.1f + alongSteps * 6 - Position, () => Position.Y > 0.2f, within: 8);
            Walk(-toSea, () => false, within: 1);
        }
        // This decides the trip, since the results of the last walks are not looked at. The limits
        // are a little lower than the heights those walks aim for: 0.2 against 0.3 above the water
        // on a beach, -0.3 against 0.2 at a quay.
        return Position.Y > (isSandy ? town.WaterLevel + 0.2f : -0.3f) ? null : Lost("does not come ashore");

        string Lost(string what) => $"{shore}{(isSandy ? " (beach)" : "")}: {what}; he is at {Position}, {Actor.GetType().Name}";
    }

    private Vector3 Position => player.GetPlayerPosition();

    /// <summary>
    /// Looks down from 30 to -30 at the city alone. Where nothing is hit, -100 stands for ground
    /// far below the water.
    /// </summary>
    private static float GroundAt(Vector3 place) => Physics.Ray(place with { Y = 30 }, -Vector3.UnitY, 60, out var hit, GameLayers.City) ? hit.Point.Y : -100;
    private static Vector3 Turned(float yaw, Vector3 way) => Vector3.Transform(way, Quaternion.CreateFromYawPitchRoll(yaw, 0, 0));

    private bool Walk(Vector3 way, Func<bool> until, float within) => Walk(() => way, until, within);

    /// <summary>
    /// Holds forward until the condition holds or time is up, and returns whether time was left.
    /// The condition is tested before each frame, so if it holds at the start he does not move and
    /// the result is true. The way is flattened, so only its direction on the ground matters.
    /// </summary>
    private bool Walk(Func<Vector3> way, Func<bool> until, float within, InputType? tapping = null)
    {
        inputs.RaiseInputEvent(InputType.VerticalMove, 1);
        var left = within;
        for (var frame = 0; left > 0 && !until(); left -= Clock.Step, frame++)
        {
            look = Maths.Normalise(way() with { Y = 0 });
            // Taps the key every 15 frames: down in frames 0, 15 and 30, up in the frame after
            // each.
            if (tapping is { } key && frame % 15 is 0 or 1) inputs.RaiseInputEvent(key, frame % 15 == 0 ? 1 : 0);
            World.Frame();
        }
        // Forward is released, or he would keep walking into the next step of the test.
        inputs.RaiseInputEvent(InputType.VerticalMove, 0);
        return left > 0;
    }
}
