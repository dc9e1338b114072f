namespace Ostrel.Zelkor.Mission;

/// <summary>Things with weights, to draw from.</summary>
internal sealed class Mixture<T> where T : class
{
    private readonly List<(T Thing, float Weight)> parts = [];
    private float total;

    public void Add(T thing, float weight)
    {
        total += weight;
        var known = parts.FindIndex(part => part.Thing == thing);
        if (known < 0) parts.Add((thing, weight));
        else parts[known] = (thing, parts[known].Weight + weight);
    }

    /// <summary>The thing at a share of the whole, from 0 up to 1; none of nothing.</summary>
    public T? At(float share)
    {
        var sum = 0f;
        foreach (var (thing, weight) in parts)
        {
            sum += weight / total;
            if (sum > share) return thing;
        }
        return null;
    }
}
