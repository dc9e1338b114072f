namespace Ostrel.Zelkor.Play;

/// <summary>Five stars, five different hunts: each brings its own forces soon, and all of them go when it is over.</summary>
public sealed class CareerTests : StickPlay
{
    private readonly IPoliceManager police;
    private readonly SmartCarManager cars;
    private readonly List<Policeman> officers = [];

    public CareerTests() => (police, cars) = (game.Ask<IPoliceManager>(), (SmartCarManager)game.Ask<ISmartCarManager>());

    [Fact]
    [Trait("Length", "Long")]
    public void Each_star_brings_its_own_forces()
    {
        player.FreezeHp(true);
        List<string> late = [];
        foreach (var (points, kinds) in ((int, PolicemanType[])[])
            [(10, [PolicemanType.Npc]), (100, [PolicemanType.Car]), (250, [PolicemanType.Car, PolicemanType.Helicopter]), (500, [PolicemanType.Car, PolicemanType.Helicopter]), (1000, [PolicemanType.Car, PolicemanType.Tank, PolicemanType.Transformer])])
        {
            police.ResetCriminalPoints(true);
            game.Run(15);
            police.PlayerCreateCriminal(Criminal.RangeHitCar, -1, At);
            police.ChangeCriminalPoints(points - police.CurrentCriminalPoints());
            HashSet<PolicemanType> came = [];
            for (var time = 0f; time < 20; time += 0.5f)
            {
                game.Run(0.5f);
                AddHunters(came);
            }
            Show($"{police.CurrentCriminalStars()} stars");
            late.AddRange(kinds.Except(came).Select(kind => $"{points} points: no {kind}"));
        }
        Assert.Empty(late);

        police.ResetCriminalPoints(true);
        player.TeleportPlayer(At + new Vector3(0, 0, 3), Quaternion.Identity, isForceTeleport: true);
        game.Until(() =>
        {
            HashSet<PolicemanType> left = [];
            AddHunters(left);
            return !left.Contains(PolicemanType.Helicopter) && !HasSiren();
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

    private void AddHunters(HashSet<PolicemanType> kinds)
    {
        foreach (var holder in (IPolicemanHolder[])[cars, (IPolicemanHolder)game.Ask<ISmartHelicopterManager>(), (IPolicemanHolder)game.Ask<ITransformerManager>(), game.Ask<INPCManager>().GetModule<IPolicemanHolder>()!])
        {
            holder.GetAlivePolicemansPositions(officers);
            foreach (var officer in officers)
                if (Vector3.Distance(officer.IdPosition.pos, At) < 140) kinds.Add(holder is ITransformerManager ? PolicemanType.Transformer : officer.Entity);
        }
    }
}
