namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ICommonGameView), typeof(IExpManager), typeof(IInventoryManager), typeof(IStorageManager), typeof(IAchievementManager),
    typeof(IPreferenceManager), typeof(IQuestManager))]
public sealed class CommonGameUIController : BaseUIController, ICommonGameUIController, IPostResolved, ITimeScaleChanger
{
    private const float AdsCheckPeriod = 1;

    /// <summary>Metres within which the first red dot is worth a word: the small map shows it there.</summary>
    private const float DotRadius = 150;

    /// <summary>Metres to a chest. With something else to do, he is told of it only once he stands before it.</summary>
    private const float ChestRadius = 4, ChestAtHand = 2;
    private const string BribeForAds = "BribeForAds";
    private const float LvlUpTimeShowing = 60;
    private const float StopAirEffectTimeDelta = 0.2f;
    private const string AchievementLevelKey = "AchievementLevelUp", TaskDoneKey = "DailyTaskDone";

    /// <summary>The shop asks for attention when the player has so much of this.</summary>
    [SelectiveString("Currency")] internal string type = "";
    internal int amount = 5000;

    /// <summary>Seconds.</summary>
    internal float animationTime = 10;
    internal float hpPercentForShowHealTip = 50;

    /// <summary>How strong the wind is, and how fast its pictures change, by the speed in metres per second.</summary>
    internal Curve alphaBySpeed = Curve.Linear((10, 0), (20, 1));
    internal Curve animationDelayBySpeed = Curve.Linear((10, 0.4f), (20, 0.05f));

    /// <summary>Metres to the mark from which only tens are told.</summary>
    private const int Far = 100;

    /// <summary>Stars from which on the way to distract the police stays in sight.</summary>
    private const int InEarnest = 3;

    /// <summary>Seconds without a shot before he has a hand free for that.</summary>
    private const float Peace = 5;

    /// <summary>Seconds after which the police have something new to watch.</summary>
    private const float NextSpot = 900;

    [Inject] private ICommonGameView view = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IBlackoutPanelView blackoutPanelView = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IStation station = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ITroubleManager troubleManager = null!;
    [Inject] private IPDOManager pdoManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IAbilityManager abilityManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAchievementManager achievementManager = null!;
    [Inject] private IDailyTaskManager dailyTaskManager = null!;
    [Inject] private IShopUIController shopUIController = null!;
    [Inject] private IShopView shopView = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IGamble[] gambles = [];
    [Inject] private IGamblesView gamblesView = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;

    private readonly Dictionary<InputType, int> abilityButtonIndexByType = [];
    private NearestMarks marks = null!;
    private AmmoOfferPopUp ammoOfferController = null!;
    private Icon?[] selectorSprites = [];
    private int centerItemIndex, shownMarkDistance = -1;
    private readonly Novelty gemsOffer = new(), bribeOffer = new();
    private bool isFreeGemBtnActive;
    private bool? isPoliceBribeBtnActive;
    private float spotSeen = float.NegativeInfinity;
    private float lastAdsCheckTime;
    private bool isRangeWeapon, isEnoughCurrency;
    private float timeFromStartAnimation;
    private bool isFirstCriticalPercent, isFirstFight, isFirstChest, hasRisen;
    private int maximumNumberOfMarks = 3;
    private float lastLvlUpShownTime = -1;
    private float lastAirEffectUpdateTime = float.NegativeInfinity, playerVelocity;

