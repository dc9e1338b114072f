/*
 * Holds the marks and circles that the map draws, and the rules for which of them are hidden,
 * clickable or highlighted. Callers have to repeat SetMapIcon and SetMapIconCircle, because
 * Expire, which OnFrame runs first, drops what was not refreshed in time. Marks with ID −1 and the
 * player's own mark are exempt and stay until they are removed or the location is unloaded. The
 * mark of centerTargetID is looked up again in each frame, and the rest of the class centres the
 * view on it.
 */
using static Ostrel.Zelkor.Mission.MapIconType;

namespace Ostrel.Zelkor.Mission;

/// <summary>The marks on the map. Each manager refreshes its own marks for as long as they are needed.</summary>
public sealed partial class MapManager
{
    private const float IconLifeTime = 0.5f, CirclesLifeTime = 0.2f;

    /// <summary>Metres from the player at which his own mark disappears.</summary>
    private const float HideUserMarkDistance = 47;

    /// <summary>
    /// The ray for the player's mark starts at this height and runs twice as far, from 90 down to
    /// −90, so it ends above YPosition (−100), where the model lies.
    /// </summary>
    private const float VeryHigh = 90;

    /// <summary>Runtime ids of a mission are never negative.</summary>
    private const int UserMarkID = -2;

    internal MapSpritePack[] mapSpritesPack = [];

    private readonly List<MapMark> mapMarks = [];
    private readonly List<MapCircle> mapCircles = [];
    /// <summary>
    /// May hold a type more than once. HideIcons adds an entry and ShowIcons takes one away, so a
    /// type hidden twice stays hidden until it is shown twice.
    /// </summary>
    private readonly List<MapIconType> hidedIconTypes = [];

    private readonly List<MapIconType> allowedToClickIconTypes =
    [
        StartQuestPoint, QuestLine1, QuestLine2, QuestLine3, QuestLine4, QuestLine5, QuestLine6, QuestLine7,
        QuestLine8, QuestLine9, UserMark, MapIconType.Property,
        QuestLineCarSpy, QuestLineCarTheft, PropertyWithRevenue, Casino,
    ];

    private int centerTargetID = -1, highlitedMarkID = -1, uniqueMarkID = -1;
    private MapMark? centerMapMark, userMark;

    public IReadOnlyList<MapMark> Marks => mapMarks;
    public IReadOnlyList<MapCircle> Circles => mapCircles;

    public void SetMapIcon(int id, MapIconType iconType, Vector3 position, Quaternion rotation)
    {
        // Many marks share ID −1, so that ID adds a new mark each time instead of moving one. The
        // first colour change is spread by ID: 10 & 7 is 2, which gives 1 + 0.5 seconds from now.
        if ((id == -1 ? null : Find(id)) is not { } mark) mapMarks.Add(mark = new MapMark(id) { LastChangeColorTime = Time.UnscaledNow + 1 + (id & 7) / 4f });
        if (mark.SpritePack is null || mark.Type != iconType)
        {
            mark.SpritePack = SpritesOf(iconType);
            (mark.Type, mark.IsActive) = (iconType, !hidedIconTypes.Contains(iconType));
        }
        (mark.Position, mark.Rotation, mark.LastUpdateTime) = (position, rotation, Time.Now);
    }

    public void RemoveMapIcon(int id)
    {
        // With −1, Find would return whichever of the sharing marks comes first.
        if (id != -1 && Find(id) is { } mark) mapMarks.Remove(mark);
    }

    public void SetMarkDone(int id)
    {
        // The flag lives on the mark itself, so a mark that expires and is set again starts as not
        // done.
        if (Find(id) is { } mark) mark.IsDone = true;
    }

    private MapSpritePack SpritesOf(MapIconType type) =>
        Array.Find(mapSpritesPack, pack => pack.Type == type) ?? throw new KeyNotFoundException($"Not found map sprite for type '{type}'.");

    public bool IsShownNear(MapIconType type, Vector3 place, float metres)
    {
        // Hidden marks count too, and the distance includes height.
        foreach (var mark in mapMarks)
            if (mark.Type == type && Vector3.Distance(mark.Position, place) < metres) return true;
        return false;
    }

    public void SetMapIconCircle(int id, Vector3 position, float radius, Colour col)
    {
        MapCircle? circle = null;
        foreach (var known in mapCircles)
            if (known.ID == id) circle = known;
        if (circle is null) mapCircles.Add(circle = new MapCircle(id));
        (circle.Position, circle.Radius, circle.ColorTint, circle.LastUpdateTime) = (position, radius, col, Time.Now);
    }

    /// <summary>
    /// The mark need not exist yet: the ID is kept, and Expire finds the mark once it is there.
    /// </summary>
    public void SetCenterTarget(int id)
    {
        (centerTargetID, centerMapMark) = (id, Find(id));
    }

    public void SetUserMark(Vector2 viewportPoint)
    {
        var place = MapViewportToWorldXZ(new(viewportPoint, 0));
        if (Physics.Ray(place with { Y = VeryHigh }, -Vector3.UnitY, 2 * VeryHigh, out var ground, worldLayerMask)) place = ground.Point;
        // The fixed ID makes a second call move the existing mark. Find has to come after this,
        // since the first call creates it.
        SetMapIcon(UserMarkID, UserMark, place, Quaternion.Identity);
        userMark = Find(UserMarkID);
        Gps?.SetNewDestination(place, GpsLineType.PlayerMark);
    }

    public void RemoveUserMark()
    {
        if (userMark is null) return;
        mapMarks.Remove(userMark);
        userMark = null;
        Gps?.DeleteDestination(GpsLineType.PlayerMark);
    }

