namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Crimes give points, and points give stars. With a star, the police search an area around the last crime, or around the player while
/// police cars see him. They forget him when he has stayed out of that area for long enough.
/// </summary>
[PostResolveDependency(typeof(IDatabaseManager), typeof(ISectorManager), typeof(IRoadManager), typeof(ILoadSceneManager))]
public sealed partial class PoliceManager : Announcer<PoliceEvent, PoliceEventParametrs>, IPoliceManager
{
    private static readonly Dictionary<int, TrackingId> starsTrackingIds = new()
    {
        [1] = TrackingId.PoliceStar1, [2] = TrackingId.PoliceStar2, [3] = TrackingId.PoliceStar3, [4] = TrackingId.PoliceStar4, [5] = TrackingId.PoliceStar5,
    };

    private const float TimeToRead = 5;

    /// <summary>Metres from a helicopter to the player.</summary>
    private const float
        HelicopterReach = 60, // its guns reach him
        SightOfLowFlyer = 120, // its pilot sees him fly between the houses
        OpenSky = 220; // its pilot sees him high up

    /// <summary>Metres above the ground from which on everybody can see the player.</summary>
    private const float HighUp = 40;

    /// <summary>The number of stars up to which the player's crimes are small, so that the police soon forget him.</summary>
    internal const int Trifles = 2;

    /// <summary>The share by which the search grows with each star above <see cref="Trifles"/>.</summary>
    private const float Wider = 0.25f;

    private const float EyeHeight = 1.6f;

    /// <summary>Metres. Nobody can hide from an officer who is nearer than this.</summary>
    private const float AtHand = 5;

    /// <summary>Metres from a crime within which people tell the police where the player is.</summary>
    private const float Witnessed = 125;

    /// <summary>Metres from the place where the player was last seen. If he stands in the open street within them, he does not count as hidden.</summary>
    private const float RoundTheCorner = 70;

    /// <summary>
    /// Seconds in which all hits that one victim takes are one crime. If each drop of a stream counted, an officer who freezes would bring more stars
    /// than one who is hit by a rocket.
    /// </summary>
    private const float OneHit = 0.19f;

    private const string ChargeOfOfficer = "Crime/Officer", ExcuseKey = "Police/LooksAway";

    [Inject] private IPolicemanHolder[] policemansHolders = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IRuntimeGeneratorID idGenerator = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    /// <summary>The number of stars, depending on the points. It has a key for each star; the second key is the first star.</summary>
    internal Curve criminalCurve = Curve.Linear((0, 0), (1000, 5));
    internal Curve battlefieldRangeCurve = Curve.Linear((0, 0), (5, 15));
    internal float nearCopsRadius = 40, searchPlayerRadius = 125;

    /// <summary>The least radius of the search in metres, around the place where a driver was seen.</summary>
    internal float searchDriverRadius;
    internal Colour searchPlayerColor = new(0, 0, 1);

    /// <summary>Things that hide the player.</summary>
    internal LayerMask wallLayer;

    /// <summary>Metres within which officers see the player.</summary>
    internal float
        sightOfWalker = 40, // while he is on foot
        sightOfDriver = 90; // from a car, while he drives one that they look for

    internal float circlesDrawDelay = 0.1f, updateSearchDelay = 0.5f, sendCopsActivationDelay = 1;

    /// <summary>Seconds after which the police give up, while the player is outside the search and out of sight of all officers.</summary>
    internal float resetCriminalPointsDelay = 30;

    internal float zeroStarsCriminalPointDecreaseSpeed = 0.2f;

    /// <summary>Metres from the middle of the search beyond which the police forget small crimes sooner.</summary>
    internal float soonForgottenBeyond = float.PositiveInfinity;

    private readonly List<Policeman> copsTemp = new(50);
    private readonly Dictionary<int, IBaseNPCPresenter> people = [];

    /// <summary>When the last hit of each victim counted.</summary>
    private readonly Dictionary<int, float> hits = [];

    private List<CriminalAction> criminalActions = [];
    private int currentCriminalPoints;
    private Vector3 searchCriminalPosition;
    private float nextCopsActivationTime = float.MinValue, nextDrawCirclesTime = float.MinValue, nextSearchTime = float.MinValue;
    private float resetCriminalTime = float.MinValue, zeroStarsCriminalPointDecreaseTimer;
    private bool playerInSearchRadius, hasLeftSearch, isExcused, isInTheOpen;
    private Trail trail = null!;
    private string? charge;

