/*
 * Runs a cycle of states, one in each frame: Prepare sorts the road points by sector, then the
 * code reads the active sectors, sends helicopters while the police want them, and removes an old
 * one before it reads the sectors again. Spawn picks a crew and a street for SpawnSmartHelicopter,
 * which looks for free sky and passes a finished status to AddVehicleControl. Hold pairs the
 * vehicle with an autopilot of its own, and OnAdded starts that autopilot. In OnStep the autopilot
 * steers first and the vehicle moves after it.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Sends the police helicopters. They appear high above a street near the player, and leave when the police have forgotten him.</summary>
[PostResolveDependency(typeof(ISectorManager), typeof(IRoadManager), typeof(IPoolManager), typeof(IDatabaseManager))]
public sealed class SmartHelicopterManager : VehicleOwner<SmartHelicopterManager.HelicopterContainer>, ISmartHelicopterManager
{
    /// <summary>
    /// Used both for the height at which a helicopter appears and for the height at which its
    /// autopilot hovers, so a change moves both.
    /// </summary>
    private const float HelicopterHeightAbovePlayer = 10;

    private readonly RandomSource random = new(56);

    internal Template complexHelicopterPresenterPrefab = null!, npcPresenterPrefab = null!;

    /// <summary>The layers of things that must not be where a helicopter appears.</summary>
    internal LayerMask helicopterBoxCastLayerMask;

    /// <summary>Metres of free space that a new helicopter needs.</summary>
    internal Vector3 helicopterBoxCastSize = new(14, 8, 14);

    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private IFactManager factManager = null!;

    /// <summary>
    /// Prepare adds a sector only together with its first point, so no list in here is empty and
    /// Spawn can pick from each.
    /// </summary>
    private readonly Dictionary<int, List<RoadPoint>> sectorsToSpawnPoints = [];
    private readonly List<int> currentActiveSectors = [], currentActiveSectorsWithRoads = [];
    private SmartHelicopterManagerState currentState;
    /// <summary>
    /// Extra metres for the next try. It belongs to the manager and not to a place, so after a
    /// blocked try the next one starts higher even above another street.
    /// </summary>
    private float additionalHeightOffset;

    /// <summary>
    /// The state field starts as Inactive, for which OnFrame has no case, so the cycle stands still
    /// until PostResolved chooses Prepare.
    /// </summary>
    private enum SmartHelicopterManagerState
    {
        Inactive = 0,
        TimedTransition = 1,
        Prepare = 2,
        ReadSectors = 3,
        RemoveOldHelicopters = 5,
        SpawnHelicopter = 6,
    }

    public override void PostResolved()
    {
        base.PostResolved();
        // The prefab must be set by now, and nothing may be spawned earlier, because
        // SpawnSmartHelicopter hires through Crew.
        Crew = new(context, npcPresenterPrefab);
        currentState = SmartHelicopterManagerState.Prepare;
    }

    public int GetActiveHelicoptersCount() => Held.Count;

    /// <summary>The id, or −1 if there is no room in the sky.</summary>
    public int SpawnSmartHelicopter(string helicopterId, IReadOnlyList<string> npcIds, Vector3 position, Quaternion rotation)
    {
        // Refused before the sky is checked, so such a call does not raise additionalHeightOffset.
        if (helicopterId == "" || npcIds.Count == 0) return -1;
        var info = databaseManager.GetInfo<HelicopterInfo>(helicopterId);
        // The player's height is added to that of the street. With the street at 2, the player at
        // 20 and no offset, the place is at 2 + 20 + 10 = 32. A player below 0 counts as 0, so a
        // dive does not pull the place down.
        var place = position + Vector3.UnitY * (MathF.Max(playerManager.GetPlayerPosition().Y, 0) + HelicopterHeightAbovePlayer + additionalHeightOffset);
        // Lifted by half its height, the box stands on the place and does not reach below it.
        if (!Physics.IsFree(Form.Box(place + Vector3.UnitY * (helicopterBoxCastSize.Y / 2), helicopterBoxCastSize), new(helicopterBoxCastLayerMask)))
        {
            // With the default box, 8 metres high, blocked tries in a row add 4, 8 and then 12
            // metres, until one finds free sky.
            additionalHeightOffset += helicopterBoxCastSize.Y / 2;
            return -1;
        }
        additionalHeightOffset = 0;
        // Comes after the check for room, so a blocked try is not reported as a helicopter.
        policeManager.OnPoliceHelicopterSpawn();
        var status = VehicleStatus.Create(info, idGenerator.GetUniqueID(), place, rotation, DrawPalette(info, random));
        status.NpcStatus = Crew!.Hire(npcIds);
        AddVehicleControl(status);
        return status.VehicleID;
    }

    /// <summary>
    /// Looks for the helicopter before and after the hit. Only if it was held before and is gone
    /// afterwards did this hit finish it, and only then does the player score. Without the first
    /// look, a hit on an id that is not held here would score too.
    /// </summary>
    public override void Hit(HitParams hitParams)
    {
        if (Find(hitParams.OwnerId) is null) return;
        base.Hit(hitParams);
        if (Find(hitParams.OwnerId) is null && hitParams.OtherId == playerManager.GetPlayerID())
            brawlScoreManager.OnBrawlAction(BrawlActionTypes.PoliceHelicopter);
    }

    /// <summary>The player cannot get into a helicopter that is in the sky.</summary>
    public override bool IsPlayerCanGetInVehicle(int id) => false;
    public override bool IsIgnoreStatusEffect(int id, string effectType) => true;
    public override int GetNpcCount() => 0;

    /// <summary>No balloon can hold a helicopter that flies.</summary>
    public override void AttachAerostat(int targetID, Vector3 worldAttachPoint) { }
    public bool MakePolicemanActive(int ID) => false;

    /// <summary>
    /// Takes the id of a helicopter, not of a person. One police officer aboard is enough. Empty
    /// seats are passed over, and an unknown id or a missing crew gives false.
    /// </summary>
    public bool IsIDPoliceman(int ID)
    {
        if (Find(ID)?.Status.NpcStatus is not { } people) return false;
        foreach (var occupant in people)
            if (occupant is { NPCInfo.Fraction: FractionType.Police }) return true;
        return false;
    }

    public void GetAlivePolicemansPositions(List<Policeman> positions)
    {
        // The caller's list is refilled, not extended, so whatever it held before is lost.
        positions.Clear();
        foreach (var helicopter in Held) VehicleUtils.FillPolicemansPositionsFromVehicle(positions, helicopter.Presenter, helicopter.Status);
    }

    protected override Template TemplateFor(VehicleStatus status) => complexHelicopterPresenterPrefab;

    protected override HelicopterContainer Hold(VehicleStatus status, IVehiclePresenter presenter)
    {
        // The cast demands that the prefab carries an IComplexHelicopterPresenter; any other
        // presenter throws here.
        var (helicopter, gun) = ((IComplexHelicopterPresenter)presenter,
            new NPCWeaponConfig { Weapon = databaseManager.GetInfo<WeaponInfo>(status.Info.MainGunWeaponName) });
        return new(status, helicopter, new(helicopter, policeManager, playerManager, helicopter.GetHelicopterVehicle(),
            npcShootManager, gun, status.VehicleID, HelicopterHeightAbovePlayer, helicopterBoxCastLayerMask));
    }

    protected override void OnAdded(HelicopterContainer helicopter)
    {
        helicopter.Status.EngineSoundID = soundManager.Play(((HelicopterInfo)helicopter.Info).BladeSound, helicopter.Transform, 0);
        // Until this call the autopilot's FixedUpdateProcess returns at once, and the helicopter
        // would get no steering.
        helicopter.Autopilot.Init();
    }

    protected override bool IsPoliceCar(HelicopterContainer helicopter) => true;

    protected override void CreditPlayer(HelicopterContainer helicopter)
    {
        base.CreditPlayer(helicopter);
        factManager.SendEvent(WreckOf(helicopter));
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.DestroyPoliceHelicopters, 1);
    }

    protected override void OnCheck()
    {
        Require(complexHelicopterPresenterPrefab is not null);
        Require(npcPresenterPrefab is not null);
    }

    protected override void OnFrame()
    {
        switch (currentState)
        {
            case SmartHelicopterManagerState.Prepare:
                Prepare();
                currentState = SmartHelicopterManagerState.ReadSectors;
                break;
            case SmartHelicopterManagerState.ReadSectors:
                ReadSectors();
                currentState = SmartHelicopterManagerState.SpawnHelicopter;
                break;
            // The state does not change while a helicopter is due, so a blocked try is repeated in
            // the next frame. The sectors are checked first, because Spawn cannot pick from an
            // empty list.
            case SmartHelicopterManagerState.SpawnHelicopter:
                // If there is no road nearby, the helicopter waits until the player has moved on.
                if (currentActiveSectorsWithRoads.Count == 0 || !policeManager.NeedSpawnPoliceHelicopter(out var due))
                    currentState = SmartHelicopterManagerState.RemoveOldHelicopters;
                else Spawn(due);
                break;
            case SmartHelicopterManagerState.RemoveOldHelicopters:
                RemoveOldHelicopters();
                currentState = SmartHelicopterManagerState.ReadSectors;
                break;
        }
        if (policeManager.CurrentCriminalStars() < 1) return;
        foreach (var helicopter in Held) mapManager.SetMapIcon(helicopter.Id, MapIconType.PoliceCar, helicopter.Presenter.GetPosition(), Quaternion.Identity);
    }

    protected override void OnStep()
    {
        // Goes backwards because a step can remove helicopters from Held.
        for (var i = Held.Count - 1; i >= 0; i--)
        {
            // One step may remove several. If three are held and the step at index 2 removes two,
            // one is left: index 1 is skipped here and index 0 still gets its turn.
            if (i >= Held.Count) continue;
            var helicopter = Held[i];
            // The autopilot sets the input that the vehicle's own step uses below, so this order
            // keeps the steering from lagging one step behind.
            helicopter.Autopilot.FixedUpdateProcess();
            // A helicopter may be hit by its own rocket.
            if (!Held.Contains(helicopter)) continue;
            ((IComplexHelicopterPresenter)helicopter.Presenter).GetHelicopterVehicle().FixedUpdateProcess();
            DrawShadow(helicopter);
        }
    }

    private void Prepare()
    {
        sectorsToSpawnPoints.Clear();
        for (var i = 0; i < roadManager.GetCountRoadPoints(RoadMapType.CAR); i++)
        {
            // Keeps points that are spawners and not parking places; a null point fails the
            // pattern too.
            if (roadManager.GetRoadPoint(i, RoadMapType.CAR) is not { Spawner: true, Parking: false } point) continue;
            var sector = sectorManager.GetSector(point.Point);
            if (!sectorsToSpawnPoints.TryGetValue(sector, out var points)) sectorsToSpawnPoints[sector] = points = [];
            points.Add(point);
        }
    }

    private void ReadSectors()
    {
        sectorManager.GetActiveSectors(currentActiveSectors);
        currentActiveSectorsWithRoads.Clear();
        foreach (var sector in currentActiveSectors)
            if (sectorsToSpawnPoints.ContainsKey(sector)) currentActiveSectorsWithRoads.Add(sector);
    }

    private void Spawn(CarForSpawn due)
    {
        var crew = new string[random.Range(1, 3)];
        // Each seat is drawn on its own, so the same name can come up twice.
        for (var i = 0; i < crew.Length; i++) crew[i] = random.Pick(due.NPCName);
        var point = random.Pick(sectorsToSpawnPoints[random.Pick(currentActiveSectorsWithRoads)]);
        SpawnSmartHelicopter(due.VehicleName, crew, point.Point, Quaternion.Identity);
    }

    private void RemoveOldHelicopters()
    {
        // With even one star left, no helicopter is removed, however far away it is.
        if (policeManager.CurrentCriminalStars() >= 1) return;
        foreach (var helicopter in Held)
        {
            if (questManager.IsIDQuestVehicle(helicopter.Id) || deliveryManager.IsDeliveredVehicle(helicopter.Id)
                || sectorManager.IsInActiveSector(helicopter.Presenter.GetPosition())) continue;
            Discard(helicopter.Id);
            // Discard changes the collection that this loop walks, so the loop must end. The next
            // removal comes three frames later at the earliest, after the other two states.
            return;
        }
    }

    public sealed class HelicopterContainer : HeldVehicle
    {
        internal HelicopterContainer(VehicleStatus status, IVehiclePresenter presenter, HelicopterAutopilotController autopilot) : base(status, presenter) =>
            Autopilot = autopilot;

        internal HelicopterAutopilotController Autopilot { get; }
    }
}
