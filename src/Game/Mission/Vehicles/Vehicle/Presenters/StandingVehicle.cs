namespace Ostrel.Zelkor.Mission;

/// <summary>Lets ways lead round a vehicle that was left somewhere, for as long as it stands.</summary>
public sealed class StandingVehicle : Behaviour
{
    /// <summary>Seconds after which it counts as standing, and metres that it may be nudged meanwhile.</summary>
    private const float Rest = 1, Nudge = 0.3f;

    internal NavObstacle obstacle = null!;

    /// <summary>Those who would run into it.</summary>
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
        // Ways lead round the places of parked cars anyway.
        obstacle.IsEnabled = stands && Navigation.Nearest(walkers, place, Nudge, out _);
    }

    protected override void OnCheck() => Require(obstacle is not null && walkers is not null);
}
