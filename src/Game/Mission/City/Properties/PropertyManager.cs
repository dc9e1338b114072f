/*
 * Runtime ids point at the properties of the present location, while purchases and payments are
 * saved under the string Id, so they still match after ids are given out anew. PostResolved has to
 * run first: it loads the saved dates and listens for location scenes, which refill
 * propertiesById. Callers then buy, collect or teleport by runtime id.
 * AbleToCollectMoneyFromProperty decides for collecting and for map icons alike whether income is
 * due, and RefreshPropertyTimer pays it and starts the next period.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Sells the buildings of the location, and pays their income. For each building that the player has bought, it saves when the time until the next
/// income began, by the clock of his computer.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager), typeof(IStorageManager))]
public sealed class PropertyManager : Behaviour, IPropertyManager, IPostResolved
{
    /// <summary>
    /// In seconds, since it is compared with TotalSeconds: 86400 makes one day. Without a server
    /// time, AbleToWatchAds answers no, whatever was saved.
    /// </summary>
    private const int PeriodOfAdsShowHolding = 86400;

    /// <summary>The picture on cards of properties that have none of their own.</summary>
    internal Icon? prewSprite;

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IMapUIController mapUiController = null!;
    [Inject] private IMainUIController mainUIController = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>
    /// Keyed by runtime id, in the order of the helper's list. It holds the present location only,
    /// so collecting and rushing do not reach buildings bought elsewhere.
    /// </summary>
    private readonly OrderedDictionary<int, Property> propertiesById = [];
    private readonly List<Vector3> allAvailableEntrances = [];
    /// <summary>
    /// The start of the running period by Property.Id. Having a key here is what makes a property
    /// bought, so entries are overwritten and not removed.
    /// </summary>
    private Dictionary<string, DateTime> boughtProperties = [];
    private Dictionary<string, List<DateTime>> paidIncomes = [];
    private SlowUpdateProc propertyTabSlowUpdate = null!;
    private string lastValidatedSceneName = "";
    private DateTime lastTimeAdsWatching;
    /// <summary>
    /// SetMapPropertyIcons computes it in each frame, and ShowPropertyRevenueAvailable reads it at
    /// its slower pace.
    /// </summary>
    private bool propertyIconHighlighted;

    public IReadOnlyList<Vector3> PropertyEntrancesCoords => allAvailableEntrances;

    public void PostResolved()
    {
        // The saved dates are loaded before the listener is added, because a loaded location looks
        // up its entrances in boughtProperties.
        boughtProperties = preferenceManager.LoadValue(PropertyKeyContainer.BoughtProperties, new Dictionary<string, DateTime>());
        paidIncomes = preferenceManager.LoadValue(PropertyKeyContainer.PaidIncomes, new Dictionary<string, List<DateTime>>());
        lastTimeAdsWatching = preferenceManager.LoadValue(PropertyKeyContainer.LastTimeOfRushPropertyTimer, DateTime.MinValue);
        loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
        {
            if (loaded.SceneContainer is { SceneType: SceneType.Location } location) UpdatePropertyForManage(location.SceneName);
        }, EventContextType.Scene);
        mapUiController.SetPropertyManager(this);
        propertyTabSlowUpdate = new(ShowPropertyRevenueAvailable, 1);
    }

    public void ForceUpdatePropertyForManage() => UpdatePropertyForManage(loadSceneManager.GetCurrentLocationName());

    public bool BuyProperty(int propertyId)
    {
        if (!propertiesById.TryGetValue(propertyId, out var property)) return false;
        // The caller must not offer a bought property again: this throws, while an unknown id or
        // too little money only gives false. Money equal to the price is enough.
        if (boughtProperties.ContainsKey(property.Id)) throw new InvalidOperationException("u try buy this property at second time");
        if (storageManager.Money < property.Price) return false;
        storageManager.ChangeItemCount(SelectiveStringTagsContainer.DefaultCurrency, -property.Price, false);
        // The first period starts with the purchase: with a period of 4 hours, a building bought
        // at 10:00 first pays at 14:00.
        boughtProperties[property.Id] = timeManager.GetCurrentDateTime();
        SaveBoughtProperties();
        RecalculateEntrancesCoordinates();
        return true;
    }

    public void GetIncome(int propertyId)
    {
        if (!propertiesById.TryGetValue(propertyId, out var property) || !AbleToCollectMoneyFromProperty(property)) return;
        RefreshPropertyTimer(property);
        preferenceManager.EmergencySave();
    }

    /// <summary>
    /// RefreshPropertyTimer has already credited the money, so the sum is for showing and must not
    /// be added again. With incomes of 100, 250 and 40, of which the second is not due, it is 140.
    /// </summary>
    public int GetAllIncomes()
    {
        var sum = 0;
        foreach (var property in propertiesById.Values)
        {
            if (!AbleToCollectMoneyFromProperty(property)) continue;
            RefreshPropertyTimer(property);
            sum += property.Income;
        }
        preferenceManager.EmergencySave();
        return sum;
    }

    public void RushPropertyIncomeTimer()
    {
        // Moves the start back by a whole period, which makes the income due at once: at 12:00
        // with a period of 4 hours, the start becomes 8:00. Properties that are not bought get no
        // entry, since an entry would make them bought.
        var now = timeManager.GetCurrentDateTime();
        foreach (var property in propertiesById.Values)
            if (boughtProperties.ContainsKey(property.Id)) boughtProperties[property.Id] = now.AddHours(-property.Period);
        // AbleToWatchAds compares with server time, so that is preferred here. The local clock
        // only fills in when the server gives none.
        lastTimeAdsWatching = timeManager.GetServerTime(out var confirmed) ? confirmed : now;
        preferenceManager.SaveValue(PropertyKeyContainer.LastTimeOfRushPropertyTimer, lastTimeAdsWatching);
        // Saved together with the time of the video, so that a player who quits now has not watched it for nothing.
        SaveBoughtProperties();
        preferenceManager.EmergencySave();
    }

    /// <summary>A video from the future, because of a wrong clock, does not count.</summary>
    public bool AbleToWatchAds() => timeManager.GetServerTime(out var now) && (now - lastTimeAdsWatching).Duration().TotalSeconds >= PeriodOfAdsShowHolding;

    public bool TeleportPlayerToProperty(int propertyId) =>
        propertiesById.TryGetValue(propertyId, out var property) && boughtProperties.ContainsKey(property.Id)
        && playerManager.TeleportPlayer(property.EntranceTransform.Position, property.EntranceTransform.Rotation);

    /// <summary>
    /// Unlike the other lookups by id, this one throws on an unknown id, because no number could
    /// stand for a missing price.
    /// </summary>
    public int GetPropertyPrice(int propertyId) =>
        propertiesById.TryGetValue(propertyId, out var property) ? property.Price : throw new ArgumentException("Unknown property id", nameof(propertyId));

    /// <summary>
    /// Null for an unknown id. TimeLeft is the whole period until the property is bought, and is
    /// not held at zero: with a period of 4 hours it is 1 hour after 3 hours, and minus 2 hours
    /// after 6.
    /// </summary>
    public PropertyMapInfo? GetPropertyInfoForMap(int propertyId) => !propertiesById.TryGetValue(propertyId, out var property) ? null : new()
    {
        Name = localizationManager.Translate(property.PropertyTitleKey),
        IconSprite = property.PreviewSprite ?? prewSprite,
        Description = localizationManager.Translate(property.DescriptionKey),
        Income = property.Income,
        Period = property.Period,
        IsBought = boughtProperties.ContainsKey(property.Id),
        Price = property.Price,
        LastCollectTime = boughtProperties.GetValueOrDefault(property.Id),
        TimeLeft = TimeSpan.FromHours(property.Period)
            - (boughtProperties.TryGetValue(property.Id, out var collected) ? timeManager.GetCurrentDateTime() - collected : default),
    };

    protected override void OnFrame()
    {
        // Goes first, so that the tab and the main screen get the state of this frame. Unscaled
        // time keeps them refreshed when game time is slowed.
        SetMapPropertyIcons();
        propertyTabSlowUpdate.ProceedOnFixedUpdate(Time.UnscaledDelta);
    }

    private void SaveBoughtProperties() => preferenceManager.SaveValue(PropertyKeyContainer.BoughtProperties, boughtProperties);

    /// <summary>
    /// Gives new runtime ids to the properties of the scene. A scene without a helper leaves the
    /// dictionary empty, and the entrances are still recalculated so that none of the last location
    /// stay.
    /// </summary>
    private void UpdatePropertyForManage(string locationName)
    {
        if (locationName == lastValidatedSceneName) return;
        lastValidatedSceneName = locationName;
        propertiesById.Clear();
        if (World.Scenes.Find<PropertyHelper>() is { } helper)
        {
            for (var i = 0; i < helper.PropertyList.Count; i++)
            {
                if (helper.PropertyList[i] is { } property) propertiesById.Add(generatorID.GetUniqueID(), property);
                else World.Report(new InvalidOperationException($"null object in propertyList: #{i}"), this);
            }
        }
        RecalculateEntrancesCoordinates();
    }

    /// <summary>
    /// Refills the same list, because PropertyEntrancesCoords hands out that very object.
    /// </summary>
    private void RecalculateEntrancesCoordinates()
    {
        allAvailableEntrances.Clear();
        foreach (var property in propertiesById.Values)
            if (boughtProperties.ContainsKey(property.Id)) allAvailableEntrances.Add(property.EntranceTransform.Position);
    }

    private bool AbleToCollectMoneyFromProperty(Property property)
    {
        if (!boughtProperties.TryGetValue(property.Id, out var since)) return false;
        var now = timeManager.GetCurrentDateTime();
        // A start later than now means that the clock has been turned back. PaidDates then works
        // out a start from the dates of past payments. It is stored only if it differs, so that
        // this check, made in each frame, does not save without need.
        if (since > now && PaidDates.Since(since, paidIncomes.GetValueOrDefault(property.Id) ?? [], now, TimeSpan.FromHours(property.Period)) is var earned
            && earned != since)
        {
            boughtProperties[property.Id] = since = earned;
            SaveBoughtProperties();
        }
        // The limit itself counts: with a period of 2 hours, 2.0 is due and 1.99 is not. A start
        // still in the future gives negative hours, and so is not due.
        return (now - since).TotalHours >= property.Period;
    }

    /// <summary>
    /// Pays without asking, so the caller must have checked that the income is due.
    /// </summary>
    private void RefreshPropertyTimer(Property property)
    {
        storageManager.ChangeItemCount(SelectiveStringTagsContainer.DefaultCurrency, property.Income, false);
        var now = boughtProperties[property.Id] = timeManager.GetCurrentDateTime();
        if (!paidIncomes.TryGetValue(property.Id, out var paid)) paidIncomes[property.Id] = paid = [];
        // The payment date is kept apart from the start, because the start is overwritten by the
        // next payment or rush, and a clock turned back is judged by these dates.
        PaidDates.Add(paid, now);
        preferenceManager.SaveValue(PropertyKeyContainer.PaidIncomes, paidIncomes);
        SaveBoughtProperties();
    }

    private void SetMapPropertyIcons()
    {
        // Cleared first, because the loop can only switch it on.
        propertyIconHighlighted = false;
        foreach (var (id, property) in propertiesById)
        {
            var isDue = AbleToCollectMoneyFromProperty(property);
            propertyIconHighlighted |= isDue;
            mapManager.SetMapIcon(id, isDue ? MapIconType.PropertyWithRevenue : MapIconType.Property, property.Transform.Position, Quaternion.Identity);
        }
    }

    private void ShowPropertyRevenueAvailable()
    {
        mapUiController.ChangePropertyTabColor(propertyIconHighlighted);
        mainUIController.SetPropertyIconState(propertyIconHighlighted);
    }
}
