namespace Ostrel.Zelkor.Content;

/// <summary>Puts a rail behind the pavement where a main road ends near the water. It holds cars that have braked too late.</summary>
public sealed class CrashBarriers(Town city, CityBuilder build)
{
    /// <summary>A road that turns off by fewer degrees than this counts as a continuation.</summary>
    private const float StraightOn = 40;

    /// <summary>Metres, measured from a junction.</summary>
    private const float
        Near = 150, // a barrier is needed if the water is nearer
        Reach = 40; // how far the barrier reaches to each side

    /// <summary>In metres.</summary>
    private const float
        Behind = 0.5f, // from the edge of the pavement to the barrier
        Piece = 4, // how long each piece is
        BentBack = 1.6f; // how far its ends are bent back, so that nothing hits them head-on

    /// <summary>Metres by which a pavement may be wider at a junction.</summary>
    private const float Widest = 9;

    /// <summary>In metres.</summary>
    private const float
        Passage = 0.7f, // free room on each side of a footway; too narrow for a car
        Shortest = 0.4f; // the length of the shortest piece

    private const uint Red = 0xD8452F, White = 0xF4EDE1;

    private readonly Roadways roadways = new(city);
    private readonly List<(Vector2 From, Vector2 To)> footways = [
        .. city.Networks.Foot.SelectMany(point => point.Links.Select(other => (Compass.OnPlan(point.Place), Compass.OnPlan(city.Networks.Foot[other].Place))))];

    public void Build()
    {
        foreach (var junction in city.Streets.Junctions.Where(static junction => junction.Roads.Count > 2))
        {
            var legs = junction.Legs();
            foreach (var (road, away) in legs)
            {
                if (!road.Kind.IsMain && road.Level != Level.Under || road.Water.To > 0 || !LeadsToWater(junction.Place, -away)) continue;
                if (legs.Exists(leg => Vector2.Dot(leg.Away, -away) > MathF.Cos(StraightOn * Maths.ToRadians))) continue;
                foreach (var (across, way) in legs)
                    if (across != road && across.Level == Level.Ground)
                        Guard(across, across.Start == junction, Vector2.Dot(Shapes.TurnRight(way), -away) > 0 ? 1 : -1);
            }
        }
    }

    private bool LeadsToWater(Vector2 from, Vector2 way)
    {
        for (float at = 0; at < Near; at += 6)
            if (!Shapes.Contains(city.Streets.Land, from + way * at)) return true;
        return false;
    }

    /// <param name="side">Seen from the junction: 1 for the right side of the road, −1 for the left.</param>
    private void Guard(Road road, bool fromStart, int side)
    {
        var edge = road.Kind.Half + road.Kind.Pavement + Behind;
        var before = PlaceAt(0);
        for (var i = 1; i * Piece <= MathF.Min(Reach, road.Length); i++)
        {
            var next = PlaceAt(i * Piece);
            if (IsFree(before) && IsFree(next)) PutBetweenWalkers(before, next, i % 2 == 0 ? Red : White);
            before = next;
        }

        Vector2 PlaceAt(float metres)
        {
            var (place, right) = StreetScenery.Across(road, fromStart ? metres : road.Length - metres);
            var bent = BentBack * Maths.Clamp01((metres - Reach) / (2 * Piece) + 1);
            var (middle, outwards) = (new Vector2(place.X, place.Z), new Vector2(right.X, right.Z) * (fromStart ? side : -side));
            // At a junction the pavement is wider, so the barrier moves outwards.
            var away = edge;
            while (away < edge + Widest && !IsBehindPavement(middle + outwards * (away - Behind))) away += 0.25f;
            return middle + outwards * (away + bent);
        }

        bool IsFree(Vector2 place) => !roadways.HasOther(road, new(place.X, 0, place.Y)) && IsBehindPavement(place);

        bool IsBehindPavement(Vector2 place) => city.Blocks.Exists(block => block.District is null && Shapes.Contains(block.Inner, place));
    }

    private void PutBetweenWalkers(Vector2 from, Vector2 to, uint colour)
    {
        var (length, way) = (Vector2.Distance(from, to), Vector2.Normalize(to - from));
        var begin = 0f;
        // A footway that crosses at a slant needs a wider gap. One that passes close to this piece may need a part of it, too.
        foreach (var (open, close) in footways.Where(line => Shapes.Cross(from - way * Piece, to + way * Piece, line.From, line.To, out _, out _))
            .Select(line =>
        {
            Shapes.Cross(from, to, line.From, line.To, out var share, out _);
            var half = Passage / MathF.Max(0.4f, MathF.Abs(Shapes.Cross(way, Vector2.Normalize(line.To - line.From))));
            return (share * length - half, share * length + half);
        }).Order())
        {
            if (MathF.Min(open, length) - begin > Shortest) Put(from + way * begin, from + way * MathF.Min(open, length), colour);
            begin = MathF.Max(begin, close);
        }
        if (length - begin > Shortest) Put(from + way * begin, to, colour);
    }

    private void Put(Vector2 from, Vector2 to, uint colour)
    {
        build.At((from + to) / 2, Shapes.Yaw(Shapes.TurnRight(to - from)), Town.KerbHeight)
            .Barricade(Content.Piece.CrashBarrier, Vector2.Distance(from, to), colour);
    }
}
