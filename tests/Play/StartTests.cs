namespace Ostrel.Zelkor.Play;

public sealed class StartTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Theory]
    [InlineData(SceneNames.Consent)]
    [InlineData(SceneNames.Menu)]
    [InlineData(SceneNames.Mission)]
    public void Every_scene_starts_with_all_its_managers(string scene)
    {
        using var game = new Game(data, scene);
        game.World.Scenes.Finish();
        game.Run(2);
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }
}
