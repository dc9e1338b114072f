/*
 * Starts the whole game twice on one KeyValueStore, with a new world each time, and compares what
 * the player has. Only the store passes from one game to the next, so whatever the second one
 * knows was written before or during Quit.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>The real game, from start to quit to start.</summary>
public sealed class RestartTests
{
    private readonly KeyValueStore store = new();

    [Fact]
    public void What_the_player_owns_and_wears_is_there_after_a_restart()
    {
        Start();
        Assert.Equal((500, true), (Of<IStorageManager>().Money, Of<ISlotsManager>().IsItemEquipped("Weapon/Pistol/P20")));
        // Nothing here asks for a save. The second game must find 500 + 250 = 750 all the same.
        Of<IStorageManager>().Money += 250;
        Of<ISlotsManager>().EquipItem("Clothes/Head/Hat/Hat3");
        // Read with the hat on, because the second game must reach the same value with the hat it
        // restores.
        var strength = Of<IStatsManager>().GetStatValue(StatTypes.MeleeDamage);
        Assert.True(strength > 0);
        Quit();

        Start();
        Assert.Equal((750, true, strength), (Of<IStorageManager>().Money, Of<ISlotsManager>().IsItemEquipped("Clothes/Head/Hat/Hat3"),
            Of<IStatsManager>().GetStatValue(StatTypes.MeleeDamage)));
    }

    private void Start()
    {
        var world = new TestWorld().World.Equip(GameLayers.Rules);
        world.Add(store);
        world.DefineScenes();
        world.Scenes.Load(SceneNames.Menu);
        world.Scenes.Finish();
        world.Run(0.5f);
    }

    private static void Quit()
    {
        World.Current.Part<App>().Quit();
        // Quit is followed by one more frame, in which the game can act on it before the world is
        // dropped.
        World.Current.Frame();
    }

    private static T Of<T>() where T : class => GlobalContext.Instance.GetBean<T>();
}
