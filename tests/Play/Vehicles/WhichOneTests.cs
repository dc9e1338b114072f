/*
 * Checks which vehicle the key beside vehicles would take, and that pressing it does so. Cars are
 * put on an open field at offsets from the player, TryFindVehicle names the one on offer, and its
 * id is compared with the ids of the cars just made. Several tests then tap F and wait for the
 * current actor to change: its type tells whether he is on foot, at the wheel, knocked down or
 * under a parachute. The quest test also needs a quest that wants a vehicle, so it starts one
 * first.
 */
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
            // Read is repeated until it returns false at each check, so that nothing is left to
            // read when the quest is asked for its vehicle.
            while (new Local(game).Read()) { }
            return quests.GetWantedVehicle() is not null;
        }, within: 10, "The search");
        // Each row has the other vehicle, its place, the place of the wanted one and whether the
        // wanted one should win. In the second row it wins from 3.6 m to the left against a car 3
        // m straight ahead; in the third a motorbike at 1.3 m beats it.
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
            // Both go before the next row, or its choice would be made among four vehicles.
            foreach (var car in (int[])[a, b]) dialer.Dial<IForcedRemove>(car).ForcedRemoveObjectByID(car);
            game.Run(0.2f);
        }
        player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
        Car(3.8f, 0.5f, "Vehicle/Car/Van");
        Face(Field + Vector3.UnitZ * 20);
        game.Run(0.5f);
        Assert.True(entrance.TryFindVehicle(out _), "The van that he passes");
        // The van has not moved and was on offer a moment ago. With the wanted vehicle 18 m ahead
        // neither is offered: the van is only passed, and the other is still too far.
        Car(0, 18, quests.GetWantedVehicle()!);
        game.Run(0.5f);
        Assert.False(entrance.TryFindVehicle(out _), "The van that he passes on his way to the other");
        Assert.Empty(game.Problems);
    }

    /// <summary>Metres to the right and ahead of him when he presses the key, and degrees by which he looks aside. They stand across his way.</summary>
    [Theory]
    [InlineData("past one to another", true, 3.2f, 0.5f, 0, 6.2f, 0, true)]
    [InlineData("along a row of them", true, 3.2f, 0.5f, 3.2f, 6, 0, false)]
    [InlineData("to the nearer of two", true, 0, 3, 0, 6.5f, 0, false)]
    [InlineData("nowhere, but looks at the farther one", false, 3.2f, 0, -1, 4, -10, true)]
    [InlineData("nowhere, but looks at the next one in the row", false, 0, 2.6f, -5.3f, 2.6f, -64, true)]
    [InlineData("nowhere, with one at hand", false, 2.8f, 0.2f, 0, 6.5f, 0, false)]
    public void It_is_the_one_that_he_runs_to(string he, bool runs, float x, float z, float otherX, float otherZ, float aside, bool isOther)
    {
        // Offsets count from where the run ends, so for a runner the cars are set 8 m further on:
        // one given at 0.5 is made at 8.5 and is 0.5 m ahead when he stops.
        const float Run = 8;
        var (a, b) = (Car(x, z + (runs ? Run : 0)), Car(otherX, otherZ + (runs ? Run : 0)));
        player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
        // The look is turned about the vertical axis, negative to the left. At -64 degrees he
        // looks straight at the car at (-5.3, 2.6), as 5.3 / 2.6 is the tangent of about 64.
        Face(Field + Vector3.Transform(Vector3.UnitZ * 20, Maths.Euler(0, aside, 0)));
        game.Run(0.5f);
        if (runs)
        {
            game.Hold(Keys.W);
            game.Until(() => At.Z > Field.Z + Run, within: 5, "The run");
            game.LetGo(Keys.W);
            // Kept short, because after a longer wait this would test someone who stands and not
            // someone who has just run.
            game.Run(0.1f);
        }
        game.Show(he);
        Assert.True(entrance.TryFindVehicle(out var id), he);
        Assert.Equal(isOther ? b : a, id);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is DriverPlayerActor, within: 4, "The wheel");
        // The car he ends up in must be the one that was offered, not merely some car.
        Assert.True(actors.GetCurrentActor()!.IsCarIDPlayer(id));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Who_runs_to_one_and_stops_short_of_it_still_gets_in()
    {
        Car(0, 13);
        Face(Field + Vector3.UnitZ * 20);
        game.Hold(Keys.W);
        game.Until(() => entrance.TryFindVehicle(out _), within: 5, "The offer");
        game.LetGo(Keys.W);
        // He stands for three seconds where the offer first came, so the key has to work from
        // there without the run.
        game.Run(3);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is DriverPlayerActor, within: 6, "The wheel");
    }

    /// <summary>Nobody flees from a car to be taken back to it by the key that was meant for the next.</summary>
    /// <param name="leaps">He gets out of it at speed, and falls.</param>
    /// <param name="lastAt">Metres ahead of him.</param>
    [Theory]
    [InlineData(0.1f, false, 1.9f, -4.6f)]
    [InlineData(0.1f, true, -1.9f, 2.6f)]
    [InlineData(0.5f, true, -1.9f, 2.6f)]
    public void Who_has_left_one_gets_into_the_next(float health, bool leaps, float lastAt, float nextAt)
    {
        var last = Car(0, 2.6f);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is DriverPlayerActor, within: 9, "The wheel");
        var driver = (DriverPlayerActor)actors.GetCurrentActor()!;
        // The damage is whatever leaves the given share of full health: with 1000 of 1000 left and
        // 0.1 asked for, it is 900.
        driver.Hit(new() { OwnerId = last, OtherId = -1, Damage = driver.GetVehicleHP() - driver.GetVehicleMaxHP() * health });
        game.Run(1.5f);
        // At 9 m/s he does not step out but leaps, and the wait below lasts until he is on his
        // feet.
        if (leaps) game.World.Scenes.Find<ComplexCarPresenter>()!.GetRigidBody().Velocity = player.GetPlayerTransform().Forward * 9;
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 9, "His feet");
        // He may have come some way from the field's middle, so both cars are placed from where he
        // is now, at the height of the field.
        var here = At with { Y = Field.Y };
        // The car he left is moved to a known place, so the result does not hang on where it
        // rolled.
        dialer.Dial<ITelekinesisReactable>(last).GetTransformForGrab(last)!.Place(here + new Vector3(0, 0.2f, lastAt), Maths.Euler(0, 90, 0));
        // Car counts from Field, so his own offset is added: 5 m ahead of it and with nextAt 2.6
        // it gets 7.6.
        var next = Car(here.X - Field.X, here.Z - Field.Z + nextAt);
        Face(here + Vector3.UnitZ * 20);
        game.Run(0.3f);
        game.Show($"left {health} {leaps}");
        Assert.True(entrance.TryFindVehicle(out var id));
        // In the first row the car he left is 1.9 m before his eyes and the new one 4.6 m behind
        // his back, and still the new one is meant.
        Assert.Equal(next, id);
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
        // Without this the key might be pressed while he stands, and the test would show nothing
        // about lying down.
        Assert.IsAssignableFrom<IRagdollPlayerActor>(actors.GetCurrentActor());
        // Pressed only once; the press has to be remembered until he is up.
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 9, "Getting in");
        Assert.Empty(game.Problems);
    }

    /// <summary>As a quest does that begins anew right after its start.</summary>
    [Fact]
    public void Who_is_put_at_the_wheel_twice_in_a_second_can_still_get_out()
    {
        var car = Car(0, 2.6f);
        game.Run(0.5f);
        // On the first pass he is on foot. On the second he is taken out of the seat and put back
        // at once, with no time in between for the game to finish getting him in.
        for (var times = 0; times < 2; times++)
        {
            (actors.GetCurrentActor() as IAvailableToDefaultActor)?.SetupDefaultActor();
            ((IAvailableToDriveActor)actors.GetCurrentActor()!).SitDownIn(car);
            Until<DriverPlayerActor>(within: 0.5f, "The wheel");
        }
        game.Run(1.5f);
        game.Tap(Keys.F);
        Until<IDefaultPlayerActor>(within: 9, "His feet");
    }

    [Theory, InlineData(6, true), InlineData(8, false)]
    public void To_a_giant_he_climbs_from_further_off(float far, bool isReached)
    {
        var mech = Special(0, far, "Vehicle/Special/MechBD100");
        game.Run(1);
        // Being offered some other vehicle counts as not reaching the giant.
        Assert.Equal(isReached, entrance.TryFindVehicle(out var found) && found == mech);
    }

    /// <summary>One step too far from a car the same key takes out the board. Nobody wants that with the police at his heels.</summary>
    [Theory]
    [InlineData(true, 3.5f, -4), InlineData(false, 3.5f, -4)]
    public void Who_is_hunted_runs_to_a_car_and_takes_out_no_board(bool isHunted, float x, float z)
    {
        game.Ask<IStorageManager>().ChangeItemCount("Clothes/SkateBoard/Default", 1, false);
        if (!game.Ask<ISlotsManager>().IsItemEquipped("Clothes/SkateBoard/Default")) game.Ask<ISlotsManager>().EquipItem("Clothes/SkateBoard/Default");
        // The car is 3.5 m to the right and 4 m behind him in both rows, so only the hunt decides
        // what the key does.
        Car(x, z);
        if (isHunted)
        {
            player.FreezeHp(true);
            game.Ask<IPoliceManager>().PlayerCreateCriminal(Criminal.KillCar, -1, At);
            game.Ask<IPoliceManager>().ChangeCriminalPoints(150);
        }
        game.Run(0.5f);
        game.Tap(Keys.F);
        // The hunted man has to run to the car and get in, hence nine seconds; the board is out
        // within two.
        if (isHunted) Until<ICarPlayerActor>(9, "The car");
        else Until<ISkateBoardPlayerActor>(2, "The board");
        Assert.Empty(game.Problems);
    }

    /// <summary>The same key folds the parachute, and he has landed a moment earlier than he thought.</summary>
    [Fact]
    public void Whoever_lands_beside_a_car_folds_his_parachute_and_stays_outside()
    {
        game.Ask<IStorageManager>().ChangeItemCount("Item/Parachute/Controllable", 1, false);
        if (!game.Ask<ISlotsManager>().IsItemEquipped("Item/Parachute/Controllable")) game.Ask<ISlotsManager>().EquipItem("Item/Parachute/Controllable");
        player.TeleportPlayer(Field + Vector3.UnitY * 40, Quaternion.Identity, isForceTeleport: true);
        Until<IFreeFallPlayerActor>(4, "The fall");
        Tap(InputType.Parachute);
        Until<IParachutePlayerActor>(2, "The parachute");
        Until<IDefaultPlayerActor>(40, "The ground");
        // He drifts on his way down, so the car is placed 2.2 m beside the spot where he landed,
        // counted from Field as Car expects.
        var beside = player.GetPlayerPosition() - Field;
        Car(beside.X + 2.2f, beside.Z);
        game.Run(0.3f);
        game.Tap(Keys.F);
        game.Run(1);
        // The press came 0.3 s after the car appeared, and a second later he must still be on
        // foot.
        Assert.IsAssignableFrom<IDefaultPlayerActor>(game.Ask<ICurrentActorProcessor>().GetCurrentActor());
        // The second press does get him in, which shows that the car was within reach at the
        // first.
        game.Tap(Keys.F);
        Until<ICarPlayerActor>(8, "The car");
        Assert.Empty(game.Problems);
    }
}
