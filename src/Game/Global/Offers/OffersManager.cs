/*
 * Picks guns worth offering by comparing rates made from weapon values, player stats and use.
 * PostResolved collects the guns once; CreateItemsLists then rates them and splits those not yet
 * bought into affordable and too dear, keeping only guns that beat a carried one of the same type.
 * The first GetItems hands out these two lists, and the second narrows them to one weapon per
 * slot. The same list objects are refilled by each search, so a caller that keeps them sees their
 * content change.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Rates guns by what they do, and a little by how much the player likes their kind.</summary>
[PostResolveDependency(typeof(IStatsManager), typeof(IDatabaseManager), typeof(ISlotsManager), typeof(IStorageManager), typeof(IGameStatisticsManager))]
public sealed class OffersManager : Behaviour, IOffersManager
{
    private static readonly GameStatisticsType[] weaponStatTypes =
    [
        GameStatisticsType.FavoritePistol, GameStatisticsType.FavoriteRifle, GameStatisticsType.FavoriteShotgun,
        GameStatisticsType.FavoriteHeavy, GameStatisticsType.FavoriteSMG, GameStatisticsType.FavoriteRPG,
    ];

    private readonly Dictionary<RangeWeaponInfo, float> rangeWeaponsRate = [];
    private readonly List<RangeWeaponInfo> rangeWeaponsList = [];
    private readonly Dictionary<string, float> weaponsUsingTime = [];
    private readonly List<ShopItemInfo> availableItems = [], needMoneyItems = [];
    /// <summary>
    /// The sum over all weapon names in the last reading, in which the total of a kind counts once
    /// for each of its weapons.
    /// </summary>
    private float maximumUsingTime;

    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;

    public void PostResolved()
    {
        foreach (var weapon in databaseManager.GetAllInfoByType<WeaponInfo>())
            if (weapon is RangeWeaponInfo gun && gun.DmgType != DamageType.EyeLaser) rangeWeaponsList.Add(gun);
        // Gives the second GetItems results to work with, even if its first caller does not ask
        // for a search.
        CreateItemsLists(1);
    }

    public void GetItems(out List<ShopItemInfo> availableList, out List<ShopItemInfo> needMoneyList, float percentRate)
    {
        CreateItemsLists(percentRate);
        (availableList, needMoneyList) = (availableItems, needMoneyItems);
    }

    public void GetItems(out List<ShopItemInfo> itemsList, bool needToFillList, float currencyMultiplier)
    {
        if (needToFillList) CreateItemsLists(1);
        // The cast drops fractions: 105 money at 1.5 counts as 157.
        var (gems, money) = ((int)(storageManager.Gems * currencyMultiplier), (int)(storageManager.Money * currencyMultiplier));
        // The list of slots keeps the order in which they were first filled, and the result
        // follows it.
        var (bySlot, slots) = (new Dictionary<WeaponSlot, WeaponInfo>(), new List<WeaponSlot>());
        foreach (var weapon in availableItems.OfType<WeaponInfo>())
        {
            // Within a slot the lower price wins, not the higher rate. A weapon priced in gems
            // gives way only to another in gems.
            if (!bySlot.TryGetValue(weapon.WeaponSlot, out var other)) Enter(weapon);
            else if ((other.CurrencyName == weapon.CurrencyName || !IsInGems(other)) && weapon.CurrencyPrice < other.CurrencyPrice)
                bySlot[weapon.WeaponSlot] = weapon;
        }
        // With raised funds, guns from the dear list may fit too, but only in slots still empty:
        // 1000 money at 1.5 pays for one at 1400.
        if (currencyMultiplier > 1)
            foreach (var weapon in needMoneyItems.OfType<WeaponInfo>())
                if (!bySlot.ContainsKey(weapon.WeaponSlot)) Enter(weapon);
        itemsList = slots.ConvertAll(slot => (ShopItemInfo)bySlot[slot]);

        void Enter(WeaponInfo weapon)
        {
            // A weapon beyond the funds leaves its slot free for a later one.
            if ((IsInGems(weapon) ? gems : money) < weapon.CurrencyPrice) return;
            bySlot[weapon.WeaponSlot] = weapon;
            slots.Add(weapon.WeaponSlot);
        }
    }

    private void CreateItemsLists(float percentRate)
    {
        CalculateWeaponListRates();
        var (money, gems) = (storageManager.Money, storageManager.Gems);
        List<RangeWeaponInfo> carried = [], affordable = [], dear = [];
        foreach (var weapon in rangeWeaponsList)
        {
            // Bought guns are not offered; those equipped set the rate that others must beat.
            if (storageManager.IsItemBought(weapon.GetName()))
            {
                if (slotsManager.IsItemEquipped(weapon.GetName())) carried.Add(weapon);
            }
            else if (weapon.ShopCategory is not (ShopCategory.Abilities or ShopCategory.VehicleWeapon))
            {
                ((IsInGems(weapon) ? gems : money) * percentRate >= weapon.CurrencyPrice ? affordable : dear).Add(weapon);
            }
        }
        availableItems.Clear();
        needMoneyItems.Clear();
        // With no gun carried there is nothing to compare with, so all candidates pass.
        if (carried.Count == 0)
        {
            availableItems.AddRange(affordable);
            needMoneyItems.AddRange(dear);
            return;
        }
        foreach (var weapon in carried)
        {
            MoveBetter(weapon, affordable, availableItems);
            MoveBetter(weapon, dear, needMoneyItems);
        }
    }

    private void MoveBetter(RangeWeaponInfo carried, List<RangeWeaponInfo> from, List<ShopItemInfo> to)
    {
        // Runs backwards because RemoveAt shifts the entries behind it.
        for (var i = from.Count - 1; i >= 0; i--)
        {
            // An equal rate is not better, so such a gun is left out.
            if (from[i].WeaponType != carried.WeaponType || rangeWeaponsRate[from[i]] <= rangeWeaponsRate[carried]) continue;
            to.Add(from[i]);
            // Taken out of the source, so that a second carried gun of the same type cannot add it
            // twice.
            from.RemoveAt(i);
        }
    }

    private void CalculateWeaponListRates()
    {
        ReadStatistics();
        // Carried guns are rated as well, since MoveBetter looks up both sides and a missing key
        // would throw.
        foreach (var weapon in rangeWeaponsList) rangeWeaponsRate[weapon] = CalculateRangeWeaponRate(weapon);
    }

    /// <summary>Reads how much each kind of gun was used. This number counts for every gun of the kind.</summary>
    private void ReadStatistics()
    {
        maximumUsingTime = 0;
        foreach (var type in weaponStatTypes)
        {
            if (gameStatisticsManager.GetRates(type) is not { } rates) continue;
            var total = rates.Values.Sum();
            foreach (var name in rates.Keys)
            {
                weaponsUsingTime[name] = total;
                // If one kind has two weapons and a total of 4, and another has one weapon and a
                // total of 2, the sum is 10 and the coefficients are 0.4, 0.4 and 0.2.
                maximumUsingTime += total;
            }
        }
    }

    private float CalculateRangeWeaponRate(RangeWeaponInfo weapon)
    {
        // A coefficient of 0.25, a fire rate of 2, a damage of 10 and no stat bonuses give 1.25 *
        // 2 * 10 = 25.
        return (1 + GetUsingTimeCoefficient(weapon.GetName())) * Skill(weapon.FireRateStat) * weapon.FireRate
            * Skill(weapon.MaxAmmoStat) * Skill(weapon.DamageStat) * weapon.Damage;

        float Skill(string stat) => stat == "" ? 1 : 1 + statsManager.GetStatValue(stat);
    }

    /// <summary>
    /// Gives 0 for a gun without statistics and avoids dividing by zero when nothing was used yet.
    /// </summary>
    private float GetUsingTimeCoefficient(string weaponInfoName) =>
        maximumUsingTime > 0 && weaponsUsingTime.TryGetValue(weaponInfoName, out var time) ? time / maximumUsingTime : 0;

    private static bool IsInGems(ShopItemInfo item) => item.CurrencyName == SelectiveStringTagsContainer.Gems;
}
