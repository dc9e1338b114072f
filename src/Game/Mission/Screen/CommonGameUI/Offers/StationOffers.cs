namespace Ostrel.Zelkor.Mission;

/// <summary>What Marisol TV can do for somebody in the street: pay him for watching, and call the police away from him.</summary>
internal sealed class StationOffers : ISubBean, ITimeScaleChanger
{
    private const string BribeForAds = "BribeForAds";

    /// <summary>Stars from which on the way to distract the police stays in sight.</summary>
    private const int InEarnest = 3;

    /// <summary>Seconds without a shot before he has a hand free for that.</summary>
    private const float Peace = 5;

    /// <summary>Seconds after which the police have something new to watch.</summary>
    private const float NextSpot = 900;

    [Inject] private ICommonGameView view = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IStation station = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ITroubleManager troubleManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;

    private readonly Novelty gemsOffer = new(), bribeOffer = new();
    private float spotSeen = float.NegativeInfinity;
    private bool paysGems;

    /// <summary>Whether he can have them look away now.</summary>
    public bool DistractsPolice { get; private set; }

    public void LookAround()
    {
        var (isReady, stars) = (adsManager.IsRewardReady() && !tutorialManager.IsTutorialActive(), policeManager.CurrentCriminalStars());
        // Nobody is called away from a hunt or a quest.
        var isCalm = stars == 0 && !questManager.HasQuest();
        // Only who knows the station knows what that is about.
        var canEarn = gemsOffer.Look(isReady && station.IsKnown && station.PaysViewers && (isCalm || gemsOffer.IsOffered)) && isCalm;
        if (paysGems && !canEarn) station.Rest();
        view.ToggleFreeGemsButton(paysGems = canEarn);
        // First he reads what they want him for. Whoever is hunted in earnest finds the way out whenever he looks for it.
        var canBribe = isReady && stars > 0 && policeManager.NewestCharge is null && Time.Now - spotSeen > NextSpot;
        canBribe = (bribeOffer.Look(canBribe) || canBribe && stars >= InEarnest) && !troubleManager.HearsShots(Peace);
        if (DistractsPolice && !canBribe) station.Rest();
        view.TogglePoliceBribeButton(DistractsPolice = canBribe);
    }

    public void AskToDistractPolice()
    {
        timeScaleManager.Pause(this);
        yesNoView.OpenWithStandardConfig(BribeForAds, DistractPolice, () =>
        {
            timeScaleManager.Resume(this);
            station.Refuse();
        });
    }

    private void DistractPolice()
    {
        timeScaleManager.Resume(this);
        if (!adsManager.IsRewardReady()) return;
        gameplayTrackingManager.TrackEvent(TrackingId.AdsBribe, 1);
        adsManager.RunRewardAds(result =>
        {
            if (result != AdsResult.Finished) return;
            spotSeen = Time.Now;
            policeManager.ResetCriminalPoints(true);
        });
    }
}
