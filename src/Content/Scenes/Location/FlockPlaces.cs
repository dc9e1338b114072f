/*
 * Places flocks of birds and fish where the town's plan wants them. AddTo picks the heights and
 * ranges for each kind, and Add makes the members, the points they visit and the FlockSpawn that
 * holds both. Birds begin on the ground and fish under water.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.PortMarisol)]
file sealed class FlockPlaces : IShare
{
    public void AddTo(Scene scene)
    {
        // The highest ground on the line counts, so that the birds clear a hill between low
        // points. The line needs at least one point, as Max fails on an empty one.
        foreach (var place in TownGrowth.Town.Plan.All("birds"))
            Add(scene, place, FlockPrototype.Bird, height: place.Line.Max(static point => TownGrowth.Ground.HeightAt(point.X, -point.Y) ?? 0) + 26,
                roam: new(34, 12, 34), scare: 13);
        // The range is 2.2 high, so the points stay between 1.5 and 3.7 below the water level.
        foreach (var place in TownGrowth.Town.Plan.All("fish"))
            Add(scene, place, FlockPrototype.Fish, height: TownGrowth.Town.WaterLevel - 2.6f, roam: new(16, 2.2f, 16), scare: 9);
    }

    /// <param name="height">The height in the world of the points between which the flock moves. It is above the highest ground on the way.</param>
    private static void Add(Scene scene, PlanItem place, FlockPrototype kind, float height, Vector3 roam, float scare)
    {
        // The seed comes from the place, so a flock has the same members at each start.
        var random = new Random((int)place.At.X);
        var (x, z) = (place.At.X, -place.At.Y);
        scene.Add($"{kind}s", o =>
        {
            o.At(x, kind == FlockPrototype.Fish ? height : TownGrowth.Ground.HeightAt(x, z) ?? 0, z);
            // Between 9 and 16 members.
            var members = new Transform[9 + random.Next(8)];
            for (var i = 0; i < members.Length; i++)
            {
                var (dx, dz) = (random.NextSingle() * 9 - 4.5f, random.NextSingle() * 9 - 4.5f);
                // Heights are relative to the flock. A bird gets the ground below itself, so it
                // does not float or sink on a slope, while a fish is up to 0.8 above or below the
                // middle.
                var y = kind == FlockPrototype.Fish ? random.NextSingle() * 1.6f - 0.8f
                    : (TownGrowth.Ground.HeightAt(x + dx, z + dz) ?? o.Transform.Position.Y) - o.Transform.Position.Y;
                members[i] = o.Add("Member").At(dx, y, dz).Turned(0, random.Next(360), 0).Transform;
            }
            // The visited points are children, so the flock's own position is taken off: for birds
            // on ground at 5 and a height of 40, they lie 35 up.
            o.Add(new FlockSpawn
            {
                flockPrototype = kind, spawnPositions = members, spawnInFrustrum = true, // the animals are so small that nobody notices how they appear
                scareBound = new(new(-scare, -4, -scare), new(scare, 8, scare)),
                anchors = [.. place.Line.Select(point => new Anchor(new(-roam / 2, roam / 2),
                    o.Add("Visited").At(point.X - x, height - o.Transform.Position.Y, -point.Y - z).Transform))],
            });
        });
    }
}
