namespace Ostrel.Zelkor.Content;

[Share(SceneNames.PortMarisol)]
file sealed class City : IShare
{
    public void AddTo(Scene scene) => scene.AddCity(TownGrowth.Town).Need<SkyView>().Hour = 15;
}
