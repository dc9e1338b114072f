/*
 * Plays the casino from the outside in: through its door and back, from the menu's wheel into the
 * hall, and away from a table with the stake still down. Changes of location are awaited by
 * looking for the loaded scene, and an open table is known by time standing still. What must
 * outlast a change, such as the money, is noted before and compared after. Managers that belong to
 * the player are asked for again after a change of scene.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Through the door of the casino, to a table, and back into the street.</summary>
public sealed class CasinoTests : CityPlay
{
    private static IStorageManager Wallet => GlobalContext.Instance.GetBean<IStorageManager>();

    [Fact]
    public void Whoever_goes_in_can_play_and_comes_out_to_the_same_city()
    {
        Wallet.Money = 500;
        // The evening hour is set so that the end of the test can tell whether the city kept its
        // time.
        game.World.Scenes.Find<SkyView>()!.Hour = 21;
        // He stands 3 m before the door and is turned by 180 degrees from the spot's facing,
        // towards the door, so that W leads in.
        var street = Spot.Before("Casino Tramonto", 3);
        player.TeleportPlayer(street.Place, Maths.Euler(0, street.Facing + 180, 0), true);
        game.Run(2);
        game.Show("casino door");
        GoThrough(Keys.W, SceneNames.CasinoHall);
        game.Show("casino hall");
        // In the hall the map exists but has no data. The same object must have data again in the
        // street.
        Assert.True(game.Ask<IMapManager>() is var map && map.IsHaveMap() && map.NoMapData());

        Assert.Equal(500, Wallet.Money);
        // The player manager is asked for here, in the hall, and not taken from the one used in
        // the street.
        var guest = game.Ask<IPlayerManager>();
        var entrance = guest.GetPlayerPosition();
        game.Hold(Keys.W); // The ring lies half a step ahead of the door, to the left.
        game.Run(0.3f);
        game.LetGo(Keys.W);
        game.Hold(Keys.A);
        game.Until(() => game.Ask<IActivityOfferPanel>() is ActivityOfferPanel { panel.Object.IsActive: true }, 5, "A game");
        game.LetGo(Keys.A);
        Assert.Equal(1, Time.Scale); // the game is only offered, so time goes on
        game.Tap(Keys.E);
        game.Until(() => Time.Scale == 0, 1, "The table");
        game.Run(0.5f);
        game.Tap(Keys.Enter);
        Assert.Equal(500, Wallet.Money); // he has chosen no stake yet
        // B lays the stake and Enter starts the round, so the money changes here for the first
        // time.
        game.Tap(Keys.B);
        game.Tap(Keys.Enter);
        Assert.NotEqual(500, Wallet.Money);
        game.Run(1.5f);
        game.Show("casino table");
        game.Tap(Keys.Escape); // this key does nothing while his stake is on the table
        // This Enter brings the round to its end, after which Esc works again.
        game.Tap(Keys.Enter);
        game.Run(2);
        game.Tap(Keys.Escape);
        game.Show("casino games");
        game.Tap(Keys.P);
        Assert.Equal(1, Time.Scale);
        Assert.DoesNotContain(game.World.Scenes.FindAll<IWithID>(), static one => one is IVehiclePresenter or IBaseNPCPresenter); // The street costs nothing meanwhile.
        // Whether he won or lost is left open. The sum is noted after the round and must be the
        // same beyond the door.
        var money = Wallet.Money;
        guest.TeleportPlayer(entrance, Maths.Euler(0, 180, 0), true);
        game.Run(1);
        GoThrough(Keys.S, SceneNames.PortMarisol);
        game.Show("casino street");
        Assert.False(map.NoMapData());
        Assert.Equal(money, Wallet.Money);
        // He must come out within 3 m of where he went in.
        Assert.InRange(Vector3.Distance(game.Ask<IPlayerManager>().GetPlayerPosition(), street.Place), 0, 3);
        Assert.InRange(game.World.Scenes.Find<SkyView>()!.Hour, 20.9f, 22);
        Assert.Empty(game.Problems);
    }

    /// <summary>The menu's wheel turns once for everybody; then it sends its guests here.</summary>
    [Fact]
    public void The_wheel_in_the_menu_leads_here_and_turns_on()
    {
        var wheel = GlobalContext.Instance.GetBean<IWheelOfFortuneManager>();
        game.Ask<ICommonGameUIController>().OpenGambles(GambleType.WheelOfFortune);
        game.Run(0.5f);
        game.Tap(Keys.Enter);
        game.Run(1.5f);
        game.Tap(Keys.Enter);
        game.Run(4);
        game.Tap(Keys.Enter);
        game.Run(0.5f);
        game.Tap(Keys.Enter);
        game.Run(0.5f);
        // The wheel has had its turn, so opening it a second time offers the way to the casino,
        // which the next Enter takes.
        game.Ask<ICommonGameUIController>().OpenGambles(GambleType.WheelOfFortune);
        game.Run(0.5f);
        game.Show("wheel elsewhere");
        game.Tap(Keys.Enter);
        // Find may give null while the hall is not there yet; the pattern then fails and the
        // waiting goes on.
        game.Until(() => game.World.Scenes.Find(SceneNames.CasinoHall) is { IsLoaded: true }, 40, "The casino");
        game.Run(2);
        Assert.Equal((1, GameModeType.Casino), (Time.Scale, GlobalContext.Instance.GetBean<IGameModeManager>().CurrentGameMode()));
        Assert.False(wheel.StartWheel()); // not before tomorrow

        // The next day, in the hall.
        ((WheelOfFortuneManager)wheel).periodOfPlay = TimeSpan.Zero;
        // With a period of zero the wheel may be turned again at once, as if a day had gone by.
        game.Ask<ICommonGameUIController>().OpenGambles(GambleType.WheelOfFortune);
        game.Run(0.5f);
        game.Tap(Keys.Enter);
        game.Run(1.5f);
        ((WheelOfFortuneManager)wheel).periodOfPlay = TimeSpan.FromDays(1);
        // The period is back at one day before this spin ends, so afterwards the wheel must wait
        // again.
        game.Tap(Keys.Enter);
        game.Run(4);
        game.Tap(Keys.Enter);
        game.Run(0.5f);
        game.Show("wheel prize in the hall");
        game.Tap(Keys.Enter);
        game.Run(0.5f);
        game.Show("wheel waits in the hall");
        // In the hall the view stays open after the prize, for there is no other place to send
        // him.
        Assert.True(GlobalContext.Instance.GetBean<IWheelOfFortuneView>().IsActive());
        Assert.Empty(game.Problems);
    }

    /// <summary>Only Esc stays at the table. Whoever leaves has his round played to its end.</summary>
    [Fact]
    public void Whoever_leaves_a_table_while_his_stake_lies_on_it_is_paid_all_the_same()
    {
        Wallet.Money = 500;
        var gambles = game.Ask<ICommonGameUIController>();
        foreach (var type in (GambleType[])[GambleType.SlotMachine, GambleType.BlackJack, GambleType.Poker])
        {
            gambles.OpenGambles(type);
            game.Run(0.3f);
            // Single also checks that no table of the round before is still open.
            var table = game.World.Scenes.FindAll<TableView>().Single(static table => table.IsActive());
            game.Tap(Keys.B);
            game.Tap(Keys.Enter);
            // Esc is refused while the stake lies there: the table stays and says why.
            game.Tap(Keys.Escape);
            Assert.Equal((true, "First the round, then the door. Your stake is on the table."), (table.IsActive(), table.resultText.text.Value));
            // P does leave, in the middle of the round. The table closes and time goes on.
            game.Tap(Keys.P);
            game.Run(0.3f);
            Assert.Equal((false, 1), (table.IsActive(), Time.Scale));
            // A stake of zero in the preferences shows that the round was settled and nothing is
            // left owing.
            Assert.Equal(0, GlobalContext.Instance.GetBean<IPreferenceManager>().LoadValue(GamblesKeysContainer.OpenStake, 0));
        }
        Assert.Empty(game.Problems);
    }

    private void GoThrough(Keys way, string location)
    {
        game.Hold(way);
        // The key is held until the new scene is loaded, as walking through the door is what
        // starts the change. The 3 s afterwards let the place settle before anything is checked.
        game.Until(() => game.World.Scenes.Find(location) is { IsLoaded: true }, 20, location);
        game.LetGo(way);
        game.Run(3);
    }
}
