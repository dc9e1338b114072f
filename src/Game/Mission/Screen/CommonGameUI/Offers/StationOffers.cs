namespace Ostrel.Zelkor.Mission;

/// <summary>The offers of Marisol TV to a player in the street: gems for watching a spot, and a spot that calls the police away.</summary>
internal sealed class StationOffers : ISubBean, ITimeScaleChanger
{
    private const string BribeForAds = "BribeForAds";

    [Inject] private ICommonGameView view = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IStation station = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;

    private readonly Novelty gemsOffer = new();

    /// <summary>Whether the player can have the police look away now.</summary>
    public bool DistractsPolice { get; private set; }

    public void LookAround()
    {
        var isReady = adsManager.IsRewardReady();
        // A player who does not know the station yet would not understand the offer, and it must not interrupt a quest.
        view.ToggleFreeGemsButton(gemsOffer.Look(isReady && station.IsKnown && !view.HasHandsFull && !questManager.HasQuest()));
        DistractsPolice = isReady && policeManager.CurrentCriminalStars() > 0;
        view.TogglePoliceBribeButton(DistractsPolice);
    }

    public void AskToDistractPolice()
    {
        timeScaleManager.Pause(this);
        yesNoView.OpenWithStandardConfig(BribeForAds, DistractPolice, () => timeScaleManager.Resume(this));
    }

    private void DistractPolice()
    {
        timeScaleManager.Resume(this);
        if (!adsManager.IsRewardReady()) return;
        gameplayTrackingManager.TrackEvent(TrackingId.AdsBribe, 1);
        adsManager.RunRewardAds(result =>
        {
            if (result == AdsResult.Finished) policeManager.ResetCriminalPoints(true);
        });
    }
}
