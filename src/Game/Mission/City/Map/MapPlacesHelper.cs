namespace Ostrel.Zelkor.Mission;

public enum PlaceType
{
    None = 0,
    Home = 1,
    Hospital = 2,
    Police = 3,
    TutorialStart = 4,
    Port = 5,
}

/// <summary>A place that the map may show and where the player may come to.</summary>
/// <param name="IconType"><see cref="MapIconType.None"/> for a place without a mark.</param>
/// <param name="PlacePoint">Where to stand, and in which direction to look.</param>
public readonly record struct MapPlace(PlaceType PlaceType, MapIconType IconType, Transform PlacePoint);

/// <summary>The places of a location. Every location has one.</summary>
public sealed class MapPlacesHelper : Component
{
    internal MapPlace[] places = [];

    public IReadOnlyList<MapPlace> Places => places;

    /// <summary>The first place of the type.</summary>
    /// <exception cref="ArgumentException">The location has none.</exception>
    public Transform GetMapPlacePoint(PlaceType placeType)
    {
        foreach (var place in places)
            if (place.PlaceType == placeType) return place.PlacePoint;
        throw new ArgumentException($"Not found map place for type '{placeType}'.", nameof(placeType));
    }
}
