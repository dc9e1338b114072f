/*
 * Raises the player's criminal points step by step in a running game and checks that each step
 * brings the police units expected of it, then clears the points and waits until helicopters and
 * sirens are gone. AddHunters collects the kinds and names of living officers near him, and
 * HasSiren looks for a live police car with its emergency lights on. Both hand the same officers
 * list to the managers, so neither may run while the other is still walking through it. Missing
 * units are gathered over all steps and asserted together, so one run reports every gap.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Each star brings stronger police, and no siren is heard when the hunt is over.</summary>
public sealed class CareerTests : StickPlay
{
    private readonly ITestOutputHelper output;
    private readonly IPoliceManager police;
    private readonly SmartCarManager cars;
    private readonly NPCManager people;
    private readonly List<Policeman> officers = [];
    private readonly Dictionary<int, IBaseNPCPresenter> around = [];

    public CareerTests(ITestOutputHelper output) => (this.output, police, cars, people) = (output, game.Ask<IPoliceManager>(), (SmartCarManager)game.Ask<ISmartCarManager>(), (NPCManager)game.Ask<INPCManager>());

    [Fact, Trait("Length", "Long")]
    public void Each_star_brings_its_own_forces_soon_and_they_go_with_the_stars()
    {
        player.FreezeHp(true);
        List<string> late = [];
        // With the fourth star come PoliceSwat1 and PoliceStrongDistanceAttack, in whatever mixture.
        foreach (var (points, wanted) in ((int, string[])[])
            [(10, ["Npc"]), (100, ["Car"]), (250, ["Helicopter"]), (500, ["NPC/PoliceS"]), (1000, ["Tank", "Transformer"])])
        {
            // A player with more stars has beaten the officers around him. Here they are removed, without any effect on the stars.
            police.ToggleFreezeCriminalPoints(true);
            people.GetPresenters(around);
            foreach (var id in around.Keys)
                game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = player.GetPlayerID(), Damage = 100_000, DamageType = DamageType.Blunt, HitPos = At, HitDir = Vector3.UnitZ });
            game.Run(0.5f);
            // The freeze spans the blows and the half second after them, and it ends before the
            // new crime is reported.
            police.ToggleFreezeCriminalPoints(false);
            police.PlayerCreateCriminal(Criminal.RangeHitCar, -1, At);
            // The call takes a difference, so whatever the crime itself has added is levelled out:
            // at 15 points and with 100 wanted, it adds 85.
            police.ChangeCriminalPoints(points - police.CurrentCriminalPoints());
            HashSet<string> came = [];
            // Each step lasts at least 20 s and at most 40 s. If the last wanted unit turns up at
            // 26 s, the loop ends there. The set only grows, so a unit that has left again still
            // counts.
            for (var time = 0f; time < 40 && (time < 20 || wanted.Any(who => !came.Any(one => one.Contains(who)))); time += 0.5f)
            {
                game.Run(0.5f);
                // A copy is needed because AddHunters changes the set itself.
                var before = came.ToArray();
                AddHunters(came);
                if (came.Except(before).Any()) output.WriteLine($"{points} points, {time + 0.5f:0.0} s: {string.Join(", ", came.Except(before))}");
            }
            Show($"{police.CurrentCriminalStars()} stars");
            // Names are matched by a part of them, so "NPC/PoliceS" is met by either special unit.
            late.AddRange(wanted.Where(who => !came.Any(one => one.Contains(who))).Select(who => $"{points} points: no {who} among {string.Join(", ", came)}"));
        }
        Assert.Empty(late);

        police.ResetCriminalPoints(true);
        player.TeleportPlayer(At + new Vector3(0, 0, 3), Quaternion.Identity, isForceTeleport: true);
        game.Until(() =>
        {
            HashSet<string> left = [];
            AddHunters(left);
            return !left.Contains("Helicopter") && !HasSiren();
        }, within: 60, "Silence");
        Show("afterwards");
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    private bool HasSiren()
    {
        cars.GetAlivePolicemansPositions(officers);
        foreach (var officer in officers)
            if (cars.GetCarById(officer.IdPosition.ID) is { Status: { EmergencyLightsOn: true, IsDead: false } }) return true;
        return false;
    }

    /// <summary>Police units near the player, by kind and by the names of those on foot or at the wheel.</summary>
    private void AddHunters(HashSet<string> kinds)
    {
        foreach (var holder in (IPolicemanHolder[])[cars, (IPolicemanHolder)game.Ask<ISmartHelicopterManager>(), (IPolicemanHolder)game.Ask<ITransformerManager>(), game.Ask<INPCManager>().GetModule<IPolicemanHolder>()!])
        {
            holder.GetAlivePolicemansPositions(officers);
            foreach (var officer in officers)
            {
                if (Vector3.Distance(officer.IdPosition.pos, At) >= 140) continue;
                // Whatever comes from the transformer manager is filed as Transformer, whatever
                // its Entity says.
                kinds.Add(holder is ITransformerManager ? nameof(PolicemanType.Transformer) : officer.Entity.ToString());
                // The ID is looked up among people first and then among cars, where the first
                // occupant gives the name. If neither knows it, only the kind is added.
                if ((people.Find(officer.IdPosition.ID)?.Status ?? cars.GetCarById(officer.IdPosition.ID)?.Status.NpcStatus?.FirstOrDefault()) is { } person) kinds.Add(person.NPCInfo.GetName());
            }
        }
    }
}
