namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Crimes become points, points become stars, and stars a search: around the last crime, or around the player where police
/// cars see him, for as long as he stays inside it.
/// </summary>
[PostResolveDependency(typeof(IDatabaseManager), typeof(ISectorManager), typeof(IRoadManager), typeof(ILoadSceneManager))]
public sealed partial class PoliceManager : Announcer<PoliceEvent, PoliceEventParametrs>, IPoliceManager
{
    private static readonly Dictionary<int, TrackingId> starsTrackingIds = new()
    {
        [1] = TrackingId.PoliceStar1, [2] = TrackingId.PoliceStar2, [3] = TrackingId.PoliceStar3, [4] = TrackingId.PoliceStar4, [5] = TrackingId.PoliceStar5,
    };

    private const float TimeToRead = 5;

    /// <summary>Metres from a helicopter.</summary>
    private const float
        HelicopterReach = 60, // its guns reach him
        SightOfLowFlyer = 120, // its pilot sees him fly between the houses
        OpenSky = 220; // its pilot sees him high up

    /// <summary>With so many metres of air below him, nothing hides him from anybody.</summary>
    private const float HighUp = 40;

    /// <summary>Up to so many stars they soon let him go. With each one more they search so much wider.</summary>
    internal const int Trifles = 2;
    private const float Wider = 0.25f;

    private const float EyeHeight = 1.6f;

    /// <summary>Metres. So near to an officer there is no hiding.</summary>
    private const float AtHand = 5;

    /// <summary>As far as this from a crime, people tell the police where he is.</summary>
    private const float Witnessed = 125;

    /// <summary>Metres from where he was seen last. Within them, in the open street, he has neither gone away nor hidden.</summary>
    private const float RoundTheCorner = 70;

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

    /// <summary>Stars by points: one key for each star, the second at the first star.</summary>
    internal Curve criminalCurve = Curve.Linear((0, 0), (1000, 5));
    internal Curve battlefieldRangeCurve = Curve.Linear((0, 0), (5, 15));
    internal float nearCopsRadius = 40, searchPlayerRadius = 125;

    /// <summary>The least metres around the place where a driver was seen in which they search.</summary>
    internal float searchDriverRadius;
    internal Colour searchPlayerColor = new(0, 0, 1);

    /// <summary>What hides the player.</summary>
    internal LayerMask wallLayer;

    /// <summary>As far as this, in metres, officers see him who is on foot, and those in cars him who drives what they look out for.</summary>
    internal float sightOfWalker = 40, sightOfDriver = 90;

    internal float circlesDrawDelay = 0.1f, updateSearchDelay = 0.5f, sendCopsActivationDelay = 1, resetCriminalPointsDelay = 30;
    internal float zeroStarsCriminalPointDecreaseSpeed = 0.2f;

    /// <summary>Metres from where they search.</summary>
    internal float soonForgottenBeyond = float.PositiveInfinity;

    private readonly List<Policeman> copsTemp = new(50);
    private readonly Dictionary<int, IBaseNPCPresenter> people = [];
    private List<CriminalAction> criminalActions = [];
    private int currentCriminalPoints;
    private Vector3 searchCriminalPosition;
    private float nextCopsActivationTime = float.MinValue, nextDrawCirclesTime = float.MinValue, nextSearchTime = float.MinValue;
    private float resetCriminalTime = float.MinValue, zeroStarsCriminalPointDecreaseTimer;
    private bool playerInSearchRadius, hasLeftSearch, isExcused, isInTheOpen;
    private Trail trail = null!;
    private string? charge;

    /// <summary>0 for what is no more than a trifle.</summary>
    private int Zeal => Math.Max(0, CurrentCriminalStars() - Trifles);

