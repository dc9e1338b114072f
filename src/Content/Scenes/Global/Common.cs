namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Common : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Common",
        new InputManager(),
        Controls.Hands,
        new MainThreadExecutor(),
        new ExternalThreadExecuter(),
        new PoolManager(),
        new GlobalFactManager(),
        new BackButtonManager(),
        new CheatManager { teleportLayerMask = GameLayers.City });
}
