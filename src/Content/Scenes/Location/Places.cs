namespace Ostrel.Zelkor.Content;

/// <summary>Where the player begins, and comes back to.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Places : IShare
{
    /// <summary>The first look from home goes down the street to the sea, in degrees.</summary>
    private const float ToTheBeach = 298;

    public void AddTo(Scene scene) => scene.Add("Places", o =>
    {
        var town = TownGrowth.Town;
        o.Add(new MapPlacesHelper
        {
            places =
            [
                .. Of("home", PlaceType.Home, MapIconType.PlayerHome),
                .. Of("home", PlaceType.TutorialStart, MapIconType.None),
                .. Of("hospital", PlaceType.Hospital, MapIconType.HospitalPlace),
                .. Of("police", PlaceType.Police, MapIconType.PolicePlace),
                .. Of("port", PlaceType.Port, MapIconType.PortPlace),
            ],
        });

        IEnumerable<MapPlace> Of(string kind, PlaceType type, MapIconType icon) =>
            from place in town.Places
            where place.Kind == kind
            select new MapPlace(type, icon, o.Add(place.Name).At(TownGrowth.Ground.FreeNear(place.Door.X, place.Door.Z, 0.5f) ?? place.Door).Turned(0, kind == "home" ? ToTheBeach : place.Lot.Yaw * Maths.ToDegrees, 0).Transform);
    });
}
