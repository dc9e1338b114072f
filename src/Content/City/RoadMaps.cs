namespace Ostrel.Zelkor.Content;

/// <summary>The town's networks in the form in which everybody in the game reads them.</summary>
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
        // Nothing leads on from them, or cars would stand askew: they look where they go.
        foreach (var place in town.Spawns.Where(static spawn => spawn.Kind == "parking"))
            map.Add(new RoadPoint { Point = place.Place, Rotation = Maths.Euler(0, place.Yaw * Maths.ToDegrees, 0) });
        return map;
    }

    public static RoadMap OfPedestrians(Town town)
    {
        var map = new RoadMap();
        var points = town.Networks.Foot;
        foreach (var point in points)
        {
            var ahead = point.Links.Count > 0 ? points[point.Links[0]].Place - point.Place : Vector3.UnitZ;
            map.Add(new RoadPoint
            {
                Parking = false,
                Point = point.Place,
                Rotation = Maths.LookRotation(ahead with { Y = 0 }),
                LinkedPointIndexes = [.. point.Links],
            });
        }
        return map;
    }
}
