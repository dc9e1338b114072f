/*
 * Takes the player into a metro station, lets him choose another on the map and brings him out
 * there. Check runs at a fixed interval and, while he is alive and not in the metro, looks for a
 * station whose bounds he stands in. Enter then marks him as in the metro and plays the entering
 * scene, whose end opens the map. The choice comes back through OnChangeStation, which closes the
 * map and lets him out, with a walking scene if the exit is free and directly if not. IsInMetro
 * spans this whole path, so a second entry can't begin before he has come out.
 */
using static Ostrel.Zelkor.Global.IconSortButtonType;

namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(IMapManager))]
public sealed class MetroManager : Behaviour, IMetroManager, IPostResolved
{
    /// <summary>
    /// Seconds between two calls of Check. ClearStairs adds the same value to blockedFor, so it
    /// must stay equal to the real interval.
    /// </summary>
    private const float SlowUpdateProcTime = 0.5f;

    /// <summary>A player on foot who waits beside the stairs is taken down.</summary>
    private const float
        Near = 8, // metres from the stairs
        Patience = 2.5f; // seconds

    /// <summary>The size of the stairs, in metres. They must be free for the way down.</summary>
    private static readonly Vector3 stairs = new(4.4f, 1.6f, 5);

    /// <summary>Half the size of the space that a person needs to come out, in metres.</summary>
    private static readonly Vector3 halfExtension = new(0.5f, 0.5f, 1);

    /// <summary>The size of the space on the pavement that the player comes out on, in metres.</summary>
    private static readonly Vector3 standing = new(1.2f, 1.6f, 1.2f);

    /// <summary>Marks that are hidden while the player chooses a station, because they would cover the stations.</summary>
    private static readonly List<MapIconType> pastimes =
    [
        MapIconType.WaitingVehicle, MapIconType.WaitingBoat, MapIconType.WaitingPlane, MapIconType.HelicopterPlace, MapIconType.TankPlace,
        MapIconType.Treadmill, MapIconType.JumpPad,
    ];

    internal TimelineController enterCutScene = null!, exitCutScene = null!;
    internal Icon? stationIcon;

    /// <summary>Things that keep the player from coming out in the usual way.</summary>
    internal LayerMask obstacles;

    /// <summary>Things that may block the stairs. They are taken away when somebody wants to go down.</summary>
    internal LayerMask vehicles;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ICutsceneUIController cutsceneUiController = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IMapUIController mapUiController = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;

    /// <summary>
    /// Shared by ClearStairs and ComeOut for their overlap queries, which can give back at most
    /// eight colliders. Both clear it after use, so that it keeps no reference to things that have
    /// left the world.
    /// </summary>
    private readonly Collider[] found = new Collider[8];
    /// <summary>
    /// Seconds for which the stairs have been blocked without a break, counted in whole intervals
    /// of Check.
    /// </summary>
    private float blockedFor;
    private SlowUpdateProc slowUpdate = null!;
    private MetroStation[] stations = [];
    /// <summary>
    /// Must be set before the entering scene ends, because OpenMetroMap centres its elements on it.
    /// </summary>
    private MetroStation? currentStation;
    /// <summary>
    /// Tells CloseMetroMap whether there is anything to undo.
    /// </summary>
    private bool isMapOpen;

    public bool IsInMetro { get; private set; }

    public void PostResolved()
    {
        mapUiController.SetMetroManager(this);
        slowUpdate = new SlowUpdateProc(Check, SlowUpdateProcTime);
        loadSceneManager.AddListener<LoadSceneEvent>(LoadStations, EventContextType.Scene);
    }

    public IBaseMapInfo GetStationMapInfo() => new MetroMapInfo { Name = "Station", IconSprite = stationIcon };

