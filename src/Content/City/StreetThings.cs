namespace Ostrel.Zelkor.Content;

/// <summary>Puts what is fun to run into on the pavements: phone boxes and kiosks in town, crates and barrels where people work.</summary>
public sealed class StreetThings(Town city, CityBuilder build, Roadways roadways)
{
    private const float Gap = 31;

    private readonly Dictionary<(int, int), int> groups = [];

    private static readonly uint[] paints = [0x2F9C95, 0xE2503A, 0xF2C14E, 0x3E6C8F, 0xF4EDE1];

    /// <summary>Each side of each road has its own luck, so that a change here moves nothing else.</summary>
    public void Place(Road road, float side, float from, float to, string style)
    {
        var random = new Random((int)(road.Length * 64) * 2 + (side > 0 ? 1 : 0));
        var kind = road.Kind;
        if (kind.Parking > 0 && to - from > 50 && random.Next(16) == 0) RoadWorks(road, side, float.Lerp(from, to, 0.35f + 0.3f * random.NextSingle()));
        if (kind.Pavement < 3) return;
        for (var at = from + Gap * (0.3f + 0.4f * random.NextSingle()); at < to - 6; at += Gap * (0.7f + 0.6f * random.NextSingle()))
        {
            if (kind.IsMain && MathF.Abs(at - StreetScenery.BusStopAt(from, to, side)) < 5) continue;
            var (place, right) = StreetScenery.Across(road, at);
            // Along the walls, clear of lamps and trees at the kerb.
            var wall = place + right * side * (kind.Half + kind.Pavement - 0.75f) + new Vector3(0, Town.KerbHeight, 0);
            var s = build.At(new(wall.X, wall.Z), MathF.Atan2(-right.X * side, -right.Z * side), wall.Y);
            if (!HasRoom(wall) || !roadways.HasPavement(wall)) continue;
            switch (style, random.Next(10))
            {
                case ("tower" or "midrise" or "deco", 0): s.Add(Piece.PhoneBox, 0, 0, 0); break;
                case ("tower" or "midrise" or "deco" or "loft", 1): s.Add(Piece.Vending, 0, 0, 0); break;
                case ("tower" or "deco", 2) when kind.Pavement > 4: s.Add(Piece.Kiosk, 0, 0, 0.1f); break;
                case ("midrise" or "deco" or "loft", 2): s.Add(Piece.FruitStall, 0, 0, -0.1f); break;
                case ("loft" or "industry", 3): s.Add(Piece.Skip, 0, 0, 0); break;
                case ("loft" or "industry", 4): Crates(s, random); break;
                case ("industry" or "loft", 5 or 6): Barrels(s, random); break;
                case ("suburb", 0 or 1 or 2 or 3): Fence(s, random); break;
                case ("suburb", 4) or ("tower" or "midrise", 3): s.Add(Piece.Letterbox, 0, 0, 0); break;
                case ("tower" or "deco" or "midrise", 4 or 5): city.Planters.Add(new("planter", s.Point(0, 0, 0), s.Yaw)); break;
                case ("tower" or "deco" or "midrise", 6 or 7): Cafe(s, random); break;
                case ("tower" or "deco" or "midrise" or "loft", 8): s.Add(Piece.MenuBoard, 0, 0, 0, 1, 0xF2A88F, MathF.PI / 2); break;
                case ("midrise" or "loft" or "deco", 9): Bicycles(s, random); break;
            }
        }
    }

    /// <summary>At most two groups on thirty metres square: the more there are, the later they wake when the player comes.</summary>
    private bool HasRoom(Vector3 place)
    {
        var square = ((int)MathF.Floor(place.X / 30), (int)MathF.Floor(place.Z / 30));
        return (groups[square] = groups.GetValueOrDefault(square) + 1) <= 2;
    }

    /// <summary>Tables before the window.</summary>
    private static void Cafe(Site s, Random random)
    {
        var paint = paints[random.Next(paints.Length)];
        for (var i = 0; i < 2; i++) s.Add(Piece.CafeTable, i * 2.5f - 1.25f, 0, -0.08f, 1, paint, 0.2f * random.NextSingle());
    }

    private static void Bicycles(Site s, Random random)
    {
        for (var i = random.Next(1, 3); i > 0; i--)
        {
            s.Add(Piece.Bicycle, i * 0.75f - 1.5f, 0, 0, 1, paints[random.Next(paints.Length)], 0.5f);
            s.Lattice(i * 0.75f - 1.3f, 0, 0, 0.06f, 0.75f, 0.7f, 0x4A5A60, Pattern.Railing);
        }
    }

    private static void Crates(Site s, Random random)
    {
        for (var i = random.Next(2, 4); i > 0; i--) s.Add(Piece.Crate, i * 1.15f - 2.4f, 0, -0.1f * random.Next(3), turn: random.NextSingle() * 0.5f);
    }

    private static void Barrels(Site s, Random random)
    {
        for (var i = random.Next(2, 5); i > 0; i--)
            s.Add(i == 2 ? Piece.RedBarrel : Piece.Barrel, i * 0.68f - 1.6f, 0, i % 2 * 0.45f - 0.2f, turn: random.NextSingle() * 6);
    }

    private static void Fence(Site s, Random random)
    {
        for (var i = random.Next(2, 4); i > 0; i--) s.Add(Piece.WoodFence, i * 2.05f - 4, 0, -0.5f);
    }

    /// <summary>A hole in the parking lane, with barriers at its ends and cones along it.</summary>
    private void RoadWorks(Road road, float side, float at)
    {
        var (place, right) = StreetScenery.Across(road, at);
        var middle = place + right * side * (road.Kind.HalfLanes + road.Kind.Parking / 2 + 0.1f);
        var s = build.At(new(middle.X, middle.Z), MathF.Atan2(-right.X * side, -right.Z * side), middle.Y);
        s.Detail(0, 0, 0, 4.2f, 0.05f, 1.5f, 0x7A5A40);
        s.Detail(0, 0.04f, 0, 2.9f, 0.03f, 0.9f, 0x3E3430);
        foreach (var x in (float[])[-2.8f, 2.8f]) s.Add(Piece.Barrier, x, 0, 0, turn: MathF.PI / 2);
        for (var i = 0; i < 4; i++) s.Add(Piece.Cone, i * 1.5f - 2.25f, 0, 1.15f);
    }
}
