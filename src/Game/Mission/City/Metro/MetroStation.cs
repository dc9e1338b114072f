namespace Ostrel.Zelkor.Mission;

/// <summary>A station of the metro. Its own place and direction are those of its mark and of the scenes that play there.</summary>
public sealed class MetroStation : Component
{
    internal Transform animateToEnterPoint = null!, exitPoint = null!, animateToExitPoint = null!;
    internal EnterMetroStationBounds[] enterToStationBounds = [];

    /// <summary>A runtime id, also of its mark.</summary>
    public int Id { get; internal set; }

    /// <summary>Where the player walks to when he enters.</summary>
    public Transform AnimateToEnterPoint => animateToEnterPoint;

    /// <summary>The place where the player comes out, and below it the place that he walks to from there.</summary>
    public Transform ExitPoint => exitPoint;
    public Transform AnimateToExitPoint => animateToExitPoint;

    /// <summary>Standing in one of them leads in.</summary>
    public EnterMetroStationBounds[] EnterToStationBounds => enterToStationBounds;

    protected override void OnCheck() => Require(animateToEnterPoint is not null && exitPoint is not null && animateToExitPoint is not null && enterToStationBounds.Length > 0);
}

public sealed class EnterMetroStationBounds : SpatialBounds
{
    /// <summary>Takes the player out of his vehicle at once.</summary>
    internal bool forceEnter;

    public bool ForceEnter => forceEnter;
}

/// <summary>All stations of a location. It stands on a topmost object.</summary>
public sealed class MetroStationsHelper : Component
{
    internal MetroStation[] metroStations = [];

    public MetroStation[] MetroStations => metroStations;
}
