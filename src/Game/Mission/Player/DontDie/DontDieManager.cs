namespace Ostrel.Zelkor.Mission;

public sealed class DontDieManager : Behaviour, IDontDieManager, ITimeScaleChanger
{
    private const string WatchAdsStayAlive = "WatchAdsStayAlive", WatchAdsSaveVehicle = "WatchAdsSaveVehicle";
    private const float TimeBetweenAsking = 10;
    private const float GodModeDefaultTime = 4;

    private const float PlayerHealPercent = 0.5f, PlayerVehicleRepairPercent = 0.5f;

    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private float lastTimeAsked, godModeTime = float.NegativeInfinity;

    public bool IsGodMode() => Time.Now - godModeTime < GodModeDefaultTime;

    public void ToggleGodMod(bool value) => godModeTime = value ? Time.Now : float.NegativeInfinity;

    public bool TrySavePlayer(Action noAction, bool isVehicle = false)
    {
        // The dialog may already be open with another question, which must not be lost.
        if (!remoteConfigManager.GetBoolValue(RemoteConfigParameterName.EnableDontDie) || !adsManager.IsRewardReady()
            || yesNoView.IsActive() || Time.UnscaledNow - lastTimeAsked < TimeBetweenAsking) return false;
        lastTimeAsked = Time.UnscaledNow;
        timeScaleManager.Pause(this);
        ToggleGodMod(true);
        yesNoView.OpenWithStandardConfig(isVehicle ? WatchAdsSaveVehicle : WatchAdsStayAlive, () => ShowDontDieAds(noAction), () =>
        {
            timeScaleManager.Resume(this);
            Die(noAction);
        });
        return true;
    }

    private void ShowDontDieAds(Action noAction)
    {
        timeScaleManager.Resume(this);
        if (!adsManager.IsRewardReady())
        {
            Die(noAction);
            return;
        }
        gameplayTrackingManager.TrackEvent(TrackingId.AdsDontDie, 1);
        adsManager.RunRewardAds(result =>
        {
            if (result == AdsResult.Finished) Save();
            else Die(noAction);
        });
    }

    private void Save()
    {
        playerManager.HealPlayer(MathF.Max(0, playerManager.GetPlayerMaxHP() * PlayerHealPercent - playerManager.GetPlayerHP()));
        playerManager.ApplyGodModeEffect();
        if (currentActorProcessor.IsCurrentActorHasVehicle(out var actor)) actor.RepairVehicle(actor.GetVehicleMaxHP() * PlayerVehicleRepairPercent);
    }

    /// <summary>Ends the moment in which nothing can hurt the player, and then does the damage that was held back.</summary>
    private void Die(Action noAction)
    {
        ToggleGodMod(false);
        noAction();
    }
}
