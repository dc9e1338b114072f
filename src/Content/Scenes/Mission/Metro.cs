/*
 * Builds the two cut scenes first and then the MetroManager, which takes them as references. Each
 * film is an object of its own with a camera as its child.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Travels from station to station, with a short cut scene on the stairs at both ends.</summary>
[Share(SceneNames.Mission)]
file sealed class Metro : IShare
{
    public void AddTo(Scene scene)
    {
        // The first number of the keys rises from 0 to 2.6 here and from 0 to 2.8 on the way up.
        // New keys must keep that order.
        var down = Film(scene, "Down the stairs", new(0, new(6, 2.6f, 10), new(0, 1.4f, 0)), new(1.3f, new(2.6f, 2, 6.5f), new(0, 1.3f, -1)),
            new(2.6f, new(0.4f, 1.9f, 2.2f), new(0, 0.9f, -3)));
        var up = Film(scene, "Up the stairs", new(0, new(-1.2f, 1.5f, 9.5f), new(0, 1.4f, 0)), new(2.8f, new(-5.5f, 2.4f, 11.5f), new(0, 1.3f, 4)));
        scene.AddBeans("Metro", new MetroManager
        {
            enterCutScene = down, exitCutScene = up, stationIcon = Icons.Find("train"),
            obstacles = GameLayers.Vehicles | GameLayers.People | GameLayers.Props, vehicles = GameLayers.Vehicles,
        });
    }

    private static TimelineController Film(Scene scene, string name, params TimelineKey[] keys)
    {
        // Created before its object, so that the lambda can give it the camera and the method can
        // return it.
        var film = new TimelineController { timeline = keys };
        scene.Add(name, o =>
        {
            o.Add("Camera", eye =>
            {
                // Only the camera's child object starts inactive. The film sits on the parent,
                // which stays active, and the camera does not cover the view of play before its
                // turn.
                eye.IsActive = false;
                film.timelineCamera = eye.Add(new CameraView { Order = 3, FieldOfView = 48, Layers = ~(GameLayers.Map | GameLayers.Preview) });
            });
            o.Add(film);
        });
        return film;
    }
}
