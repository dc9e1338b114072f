namespace Ostrel.Zelkor.Mission;

/// <summary>A station of the metro. The mark on the map and the short scenes at the station use the position and direction of this object.</summary>
public sealed class MetroStation : Component
{
    internal Transform animateToEnterPoint = null!, exitPoint = null!, animateToExitPoint = null!;
    internal EnterMetroStationBounds[] enterToStationBounds = [];

    /// <summary>A runtime id, also of its mark.</summary>
    public int Id { get; internal set; }

    /// <summary>Where the player walks to when he enters the station.</summary>
    public Transform AnimateToEnterPoint => animateToEnterPoint;

    /// <summary>The place where the player comes out.</summary>
    public Transform ExitPoint => exitPoint;

    /// <summary>The place that he walks to from there.</summary>
    public Transform AnimateToExitPoint => animateToExitPoint;

    /// <summary>A player who stands in one of them is taken into the station.</summary>
    public EnterMetroStationBounds[] EnterToStationBounds => enterToStationBounds;

    protected override void OnCheck() =>
        Require(animateToEnterPoint is not null && exitPoint is not null && animateToExitPoint is not null && enterToStationBounds.Length > 0);
}

public sealed class EnterMetroStationBounds : SpatialBounds
{
    /// <summary>Takes the player out of his vehicle at once.</summary>
    internal bool forceEnter;

    public bool ForceEnter => forceEnter;
}

/// <summary>All stations of a location. The component belongs on one of the scene's topmost objects, where the manager looks for it.</summary>
public sealed class MetroStationsHelper : Component
{
    internal MetroStation[] metroStations = [];

    public MetroStation[] MetroStations => metroStations;
}
