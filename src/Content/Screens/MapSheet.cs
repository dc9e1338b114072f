namespace Ostrel.Zelkor.Content;

/// <summary>The city from above with everything that is marked on it, as a <see cref="MapCanvas"/> on the same element shows it.</summary>
public sealed class MapSheet : Visual, IBean
{
    /// <summary>Below this many units to a metre, names of single places would only be in the way.</summary>
    private const float ScaleForPlaces = 0.75f;

    [Inject] private IMapManager mapManager = null!;

    private readonly List<(MapMark Mark, Vector2 At, SpriteState State)> shown = [];
    private MapCanvas view = null!;

    /// <summary>What is shown below the marks.</summary>
    public CityMap? City { get; set; }

    /// <summary>Of a mark's plate, in units.</summary>
    public float MarkSize { get; init; } = 32;

    public float Corner { get; init; }
    public bool HasNames { get; init; }

    /// <summary>Dims the city, so that marks stand out.</summary>
    public float Dimming { get; init; }

    protected override void OnStart() => view = Need<MapCanvas>();

    protected override void OnLateFrame() => Change();

    protected override void Paint(Pen pen, Area place)
    {
        if (view is null || City is null) return;
        (view.Aspect, view.MarkSize) = (place.Width / place.Height, MarkSize / place.Height);
        var scale = place.Height / (2 * view.MapRange);
        pen.Cut(place, Corner);
        pen.Plate(place, Colours.Ink, 0);
        // Large enough for the corners however it is turned.
        var size = view.Turn == 0 ? place.Size : new Vector2(place.Size.Length());
        pen.Picture(City.Picture, Area.Around(place.Middle, size.X, size.Y), City.Around(Compass.OnPlan(view.Middle), size / scale), turned: -view.Turn);
        if (Dimming > 0) pen.Plate(place, Colours.Ink.Share(Dimming), 0);
        foreach (var circle in mapManager.Circles)
        {
            var around = Area.Around(OnPage(circle.Position), circle.Radius * 2 * scale, circle.Radius * 2 * scale);
            pen.Plate(around, circle.ColorTint.Share(0.22f), around.Width / 2);
            pen.Ring(around, circle.ColorTint, 2);
        }
        if (HasNames) WriteNames(pen, scale);
        DrawWays(pen);
        Gather(place);
        foreach (var (mark, at, state) in shown) Draw(pen, place, mark, at, state);
        if (view.IsCanScroll && !shown.Exists(one => one.Mark.Type == MapIconType.PlayerIcon && Vector2.DistanceSquared(one.At, place.Middle) < 60 * 60)) Aim(pen, place.Middle);
        pen.EndCut();

        Vector2 OnPage(Vector3 point) => view.ToView(point) is var at ? new(place.Left + at.X * place.Width, place.Bottom - at.Y * place.Height) : default;

        void WriteNames(Pen pen, float scale)
        {
            var isNear = scale > ScaleForPlaces;
            foreach (var (name, at) in City!.Districts) Write(pen, name, OnPage(at), isNear ? Letters.Heading : Letters.Key, Colours.Cream.Share(isNear ? 0.35f : 0.8f));
            if (!isNear) return;
            foreach (var (name, at) in City.Places) Write(pen, name, OnPage(at) + new Vector2(0, MarkSize * 0.85f), Letters.Small, Colours.Cream);
        }

        void DrawWays(Pen pen)
        {
            if (mapManager.Gps is not { } gps || !gps.IsActive && !view.IsCanScroll) return;
            foreach (var edge in (bool[])[true, false])
                foreach (var line in gps.Lines)
                {
                    if (!line.IsGpsActive) continue;
                    var colour = edge ? Colours.Ink : line.Type == GpsLineType.PlayerMark ? Colours.Sky : Colours.Sun;
                    for (var i = 1; i < line.Path.Count; i++) pen.Line(OnPage(line.Path[i - 1]), OnPage(line.Path[i]), colour, line.Width + (edge ? 6 : 0));
                }
        }

        void Gather(Area place)
        {
            shown.Clear();
            var (highlighted, unique) = (mapManager.GetHighlitedMarkID(), mapManager.GetUniqueMarkID());
            foreach (var mark in mapManager.Marks)
                if (view.StateOf(mark, highlighted, unique) is not SpriteState.None and var state) shown.Add((mark, OnPage(mark.Position), state));
            shown.Sort(static (one, other) => one.Mark.SpritePack.OrderValue.CompareTo(other.Mark.SpritePack.OrderValue));
            MoveApart();
        }
    }

