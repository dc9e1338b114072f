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
                // Whoever was pulled out of the water comes to himself on the nearest shore.
                .. Of("pier", PlaceType.Port, MapIconType.None),
                .. Of("marina", PlaceType.Port, MapIconType.None),
            ],
        });

        IEnumerable<MapPlace> Of(string kind, PlaceType type, MapIconType icon) =>
            from place in town.Places
            where place.Kind == kind
            let spot = TownGrowth.Ground.FreeNear(place.Door.X, place.Door.Z, 0.5f) ?? place.Door
            select new MapPlace(type, icon, o.Add(place.Name).At(spot).Turned(0, kind == "home" ? ToTheBeach : TownGrowth.Ground.OpenSide(spot), 0).Transform);
    });
}
