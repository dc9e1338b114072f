/*
 * Adds the pool manager, set up in advance with 20 shadows and 3 news messages, and the fact
 * manager.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Common : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Common",
        new PoolManager { preinitConfig = [new(Shadows.Prefab, 20), new(News.Message, 3)] },
        new FactManager());
}
