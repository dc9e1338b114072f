using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>The places of treadmills, and the rules for a run on them.</summary>
internal static class Treadmills
{
    /// <summary>Metres from the ground to the belt.</summary>
    private const float Belt = 0.19f;

    public static StarThresholdContainer Pays => new()
    {
        thresholds = [new(35, Pay(100, 40), Pay(10, 5)), new(130, Pay(150, 50), Pay(15, 5)), new(270, Pay(250, 80), Pay(25, 10))],
    };

    private static readonly ActivityOffer offer = new(Icons.Find("runner"), "Run on the treadmill", useLocalization: true);

    private static readonly TreadmillParameters parameters = new()
    {
        // Long enough for a player who first holds the key, and then finds out that he has to tap it.
        TotalTime = 20, ProfitTime = 3, DelayBreakTime = 6.5f,
        runThreshold = 0.9f,
        multiplyThresholds = [new(3, 2), new(4.6f, 3), new(6.2f, 4)],
        rewardContainer = new() { worksWithScore = true, starThreshold = Pays },
    };

    /// <summary>How fast the legs move at so many taps in a second.</summary>
    public static readonly Curve Legs = Curve.Linear((0, 0), (1.6f, 0.4f), (4, 1), (7, 1.2f));

    /// <summary>Where the user of the nearest treadmill starts, and the direction in which he runs.</summary>
    public static Spot Near(float x, float z)
    {
        var (_, place, yaw) = Places.MinBy(spawn => Vector2.DistanceSquared(new(spawn.Place.X, -spawn.Place.Z), new(x, z)));
        return new Spot(place, yaw * Maths.ToDegrees).Moved(-1.5f);
    }

    public static IEnumerable<Spawn> Places => TownGrowth.Town.Spawns.Where(static spawn => spawn.Kind == "treadmill");

    public static void Put(SceneObject o, out TreadmillObject place)
    {
        o.Layer = GameLayers.Props;
        var look = o.Draw(Props.Treadmill);
        o.Add(new BoxCollider { Size = new(0.66f, Belt, 1.7f), Center = new(0, Belt / 2, 0) });
        o.Add(new BoxCollider { Size = new(0.74f, 0.3f, 0.3f), Center = new(0, 1.2f, 0.85f) });
        var run = o.Add("Belt").At(0, Belt, -0.1f).Transform;
        place = o.Add("Behind it").At(0, 0, -1.2f).Add(new TreadmillObject
        {
            runPosition = run, parameters = parameters, visualPrefab = Marks.Activity, offerDescription = offer, activateRadius = 2.3f,
        });
        place.activityPosition = place.Transform;
        o.Add(new RunningBelt { Look = look, Runner = place });
    }

    private sealed class RunningBelt : Behaviour
    {
        private const float
            Stripes = 0.4f, // metres between the stripes on the belt
            RunSpeed = 4.2f; // metres a second at a run

        internal required MeshView Look;
        internal required TreadmillObject Runner;

        private float way;

        protected override void OnFrame()
        {
            if (Runner.Pace > 0) Look["belt"] = way = (way + Runner.Pace * RunSpeed / Stripes * Time.Delta) % 1;
        }
    }
}
