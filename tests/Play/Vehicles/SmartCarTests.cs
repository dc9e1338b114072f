/*
 * Tries smart cars in the city's streets, for behaviour and for cost. One test takes over a police
 * car whose officers were called off while getting out, and a long one lets a chaser follow the
 * player through three districts and adds up how well it keeps up. The two cost tests measure a
 * typical frame, add cars, let them settle and measure again, so only the difference counts. GetIn
 * and Along put cars on lanes of the road network, facing the way the lane goes on.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Cars with minds of their own in the real streets.</summary>
public sealed class SmartCarTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>
    /// Seconds is the time for each of the three places, which makes the five minutes. Beyond
    /// Sight, in metres, the chaser counts as having lost him.
    /// </summary>
    private const float Seconds = 100, Sight = 90;

    private static readonly (string Name, float X, float Z)[] places = [("Old town", -700, -380), ("Port", -520, -700), ("Hills", 700, 820)];

    /// <summary>The police forget him at the very moment when they open their doors.</summary>
    [Fact]
    public void A_police_car_can_be_taken_whenever_its_officers_are_called_off()
    {
        var (police, cars) = (game.Ask<IPoliceManager>(), game.Ask<ISmartCarManager>());
        player.FreezeHp(true);
        game.SendEverybodyHome();
        game.ClearGround(player.GetPlayerPosition(), 20);
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, player.GetPlayerPosition());
        var car = cars.SpawnSmartCar("Vehicle/Car/Police/Police", ["NPC/Police1Weak", "NPC/Police2Weak"], player.GetPlayerPosition() + new Vector3(0, 0.2f, 9), Quaternion.Identity, -1);
        // The pattern also passes over null entries. At this point they are on their way out but
        // not yet done.
        game.Until(() => cars.GetVehicleStatus(car)!.NpcStatus!.Exists(static one => one is { EjectProgress: > 0.3f }), within: 12, "Getting out");
        Assert.False(cars.IsPlayerCanGetInVehicle(car));
        police.ResetCriminalPoints(false);
        game.Run(6);
        // Once the officers are gone the car may belong to either manager, so both are asked.
        IVehicleManager[] owners = [cars, game.Ask<ITrafficManager>()];
        Assert.True(owners.LetPlayerIn(car));
    }

    /// <summary>The player flees in a car, for a third of the time each in narrow streets, between sheds and on slopes.</summary>
    [Fact, Trait("Length", "Long")]
    public void A_chaser_follows_for_five_minutes_and_never_gives_up()
    {
        var (cars, networks) = (game.Ask<ISmartCarManager>(), TownGrowth.Town.Networks);
        player.FreezeHp(true);
        // Totals over all the places. The values set up inside the loop begin afresh at each.
        var (seen, near, all, hits, lost, stops, longest) = (0f, 0f, 0f, 0, 0, 0, 0f);
        foreach (var (name, x, z) in places)
        {
            var lane = networks.Lanes[networks.NearestLane(new(x, 0, z))];
            var ahead = lane;
            // The player starts three links further on in the same direction, so the chaser has
            // him ahead from the first frame.
            for (var i = 0; i < 3; i++) ahead = networks.Lanes[ahead.Links[0]];
            var own = GetIn(ahead);
            var chaser = ((QuestManager)game.Ask<IQuestManager>()).Vehicles().SpawnQuestCarAtPosition("Vehicle/Car/Kelvo2", ["NPC/Police1Weak"], CarBehaviourType.QuestChaseCar,
                lane.Place + Vector3.UnitY * 0.1f, Along(lane), VehicleGroup.Enemy);
            var driver = new StreetDriver(game, 7);
            driver.Begin();
            var (stood, away, before, last, isLost) = (0f, 0f, Vector3.Zero, lane.Place, false);
            for (var frame = 0; frame < Seconds / Clock.Step; frame++)
            {
                // He slows down once he feels safe, until the other is close again.
                driver.Top = isLost ? 7 : 16;
                driver.Steer();
                game.Frame();
                Assert.True(cars.GetVehiclePositionAndRotation(chaser, out var place, out _), $"{name}: it is gone after {frame * Clock.Step:0} s. {string.Join(' ', game.Problems.Take(2))}");
                // The speed comes from the way covered in this one frame, not from the car's own
                // figure.
                var (hare, speed) = (player.GetPlayerPosition(), (place - last) / Clock.Step);
                away = Vector3.Distance(place, hare);
                // Looks from 1.6 m above both, and only the city's own shapes block the view. This
                // goes into the report, while the test itself hangs on nearness.
                var isSeen = away < Sight && !Physics.Line(place + Vector3.UnitY * 1.6f, hare + Vector3.UnitY * 1.6f, out _, GameLayers.City);
                (all, seen, near) = (all + Clock.Step, seen + (isSeen ? Clock.Step : 0), near + (away < Sight ? Clock.Step : 0));
                // Lost beyond 90 m, found again only under 45 m. So 95, 85, 95 is one loss, and
                // 95, 40, 95 is two.
                if (!isLost && away > Sight) (isLost, lost) = (true, lost + 1);
                else if (away < Sight / 2) isLost = false;
                // A loss of 2.5 m/s in one frame, at 50 frames a second, is 125 m/s², far more
                // than brakes can do.
                if (before.Length() - speed.Length() > 2.5f) hits++;
                stood = speed.Length() < 0.3f ? stood + Clock.Step : 0;
                // The window is one step wide, so a long stop is counted once, as it passes five
                // seconds.
                if (stood is >= 5 and < 5 + Clock.Step) stops++;
                (longest, before, last) = (MathF.Max(longest, stood), speed, place);
                // Reports every 1000 frames. At 50 a second, frame 999 gives 999 / 50 + 1 = 20 s.
                if (frame % 1000 == 999)
                {
                    output.WriteLine($"{name} {frame / 50 + 1} s: {away:0} m behind at {place}, {speed.Length():0} m/s; the player drives {player.GetPlayerVelocity().Length():0} m/s");
                    game.Show($"chase {name} {frame / 50 + 1}");
                }
            }
            // His driver must release the keys first, or it would work against the braking below.
            driver.LetGo();
            ((QuestManager)game.Ask<IQuestManager>()).Vehicles().RemoveVehicleFromQuest(chaser);
            // Taken from the quest first and then from the street, so that it does not turn up in
            // the next district.
            cars.ForcedRemoveObjectByID(chaser);
            game.Hold(Keys.S);
            game.Until(() => player.GetPlayerVelocity().Length() < 1, within: 6, "Braking");
            game.LetGo(Keys.S);
            game.Tap(Keys.F);
            game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 6, "Getting out");
        }
        output.WriteLine($"{all:0} s: in sight {seen:0}, near {near:0}, lost {lost} times, {hits} collisions, {stops} stops of more than 5 s, the longest {longest:0.0} s. {string.Join('\n', game.Problems.Distinct().Take(3))}");
        Assert.True(near > all * 0.5f);
        Assert.True(longest < 5);
        Assert.Empty(game.Problems);
    }

    /// <summary>Whole frames with them against whole frames without, in the middle of the street's life.</summary>
    [Fact, Trait("Length", "Long")]
    public void Twenty_of_them_cost_under_two_milliseconds()
    {
        var networks = TownGrowth.Town.Networks;
        var (cars, start) = (game.Ask<ISmartCarManager>(), networks.Lanes[networks.NearestLane(new(-300, 0, 150))]);
        player.TeleportPlayer(start.Place + new Vector3(0, 0.2f, 0), Quaternion.Identity, isForceTeleport: true);
        game.Run(12);
        var before = Measure();
        var near = networks.Lanes.Where(lane => Vector3.Distance(lane.Place, start.Place) is > 15 and < 130).ToArray();
        for (var i = 0; i < 20; i++)
        {
            // Spreads them evenly: of 60 lanes it takes 0, 3, 6 and so on up to 57. With fewer
            // than 20, some lanes get more than one.
            var lane = near[i * near.Length / 20];
            cars.SetCarBehaviour(cars.SpawnSmartCar("Vehicle/Car/Kelvo2", ["NPC/Police1Weak"], lane.Place + Vector3.UnitY * 0.1f, Along(lane), -1), CarBehaviourType.QuestChaseCar);
        }
        game.Run(3);
        var with = Measure();
        output.WriteLine($"{before:0.00} ms a frame without them, {with:0.00} ms with them.");
        Assert.True(with - before < 2);
    }

    /// <summary>Parked by somebody, out of anybody's way.</summary>
    [Fact, Trait("Length", "Long")]
    public void Forty_cars_in_a_street_cost_under_a_millisecond()
    {
        game.Run(10);
        var before = Measure();
        var near = TownGrowth.Town.Networks.Lanes.Where(lane => Vector3.Distance(lane.Place, player.GetPlayerPosition()) is > 25 and < 120).ToArray();
        var info = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/Kelvo");
        for (var i = 0; i < 40; i++)
        {
            var lane = near[i * near.Length / 40];
            // Handed straight to the traffic manager as a vehicle status, with no crew and no
            // smart car behind it.
            game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(info, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), lane.Place + Vector3.UnitY * 0.1f, Along(lane)));
        }
        game.Run(4);
        var with = Measure();
        output.WriteLine($"{before:0.00} ms a frame without them, {with:0.00} ms with them.");
        Assert.True(with - before < 1);
    }

    /// <summary>The middle one of many frames.</summary>
    private double Measure()
    {
        using var time = new OwnTime();
        var frames = new double[400];
        for (var i = 0; i < frames.Length; i++)
        {
            time.Start();
            game.Frame();
            frames[i] = time.Stop().TotalMilliseconds;
        }
        // Sorting puts the rare slow frames at the end, where they cannot pull up the result as
        // they would an average.
        Array.Sort(frames);
        return frames[frames.Length / 2];
    }

    /// <summary>Seats the player in a car of his own on this lane.</summary>
    private int GetIn(LanePoint lane)
    {
        var (turn, id) = (Along(lane), 0);
        player.TeleportPlayer(lane.Place + Vector3.Transform(new(-1.9f, 0.2f, 0), turn), turn, isForceTeleport: true);
        game.Run(4);
        // Somebody may drive up and push him away from the door.
        for (var tries = 0; tries < 4 && game.Ask<ICurrentActorProcessor>().GetCurrentActor() is not ICarPlayerActor; tries++)
        {
            // Each try sets him back at the door, clears the ground and brings a new car, so the
            // id returned is that of the last one.
            player.TeleportPlayer(lane.Place + Vector3.Transform(new(-1.9f, 0.2f, 0), turn), turn, isForceTeleport: true);
            game.ClearGround(lane.Place, 9);
            id = game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Kelvo", [], lane.Place + Vector3.UnitY * 0.1f, turn, -1);
            game.Run(0.5f);
            game.Tap(Keys.F);
            game.Run(5);
        }
        Assert.True(game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, $"He cannot get into the car at {lane.Place}.");
        return id;
    }

    /// <summary>
    /// Looks from this point to its first link, which must exist. The point is given the link's
    /// height first, so the direction is level and the car does not tilt on a slope.
    /// </summary>
    private static Quaternion Along(LanePoint lane) => Maths.LookRotation(TownGrowth.Town.Networks.Lanes[lane.Links[0]].Place - lane.Place with { Y = TownGrowth.Town.Networks.Lanes[lane.Links[0]].Place.Y });
}
