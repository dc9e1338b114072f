/*
 * Throws the player at random walls in thousands of places and collects each way in which he can
 * get stuck. Try plays one place: it resets him, shoots the rope with the forward key held, and
 * follows him frame by frame until he stands, swims, shows a fault or runs out of time. Count
 * tallies the routes he took through the actors, and Fault files each problem with its story. The
 * test prints both and allows a few faults per thousand places. Since all places share one player,
 * Try must clear what the last one left behind.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The player throws his rope and runs up walls all over the city.</summary>
public sealed class RopeRoamTests : StickPlay
{
    /// <summary>
    /// The number of places when the environment variable PLACES is not set.
    /// </summary>
    private const int Places = 10_000;

    /// <summary>Seconds after which even a body that is wedged in has got up.</summary>
    private const float LongestRest = 12;

    /// <summary>Awnings are no walls: everything passes through them from below.</summary>
    private static readonly QueryFilter walls = new(GameLayers.City) { PastCloth = true };

    private readonly ITestOutputHelper output;
    /// <summary>
    /// SEED picks another series of places and views; the same seed gives the same series.
    /// </summary>
    private readonly RandomSource random = new(int.Parse(Environment.GetEnvironmentVariable("SEED") ?? "1"));
    private readonly Dictionary<string, List<string>> faults = [];
    private readonly Dictionary<string, int> seen = [];

    public RopeRoamTests(ITestOutputHelper output)
    {
        this.output = output;
        Equip("Rope", 0);
        Equip("WallClimbing", 3);
        Equip("ImpactLanding", 4);
        game.Desert();
        player.FreezeHp(true);
    }

    [Fact, Trait("Length", "Long")]
    public void Ten_thousand_places_let_him_go_again()
    {
        var places = int.Parse(Environment.GetEnvironmentVariable("PLACES") ?? Places.ToString());
        for (var i = 0; i < places; i++)
        {
            // A random point with no free ground near it is passed over, but it still counts as
            // one of the places.
            if (TownGrowth.Ground.FreeNear(random.Range(-1150f, 1150f), random.Range(-1150f, 1150f), 0.6f) is not { } place) continue;
            Try(place);
        }
        foreach (var (what, count) in seen.OrderByDescending(static one => one.Value)) output.WriteLine($"{count,6} {what}");
        foreach (var (what, examples) in faults) output.WriteLine($"{examples.Count,6} FAULT {what}\n         {string.Join("\n         ", examples.Take(6))}");
        // Whole-number division: 10 faults are allowed for 10,000 places, and none for fewer than
        // 1000.
        Assert.True(faults.Values.Sum(static all => all.Count) <= places / 1000, "Too often.");
    }

    private void Try(Vector3 place)
    {
        // The last try may have ended with some of these still held, and they would carry over
        // into this one.
        foreach (var key in (InputType[])[InputType.Ability1, InputType.VerticalMove, InputType.Sprint, InputType.Jump]) Press(key, 0);
        player.AddStamina(500);
        // A clock scale of 0 means the game stands still, so a question on the screen must be
        // closed before anything is played.
        if (game.World.Clock.Scale == 0)
        {
            // Somebody asks him something.
            game.Tap(Keys.Escape);
            Count("asked");
        }
        player.TeleportPlayer(place + Vector3.UnitY * 0.1f, Maths.Euler(0, random.Range(0f, 360f), 0), isForceTeleport: true);
        // A small random tilt for 0.4 s, mostly to one side, gives each throw another height.
        Press(InputType.Vertical, random.Range(-0.020f, 0.002f));
        game.Run(0.4f);
        Press(InputType.Vertical, 0);
        game.Run(1.2f);
        // A car that is parked there throws him down. He must get up before the next place, because each move makes him start again.
        game.Until(() => actors.GetCurrentActor() is not IRagdollPlayerActor, LongestRest, $"Getting up at {place}");
        // Somebody who is swimming or otherwise not on his feet here cannot start the throw, so
        // the place is only counted.
        if (actors.GetCurrentActor() is not IDefaultPlayerActor)
        {
            Count($"starts as {actors.GetCurrentActor()!.GetType().Name}");
            return;
        }
        var (_, sight) = camera.GetShootRay();
        var story = $"from {At} along {sight}";
        var isRunning = random.Chance(0.7f);
        Press(InputType.Ability1);
        Press(InputType.VerticalMove);
        if (isRunning) Press(InputType.Sprint);
        IPlayerActor before = actors.GetCurrentActor()!;
        // still, inside and lain are seconds without a break, each set back to 0 as soon as its
        // condition ends. last is the position one frame ago, and mark the one at the last
        // six-second check.
        var (still, inside, lain, last, mark, route, speed) = (0f, 0f, 0f, At, At, "", 0f);
        for (var time = 0f; time < 40; time += Clock.Step)
        {
            game.Frame();
            // A question has come up and time stands still. The next try closes it, and this one
            // leaves no route.
            if (game.World.Clock.Scale == 0) return;
            // The rope button is let go after 0.3 s. The window is wider than needed, as setting
            // it to 0 again does no harm.
            if (time > 0.3f && time < 0.35f) Press(InputType.Ability1, 0);
            var actor = actors.GetCurrentActor()!;
            if (actor != before)
            {
                // RopeFlyActor becomes RopeFly. The longer ending must go first, or "Player" would
                // be left over.
                route += " " + actor.GetType().Name.Replace("PlayerActor", "").Replace("Actor", "");
                // If he has let go far from the goal, there must have been something in his way.
                if (before is IRopeFlyActor && speed > 8 && player.GetPlayerVelocity().Length() < 2 && actor is not IWallClimbPlayerActor
                    && Physics.IsFree(Form.Sphere(At + Vector3.UnitY, 1.6f), GameLayers.City | GameLayers.Props | GameLayers.Vehicles | GameLayers.WithoutWheels)) Fault("stops in the open", $"{story}, at {At}");
                before = actor;
            }
            // Set after the check for a sudden stop, so that the check still sees the speed of the
            // frame before: over 8 m/s then and under 2 now.
            speed = player.GetPlayerVelocity().Length();
            // Less than 3 mm in one step counts as not moving. Ground under him resets the count,
            // since standing is no hanging.
            still = Vector3.Distance(At, last) < 0.02f * 0.15f && !actor.IsOnGround() ? still + Clock.Step : 0;
            last = At;
            if (still > 1.5f)
            {
                Fault($"hangs as {actor.GetType().Name}", $"{story}, at {At}");
                break;
            }
            // A limp body is where its hips are. While keys are pressed it never comes to rest.
            var isLimp = actor is IRagdollPlayerActor;
            Press(InputType.VerticalMove, isLimp ? 0 : 1);
            lain = isLimp ? lain + Clock.Step : 0;
            // The thin capsule runs from 0.5 to 1.4 m above his position, clear of the floor. It
            // is only 8 cm wide to each side, so leaning on a wall does not count as being in it.
            var body = isLimp ? Form.Sphere(At, 0.08f) : Form.Capsule(At + Vector3.UnitY * 0.5f, At + Vector3.UnitY * 1.4f, 0.08f);
            inside = Physics.IsFree(body, walls) ? 0 : inside + Clock.Step;
            if (inside > 0.4f)
            {
                Fault($"is in a wall as {actor.GetType().Name}", $"{story}, at {At}");
                break;
            }
            // For the first 1.2 s he may still be standing where he started, which would look like
            // an arrival.
            if (time > 1.2f && (actor is IDefaultPlayerActor && actor.IsOnGround() || actor is ISwimmingPlayerActor)) break;
            // True about once every 6 s, in the first step after each multiple.
            if (time % 6 < Clock.Step)
            {
                // Less than 3 m since the last mark is a fault, unless he has been limp for 12 s
                // or less: a body that lies there for 5 s may still get up.
                if (time > 1 && Vector3.Distance(At, mark) < 3 && lain is 0 or > LongestRest)
                {
                    Fault($"gets nowhere as {actor.GetType().Name}", $"{story}, at {At},{route}");
                    break;
                }
                mark = At;
            }
        }
        Count(route);
    }

    private void Count(string what) => seen[what] = seen.GetValueOrDefault(what) + 1;

    private void Fault(string what, string where)
    {
        // The first fault of a kind creates its list, and later ones are added to it.
        if (!faults.TryGetValue(what, out var list)) faults[what] = list = [];
        list.Add(where);
    }
}