    public void PostResolved()
    {
        marks = new(poolManager, databaseManager, view);
        ammoOfferController = new(storageManager, databaseManager, playerManager, gameStatisticsManager);
        ClearMark();
        selectorSprites = new Icon?[view.GetSelectorItemsCount()];
        centerItemIndex = selectorSprites.Length / 2;
        expManager.AddListener<PlayerLevelUpEvent>(OnPlayerLevelUp, EventContextType.Scene);
        inventoryManager.AddListener<ChangeCurrentWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        storageManager.AddListener<StorageChangeCountEvent>(OnAmountChange, EventContextType.Scene);
        achievementManager.AddListener<AchievementUpgradeEvent>(OnAchievementUpgrade, EventContextType.Scene);
        dailyTaskManager.AddListener<DailyTaskDoneEvent>(OnTaskDone, EventContextType.Scene);
        isEnoughCurrency = storageManager.GetItemCount(type) >= amount;
        view.SetShopButtonAnimationState(isEnoughCurrency);
        foreach (var input in abilityManager.GetAbilityInputs())
        {
            abilityButtonIndexByType[input] = view.GetAbilityButtonIndex(input);
            ToggleAbilityButtons(input, false);
        }
        slotsManager.AddListener<WeaponEquipmentEvent>(OnWeaponEquipped, EventContextType.Scene);
        foreach (var tip in view.GetTips()) tip.Init(IsTipDue(tip.GetTipName()));
        isFirstCriticalPercent = IsTipDue(TipType.Heal);
        isFirstFight = IsTipDue(TipType.RedDots);
        isFirstChest = IsTipDue(TipType.Chest);
        if (IsTipDue(TipType.ZeroAmmo))
        {
            inventoryManager.AddListener<ChangeCurrentWeaponEvent>(OnWeaponChangeForTip, EventContextType.Scene);
            inventoryManager.AddListener<ChangeAmmoCountEvent>(OnChangeAmmoCountForTip, EventContextType.Scene);
        }
        maximumNumberOfMarks = questManager.GetMaximumAmountOfMarks();
    }

    public override void OnOpen()
    {
        base.OnOpen();
        if (storageManager.SkillPoints > 0 && lastLvlUpShownTime < 0) lastLvlUpShownTime = Time.Now;
        view.ToggleFreeGemsButton(isFreeGemBtnActive);
        view.SetDiscountItems(shopUIController.GetDiscountedItems(true).Count);
        view.SetAirEffectAlpha(0);
        inventoryManager.AddListener<ChangeAmmoCountEvent>(ActivateAmmoBuyButton, EventContextType.Scene);
        inventoryManager.AddListener<ChangeCurrentWeaponEvent>(ActivateAmmoBuyButton, EventContextType.Scene);
        OfferAmmo();
    }

    public override void OnClose()
    {
        base.OnClose();
        inventoryManager.RemoveListener<ChangeAmmoCountEvent>(ActivateAmmoBuyButton, EventContextType.Scene);
        inventoryManager.RemoveListener<ChangeCurrentWeaponEvent>(ActivateAmmoBuyButton, EventContextType.Scene);
    }

    /// <summary>The weapon in hand lies in the middle, and the others beside it, round and round.</summary>
    public void RepaintScrollableSelector()
    {
        var weapons = inventoryManager.GetEquippedWeapons();
        if (weapons.Count == 0) return;
        var current = weapons.IndexOf(inventoryManager.GetEquippedWeapon()!);
        for (var i = 0; i < selectorSprites.Length; i++)
        {
            var index = (current + i - centerItemIndex) % weapons.Count;
            selectorSprites[i] = weapons[index < 0 ? index + weapons.Count : index].Icon;
        }
        view.SetSelectorSprites(selectorSprites);
    }

    public void ScrollableSelectorSwitch(bool toRight)
    {
        inventoryManager.SwitchWeapon(!toRight);
        RepaintScrollableSelector();
    }

    public void SetMarkTurn(TurnSide turn) => view.SetDefaultMarkTurn(turn);

    public void SetMarkPosition(Vector3 screenPoint, int distance)
    {
        view.SetDefaultMarkPosition(screenPoint);
        // From afar nobody counts single metres, and every new text costs something.
        if (distance > Far) distance -= distance % 10;
        if (distance == shownMarkDistance) return;
        shownMarkDistance = distance;
        view.SetDefaultMarkDistanceText($"{distance} {localizationManager.Translate("MetresShort")}");
    }

    public void ClearMark() => view.ClearDefaultMark();

    public void CreateInGameMessage(string msg, MessageType messageType, Icon? icon, float iconSize) =>
        view.CreateInGameMessage(msg, messageType, icon, iconSize);

    public void CreateInGameLocalisationMessage(string msgTag, MessageType messageType, Icon? icon, float iconSize) =>
        CreateInGameMessage(localizationManager.Translate(msgTag), messageType, icon, iconSize);

    public void EmitUIBlood() => view.EmitUIBlood();
    public void PointToHarm(Vector3 way) => view.PointToHarm(way);

