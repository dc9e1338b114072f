namespace Ostrel.Zelkor.Mission;

/// <summary>What a place of the city is to the player. The numbers are stored.</summary>
public enum PlaceType
{
    None = 0,
    Home = 1,
    Hospital = 2,
    Police = 3,
    TutorialStart = 4,
    Port = 5,
}

/// <summary>A place that the rules know. Without an icon the map does not show it.</summary>
public readonly record struct MapPlace(PlaceType PlaceType, MapIconType IconType, Transform PlacePoint);

/// <summary>Lists the known places of a location; every location has one.</summary>
public sealed class MapPlacesHelper : Component
{
    internal MapPlace[] places = [];

    /// <exception cref="InvalidOperationException">The location has no such place.</exception>
    public Transform GetMapPlacePoint(PlaceType placeType)
    {
        foreach (var place in places)
            if (place.PlaceType == placeType) return place.PlacePoint;
        throw new InvalidOperationException($"Not found map place for type '{placeType}'.");
    }
}
