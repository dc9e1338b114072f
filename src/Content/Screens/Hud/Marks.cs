namespace Ostrel.Zelkor.Content;

/// <summary>Finds room for the screen's marks: clear of the corners, of the row of keys between them, and what is out of sight also of the player and of each other.</summary>
internal sealed class RoomForMarks(params Element[] panels) : Behaviour, IBean
{
    /// <summary>So high the keys reach, and so far a mark stays away from everything, in units of the canvas.</summary>
    private const float Keys = 100, Gap = 10;

    /// <summary>Metres up to the player's hair, and his half width as a share of that.</summary>
    private const float Tall = 1.8f, HalfWidth = 0.25f;

    /// <summary>More marks in a row than are ever shown.</summary>
    private const int Tries = 8;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Where the player is seen, and the marks that have found their place in this frame. In pixels.</summary>
    private readonly List<(Vector2 Min, Vector2 Max)> taken = [];
    private Element[]? all;
    private int frame = -1;

    /// <summary>How far a mark has to move from its place to be read, to the right and up, in units of the canvas.</summary>
    /// <param name="isOutOfSight">It stands at the edge for want of a better place. What is seen has its mark where it is.</param>
    public Vector2 Find(Element place, bool isOutOfSight)
    {
        var (unit, screen, (min, max)) = (place.Transform.Scale.X, place.Canvas!.Screen, place.Pixels);
        var move = new Vector2(MathF.Max(0, -min.X) - MathF.Max(0, max.X - screen.X), 0);
        move.Y = Lift(min + move, max + move, unit, screen);
        if (!isOutOfSight) return move / unit;
        BeginFrame();
        // Once it goes to one side it goes on there, past everything, as long as that is in the picture.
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

    /// <summary>Pixels up to where neither keys nor a corner cover it.</summary>
    private float Lift(Vector2 min, Vector2 max, float unit, Vector2 screen)
    {
        var up = MathF.Max(0, (Keys + Gap) * unit - min.Y);
        // Radio and guns belong to the vehicles' own panels, which lie beside this one, and so does what can be begun here.
        all ??=
        [
            .. panels, .. Object.Parent!.FindAll<DrivingView>(inactive: true).Select(static view => view.radioPanel.Object.Parent!.Need<Element>()),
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

/// <summary>Puts the sign of a mark where there is room for it, beside its place if need be.</summary>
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
