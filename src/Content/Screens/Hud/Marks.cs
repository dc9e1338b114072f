namespace Ostrel.Zelkor.Content;

/// <summary>
/// Finds room for marks on the screen. They do not cover the corners and the row of keys. Marks
/// of things out of view do not cover the player or each other, either.
/// </summary>
internal sealed class RoomForMarks(params Element[] panels) : Behaviour, IBean
{
    /// <summary>In units of the canvas:</summary>
    private const float
        Keys = 100, // the height of the row of keys
        Gap = 10; // between a mark and everything else
    private const float
        Tall = 1.8f, // the player's height in metres
        HalfWidth = 0.25f; // half of the player's width, as a share of his height

    /// <summary>How many times a mark tries the next place if one is taken. There are never so many marks in a row.</summary>
    private const int Tries = 8;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>The areas of the player and of the marks that have found their place in this frame, in pixels.</summary>
    private readonly List<(Vector2 Min, Vector2 Max)> taken = [];
    private Element[]? all;
    private int frame = -1;

    /// <summary>How far a mark has to move to the right and up, in units of the canvas, so that it can be read.</summary>
    /// <param name="isOutOfSight">Whether the mark is at the edge because its thing is out of view. Other marks stay at their thing.</param>
    public Vector2 Find(Element place, bool isOutOfSight)
    {
        var (unit, screen, (min, max)) = (place.Transform.Scale.X, place.Canvas!.Screen, place.Pixels);
        var move = new Vector2(MathF.Max(0, -min.X) - MathF.Max(0, max.X - screen.X), 0);
        move.Y = Lift(min + move, max + move, unit, screen);
        if (!isOutOfSight) return move / unit;
        BeginFrame();
        // A mark that has begun to move to one side goes on to that side, unless it would leave the screen.
        var goesLeft = (bool?)null;
        for (var tries = Tries; tries > 0 && FindTaken(min + move, max + move) is { } other; tries--)
        {
            var (left, right) = (other.Min.X - Gap * unit - max.X, other.Max.X + Gap * unit - min.X);
            goesLeft ??= move.X - left < right - move.X;
            if (goesLeft.Value ? min.X + left < 0 : max.X + right > screen.X) goesLeft = !goesLeft;
            move.X = goesLeft.Value ? left : right;
            move.Y = Lift(min + move with { Y = 0 }, max + move with { Y = 0 }, unit, screen);
        }
        taken.Add((min + move, max + move));
        return move / unit;
    }

    /// <summary>How many pixels a mark has to move up, so that it is not covered by the keys or a corner.</summary>
    private float Lift(Vector2 min, Vector2 max, float unit, Vector2 screen)
    {
        var up = MathF.Max(0, (Keys + Gap) * unit - min.Y);
        // The panels of guns with the radio below them and of offers belong to other screens, so they are added here.
        all ??=
        [
            .. panels, .. Object.Parent!.FindAll<VehicleBaseView>(inactive: true).Select(static view => view.mainShootButton.Parent!.Parent!.Need<Element>()),
            .. Object.Parent!.FindAll<ActivityOfferPanel>(inactive: true).Select(static offer => offer.panel),
        ];
        foreach (var panel in all)
        {
            if (!panel.Object.IsActiveInHierarchy || panel.Size.Y < 1) continue;
            var (from, to) = panel.Pixels;
            if (max.X <= from.X || min.X >= to.X || min.Y + up >= to.Y + Gap * unit || max.Y + up <= from.Y - Gap * unit) continue;
            up = from.Y > screen.Y - to.Y ? from.Y - Gap * unit - max.Y : to.Y + Gap * unit - min.Y;
        }
        return up;
    }

    private (Vector2 Min, Vector2 Max)? FindTaken(Vector2 min, Vector2 max)
    {
        foreach (var other in taken)
            if (max.X > other.Min.X && min.X < other.Max.X && max.Y > other.Min.Y && min.Y < other.Max.Y) return other;
        return null;
    }

    private void BeginFrame()
    {
        if (frame == World.Clock.Frame) return;
        frame = World.Clock.Frame;
        taken.Clear();
        var feet = playerManager.GetPlayerPosition();
        var (low, high) = (cameraManager.WorldToScreenPoint(feet), cameraManager.WorldToScreenPoint(feet + new Vector3(0, Tall, 0)));
        if (low.Z <= 0) return;
        var half = (high.Y - low.Y) * HalfWidth;
        taken.Add((new(low.X - half, low.Y), new(low.X + half, high.Y)));
    }
}

/// <summary>Moves the sign of a mark to a place where there is room for it.</summary>
internal sealed class BesidePanels : Behaviour
{
    private MarkArrows? arrows;

    protected override void OnLateFrame()
    {
        if (Object.FindUp<RoomForMarks>() is not { } room) return;
        arrows ??= Object.Find<MarkArrows>(inactive: true)!;
        var move = room.Find(Object.Parent!.Need<Element>(), arrows.Side != TurnSide.None);
        Need<Element>().Nudge(move.X, move.Y);
    }
}
