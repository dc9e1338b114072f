/*
 * Plays quests, chiefly "Race/1", in a simulated game and checks what the player is told and
 * shown: the errand text from the quest manager and the quest mark and route on the map. The tests
 * make him sit in, lose, swap or leave his car, or stray from the road, and then compare the new
 * state with one noted earlier. Begin starts the race and hands back its live task, and LoseSeat
 * puts him out of the car without the usual key. A noted errand, gate or place has to be taken
 * before the step that changes it.
 */
namespace Ostrel.Zelkor.Play;

public sealed class RaceSeatTests : StickPlay
{
    [Fact]
    public void A_race_begins_beside_its_car_and_whoever_has_lost_his_seat_is_told_to_take_any()
    {
        var quests = game.Ask<IQuestManager>();
        Assert.True(quests.PlayNow("Race/1"));
        game.Run(3);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, 6, "The wheel");
        Assert.True(player.IsPlayerCarDrive() && ((IPlayerActorWithVehicle)actors.GetCurrentActor()!).TryGetVehicleId(out var id) && quests.IsIDQuestVehicle(id));
        game.Run(4.5f);
        // The errand he has while seated is the yardstick for the one after LoseSeat.
        Assert.True(quests.GetErrand(out _, out var race));
        // At full speed he brakes for it from where he stands now.
        var corner = game.World.Scenes.FindAll<LineView>().First(static line => line.Object.Root.Name.StartsWith("Corner", StringComparison.Ordinal)).Transform;
        // The corner must already be marked from afar. The headings are flattened, so a slope
        // cannot shift the angle, and 60 to 120 degrees means that the marker stands across his
        // way.
        Assert.InRange(Vector3.Distance(corner.Position, At), 150, 500);
        Assert.InRange(Maths.Angle(corner.Forward with { Y = 0 }, player.GetPlayerTransform().Forward with { Y = 0 }), 60, 120);

