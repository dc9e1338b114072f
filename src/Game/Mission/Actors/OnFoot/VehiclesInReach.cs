namespace Ostrel.Zelkor.Mission;

/// <summary>The vehicles that touch the sensors of the body, those in front before those around it.</summary>
internal sealed class VehiclesInReach
{
    private readonly List<int> main = [], near = [];

    public void Clear()
    {
        main.Clear();
        near.Clear();
    }

    public void Add(int id, CollisionSensorType sensor)
    {
        var list = At(sensor);
        if (!list.Contains(id)) list.Add(id);
    }

    public void Remove(int id, CollisionSensorType sensor) => At(sensor).Remove(id);

    /// <summary>−1 when there is none.</summary>
    public int First() => main.Count > 0 ? main[0] : near.Count > 0 ? near[0] : -1;

    /// <summary>The first one that passes, or −1.</summary>
    public int First(Func<int, bool> passes)
    {
        foreach (var id in main)
            if (passes(id)) return id;
        foreach (var id in near)
            if (passes(id)) return id;
        return -1;
    }

    private List<int> At(CollisionSensorType sensor) => sensor switch
    {
        CollisionSensorType.Main => main,
        CollisionSensorType.Near => near,
        _ => throw new ArgumentException("Unexpected collision type", nameof(sensor)),
    };
}
