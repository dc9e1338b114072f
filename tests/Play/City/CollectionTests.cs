namespace Ostrel.Zelkor.Play;

/// <summary>Wherever a piece of a collection lies, somebody can stand or swim there and take it.</summary>
public sealed class CollectionTests : CityPlay
{
    [Fact]
    public void Every_piece_can_be_taken_and_the_last_of_each_kind_pays()
    {
        player.FreezeHp(true);
        var wallet = GlobalContext.Instance.GetBean<IStorageManager>();
        var gems = wallet.Gems;
        var pieces = game.World.Scenes.FindAll<PickupSpawner>().Where(static spawner => spawner.PickupName.StartsWith("Pickup/Collection")).ToArray();
        for (var i = 0; i < pieces.Length; i++)
        {
            var place = pieces[i].Transform.Position;
            player.TeleportPlayer(place + new Vector3(0, 0.3f, 0), Quaternion.Identity, true);
            game.Run(1);
            Assert.True(Count() == i + 1, $"Nobody gets the piece at {place}.");
            // The only hint for the ropes is that they lie on high roofs.
            if (pieces[i].PickupName.EndsWith("Rope", StringComparison.Ordinal)) Assert.InRange(place.Y, 55, 200);
            // A player must not stand below the piece, inside a roof.
            Assert.InRange(player.GetPlayerPosition().Y, place.Y - 0.5f, place.Y + 1);
            for (var screens = 0; Time.Scale == 0 && screens < 10; screens++)
            {
                game.Tap(Keys.Enter);
                game.Run(0.5f);
            }
        }
        Assert.Equal((gems + 40 + 100, true), (wallet.Gems, wallet.IsItemBought("Weapon/Pistol/AerostatGun")));
        foreach (var stars in (GameStatisticsType[])[GameStatisticsType.HookCollection, GameStatisticsType.RopeCollection, GameStatisticsType.BicepsCollection])
            Assert.Equal(5, GlobalContext.Instance.GetBean<IAchievementManager>().GetCurrentLevelByType(stars));
    }

    private int Count()
    {
        var sum = 0;
        foreach (var collection in GlobalContext.Instance.GetBean<IDatabaseManager>().GetAllInfoByType<CollectionInfo>())
        {
            game.Ask<ICollectionManager>().GetCollectionsCountsByType(collection, out _, out var found);
            sum += found;
        }
        return sum;
    }
}
