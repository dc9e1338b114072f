/*
 * Gives the mission scene an AerostatManager with its balloon prefab and a tow rope on a child
 * object.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Aerostats : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Balloons", BalloonRig.Add);
}

public static class BalloonRig
{
    public static void Add(SceneObject o) =>
        o.Add(new AerostatManager { ballonPrefab = Balloons.Balloon, bindLine = o.Add("Tow rope").Add(Balloons.Line()) });
}
