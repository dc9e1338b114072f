/*
 * Brings quests about a van, a gang, a car for sale and a wanted car into trouble and checks how
 * the game gets out of it. The tests start a quest, let a Local read the talks or reach the task,
 * and then interfere directly: they set a vehicle's health, teleport the player, or hand over task
 * items through the action receiver. After that they run the game on and judge by the current
 * task, by distances, or by how many people fight the player. Several casts rely on the quest
 * having reached a certain task, so the waits before them must stay.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>What can go wrong in "Finders, Keepers" and "Lost Property" is put right.</summary>
public sealed class FindersTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>The player goes on where he lost the van, and it still carries his sofa.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Who_loses_the_sofa_takes_up_its_trail_where_he_lost_it()
    {
        // The two places stay null until Look fills them, and that is how the test tells "not yet"
        // from a place.
        var (quests, lostAt, foundAt, furthest, seconds) = ((QuestManager)game.Ask<IQuestManager>(), (Vector3?)null, (Vector3?)null, 0f, 0f);
        // Look has to be attached before the play begins, since it measures while Local is in
        // control and also brings about the loss.
        game.Passed += Look;
        // False is the wanted answer here: Look fails the quest in the middle of the play.
        Assert.False(new Local(game).Play("Vehicle/VehicleSpying_1", minutes: 5));
        // The play could have come to nothing for another reason, and only a filled lostAt shows
        // that Look ended it.
        Assert.NotNull(lostAt);
        game.Ask<IPoliceManager>().ToggleFreezeCriminalPoints(true); // his car rolls on among people, and nothing is offered to a hunted man
        game.Run(1);
        game.Tap(Keys.E);
        game.Until(() => foundAt is not null, within: 4, "The trail");
        var (ahead, sight) = (foundAt!.Value - player.GetPlayerPosition(), game.Ask<ICameraManager>().GetGameCameraForward());
        Assert.InRange(ahead.Length(), 30, 90);
        // For two directions of length 1 the dot product is the cosine of the angle between them,
        // so 0.9 allows about 26 degrees: the van must be in front of his eyes when he starts
        // again.
        Assert.InRange(Vector3.Dot(Maths.Normalise(ahead), sight), 0.9f, 1);
        // The trail may begin a little further on, but no more than 60 from where he lost it.
        Assert.InRange(Vector3.Distance(lostAt.Value, foundAt.Value), 0, 60);
        var (again, won) = (new Local(game), false);
        for (var time = 0; time < 2 && !won; time++)
        {
            // Somebody may run into the van, and then he takes up its trail once more.
            if (time > 0) game.Until(() =>
            {
                // The key is pressed again at each poll until the task is back, so a press that
                // comes too soon does no harm.
                game.Tap(Keys.E, 0.5f);
                return quests.CurrentQuest?.CurrentTask is SpyingCarTask;
            }, within: 8, "The trail again");
            (furthest, seconds) = (0, 0);
            // Look is still attached and starts from zero for this try, so the figures checked
            // below belong to the last try alone.
            won = again.PlayOn("Vehicle/VehicleSpying_1", minutes: 5);
        }
        Assert.True(won, string.Join(' ', again.Done));
        game.Passed -= Look;
        output.WriteLine($"{seconds} s after it, {furthest} m from van to sofa");
        // The lower bound matters as well: if nothing had been measured, furthest would be 0 and
        // an upper bound alone would let that pass.
        Assert.InRange(furthest, 1, 4);

        // Runs whenever the game raises Passed, and does nothing outside the spying task or while
        // that has no car. In the first play it waits for Kept to leave 0, notes the van's
        // position and fails the quest. In the plays after that it notes where the van is first
        // seen and goes on measuring the distance to the sofa.
        void Look()
        {
            if (quests.CurrentQuest?.CurrentTask is not SpyingCarTask { Car: { } van } following) return;
            // This stands before lostAt is set below, so the call that loses the van cannot take
            // the same place for the new trail. ??= keeps the first sight and ignores the later
            // ones.
            if (lostAt is not null) foundAt ??= van;
            seconds += Time.Delta;
            // The first half second is left out. From then on the largest distance is kept, so a
            // sofa that slips off for a single frame still shows in the result.
            if (seconds > 0.5f) furthest = MathF.Max(furthest, Vector3.Distance(van, game.World.Scenes.FindAll<MeshView>().Find(static one => one.Object.Name == "Sofa")!.Transform.Position));
            // Once lostAt is filled the quest is never failed from here again, and the later plays
            // can be won.
            if (lostAt is not null || following.Kept == 0) return;
            lostAt = van;
            quests.FailCurrentQuest();
        }
    }

    /// <summary>The van is beaten when its bar is empty, whatever it has run into.</summary>
    [Fact]
    public void A_hunted_van_with_nothing_left_is_beaten()
    {
        var (local, quests, cars) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<ISmartCarManager>());
        quests.PlayNow("Shoot/3");
        local.ReachByCar<DestroyMoveCarTask>("The hunt");
        game.Run(1);
        // The cast holds because ReachByCar has just brought the quest to this task.
        var van = cars.GetVehicleStatus(((DestroyMoveCarTask)quests.CurrentQuest!.CurrentTask!).CarId)!;
        // The smallest whole number above nothing: the hunt must still be on half a second later.
        // Only the 0 set afterwards may end it, and then within 0.1 seconds.
        van.CurrentHealth = 1;
        game.Run(0.5f);
        Assert.IsType<DestroyMoveCarTask>(quests.CurrentQuest?.CurrentTask);
        van.CurrentHealth = 0;
        game.Run(0.1f);
        Assert.IsNotType<DestroyMoveCarTask>(quests.CurrentQuest?.CurrentTask);
        Assert.True(van.IsDead);
        Assert.Empty(game.Problems);
    }

    /// <summary>He drives beside it and steers into it all the time.</summary>
    [Fact]
    public void Who_only_leans_on_the_hunted_van_does_not_beat_it_in_seconds()
    {
        var (local, quests, cars) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<ISmartCarManager>());
        quests.PlayNow("Shoot/3");
        local.ReachByCar<DestroyMoveCarTask>("The hunt");
        game.Run(2);
        var hunt = (DestroyMoveCarTask)quests.CurrentQuest!.CurrentTask!;
        var van = cars.GetVehicleStatus(hunt.CarId)!;
        // Kept as the measure for the limits at the end.
        var whole = van.CurrentHealth;
        // The car nearest to the player is taken for his own. It has to be looked up before he is
        // moved beside the van, where the van might be the nearer one.
        var truck = game.World.Scenes.FindAll<ComplexCarPresenter>().MinBy(one => Vector3.Distance(one.Transform.Position, player.GetPlayerPosition()))!.GetRigidBody();
        cars.GetVehiclePositionAndRotation(hunt.CarId, out var place, out var turn);
        // The offset is turned with the van, so he lands 3.4 to its left whichever way it is
        // heading.
        player.TeleportPlayer(place + Vector3.Transform(new(-3.4f, 0.2f, 0), turn), turn, isForceTeleport: true);
        // The loop stops when the task changes, and a van that was beaten too soon then fails the
        // lower limit below.
        for (var left = 5f; left > 0 && quests.CurrentQuest?.CurrentTask == hunt; left -= Clock.Step)
        {
            cars.GetVehiclePositionAndRotation(hunt.CarId, out place, out turn);
            var (ahead, right) = (Vector3.Transform(Vector3.UnitZ, turn), Vector3.Transform(Vector3.UnitX, turn));
            // The speed along the road corrects itself: 14, and 2 more for each metre he is
            // behind. Three metres behind gives 20, three metres ahead gives 8. The 2 to the right
            // presses him against the van, and his own vertical speed is kept so that he still
            // falls and bounces as the physics wants.
            truck.Velocity = ahead * (14 + 2 * Vector3.Dot(place - player.GetPlayerPosition(), ahead)) + right * 2 + Vector3.UnitY * truck.Velocity.Y;
            game.Frame();
        }
        // Leaning has to cost the van at least 1, or he never touched it, and must leave it a
        // tenth of its health.
        Assert.InRange(van.CurrentHealth, whole / 10, whole - 1);
    }

    /// <summary>
    /// Death and failure are told apart by the count. With three of five notebooks taken, the quest
    /// that he takes up again after dying must show 3 of 5, while one that has been failed and is
    /// then started by PlayNow must show 0 of 5.
    /// </summary>
    [Fact]
    public void Who_dies_keeps_the_notebooks_that_he_has_taken()
    {
        var (local, quests, pickups) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<IQuestManager>().GetActionReceiver());
        quests.PlayNow("Shoot/1");
        while (local.Read()) { }
        for (var i = 0; i < 3; i++) pickups.PickUpTaskItemAction("Pickup/Quest/Notebook", 1);
        player.CallDie();
        game.Until(() =>
        {
            // E is pressed only when he is alive, time runs and no quest is on, so that it cannot
            // set off something else in the meantime.
            if (player.IsAlive() && Time.Scale > 0 && !quests.HasQuest()) game.Tap(Keys.E);
            return player.IsAlive() && quests.HasQuest();
        }, within: 40, "Again");
        Assert.Equal((3, 5), quests.CurrentQuest!.CurrentTask!.Count);
        // A player who comes back later begins anew.
        quests.FailCurrentQuest();
        game.Run(0.5f);
        quests.PlayNow("Shoot/1");
        while (local.Read()) { }
        Assert.Equal((0, 5), quests.CurrentQuest!.CurrentTask!.Count);
    }

    /// <summary>There is one gangster more than there are notebooks: he has nothing to fight for any more, and the phone can ring.</summary>
    [Fact]
    public void With_the_last_notebook_the_shooting_ends()
    {
        var (quests, pickups, npcs, near) = ((QuestManager)game.Ask<IQuestManager>(), game.Ask<IQuestManager>().GetActionReceiver(), game.Ask<INPCManager>(), new List<int>());
        quests.PlayNow("Shoot/1");
        while (new Local(game).Read()) { }
        // With his health frozen he can stand among them until enough have come.
        player.FreezeHp(true);
        // At least two must be fighting first, or the zero at the end would say nothing.
        game.Until(() => CountShooters() > 1, within: 20, "The gang");
        // Five pickups complete the five that the task asks for, and the gang then has five
        // seconds to stop.
        for (var i = 0; i < 5; i++) pickups.PickUpTaskItemAction("Pickup/Quest/Notebook", 1);
        game.Run(5);
        Assert.Equal(0, CountShooters());

        // Takes the ids within 90 of the player and counts those who are fighting him; the list is
        // shared between the calls.
        int CountShooters()
        {
            npcs.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 90, near);
            return near.Count(npcs.IsFightingPlayer);
        }
    }

    /// <summary>A gang attacks after the call, one by one.</summary>
    [Fact]
    public void Who_faces_a_gang_gets_a_breath()
    {
        var (local, npcs, near) = (new Local(game), (NPCManager)game.Ask<INPCManager>(), new Dictionary<int, IBaseNPCPresenter>());
        // Needed for the last check, in which a deadly blow must bring up a question.
        game.OfferLife(true);
        game.Ask<IQuestManager>().PlayNow("Shoot/1");
        while (local.Read()) { }
        var healthy = player.GetPlayerHP();
        game.Run(2.5f);
        // Two and a half seconds after the talk nobody may be fighting him yet, and he must be
        // unhurt.
        Assert.Equal((0, healthy), (CountOpponents(), player.GetPlayerHP()));
        for (var i = 0; i < 10; i++)
        {
            game.Run(1);
            // Looked at once a second for ten seconds: the fight must have begun by the first look
            // and not pause at a later one, but never more than three may be at him together.
            Assert.InRange(CountOpponents(), 1, 3);
        }

        game.Ask<IStorageManager>().SetItemCount("Item/SmallMedkit", 0, false); // It would help him up.
        player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = -1, Damage = 1000, DamageType = DamageType.Bullet });
        // The blow is far beyond his health, and yet he has to be alive with the question open.
        Assert.Equal((true, true), (player.IsAlive(), game.Ask<IYesNoView>().IsActive()));

        // Counts over everybody GetPresenters gives, without a radius; the ids are the keys, so
        // the presenters themselves are not needed.
        int CountOpponents()
        {
            npcs.GetPresenters(near);
            return near.Keys.Count(npcs.IsFightingPlayer);
        }
    }

    /// <summary>Two people talk where it is put, and have to make room.</summary>
    [Fact]
    public void The_car_that_is_for_sale_stands_on_its_wheels()
    {
        var (local, cars, found) = (new Local(game), game.Ask<ISmartCarManager>(), new List<int>());
        game.Ask<IQuestManager>().PlayNow("Shoot/2");
        while (local.Read()) { }
        cars.GetVehiclesPositionByName("Vehicle/Car/Pellando", out var places);
        // Single fails unless exactly one such car stands in the town, and its position then leads
        // to its id within a radius of 1.
        cars.GetIDsInSphereNonAlloc(Assert.Single(places!), 1, found);
        for (var i = 0; i < 100; i++)
        {
            game.Frame();
            Assert.True(cars.GetVehiclePositionAndRotation(found[0], out _, out var turn));
            // The height of the car's own upward axis is the cosine of its tilt, so 0.99 allows
            // about 8 degrees. It is checked in each of the hundred frames, because a car that
            // tips over and rights itself would pass a single look.
            Assert.InRange(Vector3.Transform(Vector3.UnitY, turn).Y, 0.99f, 1);
        }
    }

    /// <summary>If there is none in the town, another is brought. The one that he is getting into is in no list, but it is there.</summary>
    [Fact]
    public void No_other_car_is_brought_while_he_gets_in()
    {
        var (local, quests, street) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), Spot.Road(640, 640));
        quests.PlayNow("Vehicle/FindVehicle_1");
        game.Until(() =>
        {
            // The talks are read inside the poll, since the search comes only after them.
            while (local.Read()) { }
            return quests.CurrentQuest?.CurrentTask is GetIntoCarTask;
        }, within: 20, "The search");
        player.TeleportPlayer(street.Moved(0, -1.9f).Place, Maths.Euler(0, street.Facing, 0), isForceTeleport: true);
        game.Run(1);
        // The radius is wide enough to leave no other wanted car about, so the one added next is
        // the only one he can take.
        game.ClearGround(street.Place, 5000);
        AddVehicle(quests.GetWantedVehicle()!, street.Place + Vector3.UnitY * 0.3f, Maths.Euler(0, street.Facing, 0));
        game.Run(0.5f);
        List<int> before = [], after = [];
        // The list is taken just before he gets in and again when he sits at the wheel. A car
        // brought in between would be in the second list and not in the first.
        quests.Vehicles().GetIdsByGroup(VehicleGroup.Player, before);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 12, "The driver's seat");
        quests.Vehicles().GetIdsByGroup(VehicleGroup.Player, after);
        Assert.Equal(before, after);
    }

    [Fact]
    public void A_wreck_is_not_brought_home_but_another_car_is()
    {
        var (local, quests, actors) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<ICurrentActorProcessor>());
        quests.PlayNow("Vehicle/FindVehicle_1");
        game.Until(() =>
        {
            while (local.Read()) { }
            return quests.CurrentQuest?.CurrentTask is GetIntoCarTask;
        }, within: 20, "The search");
        // The first blow takes 70 percent of the car's full health, and the quest must go back to
        // looking for a car. He then gets out and is given another. The second takes 20 percent,
        // the loop breaks with him still at the wheel, and the drive must go on.
        foreach (var blow in (float[])[0.7f, 0.2f])
        {
            var street = Spot.Road(640, 640);
            player.TeleportPlayer(street.Moved(0, -1.9f).Place, Maths.Euler(0, street.Facing, 0), isForceTeleport: true);
            game.Run(1);
            // The second car is put where the first one stood, so the place is cleared in each
            // round.
            game.ClearGround(street.Place, 15);
            var car = AddVehicle(quests.GetWantedVehicle()!, street.Place + Vector3.UnitY * 0.3f, Maths.Euler(0, street.Facing, 0));
            game.Run(0.5f);
            game.Tap(Keys.F);
            game.Until(player.IsPlayerCarDrive, within: 12, "The driver's seat");
            game.Run(0.5f);
            Assert.IsType<DriveToPointTask>(quests.CurrentQuest!.CurrentTask);
            var driver = (DriverPlayerActor)actors.GetCurrentActor()!;
            // The damage is a share of the greatest health, so the test holds for whichever car
            // the quest wants.
            driver.Hit(new() { OwnerId = car, OtherId = -1, Damage = driver.GetVehicleMaxHP() * blow });
            game.Run(0.5f);
            if (blow < 0.5f) break;
            Assert.IsType<GetIntoCarTask>(quests.CurrentQuest!.CurrentTask);
            game.Run(1);
            game.Tap(Keys.F);
            game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 9, "The street");
        }
        Assert.IsType<DriveToPointTask>(quests.CurrentQuest!.CurrentTask);
        // He is moved to the end of the drive, and the next task shows that the quest accepts the
        // second car.
        player.TeleportPlayer(Spot.Road(657, 752).Place, Quaternion.Identity, isForceTeleport: true);
        game.Until(() => quests.CurrentQuest?.CurrentTask is GetOutToPointTask, within: 5, "The hall");
        Assert.Empty(game.Problems);
    }
}
