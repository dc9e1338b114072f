/*
 * Sends a patrol car towards the player on a street picked by lot, gives him 150 criminal points
 * and lets him run, then counts how often his stars go out in time. In each frame Gather renews
 * the list of living officers, and Walker leads him to the current goal. When he has arrived and
 * is still in danger, FindWayOut picks the next goal from that list. Officers and cars are cleared
 * away after each try, so that the next one starts afresh.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>A patrol comes up the street. He runs out of the blue circle, on foot, and waits there.</summary>
public sealed class EscapeTests(ITestOutputHelper output) : StickPlay
{
    private const int Escapes = 10;
    private const float Patience = 150;

    private readonly List<Policeman> officers = [], some = [];

    [Fact, Trait("Length", "Long")]
    public void Whoever_runs_far_enough_gets_away()
    {
        var (police, cars, networks) = (game.Ask<IPoliceManager>(), game.Ask<ISmartCarManager>(), TownGrowth.Town.Networks);
        IPolicemanHolder[] holders = [game.Ask<ITrafficManager>(), (IPolicemanHolder)cars, game.Ask<INPCManager>().GetModule<IPolicemanHolder>()!];
        player.FreezeHp(true);
        var (random, hands) = (new RandomSource(11), new Hands(game));
        var feet = new Walker(game, hands);
        var (tried, escaped) = (0, 0);
        while (tried < Escapes)
        {
            var start = random.Pick(networks.Lanes).Place;
            // The patrol's lane must lie 24 to 38 m away and lead towards him: a dot product above
            // 0.7 allows about 45 degrees to either side.
            var patrol = networks.Lanes.Find(lane => lane.Links.Count > 0 && Vector3.Distance(lane.Place, start) is > 24 and < 38
                && Vector3.Dot(Maths.Normalise(networks.Lanes[lane.Links[0]].Place - lane.Place), Maths.Normalise(start - lane.Place)) > 0.7f);
            // A start that does not suit is thrown away and not counted, so there are always ten
            // real tries.
            if (patrol is null || start.Y is < 0 or > 12 || !networks.Foot.Exists(point => Vector3.Distance(point.Place, start) < 20)) continue;
            tried++;
            player.TeleportPlayer(start + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
            game.Run(2);
            game.ClearGround(patrol.Place);
            cars.SpawnSmartCar("Vehicle/Car/Police/Police", ["NPC/Police1Normal", "NPC/Police2Normal"], patrol.Place + Vector3.UnitY * 0.1f,
                Maths.LookRotation((networks.Lanes[patrol.Links[0]].Place - patrol.Place) with { Y = 0 }), -1);
            police.PlayerCreateCriminal(Criminal.KillCar, -1, start);
            police.ChangeCriminalPoints(150 - police.CurrentCriminalPoints());
            var (time, goal, isTired) = (0f, start, false);
            for (; police.CurrentCriminalStars() > 0 && time < Patience; time += Clock.Step)
            {
                Gather(holders);
                // He gets a new goal only on arrival, and only while he is in the search radius or
                // an officer is within 60 m. Otherwise he stays and waits. FindWayOut adds the
                // distance from the middle of the search to that from the nearest officer, the
                // latter capped at 90: a place at 80 m and 120 m scores 170.
                if (feet.GoTo(goal, 2) && (police.PlayerInSearchRadius() || officers.Exists(one => Vector3.Distance(one.IdPosition.pos, At) < 60))) goal = FindWayOut(police.SearchCriminalPosition());
                // Out of breath he runs slower until he has some again.
                isTired = player.GetPlayerStamina() < player.GetPlayerMaxStamina() * (isTired ? 0.5f : 0.05f);
                // This comes after GoTo, so that it has the last word on the key before the frame
                // runs. He tires below 5% of his stamina and recovers only at 50%, or he would
                // switch between the two paces all the time.
                if (isTired) hands.Press(Keys.LeftShift, false);
                game.Frame();
            }
            hands.LetGo();
            if (police.CurrentCriminalStars() == 0) escaped++;
            output.WriteLine($"{start}: {(police.CurrentCriminalStars() == 0 ? "away" : "hunted")} after {time:0} s, {Vector3.Distance(At, start):0} m");
            police.ResetCriminalPoints(false);
            foreach (var one in officers) ((IForcedRemove)game.Ask<INPCManager>()).ForcedRemoveObjectByID(one.IdPosition.ID);
            game.ClearGround(At, 200);
        }
        output.WriteLine($"Away {escaped} times of {tried}. {string.Join('\n', game.Problems.Distinct().Take(3))}");
        Assert.True(escaped >= Escapes / 2);
        Assert.Empty(game.Problems);
    }

    /// <summary>Of all places that he reaches in some seconds, the one that is farthest from the middle of the search and from all officers.</summary>
    private Vector3 FindWayOut(Vector3 search) => TownGrowth.Town.Networks.Foot.Select(static point => point.Place)
        .Where(place => Vector3.Distance(place, At) is > 30 and < 90 && MathF.Abs(place.Y - At.Y) < 3)
        .DefaultIfEmpty(At).MaxBy(place => Vector3.Distance(place, search) + officers.Select(one => MathF.Min(90, Vector3.Distance(one.IdPosition.pos, place))).DefaultIfEmpty(90).Min());

    /// <summary>
    /// Each holder fills the spare list, and its entries are then added to the shared one. That is
    /// cleared first, so officers who have died or gone drop out.
    /// </summary>
    private void Gather(IPolicemanHolder[] holders)
    {
        officers.Clear();
        foreach (var holder in holders)
        {
            holder.GetAlivePolicemansPositions(some);
            officers.AddRange(some);
        }
    }
}
