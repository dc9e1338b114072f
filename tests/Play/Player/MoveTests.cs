/*
 * Moves the player through the city by teleport, keys and stick, and checks where he ends up. The
 * tests take their places from the town's data, put him near one, and wait with Until for the kind
 * of actor that shows what he is doing, such as swimming or walking. Go steers him towards a point
 * whatever the camera does, and ClimbOut builds on it to bring him from the water on to a quay.
 * Directions come from turning the Z axis by a yaw, which the data holds in radians and Euler
 * takes in degrees.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Roofs, air and sea, played in the real city.</summary>
public sealed class MoveTests : CityPlay
{
    private readonly ICurrentActorProcessor actors;
    private readonly IInputManager inputs;
    private readonly ICameraManager camera;
    /// <summary>
    /// Numbers the pictures that Show takes, so their names begin with 01, 02 and so on in the
    /// order of the test.
    /// </summary>
    private int moment;

    public MoveTests()
    {
        (actors, inputs, camera) = (game.Ask<ICurrentActorProcessor>(), game.Ask<IInputManager>(), game.Ask<ICameraManager>());
    }

    private Vector3 At => player.GetPlayerPosition();

    /// <summary>A body that is stuck in a wall may be pressed through the pavement.</summary>
    [Fact]
    public void Who_falls_through_the_ground_is_back_on_it_at_once()
    {
        player.TeleportPlayer(At with { Y = -8 }, Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        Show("on the ground again");
        Assert.InRange(At.Y, -0.5f, 1);
        // The right height alone does not prove that he is free, so he must also walk half a metre
        // within a second.
        var here = At;
        game.Hold(Keys.W);
        game.Run(1);
        game.LetGo(Keys.W);
        Assert.True(Vector3.Distance(here, At) > 0.5f, $"He is stuck at {At}.");
    }

    /// <summary>Pressed into a house, he comes out through its wall.</summary>
    [Fact]
    public void Nobody_leaves_a_house_through_the_ground()
    {
        // The starting point is kept because the teleports below move him, and the houses are to
        // be ordered by the distance from where he began.
        var start = new Vector2(At.X, At.Z);
        // Picks the eight nearest solids that begin just above the ground, are higher than 6 m and
        // have room inside on both sides.
        var houses = TownGrowth.Town.Data.Solids.Where(static solid => solid is { Low: > 0 and < 0.3f, High: > 6, Lot: { Width: > 8, Depth: > 8 } }).OrderBy(solid => Vector2.Distance(solid.Lot.Centre, start)).Take(8);
        foreach (var lot in houses.Select(static house => house.Lot))
        {
            // The point is 1.7 m short of the half depth: with a half depth of 5 m it lies at 3.3
            // m, near the wall.
            var inside = lot.Point(0, lot.Half.Y - 1.7f);
            player.TeleportPlayer(new(inside.X, 0.2f, inside.Y), Quaternion.Identity, isForceTeleport: true);
            // The height is checked every tenth of a second, because a dip below the ground could
            // be over by the end of the second.
            for (var left = 1f; left > 0; left -= 0.1f)
            {
                game.Run(0.1f);
                Assert.True(At.Y > -0.5f, $"He went down to {At} from {inside}.");
            }
        }
    }

    [Fact]
    public void Falls_into_the_sea_and_climbs_out_of_it()
    {
        var stairs = TownGrowth.Town.Spawns.Where(spawn => spawn.Kind == "ladder").ElementAt(3);
        var seaward = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, stairs.Yaw * Maths.ToDegrees, 0));
        // He starts 8 m out from the stairs and 30 m up, so that he drops into open water and not
        // on to the quay.
        player.TeleportPlayer(stairs.Place + seaward * 8 + Vector3.UnitY * 30, Maths.Euler(0, stairs.Yaw * Maths.ToDegrees, 0), true);
        Until<ISwimmingPlayerActor>(within: 5, "A dive");
        // Water must take the fall without harm, so he still has full health after 30 m.
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP());
        game.Run(0.6f);
        Show("dive");
        Assert.True(At.Y < -5, "He goes deep.");
        game.Run(4);
        Show("afloat");

        ClimbOut(stairs.Place);
        Assert.InRange(At.Y - stairs.Place.Y, -0.1f, 0.3f);

        // The top of the stairs lies sideways along the quay. With seaward at (0, 0, 1) the cross
        // product is (-1, 0, 0), so he heads 3.6 m towards negative X.
        var top = stairs.Place + Vector3.Cross(Vector3.UnitY, -seaward) * 3.6f;
        Go(top, until: () => At.Y > 0, within: 4, "Going up the stairs");
        // The goal is 6 m inland but 3 m is enough, so he does not reach the goal and turn about
        // while the stick is still pushed.
        Go(top - seaward * 6, until: () => Vector3.Dot(stairs.Place - At, seaward) > 3, within: 4, "Stepping on to the quay");
        Show("quay");
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    [Fact]
    public void Climbs_out_at_any_quay()
    {
        var stairs = TownGrowth.Town.Spawns.Where(spawn => spawn.Kind == "ladder").ElementAt(3);
        var seaward = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, stairs.Yaw * Maths.ToDegrees, 0));
        // This is 10 m along the quay on the side away from the top of the stairs, so the climb
        // has to work at the bare wall.
        var between = stairs.Place + Vector3.Cross(Vector3.UnitY, seaward) * 10;
        player.TeleportPlayer(between + seaward * 4 - Vector3.UnitY * 1.6f, Maths.Euler(0, stairs.Yaw * Maths.ToDegrees + 180, 0), true);
        Until<ISwimmingPlayerActor>(within: 2, "Getting wet");
        // The goal lies 8 m behind the edge, which keeps him pushing against the wall until the
        // climb is offered.
        ClimbOut(between - seaward * 8);
        Assert.True(At.Y > -0.1f);
    }

    /// <summary>Swims there, and presses the key as soon as that is offered.</summary>
    private void ClimbOut(Vector3 place)
    {
        // The active button is the sign that the climb is offered. Go lets the stick loose before
        // it returns, so the key is pressed without any push.
        Go(place, until: () => ((DefaultView)game.Ask<IDefaultView>()).jumpInWaterButton.Object.IsActive, within: 30, "Swimming to the ledge");
        Show("ledge");
        game.Tap(Keys.Space);
        // These steps only spread five pictures over the first 1.25 s of the climb; the wait below
        // decides whether it succeeds.
        for (var i = 0; i < 5; i++)
        {
            game.Run(0.25f);
            Show("climb");
        }
        Until<IDefaultPlayerActor>(within: 3, "The climb");
        Show("climbed");
    }

    [Fact]
    public void Strides_along_the_red_carpet_to_the_door()
    {
        var cinema = TownGrowth.Town.Places.Find(place => place.Kind == "cinema")!;
        var outwards = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, cinema.Lot.Yaw * Maths.ToDegrees, 0));
        // Adding 180 degrees turns him from the street towards the door, 4 m in front of him.
        player.TeleportPlayer(cinema.Door + outwards * 4, Maths.Euler(0, cinema.Lot.Yaw * Maths.ToDegrees + 180, 0), true);
        game.Run(0.5f);
        Show("before the cinema");
        game.Hold(Keys.W);
        Until<IGoToPointPlayerActor>(within: 4, "Stepping on to the carpet");
        // The key is let go once the carpet has taken over, so he must cover the rest of the way
        // without it.
        game.LetGo(Keys.W);
        game.Run(0.6f);
        Show("carpet");
        Until<IDefaultPlayerActor>(within: 8, "Reaching the door");
        Show("door");
        // The result is negative behind the door's plane, so he must end between 1 and 2.4 m past
        // the door.
        Assert.InRange(Vector3.Dot(At - cinema.Door, outwards), -2.4f, -1);
    }

    /// <summary>With a single key he gets over low things and round narrow ones.</summary>
    [Theory]
    [InlineData(nameof(Piece.Bench))]
    [InlineData(nameof(Piece.Bollard))]
    [InlineData(nameof(Piece.Lamp))]
    public void Runs_on_past_whatever_stands_in_the_street(string name)
    {
        // The pieces are indexed by the value of the enum, and the first one of the kind is taken.
        var thing = TownGrowth.Town.Data.Scenery.Pieces[(int)Enum.Parse<Piece>(name)][0];
        var ahead = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, thing.Yaw * Maths.ToDegrees, 0));
        player.TeleportPlayer(thing.Position - ahead * 1.8f + Vector3.UnitY * 0.1f, Maths.LookRotation(ahead), isForceTeleport: true);
        game.Run(0.3f);
        game.Hold(Keys.W);
        // He starts 1.8 m before the thing and must get 0.8 m beyond it, 2.6 m in all, with no key
        // but W.
        game.Until(() => Vector3.Dot(At - thing.Position, ahead) > 0.8f, within: 3, $"Getting past a {name}");
        game.LetGo(Keys.W);
    }

    /// <summary>Pushes the stick towards a place, whatever way the camera looks.</summary>
    private void Go(Vector3 place, Func<bool> until, float within, string what)
    {
        // The steering sits inside the condition, so the push is worked out anew whenever the
        // condition is asked, as he and the camera move.
        game.Until(() =>
        {
            var way = camera.GetGameCameraTransform().DirectionToLocal(Maths.Normalise((place - At) with { Y = 0 }));
            // A tilted camera turns part of a level direction into local height. Looking down by
            // 60 degrees, a way straight ahead has only 0.5 left in Z; dropping Y and normalising
            // again gives the full push.
            way = Maths.Normalise(way with { Y = 0 });
            inputs.RaiseInputEvent(InputType.VerticalMove, way.Z);
            inputs.RaiseInputEvent(InputType.HorizontalMove, way.X);
            return until();
        }, within, what);
        // The stick is centred here, or the last push would go on into the next step.
        inputs.RaiseInputEvent(InputType.VerticalMove, 0);
        inputs.RaiseInputEvent(InputType.HorizontalMove, 0);
    }

    private void Until<T>(float within, string what) where T : IPlayerActor => game.Until(() => actors.GetCurrentActor() is T, within, what);
    private void Show(string what) => game.Show($"{++moment:00} {what}");
}
