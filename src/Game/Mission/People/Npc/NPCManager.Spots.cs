namespace Ostrel.Zelkor.Mission;

/// <summary>When Marisol TV has a new spot everybody looks up, and forgets whom he was about to shoot.</summary>
public sealed partial class NPCManager
{
    /// <summary>Seconds: the first look away after the one, the last after both.</summary>
    private const float SpotLasts = 7, SpotLingers = 5;

    /// <summary>Metres to a screen, ahead and up.</summary>
    private const float ScreenAhead = 8, ScreenHeight = 8;

    private float spotEnds;

    public void WatchSpot()
    {
        spotEnds = Time.Now + SpotLasts;
        foreach (var container in containers) LookUp(container);
    }

    private void LookUp(NPCContainer container)
    {
        if (container.IsReleased || container.Status.IsDead || IsPlayersFriend(container.GetInstanceID())) return;
        container.WatchesUntil = spotEnds + World.Random.Range(0, SpotLingers);
        SetBehaviourToController(container.BehaviourController, NPCBehaviourType.Frozen);
    }

    /// <summary>After a hit he has seen enough, too.</summary>
    private static void TurnBack(NPCContainer container)
    {
        if (container.WatchesUntil == 0) return;
        container.WatchesUntil = 0;
        container.BehaveAgain();
    }

    private static void Watch(NPCContainer container)
    {
        var place = container.Presenter.GetTransform();
        if (Time.Now > container.WatchesUntil) TurnBack(container);
        // A robot has no neck.
        else if (container.Status.NPCInfo.Fraction != FractionType.Transformer)
            container.Presenter.GetAnimator().LookAt(place.Position + place.Forward * ScreenAhead + Vector3.UnitY * ScreenHeight);
    }
}
