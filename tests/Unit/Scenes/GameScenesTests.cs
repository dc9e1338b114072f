namespace Ostrel.Zelkor.Tests;

/// <summary>The real scenes, without a window. Memory can only be measured while no other test uses any.</summary>
[Collection("Alone")]
public sealed class GameScenesTests
{
    private readonly TestWorld test = new();

    public GameScenesTests()
    {
        test.World.Equip(GameLayers.Rules);
        test.World.Add(new KeyValueStore());
        test.World.DefineScenes();
    }

    [Fact]
    public void The_way_leads_from_the_menu_into_the_city_with_every_manager_wired()
    {
        test.World.Scenes.Load(SceneNames.Menu);
        test.World.Run(1);
        AssertNoProblems();

        Of<IGameModeManager>().ContinueGame();
        test.World.Run(10);
        AssertNoProblems();
        Assert.Equal(GameModeType.GlobalGame, Of<IGameModeManager>().CurrentGameMode());
        Assert.Equal(SceneNames.PortMarisol, test.World.Scenes.Active.Name);
        Assert.False(Of<ILoadingView>().IsActive());
        Assert.Equal(1, Time.Scale);
        Assert.Empty(((LocalizationManager)Of<ILocalizationManager>()).UnusedKeys);
    }

    [Fact]
    public void After_many_switches_between_menu_and_city_nothing_stays_behind()
    {
        test.World.Scenes.Load(SceneNames.Menu);
        test.World.Run(1);
        for (var i = 0; i < 2; i++) GoAndReturn();
        var (objects, megabytes) = Count();
        for (var i = 0; i < 4; i++) GoAndReturn();
        var (objectsAfter, megabytesAfter) = Count();
        Assert.Equal(objects, objectsAfter);
        Assert.InRange(megabytesAfter, 0, megabytes + 10);
        AssertNoProblems();
    }

    private void GoAndReturn()
    {
        Of<IGameModeManager>().ContinueGame();
        test.World.Run(4);
        Assert.False(Of<ILoadingView>().IsActive());
        Of<ILoadSceneManager>().LoadScene(SceneNames.Menu, SceneLoadMode.Alone, activateAfterLoad: true);
        test.World.Run(2);
        Assert.Equal(GameModeType.None, Of<IGameModeManager>().CurrentGameMode());
    }

    /// <summary>What waits in pools does not count: the loading screen shows ever new models.</summary>
    private (int Objects, long Megabytes) Count()
    {
        var objects = test.World.Scenes.FindAll<Transform>(inactive: true).Count(one => one.Object.Root.Get<PoolManager>() is null);
        return (objects, GC.GetTotalMemory(forceFullCollection: true) >> 20);
    }

    /// <summary>A manager that was written meanwhile may still stand on the list of what is left out.</summary>
    private void AssertNoProblems() => Assert.DoesNotContain(test.Problems, problem => !problem.Message.Contains("has a real bean now"));

    private static T Of<T>() where T : class => GlobalContext.Instance.GetBean<T>();
}
