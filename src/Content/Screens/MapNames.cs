namespace Ostrel.Zelkor.Content;

/// <summary>
/// Writes the names on the large map: wide ones for districts and waters, and others along the roads. Names of places appear only on an enlarged map.
/// </summary>
internal sealed class MapNames(CityMap city, ILocalizationManager words)
{
    /// <summary>The names of places are shown from this scale on, in units for each metre.</summary>
    private const float ScaleForPlaces = 0.75f;

    /// <summary>In metres.</summary>
    private const float
        RoadNameEvery = 620, // between two names of the same road
        NarrowestRoad = 13; // narrower roads have no names, because the letters would not fit

    private static readonly Lettering road = Letters.Key with { Spacing = 0.6f }, water = Letters.Label with { Spacing = 7 },
    far = Letters.Key with { Spacing = 1.5f };
    private static readonly Lettering near = Letters.Heading with { Spacing = 9 };
    private static readonly Colour waterBlue = new(0x9CC4E4), roadInk = new(0x2B3050);

    /// <summary>If the middle of a district is taken, its name moves up or down by this many lines.</summary>
    private static readonly float[] lines = [0, -1.2f, 1.2f, -2.4f, 2.4f, -3.6f, 3.6f];

    private readonly (string Name, Vector3 Place)[]
        seas = [.. city.Seas.Select(sea => (Wide(sea.Name, words), sea.Place))],
        districts = [.. city.Districts.Select(district => (Wide(district.Name, words), district.Place))],
        places = [.. city.Places.Select(place => (words.Translate(place.Name), place.Place))];

    private readonly MapWay[] ways = [.. city.Ways.Select(way => way with { Name = way.IsWater ? Wide(way.Name, words) : words.Translate(way.Name) })];
    private readonly List<Area> taken = [];

    public LanguageType Language { get; } = words.GetCurrentLanguageType();

    /// <summary>The areas of the map's signs, which names must not use.</summary>
    public List<Area> Signs { get; } = [];

    /// <param name="scale">Units for each metre.</param>
    /// <param name="below">Units from the middle of a mark to the name below it.</param>
    /// <param name="heading">A part of the page on which no name is written.</param>
    public void Write(Pen pen, Area page, MapCanvas view, float scale, float below, Area heading)
    {
        taken.Clear();
        taken.Add(heading);
        var isNear = scale > ScaleForPlaces;
        foreach (var (name, at) in seas)
        {
            var (letters, middle) = (isNear ? near : water, OnPage(page, view, at));
            if (IsFree(RoomFor(name, middle, letters), taken)) WriteAt(pen, page, name, middle, letters, waterBlue.Share(0.55f));
        }
        // Earlier names have priority. Names outside the view count, too. Otherwise names at the edge would appear and disappear.
        if (isNear)
            foreach (var (name, at) in places)
            {
                var place = OnPage(page, view, at);
                if (!TakeBeside(name, place, below, out var middle)) continue;
                if (!page.Contains(place)) continue;
                pen.Plate(Area.Around(place, 11, 11), Colours.Ink, 5.5f);
                pen.Plate(Area.Around(place, 6, 6), Colours.Cream, 3);
                WriteWithEdge(pen, name, middle, Letters.Small, Colours.Cream);
            }
        foreach (var (name, at) in districts)
        {
            var (letters, middle) = (isNear ? near : far, OnPage(page, view, at));
            if (!TakeLine(name, middle, letters, isClear: true, out var place) && !TakeLine(name, middle, letters, isClear: false, out place)) continue;
            if (isNear) WriteAt(pen, page, name, place, letters, Colours.Cream.Share(0.3f));
            else if (page.Contains(place)) WriteWithEdge(pen, name, place, letters, Colours.Cream.Share(0.85f));
        }
        foreach (var way in ways)
        {
            var letters = way.IsWater ? water : road;
            var length = letters.Measure(way.Name) / scale;
            if (way.Width * scale < NarrowestRoad || length > way.Length * 0.8f) continue;
            var count = Math.Max(1, (int)(way.Length / RoadNameEvery));
            for (var i = 0; i < count; i++) WriteAlong(pen, page, way, letters, (i + 0.5f) * way.Length / count - length / 2, scale, view);
        }
    }

