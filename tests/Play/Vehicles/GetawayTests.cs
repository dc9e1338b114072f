using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Wanted for two stars, at the wheel of a family car, with nobody of the police near at first.</summary>
public sealed class GetawayTests(ITestOutputHelper output) : StickPlay
{
    private const float Longest = 60;

    private static readonly Vector3[] places = [new(-700, 0, -380), new(-300, 0, 150), new(-520, 0, -700), new(700, 0, 820), new(200, 0, -300)];

    private int lane;

    [Fact, Trait("Length", "Long")]
    public void Nobody_loses_the_police_by_driving_straight_on()
    {
        var police = game.Ask<IPoliceManager>();
        var times = Flee(Criminal.KillCar, points: 150, fastest: 19, driver =>
        {
            var (time, lost) = (0f, 0f);
            for (; time < Longest && lost < 0.5f; time += Clock.Step)
            {
                GoOn(driver.Way);
                driver.Steer();
                game.Frame();
                var isHunted = police.IsPlayerSeenFromCar() || police.IsPlayerChasedOnFoot() || police.IsPlayerChasedFromAir() || police.PlayerInSearchRadius();
                lost = isHunted ? 0 : lost + Clock.Step;
            }
            return time;
        });
        Assert.True(times.Min() > 12 && times.Average() > 22, $"On average they have lost him after {times.Average():0} s.");
    }

    /// <summary>The plain thing: off at every corner, and on once nobody sees him.</summary>
    [Theory, Trait("Length", "Long")]
    [InlineData(10)]
    [InlineData(150)]
    public void Whoever_turns_corners_is_soon_rid_of_them(int points)
    {
        var police = game.Ask<IPoliceManager>();
        var times = Flee(Criminal.EjectNPCFromVehicle, points, fastest: 18, driver =>
        {
            var time = 0f;
            for (; time < Longest * 2 && police.CurrentCriminalStars() > 0; time += Clock.Step)
            {
                TurnOff(driver.Way, police.SearchCriminalPosition(), !police.IsPlayerSeen());
                driver.Steer();
                game.Frame();
                // Crimes on the way, such as bumping into people, do not count.
                police.ChangeCriminalPoints(Math.Min(0, points - police.CurrentCriminalPoints()));
            }
            return time;
        });
        Assert.True(times.Average() < 100, $"On average he is free after {times.Average():0} s.");
    }

    /// <summary>The seconds that a flight takes from each of the places.</summary>
    private List<float> Flee(Criminal crime, int points, float fastest, Func<Driver, float> flight)
    {
        var police = game.Ask<IPoliceManager>();
        player.FreezeHp(true);
        List<float> times = [];
        foreach (var place in places)
        {
            GetIn(TownGrowth.Town.Networks.Lanes[lane = TownGrowth.Town.Networks.NearestLane(place)]);
            game.Run(6);
            police.PlayerCreateCriminal(crime, -1, At);
            police.ChangeCriminalPoints(points - police.CurrentCriminalPoints());
            var hands = new Hands(game);
            times.Add(flight(new(game, hands) { Fastest = fastest }));
            hands.LetGo();
            output.WriteLine($"{place}: over after {times[^1]:0} s");
            police.ResetCriminalPoints(false);
            game.ClearGround(At, 200);
            game.Tap(Keys.F);
            game.Run(3);
        }
        Assert.Empty(game.Problems);
        return times;
    }

    /// <summary>A long empty street, and a family car at a good pace.</summary>
    [Fact]
    public void A_patrol_behind_him_catches_up()
    {
        var (police, cars) = (game.Ask<IPoliceManager>(), game.Ask<ISmartCarManager>());
        player.FreezeHp(true);
        // Behind other cars nobody catches up with anybody.
        ((TrafficManager)game.Ask<ITrafficManager>()).IsEnabled = false;
        game.ClearGround(places[2], radius: 500);
        GetIn(TownGrowth.Town.Networks.Lanes[lane = TownGrowth.Town.Networks.NearestLane(places[2])]);
        game.SendEverybodyHome();
        var (start, hands) = (At, new Hands(game));
        var driver = new Driver(game, hands) { Fastest = 19 };
        Drive(() => Vector3.Distance(start, At) > 45);
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        var ahead = player.GetPlayerTransform().Forward with { Y = 0 };
        var patrol = cars.SpawnSmartCar("Vehicle/Car/Police/Police", ["NPC/Police1Weak"], start + Vector3.UnitY * 0.2f, Maths.LookRotation(ahead), -1);
        cars.SetDown(patrol, start + Vector3.UnitY * 0.2f, Maths.Normalise(ahead) * 15);
        Drive(() => cars.GetVehiclePositionAndRotation(patrol, out var place, out _) && Vector3.Distance(place, At) < 9);
        hands.LetGo();
        Assert.True(player.GetPlayerVelocity().Length() > 12);

        void Drive(Func<bool> until) => game.Until(() =>
        {
            GoOn(driver.Way);
            driver.Steer();
            return until();
        }, within: 45, "Getting there");
    }

