namespace Ostrel.Zelkor.Mission;

/// <summary>
/// A street remembers a shooting: people who have not heard it see the others run, and for a while no new ones come. They do not stay beside a body,
/// either.
/// </summary>
public sealed partial class PedestrianManager
{
    /// <summary>Metres around it, and seconds.</summary>
    private const float ShunnedRadius = 50, Memory = 30;

    /// <summary>The same for somebody who lies there dead.</summary>
    private const float RadiusOfBody = 9, MemoryOfBody = 6;

    /// <summary>Not everybody starts in the same moment.</summary>
    private const float WordTime = 0.07f;

    /// <summary>How people get away from it.</summary>
    [SelectiveString("PedestrianAnimationSet")] internal string? hurriedSet;

    private float nextWordTime;

    /// <summary>The last one that was seen, and when.</summary>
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
        // A little longer than anybody remembers it, so that all of them calm down.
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

    /// <summary>He stood there only because he had time, and has none now.</summary>
    private void LeavePost(PedestrianContainer pedestrian)
    {
        (pedestrian.IsGuard, pedestrian.IsPassingTime, pedestrian.Post) = (false, false, null);
        pedestrian.Sets.Clear();
        AddOwnSets(pedestrian.Info, pedestrian.Sets);
        SetOut(pedestrian);
    }
}
