namespace Ostrel.Zelkor.Play;

/// <summary>The key beside vehicles means the one that its words name.</summary>
public sealed class WhichOneTests : PowerPlay
{
    private readonly IVehicleEntrance entrance;

    public WhichOneTests() => entrance = game.Ask<IVehicleEntrance>();

    /// <summary>Metres to the right and ahead of the player.</summary>
    [Fact]
    public void It_is_what_the_quest_wants_unless_he_stands_at_another()
    {
        var quests = game.Ask<IQuestManager>();
        quests.PlayNow("Vehicle/FindVehicle_1");
        game.Until(() =>
        {
            while (new Local(game).Read()) { }
            return quests.GetWantedVehicle() is not null;
        }, within: 10, "The search");
        foreach (var (name, other, otherAt, wantedAt, isWanted) in ((string, string, Vector2, Vector2, bool)[])
        [
            ("behind a parked car", "Vehicle/Car/Brisko", new(0, 2.2f), new(0, 5.2f), true),
            ("beside him", "Vehicle/Car/Brisko", new(0, 3), new(-3.6f, 0), true),
            ("farther off than what he looks at", "Vehicle/Moto/Sport", new(0, 1.3f), new(-5, 0), false),
        ])
        {
            player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            var (a, b) = (Car(otherAt.X, otherAt.Y, other), Car(wantedAt.X, wantedAt.Y, quests.GetWantedVehicle()!));
            Face(Field + Vector3.UnitZ * 20);
            game.Run(1);
            game.Show(name);
            Assert.True(entrance.TryFindVehicle(out var id), name);
            Assert.True(id == (isWanted ? b : a), name);
            foreach (var car in (int[])[a, b]) dialer.Dial<IForcedRemove>(car).ForcedRemoveObjectByID(car);
            game.Run(0.2f);
        }
        Assert.Empty(game.Problems);
    }

    /// <summary>Whoever is knocked down beside his way out does not wait for the words.</summary>
    [Fact]
    public void Who_presses_it_while_he_lies_gets_in_once_he_stands()
    {
        Car(0, 2.6f);
        game.Run(0.5f);
        actors.GetCurrentActor()!.PlayerExplode(Vector3.UnitY, DamageType.Simple, 1, ForceMode.VelocityChange);
        game.Run(0.8f);
        Assert.IsAssignableFrom<IRagdollPlayerActor>(actors.GetCurrentActor());
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 9, "Getting in");
        Assert.Empty(game.Problems);
    }
}
