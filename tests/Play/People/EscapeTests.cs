using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>A patrol sees him in the street. He runs to where no car can look, and on from there if somebody has come after him.</summary>
public sealed class EscapeTests(ITestOutputHelper output) : StickPlay
{
    private const int Escapes = 20;
    private const float Patience = 110, Sight = 45;

    private readonly List<Policeman> officers = [], some = [];

    /// <param name="least">Over many days he gets away from 15 of 20 at 75 m, and from 12 at 150 m. On a bad day it is a few less.</param>
    [Theory, Trait("Length", "Long")]
    [InlineData(75, 9)]
    [InlineData(150, 6)]
    public void Whoever_runs_round_the_corner_and_hides_gets_away(float away, int least)
    {
        var (police, cars, networks) = (game.Ask<IPoliceManager>(), game.Ask<ISmartCarManager>(), TownGrowth.Town.Networks);
        IPolicemanHolder[] holders = [game.Ask<ITrafficManager>(), (IPolicemanHolder)cars, (IPolicemanHolder)game.Ask<ISmartHelicopterManager>(), game.Ask<INPCManager>().GetModule<IPolicemanHolder>()!];
        player.FreezeHp(true);
        game.SendEverybodyHome();
        var (random, hands) = (new RandomSource(11), new Hands(game));
        var feet = new Walker(game, hands);
        var (tried, escaped, blind) = (0, 0, 0f);
        while (tried < Escapes)
        {
            var start = random.Pick(networks.Lanes).Place;
            var patrol = networks.Lanes.Find(lane => lane.Links.Count > 0 && Vector3.Distance(lane.Place, start) is > 24 and < 38
                && Vector3.Dot(Maths.Normalise(networks.Lanes[lane.Links[0]].Place - lane.Place), Maths.Normalise(start - lane.Place)) > 0.7f);
            if (patrol is null || start.Y is < 0 or > 12 || !networks.Foot.Exists(point => MathF.Abs(Vector3.Distance(point.Place, start) - away) < 12)) continue;
            player.TeleportPlayer(start + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
            game.Run(2);
            if (!Sees(patrol.Place, start) || FindHidden(away) is not { } goal) continue;

            tried++;
            game.ClearGround(patrol.Place);
            var car = cars.SpawnSmartCar("Vehicle/Car/Police/Police", ["NPC/Police1Normal", "NPC/Police2Normal"], patrol.Place + Vector3.UnitY * 0.1f,
                Maths.LookRotation((networks.Lanes[patrol.Links[0]].Place - patrol.Place) with { Y = 0 }), -1);
            police.PlayerCreateCriminal(Criminal.KillCar, -1, start);
            police.ChangeCriminalPoints(150 - police.CurrentCriminalPoints());
            var (time, unseen, hideouts, isThere, isTired) = (0f, 0f, 1, false, false);
            for (; police.CurrentCriminalStars() > 0 && time < Patience; time += Clock.Step)
            {
                isThere = isThere || feet.GoTo(goal, 2);
                // Out of breath he runs slower until he has some again.
                isTired = player.GetPlayerStamina() < player.GetPlayerMaxStamina() * (isTired ? 0.5f : 0.05f);
                if (isTired) hands.Press(Keys.LeftShift, false);
                game.Frame();
                if ((int)(time / 0.2f) == (int)((time + Clock.Step) / 0.2f)) continue;
                Gather(holders);
                unseen = officers.Exists(one => Vector3.Distance(one.IdPosition.pos, At) < Sight && Sees(one.IdPosition.pos, At)) ? 0 : unseen + 0.2f;
                // The search follows him although nobody can know where he is.
                if (unseen > 4 && Vector3.Distance(police.SearchCriminalPosition(), At) < 3) blind += 0.2f;
                if (isThere && (unseen == 0 || police.PlayerInSearchRadius()) && FindHidden(75) is { } next) (goal, isThere, hideouts) = (next, false, hideouts + 1);
            }
            hands.LetGo();
            if (police.CurrentCriminalStars() == 0) escaped++;
            output.WriteLine($"{start}: {(police.CurrentCriminalStars() == 0 ? "away" : "hunted")} after {time:0} s, {hideouts} hideouts, {Vector3.Distance(At, start):0} m");
            police.ResetCriminalPoints(false);
            ((IForcedRemove)cars).ForcedRemoveObjectByID(car);
            foreach (var one in officers) ((IForcedRemove)game.Ask<INPCManager>()).ForcedRemoveObjectByID(one.IdPosition.ID);
            game.ClearGround(At, 150);
            officers.Clear();
        }
        output.WriteLine($"{away} m: away {escaped} times of {tried}, searched for blindly {blind:0} s. {string.Join('\n', game.Problems.Distinct().Take(3))}");
        Assert.True(escaped >= least);
        Assert.Empty(game.Problems);
    }

    /// <summary>Of all places this far away, the one that is farthest from all officers and cannot be seen from a road.</summary>
    private Vector3? FindHidden(float away)
    {
        var (best, most) = ((Vector3?)null, 0f);
        foreach (var point in TownGrowth.Town.Networks.Foot)
        {
            if (MathF.Abs(Vector3.Distance(point.Place, At) - away) > 12 || MathF.Abs(point.Place.Y - At.Y) > 3) continue;
            var room = officers.Select(one => Vector3.Distance(one.IdPosition.pos, point.Place)).DefaultIfEmpty(99).Min();
            if (room <= most || TownGrowth.Town.Networks.Lanes.Exists(lane => Vector3.Distance(lane.Place, point.Place) < Sight && Sees(lane.Place, point.Place))) continue;
            (best, most) = (point.Place, room);
        }
        return best;
    }

    private static bool Sees(Vector3 from, Vector3 place) => !Physics.Line(from + Vector3.UnitY * 1.6f, place + Vector3.UnitY * 1.6f, out _, GameLayers.City);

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
