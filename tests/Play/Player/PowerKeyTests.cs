/*
 * Tries the active powers through the key of slot 0, with a press of 0.1 s and one of 2 s. The
 * test goes through a table from power to check, and sets place and stamina afresh before each
 * press. The checks judge by what happens in the world: how far a car moves, which actor the
 * player has become, or how much stamina is gone. They take away the cars they set down, since the
 * next press puts one at the same spot.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Each power is tried with its key, by a short press and by a long one.</summary>
public sealed class PowerKeyTests : PowerPlay
{
    private const float Short = 0.1f, Long = 2;

    [Fact]
    public void A_power_does_what_its_key_says()
    {
        Dictionary<string, Action<float>> powers = new()
        {
            [AbilityNames.KickAbility] = Kick, [AbilityNames.RopeAbility] = Rope, [AbilityNames.Telekinesis] = Lift, [AbilityNames.EyeLaserAbility] = Burn,
            [AbilityNames.FlyAbility] = Fly, [AbilityNames.JetpackAbility] = Fly,
        };
        var known = game.Ask<IDatabaseManager>().GetAllInfoByType<AbilityInfo>().Where(static power => power.IsActiveAbility).Select(static power => power.GetName());
        // The table must name exactly the active powers in the database, so a new one fails here
        // until it has a check.
        Assert.Equal(known.Order(), powers.Keys.Order());
        game.Desert();
        player.FreezeHp(true);
        foreach (var (power, check) in powers)
        {
            // The jetpack has to be owned and worn besides being put in the slot.
            if (power == AbilityNames.JetpackAbility)
            {
                game.Ask<IStorageManager>().SetItemCount(UsableType.Jetpack, 1, false);
                game.Ask<ISlotsManager>().EquipItem(UsableType.Jetpack);
            }
            Equip(power, 0);
            foreach (var press in (float[])[Short, Long])
            {
                ReadNews();
                player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
                // Stamina is filled up before each press, so the long one does not suffer from
                // what the short one cost.
                player.AddStamina(500);
                game.Run(2);
                check(press);
            }
        }
        Assert.Empty(game.Problems);
    }

    private void Kick(float press)
    {
        var car = Car(0, 1.9f);
        game.Run(0.3f);
        // The place is read after the car has settled, so that its drop on to the ground is not
        // taken for a kick.
        var before = PlaceOf(car);
        game.Tap(Keys.Digit1, press);
        game.Until(() => Vector3.Distance(before, PlaceOf(car)) > 2, within: 2, "The kick");
        game.Ask<ISmartCarManager>().ForcedRemoveObjectByID(car);
    }

    /// <summary>As long as he holds the key, he shoots again.</summary>
    private void Rope(float press)
    {
        var (wall, pulled, wasPulled) = (new Vector3(-212, 0, 98), 0, false);
        player.TeleportPlayer(wall + new Vector3(0, 0.2f, 14), Maths.Euler(0, 180, 0), isForceTeleport: true);
        game.Run(3);
        Aim(wall with { Y = 10 });
        game.Passed += Count;
        // The key is down for 0.3 s after a short press and for 6 s after a long one, long enough
        // to shoot again.
        game.Tap(Keys.Digit1, press * 3);
        game.Run(2);
        game.Passed -= Count;
        // A short press must give exactly one pull, a long one between 2 and 4.
        Assert.InRange(pulled, press == Short ? 1 : 2, press == Short ? 1 : 4);

        void Count()
        {
            var isPulled = actors.GetCurrentActor() is IRopeFlyActor;
            // Only the change from not pulled to pulled counts, so a pull that lasts 40 frames is
            // still one.
            if (isPulled && !wasPulled) pulled++;
            wasPulled = isPulled;
        }
    }

    /// <summary>It stays up for as long as he holds the key, or until he presses it again.</summary>
    private void Lift(float press)
    {
        var car = Car(0, 7);
        game.Run(0.5f);
        var ground = PlaceOf(car).Y;
        // The point is a function, so the aim can follow the car if it moves.
        AimAt(car, () => PlaceOf(car) + Vector3.UnitY * 0.8f);
        game.Hold(Keys.Digit1);
        game.Run(press);
        // After a short press the key is up while the car must stay in the air; after a long one
        // it stays down until the end.
        if (press == Short) game.LetGo(Keys.Digit1);
        Aim(At + new Vector3(0, 4, 7));
        game.Run(Long);
        Assert.True(PlaceOf(car).Y > ground + 0.8f, $"After {press} s it is at {PlaceOf(car).Y - ground} m.");
        // The way to drop the car depends on the press: a second tap after a short one, letting go
        // after a long one.
        if (press == Short) game.Tap(Keys.Digit1, 0.4f);
        else game.LetGo(Keys.Digit1);
        game.Run(1.5f);
        Assert.InRange(PlaceOf(car).Y, ground - 0.3f, ground + 0.3f);
        game.Ask<ISmartCarManager>().ForcedRemoveObjectByID(car);
    }

    private void Burn(float press)
    {
        var before = player.GetPlayerStamina();
        game.Tap(Keys.Digit1, press);
        var after = player.GetPlayerStamina();
        // The least cost grows with the time: more than 1 for 0.1 s and more than 20 for 2 s.
        Assert.True(after < before - press * 10);
        game.Run(1);
        // A second after the key is up hardly any more stamina may be gone, or the laser would
        // still be burning.
        Assert.True(player.GetPlayerStamina() >= after - 1);
    }

    /// <summary>The first press takes off, the next one ends the flight.</summary>
    private void Fly(float press)
    {
        game.Tap(Keys.Digit1, press);
        game.Tap(Keys.W, 1);
        Assert.IsAssignableFrom<IFlyPlayerActor>(actors.GetCurrentActor());
        game.Tap(Keys.Digit1, press);
        Assert.IsNotAssignableFrom<IFlyPlayerActor>(actors.GetCurrentActor());
    }
}
