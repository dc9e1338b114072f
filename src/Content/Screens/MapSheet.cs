/*
 * Paints the map from back to front: ground, picture, dimming, circles, names, ways, marks, cross
 * and ruler. A place in the world goes through view.ToView to a share of the view, from 0 at the
 * lower left to 1, and then through the local ToPage to units on the page, where y grows
 * downwards. Paint first writes its aspect and mark size to the MapCanvas, then reads range, turn
 * and middle from it. OnLateFrame asks for a new painting in each frame, so the work in Paint is
 * repeated all the time.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Draws the map and its marks. A <see cref="MapCanvas"/> on the same element decides what is shown.</summary>
public sealed class MapSheet : Visual, IBean
{
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ILocalizationManager words = null!;

    /// <summary>
    /// Made once, so that painting builds no new strings for the numbers beside groups. The index
    /// is the number: counts[7] is "7".
    /// </summary>
    private static readonly string[] counts = [.. Enumerable.Range(0, 100).Select(static count => $"{count}")];

    private MapCanvas view = null!;
    private MapNames? names;

    /// <summary>The size of a mark's plate, in units.</summary>
    public float MarkSize { get; init; } = 32;

    public float Corner { get; init; }

    /// <summary>Whose names are written over the map; null for none.</summary>
    public CityMap? City { get; set; }

    /// <summary>What is written over the map. Names keep clear of it.</summary>
    public Element? Heading { get; set; }

    /// <summary>How much darker the city is drawn, so that marks stand out.</summary>
    public float Dimming { get; init; }

    /// <summary>
    /// Until this has run, view is null and Paint returns without drawing.
    /// </summary>
    protected override void OnStart() => view = Need<MapCanvas>();

    /// <summary>
    /// Marks move, and highlighted ones pulse with the time, so the sheet counts as changed in each
    /// frame.
    /// </summary>
    protected override void OnLateFrame() => Change();

    protected override void Paint(Pen pen, Area place)
    {
        if (view is null || !mapManager.IsHaveMap()) return;
        (view.Aspect, view.MarkSize) = (place.Width / place.Height, MarkSize / place.Height);
        // Units on the page for one unit of the world. MapRange is half of the height in view: a
        // sheet 560 high with a range of 450 gets 560 / 900, about 0.62.
        var scale = place.Height / (2 * view.MapRange);
        // EndCut closes this cut at the end of the method. A return between the two would leave it
        // open.
        pen.Cut(place, Corner);
        pen.Plate(place, Colours.Ink, 0);
        // The model's picture needs both a camera in the view and a picture that exists. Otherwise
        // the painting is used, and with neither the ink plate stays visible.
        if (view.Camera is not null && mapManager.ModelPicture is { } model) pen.Picture(model, place, new Vector4(0, 0, 1, 1));
        else if (mapManager.Painting is { } painting)
        {
            // A turned picture must be large enough to cover the corners.
            var size = view.Turn == 0 ? place.Size : new Vector2(place.Size.Length());
            // Both values are in units of the world, measured from the painting's centre. Divided
            // by its size and moved by 0.5 they become shares of the texture: a middle of 0 and a
            // half of 0.25 sizes give 0.25 to 0.75.
            var (middle, half) = (Compass.OnPlan(view.Middle - painting.CenterPosition), size / scale / 2);
            pen.Picture(painting.Texture, Area.Around(place.Middle, size.X, size.Y),
                new Vector4((middle - half) / painting.Size, (middle.X + half.X) / painting.Size.X, (middle.Y + half.Y) / painting.Size.Y) + new Vector4(0.5f),
                turned: -view.Turn);
        }
        // Darkens only what is painted so far. Circles, names, ways and marks come later and keep
        // their colours.
        if (Dimming > 0) pen.Plate(place, Colours.Ink.Share(Dimming), 0);
        // One scale serves for width and height here, which does not fit an aslant view, so that
        // gets no circles.
        for (var i = 0; i < mapManager.Circles.Count && !view.IsAslant; i++)
        {
            var circle = mapManager.Circles[i];
            var around = Area.Around(OnPage(circle.Position), circle.Radius * 2 * scale, circle.Radius * 2 * scale);
            pen.Plate(around, circle.ColorTint.Share(0.22f), around.Width / 2);
            pen.Ring(around, circle.ColorTint, 2);
        }
        // The search starts at the middle of the view, (0.5, 0.5). If that point itself comes
        // back, aim equals place.Middle, and the code below treats the cross as free of any mark.
        var aim = view.IsCanScroll ? ToPage(mapManager.FindMarkBeside(new(0.5f))) : default;
        var isAiming = view.IsCanScroll;
        var signs = view.Arrange(mapManager.Marks, mapManager.GetHighlitedMarkID(), mapManager.GetUniqueMarkID());
        var hasNames = City is not null && !mapManager.NoMapData();
        if (hasNames)
        {
            // This also holds on the first painting with names, when the field is still null.
            // Later only a change of language makes a new object.
            if (names?.Language != words.GetCurrentLanguageType()) names = new(City!, words);
            names.Signs.Clear();
            foreach (var one in signs) names.Signs.Add(Area.Around(ToPage(one.At), MarkSize, MarkSize));
            // Heading must be set whenever City is. Its corners are brought into this element's
            // space, where y runs the other way, so the max corner gives the top.
            var (min, max) = Heading!.Pixels;
            var (from, to) = (Need<Element>().ToPage(min), Need<Element>().ToPage(max));
            names.Write(pen, place, view, scale, MarkSize * 0.85f, new(from.X, to.Y, to.X, from.Y));
        }
        DrawWays(pen);
        foreach (var one in signs)
        {
            var at = ToPage(one.At);
            Draw(pen, place, one.Mark, at, one.State);
            // A group of 100 or more shows 99, the last text there is. A single mark gets no
            // number.
            if (one.Count > 1) pen.TextAround(counts[Math.Min(one.Count, counts.Length - 1)],
                at + new Vector2(0.52f, -0.34f) * (MarkSize * view.SizeAt(one.At)), Letters.Key, Colours.Cream);
            // The cross is left out when the player's mark is less than 60 units from the middle
            // and the aim rests on no other mark.
            if (one.Mark.Type == MapIconType.PlayerIcon && aim == place.Middle && Vector2.DistanceSquared(at, aim) < 60 * 60) isAiming = false;
        }
        if (isAiming) Aim(pen, aim, aim == place.Middle ? 7 : MarkSize * 0.75f);
        if (hasNames) DrawRuler(pen, place, scale);
        pen.EndCut();

        Vector2 OnPage(Vector3 point) => ToPage(view.ToView(point));

        Vector2 ToPage(Vector2 at) => new(place.Left + at.X * place.Width, place.Bottom - at.Y * place.Height);

        void DrawWays(Pen pen)
        {
            // The && binds first: a map that can scroll shows the ways even while the GPS is
            // inactive, other maps do not.
            if (mapManager.Gps is not { } gps || !gps.IsActive && !view.IsCanScroll) return;
            // The dark edges of all lines come before the colours, so that no edge covers another
            // line where they cross. An edge adds 6 to the width, 3 on each side.
            foreach (var edge in (bool[])[true, false])
                foreach (var line in gps.Lines)
                {
                    if (!line.IsGpsActive) continue;
                    var colour = edge ? Colours.Ink : line.Type == GpsLineType.PlayerMark ? Colours.Sky : Colours.Sun;
                    // The lines are wider on the small map, because drivers only glance at it.
                    var width = line.Width * (view.IsCanScroll ? 1 : 1.5f) + (edge ? 6 : 0);
                    // Each step joins a point to the one before it, so a path with fewer than two
                    // points draws nothing.
                    for (var i = 1; i < line.Path.Count; i++)
                    {
                        var (from, to) = (view.ToView(line.Path[i - 1]), view.ToView(line.Path[i]));
                        pen.Line(ToPage(from), ToPage(to), colour, width * view.SizeAt((from + to) / 2));
                    }
                }
        }
    }

    private void Draw(Pen pen, Area place, MapMark mark, Vector2 at, SpriteState state)
    {
        // A finished mark loses its own colour here, so the test for Colours.Sun further down no
        // longer makes it a goal.
        var (look, colour) = (mark.SpritePack, mark.IsDone ? Colours.Quiet : mark.Color);
        // The first arm that fits decides, so a zoomed icon with an OrderValue of 5 or more gets
        // the last one. A highlighted mark swings between 1.18 and 1.42 times MarkSize. Away works
        // with the logarithm of the distance: 0.95 at one MapRange, 0.55 at ten.
        var size = MarkSize * state switch
        {
            SpriteState.HighlightedIcon => 1.3f + 0.12f * MathF.Sin(Time.UnscaledNow * 5),
            SpriteState.ZoomedIcon when look.OrderValue < 5 => 0.7f,
            SpriteState.Arrow => Away(mark.Position),
            _ => view.SizeAt(view.ToView(mark.Position)),
        };
        if (state == SpriteState.Arrow)
        {
            // The direction has to be found before the clamp moves the mark inwards, to 24 units
            // from the edge for a MarkSize of 32. On a map that can scroll it leads from the mark
            // to its true place, on others from the middle to the mark.
            var inner = place.Inset(MarkSize * 0.75f);
            // A mark at the edge has an arrow that points to its place outside the view.
            var away = view.IsCanScroll ? (view.ToView(mark.Position) * new Vector2(1, -1) + Vector2.UnitY) * place.Size
                + new Vector2(place.Left, place.Top) - at : at - place.Middle;
            at = Vector2.Clamp(at, new(inner.Left, inner.Top), new(inner.Right, inner.Bottom));
            // Because y grows downwards, Atan2(x, -y) gives 0 degrees for up and 90 for right.
            pen.Icon(Icons.Find("sign-away"), at + Vector2.Normalize(away) * (size * 0.58f), size * 0.83f,
                colour, MathF.Atan2(away.X, -away.Y) * Maths.ToDegrees);
        }
        if (look.Shape == MapShape.Bare)
        {
            // Bare marks get no plate. A larger icon in ink behind them serves as an edge, and
            // only the player's icon turns, by his heading less the turn of the map.
            var isPlayer = mark.Type == MapIconType.PlayerIcon;
            var turned = isPlayer ? Maths.ToEuler(mark.Rotation).Y - view.Turn : 0;
            // The lower tip of a pin marks its place.
            if (!isPlayer) at -= new Vector2(0, size * 0.45f);
            pen.Icon(Icons.Find(isPlayer ? "here-edge" : "pin"), at, size * 1.36f, Colours.Ink, turned);
            pen.Icon(Icons.Find(look.Sprite), at, size * (isPlayer ? 1.3f : 1.1f), colour, turned);
            return;
        }
        if (look.Shape == MapShape.Dot)
        {
            pen.Icon(Icons.Find(PlateOf(look.Shape)), at, size * 0.52f, Colours.Ink);
            pen.Icon(Icons.Find(PlateOf(look.Shape)), at, size * 0.38f, colour);
            return;
        }
        if (state == SpriteState.Unique)
            pen.Icon(Icons.Find("sign-away"), at - new Vector2(0, size * (0.95f + 0.08f * MathF.Sin(Time.UnscaledNow * 4))), size * 0.5f, Colours.Sun, 180);
        // Marks of goals are yellow. The others are drawn on a dark plate.
        var isGoal = colour == Colours.Sun || state is SpriteState.HighlightedIcon or SpriteState.Unique;
        // Two plates of the same shape leave an edge of (1.24 - 1.08) / 2 = 0.08 sizes on each
        // side.
        var plate = Icons.Find(PlateOf(look.Shape));
        pen.Icon(plate, at, size * 1.24f, isGoal ? Colours.Ink : colour.Share(0.85f));
        pen.Icon(plate, at, size * 1.08f, isGoal ? Colours.Sun : Colours.Ink);
        pen.Icon(Icons.Find(look.Sprite), at, size * (look.Shape == MapShape.Diamond ? 0.52f : 0.64f), isGoal ? Colours.Ink : colour);
    }

    /// <summary>The size of a mark whose place is outside the view. It gets smaller with the distance, down to little more than half.</summary>
    private float Away(Vector3 place) =>
        Maths.Lerp(0.95f, 0.55f, MathF.Log10(MathF.Max(1, ((place - view.Middle) with { Y = 0 }).Length() / view.MapRange)));

    /// <summary>Draws a ruler for distances, and an arrow to the north.</summary>
    private void DrawRuler(Pen pen, Area place, float scale)
    {
        // Keeps the ruler at a handy length: at a scale of 0.62, 200 metres take 124 units, where
        // 500 would take 310.
        var metres = scale > 1.1f ? 100 : scale > 0.6f ? 200 : 500;
        var (from, to) = (new Vector2(place.Left + Space.Edge + 50, place.Bottom - 130),
            new Vector2(place.Left + Space.Edge + 50 + metres * scale, place.Bottom - 130));
        foreach (var (colour, width) in ((Colour, float)[])[(Colours.Ink.Share(0.6f), 7), (Colours.Cream, 3)])
        {
            pen.Line(from, to, colour, width);
            foreach (var end in (Vector2[])[from, to]) pen.Line(end, end - new Vector2(0, 8), colour, width);
        }
        pen.TextAround($"{metres} {words.Translate("MetresShort")}", (from + to) / 2 - new Vector2(0, 20), Letters.Key, Colours.Cream);
        var north = from - new Vector2(38, 4);
        pen.Icon(Icons.Find("here"), north, 40, Colours.Cream);
        pen.TextAround(words.Translate("NorthShort"), north - new Vector2(0, 26), Letters.Key, Colours.Cream);
    }

    /// <summary>Draws the cross in the middle. A key chooses the place below it.</summary>
    private static void Aim(Pen pen, Vector2 middle, float inner)
    {
        // Each stroke is 10 long and begins at inner, so an inner of 24 gives strokes from 24 to
        // 34. The wider ink goes first and stays visible as an edge.
        foreach (var (colour, width) in ((Colour, float)[])[(Colours.Ink.Share(0.7f), 6), (Colours.Cream, 2.5f)])
            foreach (var way in (Vector2[])[Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY])
                pen.Line(middle + way * inner, middle + way * (inner + 10), colour, width);
    }

    private static string PlateOf(MapShape shape) => shape switch
    {
        MapShape.Square => "sign-square",
        MapShape.Diamond => "sign-diamond",
        MapShape.Shield => "sign-shield",
        _ => "sign-round",
    };
}
