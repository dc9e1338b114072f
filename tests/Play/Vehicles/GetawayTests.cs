using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Wanted for two stars, at the wheel of a family car, with nobody of the police near at first.</summary>
public sealed class GetawayTests(ITestOutputHelper output) : StickPlay
{
    private static readonly Vector3[] places = [new(-700, 0, -380), new(-300, 0, 150), new(-520, 0, -700), new(700, 0, 820), new(200, 0, -300)];

    /// <summary>The plain thing: off to the other end of the town.</summary>
    [Fact, Trait("Length", "Long")]
    public void Whoever_drives_off_is_rid_of_them_in_about_a_minute()
    {
        var police = game.Ask<IPoliceManager>();
        player.FreezeHp(true);
        // Whoever runs people over takes the search along, because it goes to the place of each crime.
        game.SendEverybodyHome();
        List<float> times = [];
        foreach (var place in places)
        {
            GetIn(TownGrowth.Town.Networks.Lanes[TownGrowth.Town.Networks.NearestLane(place)]);
            game.Run(6);
            police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
            var (time, hands) = (0f, new Hands(game));
            var driver = new Driver(game, hands) { Fastest = 19 };
            for (; time < 180 && police.CurrentCriminalStars() > 0; time += Clock.Step)
            {
                if (driver.Way.Count < 2) driver.GoTo(At.X < 0 ? new(700, 0, 0) : new(-700, 0, 0));
                driver.Steer();
                game.Frame();
                // Crimes on the way, such as bumping into patrols, do not count.
                if (police.CurrentCriminalStars() > 0) police.ChangeCriminalPoints(150 - police.CurrentCriminalPoints());
            }
            hands.LetGo();
            times.Add(time);
            output.WriteLine($"{place}: free after {time:0} s");
            police.ResetCriminalPoints(false);
            game.ClearGround(At, 200);
            game.Tap(Keys.F);
            game.Run(3);
        }
        Assert.InRange(times.Average(), 40, 90);
        Assert.Empty(game.Problems);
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
