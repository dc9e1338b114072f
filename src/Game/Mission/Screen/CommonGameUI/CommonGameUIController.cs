/*
 * Stands between the game and the view that is on the screen during play. PostResolved builds the
 * helpers for marks, offers, news and advice and must have run before marks, ability buttons or
 * ammunition are asked for. Many methods just pass a call on to the view, some after adding a
 * translation or a value from a manager. OnFrame keeps the quest timer, the offers, the brawl
 * slider and the wind up to date, while the marks wait for OnLateFrame.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ICommonGameView), typeof(IExpManager), typeof(IInventoryManager), typeof(IStorageManager), typeof(IAchievementManager),
    typeof(IPreferenceManager), typeof(IQuestManager))]
public sealed class CommonGameUIController : BaseUIController, ICommonGameUIController, IPostResolved
{
    /// <summary>Seconds between two checks whether there is something to offer or to say.</summary>
    private const float AdsCheckPeriod = 1;

    /// <summary>Seconds for which the wind is still seen after the last call.</summary>
    private const float StopAirEffectTimeDelta = 0.2f;

    /// <summary>The shop's button is animated when the player has <see cref="amount"/> of this currency.</summary>
    [SelectiveString("Currency")] internal string type = "";
    internal int amount = 5000;

    /// <summary>Seconds for which the button is animated.</summary>
    internal float animationTime = 10;
    internal float hpPercentForShowHealTip = 50;

    /// <summary>How clearly the wind is seen, by the player's speed in metres a second.</summary>
    internal Curve alphaBySpeed = Curve.Linear((10, 0), (20, 1));

    /// <summary>Seconds between two pictures of the wind, by the player's speed in metres a second.</summary>
    internal Curve animationDelayBySpeed = Curve.Linear((10, 0.4f), (20, 0.05f));

    [Inject] private WireboxContext context = null!;
    [Inject] private ICommonGameView view = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IBlackoutPanelView blackoutPanelView = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IAbilityManager abilityManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IShopUIController shopUIController = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IGamble[] gambles = [];
    [Inject] private IGamblesView gamblesView = null!;

    /// <summary>
    /// Filled in PostResolved with the inputs that the ability manager names. Asking for another
    /// input throws.
    /// </summary>
    private readonly Dictionary<InputType, int> abilityButtonIndexByType = [];

    /// <summary>The texts of all distances that the mark has shown, because a new text for each metre costs memory.</summary>
    private readonly Dictionary<int, string> distances = [];
    private NearestMarks marks = null!;
    private StationOffers station = null!;
    private ShopOffers shop = null!;
    private DeedNews deeds = null!;
    private Advice advice = null!;
    private Icon?[] selectorSprites = [];
    /// <summary>
    /// A shown distance of -1 means that no text has been written yet, so the first distance is
    /// sure to be written.
    /// </summary>
    private int centerItemIndex, maximumNumberOfMarks = 3, shownMarkDistance = -1;
    /// <summary>
    /// The air effect starts at minus infinity, so no wind is seen before the first call of
    /// RefreshAirEffect.
    /// </summary>
    private float lastAdsCheckTime, lastAirEffectUpdateTime = float.NegativeInfinity, playerVelocity;

    public void PostResolved()
    {
        marks = new(poolManager, databaseManager, view);
        ClearMark();
        selectorSprites = new Icon?[view.GetSelectorItemsCount()];
        // With five places the middle is index 2.
        centerItemIndex = selectorSprites.Length / 2;
        foreach (var input in abilityManager.GetAbilityInputs())
        {
            // The index has to be stored first, because ToggleAbilityButtons looks it up.
            abilityButtonIndexByType[input] = view.GetAbilityButtonIndex(input);
            ToggleAbilityButtons(input, false);
        }
        maximumNumberOfMarks = questManager.GetMaximumAmountOfMarks();
        deeds = context.InjectDependenciesTo(new DeedNews());
        station = context.InjectDependenciesTo(new StationOffers());
        shop = context.InjectDependenciesTo(new ShopOffers(type, amount, animationTime));
        // Comes last because it is given the station and shop offers made just above.
        advice = context.InjectDependenciesTo(new Advice(station, shop, hpPercentForShowHealTip));
    }

    public override void OnOpen()
    {
        base.OnOpen();
        // The language may have changed in the menu.
        distances.Clear();
        // Forgetting the shown distance forces the text to be written again. With an unchanged
        // distance the old language would otherwise stay.
        shownMarkDistance = -1;
        view.SetAirEffectAlpha(0);
        shop.Open();
    }

    public override void OnClose()
    {
        base.OnClose();
        shop.Close();
    }

    /// <summary>Puts the weapon in hand in the middle and the others beside it. After the last weapon the first comes again.</summary>
    public void RepaintScrollableSelector()
    {
        var weapons = inventoryManager.GetEquippedWeapons();
        // Without weapons the pictures stay as they are, and the remainder below would divide by
        // zero.
        if (weapons.Count == 0) return;
        var current = weapons.IndexOf(inventoryManager.GetEquippedWeapon()!);
        for (var i = 0; i < selectorSprites.Length; i++)
        {
            // The remainder can be negative in C#, so the next line lifts it back into the list.
            // With three weapons, five places and weapon 0 in hand, the first place gives -2,
            // which becomes 1, and the whole row reads 1, 2, 0, 1, 2.
            var index = (current + i - centerItemIndex) % weapons.Count;
            selectorSprites[i] = weapons[index < 0 ? index + weapons.Count : index].Icon;
        }
        view.SetSelectorSprites(selectorSprites);
    }

    public void ScrollableSelectorSwitch(bool toRight)
    {
        // The selector and the inventory count in opposite directions, hence the negation. The
        // repaint then moves the new weapon to the middle.
        inventoryManager.SwitchWeapon(!toRight);
        RepaintScrollableSelector();
    }

    public void SetMarkTurn(TurnSide turn) => view.SetDefaultMarkTurn(turn);

    public void SetMarkPosition(Vector3 screenPoint, int distance)
    {
        view.SetDefaultMarkPosition(screenPoint);
        // The position is set on every call, but the text only when the number of metres changes.
        if (distance == shownMarkDistance) return;
        shownMarkDistance = distance;
        if (!distances.TryGetValue(distance, out var text))
            distances[distance] = text = $"{distance} {localizationManager.Translate("MetresShort")}";
        view.SetDefaultMarkDistanceText(text);
    }

    public void ClearMark() => view.ClearDefaultMark();

    public void CreateInGameMessage(string msg, MessageType messageType, Icon? icon, float iconSize) =>
        view.CreateInGameMessage(msg, messageType, icon, iconSize);

    public void CreateInGameLocalisationMessage(string msgTag, MessageType messageType, Icon? icon, float iconSize) =>
        CreateInGameMessage(localizationManager.Translate(msgTag), messageType, icon, iconSize);

    public void TakeBackMessages(MessageType type) => view.TakeBackMessages(type);

    public void EmitUIBlood() => view.EmitUIBlood();
    public void PointToHarm(Vector3 way) => view.PointToHarm(way);

    /// <summary>
    /// The selector stays shut while the inventory forbids a change, during a reload and during an
    /// attack.
    /// </summary>
    public bool CanOpenWeaponSelectors() => inventoryManager.CanChangeWeapon() && !inventoryManager.WeaponIsReloading() && !playerManager.IsAttacking();

    public void AddTargetMark(TargetMarkContainer markContainer) => marks.Add(markContainer);
    public void RemoveTargetMark(TargetMarkContainer markContainer) => marks.Remove(markContainer);

    public void SetQuestZoneTimer(float time)
    {
        // A time of -1 means that there is nothing to warn of and takes the warning away. Other
        // values show it together with the seconds. The comparison is approximate because the time
        // is a float.
        var isOutside = !Maths.AreClose(time, -1);
        view.ToggleQuestZoneWarning(isOutside);
        if (isOutside) view.SetQuestZoneTimer(time);
    }

    public void ToggleAbilityButtons(InputType inputType, bool state) => view.ToggleAbilityButton(abilityButtonIndexByType[inputType], state);
    public void ChangeAbilityButtonSprite(InputType inputType, Icon? sprite) => view.ChangeAbilityButtonSprite(abilityButtonIndexByType[inputType], sprite);

    public void OpenBribeDialog() => station.AskToDistractPolice();

    public void OpenShopOnEquippedWeapon()
    {
        // The quest is asked for its rules only if there is one. A quest that locks the weapon
        // keeps the shop shut here.
        if (questManager.HasQuest() && questManager.GetQuestInfo().LockChangeWeapon) return;
        // Laser eyes lie on no shelf.
        if (inventoryManager.GetCurrentWeaponInfo() is { WeaponType: not WeaponType.Melee, ShopCategory: not ShopCategory.None } weapon) SelectInShop(weapon);
    }

    /// <summary>
    /// Only the score comes from the caller. The time limit and the record are read afresh from the
    /// brawl score manager.
    /// </summary>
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
        // The shop opens only if the player has none of the item in store; with one or more
        // nothing happens.
        if (storageManager.GetItemCount(itemName) < 1) SelectInShop(item);
    }

    /// <summary>
    /// Only notes the speed and the moment. The caller has to repeat the call within 0.2 seconds,
    /// or BlowWind lets the wind stop, so no call is needed to end it.
    /// </summary>
    public void RefreshAirEffect(float playerVelocity) => (this.playerVelocity, lastAirEffectUpdateTime) = (playerVelocity, Time.Now);

    public void EnableTeammateHpPanel(bool value) => view.ShowTeammateHP(value);
    public void SetTeammateHP(float value, float maxValue) => view.SetTeammateHP(value, maxValue);
    public void UpdateQuestVehicleDistanceView(VehicleDistanceSliderConfig? value) => view.SetQuestDistanceViewSlider(value);
    public void MakeBlackout(float duration, string message, float speed) => blackoutPanelView.MakeScreenDark(duration, message, speed);
    public void BuyMaxNeededAmmo() => shop.BuyMaxNeededAmmo();

    public void OpenGambles(GambleType type)
    {
        view.OnPause();
        gamblesView.Open();
        // The injected gambles are asked for their own type, so a new kind needs no entry here.
        Array.Find(gambles, gamble => gamble.GetGambleType() == type)?.StartGambling();
    }

    public bool MousePositionIsClear() => view.MousePositionIsClear();

    protected override void OnFrame()
    {
        // Asked anew in each frame, so the timer disappears by itself when the quest's clock
        // stops.
        var hasTimer = questManager.GetQuestTimer(out var secondsLeft);
        if (hasTimer) view.SetQuestTimer(secondsLeft);
        view.ShowQuestTimer(hasTimer);
        // The period runs in unscaled time, so a changed game speed does not alter it. During a
        // pause or while the view is closed no check is made and the last time stays, so after a
        // long break the next check comes in the first frame.
        if (IsOpened && !timeScaleManager.IsPause() && Time.UnscaledNow - lastAdsCheckTime >= AdsCheckPeriod)
        {
            lastAdsCheckTime = Time.UnscaledNow;
            station.LookAround();
            advice.LookAround();
        }
        // From here on the work goes on during a pause and with the view closed as well.
        shop.Update();
        deeds.Update();
        if (brawlScoreManager.BrawlIsActive()) view.SetBrawlSliderValue(brawlScoreManager.GetTimeLeft());
        BlowWind();
    }

    /// <summary>Places the marks late in the frame, when the camera has its final position.</summary>
    protected override void OnLateFrame() => marks.Show(maximumNumberOfMarks, localizationManager.Translate("MetresShort"));

    private void BlowWind()
    {
        // Both the view and a recent call are needed. At 15 metres a second the default curves
        // give half the opacity and 0.225 seconds between pictures. Without wind both values are
        // 0.
        var blows = IsOpened && Time.Now - lastAirEffectUpdateTime < StopAirEffectTimeDelta;
        view.SetAirEffectAlpha(blows ? alphaBySpeed[playerVelocity] : 0);
        view.SetAirEffectAnimationDelay(blows ? animationDelayBySpeed[playerVelocity] : 0);
    }

    private void SelectInShop(ShopItemInfo item)
    {
        // The category is chosen first, so that the item is then picked on the shelf it belongs
        // to.
        shopUIController.OnCategorySelect(item.ShopCategory, true);
        shopUIController.OnItemSelect(item.GetName());
    }
}
