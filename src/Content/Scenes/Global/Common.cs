namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Common : IShare
{
    public void AddTo(Scene scene)
    {
        var sources = SoundSources.Channels.Select(static channel => new PreinitInfo(channel.sourceIdentifier, channel.quantityLimit));
        scene.AddBeans("Common",
            new InputManager(),
            Controls.Hands,
            new MainThreadExecutor(),
            new ExternalThreadExecuter(),
            new PoolManager { preinitConfig = [.. sources] },
            new GlobalFactManager(),
            new BackButtonManager(),
            new CheatManager { teleportLayerMask = GameLayers.City });
        scene.AddBeans("Build", o =>
        {
            var line = new Text("", new(Letters.Plain.Font, 30), new(0xFF0000));
            var place = o.Add(new Canvas { Order = 100 }).Add(Element.New("Line", line).Free().Show(false));
            place.Pivot = Vector2.UnitY;
            place.Anchor(Vector2.UnitY, new(10, -10), new(500, 40));
            o.Add(new BuildData { label = line, buildInfo = BuildInfo.OfProgram });
        });
    }
}
