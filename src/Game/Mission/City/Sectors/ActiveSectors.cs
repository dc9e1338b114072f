namespace Ostrel.Zelkor.Mission;

/// <summary>A set of sectors in the order in which they joined, each with a weight above 0.</summary>
internal sealed class ActiveSectors
{
    private readonly List<int> sectors = new(64);
    private float[] weights = [];

    /// <summary>The sum of all weights that were ever added, including those that were replaced later.</summary>
    public float TotalWeight { get; private set; }

    public bool Has(int sector) => (uint)sector < (uint)weights.Length && weights[sector] > 0;

    public void Clear()
    {
        foreach (var sector in sectors) weights[sector] = 0;
        sectors.Clear();
        TotalWeight = 0;
    }

    public void Set(int sector, float weight)
    {
        if (sector >= weights.Length) Array.Resize(ref weights, Math.Max(sector + 1, weights.Length * 2));
        if (weights[sector] == 0) sectors.Add(sector);
        weights[sector] = weight;
        TotalWeight += weight;
    }

    public void CopyTo(List<int> list)
    {
        list.Clear();
        list.AddRange(sectors);
    }

    /// <summary>The sectors that are in this set, but not in the other one.</summary>
    public IReadOnlyList<int> Without(ActiveSectors other)
    {
        List<int>? rest = null;
        foreach (var sector in sectors)
            if (!other.Has(sector)) (rest ??= []).Add(sector);
        return rest ?? (IReadOnlyList<int>)[];
    }

    /// <summary>
    /// The sector that a random number up to the total weight stands for. The total also contains weights that were replaced; a number that falls there
    /// gives −1.
    /// </summary>
    public int At(float place)
    {
        var before = 0f;
        foreach (var sector in sectors)
        {
            var after = before + weights[sector];
            if (before <= place && place <= after) return sector;
            before = after;
        }
        return -1;
    }
}
