namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Crimes give points, and points give stars. With a star, the police search an area around the last crime, or around the place where the player was
/// last near them. They forget him when he has stayed out of that area for long enough.
/// </summary>
[PostResolveDependency(typeof(IDatabaseManager), typeof(ISectorManager), typeof(IRoadManager), typeof(ILoadSceneManager))]
public sealed partial class PoliceManager : Announcer<PoliceEvent, PoliceEventParametrs>, IPoliceManager
{
    private static readonly Dictionary<int, TrackingId> starsTrackingIds = new()
    {
        [1] = TrackingId.PoliceStar1, [2] = TrackingId.PoliceStar2, [3] = TrackingId.PoliceStar3, [4] = TrackingId.PoliceStar4, [5] = TrackingId.PoliceStar5,
    };

    private const float TimeToRead = 5;

    /// <summary>
    /// Seconds in which all hits that one victim takes from a stream are one crime. If each drop counted, an officer who freezes would bring more stars
    /// than one who is hit by a rocket.
    /// </summary>
    private const float OneHit = 0.5f;

    private const string ChargeOfOfficer = "Crime/Officer", ExcuseKey = "Police/LooksAway";

    [Inject] private IPolicemanHolder[] policemansHolders = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IRuntimeGeneratorID idGenerator = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IInventoryManager inventoryManager = null!;

    /// <summary>The number of stars, depending on the points. It has a key for each star; the second key is the first star.</summary>
    internal Curve criminalCurve = Curve.Linear((0, 0), (1000, 5));
    internal Curve battlefieldRangeCurve = Curve.Linear((0, 0), (5, 15));
    internal float nearCopsRadius = 40, searchPlayerRadius = 125;
    internal Colour searchPlayerColor = new(0, 0, 1);

    internal float circlesDrawDelay = 0.1f, updateSearchDelay = 0.5f, sendCopsActivationDelay = 1;

    /// <summary>Seconds outside the search after which the police forget the player.</summary>
    internal float resetCriminalPointsDelay = 30;

    internal float zeroStarsCriminalPointDecreaseSpeed = 0.2f;

    private readonly List<Policeman> copsTemp = new(50);

    /// <summary>When the last hit of each victim counted.</summary>
    private readonly Dictionary<int, float> hits = [];

    private List<CriminalAction> criminalActions = [];
    private int currentCriminalPoints;
    private Vector3 searchCriminalPosition;
    private float nextCopsActivationTime = float.MinValue, nextDrawCirclesTime = float.MinValue, nextSearchTime = float.MinValue;
    private float resetCriminalTime = float.MinValue, zeroStarsCriminalPointDecreaseTimer;
    private bool playerInSearchRadius, isExcused;
    private string? charge;
    private float chargeTime = float.MinValue;

    private int FirstStarPoints => (int)criminalCurve.Keys[1].Time;

    public void PostResolved()
    {
        currentCriminalPoints = 0;
        criminalActions = databaseManager.GetAllInfoByType<CriminalAction>();
        PreparePursuit();
        playerManager.AddListener<PlayerRessurectEvent>(_ => BeginAnew(), EventContextType.Scene);
    }

    public int CurrentCriminalStars() => (int)MathF.Floor(criminalCurve[currentCriminalPoints]);
    public int MaxCriminalStars() => (int)MathF.Floor(criminalCurve.Last.Value);
    public int CurrentCriminalPoints() => currentCriminalPoints;
    public int MaxCriminalPoints() => (int)MathF.Floor(criminalCurve.Last.Time);
    public string? Charge => CurrentCriminalStars() > 0 ? charge : null;
    public string? NewestCharge => Time.Now - chargeTime < TimeToRead ? Charge : null;
    public Vector3 SearchCriminalPosition() => searchCriminalPosition;
    public bool PlayerInSearchRadius() => Vector3.Distance(playerManager.GetPlayerPosition(), searchCriminalPosition) < searchPlayerRadius;

    public bool IsIDCop(int ID)
    {
        foreach (var holder in policemansHolders)
            if (holder.IsIDPoliceman(ID)) return true;
        return false;
    }

    public void PlayerCreateCriminal(Criminal criminalType, int injuredID, Vector3 positionCriminal)
    {
        if (criminalType is Criminal.RangeHitNPC or Criminal.RangeHitCar && inventoryManager.GetCurrentWeaponInfo() is { WeaponType: WeaponType.Thrower })
        {
            if (hits.TryGetValue(injuredID, out var last) && Time.Now - last < OneHit) return;
            hits[injuredID] = Time.Now;
        }
        var crime = criminalActions.Find(action => action.CriminalType == criminalType);
        var points = crime?.CriminalPoints ?? 0;
        if (points >= 1) SearchAround(positionCriminal);

        var isOfficer = IsIDCop(injuredID);
        if (isOfficer && LooksAway) Excuse();
        if (isOfficer)
            // Any attack on an officer brings the first star.
            points = CurrentCriminalStars() == 0 ? FirstStarPoints - currentCriminalPoints + 1 : points * (crime?.PolicemanMultiplier ?? 0);
        else if (PoliceNear(positionCriminal))
        {
            // Some crimes, such as a shot into the air, have no points of their own. Near the police even they bring a star.
            SearchAround(positionCriminal);
            points = points < FirstStarPoints && CurrentCriminalStars() < 1 ? FirstStarPoints : points * (crime?.NearPolicemanMultiplier ?? 0);
        }
        var stars = CurrentCriminalStars();
        ChangeCriminalPoints(points);
        if (CurrentCriminalStars() <= stars) return;
        (charge, chargeTime) = (isOfficer ? ChargeOfOfficer : crime?.ChargeKey, Time.Now);
    }

