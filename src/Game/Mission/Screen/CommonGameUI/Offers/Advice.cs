namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Gives each piece of advice once in a saved game, when it is first useful. One comes at a time, and none while the player has to look at the road.
/// </summary>
internal sealed class Advice : IPostInject
{
    /// <summary>Metres. When an enemy is as near as this for the first time, the player is told about the red dots on the small map.</summary>
    private const float DotRadius = 150;

    /// <summary>Metres within which the player is told of a chest.</summary>
    private const float ChestRadius = 4;

    /// <summary>The same if he has a quest or is wanted. He then only wants to know of a chest right before him.</summary>
    private const float ChestAtHand = 2;

    /// <summary>Seconds in which nobody reads a sentence. Advice that was on the screen for less than this comes again.</summary>
    private const float Glance = 2;

    [Inject] private ICommonGameView view = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IPDOManager pdoManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private ITutorialManager tutorialManager = null!;

    private readonly float hurtPercent;

    /// <summary>Each piece of advice, and whether it is useful now. Advice that was given leaves the list.</summary>
    private readonly List<(string Name, Func<bool> IsOfUse)> rows;
    private (string Name, Func<bool> IsOfUse) given;
    private float givenAt;
    private bool hasRisen;

    public Advice(StationOffers station, ShopOffers shop, float hurtPercent)
    {
        this.hurtPercent = hurtPercent;
        rows =
        [
            (TipType.RedDots, () => mapManager.IsShownNear(MapIconType.RedDot, playerManager.GetPlayerPosition(), DotRadius)),
            (TipType.Chest, () => pdoManager.IsFullChestNear(playerManager.GetPlayerPosition(), IsAtLeisure ? ChestRadius : ChestAtHand)),
            (TipType.BribePolice, () => station.DistractsPolice),
            (TipType.Heal, () => storageManager.IsItemBought(UsableType.SmallMedkit) && IsHurt()),
            (TipType.ZeroAmmo, () => shop.IsOutOfAmmo && !tutorialManager.IsTutorialActive()),
            (TipType.FirstLevelUP, () => hasRisen && !view.IsPlayerBusy),
        ];
    }

    private bool IsAtLeisure => policeManager.CurrentCriminalStars() == 0 && !questManager.HasQuest();

    public void PostInject()
    {
        foreach (var tip in view.GetTips()) tip.Init(IsNew(tip.GetTipName()));
        // Advice that this display has no room for is kept for later.
        rows.RemoveAll(row => !IsNew(row.Name) || !Array.Exists(view.GetTips(), tip => tip.GetTipName() == row.Name));
        expManager.AddListener<PlayerLevelUpEvent>(_ => hasRisen = true, EventContextType.Scene);
    }

    /// <summary>Call it now and then while the display can be read.</summary>
    public void LookAround()
    {
        if (Array.Find(view.GetTips(), static tip => tip.IsShown) is { } shown)
        {
            if (given.Name is TipType.RedDots or TipType.Heal or TipType.ZeroAmmo && !given.IsOfUse()) TakeBack(shown);
            return;
        }
        if (view.MustPlayerWatchRoad) return;
        var next = rows.FindIndex(static row => row.IsOfUse());
        if (next < 0) return;
        (given, givenAt) = (rows[next], Time.Now);
        view.ActivateTip(given.Name);
        preferenceManager.SaveValue(given.Name, false);
        rows.RemoveAt(next);
    }

    /// <summary>Hides advice about a danger or a lack that is over.</summary>
    private void TakeBack(BaseTip tip)
    {
        tip.CloseTip();
        if (Time.Now - givenAt > Glance) return;
        tip.Init(needShow: true);
        preferenceManager.SaveValue(given.Name, true);
        rows.Add(given);
    }

    private bool IsNew(string tip) => preferenceManager.LoadValue(tip, true);

    /// <summary>Whether the player has lost much health, and medicine would help.</summary>
    private bool IsHurt() =>
        playerManager.IsAlive() && !playerManager.IsDrowning && playerManager.GetPlayerHP() * 100 / playerManager.GetPlayerMaxHP() <= hurtPercent;
}
