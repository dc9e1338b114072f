namespace Ostrel.Zelkor.Content;

/// <summary>The stairs down to the trains, at each station of the city.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Stations : IShare
{
    public void AddTo(Scene scene) => scene.Add("Metro", o =>
    {
        List<MetroStation> all = [];
        foreach (var place in TownGrowth.Town.Places.Where(static place => place.Kind == "metro"))
            o.Add(place.Name, at =>
            {
                var outside = place.Door - new Vector3(place.Lot.Centre.X, place.Door.Y, place.Lot.Centre.Y);
                at.At(place.Lot.Centre.X, place.Door.Y, place.Lot.Centre.Y).Turned(0, MathF.Atan2(outside.X, outside.Z) * Maths.ToDegrees, 0);
                all.Add(at.Add(new MetroStation
                {
                    // The trigger is only right before the doors of the lift, because the player may just want to use the cash machine beside it.
                    enterToStationBounds = [at.Add("Stairs").Add(new EnterMetroStationBounds { Size = new(4, 4, 2), Center = new(0, 1.5f, -1.7f) })],
                    animateToEnterPoint = at.Add("Down").At(0, 0, -2.2f).Turned(0, 180, 0).Transform,
                    exitPoint = at.Add("Up").At(0, 0, 0.6f).Transform,
                    animateToExitPoint = at.Add("Out").At(0, 0, 5).Transform,
                }));
            });
        o.Add(new MetroStationsHelper { metroStations = [.. all] });
    });
}
