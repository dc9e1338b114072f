namespace Ostrel.Zelkor.Mission;

/// <summary>The map with its marks. A mark disappears when the code that has set it stops refreshing it.</summary>
public interface IMapManager : IBean
{
    void SetMapRotation(float yRotation);

    /// <summary>The map follows the mark of this id.</summary>
    void SetCenterTarget(int id);

    /// <summary>Makes or refreshes the mark of an id; −1 always makes a new one that stays.</summary>
    void SetMapIcon(int id, MapIconType iconType, Vector3 position, Quaternion rotation);

    /// <summary>Removes a mark at once, even while the game is paused.</summary>
    void RemoveMapIcon(int id);

    /// <summary>Marks something as done before. New marks of the same kind are drawn above it.</summary>
    void SetMarkDone(int id);

    /// <summary>Whether there is a mark of this kind within this distance from the place.</summary>
    bool IsShownNear(MapIconType type, Vector3 place, float metres);

    void SetMapIconCircle(int id, Vector3 position, float radius, Colour col);

    /// <summary>Puts the player's destination at a place of the map view, 0 to 1 from the left and from below.</summary>
    void SetUserMark(Vector2 viewportPoint);

    void RemoveUserMark();

    /// <summary>Finds the mark at this point that can be clicked; <c>None</c> and −1 if there is none.</summary>
    bool GetPressedMark(Vector3 viewPortPosition, out MapIconType type, out int id);

    /// <summary>The position of the nearest mark that can be clicked, for players without a mouse. Without a mark nearby, it is the given point.</summary>
    Vector2 FindMarkBeside(Vector2 viewportPoint);

    void HideIcons(List<MapIconType> types);
    void ShowIcons(List<MapIconType> types);
    void ResetHidedIcons();

    /// <summary>Whether there is a map. From the first location on there always is one.</summary>
    bool IsHaveMap();

    void SetHighlitedMarkID(int id);
    int GetHighlitedMarkID();
    Vector3 MapViewportToWorldXZ(Vector3 viewportPoint);
    void SetGPSManager(IGpsManager newGpsManager);
    void AddAllowedToClickIconType(MapIconType type);
    void RemoveAllowedToClickIconType(MapIconType type);

    /// <summary>Whether the location has no map of its own.</summary>
    bool NoMapData();

    void HighlightUniqueMark(Vector3 markPosition);
    void UnHighlightUniqueMark();
    int GetUniqueMarkID();
    void RunPreview();

    /// <summary>The open map, or the next that opens, shows both the player and this place.</summary>
    void ShowWayTo(Vector3 place);

    /// <summary>Called when the player looks at this view. There is one such view at a time.</summary>
    void MapCanvasInFocus(MapCanvas mapCanvas);

    void MapCanvasLostFocus(MapCanvas mapCanvas);

    /// <summary>The painted map of the location; null if it has none.</summary>
    MapTexture? Painting { get; }

    /// <summary>What the map's camera sees. It is the picture of the view that has the camera.</summary>
    Picture? ModelPicture { get; }

    /// <summary>Everything to be drawn, in the order in which it came.</summary>
    IReadOnlyList<MapMark> Marks { get; }

    IReadOnlyList<MapCircle> Circles { get; }

    /// <summary>The routes to destinations; null where no mission runs.</summary>
    IGpsManager? Gps { get; }
}

/// <summary>Draws the route to a destination on the map.</summary>
public interface IGpsManager : IBean
{
    void SetNewDestination(Vector3 pos, GpsLineType type);

    /// <summary>Leads the player to the first of these places, and from there through all others, even if other streets are nearer to him.</summary>
    void SetWay(IEnumerable<Vector3> places, GpsLineType type);

    void DeleteDestination(GpsLineType type);
    void SetActiveGps(bool value);

    /// <summary>Whether the routes are shown beside the game, not only on the large map.</summary>
    bool IsActive { get; }

    IReadOnlyList<GpsLine> Lines { get; }
}

public enum GpsLineType
{
    /// <summary>Not yet given a purpose.</summary>
    Free = 0,
    QuestMark = 1,
    PlayerMark = 2,
}
