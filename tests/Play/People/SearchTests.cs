/*
 * Twenty times over, a crime is reported at a centre, the player stands near the edge of the
 * search and two patrols are sent towards him. He is then moved behind a house, and frames run
 * until the police forget him or come upon him. How often he is found must lie within the bounds
 * given for that distance. Places are drawn from a fixed seed, and unsuitable ones are drawn again
 * without being counted.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The player has left the search circle, but the police still come his way.</summary>
public sealed class SearchTests(ITestOutputHelper output) : StickPlay
{
    private const int Places = 20;

    /// <summary>He has left the circle before two patrols, and stands this many metres farther on, behind a house.</summary>
    [Theory, Trait("Length", "Long")]
    [InlineData(60, 8, 20)]
    [InlineData(200, 0, 10)]
    public void Whoever_only_waits_round_the_corner_is_often_found(float away, int least, int most)
    {
        var (police, cars, networks) = (game.Ask<IPoliceManager>(), game.Ask<ISmartCarManager>(), TownGrowth.Town.Networks);
        player.FreezeHp(true);
        game.SendEverybodyHome();
        var (random, found, tried) = (new RandomSource(5), 0, 0);
        while (tried < Places)
        {
            var edge = random.Pick(networks.Lanes).Place;
            var centre = random.Pick(networks.Lanes).Place;
            // The edge has to lie 110 to 123 m from the centre; most draws end here.
            if (Vector3.Distance(edge, centre) is < 110 or > 123) continue;
            // With 60 m away these are points 50 to 65 m from the edge. All lie more than 130 m
            // from the centre, farther than the edge itself.
            var hidden = networks.Foot.Where(point => Vector3.Distance(point.Place, edge) > away - 10 && Vector3.Distance(point.Place, edge) < away + 5 && Vector3.Distance(point.Place, centre) > 130).ToArray();
            // Lanes for the patrols: 45 to 75 m from the edge, on the centre's side, with a first
            // link that leads towards the edge. The positive dot product tells the last.
            var behind = networks.Lanes.Where(lane => lane.Links.Count > 0 && Vector3.Distance(lane.Place, edge) is > 45 and < 75 && Vector3.Distance(lane.Place, centre) < 100
                && Vector3.Dot(networks.Lanes[lane.Links[0]].Place - lane.Place, edge - lane.Place) > 0).ToArray();
            if (hidden.Length == 0 || behind.Length < 12) continue;
            player.TeleportPlayer(edge + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
            game.Run(2);
            var place = random.Pick(hidden).Place;
            // A free line of sight means no house between, so the place is dropped before it
            // counts as tried.
            if (!Physics.Line(edge + Vector3.UnitY * 1.6f, place + Vector3.UnitY * 1.6f, out _, GameLayers.City)) continue;

            tried++;
            police.PlayerCreateCriminal(Criminal.KillCar, -1, centre);
            police.ChangeCriminalPoints(150 - police.CurrentCriminalPoints());
            int[] patrols = [Send(behind[0]), Send(behind[^1])];
            game.Run(0.1f);
            player.TeleportPlayer(place + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
            var time = 0f;
            // Two of the three ends mean that he is found: being inside the circle again, or
            // chased on foot. Only the third takes his stars, so the stars tell afterwards which
            // it was.
            for (; police.CurrentCriminalStars() > 0 && !police.PlayerInSearchRadius() && !police.IsPlayerChasedOnFoot(); time += Clock.Step) game.Frame();
            var isFound = police.CurrentCriminalStars() > 0;
            if (isFound) found++;
            output.WriteLine($"{place}: {(isFound ? "found" : "forgotten")} after {time:0} s");
            // Points, patrols and traffic are cleared, so that one try does not help the next to
            // find him.
            police.ResetCriminalPoints(false);
            foreach (var patrol in patrols) ((IForcedRemove)cars).ForcedRemoveObjectByID(patrol);
            game.ClearGround(At, 150);
        }
        output.WriteLine($"{away} m: found {found} times of {tried}. {string.Join('\n', game.Problems.Distinct().Take(3))}");
        // Both bounds are included: at 60 m he must be found 8 to 20 times, at 200 m no more than
        // 10.
        Assert.InRange(found, least, most);
        Assert.Empty(game.Problems);

        // Clears the spot first, then sets the car facing along the lane's first link, flattened
        // so that a slope does not tilt it.
        int Send(LanePoint lane)
        {
            game.ClearGround(lane.Place);
            return cars.SpawnSmartCar("Vehicle/Car/Police/Police", ["NPC/Police1Normal"], lane.Place + Vector3.UnitY * 0.1f,
                Maths.LookRotation((networks.Lanes[lane.Links[0]].Place - lane.Place) with { Y = 0 }), -1);
        }
    }
}