    /// <summary>The stars for serious crimes: 0 while all crimes are small.</summary>
    private int Zeal => Math.Max(0, CurrentCriminalStars() - Trifles);

    private float SearchRadius =>
        (trail.IsSoughtAtWheel && IsCarDescribed ? MathF.Max(searchPlayerRadius, searchDriverRadius) : searchPlayerRadius) * (1 + Zeal * Wider);
    private bool IsFlying => currentActorProcessor.GetCurrentActor() is IHelicopterPlayerActor or IAircraftPlayerActor;
    private int FirstStarPoints => (int)criminalCurve.Keys[1].Time;

    public void PostResolved()
    {
        currentCriminalPoints = 0;
        trail = new(playerManager, () => Zeal);
        criminalActions = databaseManager.GetAllInfoByType<CriminalAction>();
        PreparePursuit();
        playerManager.AddListener<PlayerRessurectEvent>(_ => BeginAnew(), EventContextType.Scene);
    }

    public int CurrentCriminalStars() => (int)MathF.Floor(criminalCurve[currentCriminalPoints]);
    public int MaxCriminalStars() => (int)MathF.Floor(criminalCurve.Last.Value);
    public int CurrentCriminalPoints() => currentCriminalPoints;
    public int MaxCriminalPoints() => (int)MathF.Floor(criminalCurve.Last.Time);
    public string? Charge => CurrentCriminalStars() > 0 ? charge : null;
    public string? NewestCharge => trail.SinceStar < TimeToRead ? Charge : null;
    public Vector3 SearchCriminalPosition() => searchCriminalPosition;
    public Vector3 PlaceLastSeen => trail.Place;
    public bool IsPlayerSeen() => trail.IsHot;
    public bool IsPlayerSeenFromCar() => trail.IsInView(Eyes.InCar);
    public bool IsPlayerChasedOnFoot() => trail.IsInView(Eyes.OnFoot);
    public bool IsPlayerChasedFromAir() => trail.IsInView(Eyes.InAir);
    public bool IsPlayerSeenHighUp() => trail.IsHighUp && (trail.IsPointedOut || IsPlayerChasedFromAir());
    public bool IsCarDescribed => trail.IsCarDescribed;
    public int CornersLeft => trail.CornersLeft;

    public void PlayerIsHit(int byID)
    {
        if (CurrentCriminalStars() > 0 && IsIDCop(byID))
            trail.See(smartHelicopterManager.IsIDPoliceman(byID) ? Eyes.InAir : smartCarManager.IsIDPoliceman(byID) ? Eyes.InCar : Eyes.OnFoot);
    }

    public bool PlayerInSearchRadius() => Vector3.Distance(playerManager.GetPlayerPosition(), searchCriminalPosition) < SearchRadius;

    public bool HasSwumAway => hasLeftSearch && currentActorProcessor.GetCurrentActor() is ISwimmingPlayerActor;

    public bool IsIDCop(int ID)
    {
        foreach (var holder in policemansHolders)
            if (holder.IsIDPoliceman(ID)) return true;
        return false;
    }

    public void PlayerCreateCriminal(Criminal criminalType, int injuredID, Vector3 positionCriminal)
    {
        if (criminalType is Criminal.RangeHitNPC or Criminal.RangeHitCar)
        {
            if (hits.TryGetValue(injuredID, out var last) && Time.Now - last < OneHit) return;
            hits[injuredID] = Time.Now;
        }
        var crime = criminalActions.Find(action => action.CriminalType == criminalType);
        var points = crime?.CriminalPoints ?? 0;
        if (points >= 1) CallPolice(positionCriminal);

        var isOfficer = IsIDCop(injuredID);
        if (isOfficer && LooksAway) Excuse();
        if (isOfficer)
            // Any attack on an officer brings the first star.
            points = CurrentCriminalStars() == 0 ? FirstStarPoints - currentCriminalPoints + 1 : points * (crime?.PolicemanMultiplier ?? 0);
        else if (IsMinded(criminalType, positionCriminal))
        {
            // Some crimes, such as a shot into the air, have no points of their own. Near the police even they bring a star.
            CallPolice(positionCriminal);
            points = points < FirstStarPoints && CurrentCriminalStars() < 1 ? FirstStarPoints : points * (crime?.NearPolicemanMultiplier ?? 0);
        }
        var stars = CurrentCriminalStars();
        ChangeCriminalPoints(points);
        if (CurrentCriminalStars() <= stars) return;
        charge = isOfficer ? ChargeOfOfficer : crime?.ChargeKey;
        trail.BeginAnew();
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
            mapManager.SetMapIconCircle(playerManager.GetPlayerID(), searchCriminalPosition, SearchRadius, searchPlayerColor);
            DrawNearCopsMapCircles();
        }
        MoveGhosts();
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

