namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Consent)]
file sealed class Gate : IShare
{
    public void AddTo(Scene scene) => scene.Add("Gate", o => o.Add(new Open()));

    private sealed class Open : Behaviour
    {
        protected override void OnStart() => World.Scenes.Load(SceneNames.Menu);
    }
}
