using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Solver = Jitter2.World;

namespace Ostrel.Engine;

/// <summary>
/// Makes runs of a deterministic world equal. The solver finds touching shapes in an order that differs each time the program
/// starts. So this class adds new pairs before the solver does, in the order in which their bodies were created.
/// </summary>
internal sealed class MeetingOrder
{
    private readonly Solver solver;
    private readonly Func<Collider, Collider, bool> meet;
    private readonly Action<IDynamicTreeProxy, IDynamicTreeProxy> look;
    private readonly List<(RigidBodyShape A, RigidBodyShape B)> meeting = [];

    public MeetingOrder(Solver solver, Func<Collider, Collider, bool> meet)
    {
        (this.solver, this.meet, look) = (solver, meet, Look);
        solver.PreStep += _ => Meet();
    }

    private void Meet()
    {
        solver.DynamicTree.EnumerateOverlaps(look);
        meeting.Sort(static (one, other) => (one.A.ShapeId, one.B.ShapeId).CompareTo((other.A.ShapeId, other.B.ShapeId)));
        foreach (var (a, b) in meeting) solver.GetOrCreateArbiter(a.ShapeId, b.ShapeId, a.RigidBody, b.RigidBody, out _);
        meeting.Clear();
    }

    /// <summary>Makes the same checks as the solver.</summary>
    private void Look(IDynamicTreeProxy one, IDynamicTreeProxy other)
    {
        RigidBodyShape a = (RigidBodyShape)one, b = (RigidBodyShape)other;
        if (b.ShapeId < a.ShapeId) (a, b) = (b, a);
        ref var bodyA = ref a.RigidBody.Data;
        ref var bodyB = ref b.RigidBody.Data;
        if (!bodyA.IsActive && !bodyB.IsActive || bodyA.MotionType != MotionType.Dynamic && bodyB.MotionType != MotionType.Dynamic) return;
        if (solver.GetArbiter(a.ShapeId, b.ShapeId, out _) || !meet(ShapeOwner.Of(a), ShapeOwner.Of(b))) return;
        if (NarrowPhase.MprEpa(a, b, bodyA.Orientation, bodyB.Orientation, bodyA.Position, bodyB.Position,
            out var on, out var onOther, out var normal, out var depth)
            && solver.NarrowPhaseFilter?.Filter(a, b, ref on, ref onOther, ref normal, ref depth) != false) meeting.Add((a, b));
    }
}
