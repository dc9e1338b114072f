using System.Runtime.InteropServices;
using Jitter2.Collision;

namespace Ostrel.Engine;

/// <summary>
/// What is near a place, for many questions about it: each then costs a fraction. It holds for the moment in which it was
/// looked at, so look again before the next few questions.
/// </summary>
public sealed class Surroundings
{
    private readonly List<(TreeBox, IDynamicTreeProxy)> near = [];

    /// <summary>Takes in what reaches into an upright box around a place.</summary>
    public void Look(Vector3 center, Vector3 size, QueryFilter filter = default) => Physics.Gather(center, size / 2, filter, near);

    /// <summary>As <see cref="Physics.Ray"/>.</summary>
    public bool Ray(Vector3 from, Vector3 direction, float distance, out Hit hit) =>
        Queries.Ray(CollectionsMarshal.AsSpan(near), from, direction, distance, out hit);

    /// <summary>As <see cref="Physics.SweepAll"/>, for boxes.</summary>
    public int SweepAll(Form box, Vector3 direction, float distance, Span<Hit> hits) =>
        Queries.SweepBox(CollectionsMarshal.AsSpan(near), box, direction, distance, hits);
}