    public bool CanOpenWeaponSelectors() => inventoryManager.CanChangeWeapon() && !inventoryManager.WeaponIsReloading() && !playerManager.IsAttacking();

    public void AddTargetMark(TargetMarkContainer markContainer) => marks.Add(markContainer);
    public void RemoveTargetMark(TargetMarkContainer markContainer) => marks.Remove(markContainer);

    public void SetQuestZoneTimer(float time)
    {
        var isOutside = !Maths.AreClose(time, -1);
        view.ToggleQuestZoneWarning(isOutside);
        if (isOutside) view.SetQuestZoneTimer(time);
    }

    public void ToggleAbilityButtons(InputType inputType, bool state) => view.ToggleAbilityButton(abilityButtonIndexByType[inputType], state);
    public void ChangeAbilityButtonSprite(InputType inputType, Icon? sprite) => view.ChangeAbilityButtonSprite(abilityButtonIndexByType[inputType], sprite);

    public void OpenBribeDialog()
    {
        timeScaleManager.Pause(this);
        yesNoView.OpenWithStandardConfig(BribeForAds, Bribe, () =>
        {
            timeScaleManager.Resume(this);
            station.Refuse();
        });
    }

    public void OpenShopOnEquippedWeapon()
    {
        if (questManager.HasQuest() && questManager.GetQuestInfo().LockChangeWeapon) return;
        if (inventoryManager.GetCurrentWeaponInfo() is { WeaponType: not WeaponType.Melee } weapon) SelectInShop(weapon);
    }

    public void ChangeBrawlScore(int value) =>
        view.ChangeBrawlScore(value, brawlScoreManager.GetTimeToAggressiveAction(), brawlScoreManager.GetRecordScore());

    public void EnableBrawlPanel(bool value) => view.OpenBrawlScorePanel(value, brawlScoreManager.GetTimeToAggressiveAction());
    public void ShowBrawlMessage(string message) => view.ShowBrawlMessage(message);
    public void SetShootButtonState(bool state) => defaultView.SetShootButtonState(state);
    public void SetBossHealthSlider(bool state, float value, float maxValue) => view.SetBossHealthSlider(state, value, maxValue);
    public void OpenView() => view.Open();
    public void CloseView() => view.Close();

    public void OpenShopOnBuyItem(string itemName)
    {
        var item = databaseManager.GetInfo<ItemInfo>(itemName);
        if (storageManager.GetItemCount(itemName) < 1) SelectInShop(item);
    }

    public void RefreshAirEffect(float playerVelocity) => (this.playerVelocity, lastAirEffectUpdateTime) = (playerVelocity, Time.Now);

    public void EnableTeammateHpPanel(bool value) => view.ShowTeammateHP(value);
    public void SetTeammateHP(float value, float maxValue) => view.SetTeammateHP(value, maxValue);
    public void UpdateQuestVehicleDistanceView(VehicleDistanceSliderConfig? value) => view.SetQuestDistanceViewSlider(value);
    public void MakeBlackout(float duration, string message, float speed) => blackoutPanelView.MakeScreenDark(duration, message, speed);
    public void BuyMaxNeededAmmo() => ammoOfferController.BuyMaxNeededAmmo();

    public void OpenGambles(GambleType type)
    {
        view.OnPause();
        gamblesView.Open();
        Array.Find(gambles, gamble => gamble.GetGambleType() == type)?.StartGambling();
    }

    public bool MousePositionIsClear() => view.MousePositionIsClear();

    protected override void OnFrame()
    {
        var hasTimer = questManager.GetQuestTimer(out var secondsLeft);
        if (hasTimer) view.SetQuestTimer(secondsLeft);
        view.ShowQuestTimer(hasTimer);
        CheckAdvertisements();
        PulseShopButton();
        if (hasRisen && IsOpened && !view.IsPlayerBusy && CanAdvise)
        {
            hasRisen = false;
            UseTip(TipType.FirstLevelUP);
        }
        if (isFirstCriticalPercent && IsOpened && IsPlayerHurt() && CanAdvise)
        {
            isFirstCriticalPercent = false;
            UseTip(TipType.Heal);
        }
        if (brawlScoreManager.BrawlIsActive()) view.SetBrawlSliderValue(brawlScoreManager.GetTimeLeft());
        BlowWind();
        view.ShowLevelUpButton(storageManager.SkillPoints >= 1 && lastLvlUpShownTime >= 0 && Time.Now - lastLvlUpShownTime < LvlUpTimeShowing);
    }

