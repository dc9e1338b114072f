namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Lets somebody phone the player now and then, while no quest runs. The caller lends him a new weapon for a quest, and offers the weapon at a discount
/// after the quest.
/// </summary>
internal sealed class QuestWeaponOfferController
{
    private const float PriceMultiplier = 1.05f;
    private const float PauseTimeInterval = 600;

    /// <summary>The date before which nobody calls again. Old saves have it under this name.</summary>
    private const string NextOfferKey = QuestsKeysContainer.LastOfferDateTimeKey;

    private readonly QuestReferencesContainer references;
    private readonly IPlayerPhoneManager playerPhoneManager;
    private readonly ITimeManager timeManager;
    private readonly IOffersManager offersManager;
    private readonly float secondsBetweenOffers, delayTime;
    private readonly RangedFloat offerLimits;
    private readonly Action? questAction;

    private RangeWeaponInfo? questWeaponInfo;
    private WeaponOfferContainer? weaponOfferContainer;
    private string randomWeaponQuestID = "";
    private float timer;

    /// <param name="discounts">Shares of the price, between which the discount lies.</param>
    /// <param name="questAction">Called when the player has answered. Without it nobody calls.</param>
    /// <param name="delay">Seconds until the phone rings.</param>
    public QuestWeaponOfferController(QuestReferencesContainer references, IPlayerPhoneManager playerPhoneManager, ITimeManager timeManager,
        IOffersManager offersManager, float hours, RangedFloat discounts, Action? questAction, float delay)
    {
        (this.references, this.playerPhoneManager, this.timeManager, this.offersManager) = (references, playerPhoneManager, timeManager, offersManager);
        (secondsBetweenOffers, offerLimits, this.questAction, delayTime) = (hours * 3600, discounts, questAction, delay);
        references.PlayerManagerInstance.AddListener<PlayerDieEvent>(PlayerDie, EventContextType.Scene);
        SetTimer();
    }

    public bool CheckTime() => GetSeconds() <= 0;
    public string GetWeaponName() => questWeaponInfo?.GetName() ?? "";

    /// <summary>The quest that the last answered call began.</summary>
    public void SetQuestID(string questID) => randomWeaponQuestID = questID;

    /// <summary>Calls again as soon as the player can answer.</summary>
    public void CallAgain() => timer = 1;

    /// <summary>Called every frame while no quest runs.</summary>
    public void UpdateProcess()
    {
        if (timer <= 0 || (timer -= Time.Delta) > 0) return;
        TryToCreateIncomingCall();
        timer = PauseTimeInterval;
    }

    /// <summary>Whether this quest was the test of a weapon. If so, the next offer has to wait.</summary>
    public bool CompleteQuest(string questID, bool success)
    {
        if (questID != randomWeaponQuestID) return false;
        WaitFrom(GetTime());
        if (success) questWeaponInfo = null;
        timer = secondsBetweenOffers;
        return true;
    }

    public WeaponOfferContainer? GetOfferContainer()
    {
        if (weaponOfferContainer is null || references.StorageManagerInstance.IsItemBought(weaponOfferContainer.ItemName)) CreateNewOffer();
        return weaponOfferContainer;
    }

    /// <summary>Another weapon, if there is one.</summary>
    public void TryToChangeWeaponOffer()
    {
        var (weapon, container) = (questWeaponInfo, weaponOfferContainer);
        CreateNewOffer();
        if (weaponOfferContainer is null) (questWeaponInfo, weaponOfferContainer) = (weapon, container);
    }

    private void SetTimer() => timer = GetSeconds() is > 0 and var left ? left : PauseTimeInterval;

    private void PlayerDie(PlayerEventParametrs parametrs) => TryToCreateIncomingCall();

    private void TryToCreateIncomingCall()
    {
        if (!CheckTime()) return;
        CreateNewOffer();
        if (questWeaponInfo is not null) playerPhoneManager.AddIncomingCall(new(questAction, null, null, "", delayTime));
    }

    private void CreateNewOffer()
    {
        var discount = MathF.Round(World.Current.Random.Range(offerLimits.minValue, offerLimits.maxValue), 2);
        questWeaponInfo = ChangeWeaponForQuest(discount);
        weaponOfferContainer = questWeaponInfo is null ? null : new() { itemName = questWeaponInfo.GetName(), discount = discount };
    }

    private RangeWeaponInfo? ChangeWeaponForQuest(float discount)
    {
        offersManager.GetItems(out var availableItems, out var needMoneyItems, 1);
        List<RangeWeaponInfo> available = [.. availableItems.OfType<RangeWeaponInfo>()], needMoney = [.. needMoneyItems.OfType<RangeWeaponInfo>()];
        for (var i = needMoney.Count - 1; i >= 0; i--)
        {
            var weapon = needMoney[i];
            var balance = weapon.CurrencyName == "Currency/Gems" ? references.StorageManagerInstance.Gems : references.StorageManagerInstance.Money;
            if (weapon.CurrencyPrice * discount > balance * PriceMultiplier) continue;
            needMoney.RemoveAt(i);
            available.Add(weapon);
        }
        var count = available.Count + needMoney.Count;
        if (count == 0) return null;
        var random = World.Current.Random;
        return random.Pick(needMoney.Count == 0 || random.Range(0f, 1f) * count < available.Count ? available : needMoney);
    }

    private float GetSeconds()
    {
        var now = GetTime();
        var left = (references.PreferenceManagerInstance.LoadValue(NextOfferKey, now).ToUniversalTime() - now).TotalSeconds;
        if (left <= secondsBetweenOffers) return (float)left;
        // The clock was ahead at the last offer. The player need not wait until it is that late again.
        WaitFrom(now);
        return secondsBetweenOffers;
    }

    private void WaitFrom(DateTime now) => references.PreferenceManagerInstance.SaveValue(NextOfferKey, now.AddSeconds(secondsBetweenOffers));

    /// <summary>The confirmed time if there is one, otherwise that of the machine. Both are universal time.</summary>
    private DateTime GetTime() =>
        timeManager.GetServerTime(out var time) ? time : DateTime.UnixEpoch.AddMilliseconds(timeManager.GetCurrentUTCUnixMilliseconds());
}
