namespace Ostrel.Zelkor.Mission;

/// <summary>When a new spot is on television, all characters look up at the screens, and forget whom they were about to shoot.</summary>
public sealed partial class NPCManager
{
    private const float
        SpotLasts = 7, // seconds until the first look away
        SpotLingers = 5; // more seconds until the last do

    /// <summary>Where the screens seem to be, in metres from the character.</summary>
    private const float
        ScreenAhead = 8, // ahead
        ScreenHeight = 8; // up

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

    /// <summary>Ends the look at the screen, also after a hit.</summary>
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
        // Robots cannot turn their heads.
        else if (container.Status.NPCInfo.Fraction != FractionType.Transformer)
            container.Presenter.GetAnimator().LookAt(place.Position + place.Forward * ScreenAhead + Vector3.UnitY * ScreenHeight);
    }
}
