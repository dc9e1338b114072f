using System.Runtime.InteropServices;

namespace Ostrel.Zelkor.Mission;

/// <summary>Things with weights, to draw from.</summary>
internal sealed class Mixture<T> where T : class
{
    private readonly List<(T Thing, float Weight)> parts = [];
    private float total;

    public void Add(T thing, float weight)
    {
        total += weight;
        foreach (ref var part in CollectionsMarshal.AsSpan(parts))
            if (part.Thing == thing)
            {
                part.Weight += weight;
                return;
            }
        parts.Add((thing, weight));
    }

    /// <summary>The thing at this share of all weights, from 0 up to 1; null if there are no things.</summary>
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