    private float SearchRadius => (trail.IsSoughtAtWheel && IsCarDescribed ? MathF.Max(searchPlayerRadius, searchDriverRadius) : searchPlayerRadius) * (1 + Zeal * Wider);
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
        if (CurrentCriminalStars() > 0 && IsIDCop(byID)) trail.See(smartHelicopterManager.IsIDPoliceman(byID) ? Eyes.InAir : smartCarManager.IsIDPoliceman(byID) ? Eyes.InCar : Eyes.OnFoot);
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
        var crime = criminalActions.Find(action => action.CriminalType == criminalType);
        var points = crime?.CriminalPoints ?? 0;
        if (points >= 1) CallPolice(positionCriminal);

        var isOfficer = IsIDCop(injuredID);
        if (isOfficer && LooksAway) Excuse();
        if (isOfficer)
            // Any touch of an officer makes him wanted.
            points = CurrentCriminalStars() == 0 ? FirstStarPoints - currentCriminalPoints + 1 : points * (crime?.PolicemanMultiplier ?? 0);
        else if (IsMinded(criminalType, positionCriminal))
        {
            // A shot into the air weighs nothing by itself, but here they know where to look.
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

    /// <summary>An officer who gives no answer at all seems broken.</summary>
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
        battlefieldManager.RegisterSource(playerManager.GetPlayerID(), BfSourceType.PlayerPoliceAttention, playerManager.GetPlayerPosition(), battlefieldRangeCurve[stars]);
    }