    private static void Write(Pen pen, string name, Vector2 at, Lettering letters, Colour colour)
    {
        foreach (var (x, y) in ((int, int)[])[(-1, -1), (1, -1), (-1, 1), (1, 1)]) pen.TextAround(name, at + new Vector2(x, y) * 1.6f, letters, Colours.Ink.Share(colour.Opacity / 255f * 0.7f));
        pen.TextAround(name, at, letters, colour);
    }

    /// <summary>Signs that cover each other give way a little. The player stays where he is.</summary>
    private void MoveApart()
    {
        if (!view.IsCanZoom) return;
        var room = MarkSize * 0.8f;
        for (var i = shown.Count - 1; i > 0; i--)
            for (var j = i - 1; j >= 0; j--)
            {
                var way = shown[i].At - shown[j].At;
                if (way.LengthSquared() >= room * room || shown[i].Mark.SpritePack.Shape == MapShape.Bare || shown[j].Mark.SpritePack.Shape == MapShape.Bare) continue;
                var push = (way == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(way)) * ((room - way.Length()) / 2);
                shown[i] = shown[i] with { At = shown[i].At + push };
                shown[j] = shown[j] with { At = shown[j].At - push };
            }
    }

    private void Draw(Pen pen, Area place, MapMark mark, Vector2 at, SpriteState state)
    {
        var look = mark.SpritePack;
        var size = MarkSize * (state == SpriteState.HighlightedIcon ? 1.3f + 0.12f * MathF.Sin(Time.UnscaledNow * 5) : 1);
        if (state == SpriteState.Arrow)
        {
            var inner = place.Inset(MarkSize * 0.75f);
            var away = at - place.Middle;
            at = Vector2.Clamp(at, new(inner.Left, inner.Top), new(inner.Right, inner.Bottom));
            pen.Icon(Icons.Find("sign-away"), at + Vector2.Normalize(away) * (MarkSize * 0.42f), MarkSize * 0.6f, look.Color, MathF.Atan2(away.X, -away.Y) * Maths.ToDegrees);
        }
        if (look.Shape == MapShape.Bare)
        {
            var isPlayer = mark.Type == MapIconType.PlayerIcon;
            var turned = isPlayer ? Maths.ToEuler(mark.Rotation).Y - view.Turn : 0;
            pen.Icon(Icons.Find(isPlayer ? "here-edge" : "pin"), at, size * 1.36f, Colours.Ink, turned);
            pen.Icon(Icons.Find(look.Sprite), at, size * (isPlayer ? 1.3f : 1.1f), look.Color, turned);
            return;
        }
        if (look.Shape == MapShape.Dot || state == SpriteState.ZoomedIcon && look.OrderValue < 5)
        {
            pen.Icon(Icons.Find(PlateOf(look.Shape)), at, size * 0.52f, Colours.Ink);
            pen.Icon(Icons.Find(PlateOf(look.Shape)), at, size * 0.38f, look.Color);
            return;
        }
        // What one aims for is bright, everything else lies on ink.
        var isGoal = look.Color == Colours.Sun || state is SpriteState.HighlightedIcon or SpriteState.Unique;
        var plate = Icons.Find(PlateOf(look.Shape));
        pen.Icon(plate, at, size * 1.24f, isGoal ? Colours.Ink : look.Color.Share(0.85f));
        pen.Icon(plate, at, size * 1.08f, isGoal ? Colours.Sun : Colours.Ink);
        pen.Icon(Icons.Find(look.Sprite), at, size * (look.Shape == MapShape.Diamond ? 0.52f : 0.64f), isGoal ? Colours.Ink : look.Color);
    }

    /// <summary>Where keys alone set a mark.</summary>
    private static void Aim(Pen pen, Vector2 middle)
    {
        foreach (var (colour, width) in ((Colour, float)[])[(Colours.Ink.Share(0.7f), 6), (Colours.Cream, 2.5f)])
            foreach (var way in (Vector2[])[Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY]) pen.Line(middle + way * 7, middle + way * 17, colour, width);
    }

    private static string PlateOf(MapShape shape) => shape switch
    {
        MapShape.Square => "sign-square",
        MapShape.Diamond => "sign-diamond",
        MapShape.Shield => "sign-shield",
        _ => "sign-round",
    };
}
