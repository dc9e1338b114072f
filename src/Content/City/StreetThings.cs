namespace Ostrel.Zelkor.Content;

/// <summary>Puts things on the pavements that are fun to run into: phone boxes and kiosks in town, crates and barrels where people work.</summary>
public sealed class StreetThings(Town city, CityBuilder build, Roadways roadways)
{
    private const float Gap = 31;

    /// <summary>Metres from the middle of a hole in the road to the middle of the next parked car.</summary>
    private const float GapForWorks = 5.5f;

    private readonly Dictionary<(int, int), int> groups = [];

    /// <summary>Each side of each road has its own random numbers, so that a change to one side does not change the others.</summary>
    public void Place(Road road, float side, float from, float to, string style)
    {
        var random = new Random((int)(road.Length * 64) * 2 + (side > 0 ? 1 : 0));
        var kind = road.Kind;
        if (kind.Parking > 0 && to - from > 50 && random.Next(16) == 0) RoadWorks(road, side, float.Lerp(from, to, 0.35f + 0.3f * random.NextSingle()), to - 8);
        if (kind.Pavement < 3) return;
        for (var at = from + Gap * (0.3f + 0.4f * random.NextSingle()); at < to - 6; at += Gap * (0.7f + 0.6f * random.NextSingle()))
        {
            if (kind.IsMain && MathF.Abs(at - StreetScenery.BusStopAt(from, to, side)) < 5) continue;
            var (place, right) = StreetScenery.Across(road, at);
            // The things stand along the walls, away from lamps and trees at the kerb.
            var wall = place + right * side * (kind.Half + kind.Pavement - 0.75f) + new Vector3(0, Town.KerbHeight, 0);
            var s = build.At(new(wall.X, wall.Z), MathF.Atan2(-right.X * side, -right.Z * side), wall.Y);
            if (!HasRoom(wall) || !roadways.HasPavement(wall)) continue;
            var spot = new StreetSpot(style, random.Next(10), kind);
            StreetThing.All.FirstOrDefault(thing => thing.StandsAt(spot))?.Place(s, random);
        }
    }

    /// <summary>Whether there are fewer than two groups of things within thirty metres. If there were more, they would appear too late.</summary>
    private bool HasRoom(Vector3 place)
    {
        var square = ((int)MathF.Floor(place.X / 30), (int)MathF.Floor(place.Z / 30));
        return (groups[square] = groups.GetValueOrDefault(square) + 1) <= 2;
    }

    /// <summary>A hole in the parking lane, with barriers at its ends and cones along it, in the next gap between the cars.</summary>
    private void RoadWorks(Road road, float side, float at, float last)
    {
        while (at < last && build.Parked.Exists(car => Vector3.DistanceSquared(car, Middle(at)) < GapForWorks * GapForWorks)) at++;
        if (at >= last) return;
        var ((_, right), middle) = (StreetScenery.Across(road, at), Middle(at));
        city.Spawns.RemoveAll(spawn => spawn.Kind == "parking" && Vector3.DistanceSquared(spawn.Place, middle) < GapForWorks * GapForWorks);
        var s = build.At(new(middle.X, middle.Z), MathF.Atan2(-right.X * side, -right.Z * side), middle.Y);
        s.Detail(0, 0, 0, 4.2f, 0.05f, 1.5f, 0x7A5A40);
        s.Detail(0, 0.04f, 0, 2.9f, 0.03f, 0.9f, 0x3E3430);
        foreach (var x in (float[])[-2.8f, 2.8f]) s.Add(Piece.Barrier, x, 0, 0, turn: MathF.PI / 2);
        foreach (var x in (float[])[-1.2f, 1.2f]) s.Add(Piece.Cone, x, 0, 1.15f);

        Vector3 Middle(float at)
        {
            var (place, right) = StreetScenery.Across(road, at);
            return place + right * side * (road.Kind.HalfLanes + road.Kind.Parking / 2 + 0.1f);
        }
    }
}