        trail.Follow();
        var inside = PlayerInSearchRadius();
        if (inside != playerInSearchRadius) Events.RaiseEvent<PolicePlayerInSearchRadiusEvent>(new(0, inside));
        (playerInSearchRadius, hasLeftSearch) = (inside, !inside && (playerInSearchRadius || hasLeftSearch));
        // Officers do not forget a player whom they see. The time begins when the last one has lost him.
        if (inside || IsPlayerSeenFromCar() || IsPlayerChasedOnFoot() || IsPlayerChasedFromAir()) resetCriminalTime = Time.Now + resetCriminalPointsDelay;
        // Far away from a small crime the time runs twice as fast, because hiding on an empty road would be boring. Not in the air, where it is too easy.
        else if (Zeal == 0 && !IsFlying && Vector3.Distance(playerManager.GetPlayerPosition(), searchCriminalPosition) > soonForgottenBeyond && !isInTheOpen)
            resetCriminalTime -= Time.Delta;
        if (Time.Now <= resetCriminalTime) return false;
        ResetCriminalPoints(sendStatistics: true);
        return true;
    }

    public float TimeToHide => MathF.Max(0, resetCriminalTime - Time.Now);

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

    /// <summary>Lets people call the police. If the player is near enough, they also tell where he went.</summary>
    private void CallPolice(Vector3 place)
    {
        SearchAround(place);
        var player = playerManager.GetPlayerPosition();
        trail.Place = Vector3.Distance(place, player) < Witnessed ? player : place;
    }

    private bool PoliceNear(Vector3 place)
    {
        foreach (var holder in policemansHolders)
            if (Count(holder, null, place, nearCopsRadius) > 0) return true;
        return false;
    }

    /// <summary>
    /// Whether the police react to a crime. Small ones have to happen before an officer's eyes. For others an officer nearby is enough, or, for the first
    /// star, one who sees it from farther away.
    /// </summary>
    private bool IsMinded(Criminal crime, Vector3 place) => crime is Criminal.StealVehicle or Criminal.Vandalise ? IsWitnessed(place, nearCopsRadius)
        : PoliceNear(place) || CurrentCriminalStars() == 0 && IsWitnessed(place, sightOfWalker);

    /// <summary>Whether an officer within this distance looks that way, with nothing in between.</summary>
    private bool IsWitnessed(Vector3 place, float reach)
    {
        foreach (var holder in policemansHolders)
        {
            holder.GetAlivePolicemansPositions(copsTemp);
            foreach (var ((_, from, rotation), _) in copsTemp)
                if (Vector3.Distance(from, place) < reach && Vector3.Dot(Vector3.Transform(Vector3.UnitZ, rotation), place - from) > 0 && IsInView(from, place))
                    return true;
        }
        return false;
    }

    /// <summary>
    /// Finds out who sees the player. Police cars beside him move the search to him. Only officers who see him know where he is, and tell the others.
    /// </summary>
    private void ScanPlayerNearCops()
    {
        var (player, isDriving) = (playerManager.GetPlayerPosition(), playerManager.IsPlayerCarDrive());
        trail.IsHighUp = player.Y > HighUp && !Physics.Ray(player, -Vector3.UnitY, HighUp, out _, new(wallLayer));
        isInTheOpen = !isDriving && playerManager.GetPlayerVelocity().Length() < Trail.Passing && Vector3.Distance(player, PlaceLastSeen) < RoundTheCorner
            && trafficManager.TryGetNearestRoadPoint(player, out var lane) && Vector3.Distance(lane.Point, player) < sightOfWalker
            && IsInView(lane.Point, player);
        trail.CountCorners(IsFlying);
        if (!IsPlayerSeen() && (!isDriving || playerManager.GetPlayerVelocity().Length() < Trail.Passing)) MeetFaceToFace(player);
        if (IsSeenOnFoot(player)) trail.See(Eyes.OnFoot);
        if (CurrentSet.HelicoptersMaxCount > 0 && IsSeenFrom(smartHelicopterManager, PolicemanType.Helicopter,
            trail.IsHighUp ? OpenSky : IsFlying ? SightOfLowFlyer : HelicopterReach, player)) trail.See(Eyes.InAir);
        var (isNear, isSeen) = (false, false);
        foreach (var holder in policemansHolders)
        {
            if (!holder.IsMotorised || Count(holder, null, player, nearCopsRadius) == 0) continue;
            isNear = true;
            // All police cars count, not only those that are after him. While one drives beside him he cannot leave the search, so he is also shown why.
            isSeen |= IsSeenFrom(holder, PolicemanType.Car, nearCopsRadius, player);
        }
        if (isNear) SearchAround(player);
        isSeen |= IsSeenFrom(smartCarManager, PolicemanType.Car, !isDriving ? sightOfWalker : IsCarDescribed ? sightOfDriver : recogniseCarRadius, player);
        if (isSeen) trail.See(Eyes.InCar);
        // The search follows a car that flees, because it is soon streets away. For serious crimes the search also follows a player on foot, and round
        // corners, as long as cars or helicopters have just seen him.
        if (isDriving && (isSeen || trail.IsPointedOut || IsPlayerSeenHighUp()) || Zeal > 0 && trail.IsForeseen(Eyes.InCar | Eyes.InAir)) SearchAround(player);
    }

    private bool IsSeenOnFoot(Vector3 player)
    {
        npcManager.GetPresenters(people);
        // An unknown car that passes an officer is only recognised from nearby.
        var reach = playerManager.IsPlayerCarDrive() && !IsCarDescribed ? recogniseRadius : sightOfWalker;
        foreach (var (id, one) in people)
        {
            var place = one.GetTransform().Position;
            var way = player - place;
            if (way.Length() > reach || !npcManager.IsNPCAlive(id)) continue;
            if (way.Length() < AtHand && IsOn(FractionType.Police, id) || (npcManager.IsPolicemanAfterPlayer(id) || IsSoldierAfterPlayer(id))
                && IsInView(place, player)) return true;
        }
        return false;
    }

    /// <summary>Whether a soldier fights the player. Soldiers tell the police where he is.</summary>
    private bool IsSoldierAfterPlayer(int id) =>
        npcManager.IsFightingPlayer(id) && IsOn(FractionType.Army, id);

    private bool IsOn(FractionType wanted, int id) => npcManager.GetModule<IFractionEntityContainer>() is { } sides
        && sides.TryGetEntityFraction(id, out var side) && side == wanted;

    private bool IsSeenFrom(IPolicemanHolder holder, PolicemanType kind, float reach, Vector3 player)
    {
        holder.GetAlivePolicemansPositions(copsTemp);
        foreach (var ((_, place, _), entity) in copsTemp)
        {
            // A pilot sees whoever is below him, however high he flies.
            var from = entity == PolicemanType.Helicopter ? place with { Y = player.Y } : place;
            if (entity == kind && Vector3.Distance(from, player) < reach && IsInView(place, player)) return true;
        }
        return false;
    }

    /// <summary>Whether nothing hides the player: no wall, no roof and no water.</summary>
    private bool IsInView(Vector3 from, Vector3 player)
    {
        var way = player - from;
        return !playerManager.IsUnderWater() && !Physics.Ray(from + Vector3.UnitY * EyeHeight, way, way.Length(), out _, new(wallLayer));
    }

    /// <summary>Whether the time has come. If so, the next time is set.</summary>
    private static bool IsDue(ref float next, float delay)
    {
        if (Time.Now <= next) return false;
        next = Time.Now + delay;
        return true;
    }
}