    public void OnChangeStation(int stationId)
    {
        // An id that matches no station ends the method here, with the map still open and the
        // player still in the metro.
        currentStation = Array.Find(stations, station => station.Id == stationId);
        if (currentStation is not { } station) return;
        CloseMetroMap();
        // The vector holds half sizes, but the box is given full ones: 1 × 1 × 2 metres. Its
        // centre is one metre above the exit point, so it spans heights from 0.5 to 1.5 metres. If
        // something is in it, the player is put straight at the end of the walk, without the
        // scene.
        if (!Physics.IsFree(Form.Box(station.ExitPoint.Position + Vector3.UnitY, halfExtension * 2), obstacles))
        {
            ComeOut(station, changeActor: true);
            return;
        }
        // He still counts as in the metro during the scene, so that Check doesn't take him down
        // again if he walks through the bounds. ComeOut ends this state when the scene is over.
        TeleportPlayer(station.ExitPoint, true, changeActor: false);
        // The actor is asked for only now, because TeleportPlayer may have replaced it with the
        // default one.
        if (currentActorProcessor.GetCurrentActor() is IAvailableGoToPointActor walking) walking.GoToPoint(station.AnimateToExitPoint);
        exitCutScene.StartCutScene(cutsceneUiController, cameraManager, station.Transform, () => ComeOut(station, changeActor: false));
    }

    protected override void OnCheck() => Require(enterCutScene is not null && exitCutScene is not null);

    protected override void OnStep()
    {
        slowUpdate.ProceedOnFixedUpdate(Time.Delta);
        // The station's id is also the id of its mark, which ties a choice on the map to the
        // station in OnChangeStation.
        foreach (var station in stations) mapManager.SetMapIcon(station.Id, MapIconType.MetroStation, station.Transform.Position, Quaternion.Identity);
    }

    private void LoadStations(SceneEventParametrs loaded)
    {
        // A scene without the helper on a root object leaves the stations as they are.
        if (loaded.Scene?.FindOnRoots<MetroStationsHelper>() is not { } helper) return;
        stations = helper.MetroStations;
        foreach (var station in stations) station.Id = generatorID.GetUniqueID();
    }

    /// <summary>
    /// While a living player is in the metro this does nothing: the scenes and the map carry him on
    /// from there.
    /// </summary>
    private void Check()
    {
        if (!playerManager.IsAlive())
        {
            // Whoever dies on the stairs wakes up elsewhere.
            if (IsInMetro) ForceStop();
        }
        else if (!IsInMetro)
        {
            CheckDistance();
            ClearStairs();
        }
    }

    /// <summary>
    /// The first matching case wins. Only a walker and the default case enter at once. The other
    /// two merely change the actor, and a later check finds the player still in the bounds and
    /// takes him in. A driver in forced bounds skips the first case and is handled by the other
    /// types that his actor has.
    /// </summary>
    private void CheckDistance()
    {
        if (Find(playerManager.GetPlayerPosition(), out var isForced) is not { } station) return;
        switch (currentActorProcessor.GetCurrentActor())
        {
            case IPlayerActorWithVehicle driver when !isForced:
                driver.LeaveVehicle();
                break;
            case IDefaultPlayerActor walker:
                walker.GoToPoint(station.AnimateToEnterPoint);
                Enter(station);
                break;
            case IAvailableToDefaultActor other:
                other.SetupDefaultActor();
                break;
            default:
                Enter(station);
                break;
        }
    }

    private void ClearStairs()
    {
        // If several stations are within Near, the last one in the array counts, not the closest.
        var (place, near) = (playerManager.GetPlayerPosition(), (MetroStation?)null);
        foreach (var station in stations)
            if (Vector3.DistanceSquared(station.Transform.Position, place) < Near * Near) near = station;
        // Without a station nearby, or with the player in a vehicle, the count is 0, which also
        // resets the waiting time below. Otherwise the box lies midway between the entry and exit
        // points, one metre up, and turns with the station.
        var count = near is null || currentActorProcessor.GetCurrentActor() is IPlayerActorWithVehicle ? 0
            : Physics.Overlap(Form.Box((near.AnimateToEnterPoint.Position + near.ExitPoint.Position) / 2 + Vector3.UnitY, stairs, near.Transform.Rotation),
                found, vehicles);
        // One free check starts the count again. With steps of 0.5, five blocked checks give 2.5,
        // which isn't yet more than Patience; the sixth gives 3 and the vehicles are taken away.
        blockedFor = count > 0 ? blockedFor + SlowUpdateProcTime : 0;
        // The station can't be null here, because the count is above 0 only when one was found.
        if (blockedFor > Patience) TakeAway(count, near!.ExitPoint.Position);
        Array.Clear(found);
    }

