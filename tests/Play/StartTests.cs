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

    [Fact]
    public void A_folder_that_takes_no_files_keeps_nobody_from_playing_and_loses_nothing_once_it_does()
    {
        // Where a folder has the name, no file can be written.
        string[] names = ["privacy.html", "statistics.txt", "problems.txt", "config.txt", "saves.new"];
        foreach (var name in names) Directory.CreateDirectory(Path.Combine(data, name));
        using (var game = new Game(data))
        {
            game.Run(0.5f);
            game.Tap(Keys.Enter);
            game.Until(() => game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
            GlobalContext.Instance.GetBean<IStorageManager>().SetItemCount("Currency/Money", 777, false);
            GlobalContext.Instance.GetBean<IPreferenceManager>().EmergencySave();
            Assert.Contains(game.Problems, problem => problem.Contains("saves.new"));
            foreach (var name in names) Directory.Delete(Path.Combine(data, name));
        }
        using var next = new Game(data);
        next.Until(() => next.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
        Assert.Equal(777, GlobalContext.Instance.GetBean<IStorageManager>().GetItemCount("Currency/Money"));
    }
}
