using System.Runtime.InteropServices;
using Jitter2.Collision;

namespace Ostrel.Engine;

/// <summary>
/// The colliders near a place. Many queries there are much faster than with <see
/// cref="Physics"/>. Call <see cref="Look"/> again when things may have moved.
/// </summary>
public sealed class Surroundings
{
    private readonly List<(TreeBox, IDynamicTreeProxy)> near = [];

    /// <summary>Collects the colliders in an upright box around a place.</summary>
    public void Look(Vector3 center, Vector3 size, QueryFilter filter = default) => Physics.Gather(center, size / 2, filter, near);

    /// <summary>Like <see cref="Physics.Ray"/>.</summary>
    public bool Ray(Vector3 from, Vector3 direction, float distance, out Hit hit) =>
        Queries.Ray(CollectionsMarshal.AsSpan(near), from, direction, distance, out hit);

    /// <summary>Like <see cref="Physics.SweepAll"/>, but only for boxes.</summary>
    public int SweepAll(Form box, Vector3 direction, float distance, Span<Hit> hits) =>
        Queries.SweepBox(CollectionsMarshal.AsSpan(near), box, direction, distance, hits);
}