    /// <summary>When the camera stands still for this frame.</summary>
    protected override void OnLateFrame() => marks.Show(maximumNumberOfMarks, localizationManager.Translate("MetresShort"));

    /// <summary>The dead need no advice.</summary>
    private bool IsPlayerHurt() =>
        playerManager.IsAlive() && !playerManager.IsDrowning && playerManager.GetPlayerHP() * 100 / playerManager.GetPlayerMaxHP() <= hpPercentForShowHealTip;

    private bool IsAdvertisementReady => adsManager.IsRewardReady() && !tutorialManager.IsTutorialActive();

    private void CheckAdvertisements()
    {
        if (timeScaleManager.IsPause() || Time.UnscaledNow - lastAdsCheckTime < AdsCheckPeriod) return;
        lastAdsCheckTime = Time.UnscaledNow;
        var (isReady, stars) = (IsAdvertisementReady, policeManager.CurrentCriminalStars());
        // During a hunt or a quest he is not called away.
        var isCalm = stars == 0 && !questManager.HasQuest();
        if (isFirstFight && IsOpened && CanAdvise && mapManager.IsShownNear(MapIconType.RedDot, playerManager.GetPlayerPosition(), DotRadius))
        {
            isFirstFight = false;
            UseTip(TipType.RedDots);
        }
        if (isFirstChest && IsOpened && CanAdvise && pdoManager.IsFullChestNear(playerManager.GetPlayerPosition(), isCalm ? ChestRadius : ChestAtHand))
        {
            isFirstChest = false;
            UseTip(TipType.Chest);
        }
        // Only who knows the station knows what that is about.
        var canEarn = gemsOffer.Look(isReady && station.IsKnown && station.PaysViewers && (isCalm || gemsOffer.IsOffered)) && isCalm;
        if (canEarn != isFreeGemBtnActive)
        {
            isFreeGemBtnActive = canEarn;
            view.ToggleFreeGemsButton(canEarn);
            if (!canEarn) station.Rest();
        }
        // First he reads what they want him for. In an earnest hunt the way out is there whenever he looks for it.
        var canBribe = isReady && stars > 0 && policeManager.NewestCharge is null && Time.Now - spotSeen > NextSpot;
        canBribe = (bribeOffer.Look(canBribe) || canBribe && stars >= InEarnest) && !troubleManager.HearsShots(Peace);
        if (canBribe == isPoliceBribeBtnActive) return;
        if (isPoliceBribeBtnActive == true) station.Rest();
        isPoliceBribeBtnActive = canBribe;
        view.TogglePoliceBribeButton(canBribe);
        if (canBribe && CanAdvise && IsTipDue(TipType.BribePolice)) UseTip(TipType.BribePolice);
    }

    private void PulseShopButton()
    {
        timeFromStartAnimation += Time.Delta;
        var isRich = isEnoughCurrency && timeFromStartAnimation < animationTime;
        var isEmpty = isRangeWeapon && inventoryManager.GetTotalAmmo() == 0 && inventoryManager.GetLoadedAmmo() == 0;
        view.SetShopButtonAnimationState(isRich || isEmpty);
    }

    private void BlowWind()
    {
        var blows = IsOpened && Time.Now - lastAirEffectUpdateTime < StopAirEffectTimeDelta;
        view.SetAirEffectAlpha(blows ? alphaBySpeed[playerVelocity] : 0);
        view.SetAirEffectAnimationDelay(blows ? animationDelayBySpeed[playerVelocity] : 0);
    }

    private void Bribe()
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

    private void SelectInShop(ShopItemInfo item)
    {
        shopUIController.OnCategorySelect(item.ShopCategory, true);
        shopUIController.OnItemSelect(item.GetName());
    }

    /// <summary>Every tip is shown once in the life of a save. One that the game does not have yet is kept for later.</summary>
    private bool IsTipDue(string tip) => Array.Exists(view.GetTips(), known => known.GetTipName() == tip) && preferenceManager.LoadValue(tip, true);

