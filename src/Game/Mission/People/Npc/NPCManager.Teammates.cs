namespace Ostrel.Zelkor.Mission;

/// <summary>The player's team-mate: he can be healed, defended and saved from death.</summary>
public sealed partial class NPCManager
{
    private const string UseAdsToHealMate = "AdsForTeamMateSaveKey";

    /// <summary>Metres from the shore within which a team-mate is brought back to it.</summary>
    private const float Swims = 60;

    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;

    public void RefreshTeammateHealth(float ratio)
    {
        for (var i = containers.Count - 1; i >= 0; i--)
        {
            if (!IsTeammate(containers[i])) continue;
            var status = containers[i].Status;
            status.CurrentHP = MathF.Min(status.NPCInfo.MaxHealth, status.CurrentHP + status.NPCInfo.MaxHealth * ratio);
            UpdateTeamMateHPBar(containers[i]);
            return;
        }
    }

    public void AddTargetForTeammate(int targetId) => containers.Find(IsTeammate)?.Status.AttackedByID(targetId);

    public Transform? GetTeammateTransform() => containers.Find(IsTeammate)?.Presenter.GetTransform();

    private static bool IsTeammate(NPCContainer container) =>
        container is { IsReleased: false, Status.IsDead: false, BehaviourController.CurrentBehaviourType: NPCBehaviourType.Teammate };

    /// <summary>Brings a team-mate who has followed the player into the water back to the shore, so that he does not drown.</summary>
    private bool ClimbsOut(NPCContainer container, Vector3 position)
    {
        if (!IsTeammate(container) || !Navigation.Nearest(walkerKind, position, Swims, out var shore)) return false;
        if (container.CurrentState == NPCState.Ragdoll) ChangeNPCState(container, NPCState.Smart);
        container.Presenter.GetTransform().Position = shore;
        return true;
    }

    private void OnTeammateHit(NPCContainer container, in HitNPCContainer fact)
    {
        if (!IsTeammate(container)) return;
        UpdateTeamMateHPBar(container);
        OfferRevival(container, fact);
    }

    private void UpdateTeamMateHPBar(NPCContainer container)
    {
        if (container.Status.CurrentHP > 0) questManager.ChangeTeammateHP(container.Status.CurrentHP, container.Status.NPCInfo.MaxHealth);
    }

    private void OfferRevival(NPCContainer container, HitNPCContainer fact)
    {
        var status = container.Status;
        // The same blast may have killed the player. He is then already being asked about his own life.
        if (status.IsDead || status.CurrentHP > 0 || !adsManager.IsRewardReady() || yesNoView.IsActive()) return;
        status.CurrentHP = 1;
        timeScaleManager.Pause(this);
        yesNoView.OpenWithStandardConfig(UseAdsToHealMate, Accept, Decline);

        void Accept() => adsManager.RunRewardAds(result =>
        {
            timeScaleManager.Resume(this);
            if (result != AdsResult.Finished) return;
            status.CurrentHP = fact.MaximumHP * ReviveShare;
            questManager.ChangeTeammateHP(status.CurrentHP, fact.MaximumHP);
        });

        void Decline()
        {
            (fact.CurrentHP, fact.NPCWasDie) = (-1, true);
            questManager.ChangeTeammateHP(fact.CurrentHP, fact.MaximumHP);
            factManager.SendEvent(fact);
            timeScaleManager.Resume(this);
        }
    }
}
