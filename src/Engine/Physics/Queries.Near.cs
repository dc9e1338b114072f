/*
 * Answers ray and box-sweep queries from a list of shapes that was collected once around a place,
 * so that the solver's tree is not searched for each of them. Gather fills the list from the tree
 * and applies the filter; Ray and SweepBox then test the list entry by entry through Walk. Each
 * entry holds the shape's box as it was when gathered, so the list must be gathered again after
 * shapes have moved.
 */
using System.Runtime.Intrinsics;
using Jitter2.Collision;

namespace Ostrel.Engine;

/// <summary>Queries on a short list of shapes instead of the whole tree.</summary>
internal static partial class Queries
{
    public static void Gather(PhysicsPart physics, Vector3 center, Vector3 half, in QueryFilter filter, List<(TreeBox Box, IDynamicTreeProxy Proxy)> near)
    {
        near.Clear();
        var visitor = new GatherVisitor(filter, near);
        // With a distance of 0 the box stays where it is, so the upward direction has no
        // influence.
        Walk(physics.Solver.DynamicTree, center, Vector3.UnitY, half, 0, ref visitor);
    }

    public static bool Ray(ReadOnlySpan<(TreeBox, IDynamicTreeProxy)> near, Vector3 from, Vector3 direction, float distance, out Hit hit)
    {
        hit = default;
        direction = Maths.Normalise(direction);
        // Gather has already applied the caller's filter, so triggers that it let into the list
        // are accepted here.
        var visitor = new RayVisitor(from, direction, new() { Triggers = true }, new Span<Hit>(ref hit), false);
        Walk(near, from, direction, default, distance, ref visitor);
        return visitor.Count > 0;
    }

    public static int SweepBox(ReadOnlySpan<(TreeBox, IDynamicTreeProxy)> near, in Form box, Vector3 direction, float distance, Span<Hit> hits)
    {
        direction = Maths.Normalise(direction);
        var shape = SupportPrimitives.CreateBox(box.Half);
        var visitor = new SweepVisitor<SupportPrimitives.Box>(shape, box, direction, new() { Triggers = true }, hits, true);
        Walk(near, box.Center, direction, HalfOf(shape, box), distance, ref visitor);
        return visitor.Count;
    }

    private static void Walk<T>(
        ReadOnlySpan<(TreeBox Box, IDynamicTreeProxy Proxy)> near, Vector3 origin, Vector3 direction, Vector3 margin, float reach, ref T visitor)
        where T : struct, IVisitor, allows ref struct
    {
        var (from, half) = (origin.AsVector128(), margin.AsVector128());
        var inverse = Vector128.Create(Inverse(direction.X), Inverse(direction.Y), Inverse(direction.Z), 0);
        // The visitor gets the reach by reference and may change it, so later entries are tested
        // against the new reach.
        foreach (ref readonly var leaf in near)
            if (Meets(leaf.Box, from, inverse, half, reach, out _)) visitor.Visit(leaf.Proxy, ref reach);
    }

    private readonly ref struct GatherVisitor(in QueryFilter filter, List<(TreeBox, IDynamicTreeProxy)> near) : IVisitor
    {
        private readonly QueryFilter filter = filter;

        public void Visit(IDynamicTreeProxy proxy, ref float reach)
        {
            if (filter.Sees(ShapeOwner.Of(proxy))) near.Add((new TreeBox(proxy.WorldBoundingBox), proxy));
        }
    }
}
