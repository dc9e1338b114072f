namespace Ostrel.Zelkor.Content;

/// <summary>Turns the town's networks into the graphs that the game reads.</summary>
public static class RoadMaps
{
    /// <summary>Lanes with the numbers that they have in the town, then the parking places at the kerbs.</summary>
    public static RoadMap OfCars(Town town)
    {
        var map = new RoadMap();
        var lanes = town.Networks.Lanes;
        foreach (var lane in lanes)
        {
            var ahead = lane.Links.Count > 0 ? lanes[lane.Links[0]].Place - lane.Place : default;
            var slope = ahead.Length() > 1 ? ahead.Y / new Vector2(ahead.X, ahead.Z).Length() : 0;
            map.Add(new RoadPoint
            {
                Spawner = lane.Flags.HasFlag(LaneFlags.Spawn),
                Parking = false,
                IsCrossing = lane.Flags.HasFlag(LaneFlags.Junction),
                Point = lane.Place,
                Rotation = Maths.LookRotation(new(lane.Direction.X, slope, lane.Direction.Y)),
                SpeedLimit = lane.Speed,
                LinkedPointIndexes = [.. lane.Links],
            });
        }
        // Nothing leads on from parking places. A car faces the next point, so parked cars would stand askew.
        foreach (var place in town.Spawns.Where(static spawn => spawn.Kind == "parking"))
            map.Add(new RoadPoint { Point = place.Place, Rotation = Maths.Euler(0, place.Yaw * Maths.ToDegrees, 0) });
        return map;
    }

    /// <summary>
    /// One point for each direction from which somebody comes to a place, so that he goes on from there and does not turn round; then the posts.
    /// </summary>
    public static RoadMap OfPedestrians(Town town)
    {
        var map = new RoadMap();
        var feet = town.Networks.Foot;
        var numbers = new Dictionary<(int From, int To), int>();
        for (var to = 0; to < feet.Count; to++)
            foreach (var from in feet[to].Links) numbers[(from, to)] = numbers.Count;
        foreach (var (from, to) in numbers.Keys)
        {
            var here = feet[to];
            var next = here.Links.Where(link => link != from).DefaultIfEmpty(from).ToList();
            map.Add(new RoadPoint
            {
                Parking = false,
                Point = here.Place,
                IsCrossing = here.OtherSide == from,
                Rotation = Maths.LookRotation((feet[next[0]].Place - here.Place) with { Y = 0 }),
                // Links along the same side of the road are repeated, so that most people stay there.
                LinkedPointIndexes = [.. next.SelectMany(link => Enumerable.Repeat(numbers[(to, link)], link == here.OtherSide ? 1 : 2))],
            });
        }
        foreach (var post in Posts.In(town)) map.Add(post);
        return map;
    }
}
