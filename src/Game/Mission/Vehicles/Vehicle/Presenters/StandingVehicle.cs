namespace Ostrel.Zelkor.Mission;

/// <summary>Makes people on foot walk round a vehicle that was left somewhere, for as long as it stands.</summary>
public sealed class StandingVehicle : Behaviour
{
    /// <summary>When a vehicle counts as standing.</summary>
    private const float
        Rest = 1, // seconds
        Nudge = 0.3f; // metres by which it may be pushed meanwhile

    internal NavObstacle obstacle = null!;

    /// <summary>The kind of paths that the vehicle blocks.</summary>
    internal NavKind walkers = null!;

    private Vector3 place;
    private float since;
    private bool isSettled;

    protected override void OnEnable() => Settle(false);

    protected override void OnDisable() => obstacle.IsEnabled = false;

    protected override void OnStep()
    {
        if (Vector3.DistanceSquared(Transform.Position, place) > Nudge * Nudge) Settle(false);
        else if (!isSettled && Time.Now - since > Rest) Settle(true);
    }

    private void Settle(bool stands)
    {
        (place, since, isSettled) = (Transform.Position, Time.Now, stands);
        // Parking places need no obstacle, because no path leads through them.
        obstacle.IsEnabled = stands && Navigation.Nearest(walkers, place, Nudge, out _);
    }

    protected override void OnCheck() => Require(obstacle is not null && walkers is not null);
}
