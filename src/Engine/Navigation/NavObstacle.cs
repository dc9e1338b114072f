namespace Ostrel.Engine;

/// <summary>
/// An obstacle that may disappear again. While it is switched on, paths lead around the
/// colliders of its object. If the object moves, switch it off and on again.
/// </summary>
public sealed class NavObstacle : Behaviour
{
    private int mark;

    /// <summary>The block that has been reported to the grounds; null if there is none.</summary>
    internal NavBlock? Known { get; private set; }

    protected internal override void OnCheck() => Require(Object.Find<Collider>(inactive: true) is not null);

    protected internal override void OnEnable() => World.PartIfPresent<NavigationPart>()?.Note(this, stands: true);
    protected internal override void OnDisable() => World.PartIfPresent<NavigationPart>()?.Note(this, stands: false);
    protected internal override void OnDestroy() => World.PartIfPresent<NavigationPart>()?.Forget(this);

    /// <summary>Reports the obstacle to the grounds if it has changed since the last call.</summary>
    internal void Tell(NavigationPart part)
    {
        var hasMoved = IsRunning && Transform.MovedSince(ref mark);
        if (Known is not null == IsRunning && !hasMoved) return;
        if (Known is { } old) part.Take(old);
        Known = IsRunning ? NavPlan.BlockOf(Object) : null;
        if (Known is { } block) part.Put(block);
    }
}
