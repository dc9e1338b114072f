using System.Runtime.InteropServices;

namespace Ostrel.Zelkor.Mission;

/// <summary>How the map's camera looks at the model.</summary>
public enum MapCameraState
{
    /// <summary>From straight above, without perspective.</summary>
    Ortho = 0,

    /// <summary>Aslant, from behind the player.</summary>
    Perspective = 1,
}

/// <summary>A view of the map on some screen: how much of the city it shows, and what the player may do with it.</summary>
public sealed class MapCanvas : Behaviour, IBean, IFocusHandler
{
    /// <summary>Marks are small in views that are wider than this share of the widest one.</summary>
    private const float ZoomThreshold = 0.5f;

    /// <summary>The least distance between two signs, as a share of their size.</summary>
    private const float Apart = 1.1f;

    /// <summary>How a camera that looks aslant stands: its angle downwards, and its distance behind the middle.</summary>
    private const float MeshCameraXRotation = 45, MeshCameraRangeShare = 0.5f, MeshCameraAdditionalCenterOffset = 5;

    /// <summary>The nearest point that can be projected, and the farthest one below the horizon, as shares of the camera's height.</summary>
    private const float NearestDepth = 0.05f, Horizon = 0.98f;

    /// <summary>The height above the model from which the camera looks straight down. Nothing on the model is as high.</summary>
    private const float FlatCameraHeight = 10;

    /// <summary>The camera mode in which the view shows a model.</summary>
    internal MapCameraState preferedCameraState;

    /// <summary>Metres from the middle of the view to its upper edge. If the camera looks aslant, they are its height above the model instead.</summary>
    internal float mapRange = 250;

    internal bool rotateMap, drawArrowsWhenOffscreen, canScroll, canZoom;

    [Inject] private IMapManager mapManager = null!;

    private readonly List<ShownMark> shown = [];

    public bool IsCanScroll => canScroll;
    public bool IsCanZoom => canZoom;

    /// <summary>The view's width divided by its height. The code that draws the view sets it.</summary>
    public float Aspect { get; set; } = 1;

    /// <summary>The size of a mark as a share of the view's height.</summary>
    public float MarkSize { get; set; } = 0.05f;

    public Vector3 Middle { get; private set; }

    /// <summary>The direction that is up in the view, in degrees from north.</summary>
    public float Turn { get; private set; }

    public float MapRange { get; private set; } = 250;

    /// <summary>The camera that draws the model for this view. While it is null, the view paints a flat picture.</summary>
    public CameraView? Camera { get; internal set; }

    /// <summary>Whether the view shows the model aslant.</summary>
    public bool IsAslant => Camera is not null && preferedCameraState == MapCameraState.Perspective;

    public void OnFocus() => mapManager.MapCanvasInFocus(this);
    public void OnFocusLost() => mapManager.MapCanvasLostFocus(this);

    /// <summary>Panels that lie over the view, from 0 to 1 as in <see cref="ToView"/>.</summary>
    internal List<(Vector2 Min, Vector2 Max)> Covered { get; } = [];

