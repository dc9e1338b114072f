namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Common : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Common",
        new PoolManager(),
        new FactManager());
}
