namespace Ostrel.Zelkor.Content;

/// <summary>Turns the town's networks into the graphs that the game uses.</summary>
public static class RoadMaps
{
    /// <summary>The points of all lanes, in the order of the town, followed by the parking places.</summary>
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
        // Parking places have no links. A car is turned towards the point that is linked to its own, so with a link it would be parked askew.
        foreach (var place in town.Spawns.Where(static spawn => spawn.Kind == "parking"))
            map.Add(new RoadPoint { Point = place.Place, Rotation = Maths.Euler(0, place.Yaw * Maths.ToDegrees, 0) });
        return map;
    }

    /// <summary>
    /// Each place has one point for every direction from which people arrive, so that they walk on and do not turn round. The places of people who stand
    /// there follow at the end.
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
                // Links along the same side of the road are listed several times, so that most people choose them.
                LinkedPointIndexes = [.. next.SelectMany(link => Enumerable.Repeat(numbers[(to, link)], link == here.OtherSide ? 1 : 2))],
            });
        }
        foreach (var post in Posts.In(town)) map.Add(post);
        return map;
    }
}
