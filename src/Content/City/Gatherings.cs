using Clipper2Lib;

namespace Ostrel.Zelkor.Content;

/// <summary>Finds places where people can stand about without being in the way.</summary>
internal static class Gatherings
{
    /// <summary>Metres between two such places along a pavement.</summary>
    private const float Gap = 26;

    /// <summary>Metres between two places at one wall of a lane. The places at the other wall are shifted, so that nobody stands opposite.</summary>
    private const float GapInLane = 17;

    /// <summary>Metres from the water to the line along which people walk on the sand.</summary>
    private const float Walk = 11.5f;

    /// <summary>Places before the fronts of the houses.</summary>
    public static void FindAlongStreets(Town city)
    {
        var number = 0;
        foreach (var road in city.Streets.Roads.Where(static road => road.Level == Level.Ground && road.Kind.Pavement > 3))
            foreach (var side in (float[])[1, -1])
                for (float at = road.StartGap + 7 + number * 13 % 19, end = road.Length - road.EndGap - 6; at < end; at += Gap)
                {
                    var (place, direction, height) = road.At(at);
                    if (at > road.Water.From - 4 && at < road.Water.To + 4) continue;
                    var outwards = Shapes.TurnRight(direction) * side;
                    var spot = place + outwards * (road.Kind.Half + road.Kind.Pavement - 0.85f);
                    number++;
                    if (city.Occupied.IsFree(spot, 0.75f))
                        city.Spawns.Add(new Spawn("gathering", new(spot.X, height + Town.KerbHeight, spot.Y), Shapes.Yaw(-outwards)));
                }
    }

    /// <summary>Places in the narrow lanes of the old town, where there is room only at the walls.</summary>
    public static void FindInLanes(Town city)
    {
        foreach (var road in city.Streets.Roads.Where(static road => road.Level == Level.Ground && road.Kind is { HasPavement: true, Pavement: <= 3 }))
            foreach (var side in (float[])[1, -1])
                for (float at = road.StartGap + (side > 0 ? 4 : 4 + GapInLane / 2), end = road.Length - road.EndGap - 3; at < end; at += GapInLane)
                {
                    var (place, direction, height) = road.At(at);
                    var outwards = Shapes.TurnRight(direction) * side;
                    var spot = place + outwards * (road.Kind.Half + road.Kind.Pavement - 0.65f);
                    city.Spawns.Add(new Spawn("wall", new(spot.X, height + Town.KerbHeight, spot.Y), Shapes.Yaw(-outwards)));
                }
    }

    /// <summary>Police watch the great bridges, one at each end.</summary>
    public static void FindOnBridges(Town city)
    {
        foreach (var road in city.Streets.Roads.Where(static road => road.Bridge is "cables" or "arches"))
            foreach (var (at, side) in ((float, float)[])[(road.Water.From + 3, 1), (road.Water.To - 3, -1)])
            {
                var (place, direction, height) = road.At(at);
                var outwards = Shapes.TurnRight(direction) * side;
                var spot = place + outwards * (road.Kind.Half + road.Kind.Pavement - 0.85f);
                city.Spawns.Add(new Spawn("bridge", new(spot.X, height + Town.KerbHeight, spot.Y), Shapes.Yaw(-outwards)));
            }
    }

    /// <summary>Leaves out places that are blocked by steps, columns or other things.</summary>
    public static void LeaveOutBlocked(Town city)
    {
        var (built, things) = (new Occupied(), new Occupied());
        foreach (var solid in city.Data.Solids)
            if (solid.Low < 2.2f && solid.High > Town.KerbHeight + 0.3f) built.Add(solid.Lot);
        foreach (var piece in StreetThing.All.Select(static thing => thing.Piece).Concat([Piece.Bush, Piece.Post]))
            foreach (var thing in city.Data.Scenery.Pieces[(int)piece]) things.Add(new Lot(new(thing.Position.X, thing.Position.Z), new(0.5f), 0));
        foreach (var spot in city.Spawns)
            if (spot.Kind == "treadmill") things.Add(new Lot(new(spot.Place.X, spot.Place.Z), new(1), 0));
        city.Spawns.RemoveAll(spot => RoomFor(spot) is > 0 and var room && new Vector2(spot.Place.X, spot.Place.Z) is var at
            && !(built.IsFree(at, room) && things.IsFree(at, room)));

        static float RoomFor(in Spawn spot) => spot.Kind switch { "gathering" or "swimmer" or "bather" => 0.6f, "wall" => 0.62f, _ => 0 };
    }

    /// <summary>Finds places for people in the water and at its edge, and the lines along which people walk on the sand.</summary>
    /// <param name="coast">The shore, with the land on the right.</param>
    public static void FindOnBeach(Town city, PathD beach, Vector2[] coast, Func<Vector2, float> height)
    {
        var line = new List<Vector2>();
        var number = 0;
        for (float at = 0, length = Shapes.Length(coast); at < length; at += 9, number++)
        {
            var (shore, direction) = Shapes.Along(coast, at);
            var inland = Shapes.TurnRight(direction);
            Vector3 At(float far) => (shore + inland * far) is var p ? new(p.X, height(p), p.Y) : default;
            if (!Shapes.Contains(beach, shore + inland * 16) || !city.Occupied.IsFree(shore + inland * Walk, 0.8f))
            {
                Lead();
                continue;
            }
            line.Add(shore + inland * Walk);
            var yaw = Shapes.Yaw(-inland) + number * 1.7f;
            if (number % 3 != 1) city.Spawns.Add(new Spawn("swimmer", At(-12 - number * 7 % 11) with { Y = city.WaterLevel }, yaw));
            if (number % 3 == 1) city.Spawns.Add(new Spawn("bather", At(2 + number % 4), yaw));
            if (number % 4 == 2) city.Spawns.Add(new Spawn("bather", At(Walk - 2.5f - number % 3), Shapes.Yaw(-inland)));
        }
        Lead();

        void Lead()
        {
            if (line.Count > 3) city.BeachWalks.Add(([.. line], height));
            line.Clear();
        }
    }
}
