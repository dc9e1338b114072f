/*
 * Follows a being that is now a car and now a robot under one id. The id belongs to the car or
 * traffic manager while it is a car, to the NPC manager while it stands, and to neither during the
 * change, when only the transformer manager still knows it. The tests therefore start a change, or
 * provoke one, and then poll those managers with the same id until the new owner has it. They
 * cover wounds, quests, traffic, hedges, removal, death and the police.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Cars that stand up.</summary>
public sealed class RobotCarTests : CityPlay
{
    private const string Civil = "Transformer/TransformerCivilian";

    private readonly ITransformerManager robots;
    private readonly INPCManager people;
    private readonly ISmartCarManager cars;
    /// <summary>
    /// Fixed 9 m ahead of where the player stood at the start. It does not follow him when a test
    /// moves him.
    /// </summary>
    private readonly Vector3 open;

    /// <summary>
    /// The base constructor runs before this one, so game and player can be used here.
    /// </summary>
    public RobotCarTests()
    {
        (robots, people, cars) = (game.Ask<ITransformerManager>(), game.Ask<INPCManager>(), game.Ask<ISmartCarManager>());
        open = player.GetPlayerPosition() + player.GetCurrentPlayerPresenter().GetTransform().Forward * 9;
    }

    [Fact]
    public void One_being_goes_from_car_to_robot_and_back_with_its_wounds()
    {
        // With null for the last argument the car manager gets it, as asserted below. The test in
        // the streets passes the traffic manager and finds it there.
        var id = robots.SpawnTransformVehicle(Civil, open + Vector3.UnitY * 0.1f, Quaternion.Identity, null);
        // Hurt so near the player, it would stand up by itself at once.
        cars.SetCarBehaviour(id, CarBehaviourType.None);
        game.Run(0.5f);
        // The robot must later have 700 left, so the test counts on 1200 at the start, and on the
        // wound outlasting the change.
        cars.Hit(new() { OwnerId = id, OtherId = -1, Damage = 500 });
        Assert.True(robots.IsTransformer(id) && cars.IsContainsParentId(id));
        Assert.False(robots.CanTransformationToVehicle(id));
        game.Show("robot 0 car");

        // The second call comes when the change has already been asked for, and must neither break
        // it nor cause a problem.
        robots.BeginTransformationToRobot(id);
        robots.BeginTransformationToRobot(id);
        game.Frame();
        // Halfway, a search in either manager finds nothing. Whoever needs its place during the
        // change has to ask the transformer manager.
        Assert.False(cars.IsContainsParentId(id) || people.IsContainsParentId(id));
        Assert.True(robots.TryGetPositionObjectById(id, out var between) && Vector3.Distance(between, open) < 3);
        // Seven pictures 0.29 s apart cover about two seconds of the change, and the wait after
        // them allows two more.
        for (var i = 1; i < 8; i++)
        {
            game.Run(0.29f);
            game.Show($"robot {i}");
        }
        game.Until(() => people.IsContainsParentId(id), within: 2, "Standing up");
        Assert.Equal(700, Find(id).CurrentHP, 0.5f);
        game.Run(1);
        game.Show("robot 8 stands");
        game.Run(2);
        game.Show("robot 9 acts");

        robots.BeginTransformationToVehicle(id);
        game.Run(1.2f);
        game.Show("robot fold");
        game.Until(() => cars.IsContainsParentId(id), within: 4, "Folding up");
        Assert.True(robots.ForcedRemoveObjectById(id));
        Assert.False(robots.IsTransformer(id) || cars.IsContainsParentId(id));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void One_that_a_quest_fights_fools_nobody_by_folding_up()
    {
        var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
        player.FreezeHp(true);
        quests.PlayNow("Shoot/2");
        // Read does the work and says whether there was something to read, so the body stays
        // empty.
        while (local.Read()) { }
        game.Run(0.5f);
        var id = ((KillQuestNPCTask)quests.CurrentQuest!.CurrentTask!).Robots[0];
        // Noted before it folds up. The key must change while it looks like a car and come back to
        // exactly this one.
        var errand = quests.CurrentQuest.ErrandKey;
        game.Until(() => people.IsContainsParentId(id), within: 20, "It stands up");
        robots.BeginTransformationToVehicle(id);
        game.Until(() => cars.IsContainsParentId(id), within: 6, "It folds up");
        Assert.NotEqual(errand, quests.CurrentQuest.ErrandKey);
        game.Show("robot looks parked");
        // Nothing asks for this change, so it has to stand up of its own accord.
        game.Until(() => people.IsContainsParentId(id), within: 20, "It stands up again");
        game.Run(0.5f);
        Assert.Equal(errand, quests.CurrentQuest.ErrandKey);
    }

    [Fact]
    public void In_the_streets_it_minds_its_own_business_until_somebody_wants_to_get_in()
    {
        var traffic = game.Ask<ITrafficManager>();
        // Sorted by distance, so this is the nearest lane point beyond 25 m: of 10, 26 and 80 m it
        // takes the one at 26.
        var lane = TownGrowth.Town.Networks.Lanes.OrderBy(lane => Vector3.Distance(lane.Place, open)).First(lane => Vector3.Distance(lane.Place, open) > 25);
        var id = robots.SpawnTransformVehicle(Civil, lane.Place, Quaternion.Identity, traffic);
        game.Run(7);
        Assert.True(traffic.IsContainsParentId(id), "It does not drive any more.");
        player.FreezeHp(true);
        // Asked for only now, because it has been driving for seven seconds.
        traffic.GetVehiclePositionAndRotation(id, out var place, out var turn);
        // The offset is in the car's own axes and is turned with it, so he stands at the same side
        // whichever way it faces.
        player.TeleportPlayer(place + Vector3.Transform(new(-2.6f, 0.1f, 0), turn), turn, isForceTeleport: true);
        robots.MakeSmart(id);
        game.Until(() => people.IsContainsParentId(id), within: 20, "It stands up");
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void On_its_way_home_it_pushes_nobody_out_of_its_lane()
    {
        game.Desert();
        ((SmartCarManager)cars).IsEnabled = true;
        var lanes = TownGrowth.Town.Networks.Lanes;
        var lane = lanes.OrderBy(lane => Vector3.Distance(lane.Place, open)).First(lane => Vector3.Distance(lane.Place, open) > 25 && !lane.Flags.HasFlag(LaneFlags.Junction));
        // A lane's direction is flat and its Y is the world's Z: (0, 1) becomes (0, 0, 1).
        var ahead = new Vector3(lane.Direction.X, 0, lane.Direction.Y);
        var (turn, stands) = (Maths.LookRotation(ahead), lane.Place + ahead * 9);
        game.ClearGround(stands, 40);
        // Stands 9 m ahead in the same lane, with nobody in it.
        var other = cars.SpawnSmartCar("Vehicle/Car/Kelvo", [], stands + Vector3.UnitY * 0.1f, turn, -1);
        var id = robots.SpawnTransformVehicle(Civil, lane.Place + Vector3.UnitY * 0.1f, turn, null);
        robots.MakeSmart(id);
        // Without this wait, one that never set off would pass, as it would push nobody either.
        game.Until(() => robots.TryGetPositionObjectById(id, out var now) && Vector3.Distance(now, lane.Place) > 1, within: 5, "Driving on");
        game.Run(7);
        game.Show("robot waits");
        // Nobody sits in it, so it is one of the parked cars now.
        Assert.True(game.Ask<ITrafficManager>().GetVehiclePositionAndRotation(other, out var place, out _));
        Assert.InRange(Vector3.Distance(place, stands), 0, 0.5f);
    }

    /// <summary>In a hedge, or with its nose at a house.</summary>
    [Fact]
    public void Wherever_it_hangs_it_soon_stands_up_and_comes()
    {
        player.FreezeHp(true);
        // It would also fight others who are in its way.
        game.SendEverybodyHome();
        // In gardens and around flower beds, all over the city.
        var hedges = TownGrowth.Town.Data.Solids.Where(static solid => solid.IsHedge).Where(static (_, i) => i % 101 == 0);
        // Gathers the failures, so that one bad hedge does not hide the others and the message
        // names each place.
        var hung = new List<string>();
        // The sample is hedges 0, 101, 202 and so on.
        foreach (var hedge in hedges)
        {
            // Yaw is in radians and Euler takes degrees. The half turn is added after the
            // conversion.
            var (place, turn) = (new Vector3(hedge.Lot.Centre.X, hedge.Low + 0.1f, hedge.Lot.Centre.Y), Maths.Euler(0, hedge.Lot.Yaw * Maths.ToDegrees + 180, 0));
            // Looks for walkable ground within 12 m of a point beside the car. If there is none,
            // the test place is at fault and not the robot, so it fails here.
            Assert.True(Navigation.Nearest(CityScene.Walker, place + Vector3.Transform(new(9, 0, 4), turn), 12, out var near));
            player.TeleportPlayer(near + Vector3.UnitY * 0.2f, Maths.LookRotation((place - near) with { Y = 0 }), isForceTeleport: true);
            game.Run(2);
            var id = robots.SpawnTransformVehicle(Civil, place, turn, null);
            // A light hit in the player's name. Nothing here asks for the change, so this has to
            // rouse it.
            game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = player.GetPlayerID(), Damage = 50, HitDir = Vector3.UnitZ, HitPos = place + Vector3.UnitY });
            // One clock for both waits. One that stands up after 6 s has 24 s left to come within
            // 6 m of him, as the limit of 30 counts from the hit.
            var waited = 0f;
            for (; waited < 14 && !people.IsContainsParentId(id); waited += 0.5f) game.Run(0.5f);
            game.Show($"robot hedge {hung.Count}");
            if (waited >= 14) hung.Add($"{place} for {near}");
            // And then it comes for him.
            for (; waited < 30 && robots.TryGetPositionObjectById(id, out var there) && Vector3.Distance(there, player.GetPlayerPosition()) > 6; waited += 0.5f) game.Run(0.5f);
            if (waited >= 30) hung.Add($"{place}, on its feet");
            // Removed before the next hedge, or it would still be after him there.
            robots.ForcedRemoveObjectById(id);
        }
        Assert.True(hung.Count == 0, string.Join("; ", hung));
    }

    [Fact]
    public void Who_is_sent_away_in_between_is_gone_and_who_dies_is_forgotten()
    {
        var id = robots.SpawnTransformRobot(Civil, open, Quaternion.Identity);
        game.Run(0.5f);
        robots.BeginTransformationToVehicle(id);
        // Long enough for the change to begin, so the removal meets it between its two shapes.
        game.Run(0.5f);
        Assert.True(robots.ForcedRemoveObjectById(id));
        game.Frame();
        Assert.False(robots.IsTransformer(id) || robots.TryGetPositionObjectById(id, out _));

        id = robots.SpawnTransformRobot(Civil, open, Quaternion.Identity);
        game.Run(0.5f);
        // More than the 1200 that the first test counts on, so one hit kills. The place comes from
        // the NPC manager, which has it only while it stands.
        game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = -1, Damage = 1300, HitDir = Vector3.UnitZ, HitPos = people.GetTargetTransform(id)!.Position + Vector3.UnitY });
        game.Run(0.7f);
        game.Show("robot falls");
        // It is forgotten soon after death, although its body is still to be pictured lying there.
        Assert.False(robots.IsTransformer(id));
        game.Run(3);
        game.Show("robot lies");
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// He comes as a car, stands up near the player and shoots. When the hunt is over, he folds up and drives off. How long that
    /// takes hangs on the traffic.
    /// </summary>
    [Fact, Trait("Length", "Long")]
    public void At_five_stars_the_police_send_one_and_take_him_back()
    {
        var police = game.Ask<IPoliceManager>();
        player.FreezeHp(true);
        game.Run(8);
        police.PlayerCreateCriminal(Criminal.RangeHitCar, -1, player.GetPlayerPosition());
        police.ChangeCriminalPoints(police.MaxCriminalPoints());
        // Stays -1 until one is found, and the wait below takes any id from 0 up as found.
        var robot = -1;
        var positions = new List<Policeman>();
        // The list is filled anew at each poll, and the first robot in it is the one followed from
        // then on.
        game.Until(() =>
        {
            robots.GetAlivePolicemansPositions(positions);
            if (positions.Count > 0) robot = positions[0].IdPosition.ID;
            return robot >= 0;
        }, within: 60, "A robot of the police");
        game.Until(() => people.IsContainsParentId(robot), within: 150, "It stands up");
        // If others hold him up, he stands up farther away.
        Assert.True(robots.TryGetPositionObjectById(robot, out var place) && Vector3.Distance(place, player.GetPlayerPosition()) < 50);
        game.Run(4);
        game.Show("robot police");
        game.Run(4);
        game.Show("robot police 2");

        police.ResetCriminalPoints(true);
        game.Until(() => cars.IsContainsParentId(robot), within: 60, "Folding up");
        game.Show("robot police folded");
        // Being removed counts as leaving. Otherwise he must be more than 90 m away.
        game.Until(() => !robots.TryGetPositionObjectById(robot, out place) || Vector3.Distance(place, player.GetPlayerPosition()) > 90, within: 150, "Leaving");
        Assert.Equal(0, police.CurrentCriminalStars());
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// Gets at the status by taking the NPC out of its manager and putting it back at once. Without
    /// the second step the manager would no longer have it, and the rest of the test would look for
    /// it in vain. It must be standing as a robot when this is called.
    /// </summary>
    private NPCStatus Find(int id)
    {
        Assert.True(people.TryRemoveNPCControl(id, out var status, out var model));
        people.TakeControllAboveNPC(model, status);
        return status;
    }
}