    public void ChangeCriminalPoints(int amount)
    {
        if (LooksAway) return;
        var before = CurrentCriminalStars();
        currentCriminalPoints = (int)Math.Clamp((long)currentCriminalPoints + amount, 0, MaxCriminalPoints());
        var stars = CurrentCriminalStars();
        if (stars == before) return;

        Events.RaiseEvent<PoliceStarsChangeEvent>(new(stars, false));
        if (starsTrackingIds.TryGetValue(stars, out var tracked)) gameplayTrackingManager.TrackEvent(tracked, 1);
        if (stars > before) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.GetPoliceStars, stars - before);
        else brawlScoreManager.StopBrawl();
    }

    public void ResetCriminalPoints(bool sendStatistics)
    {
        if (sendStatistics) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.ResetPoliceRate, CurrentCriminalStars());
        (currentCriminalPoints, charge) = (0, null);
        hits.Clear();
        zeroStarsCriminalPointDecreaseTimer = 0;
        brawlScoreManager.StopBrawl();
        Events.RaiseEvent<PoliceStarsChangeEvent>(new(CurrentCriminalStars(), false));
    }

    public bool LooksAway { get; private set; }

    public void ToggleFreezeCriminalPoints(bool status)
    {
        if (status) ResetCriminalPoints(sendStatistics: false);
        LooksAway = status;
    }

    /// <summary>Tells the player once why an officer ignores him. Otherwise it would look like a fault.</summary>
    private void Excuse()
    {
        if (!isExcused) commonGameUIController.CreateInGameLocalisationMessage(ExcuseKey, MessageType.Undefined, null, 0);
        isExcused = true;
    }

    protected override void OnCheck() => Require(criminalCurve.Keys.Length > 1);

    protected override void OnFrame()
    {
        var stars = CurrentCriminalStars();
        if (currentCriminalPoints > 0 && IsForgotten(stars))
        {
            ghosts.RemoveAllGhost();
            return;
        }
        if (stars < 1) return;

        if (IsDue(ref nextSearchTime, updateSearchDelay)) ScanPlayerNearCops();
        Pursue(spawnSetByStarsArray[stars]);
        if (IsDue(ref nextDrawCirclesTime, circlesDrawDelay))
        {
            mapManager.SetMapIconCircle(playerManager.GetPlayerID(), searchCriminalPosition, searchPlayerRadius, searchPlayerColor);
            DrawNearCopsMapCircles();
        }
        ghosts.MoveGhost(moveSpeedGhost * Time.Delta, nearCopsRadius, searchPlayerColor, smartCarManager, hasRoom);
        battlefieldManager.RegisterSource(playerManager.GetPlayerID(), BfSourceType.PlayerPoliceAttention,
            playerManager.GetPlayerPosition(), battlefieldRangeCurve[stars]);
    }

    /// <summary>Lets the points run out. True when the player is not wanted any more: he has died, or has stayed out of the search for long enough.</summary>
    private bool IsForgotten(int stars)
    {
        if (playerManager.GetPlayerHP() <= 0)
        {
            ResetCriminalPoints(sendStatistics: false);
            return true;
        }

        if (stars != 0) zeroStarsCriminalPointDecreaseTimer = 0;
        else if ((zeroStarsCriminalPointDecreaseTimer += Time.Delta * zeroStarsCriminalPointDecreaseSpeed) >= 1)
        {
            currentCriminalPoints--;
            zeroStarsCriminalPointDecreaseTimer = 0;
        }

        var inside = PlayerInSearchRadius();
        if (inside != playerInSearchRadius) Events.RaiseEvent<PolicePlayerInSearchRadiusEvent>(new(0, inside));
        playerInSearchRadius = inside;
        if (inside) resetCriminalTime = Time.Now + resetCriminalPointsDelay;
        if (Time.Now <= resetCriminalTime) return false;
        ResetCriminalPoints(sendStatistics: true);
        return true;
    }

    public float TimeToHide => Maths.Clamp(resetCriminalTime - Time.Now, 0, resetCriminalPointsDelay);

    /// <summary>The police also forget him after his death. They cannot rely on his health, which may rise again while he is dead.</summary>
    private void BeginAnew()
    {
        if (currentCriminalPoints == 0) return;
        ResetCriminalPoints(sendStatistics: false);
        ghosts.RemoveAllGhost();
    }

    private void SearchAround(Vector3 place)
    {
        searchCriminalPosition = place;
        resetCriminalTime = Time.Now + resetCriminalPointsDelay;
    }

    /// <param name="inCars">Only those who come by car count.</param>
    private bool PoliceNear(Vector3 place, bool inCars = false)
    {
        foreach (var holder in policemansHolders)
            if ((holder.MovesSearch || !inCars) && Count(holder, null, place, nearCopsRadius) > 0) return true;
        return false;
    }

    /// <summary>The search follows the player while a police car is near him. Officers on foot do not count, because he could not leave them behind.</summary>
    private void ScanPlayerNearCops()
    {
        var player = playerManager.GetPlayerPosition();
        if (PoliceNear(player, inCars: true)) SearchAround(player);
    }

    /// <summary>Whether the time has come. If so, the next time is set.</summary>
    private static bool IsDue(ref float next, float delay)
    {
        if (Time.Now <= next) return false;
        next = Time.Now + delay;
        return true;
    }
}
