using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>How cash machines are hacked, where they stand and what they pay.</summary>
internal static class CashMachines
{
    /// <summary>Metres from the machine to its user.</summary>
    private const float Ahead = 0.95f;

    /// <summary>The mark lies only in front of the machine. Behind it the camera would have no room.</summary>
    private const float
        MarkAhead = 1.7f, // metres from the machine to the middle of its mark
        Reach = 2.3f; // metres from the middle of the mark to its edge

    /// <summary>It is little money, because there are many machines and each pays again and again.</summary>
    public static StarThresholdContainer Pays => new()
    {
        thresholds = [new(5, Pay(150, 40), Pay(20, 3)), new(40, Pay(250, 40), Pay(35, 3)), new(75, Pay(400, 60), Pay(50, 4))],
    };

    private static readonly ActivityOffer offer = new(Icons.Find("cash"), "Hack the cash machine", useLocalization: true);

    private static readonly AtmParameters parameters = new()
    {
        Time = 15, CriticalDistance = 30,
        score = Curve.Linear((0, 5), (0.4f, 20), (0.6f, 50), (0.8f, 90), (1, 130)),
        scheme = new ComplexAtmScheme
        {
            probableSchemes =
            [
                new(Line((8, 50), (24, 82), (40, 18), (56, 82), (72, 18), (92, 50)), 2),
                new(Line((8, 14), (90, 14), (90, 38), (12, 38), (12, 62), (90, 62), (90, 86)), 1),
                new(Line((8, 86), (30, 86), (30, 16), (54, 16), (54, 64), (76, 64), (76, 30), (92, 30)), 2),
                new(Line((50, 46), (62, 46), (62, 66), (36, 66), (36, 26), (80, 26), (80, 88), (10, 88), (10, 12)), 1),
                new(Line((8, 30), (22, 70), (36, 30), (50, 30), (50, 84), (74, 84), (64, 48), (92, 14)), 2),
            ],
        },
        rewardContainer = new() { worksWithScore = true, starThreshold = Pays },
    };

    /// <summary>Where the user of the nearest machine stands, and the direction in which he faces it.</summary>
    public static Spot Near(float x, float z)
    {
        var machine = TownGrowth.Town.Data.Scenery.Pieces[(int)Piece.Atm]
            .MinBy(one => Vector2.DistanceSquared(new(one.Position.X, -one.Position.Z), new(x, z)));
        return new Spot(machine.Position, machine.Yaw * Maths.ToDegrees + 180).Moved(-Ahead);
    }

    public static void PutBefore(SceneObject machine) => machine.Add("Before it", o => o.At(0, 0, MarkAhead).Add(new AtmObject
    {
        pseudoDynamicObject = machine.Need<PseudoDynamicObject>(), parameters = parameters,
        activityPosition = o.Transform, visualPrefab = Marks.Activity, offerDescription = offer, activateRadius = Reach,
    }));

    /// <summary>Points in hundredths of the screen, counted from its lower left corner.</summary>
    private static SimpleAtmScheme Line(params (float X, float Y)[] points) =>
        new() { defaultSize = new(100), noise = new(3, 4), elements = Array.ConvertAll(points, static point => new Vector2(point.X, point.Y)) };
}