    public bool GetPressedMark(Vector3 viewPortPosition, out MapIconType type, out int id)
    {
        // Rely on the returned bool, not on the ID, because −1 is also the ID of real marks.
        var pressed = activeMapCanvas is null ? null : GetClickableMark(activeMapCanvas, new(viewPortPosition.X, viewPortPosition.Y));
        (type, id) = pressed is null ? (None, -1) : (pressed.Type, pressed.ID);
        return pressed is not null;
    }

    public Vector2 FindMarkBeside(Vector2 viewportPoint)
    {
        if (activeMapCanvas is not { } view) return viewportPoint;
        // Distances are in heights of the view, hence the factor Aspect on X. With MarkSize 0.05
        // the limit is 0.09; at Aspect 2, a mark 0.04 to the side is 0.08 away and is taken, one
        // at 0.05 is not.
        var (best, nearest) = (viewportPoint, view.MarkSize * 1.8f);
        foreach (var (mark, at, _, _) in view.Arrange(mapMarks, highlitedMarkID, uniqueMarkID))
        {
            var distance = ((at - viewportPoint) * new Vector2(view.Aspect, 1)).Length();
            if (distance < nearest && allowedToClickIconTypes.Contains(mark.Type)) (best, nearest) = (at, distance);
        }
        return best;
    }

    public void HideIcons(List<MapIconType> types)
    {
        hidedIconTypes.AddRange(types);
        ShowOrHide();
    }

    public void ShowIcons(List<MapIconType> types)
    {
        foreach (var type in types) hidedIconTypes.Remove(type);
        ShowOrHide();
    }

    public void ResetHidedIcons()
    {
        hidedIconTypes.Clear();
        ShowOrHide();
    }

    public void AddAllowedToClickIconType(MapIconType type)
    {
        // Without duplicates, a single Remove is enough to forbid the type again.
        if (!allowedToClickIconTypes.Contains(type)) allowedToClickIconTypes.Add(type);
    }

    public void RemoveAllowedToClickIconType(MapIconType type) => allowedToClickIconTypes.Remove(type);

    public void SetHighlitedMarkID(int id) => highlitedMarkID = id;
    public int GetHighlitedMarkID() => highlitedMarkID;

    public void HighlightUniqueMark(Vector3 markPosition)
    {
        // Takes the first clickable mark less than a metre away. If there is none, the previous
        // unique mark stays.
        foreach (var mark in mapMarks)
            if (mark.IsActive && allowedToClickIconTypes.Contains(mark.Type) && Vector3.DistanceSquared(mark.Position, markPosition) < 1)
            {
                uniqueMarkID = mark.ID;
                return;
            }
    }

    public void UnHighlightUniqueMark() => uniqueMarkID = -1;
    public int GetUniqueMarkID() => uniqueMarkID;

    private MapMark? Find(int id)
    {
        foreach (var mark in mapMarks)
            if (mark.ID == id) return mark;
        return null;
    }

    /// <summary>The oldest of the marks under the point that can be clicked.</summary>
    private MapMark? GetClickableMark(MapCanvas view, Vector2 point)
    {
        // The count of marks stands for "nothing found". New marks are appended, so the lowest
        // index is the oldest, whatever order Arrange uses.
        var (half, first) = (view.MarkSize * 0.6f, mapMarks.Count);
        foreach (var (mark, at, _, _) in view.Arrange(mapMarks, highlitedMarkID, uniqueMarkID))
        {
            var away = Vector2.Abs(at - point) * new Vector2(view.Aspect, 1);
            if (away.X < half && away.Y < half && allowedToClickIconTypes.Contains(mark.Type)) first = Math.Min(first, mapMarks.IndexOf(mark));
        }
        return first < mapMarks.Count ? mapMarks[first] : null;
    }

    private void ShowOrHide()
    {
        foreach (var mark in mapMarks) mark.IsActive = !hidedIconTypes.Contains(mark.Type);
    }

    private void Expire()
    {
        // Runs backwards, because RemoveAt shifts the later items down.
        for (var i = mapMarks.Count - 1; i >= 0; i--)
            if (mapMarks[i].ID is not (-1 or UserMarkID) && Time.Now - mapMarks[i].LastUpdateTime > IconLifeTime) mapMarks.RemoveAt(i);
        for (var i = mapCircles.Count - 1; i >= 0; i--)
            if (Time.Now - mapCircles[i].LastUpdateTime > CirclesLifeTime) mapCircles.RemoveAt(i);
        // Comes after the removal, so that an expired mark is not kept as the centre.
        centerMapMark = Find(centerTargetID);
    }

    private void ChangeColours()
    {
        foreach (var mark in mapMarks)
        {
            if (mark.SpritePack.ExtraColorChangeDelay <= 0 || Time.UnscaledNow <= mark.LastChangeColorTime) continue;
            mark.LastChangeColorTime = Time.UnscaledNow + mark.SpritePack.ExtraColorChangeDelay;
            // Only ever grows; MapMark.Color wraps it. With three extra colours the mark shows its
            // own colour first, then extras 1, 2, 0, 1 and so on.
            mark.CurrentColorIndex++;
        }
    }

    /// <summary>
    /// Both marks must exist, which OnFrame checks first. Height is ignored: 30 m east and 30 m
    /// north is about 42 m, which counts as arrived.
    /// </summary>
    private bool HasArrived() => Vector3.Distance(userMark!.Position with { Y = 0 }, centerMapMark!.Position with { Y = 0 }) < HideUserMarkDistance;
}
