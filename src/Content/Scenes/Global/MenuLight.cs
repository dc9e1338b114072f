namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class MenuLight : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Menu light", o =>
    {
        var light = o.Add(new SkyView { Plan = Daylight.InMenu });
        o.Add(new LightManager { menuLight = light });
    });
}
