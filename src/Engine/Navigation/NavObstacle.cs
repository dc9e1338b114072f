namespace Ostrel.Engine;

/// <summary>
/// Something that stands on the ground of a mesh and may go again. While it is on, ways lead around the colliders of its
/// object, as they stood when it was switched on.
/// </summary>
public sealed class NavObstacle : Behaviour
{
    private int mark;

    /// <summary>The block that the grounds know; nothing while the obstacle is off.</summary>
    internal NavBlock? Known { get; private set; }

    protected internal override void OnCheck() => Require(Object.Find<Collider>(inactive: true) is not null);

    protected internal override void OnEnable() => World.PartIfPresent<NavigationPart>()?.Note(this, stands: true);
    protected internal override void OnDisable() => World.PartIfPresent<NavigationPart>()?.Note(this, stands: false);
    protected internal override void OnDestroy() => World.PartIfPresent<NavigationPart>()?.Forget(this);

    /// <summary>Reports a change, if there was one since the last time.</summary>
    internal void Tell(NavigationPart part)
    {
        var hasMoved = IsRunning && Transform.MovedSince(ref mark);
        if (Known is not null == IsRunning && !hasMoved) return;
        if (Known is { } old) part.Take(old);
        Known = IsRunning ? NavPlan.BlockOf(Object) : null;
        if (Known is { } block) part.Put(block);
    }
}
