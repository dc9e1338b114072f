/*
 * Plays the real scenes from the menu into a game and back, and checks that managers work and that
 * leaving a game frees it. Switch compares counts of objects, playing sounds and memory before and
 * after many rounds, and holds a weak reference to one manager of each game. GoAndReturn plays one
 * round; Count collects garbage first, so the references tell the truth afterwards.
 */
using System.Runtime.CompilerServices;
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Tests;

/// <summary>The real scenes, without a window. Memory can only be measured while no other test uses any.</summary>
[Collection("Alone")]
public sealed class GameScenesTests
{
    private readonly TestWorld test = new();
    private readonly ITestOutputHelper output;

    public GameScenesTests(ITestOutputHelper output)
    {
        this.output = output;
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
        // Ten seconds cover the loading; after them the loading view must be gone and time must
        // run at its normal speed.
        test.World.Run(10);
        AssertNoProblems();
        Assert.Equal(GameModeType.GlobalGame, Of<IGameModeManager>().CurrentGameMode());
        Assert.Equal(SceneNames.PortMarisol, test.World.Scenes.Active.Name);
        Assert.False(Of<ILoadingView>().IsActive());
        Assert.Equal(1, Time.Scale);
        Assert.Empty(TextTests.Missing((LocalizationManager)Of<ILocalizationManager>()));
    }

    [Fact]
    public void After_some_switches_between_menu_and_city_nothing_stays_behind() => Switch(4);

    [Theory, Trait("Length", "Long")]
    [InlineData(GameModeType.GlobalGame)]
    [InlineData(GameModeType.Tutorial)]
    [InlineData(GameModeType.Casino)]
    [InlineData(GameModeType.ArenaBoss1)]
    [InlineData(GameModeType.AssaultMission)]
    [InlineData(GameModeType.ExternalQuest0)]
    public void After_fifty_switches_between_menu_and_any_game_mode_nothing_stays_behind(string mode) => Switch(50, mode);

    private void Switch(int times, string mode = GameModeType.GlobalGame)
    {
        test.World.Scenes.Load(SceneNames.Menu);
        test.World.Run(1);
        // The first games fill pools and pictures.
        for (var i = 0; i < 2; i++) GoAndReturn(mode);
        var before = Count();
        // The spread fills the list here and now, so all the rounds are over before the second
        // count.
        List<WeakReference> left = [.. Enumerable.Range(0, times).Select(_ => GoAndReturn(mode))];
        var after = Count();
        output.WriteLine($"{before} became {after}.");
        // Objects and sounds must match exactly, while memory may grow by ten megabytes, however
        // many rounds were played.
        Assert.Equal((before.Objects, before.Sounds), (after.Objects, after.Sounds));
        Assert.InRange(after.Megabytes, 0, before.Megabytes + 10);
        // A single forgotten listener would keep a whole game in memory.
        Assert.InRange(left.Count(game => game.IsAlive), 0, 1);
        AssertNoProblems();
    }

    /// <summary>One of the managers of the game that was left.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference GoAndReturn(string mode)
    {
        // Runs the mode for four seconds, by which time the loading view must have closed, or the
        // manager below might be taken too early.
        Of<IGameModeManager>().RunGameMode(mode);
        test.World.Run(4);
        Assert.False(Of<ILoadingView>().IsActive());
        // Only the weak reference leaves this method. It must not be inlined, because a strong
        // reference left in the caller's frame could keep the manager alive through the
        // collection.
        var game = new WeakReference(SceneContext.Instance.GetBean<IPlayerManager>());
        // Loading the menu alone ends the game, and the mode must be None again two seconds later.
        Of<ILoadSceneManager>().LoadScene(SceneNames.Menu, SceneLoadMode.Alone, activateAfterLoad: true);
        test.World.Run(2);
        Assert.Equal(GameModeType.None, Of<IGameModeManager>().CurrentGameMode());
        return game;
    }

    /// <summary>What waits in pools does not count: the loading screen shows ever new models.</summary>
    private (int Objects, int Sounds, long Megabytes) Count()
    {
        // Looks at inactive objects too, since a forgotten one may be switched off, and skips
        // those whose root holds the pool.
        var objects = test.World.Scenes.FindAll<Transform>(inactive: true).Count(one => one.Object.Root.Get<PoolManager>() is null);
        var sounds = test.World.Scenes.FindAll<SoundSource>(inactive: true).Count(source => source.IsPlaying);
        // Forces a collection before measuring; the shift by 20 turns bytes into whole megabytes,
        // so 50,000,000 bytes count as 47.
        return (objects, sounds, GC.GetTotalMemory(forceFullCollection: true) >> 20);
    }

    private void AssertNoProblems() => Assert.Empty(test.Problems);

    private static T Of<T>() where T : class => GlobalContext.Instance.GetBean<T>();
}