    /// <summary>Points fade, and end with the player's life or with the time he stayed out of the search.</summary>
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
        // Officers do not forget somebody whom they see: hiding begins when the last one has lost him.
        if (inside || IsPlayerSeenFromCar() || IsPlayerChasedOnFoot() || IsPlayerChasedFromAir()) resetCriminalTime = Time.Now + resetCriminalPointsDelay;
        // Time runs twice as fast for whoever has come far away with a trifle: on an empty road it would be long. It is too easily done in the air.
        else if (Zeal == 0 && !IsFlying && Vector3.Distance(playerManager.GetPlayerPosition(), searchCriminalPosition) > soonForgottenBeyond && !isInTheOpen) resetCriminalTime -= Time.Delta;
        if (Time.Now <= resetCriminalTime) return false;
        ResetCriminalPoints(sendStatistics: true);
        return true;
    }

    public float TimeToHide => MathF.Max(0, resetCriminalTime - Time.Now);

    /// <summary>Wounds close on the dead too, so his health alone does not always tell that he died.</summary>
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

    /// <summary>Somebody has called them, and seen where he went.</summary>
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

    /// <summary>Small things only by the officer before whose eyes they happen. The first star for any other is also due to one who sees it from farther off.</summary>
    private bool IsMinded(Criminal crime, Vector3 place) => crime is Criminal.StealVehicle or Criminal.Vandalise ? IsWitnessed(place, nearCopsRadius)
        : PoliceNear(place) || CurrentCriminalStars() == 0 && IsWitnessed(place, sightOfWalker);

    /// <summary>An officer as near as this looks that way, and nothing is between them.</summary>
    private bool IsWitnessed(Vector3 place, float reach)
    {
        foreach (var holder in policemansHolders)
        {
            holder.GetAlivePolicemansPositions(copsTemp);
            foreach (var ((_, from, rotation), _) in copsTemp)
                if (Vector3.Distance(from, place) < reach && Vector3.Dot(Vector3.Transform(Vector3.UnitZ, rotation), place - from) > 0 && IsInView(from, place)) return true;
        }
        return false;
    }

    /// <summary>Police cars next to the player draw the search around him. Only who sees him knows where he is, does not forget him, and tells the others.</summary>
    private void ScanPlayerNearCops()
    {
        var (player, isDriving) = (playerManager.GetPlayerPosition(), playerManager.IsPlayerCarDrive());
        trail.IsHighUp = player.Y > HighUp && !Physics.Ray(player, -Vector3.UnitY, HighUp, out _, new(wallLayer));
        isInTheOpen = !isDriving && playerManager.GetPlayerVelocity().Length() < Trail.Passing && Vector3.Distance(player, PlaceLastSeen) < RoundTheCorner
            && trafficManager.TryGetNearestRoadPoint(player, out var lane) && Vector3.Distance(lane.Point, player) < sightOfWalker && IsInView(lane.Point, player);
        trail.CountCorners(IsFlying);
        if (!IsPlayerSeen() && (!isDriving || playerManager.GetPlayerVelocity().Length() < Trail.Passing)) MeetFaceToFace(player);
        if (IsSeenOnFoot(player)) trail.See(Eyes.OnFoot);
        if (CurrentSet.HelicoptersMaxCount > 0 && IsSeenFrom(smartHelicopterManager, PolicemanType.Helicopter, trail.IsHighUp ? OpenSky : IsFlying ? SightOfLowFlyer : HelicopterReach, player)) trail.See(Eyes.InAir);
        var (isNear, isSeen) = (false, false);
        foreach (var holder in policemansHolders)
        {
            if (!holder.IsMotorised || Count(holder, null, player, nearCopsRadius) == 0) continue;
            isNear = true;
            // Also a patrol that is about something else: as long as it drives beside him he does not get out of the search, and is told why.
            isSeen |= IsSeenFrom(holder, PolicemanType.Car, nearCopsRadius, player);
        }
        if (isNear) SearchAround(player);
        isSeen |= IsSeenFrom(smartCarManager, PolicemanType.Car, !isDriving ? sightOfWalker : IsCarDescribed ? sightOfDriver : recogniseCarRadius, player);
        if (isSeen) trail.See(Eyes.InCar);
        // A car that flees is soon streets away from where it was met. For worse crimes he is also followed on foot and round a corner, from cars and
        // from the air.
        if (isDriving && (isSeen || trail.IsPointedOut || IsPlayerSeenHighUp()) || Zeal > 0 && trail.IsForeseen(Eyes.InCar | Eyes.InAir)) SearchAround(player);
    }

    private bool IsSeenOnFoot(Vector3 player)
    {
        npcManager.GetPresenters(people);
        // A car that passes is gone before he has told anybody.
        var reach = playerManager.IsPlayerCarDrive() && !IsCarDescribed ? recogniseRadius : sightOfWalker;
        foreach (var (id, one) in people)
        {
            var place = one.GetTransform().Position;
            var way = player - place;
            if (way.Length() > reach || !npcManager.IsNPCAlive(id)) continue;
            if (way.Length() < AtHand && IsOn(FractionType.Police, id) || (npcManager.IsPolicemanAfterPlayer(id) || IsSoldierAfterPlayer(id)) && IsInView(place, player)) return true;
        }
        return false;
    }

    /// <summary>The guards of a fort tell the police whom they shoot at.</summary>
    private bool IsSoldierAfterPlayer(int id) =>
        npcManager.IsFightingPlayer(id) && IsOn(FractionType.Army, id);

    private bool IsOn(FractionType wanted, int id) => npcManager.GetModule<IFractionEntityContainer>() is { } sides && sides.TryGetEntityFraction(id, out var side) && side == wanted;

    private bool IsSeenFrom(IPolicemanHolder holder, PolicemanType kind, float reach, Vector3 player)
    {
        holder.GetAlivePolicemansPositions(copsTemp);
        foreach (var cop in copsTemp)
            if (cop.Entity == kind && Vector3.Distance(cop.IdPosition.pos, player) < reach && IsInView(cop.IdPosition.pos, player)) return true;
        return false;
    }

    /// <summary>Walls and roofs hide him, and so does water.</summary>
    private bool IsInView(Vector3 from, Vector3 player)
    {
        var way = player - from;
        return !playerManager.IsUnderWater() && !Physics.Ray(from + Vector3.UnitY * EyeHeight, way, way.Length(), out _, new(wallLayer));
    }

    /// <summary>Whether the time has come; the next one is set then.</summary>
    private static bool IsDue(ref float next, float delay)
    {
        if (Time.Now <= next) return false;
        next = Time.Now + delay;
        return true;
    }
}