    /// <summary>One piece of advice at a time, and none for whoever has to look at the road.</summary>
    private bool CanAdvise => !view.MustPlayerWatchRoad && !Array.Exists(view.GetTips(), static tip => tip.IsShown);

    private void UseTip(string tip)
    {
        view.ActivateTip(tip);
        preferenceManager.SaveValue(tip, false);
    }

    private void OnPlayerLevelUp(PlayerEventParametrs parametrs)
    {
        lastLvlUpShownTime = Time.Now;
        hasRisen = IsTipDue(TipType.FirstLevelUP);
    }

    private void OnChangeWeapon(InventoryEventParametrs parametrs) =>
        isRangeWeapon = inventoryManager.GetCurrentWeapon() is { WeaponType: not WeaponType.Melee };

    private void OnAmountChange(StorageEventParametrs change)
    {
        // More money buys more rounds.
        if (IsOpened) OfferAmmo();
        if (change.ItemId != type) return;
        var isEnough = change.NewValue >= amount;
        if (isEnough && !isEnoughCurrency) timeFromStartAnimation = 0;
        isEnoughCurrency = isEnough;
    }

    private void OnAchievementUpgrade(AchievementEventParametrs parametrs) => TellDeed(AchievementLevelKey, parametrs.TitleKey, parametrs.Icon);
    private void OnTaskDone(DailyTaskDone task) => TellDeed(TaskDoneKey, task.TitleKey, task.Icon);

    private void TellDeed(string key, string title, Icon? icon) =>
        CreateInGameMessage(string.Format(localizationManager.Translate(key), localizationManager.Translate(title)), MessageType.Ammo, icon, 65);

    /// <summary>What he was given has gone where another was. In the shop he has read it before he chose.</summary>
    private void OnWeaponEquipped(WeaponEquipmentEventParametrs change)
    {
        if (change.Replaced is not { } replaced || shopView.IsActive()) return;
        var given = databaseManager.GetInfo<WeaponInfo>(change.WeaponName);
        var place = string.Format(localizationManager.Translate("Takes the place of: {0}"), localizationManager.Translate(replaced.TitleKey));
        CreateInGameMessage($"{localizationManager.Translate(given.TitleKey)}. {place}", MessageType.Weapon, given.Icon, 65);
    }

    private void OnWeaponChangeForTip(InventoryEventParametrs parametrs)
    {
        if (parametrs.WeaponParametrs.NewCurrentWeapon is { WeaponType: not WeaponType.Melee })
            TipZeroAmmo(inventoryManager.GetLoadedAmmo(), inventoryManager.GetTotalAmmo());
    }

    private void OnChangeAmmoCountForTip(InventoryEventParametrs parametrs) =>
        TipZeroAmmo(parametrs.AmmoParametrs.CurrentAmmoCount, parametrs.AmmoParametrs.TotalAmmoCount);

    private void TipZeroAmmo(int loaded, int carried)
    {
        if (loaded != 0 || carried != 0 || tutorialManager.IsTutorialActive() || !CanAdvise) return;
        UseTip(TipType.ZeroAmmo);
        inventoryManager.RemoveListener<ChangeCurrentWeaponEvent>(OnWeaponChangeForTip, EventContextType.Scene);
        inventoryManager.RemoveListener<ChangeAmmoCountEvent>(OnChangeAmmoCountForTip, EventContextType.Scene);
    }

    private void ActivateAmmoBuyButton(InventoryEventParametrs parametrs) => OfferAmmo();

    private void OfferAmmo()
    {
        if (tutorialManager.IsTutorialActive()) return;
        var isOffered = inventoryManager.GetLoadedAmmo() <= 0 && inventoryManager.GetTotalAmmo() <= 0
            && ammoOfferController.IsEnoughMoneyForAmmoBuy(inventoryManager.GetCurrentWeapon());
        if (isOffered && ammoOfferController.TryGetPrice(out var price, out var currency))
            view.SetAmmoOfferPrice(price, databaseManager.GetInfo<CurrencyInfo>(currency).Icon);
        view.SetAmmoOfferButtonState(isOffered);
    }
}
