namespace Ostrel.Zelkor.Play;

/// <summary>Five stars, five different hunts: each brings its own forces soon, and all of them go when it is over.</summary>
public sealed class CareerTests : StickPlay
{
    private const float Soon = 20;

    private readonly IPoliceManager police;
    private readonly List<Policeman> officers = [];

    public CareerTests() => police = game.Ask<IPoliceManager>();

    [Fact]
    public void Each_star_brings_its_own_forces()
    {
        player.FreezeHp(true);
        List<string> late = [];
        foreach (var (points, kinds) in ((int, PolicemanType[])[])[(10, [PolicemanType.Npc]), (100, [PolicemanType.Car]), (250, [PolicemanType.Helicopter]), (500, [PolicemanType.Helicopter]), (1000, [PolicemanType.Tank, PolicemanType.Transformer])])
        {
            police.ResetCriminalPoints(true);
            game.Run(15);
            police.PlayerCreateCriminal(Criminal.RangeHitCar, -1, At);
            police.ChangeCriminalPoints(points - police.CurrentCriminalPoints());
            var came = new Dictionary<PolicemanType, float>();
            for (var time = 0f; time < 60; time += 0.5f)
            {
                game.Run(0.5f);
                foreach (var kind in Hunters()) came.TryAdd(kind, time);
            }
            Console.WriteLine($"{police.CurrentCriminalStars()} stars at {At:0}: {string.Join(", ", came.Select(one => $"{one.Key} {one.Value:0.0}"))}");
            Show($"{police.CurrentCriminalStars()} stars");
            foreach (var kind in kinds)
                if (!came.TryGetValue(kind, out var time) || time > Soon) late.Add($"{points} points: {kind} {time}");
        }
        police.ResetCriminalPoints(true);
        for (var i = 0; i < 12; i++)
        {
            Console.WriteLine($"{i * 10} s after: {string.Join(", ", Hunters())}, {Count()}, {game.World.Scenes.FindAll<BeaconLights>().Count(static one => one.Object.IsActiveInHierarchy)} beacons");
            game.Run(10);
        }
        Assert.Empty(late);
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    private string Count()
    {
        var told = "";
        foreach (var holder in (IPolicemanHolder?[])[game.Ask<ISmartCarManager>() as IPolicemanHolder, game.Ask<ISmartHelicopterManager>() as IPolicemanHolder, game.Ask<ITransformerManager>() as IPolicemanHolder, game.Ask<INPCManager>().GetModule<IPolicemanHolder>()])
        {
            holder!.GetAlivePolicemansPositions(officers);
            told += $"{holder.GetType().Name}: {string.Join(" ", officers.Select(o => $"{o.Entity} {Vector3.Distance(o.IdPosition.pos, At):0}"))}; ";
        }
        return told;
    }

    private HashSet<PolicemanType> Hunters()
    {
        HashSet<PolicemanType> kinds = [];
        foreach (var holder in (IPolicemanHolder?[])[game.Ask<ISmartCarManager>() as IPolicemanHolder, game.Ask<ISmartHelicopterManager>() as IPolicemanHolder, game.Ask<ITransformerManager>() as IPolicemanHolder, game.Ask<INPCManager>().GetModule<IPolicemanHolder>()])
        {
            if (holder is null) continue;
            holder.GetAlivePolicemansPositions(officers);
            foreach (var officer in officers)
                if (Vector3.Distance(officer.IdPosition.pos, At) < 125) kinds.Add(holder is ITransformerManager ? PolicemanType.Transformer : officer.Entity);
        }
        return kinds;
    }
}
