/*
 * Draws the mission screen: the weapon strip, marks, timers, messages, brawl and boss bars, phone
 * panel and reward icons. Other code pushes values in through the public methods, which mostly
 * write them straight to the widgets, while button handlers pass the player's wishes on to the
 * controller, the canvas manager or another view. PostResolved must run before the first frame or
 * message, because it builds the weapon strip and the message queue. OnFrame then advances these
 * two and the flying rewards, and tells the controller whether shooting is possible. The timers
 * remember the number last shown, so that a text is written only when it changes.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILocalizationManager))]
public sealed class CommonGameView : BaseView, ICommonGameView, IBackButtonListener
{
    private const string UnknownNameKey = "UnknownNameKey";

    /// <summary>A player whose best brawl has reached this score knows the rule, and needs no explanation.</summary>
    private const int BrawlIsKnown = 100;

    // The weapon in hand
    internal Element currentWeaponImage = null!;
    internal PointerEvents currentWeaponEvents = null!;
    internal Element scrollableSelector = null!;
    internal Flow scrollableSelectorLayoutGroup = null!;
    /// <summary>
    /// The position in this array is the slot number: SetSelectorSprites puts sprite i into image
    /// i. OnCheck demands at least one.
    /// </summary>
    internal Pictogram[] selectorImages = [];
    internal bool blockScrollableWeaponSelector;
    internal Element offerAmmoButton = null!;
    internal Text offerAmmoPrice = null!;
    internal Pictogram offerAmmoCurrency = null!;
    /// <summary>
    /// GetAbilityButtonIndex hands out positions in this array, and the methods that take an index
    /// rely on them, so the order must not change while a caller holds one.
    /// </summary>
    internal AbilityButton[] abilityButtons = [];

    // What is offered
    internal Element levelUpButton = null!, freeGemsButton = null!, bribeButton = null!, shopButtonGO = null!, mapButton = null!;
    internal IAttentionAnimator shopButtonAnimator = null!;
    internal CounterDisplay shopDiscount = null!;
    internal BaseTip[] tips = [];

    // Where things are
    internal Element markObject = null!, targetMarkPlace = null!;
    internal Text markDistanceText = null!;
    internal MarkArrows markArrows = null!;

    // News
    internal List<MessagePreset> messagePresets = [];
    internal Template inGameMessagePrefab = null!;
    internal Element inGameMessageParent = null!, inGameMessageStartPosition = null!;
    internal int maxMessageCount = 4;

    /// <summary>Seconds.</summary>
    internal float
        startedShowTime = 0.8f, // between two messages
        messageLifeTime = 1; // for which each is seen
    /// <summary>
    /// May be null; RewardVisualize then does nothing, and OnCheck does not ask for it.
    /// </summary>
    internal Template? rewardVisualizationImagePrefab;
    internal Curve rewardVisualizationAnimationCurve = Curve.Ease((0, 0), (0.8f, 1));
    /// <summary>
    /// The places to which reward icons fly: weapons to the first, other rewards to the second.
    /// </summary>
    internal Element changeWeaponButtonTransform = null!, mapPanelTransform = null!;

    // What happens to the player
    internal BloodEmitter bloodEmitter = null!;
    internal HarmEdges harmEdges = null!;
    internal UIAirEffect uiAirEffect = null!;

    // Quests, fights and races
    internal Announcement? announcement;
    internal Element questTimerParent = null!, questZoneWarning = null!, racePanel = null!, phonePanel = null!;
    internal Text questTimerLabel = null!, questZoneTimer = null!, timerText = null!, playerPlaceText = null!, callerNameText = null!;
    internal Pictogram iconPhonePanel = null!;
    internal Icon defaultCallerIcon = null!;
    internal UICarQuestDistanceView uiCarQuestDistanceView = null!;
    internal BrawlUIPanel brawlUiPanel = null!;
    internal TeamMateHPBarController teammateHpUI = null!;
    internal Gauge bossHealthSlider = null!;

    /// <summary>Shown and hidden with the boss's bar.</summary>
    internal Element bossHealthPanel = null!;

    [Inject] private ICommonGameUIController controller = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IWeaponSelectorView weaponSelectorView = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ISkillView skillShopView = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPlayerPhoneManager playerPhoneManager = null!;

    /// <summary>
    /// Works as a queue. Only the flight at index 0 is advanced; new ones join at the end and wait
    /// for their turn.
    /// </summary>
    private readonly List<RewardVisualization> rewardVisualizations = [];
    private WeaponStrip weaponStrip = null!;
    private MessageQueue messages = null!;
    /// <summary>
    /// The numbers now on the two timers. WholeSeconds never gives less than 0, so −1 matches no
    /// time and the first call always writes its text.
    /// </summary>
    private int lastQuestTimerSeconds = -1, currentQuestZoneTimerValue = -1;
    /// <summary>
    /// Turns the time left into a share of the bar. StartBrawlTime sets it to 1 divided by the full
    /// time.
    /// </summary>
    private float brawlSliderRate = 1;

    public bool HasHandsFull { get; internal set; }
    /// <summary>
    /// DeedNews holds its messages back while this is true, and sums up what has gathered once it
    /// is false.
    /// </summary>
    public bool IsPlayerBusy { get; internal set; }
    public bool MustPlayerWatchRoad { get; internal set; }

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Toolbar;

    public override void PostResolved()
    {
        base.PostResolved();
        weaponStrip = new(this, controller, weaponSelectorView);
        messages = new(this, poolManager);
        questZoneWarning.Show(false);
    }

    public override void Close()
    {
        base.Close();
        // Closing can also happen when the object is already gone; the parts below are then left
        // alone.
        if (!this.IsAlive) return;
        weaponStrip.Reset();
        bloodEmitter.Stop();
        harmEdges.Stop();
    }

    /// <summary>
    /// A null entry leaves the former icon in its slot. The array may be shorter than
    /// selectorImages, but a sprite beyond the last image throws.
    /// </summary>
    public void SetSelectorSprites(Icon?[] sprites)
    {
        for (var i = 0; i < sprites.Length; i++)
            if (sprites[i] is { } sprite) selectorImages[i].Icon = sprite;
    }

    public int GetSelectorItemsCount() => selectorImages.Length;

    public void SetDefaultMarkDistanceText(string text) => markDistanceText.Value = text;

    public void SetDefaultMarkPosition(Vector3 screenPos)
    {
        markObject.Show();
        // The depth of the projected point is dropped, so that the mark stays in the plane of the
        // screen.
        markObject.Transform.Position = screenPos with { Z = 0 };
    }

    public void SetDefaultMarkTurn(TurnSide turn) => markArrows.PointTo(turn);

    public void ClearDefaultMark() => markObject.Show(false);

    public void CreateInGameMessage(string msg, MessageType messageType, Icon? icon, float iconSize) =>
        messages.Create(msg, messageType, icon, iconSize);

    public void TakeBackMessages(MessageType type) => messages.TakeBack(type);

    public void Announce(string words, float size) => announcement?.Say(words, size);
    public void ShowLevelUpButton(bool state) => levelUpButton.Show(state);
    public void ToggleFreeGemsButton(bool state) => freeGemsButton.Show(state);
    public void TogglePoliceBribeButton(bool state) => bribeButton.Show(state);
    /// <summary>
    /// Takes the first tip with this name; an unknown name does nothing.
    /// </summary>
    public void ActivateTip(string type) => Array.Find(tips, tip => tip.GetTipName() == type)?.ActivateAnimationElement();
    public BaseTip[] GetTips() => tips;

    /// <summary>While the display is closed there is no mark: that of the last blow would stay until the player wakes up.</summary>
    public void EmitUIBlood()
    {
        if (IsOpened) bloodEmitter.Emit();
    }

    /// <summary>
    /// Like the blood, a direction that comes while the display is closed is dropped and not kept
    /// for later.
    /// </summary>
    public void PointToHarm(Vector3 way)
    {
        if (IsOpened) harmEdges.PointTo(way);
    }

    public void ShowQuestTimer(bool state) => questTimerParent.Show(state);

    /// <summary>
    /// Shows minutes and seconds. 125.4 gives 125, thus "02:05"; 125.9996 is first rounded to 126
    /// and gives "02:06". Whole hours are left out, so 3725 seconds also read "02:05". Negative
    /// time counts as 0.
    /// </summary>
    public void SetQuestTimer(float seconds)
    {
        var whole = (int)WholeSeconds(seconds);
        // This is called with fractions of a second, so most calls can end here without building a
        // new string.
        if (whole == lastQuestTimerSeconds) return;
        lastQuestTimerSeconds = whole;
        questTimerLabel.Value = $"{whole / 60 % 60:00}:{whole % 60:00}";
    }

    /// <summary>
    /// Starts an icon at the given element and adds it to the queue; FlyRewards moves it and later
    /// returns it to the pool.
    /// </summary>
    public void RewardVisualize(Icon? image, Element fromTransform, bool isWeaponReward)
    {
        if (rewardVisualizationImagePrefab is null) return;
        var flying = poolManager.GetFromPool<Pictogram>(rewardVisualizationImagePrefab);
        flying.Object.SetParent(Object);
        // An icon from the pool may carry the scale of an earlier use or of another parent, so it
        // is set anew after the parent.
        flying.Transform.LocalScale = Vector3.One;
        var sound = isWeaponReward ? SoundType.ChooseGun : SoundType.ButtonClick;
        var flight = new RewardVisualization(flying, rewardVisualizationAnimationCurve, soundManager, sound);
        flight.Start(image, fromTransform, isWeaponReward ? changeWeaponButtonTransform : mapPanelTransform);
        rewardVisualizations.Add(flight);
    }

    public void SetTargetMark(TargetMarkObject mark)
    {
        mark.Object.SetParent(targetMarkPlace.Object);
        mark.Transform.LocalScale = Vector3.One;
    }

    /// <summary>
    /// While the button is hidden the state is not passed on, and the animator keeps the one it
    /// had.
    /// </summary>
    public void SetShopButtonAnimationState(bool state)
    {
        if (shopButtonGO.Object.IsActiveInHierarchy) shopButtonAnimator.NeedAtention = state;
    }

    public void SetAmmoOfferButtonState(bool state) => offerAmmoButton.Show(state);

    /// <summary>
    /// Without a currency icon only the price changes, and the former icon stays.
    /// </summary>
    public void SetAmmoOfferPrice(int price, Icon? currency)
    {
        offerAmmoPrice.Value = OstrelUtils.FormatNumber(price);
        if (currency is not null) offerAmmoCurrency.Icon = currency;
    }

    public void ToggleQuestZoneWarning(bool state) => questZoneWarning.Show(state);

    /// <summary>
    /// Shows two digits, rounded down: 9.7 gives "09", and a negative time gives "00". Showing or
    /// hiding the warning itself is left to ToggleQuestZoneWarning.
    /// </summary>
    public void SetQuestZoneTimer(float time)
    {
        var whole = (int)WholeSeconds(time) % 60;
        if (whole == currentQuestZoneTimerValue) return;
        currentQuestZoneTimerValue = whole;
        questZoneTimer.Value = $"{whole:00}";
    }

    /// <summary>
    /// Finds the position that ToggleAbilityButton and ChangeAbilityButtonSprite expect. An input
    /// without a button throws here, so that −1 never reaches them as an index.
    /// </summary>
    public int GetAbilityButtonIndex(InputType inputType)
    {
        var index = Array.FindIndex(abilityButtons, button => button.InputButton.Type == inputType);
        return index >= 0 ? index : throw new InvalidOperationException($"Not find ability button for input '{inputType}'.");
    }

    public void ChangeAbilityButtonSprite(int index, Icon? sprite)
    {
        if (sprite is not null) abilityButtons[index].ButtonImage.Icon = sprite;
    }

    public void ToggleAbilityButton(int index, bool state) => abilityButtons[index].Button.Show(state);

    public void OpenShopOnEquippedWeapon()
    {
        // The shop has to be open before the controller selects something in it.
        GoToShop();
        controller.OpenShopOnEquippedWeapon();
    }

    public void OpenBrawlScorePanel(bool open, int timeToAggressive)
    {
        brawlUiPanel.Need<Element>().Show(open);
        // ShowBrawlMessage writes into the same title, so the usual one is restored here.
        brawlUiPanel.TitleText.Value = localizationManager.Translate("Havoc");
        StartBrawlTime(timeToAggressive);
    }

    /// <summary>
    /// Expects the time left in the unit of timeToAggressive. With a full time of 20, a value of 5
    /// gives 0.05 × 5, a quarter of the bar.
    /// </summary>
    public void SetBrawlSliderValue(float value) => brawlUiPanel.ScoreSlider.Share = brawlSliderRate * value;

    /// <summary>
    /// A new score also refills the time bar, with a full time that may differ from the last one.
    /// The rule is still shown at a record of 99 and hidden from 100 on.
    /// </summary>
    public void ChangeBrawlScore(int score, int timeToAggressive, int currentRecord)
    {
        brawlUiPanel.ScoreText.Write(score);
        StartBrawlTime(timeToAggressive);
        brawlUiPanel.RecordText.Value = localizationManager.Translate("BrawlRecord") + currentRecord;
        brawlUiPanel.Rule.Show(currentRecord < BrawlIsKnown);
    }

    /// <summary>
    /// The title changes while the panel is hidden. Afterwards the panel is visible, even if it was
    /// closed before.
    /// </summary>
    public void ShowBrawlMessage(string message)
    {
        var panel = brawlUiPanel.Need<Element>();
        panel.Show(false);
        brawlUiPanel.TitleText.Value = localizationManager.Translate(message);
        panel.Show();
    }

    public void SetDiscountItems(int count) => shopDiscount.Setup(count);

    /// <summary>
    /// The maximum is assigned before the value, and both are written even when the panel is being
    /// hidden.
    /// </summary>
    public void SetBossHealthSlider(bool state, float value, float maxValue)
    {
        bossHealthPanel.Show(state);
        (bossHealthSlider.Max, bossHealthSlider.Value) = (maxValue, value);
    }

    public void OpenPhonePanel(Icon? icon, string? name)
    {
        phonePanel.Show();
        iconPhonePanel.Icon = icon ?? defaultCallerIcon;
        // A caller with a null or empty name gets the translated text for an unknown one. A given
        // name is shown as it is, without translation.
        callerNameText.Value = string.IsNullOrEmpty(name) ? localizationManager.Translate(UnknownNameKey) : name;
    }

    public void ClosePhonePanel() => phonePanel.Show(false);
    public bool IsPhonePanelOpened() => phonePanel.Object.IsActive;
    public void SetAirEffectAlpha(float alpha) => uiAirEffect.SetAlpha(alpha);
    public void SetAirEffectAnimationDelay(float delay) => uiAirEffect.SetNextFrameDelay(delay);

    public void OpenShopOnCurrentItem(string itemName)
    {
        // The controller's call works on the open shop, so this must come first.
        GoToShop();
        controller.OpenShopOnBuyItem(itemName);
    }

    public void ShowTeammateHP(bool state)
    {
        teammateHpUI.Need<Element>().Show(state);
        // Hides the med kit button and the low health panel, also when the bar appears. Both stay
        // hidden until the next SetTeammateHP, which decides by the share of health: 50 of 100
        // shows the button, but not the warning.
        teammateHpUI.SetMedKitButtonState(false);
    }

    public void SetTeammateHP(float value, float maxValue) => teammateHpUI.SetSliderValue(value, maxValue);

    public void SetQuestDistanceViewSlider(VehicleDistanceSliderConfig? config)
    {
        // Only hiding is done here, because SetDistanceSlider shows the view itself.
        if (config is null) uiCarQuestDistanceView.Need<Element>().Show(false);
        else uiCarQuestDistanceView.SetDistanceSlider(config.MaxValue, config.MinValue, config.CurrentValue);
    }

    public void BuyMaxRelevantAmmo() => controller.BuyMaxNeededAmmo();
    public void ActivateRacePanel(bool state) => racePanel.Show(state);
    public void DisplayPlayerPlace(string place) => playerPlaceText.Value = place;
    public void DisplayRaceTime(string time) => timerText.Value = time;
    public void OnPause() => canvasManager.OpenGlobalView(GlobalView.Menu);
    public bool MousePositionIsClear() => false;

    public void BackButtonClicked(bool isSceneContext)
    {
        // A closed display ignores the back button, so it cannot open the menu from behind another
        // view.
        if (IsOpened) OnPause();
    }

    /// <summary>Opens the choice of weapons. This also works while the player reloads or fires, because just then he may want another weapon.</summary>
    internal void ChooseWeapon()
    {
        if (inventoryManager.CanChangeWeapon()) weaponSelectorView.Open();
    }

    internal void MapClick() => canvasManager.OpenGlobalView(GlobalView.Map);
    internal void GoToShop() => canvasManager.OpenGlobalView(GlobalView.Shop);

    internal void OnLevelUp()
    {
        canvasManager.OpenGlobalView(GlobalView.Menu);
        skillShopView.Open();
    }

    internal void FreeGemsClick()
    {
        canvasManager.OpenGlobalView(GlobalView.Menu);
        canvasManager.OpenView(GlobalView.FreeCurrency);
    }

    internal void BribeClick() => controller.OpenBribeDialog();
    internal void PickupPhone() => playerPhoneManager.PickupPhone();
    internal void CancelPhone() => playerPhoneManager.CancelIncomingCall();

    /// <summary>
    /// A new element that the code uses without a null check belongs in this list. The announcement
    /// and the reward prefab are missing from it because their methods cope with null.
    /// </summary>
    protected override void OnCheck() => Require(
        currentWeaponImage is not null && currentWeaponEvents is not null && scrollableSelector is not null && scrollableSelectorLayoutGroup is not null
        && selectorImages.Length > 0 && offerAmmoButton is not null && offerAmmoPrice is not null && offerAmmoCurrency is not null
        && markObject is not null && targetMarkPlace is not null && markDistanceText is not null && markArrows is not null
        && inGameMessagePrefab is not null && inGameMessageParent is not null && inGameMessageStartPosition is not null
        && changeWeaponButtonTransform is not null && mapPanelTransform is not null && bloodEmitter is not null
        && harmEdges is not null && uiAirEffect is not null
        && questTimerParent is not null && questZoneWarning is not null && racePanel is not null && phonePanel is not null
        && questTimerLabel is not null && questZoneTimer is not null && timerText is not null && playerPlaceText is not null && callerNameText is not null
        && iconPhonePanel is not null && defaultCallerIcon is not null && uiCarQuestDistanceView is not null && brawlUiPanel is not null
        && teammateHpUI is not null && bossHealthSlider is not null && bossHealthPanel is not null
        && levelUpButton is not null && freeGemsButton is not null && bribeButton is not null && mapButton is not null
        && shopButtonGO is not null && shopButtonAnimator is not null && shopDiscount is not null);

    protected override void OnFrame()
    {
        weaponStrip.Update();
        messages.Update();
        FlyRewards();
        // Comes after the strip's update, so that it uses this frame's drag state: while the
        // player drags the strip, the shoot button is off.
        controller.SetShootButtonState(!weaponStrip.IsDragged);
    }

    /// <summary>Starts the rewards' icons one after the other.</summary>
    private void FlyRewards()
    {
        if (rewardVisualizations.Count == 0) return;
        var flight = rewardVisualizations[0];
        flight.ProceedUpdate();
        // True means that the icon is still on its way. Once it has arrived, it goes back to the
        // pool and the next flight moves from the next frame on.
        if (flight.IsProceed()) return;
        poolManager.ReturnToPool(flight.GetImageObject());
        rewardVisualizations.RemoveAt(0);
    }

    private void StartBrawlTime(int timeToAggressive)
    {
        // A time below 1 would divide by zero or turn the rate negative, so the rate is then 1. A
        // time of 20 gives 0.05.
        brawlSliderRate = timeToAggressive < 1 ? 1 : 1f / timeToAggressive;
        brawlUiPanel.ScoreSlider.Share = 1;
    }

    /// <summary>Whole seconds, rounded down. Errors of less than a millisecond do not count.</summary>
    private static double WholeSeconds(float seconds) => Math.Floor(Math.Round(Math.Max(0, seconds), 3));
}
