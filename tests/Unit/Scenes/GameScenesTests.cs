namespace Ostrel.Zelkor.Tests;

/// <summary>The real scenes, without a window.</summary>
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

    /// <summary>A manager that was written meanwhile may still stand on the list of what is left out.</summary>
    private void AssertNoProblems() => Assert.DoesNotContain(test.Problems, problem => !problem.Message.Contains("has a real bean now"));

    private static T Of<T>() where T : class => GlobalContext.Instance.GetBean<T>();
}
