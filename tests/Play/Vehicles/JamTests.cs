using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

public sealed class JamTests(ITestOutputHelper output) : Jam(output)
{
    [Fact]
    public void Nobody_drives_into_who_blocks_a_crossing_in_the_old_town() => Block("oldtown", 1, shunts: false);

    /// <summary>In a lane it stays for him while he is near, because the others drive round it.</summary>
    [Fact]
    public void Somebody_may_drive_his_car_off_a_crossing_where_nobody_gets_past_it()
    {
        player.FreezeHp(true);
        var crossing = FindCrossings("oldtown", Crossings).Last();
        var car = GetIn(crossing, "Vehicle/Car/Kelvo");
        LeaveFor(crossing.Place);
        Assert.InRange(HaveEnough(), 20, 40);
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), crossing.Place), 15, 60);

        // He comes back for it and leaves it there once more.
        Traffic.GetVehiclePositionAndRotation(car, out var place, out var turn);
        player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.2f, 0), turn), turn, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => player.IsCarIDPlayer(car), within: 8, "Getting in");
        game.Run(4);
        LeaveFor(crossing.Place);
        Assert.InRange(HaveEnough(), 20, 40);
        Assert.Empty(game.Problems);

        float HaveEnough()
        {
            var since = Time.Now;
            game.Until(() =>
            {
                // Most drivers find a way after a while. This one does not.
                var waiting = Traffic.Cars.Find(one => one.IsLed && one.Id != car);
                if (waiting is not null) (waiting.BarredBy, waiting.HeldUp) = (car, 10);
                return Traffic.FindCarInTheWay() == car;
            }, within: 60, "Having enough of it");
            return Time.Now - since;
        }
    }
}

public sealed class StandingJamTests(ITestOutputHelper output) : Jam(output)
{
    [Theory, Trait("Length", "Long"), MemberData(nameof(Districts))]
    public void Nobody_drives_into_who_stands_on_a_crossing(string district) => Block(district, Crossings, shunts: false);
}

public sealed class ShuntingJamTests(ITestOutputHelper output) : Jam(output)
{
    [Theory, Trait("Length", "Long"), MemberData(nameof(Districts))]
    public void Nobody_drives_into_who_shunts_on_a_crossing(string district) => Block(district, Crossings, shunts: true);
}

public sealed class BurningJamTests(ITestOutputHelper output) : Jam(output)
{
    [Theory, Trait("Length", "Long"), MemberData(nameof(Districts))]
    public void Nobody_drives_into_what_burns_on_a_crossing(string district) => Block(district, Crossings, shunts: false, burns: true);
}

/// <summary>The player is in everybody's way on crossings for a minute each, and leaves his car there.</summary>
public abstract class Jam : CityPlay
{
    protected const int Crossings = 6;
    private const float Blocked = 60, Left = 60, BlastRadius = 12;

    /// <summary>
    /// Seconds that somebody may wait where he has shunted or something has burnt. The police came for him, and their empty cars stand in the lanes besides his own:
    /// after 25 s everybody looks for a way out, and there it takes him some time to drive it.
    /// </summary>
    private const float WaitAmongPolice = 40;

    /// <summary>Where his empty car blocks the crossing, it stands there for him for a while before somebody drives it off.</summary>
    private const float WaitForHisCar = 50;

    private readonly ITestOutputHelper output;
    private readonly Hands hands;

    protected Jam(ITestOutputHelper output) => (this.output, hands) = (output, new Hands(game));

    public static TheoryData<string> Districts => [.. (string[])["oldtown", "tower", "deco", "loft", "midrise"]];

    private protected TrafficManager Traffic => (TrafficManager)game.Ask<ITrafficManager>();
    private protected SmartCarManager Smart => (SmartCarManager)game.Ask<ISmartCarManager>();

    private protected void Block(string district, int crossings, bool shunts, bool burns = false)
    {
        player.FreezeHp(true);
        List<string> faults = [];
        foreach (var crossing in FindCrossings(district, crossings))
        {
            var watch = shunts || burns ? new StreetWatch(game) { LongWait = WaitAmongPolice } : new StreetWatch(game);
            watch.Cause = crossing.Place;
            watch.Own = GetIn(crossing, burns ? "Vehicle/Car/VanOstrelburger" : "Vehicle/Car/Kelvo");
            // He has no stars for earlier cars or for taking this one.
            game.Ask<IPoliceManager>().ResetCriminalPoints(sendStatistics: false);
            if (burns) SetFireTo(watch.Own, crossing.Place);
            Wait(watch, crossing, shunts, burns);
            game.Show($"jam {district} {crossing.Place:0}");
            var atOnce = watch.HeldUp.Count;
            watch.ForgetWaits();
            if (!burns)
            {
                LeaveFor(crossing.Place);
                watch.LongWait = WaitForHisCar;
            }
            for (var left = Left; left > 0; left -= Clock.Step)
            {
                game.Frame();
                watch.Look();
            }
            var stuck = watch.HeldUp.Values;
            output.WriteLine($"RESULT {district} {crossing.Place:0}: {watch.Touched} touched, {watch.Climbed} climbed, {watch.Overturned} overturned; {atOnce} held up meanwhile, {stuck.Count} in the minute after");
            foreach (var note in watch.Notes) output.WriteLine($"  {note}");
            foreach (var one in stuck) output.WriteLine($"  stuck: {one}");
            // After a minute of shunting the police come, and they drive roughly.
            if ((shunts ? 0 : watch.Touched) + watch.Climbed + watch.Overturned + stuck.Count > 0) faults.Add($"{crossing.Place:0}: {string.Join("; ", watch.Notes.Concat(stuck))}");
        }
        Assert.Empty(faults);
        Assert.Empty(game.Problems);
    }

