namespace Ostrel.Zelkor.Content;

/// <summary>Places on the map, and places where the player begins or wakes up after a defeat.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Places : IShare
{
    /// <summary>The heading in degrees in which the player first looks from his home: down the street to the sea.</summary>
    private const float ToTheBeach = 298;

    /// <summary>Things of a kind that are nearer to each other than this many metres share a mark on the map.</summary>
    private const float Together = 90;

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
                // A player who was pulled out of the water wakes up at the nearest of these.
                .. Of("pier", PlaceType.Port, MapIconType.None),
                .. Of("marina", PlaceType.Port, MapIconType.None),
                // Things to do between quests.
                .. Of("casino", PlaceType.None, MapIconType.Casino),
                .. Marked(MapIconType.WaitingVehicle, "mech"), .. Marked(MapIconType.TankPlace, "tank"), .. Marked(MapIconType.HelicopterPlace, "helicopter"),
                .. Marked(MapIconType.WaitingBoat, "boat"), .. Marked(MapIconType.WaitingPlane, "plane"),
                .. Marked(MapIconType.Treadmill, "treadmill"),
                .. TownGrowth.Town.Plan.All("pad").Select(pad => Mark(MapIconType.JumpPad, TownGrowth.Ground.PlaceFor(pad, 1.6f) ?? default)),
            ],
        });

        // Things that are close together share a mark.
        IEnumerable<MapPlace> Marked(MapIconType icon, params string[] kinds)
        {
            List<Vector3> known = [];
            foreach (var (kind, place, _) in town.Spawns)
            {
                if (!kinds.Contains(kind) || known.Exists(one => Vector3.Distance(one, place) < Together)) continue;
                known.Add(place);
                yield return Mark(icon, place);
            }
        }

        MapPlace Mark(MapIconType icon, Vector3 place) => new(PlaceType.None, icon, o.Add(icon.ToString()).At(place).Transform);

        IEnumerable<MapPlace> Of(string kind, PlaceType type, MapIconType icon) =>
            from place in town.Places
            where place.Kind == kind
            let spot = TownGrowth.Ground.FreeNear(place.Door.X, place.Door.Z, 0.5f) ?? place.Door
            select new MapPlace(type, icon, o.Add(place.Name).At(spot).Turned(0, kind == "home" ? ToTheBeach : TownGrowth.Ground.OpenSide(spot), 0).Transform);
    });
}