        LoseSeat();
        // There must still be an errand, only another one. The text itself serves as the failure
        // message.
        Assert.True(quests.GetErrand(out _, out var errand) && errand != race, errand);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_comes_in_another_car_is_shown_the_right_one()
    {
        var (quests, cars) = (game.Ask<IQuestManager>(), game.Ask<ISmartCarManager>());
        Assert.True(quests.PlayNow("Race/1"));
        game.Run(1);
        // Noted before he takes the taxi, because the mark is compared with it once he drives.
        var place = quests.GetPlaceToGetIn();
        Assert.NotNull(place);
        var road = Spot.Road(-170, 150);
        player.TeleportPlayer(road.Moved(0, -2.2f).Place, Quaternion.Identity, isForceTeleport: true);
        cars.SpawnSmartCar("Vehicle/Car/Taxi", [], road.Place + Vector3.UnitY * 0.2f, Maths.Euler(0, road.Facing, 0), -1);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 10, "The wheel");
        game.Run(0.2f);
        // Single throws when there is no quest mark or more than one, so this also checks that
        // exactly one is left.
        Assert.InRange(Vector3.Distance(place.Value, game.Ask<IMapManager>().Marks.Single(static mark => mark.Type == MapIconType.QuestTarget).Position), 0, 2);
    }

    /// <summary>Whatever the quest wants of him next, it needs him in there.</summary>
    [Theory, InlineData("Race/1"), InlineData("Main/1"), InlineData("Vehicle/VehicleSpying_1")]
    public void Whoever_has_lost_his_seat_is_shown_where_his_car_is(string quest)
    {
        var (local, quests, map) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<IMapManager>());
        Assert.True(quests.PlayNow(quest));
        local.ReachWheel();
        game.Run(4.5f);
        var car = LoseSeat();
        // The car's place was read before he lost the seat, hence some leeway for the mark.
        Assert.InRange(Vector3.Distance(car, map.Marks.Single(static mark => mark.Type == MapIconType.QuestTarget).Position), 0, 8);
        Assert.NotNull(quests.GetPlaceToGetIn());
        local.ReachWheel();
        game.Run(0.2f);
        Assert.Null(quests.GetPlaceToGetIn());
    }

    [Fact]
    public void Whoever_goes_on_in_another_car_is_shown_that_one()
    {
        var (local, map) = (new Local(game), game.Ask<IMapManager>());
        Assert.True(game.Ask<IQuestManager>().PlayNow("Race/1"));
        local.ReachWheel();
        game.Run(4.5f);
        LoseSeat();
        var road = Spot.Road(-170, 150);
        player.TeleportPlayer(road.Moved(0, -2.2f).Place, Quaternion.Identity, isForceTeleport: true);
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Taxi", [], road.Place + Vector3.UnitY * 0.2f, Maths.Euler(0, road.Facing, 0), -1);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 10, "The other wheel");
        game.Run(1);
        // This is now the taxi's place. A mark that stayed with the race car more than 8 m away
        // would fail the check below.
        var car = LoseSeat();
        Assert.InRange(Vector3.Distance(car, map.Marks.Single(static mark => mark.Type == MapIconType.QuestTarget).Position), 0, 8);
    }

    /// <summary>Whoever lies in the grass sees them go, and nobody waits for him in the tunnel.</summary>
    [Fact, Trait("Length", "Long")]
    public void Rivals_drive_their_own_race_while_the_player_stands()
    {
        var race = Begin();
        // He presses nothing after Begin, so the three who have nothing left got there without
        // him.
        game.Until(() => race.Rests.Count(static one => one.Left == 0) == 3, within: 135, "The rivals at the finish");
    }

    /// <summary>The road that is nearest to him may lead round a whole block, and his map still tells of a race that he has given up.</summary>
    [Fact]
    public void Who_leaves_the_road_is_led_straight_back_and_who_gives_up_is_led_no_more()
    {
        var (local, quests, map) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<IMapManager>());
        Assert.True(quests.PlayNow("Race/1"));
        local.ReachByCar<RaceTask>("The race");
        game.Run(4);
        // A copy, since Ahead belongs to the running race and may change while the car is being
        // moved about.
        var ahead = ((RaceTask)quests.CurrentQuest!.CurrentTask!).Ahead.ToList();
        var gate = ahead[0].Position;
        // The cross product with the up axis gives a level direction at right angles to the line
        // from the first gate to the second.
        var (along, across) = (Maths.Normalise(ahead[1].Position - gate), Maths.Normalise(Vector3.Cross(Vector3.UnitY, ahead[1].Position - gate)));
        var car = player.GetPlayerTransform();
        // He is put 34 m to one side, then behind the gate, then to the other side.
        foreach (var beside in (ReadOnlySpan<Vector3>)[across, -along, -across])
        {
            car.Position = gate + beside * 34 + Vector3.UnitY;
            game.Run(0.7f);
            var way = map.Gps!.Lines.Single(static line => line.Type == GpsLineType.QuestMark).Path;
            var next = Enumerable.Range(0, way.Count).First(i => Vector3.Distance(way[i], gate) < 1);
            // The gate must be the last point but one, so nothing but a single point follows it.
            // On a path of three points that is index 1, and on one of ten index 8.
            Assert.Equal(way.Count - 2, next);
        }
        // Shows that there was a mark at all, or its absence after the abort would prove nothing.
        // No frame runs in between, so it has to go at once.
        Assert.Contains(map.Marks, static mark => mark.Type == MapIconType.QuestTarget);
        quests.AbortCurrentQuest(needRestart: false);
        Assert.DoesNotContain(map.Marks, static mark => mark.Type == MapIconType.QuestTarget);
    }

    [Fact]
    public void Whoever_leaves_the_way_is_called_back()
    {
        var (race, quests) = (Begin(), game.Ask<IQuestManager>());
        game.Run(4);
        Assert.True(quests.GetErrand(out _, out var usual));
        // Takes him to one gate after another, a frame each. The race must drop a gate that he is
        // set down beside, for only that shortens Ahead and ends the loop.
        while (race.Ahead.Count() > 60)
        {
            player.TeleportPlayer(race.Ahead.First().Position + new Vector3(0, 0.3f, 5), player.GetPlayerTransform().Rotation, isForceTeleport: true);
            game.Frame();
        }
        var (place, next) = (race.Ahead.First().Position, race.Ahead.ElementAt(1).Position);
        // The order matters: the last 40 shows that the call is taken back once he is near again.
        foreach (var (aside, isCalled) in ((float, bool)[])[(40, false), (100, true), (40, false)])
        {
            player.TeleportPlayer(place + Maths.Normalise(Vector3.Cross(Vector3.UnitY, next - place)) * aside + Vector3.UnitY, Quaternion.Identity, isForceTeleport: true);
            game.Run(0.2f);
            // Reads as (errand != usual) == isCalled. At 40 m the errand is the usual one, so
            // false == false passes, and at 100 m it must differ.
            Assert.True(quests.GetErrand(out _, out var errand) && errand != usual == isCalled, $"{aside}: {errand}");
        }
    }

    /// <summary>So far before it that he still gets round, and not whoever is slow enough.</summary>
    [Theory, InlineData(12, false), InlineData(30, true)]
    public void Whoever_is_too_fast_for_a_corner_is_told_to_brake(float speed, bool isTold)
    {
        var race = Begin();
        game.Run(4);
        // Moves him on from gate to gate until the next one lies at X 1080 or beyond, where the
        // corner is tested.
        while (race.Ahead.First().Position.X < 1080)
        {
            player.TeleportPlayer(race.Ahead.First().Position + Vector3.UnitY * 0.3f, Maths.Euler(0, 85, 0), isForceTeleport: true);
            game.Frame();
        }
        // He sits in it, so his car is the one nearest to him.
        var body = game.World.Scenes.FindAll<ComplexCarPresenter>().MinBy(one => Vector3.Distance(one.Transform.Position, At))!.GetRigidBody();
        // The speed is set anew before each frame, so neither engine nor friction can change it
        // much before the check.
        for (var i = 0; i < 10; i++)
        {
            body.Velocity = body.Transform.Forward * speed;
            game.Frame();
        }
        Assert.Equal(isTold, game.World.Scenes.FindAll<LineView>().Any(static line => line.Object.Root.Name.StartsWith("Corner, too fast", StringComparison.Ordinal)));
    }

    /// <summary>Nobody is told to get back in by a race that he has just lost.</summary>
    [Fact]
    public void Who_gets_out_has_lost_and_is_not_told_to_go_on()
    {
        var quests = game.Ask<IQuestManager>();
        Begin();
        game.Run(4);
        Assert.True(quests.GetErrand(out _, out var race));
        game.Tap(Keys.F);
        // The check sits inside the polled condition, so it also covers the moments between his
        // getting out and the end of the quest. An errand may be missing then, but it may not be a
        // new one.
        game.Until(() =>
        {
            Assert.True(!quests.GetErrand(out _, out var errand) || errand == race, errand);
            return !quests.HasQuest();
        }, within: 6, "The end on foot");
        Assert.Empty(game.Problems);
    }

    /// <summary>A quest lets nobody else play. Whoever tries is himself again and stands beside his car, although he has not got out.</summary>
    /// <returns>Where his car is.</returns>
    private Vector3 LoseSeat()
    {
        // Read first, while he still sits in it.
        var car = At;
        game.Ask<IStorageManager>().SetItemCount("Archetype/Superhero", 1, false);
        game.Ask<ISlotsManager>().EquipItem("Archetype/Superhero");
        game.Run(0.5f);
        game.Tap(Keys.Enter);
        // Fails here if he kept his seat, and not later in a caller with a misleading message.
        Assert.False(player.IsPlayerCarDrive());
        return car;
    }

    /// <summary>
    /// Returns the running task itself, so callers see Ahead and Rests change as frames pass. The
    /// cast holds because the wait ends only once a RaceTask is current.
    /// </summary>
    private RaceTask Begin()
    {
        var quests = (QuestManager)game.Ask<IQuestManager>();
        Assert.True(quests.PlayNow("Race/1"));
        game.Run(3);
        game.Tap(Keys.F);
        game.Until(() => quests.CurrentQuest?.CurrentTask is RaceTask, 15, "The race");
        return (RaceTask)quests.CurrentQuest!.CurrentTask!;
    }
}