    /// <summary>Shows the surroundings of a place, up to this range in metres.</summary>
    public void Show(Vector3 middle, float range, float turn)
    {
        (Middle, MapRange, Turn) = (middle, range, turn);
        if (Camera is null) return;
        Camera.FlatSize = IsAslant ? 0 : range;
        if (IsAslant)
        {
            var behind = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, turn, 0)) * CameraOffset;
            Camera.Transform.Place((middle - behind) with { Y = MapManager.YPosition + range }, Maths.Euler(MeshCameraXRotation, turn, 0));
        }
        else Camera.Transform.Place(middle with { Y = MapManager.YPosition + FlatCameraHeight }, Maths.Euler(90, turn, 0));
    }

    /// <summary>Where a place appears in the view: 0 to 1 from the left and from below. Places outside the view have values beyond that.</summary>
    public Vector2 ToView(Vector3 place)
    {
        var (sin, cos) = MathF.SinCos(Turn * Maths.ToRadians);
        var way = place - Middle;
        var (aside, ahead) = (way.X * cos - way.Z * sin, way.X * sin + way.Z * cos);
        if (!IsAslant) return new Vector2(0.5f) + new Vector2(aside / Aspect, ahead) / (2 * MapRange);
        ahead += CameraOffset;
        // Places behind the camera count as right before it. So their arrows point to the correct side.
        var depth = MathF.Max(ahead + MapRange, MapRange * NearestDepth);
        return new Vector2(0.5f) + new Vector2(aside * MathF.Sqrt(2) / Aspect, ahead - MapRange) / (2 * Tall * depth);
    }

    /// <summary>
    /// The size of a mark at this place of the view, as a share of the player's. From aslant, distant marks are smaller, but not as small as if they lay on
    /// the ground.
    /// </summary>
    public float SizeAt(Vector2 at)
    {
        return IsAslant ? Maths.Clamp(Size(at.Y) / Size(ToView(Middle).Y), 0.5f, 1) : 1;

        float Size(float up) => (1.2f + up) * (1 - (2 * up - 1) * Tall);
    }

    public Vector3 ToWorld(Vector2 point)
    {
        var (sin, cos) = MathF.SinCos(Turn * Maths.ToRadians);
        var way = (point - new Vector2(0.5f)) * new Vector2(Aspect, 1) * 2;
        if (IsAslant)
        {
            var up = MathF.Min(way.Y * Tall, Horizon);
            var ahead = MapRange * (1 + up) / (1 - up);
            way = new(way.X * Tall * (ahead + MapRange) / MathF.Sqrt(2), ahead - CameraOffset);
        }
        else way *= MapRange;
        return Middle + new Vector3(way.X * cos + way.Y * sin, 0, way.Y * cos - way.X * sin);
    }

    /// <summary>Metres from the middle to the point below a camera that looks aslant.</summary>
    private float CameraOffset => MapRange * MeshCameraRangeShare + MeshCameraAdditionalCenterOffset;

    /// <summary>Half the height of the visible area, one metre before the camera.</summary>
    private float Tall => MathF.Tan(Camera!.FieldOfView / 2 * Maths.ToRadians);

    /// <summary>
    /// The marks as this view shows them; later ones are drawn on top. Signs that would cover each other are moved apart, but the player's
    /// mark, his destination and marks of places stay. The next call overwrites the result.
    /// </summary>
    public ReadOnlySpan<ShownMark> Arrange(IReadOnlyList<MapMark> marks, int highlighted, int unique)
    {
        shown.Clear();
        for (var i = 0; i < marks.Count; i++)
        {
            var mark = marks[i];
            var state = StateOf(mark, highlighted, unique);
            if (state == SpriteState.None) continue;
            // Of equal marks the older one stays below; otherwise they would flicker.
            var at = shown.Count;
            while (at > 0 && shown[at - 1].Mark.SpritePack.OrderValue > mark.SpritePack.OrderValue) at--;
            shown.Insert(at, new(mark, ToView(mark.Position), state));
        }
        Join();
        if (canZoom) MoveApart();
        StepAside();
        return CollectionsMarshal.AsSpan(shown);
    }

    private SpriteState StateOf(MapMark mark, int highlighted, int unique)
    {
        if (!mark.IsActive) return SpriteState.None;
        if (drawArrowsWhenOffscreen && ToView(mark.Position) is var at && (at.X is < 0.06f or > 0.94f || at.Y is < 0.08f or > 0.92f))
        {
            if (mark.SpritePack.ArrowWhenOffscreen) return SpriteState.Arrow;
            // From aslant, half of the city would crowd at the upper edge.
            if (IsAslant && at.Y > 0.92f) return SpriteState.None;
        }
        if (mark.ID != -1 && mark.ID == highlighted) return SpriteState.HighlightedIcon;
        if (mark.ID != -1 && mark.ID == unique) return SpriteState.Unique;
        return canZoom && MapRange > MapManager.MaxRangeWithZoom * ZoomThreshold * 1.5f ? SpriteState.ZoomedIcon : SpriteState.Icon;
    }

    /// <summary>
    /// The oldest of several marks that lie close together stands for all of them. On the small map, a mark outside the view cannot stand for others.
    /// </summary>
    private void Join()
    {
        var (state, room, shape) = (canZoom ? SpriteState.ZoomedIcon : SpriteState.Icon, MarkSize * (canZoom ? 2.2f : 1.6f), new Vector2(Aspect, 1));
        for (var i = 0; i < shown.Count; i++)
        {
            if (shown[i] is not { Mark.SpritePack.Joins: true } one || one.State != state || !canZoom && one.At is not { X: > 0 and < 1, Y: > 0 and < 1 })
                continue;
            for (var j = shown.Count - 1; j > i; j--)
            {
                if (shown[j].State != state || shown[j].Mark.Type != one.Mark.Type) continue;
                if (((shown[j].At - one.At) * shape).LengthSquared() >= room * room) continue;
                shown[i] = shown[i] with { Count = shown[i].Count + 1 };
                shown.RemoveAt(j);
            }
        }
    }

    /// <summary>
    /// Keeps panels from hiding a mark that gets an arrow when it is outside the view. The mark moves to the side of the panel that is
    /// nearer to the middle.
    /// </summary>
    private void StepAside()
    {
        var half = MarkSize / Aspect;
        for (var i = 0; i < shown.Count; i++)
            foreach (var (min, max) in Covered)
            {
                var one = shown[i];
                if (!one.Mark.SpritePack.ArrowWhenOffscreen || one.At.X <= min.X - half || one.At.X >= max.X + half || one.At.Y <= min.Y || one.At.Y >= max.Y)
                    continue;
                var beside = min.X + max.X > 1 ? min.X - half : max.X + half;
                shown[i] = one with { At = one.At with { X = beside }, State = MathF.Abs(one.At.X - beside) > 2 * half ? SpriteState.Arrow : one.State };
            }
    }

    private void MoveApart()
    {
        var (room, shape) = (MarkSize * Apart, new Vector2(Aspect, 1));
        for (var i = shown.Count - 1; i > 0; i--)
            for (var j = i - 1; j >= 0; j--)
            {
                var (one, other) = (CanMove(shown[i]), CanMove(shown[j]));
                var way = (shown[i].At - shown[j].At) * shape;
                if (!one && !other || way.LengthSquared() >= room * room) continue;
                var push = (way.LengthSquared() < 1e-8f ? Vector2.UnitX : Vector2.Normalize(way)) * (room - way.Length()) / shape / (one && other ? 2 : 1);
                if (one) shown[i] = shown[i] with { At = shown[i].At + push };
                if (other) shown[j] = shown[j] with { At = shown[j].At - push };
            }
    }

    private static bool CanMove(ShownMark one) => one.Mark.ID != -1 && one.Mark.Type is not (MapIconType.PlayerIcon or MapIconType.UserMark);
}