    private void Wait(StreetWatch watch, LanePoint crossing, bool shunts, bool burns)
    {
        var (way, since) = (1, 0f);
        for (var left = Blocked; left > 0; left -= Clock.Step)
        {
            if (shunts)
            {
                since += Clock.Step;
                var away = Vector3.Dot(player.GetPlayerPosition() - crossing.Place, player.GetPlayerTransform().Forward);
                if (since > 2.2f || since > 0.7f && away * way > 5) (way, since) = (-way, 0);
                hands.Press(Keys.W, way > 0);
                hands.Press(Keys.S, way < 0);
                hands.Press(Keys.A, way > 0 && ((int)(left / 5) & 1) == 0);
                hands.Press(Keys.D, way > 0 && ((int)(left / 5) & 1) == 1);
            }
            if (burns && (int)(left * 50) % 150 == 0) game.Ask<IStatusEffectManager>().AddStatus(StatusEffectType.Flame, watch.Own, watch.Own, crossing.Place);
            game.Frame();
            watch.Look();
        }
        hands.LetGo();
        if (!burns) return;
        watch.Blast(crossing.Place, BlastRadius);
        game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(watch.Own).Hit(new() { OwnerId = watch.Own, OtherId = watch.Own, Damage = 1e9f, DamageType = DamageType.Fire, HitPos = crossing.Place });
    }

    /// <summary>It burns for as long as it takes, and he watches from the pavement.</summary>
    private void SetFireTo(int car, Vector3 place)
    {
        LeaveFor(place);
        Assert.NotNull(Traffic.Cars.Find(one => one.Id == car));
        Traffic.Cars.Find(one => one.Id == car)!.Status.CurrentHealth = 1e6f;
    }

    protected void LeaveFor(Vector3 place)
    {
        var (networks, turn) = (TownGrowth.Town.Networks, player.GetPlayerTransform().Rotation);
        var aside = networks.Foot.Where(foot => Vector3.Distance(foot.Place, place) is > 30 and < 60).MinBy(foot => Vector3.Distance(foot.Place, place))!;
        for (var tries = 0; tries < 5 && game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor; tries++)
        {
            game.Tap(Keys.F);
            game.Run(4);
        }
        player.TeleportPlayer(aside.Place + Vector3.UnitY * 0.3f, turn, isForceTeleport: true);
    }

    /// <summary>All over the district, each in the middle: where a real crossing has other ways beside it.</summary>
    private protected static IEnumerable<LanePoint> FindCrossings(string style, int count)
    {
        var (town, lanes) = (TownGrowth.Town, TownGrowth.Town.Networks);
        var places = town.Streets.Junctions.Where(junction => junction.Roads.Count > 2 && town.DistrictAt(junction.Place)?.Style == style).Select(static junction => Compass.Turn(new Vector3(junction.Place.X, junction.Height, junction.Place.Y))).ToList();
        for (var i = 0; i < count; i++)
            yield return lanes.Lanes[lanes.NearestLane(places[(2 * i + 1) * places.Count / (2 * count)], static lane => lane.Flags.HasFlag(LaneFlags.Junction))];
    }

    /// <summary>A car of his own, in the middle.</summary>
    private protected int GetIn(LanePoint lane, string name)
    {
        player.TeleportPlayer(lane.Place + Vector3.UnitY * 0.3f, Quaternion.Identity, isForceTeleport: true);
        game.Run(2.5f);
        var (turn, id) = (Maths.LookRotation(new(lane.Direction.X, 0, lane.Direction.Y)), 0);
        for (var tries = 0; tries < 5 && game.Ask<ICurrentActorProcessor>().GetCurrentActor() is not ICarPlayerActor; tries++)
        {
            game.ClearGround(lane.Place, 9);
            player.TeleportPlayer(lane.Place + Vector3.Transform(new(-1.9f, 0.2f, 0), turn), turn, isForceTeleport: true);
            id = Smart.SpawnSmartCar(name, [], lane.Place + Vector3.UnitY * 0.1f, turn, -1);
            game.Run(0.5f);
            game.Tap(Keys.F);
            game.Run(4);
        }
        Assert.True(game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, $"He cannot get into the car at {lane.Place}.");
        return id;
    }
}
