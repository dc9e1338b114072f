/*
 * Lets a simulated driver flee from the police for up to five minutes of game time and writes down
 * how it went. GetIn puts the player at the wheel on a lane; then, frame by frame, Cops gathers
 * the policemen, Fugitive picks a way past them and steers, and the loop counts sightings,
 * rammings and escapes. Whenever he has been without stars for 5 s a new hunt is begun. Being
 * caught, killed or wrecked ends the run and goes into the output; what fails the test are
 * problems reported by the game, or not getting into the car.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Five minutes with the police behind him. A good driver gets away, and a bad one is caught.</summary>
public sealed class ChaseTests(ITestOutputHelper output) : StickPlay
{
    private const float Seconds = 300;

    /// <summary>
    /// The second number of each case is an index into these; the hunt starts on the lane nearest
    /// to the place.
    /// </summary>
    private static readonly (float X, float Z)[] places = [(-700, -380), (-300, 150), (-520, -700), (700, 820), (200, -300)];

    /// <summary>
    /// Both are filled again on every frame, and Cops returns officers itself, so its result holds
    /// only until the next call.
    /// </summary>
    private readonly List<Policeman> officers = [], some = [];

    [Theory, Trait("Length", "Long")]
    [InlineData(2, 0)]
    [InlineData(2, 1)]
    [InlineData(2, 2)]
    [InlineData(2, 3)]
    [InlineData(2, 4)]
    [InlineData(4, 0)]
    [InlineData(4, 1)]
    [InlineData(4, 2)]
    [InlineData(4, 3)]
    [InlineData(4, 4)]
    public void A_hunt_is_lost_by_driving(int stars, int place)
    {
        var police = game.Ask<IPoliceManager>();
        var networks = TownGrowth.Town.Networks;
        GetIn(networks.Lanes[networks.NearestLane(new(places[place].X, 0, places[place].Z))]);
        game.Run(3);

        var hands = new Hands(game);
        // The seed depends on the place alone, so the draws are the same for two and for four
        // stars.
        var fugitive = new Fugitive(game, new(game, hands) { Fastest = 19 }, seed: place + 1);
        var (seen, sightings, rammed, lost, first, calm) = (0f, 0, 0, 0, 0f, 0f);
        var (wasSeen, velocity, sinceHit, hunted) = (false, Vector3.Zero, 0f, 0f);
        var (end, sinceHealed) = ("at large", 0f);
        // A player with four stars has medicine and tools with him.
        foreach (var kit in (string[])["Item/SmallMedkit", "Item/RepairKit"]) game.Ask<IStorageManager>().ChangeItemCount(kit, stars - 1, false);
        IPolicemanHolder[] holders = [game.Ask<ITrafficManager>(), (IPolicemanHolder)game.Ask<ISmartCarManager>(), (IPolicemanHolder)game.Ask<ISmartHelicopterManager>(), game.Ask<INPCManager>().GetModule<IPolicemanHolder>()!];
        for (var time = 0f; time < Seconds; time += Clock.Step)
        {
            // The time is added only while he has no stars, because the left side is asked first.
            // So the first hunt begins after 5 s, and later ones 5 s after he has got away.
            if (police.CurrentCriminalStars() == 0 && (calm += Clock.Step) > 5)
            {
                police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
                // Adds just what is missing, so the hunt starts at 150 or 700 points whatever the
                // crime itself has brought: from 30, it adds 120 for two stars.
                police.ChangeCriminalPoints((stars == 2 ? 150 : 700) - police.CurrentCriminalPoints());
                (hunted, calm) = (0, 0);
            }
            sinceHealed += Clock.Step;
            // The cast holds because the loop ends below as soon as he is no longer in a car.
            var car = (IPlayerActorWithVehicle)actors.GetCurrentActor()!;
            if ((player.GetPlayerHP() < 45 || car.GetVehicleHP() < car.GetVehicleMaxHP() * 0.4f) && sinceHealed > 3)
            {
                sinceHealed = 0;
                if (game.Ask<IStorageManager>().GetItemCount("Item/SmallMedkit") > 0) hands.Tap(Keys.Digit5); // with none left, the shop would open
            }
            fugitive.Flee(Cops(holders));
            game.Frame();
            if (player.GetPlayerHP() <= 0 || actors.GetCurrentActor() is not ICarPlayerActor)
            {
                end = $"{(player.GetPlayerHP() <= 0 ? "killed" : "on foot")} after {time:0} s";
                break;
            }
            // Only patrol cars count here; with none about, 999 keeps every check of nearness
            // false.
            var nearest = officers.Where(static cop => cop.Entity == PolicemanType.Car).Select(cop => Vector3.Distance(cop.IdPosition.pos, At)).DefaultIfEmpty(999).Min();
            var isSeen = nearest < 40;
            if (isSeen) seen += Clock.Step;
            if (isSeen && !wasSeen) sightings++;
            // Seen under 40 m, but out of sight only from 60 m on. Going from 39 to 50 and back to
            // 38 m is one sighting; going out to 65 m in between makes it two.
            wasSeen = isSeen || wasSeen && nearest < 60;
            var now = player.GetPlayerVelocity();
            sinceHit += Clock.Step;
            // A jump in velocity of more than 1.5 m/s within one frame, with a patrol car closer
            // than 7 m. The second of pause keeps one collision from being counted several times.
            if ((now - velocity).Length() > 1.5f && nearest < 7 && sinceHit > 1) (rammed, sinceHit) = (rammed + 1, 0);
            velocity = now;
            // hunted is above zero only if there were stars since the last escape, and it is
            // cleared below, so each escape counts once.
            if (police.CurrentCriminalStars() > 0) hunted += Clock.Step;
            else if (hunted > 0)
            {
                lost++;
                if (first == 0) first = hunted;
                output.WriteLine($"    {time:0} s: they have lost him after {hunted:0} s");
                hunted = 0;
            }
            // True only on the frame that crosses a multiple of 15 s, as the whole part of time /
            // 15 then goes up by one.
            if ((int)(time / 15) != (int)((time + Clock.Step) / 15))
                output.WriteLine($"  {time,3:0} s {police.CurrentCriminalStars()} stars, {now.Length():0} m/s, {string.Join(' ', officers.GroupBy(static cop => cop.Entity).Select(static kind => $"{kind.Key} {kind.Count()}"))}, the next car {nearest:0} m, {Vector3.Distance(At, police.SearchCriminalPosition()):0} m from the search, health {player.GetPlayerHP():0}, car {car.GetVehicleHP() / car.GetVehicleMaxHP():P0}");
            if (Time.Scale == 0)
            {
                // The question before the end: whether he wants to live on.
                end = $"{(player.GetPlayerHP() < 20 ? "killed" : "wrecked")} after {time:0} s";
                break;
            }
            if ((int)(time / 5) != (int)((time + Clock.Step) / 5) && time < 60 && Environment.GetEnvironmentVariable("ZELKOR_PICTURES") is not null) Show($"{stars} stars {place} {time:0} s");
        }
        output.WriteLine($"CHASE {stars} stars, place {place}: seen {sightings} times, {seen:0} s; rammed {rammed}; lost them {lost} times, first after {first:0} s; {end}. {string.Join('\n', game.Problems.Distinct().Take(3))}");
        Assert.Empty(game.Problems);
    }

    /// <summary>Those who can see him, as his map shows them.</summary>
    private List<Policeman> Cops(IPolicemanHolder[] holders)
    {
        officers.Clear();
        foreach (var holder in holders)
        {
            holder.GetAlivePolicemansPositions(some);
            // GetAlivePolicemansPositions gives its answer in some, so it is copied over before
            // the next holder is asked. Policemen inside a vehicle are left out, as their vehicle
            // is in the list.
            officers.AddRange(some.Where(static one => one.Entity != PolicemanType.NpcInVehicle));
        }
        return officers;
    }

    private void GetIn(LanePoint lane)
    {
        player.TeleportPlayer(lane.Place + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
        game.Run(4);
        // Faces the car towards the first lane point linked to this one, and keeps it level on a
        // slope.
        var turn = Maths.LookRotation((TownGrowth.Town.Networks.Lanes[lane.Links[0]].Place - lane.Place) with { Y = 0 });
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Kelvo2", [], lane.Place + Vector3.UnitY * 0.1f, turn, -1);
        player.TeleportPlayer(lane.Place + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
        game.Run(1);
        game.Tap(Keys.F);
        Until<ICarPlayerActor>(8, "The driver's seat");
    }

    /// <summary>Looks at his map, and takes the way on which the fewest wait.</summary>
    private sealed class Fugitive(Game game, Driver driver, int seed)
    {
        private readonly RandomSource random = new(seed);
        private readonly IPlayerManager player = game.Ask<IPlayerManager>();
        private readonly IPoliceManager police = game.Ask<IPoliceManager>();
        /// <summary>
        /// Seconds until a new way is chosen. It runs on while he waits, so after a long stop he
        /// chooses afresh at once.
        /// </summary>
        private float next;

        public void Flee(List<Policeman> cops)
        {
            next -= Clock.Step;
            // Out of the search and with nobody about, he waits until they have forgotten him.
            if (Vector3.Distance(player.GetPlayerPosition(), police.SearchCriminalPosition()) > 150 && !cops.Exists(cop => Vector3.Distance(cop.IdPosition.pos, player.GetPlayerPosition()) < 80))
            {
                driver.Stop();
                return;
            }
            if (next <= 0 || driver.Way.Count < 3)
            {
                next = 8;
                var (best, most, place) = (Vector3.Zero, float.MinValue, player.GetPlayerPosition());
                for (var i = 0; i < 14; i++)
                {
                    var goal = random.Pick(TownGrowth.Town.Networks.Lanes).Place;
                    // Too near is no escape, and too far is no use; such a draw still uses up one
                    // of the 14.
                    if (Vector3.Distance(goal, place) is < 200 or > 700) continue;
                    driver.Way.Clear();
                    driver.GoTo(goal);
                    // The higher, the better: each point of the way costs 0.2, and each policeman
                    // within 45 m of one of the first 25 points costs 10 per point. A way of 60
                    // points with one policeman near three of them comes to -42 and loses to a
                    // free one of 150 points, at -30.
                    var worth = -driver.Way.Count * 0.2f;
                    for (var step = 0; step < Math.Min(driver.Way.Count, 25); step++)
                        foreach (var cop in cops)
                            if (Vector3.Distance(cop.IdPosition.pos, driver.Way[step]) < 45) worth -= 10;
                    if (worth > most) (best, most) = (goal, worth);
                }
                // The way still holds the last goal that was tried, so it is planned again for the
                // best one.
                driver.Way.Clear();
                driver.GoTo(best);
            }
            driver.Steer();
        }
    }
}