    /// <summary>
    /// Last step of both ways out. The place is cleared before the teleport, which also ends the
    /// stay in the metro. The actor is changed only on the direct way, where no scene was played.
    /// </summary>
    private void ComeOut(MetroStation station, bool changeActor)
    {
        // A car at the place where the player comes out would throw him over the roofs.
        var place = station.AnimateToExitPoint;
        TakeAway(Physics.Overlap(Form.Box(place.Position + Vector3.UnitY, standing, place.Rotation), found, vehicles), place.Position);
        Array.Clear(found);
        TeleportPlayer(place, false, changeActor);
    }

    /// <summary>Takes away the first <paramref name="count"/> of the things found.</summary>
    private void TakeAway(int count, Vector3 place)
    {
        // Entries from count onwards don't belong to this query. Things whose root is no vehicle
        // are left alone.
        foreach (var part in found.AsSpan(0, count))
            if (part.Object.Root.Get<IVehiclePresenter>() is { } car)
                universalDialer.Dial<IDynamicObjectHolder>(car.ID).ClearAreaFromObject(car.ID, place, Near);
    }

    /// <summary>
    /// Gives the first station with bounds around the place. One forcing door among overlapping
    /// ones is enough to set isForced, and it is false if no station is found.
    /// </summary>
    private MetroStation? Find(Vector3 place, out bool isForced)
    {
        isForced = false;
        foreach (var station in stations)
        {
            var isInside = false;
            foreach (var door in station.EnterToStationBounds)
                if (door.ContainsWorldPoint(place)) (isInside, isForced) = (true, isForced || door.ForceEnter);
            if (isInside) return station;
        }
        return null;
    }

    /// <summary>
    /// The state is set before the scene starts, so the next check doesn't enter again.
    /// OpenMetroMap runs when the scene ends or is skipped, but not after a ForceStop.
    /// </summary>
    private void Enter(MetroStation station)
    {
        currentStation = station;
        SetInMetro(true);
        if (!enterCutScene.IsActive) enterCutScene.StartCutScene(cutsceneUiController, cameraManager, station.Transform, OpenMetroMap);
    }

    private void OpenMetroMap()
    {
        isMapOpen = true;
        canvasManager.OpenGlobalView(GlobalView.Map);
        menuToolbarView.Close();
        mapUiController.ResetSort();
        foreach (var kind in (IconSortButtonType[])[AllMap, AllQuests, BoughtProperty]) mapUiController.HideIconsBySortType(kind);
        mapManager.HideIcons(pastimes);
        // Follows the hiding above, so that the stations are what remains to be chosen from.
        mapUiController.ShowIconsBySortType(MetroStations);
        mapManager.AddAllowedToClickIconType(MapIconType.MetroStation);
        mapUiController.SetupUIMetroElements(currentStation!.Transform.Position);
    }

    private void CloseMetroMap()
    {
        // ForceStop may come while the entering scene still plays. The map was never opened then,
        // and its interface must not be undone.
        if (!isMapOpen) return;
        isMapOpen = false;
        mapUiController.ShowIconsBySortType(AllMap);
        mapUiController.ShowIconsBySortType(AllQuests);
        mapManager.RemoveAllowedToClickIconType(MapIconType.MetroStation);
        menuToolbarView.Open();
        canvasManager.OpenSceneView();
        mapUiController.RemoveUIMetroElements();
    }

    /// <summary>
    /// The value of isInMetro is the state after the move: true at the start of the exit scene,
    /// false at the end of the way. The ragdoll test uses the actor from before the switch to the
    /// default one.
    /// </summary>
    private void TeleportPlayer(Transform place, bool isInMetro, bool changeActor)
    {
        var actor = currentActorProcessor.GetCurrentActor();
        if (actor is IAvailableToDefaultActor other) other.SetupDefaultActor();
        if (changeActor && actor is IRagdollPlayerActor fallen) fallen.RagdollEndStandUp();
        playerManager.TeleportPlayer(place.Position, place.Rotation, isForceTeleport: true);
        SetInMetro(isInMetro);
    }

    /// <summary>
    /// Keeps the flag and the frozen health together, so change IsInMetro only through here.
    /// </summary>
    private void SetInMetro(bool value)
    {
        IsInMetro = value;
        playerManager.FreezeHp(value);
    }

    private void ForceStop()
    {
        SetInMetro(false);
        // Stops without the callback; otherwise the map would open for a dead player.
        enterCutScene.ForceStop();
        CloseMetroMap();
    }
}