    /// <summary>A patrol is soon behind him and stays there, at two stars often a second one, what he is told of it he can see, and no others crowd his map.</summary>
    [Theory, Trait("Length", "Long")]
    [InlineData(10, 0, 5)]
    [InlineData(150, 0.25f, 7)]
    public void Whoever_flees_has_a_car_close_behind_him(int points, float second, float crowd)
    {
        var (police, cars, map) = (game.Ask<IPoliceManager>(), game.Ask<ISmartCarManager>(), (MapManager)game.Ask<IMapManager>());
        var (random, hands) = (new RandomSource(5), new Hands(game));
        List<Policeman> officers = [];
        var (time, near, both, told, wrongly, marks) = (0f, 0f, 0f, 0f, 0f, 0f);
        player.FreezeHp(true);
        foreach (var place in places)
        {
            GetIn(TownGrowth.Town.Networks.Lanes[lane = TownGrowth.Town.Networks.NearestLane(place)]);
            game.Run(6);
            police.PlayerCreateCriminal(Criminal.EjectNPCFromVehicle, -1, At);
            var (driver, before) = (new Driver(game, hands) { Fastest = 17 }, near);
            for (var end = time + Longest; time < end; time += Clock.Step)
            {
                if (driver.Way.Count < 3) driver.GoTo(random.Pick(TownGrowth.Town.Networks.Lanes).Place);
                driver.Steer();
                game.Frame();
                police.ChangeCriminalPoints(points - police.CurrentCriminalPoints());
                cars.GetAlivePolicemansPositions(officers);
                var behind = officers.Count(one => one.Entity == PolicemanType.Car && Vector3.Distance(one.IdPosition.pos, At) < 65
                    && !Physics.Line(one.IdPosition.pos + Vector3.UnitY * 1.6f, At + Vector3.UnitY * 1.6f, out _, GameLayers.City));
                if (behind > 0) near += Clock.Step;
                if (behind > 1) both += Clock.Step;
                if (police.IsPlayerSeenFromCar()) told += Clock.Step;
                if (police.IsPlayerSeenFromCar() && behind == 0) wrongly += Clock.Step;
                marks += map.Marks.Count(static mark => mark.Type == MapIconType.PoliceCar) * Clock.Step;
            }
            hands.LetGo();
            output.WriteLine($"{place}: {(near - before) / Longest:0%} of the time with a car in view behind him");
            police.ResetCriminalPoints(false);
            game.ClearGround(At, 200);
            game.Tap(Keys.F);
            game.Run(3);
        }
        output.WriteLine($"On average {near / time:0%}, two {both / time:0%}, told so {told / time:0%}, wrongly {wrongly / time:0%}, {marks / time:0.0} cars on his map.");
        Assert.True(near / time > 0.4f && both / time >= second && wrongly / time < 0.15f && marks / time < crowd);
        Assert.Empty(game.Problems);
    }

    /// <summary>Drives straight on past every corner.</summary>
    private void GoOn(List<Vector3> way)
    {
        var lanes = TownGrowth.Town.Networks.Lanes;
        while (way.Count < 12 && lanes[lane].Links.Count > 0)
        {
            var ahead = lanes[lane].Direction;
            lane = lanes[lane].Links.MaxBy(link =>
            {
                for (var i = 0; i < 5 && lanes[link].Links.Count > 0; i++) link = lanes[link].Links[0];
                return Vector2.Dot(ahead, lanes[link].Direction);
            });
            way.Add(lanes[lane].Place);
        }
    }

    /// <summary>Off at every corner, but not back to where they look for him; away from there as soon as nobody sees him.</summary>
    private void TurnOff(List<Vector3> way, Vector3 search, bool isUnseen)
    {
        var lanes = TownGrowth.Town.Networks.Lanes;
        while (way.Count < 7 && lanes[lane].Links.Count > 0)
        {
            var (ahead, away) = (lanes[lane].Direction, Maths.Normalise((lanes[lane].Place - search) with { Y = 0 }));
            lane = lanes[lane].Links.MaxBy(link =>
            {
                for (var i = 0; i < 5 && lanes[link].Links.Count > 0; i++) link = lanes[link].Links[0];
                return (isUnseen ? 1 : 0.4f) * Vector2.Dot(new(away.X, away.Z), lanes[link].Direction) - (isUnseen ? 0 : MathF.Abs(Vector2.Dot(ahead, lanes[link].Direction)));
            });
            way.Add(lanes[lane].Place);
        }
    }

    private void GetIn(LanePoint start)
    {
        player.TeleportPlayer(start.Place + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
        game.Run(4);
        var turn = Maths.LookRotation((TownGrowth.Town.Networks.Lanes[start.Links[0]].Place - start.Place) with { Y = 0 });
        game.ClearGround(start.Place, 9);
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Kelvo2", [], start.Place + Vector3.UnitY * 0.1f, turn, -1);
        player.TeleportPlayer(start.Place + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
        game.Run(1);
        game.Tap(Keys.F);
        Until<ICarPlayerActor>(8, "The driver's seat");
    }
}