    /// <summary>In capitals. Turkish has an i with a dot and one without, both in small letters and in capitals.</summary>
    private static string Wide(string name, ILocalizationManager words)
    {
        var text = words.Translate(name);
        if (text != name && words.GetCurrentLanguageType() is LanguageType.Tr) text = text.Replace('i', 'İ').Replace('ı', 'I');
        return text.ToUpperInvariant();
    }

    private static Vector2 OnPage(Area page, MapCanvas view, Vector3 place) =>
        view.ToView(place) is var at ? new(page.Left + at.X * page.Width, page.Bottom - at.Y * page.Height) : default;

    private void WriteAlong(Pen pen, Area page, MapWay way, Lettering letters, float from, float scale, MapCanvas view)
    {
        if (!HasRoom()) return;
        Span<char> letter = stackalloc char[1];
        foreach (var sign in way.Name)
        {
            letter[0] = sign;
            var width = letters.Measure(letter) / scale;
            var (place, ahead) = way.At(from + width / 2);
            from += width;
            var at = OnPage(page, view, new(place.X, 0, -place.Y));
            if (page.Contains(at))
                pen.TextAround(letter, at, letters, way.IsWater ? waterBlue.Share(0.8f) : roadInk, MathF.Atan2(ahead.Y, ahead.X) * Maths.ToDegrees);
        }

        bool HasRoom()
        {
            var length = letters.Measure(way.Name) / scale;
            for (var part = 0f; part <= 1; part += 0.25f)
            {
                var (place, _) = way.At(from + length * part);
                if (!IsFree(Area.Around(OnPage(page, view, new(place.X, 0, -place.Y)), letters.Size, letters.Size), taken)) return false;
            }
            return true;
        }
    }

    private static void WriteAt(Pen pen, Area page, string name, Vector2 at, Lettering letters, Colour colour)
    {
        if (page.Inset(-letters.Measure(name) / 2, -letters.Size).Contains(at)) pen.TextAround(name, at, letters, colour);
    }

    private static void WriteWithEdge(Pen pen, string name, Vector2 at, Lettering letters, Colour colour)
    {
        foreach (var (x, y) in ((int, int)[])[(-1, -1), (1, -1), (-1, 1), (1, 1)])
            pen.TextAround(name, at + new Vector2(x, y) * 1.6f, letters, Colours.Ink.Share(colour.Opacity / 255f * 0.7f));
        pen.TextAround(name, at, letters, colour);
    }

    /// <summary>Finds room for a name below its place, or on another side of it if a sign covers that.</summary>
    private bool TakeBeside(string name, Vector2 place, float below, out Vector2 middle)
    {
        var beside = Letters.Small.Measure(name) / 2 + below / 2;
        foreach (var way in (ReadOnlySpan<Vector2>)[new(0, below), new(0, -below), new(beside, 0), new(-beside, 0)])
        {
            middle = place + way;
            if (IsFree(RoomFor(name, middle, Letters.Small), Signs) && Take(name, middle, Letters.Small)) return true;
        }
        middle = place + new Vector2(0, below);
        return Take(name, middle, Letters.Small);
    }

    /// <param name="isClear">Whether the name must also keep clear of signs.</param>
    private bool TakeLine(string name, Vector2 middle, Lettering letters, bool isClear, out Vector2 place)
    {
        foreach (var line in lines)
        {
            place = middle + new Vector2(0, line * letters.Size);
            if ((!isClear || IsFree(RoomFor(name, place, letters), Signs)) && Take(name, place, letters)) return true;
        }
        place = middle;
        return false;
    }

    private static Area RoomFor(string name, Vector2 at, Lettering letters) => Area.Around(at, letters.Measure(name) + 8, letters.Size * 1.05f);

    private bool Take(string name, Vector2 at, Lettering letters)
    {
        var room = RoomFor(name, at, letters);
        if (!IsFree(room, taken)) return false;
        taken.Add(room);
        return true;
    }

    private static bool IsFree(Area room, List<Area> taken)
    {
        foreach (var other in taken)
            if (room.Left < other.Right && room.Right > other.Left && room.Top < other.Bottom && room.Bottom > other.Top) return false;
        return true;
    }
}
