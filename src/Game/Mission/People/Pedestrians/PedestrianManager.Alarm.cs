namespace Ostrel.Zelkor.Mission;

/// <summary>
/// People remember a shooting for a while. They run from the street where it was, even if they only come there later, and no new people appear there.
/// They also avoid dead bodies.
/// </summary>
public sealed partial class PedestrianManager
{
    /// <summary>How long and how far people avoid the place of a shooting.</summary>
    private const float
        ShunnedRadius = 50, // metres
        Memory = 30; // seconds

    /// <summary>The same for a dead body.</summary>
    private const float
        RadiusOfBody = 9, // metres
        MemoryOfBody = 6; // seconds

    /// <summary>Seconds between two people who begin to run, so that not all do at the same moment.</summary>
    private const float WordTime = 0.07f;

    /// <summary>The animation set for people who flee.</summary>
    [SelectiveString("PedestrianAnimationSet")] internal string? hurriedSet;

    private float nextWordTime;

    /// <summary>The last dead body that was seen, and when.</summary>
    private (Vector3 Place, float Time) body = (default, float.NegativeInfinity);

    private bool IsShunned(Vector3 place) => IsShunned(place, out _);

    private bool IsShunned(Vector3 place, out Vector3 danger)
    {
        (danger, var time) = battlefieldManager.LastShooting;
        if (Time.Now - time < Memory && Vector3.DistanceSquared(place, danger) < ShunnedRadius * ShunnedRadius) return true;
        danger = body.Place;
        return Time.Now - body.Time < MemoryOfBody && Vector3.DistanceSquared(place, danger) < RadiusOfBody * RadiusOfBody;
    }

    private void SpreadWord()
    {
        // This lasts a second longer than people remember the shooting, so that all of them calm down.
        if (hurriedSet is null || Time.Now - battlefieldManager.LastShooting.Time > Memory + 1 && Time.Now - body.Time > MemoryOfBody + 1) return;
        foreach (var pedestrian in managedPedestrians)
        {
            var isInDanger = IsShunned(pedestrian.GetInstancePosition(), out var danger);
            if (pedestrian.Controller.IsHurrying == isInDanger || pedestrian.Info.Fraction != FractionType.Civilian) continue;
            if (!isInDanger) pedestrian.Controller.CalmDown();
            else if (Time.Now >= nextWordTime && (!pedestrian.IsGuard || pedestrian is { IsPassingTime: true, Post: not null }))
            {
                nextWordTime = Time.Now + WordTime;
                Drop(pedestrian);
                if (pedestrian.IsGuard) LeavePost(pedestrian);
                pedestrian.Controller.HurryFrom(danger, databaseManager.GetInfo<PedestrianAnimationSetInfo>(hurriedSet));
            }
        }
    }

    /// <summary>Lets somebody walk who only stood at a post to pass the time.</summary>
    private void LeavePost(PedestrianContainer pedestrian)
    {
        (pedestrian.IsGuard, pedestrian.IsPassingTime, pedestrian.Post) = (false, false, null);
        pedestrian.Sets.Clear();
        AddOwnSets(pedestrian.Info, pedestrian.Sets);
        SetOut(pedestrian);
    }
}
