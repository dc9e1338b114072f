/*
 * Sets the criminal points to three levels in turn and notes which kinds of police come near the
 * player, then clears them and waits until helicopters and sirens are gone. AddHunters collects
 * the kinds and HasSiren looks for police cars with their lights on. Both read the shared list
 * officers right after a holder has filled it, so its content is of no use beyond that call.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The more stars, the heavier the hunt, and no siren is heard when it is over.</summary>
public sealed class CareerTests : StickPlay
{
    private readonly IPoliceManager police;
    private readonly SmartCarManager cars;
    private readonly List<Policeman> officers = [];

    public CareerTests() => (police, cars) = (game.Ask<IPoliceManager>(), (SmartCarManager)game.Ask<ISmartCarManager>());

    [Fact, Trait("Length", "Long")]
    public void Officers_then_helicopters_then_tanks_and_robots_come_soon_and_go_with_the_stars()
    {
        player.FreezeHp(true);
        List<string> late = [];
        // Missing kinds are gathered in late and checked after the loop, so one failure reports on
        // all three levels.
        foreach (var (points, wanted) in ((int, string[])[])
            [(10, ["Npc"]), (250, ["Helicopter"]), (1000, ["Tank", "Transformer"])])
        {
            police.ResetCriminalPoints(true);
            game.Run(15);
            police.PlayerCreateCriminal(Criminal.RangeHitCar, -1, At);
            // The crime has already brought some points, so just the difference is added. If it
            // brought 4, the second level adds 246 to reach 250.
            police.ChangeCriminalPoints(points - police.CurrentCriminalPoints());
            HashSet<string> came = [];
            // Looking 40 times, half a second apart, also catches a unit that comes near and
            // leaves again within the 20 s.
            for (var time = 0f; time < 20; time += 0.5f)
            {
                game.Run(0.5f);
                AddHunters(came);
            }
            Show($"{police.CurrentCriminalStars()} stars");
            // A wanted word needs to be just a part of a kind's name to count as found.
            late.AddRange(wanted.Where(who => !came.Any(one => one.Contains(who))).Select(who => $"{points} points: no {who} among {string.Join(", ", came)}"));
        }
        Assert.Empty(late);

        police.ResetCriminalPoints(true);
        player.TeleportPlayer(At + new Vector3(0, 0, 3), Quaternion.Identity, isForceTeleport: true);
        game.Until(() =>
        {
            // The set is new at each check, because AddHunters adds and does not remove.
            HashSet<string> left = [];
            AddHunters(left);
            return !left.Contains("Helicopter") && !HasSiren();
        }, within: 60, "Silence");
        Show("afterwards");
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    private bool HasSiren()
    {
        // A car that is not found by its id, or is dead, does not match the pattern below, even if
        // its lights are on.
        cars.GetAlivePolicemansPositions(officers);
        foreach (var officer in officers)
            if (cars.GetCarById(officer.IdPosition.ID) is { Status: { EmergencyLightsOn: true, IsDead: false } }) return true;
        return false;
    }

    /// <summary>Kinds of police units near the player.</summary>
    private void AddHunters(HashSet<string> kinds)
    {
        foreach (var holder in (IPolicemanHolder[])[cars, (IPolicemanHolder)game.Ask<ISmartHelicopterManager>(), (IPolicemanHolder)game.Ask<ITransformerManager>(), game.Ask<INPCManager>().GetModule<IPolicemanHolder>()!])
        {
            holder.GetAlivePolicemansPositions(officers);
            // Units beyond 140 m are ignored. Transformers get their name from the manager that
            // holds them, the others from their own Entity.
            foreach (var officer in officers)
                if (Vector3.Distance(officer.IdPosition.pos, At) < 140) kinds.Add(holder is ITransformerManager ? nameof(PolicemanType.Transformer) : officer.Entity.ToString());
        }
    }
}
