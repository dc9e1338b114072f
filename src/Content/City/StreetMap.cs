/*
 * Turns the roads of a town into a graph of points for finding routes. Each road becomes a chain
 * from its start junction to its end, with points between them if it is long enough. Roads that
 * meet share the point of their junction, which connects the chains.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The middle lines of the streets. The map's route to a place follows them.</summary>
public static class StreetMap
{
    /// <summary>Metres between two points of a curved street.</summary>
    private const float Step = 22;

    public static GpsMap Of(Town town)
    {
        var map = new GpsMap();
        var crossings = new Dictionary<Junction, GpsPoint>();
        foreach (var road in town.Streets.Roads)
        {
            var last = At(road.Start);
            // Rounds down, so 60 metres give 2 pieces of 30. A road under 44 metres stays one
            // piece and gets no points between its ends.
            var pieces = Math.Max(1, (int)(road.Length / Step));
            for (var i = 1; i < pieces; i++)
            {
                var (place, _, height) = road.At(road.Length * i / pieces);
                var point = new GpsPoint { Point = Compass.Turn(new Vector3(place.X, height, place.Y)) };
                map.Add(point);
                Link(last, point);
                last = point;
            }
            Link(last, At(road.End));
        }
        // Link writes only the direction from start to end, so this has to wait until all roads
        // are linked.
        map.FixLinks();
        return map;

        // Reads the index of the target, so a point is added to the map before anything links to
        // it.
        static void Link(GpsPoint from, GpsPoint to) => from.LinkedPointIndexes.Add(to.MapIndex);

        GpsPoint At(Junction junction)
        {
            if (crossings.TryGetValue(junction, out var known)) return known;
            crossings[junction] = known = new GpsPoint { Point = Compass.Turn(new Vector3(junction.Place.X, junction.Height, junction.Place.Y)) };
            map.Add(known);
            return known;
        }
    }
}
