/*
 * Counts what the player does, keeps the totals in memory and in the preferences, and passes them
 * on to achievements and daily tasks. Facts about kills and wrecks are turned into Count calls,
 * which go through SendSimpleEvent, Add and Keep. A type is either a plain total or a set of
 * counts per content id, and PostResolved makes that split once, from statsContainerTypes. That
 * set must be filled by then, and until PostResolved has run, events find no entry and are
 * dropped.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class GameStatisticsManager : Behaviour, IGameStatisticsManager, IFactReceiver, IPostResolved
{
    private const string WeaponMeleeFist = "Weapon/Melee/Fist";
    private const float SaveIntervalTime = 2;
    /// <summary>
    /// The enum member's name is added to these prefixes, and GameStatisticsUIController builds the
    /// same keys. After a member is renamed, its old saved value is no longer found and counting
    /// starts from 0.
    /// </summary>
    private const string RateKey = GameStatisticsKeysContainer.RateKey, RatesKey = GameStatisticsKeysContainer.ListRatesKey;

    /// <summary>Statistics that change with every step. They are saved every two seconds.</summary>
    internal HashSet<GameStatisticsType> savedStatisticTypesInUpdate = [];

    /// <summary>Statistics that are counted per content id.</summary>
    internal HashSet<GameStatisticsType> statsContainerTypes = [];
    internal GameStatisticsInfo statisticsInfo = null!;

    [Inject] private IAchievementManager achievementManager = null!;
    [Inject] private IDailyTaskManager dailyTaskManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    /// <summary>
    /// beginnings holds the part of a unit that daily tasks haven't been told of yet. It isn't
    /// saved, so it starts at 0 in each session.
    /// </summary>
    private readonly Dictionary<GameStatisticsType, float> statsByType = [], beginnings = [];
    private readonly Dictionary<GameStatisticsType, Dictionary<string, float>> containersByType = [];
    private readonly HashSet<GameStatisticsType> unsaved = [];
    /// <summary>
    /// Filled for plain totals only, so that a save needn't build its key again.
    /// </summary>
    private readonly Dictionary<GameStatisticsType, string> keys = [];
    private SlowUpdateProc saveUpdateProc = null!;

    public void PostResolved()
    {
        foreach (var type in Enum.GetValues<GameStatisticsType>())
        {
            if (IsCollectionStatisticsType(type)) containersByType[type] = preferenceManager.LoadValue(RatesKey + type, new Dictionary<string, float>());
            else statsByType[type] = preferenceManager.LoadValue(keys[type] = RateKey + type, 0f);
        }
        saveUpdateProc = new(SaveDeferred, SaveIntervalTime);
    }

    /// <summary>
    /// Achievements get the new total, daily tasks only the increase. A type counted per id has no
    /// plain total, so Add returns false and nobody is told.
    /// </summary>
    public void SendSimpleEvent(GameStatisticsType type, int count)
    {
        if (count <= 0 || !Add(type, count, out var total)) return;
        dailyTaskManager.OnStatisticsUpdate(type, count);
        achievementManager.SetAchievementRate(type, total);
    }

    public void SendSimpleEvent(GameStatisticsType type, float count)
    {
        // Written as a negated comparison so that NaN is refused too; added once, it would turn
        // the total into NaN for good.
        if (!(count > 0) || !Add(type, count, out var total)) return;
        var whole = count < 1 ? Gather(type, count) : (int)MathF.Ceiling(count - 1);
        if (whole >= 1) dailyTaskManager.OnStatisticsUpdate(type, whole);
        achievementManager.SetAchievementRate(type, total);
    }

    /// <summary>
    /// Keeps the highest value instead of a sum: with 120 stored, 90 and 120 change nothing and 150
    /// replaces it. Daily tasks aren't told, as there is no increase to count.
    /// </summary>
    public void SendRecordEvent(GameStatisticsType type, float value)
    {
        if (!statsByType.TryGetValue(type, out var total) || total >= value) return;
        Keep(type, value);
        achievementManager.SetAchievementRate(type, value);
    }

    public void SendEventWithID(GameStatisticsType type, string id, float count)
    {
        // A count of 0 is let through and gives a new id an entry of 0.
        if (count < 0 || string.IsNullOrEmpty(id) || !containersByType.TryGetValue(type, out var rates)) return;
        var total = rates[id] = rates.GetValueOrDefault(id) + count;
        // Writes the whole dictionary on each event; the deferred saving is for plain totals only.
        preferenceManager.SaveValue(RatesKey + type, rates);
        achievementManager.SetAchievementRate(type, id, total);
    }

    public bool IsCollectionStatisticsType(GameStatisticsType type) => statsContainerTypes.Contains(type);
    public float GetRate(GameStatisticsType type) => statsByType.GetValueOrDefault(type);
    /// <summary>
    /// Returns the live dictionary, so the caller sees later counts, and a new id that arrives
    /// during a foreach over it ends that loop with an exception.
    /// </summary>
    public IReadOnlyDictionary<string, float> GetRates(GameStatisticsType type) =>
        containersByType.TryGetValue(type, out var rates) ? rates : new Dictionary<string, float>();
    public GameStatisticsInfo GetInfos() => statisticsInfo;

    /// <summary>
    /// One kill can raise several statistics. A cop shot on foot with a rifle adds to KillPeople,
    /// KillCops and KillPeopleWithGun, and to KillNPCWithGun under the gun's name.
    /// </summary>
    void IFactReceiver.ReceiveEvent(HitNPCContainer fact)
    {
        if (fact is not { NPCWasDie: true, IsPlayerKill: true }) return;
        Count(GameStatisticsType.KillPeople);
        if (fact.NPCisCop) Count(GameStatisticsType.KillCops);
        if (fact.DamageType is DamageType.EyeLaser)
        {
            // Returns here so that the weapon carried at the time gets no credit.
            Count(GameStatisticsType.KillPeopleWithEyeLaser);
            return;
        }
        if (fact.PlayerVehicleKill) Count(GameStatisticsType.KillPeopleOnVehicle);
        else if (fact.WeaponType is WeaponType.Grenade or WeaponType.Projectile) Count(GameStatisticsType.KillPeopleWithExplosion);
        else if (fact.WeaponType is not WeaponType.Melee) Count(GameStatisticsType.KillPeopleWithGun);

        if (string.IsNullOrEmpty(fact.WeaponName)) return;
        // A kill with a vehicle is no kill with fists or a bat.
        if (fact is { PlayerVehicleKill: true, WeaponType: WeaponType.Melee }) return;
        if (fact.WeaponName == WeaponMeleeFist) Count(GameStatisticsType.KillPeopleHandToHand);
        else if (databaseManager.GetInfo<WeaponInfo>(fact.WeaponName) is RangeWeaponInfo gun)
            SendEventWithID(GameStatisticsType.KillNPCWithGun, gun.GetName(), 1);
        else Count(GameStatisticsType.KillPeopleWithMeleeWeapon);
    }

    void IFactReceiver.ReceiveEvent(TrafficManagerContainer fact)
    {
        if (!fact.IsPlayerKill) return;
        Count(GameStatisticsType.DestroyVehicles);
        if (fact.IsCopVehicle) Count(GameStatisticsType.DestroyPoliceVehicles);
    }

    void IFactReceiver.ReceiveEvent(VehicleDestroyedContainer fact)
    {
        Count(GameStatisticsType.DestroyVehicles);
        if (fact.IsPoliceVehicle) Count(GameStatisticsType.DestroyPoliceVehicles);
        // Everyone in a police vehicle counts as a cop. With two people inside,
        // KillDriverOrPassenger, KillPeople and KillCops each rise by 2.
        for (var person = 0; person < fact.PeopleInCar; person++) CountPassenger(fact.IsPoliceVehicle);
    }

    void IFactReceiver.ReceiveEvent(KillPassengerContainer fact)
    {
        if (fact.IsPlayerKill) CountPassenger(fact.IsCop);
    }

    protected override void OnCheck()
    {
        Require(statisticsInfo is not null);
        // Only Keep reads the deferred set, and a type counted per id never gets there, so listing
        // it in both would have no effect.
        Require(!savedStatisticTypesInUpdate.Overlaps(statsContainerTypes));
    }

    protected override void OnStep() => saveUpdateProc.ProceedOnFixedUpdate(Time.Delta);

    private void Count(GameStatisticsType type) => SendSimpleEvent(type, 1);

    private void CountPassenger(bool isCop)
    {
        Count(GameStatisticsType.KillDriverOrPassenger);
        Count(GameStatisticsType.KillPeople);
        if (isCop) Count(GameStatisticsType.KillCops);
    }

    private bool Add(GameStatisticsType type, float count, out float total)
    {
        if (!statsByType.TryGetValue(type, out total)) return false;
        Keep(type, total += count);
        return true;
    }

    private void Keep(GameStatisticsType type, float total)
    {
        // Memory is updated first because SaveDeferred reads the total from there. unsaved notes
        // only the type, so many steps end in one write of the newest total.
        statsByType[type] = total;
        if (savedStatisticTypesInUpdate.Contains(type)) unsaved.Add(type);
        else preferenceManager.SaveValue(keys[type], total);
    }

    /// <summary>A physics step adds only a few centimetres, but a task counts whole metres. Returns the metres that are complete.</summary>
    private int Gather(GameStatisticsType type, float count)
    {
        // Both parts are below 1, so the result is 0 or 1. Three steps of 0.4 give 0, 0 and 1, and
        // about 0.2 is left over.
        var sum = beginnings.GetValueOrDefault(type) + count;
        var whole = (int)sum;
        beginnings[type] = sum - whole;
        return whole;
    }

    private void SaveDeferred()
    {
        foreach (var type in unsaved) preferenceManager.SaveValue(keys[type], statsByType[type]);
        unsaved.Clear();
    }
}
