namespace Ostrel.Zelkor.Mission;

/// <summary>A street remembers a shooting: whoever has not heard it sees the others run, and for a while nobody comes.</summary>
public sealed partial class PedestrianManager
{
    /// <summary>Metres around it, and seconds.</summary>
    private const float ShunnedRadius = 50, Memory = 30;

    /// <summary>Not everybody starts in the same moment.</summary>
    private const float WordTime = 0.07f;

    /// <summary>How people get away from it.</summary>
    [SelectiveString("PedestrianAnimationSet")] internal string? hurriedSet;

    private float nextWordTime;

    private bool IsShunned(Vector3 place)
    {
        var (shots, time) = battlefieldManager.LastShooting;
        return Time.Now - time < Memory && Vector3.DistanceSquared(place, shots) < ShunnedRadius * ShunnedRadius;
    }

    private void SpreadWord()
    {
        var (shots, time) = battlefieldManager.LastShooting;
        // A little longer than anybody remembers it, so that all of them calm down.
        if (hurriedSet is null || Time.Now - time > Memory + 1) return;
        foreach (var pedestrian in managedPedestrians)
        {
            var isInDanger = IsShunned(pedestrian.GetInstancePosition());
            if (pedestrian.Controller.IsHurrying == isInDanger || pedestrian.Info.Fraction != FractionType.Civilian) continue;
            if (!isInDanger) pedestrian.Controller.CalmDown();
            else if (Time.Now >= nextWordTime && (!pedestrian.IsGuard || pedestrian is { IsPassingTime: true, Post: not null }))
            {
                nextWordTime = Time.Now + WordTime;
                Drop(pedestrian);
                if (pedestrian.IsGuard) LeavePost(pedestrian);
                pedestrian.Controller.HurryFrom(shots, databaseManager.GetInfo<PedestrianAnimationSetInfo>(hurriedSet));
            }
        }
    }

    /// <summary>Whoever only had time has none now.</summary>
    private void LeavePost(PedestrianContainer pedestrian)
    {
        (pedestrian.IsGuard, pedestrian.IsPassingTime, pedestrian.Post) = (false, false, null);
        pedestrian.Sets.Clear();
        AddOwnSets(pedestrian.Info, pedestrian.Sets);
        SetOut(pedestrian);
    }
}
