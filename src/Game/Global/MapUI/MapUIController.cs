/*
 * Carries out what the player does on the map and tells the view what to show. The managers of
 * quests, property and metro are handed in by the Set methods and dropped when a scene unloads, so
 * each use copes with their absence. The chosen mark is the shared state: Select sets it and opens
 * its card through CardOf, the buttons of the card act on it, and ResetSelectedMark clears it.
 * While the map is open, CheckAds runs from time to time to update the button for videos.
 */
using static Ostrel.Zelkor.Global.IconSortButtonType;
using static Ostrel.Zelkor.Mission.MapIconType;

namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class MapUIController : BaseUIController, IMapUIController, IPostResolved
{
    private const string KeyStringImpossibleStartQuest = "Can not start quest right now", KeyStringCanNotTravel = "Can not travel right now";
    private const string ExchangeString = "EXCHANGE";

    /// <summary>
    /// Each filter needs an entry, because the lookups throw without one. A type may belong to
    /// several filters, as metro stations do.
    /// </summary>
    private static readonly Dictionary<IconSortButtonType, List<MapIconType>> sortTypeToIconsType = new()
    {
        [BoughtProperty] = [PlayerHome, MyProperty, MapIconType.Property, PropertyWithRevenue],
        [MainQuest] = [StartQuestPoint],
        [AllQuests] =
        [
            StartQuestPoint, QuestLine1, QuestLine2, QuestLine3, QuestLine4, QuestLine5, QuestLine6, QuestLine7,
            QuestLine8, QuestLine9, QuestLineCarSpy, QuestLineCarTheft,
        ],
        [IconSortButtonType.NotBoughtProperty] = [MapIconType.NotBoughtProperty],
        [AllMap] = [TankPlace, HelicopterPlace, HospitalPlace, PolicePlace, PortPlace, MapIconType.MetroStation],
        [MetroStations] = [MapIconType.MetroStation],
    };

    /// <summary>Marks that are all over the city, and would cover what the player looks for.</summary>
    private static readonly List<MapIconType> everywhere = [WaitingVehicle, WaitingBoat, WaitingPlane, MapIconType.JumpPad, Treadmill];

    internal Picture? warning;

    [Inject] private IMapView mapView = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IExchangeView exchangeView = null!;
    [Inject] private IMessageView messageView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IMainUIController mainUIController = null!;
    [Inject] private IExchangeUIController exchangeUiController = null!;

    private IQuestManager? localQuestManager;
    private IPropertyManager? localPropertyManager;
    private IMetroManager? localMetroManager;
    private SlowUpdateProc slowUpdateProc = null!;
    /// <summary>
    /// In both fields -1 means none: no mark chosen, and no station where the player is.
    /// </summary>
    private int selectedMarkID = -1, currentMetroID = -1;
    private MapIconType selectedType;

    /// <summary>Whether the button for a video may be shown; some cards forbid it.</summary>
    private bool isAdsShowNeeded = true;

    public void PostResolved()
    {
        loadSceneManager.AddListener<UnloadSceneEvent>(_ => (localQuestManager, localPropertyManager, localMetroManager) = (null, null, null),
            EventContextType.Global);
        slowUpdateProc = new SlowUpdateProc(CheckAds, 10);
    }

    public override void OnOpen()
    {
        base.OnOpen();
        slowUpdateProc.CallTick(resetTimer: true);
    }

    /// <summary>After a question, the map shows again what the question was about.</summary>
    public override void OnFocus()
    {
        base.OnFocus();
        // Marks can have the ID -1 as well, and selectedType keeps its last value after a reset,
        // so without this check a map with nothing chosen could match one of them.
        if (selectedMarkID == -1) return;
        foreach (var mark in mapManager.Marks)
            if ((mark.ID, mark.Type) == (selectedMarkID, selectedType)) mapManager.ShowWayTo(mark.Position);
    }

    public override void OnClose()
    {
        base.OnClose();
        ResetSelectedMark();
    }

    public void OnMapClicked(Vector2 viewPortPosition)
    {
        var isHit = mapManager.GetPressedMark(new(viewPortPosition, 0), out var type, out var id);
        // If the card closes below, its ban on videos ends with it. Select sets the flag anew for
        // the mark it chooses.
        isAdsShowNeeded = true;
        var isInMetro = localMetroManager is { IsInMetro: true };
        // A second press on the chosen mark lets go of it. In the metro the station where the
        // player already is cannot be chosen as a destination.
        if (isHit && id != selectedMarkID && type != UserMark && !(isInMetro && id == currentMetroID))
        {
            Select(type, id);
            soundManager.PlayOneShotUI("UI/ButtonClick");
        }
        else
        {
            mapView.CloseInfoPanel();
            ResetSelectedMark();
            if (isInMetro) mapView.TogleGotoMetroButton(false);
        }
        // Runs after either branch: a press that yields no ID places the user's mark there, and a
        // press on that mark takes it away.
        if (id == -1) mapManager.SetUserMark(viewPortPosition);
        else if (type == UserMark) mapManager.RemoveUserMark();
    }

    public void ShowIconsBySortType(IconSortButtonType sortType)
    {
        mapManager.HideIcons(everywhere);
        mapManager.ShowIcons(sortTypeToIconsType[sortType]);
    }

    public void HideIconsBySortType(IconSortButtonType sortType)
    {
        mapManager.HideIcons(sortTypeToIconsType[sortType]);
        // A card closes when its mark is hidden.
        if (selectedMarkID == -1 || !sortTypeToIconsType[sortType].Contains(selectedType)) return;
        mapView.CloseInfoPanel();
        ResetSelectedMark();
    }

    public void ResetSort() => mapManager.ResetHidedIcons();

    /// <summary>
    /// The message appears only if the quest manager refuses. Without a manager nothing happens at
    /// all.
    /// </summary>
    public void StartMissionClicked()
    {
        if (localQuestManager is not null && !localQuestManager.StartQuestFromMap(selectedMarkID)) messageView.OpenWithMessage(KeyStringImpossibleStartQuest);
    }

    /// <summary>
    /// Leaves the card and selectedType alone. OnMapClicked and HideIconsBySortType close the card
    /// themselves before they call this.
    /// </summary>
    public void ResetSelectedMark()
    {
        selectedMarkID = -1;
        mapManager.SetHighlitedMarkID(-1);
    }

    public void SetQuestManager(IQuestManager manager) => localQuestManager = manager;
    public void SetPropertyManager(IPropertyManager manager) => localPropertyManager = manager;
    public void SetMetroManager(IMetroManager manager) => localMetroManager = manager;

    public void BuyPropertyClicked()
    {
        if (localPropertyManager is not { } properties) return;
        var isBought = properties.BuyProperty(selectedMarkID);
        soundManager.PlayOneShotUI(isBought ? "News/Level" : "UI/Refusal");
        if (isBought)
        {
            // Fetches the record again, so that the card changes from buying to collecting.
            ShowProperty();
            mapView.Celebrate();
            return;
        }
        var missing = properties.GetPropertyPrice(selectedMarkID) - storageManager.Money;
        // Rounds up, so that the gems cover the whole lack: 150 missing at 100 for a gem gives 1.5
        // and so 2 gems. The cast keeps the fraction that a division of whole numbers would drop.
        var gems = (int)MathF.Ceiling((float)missing / exchangeUiController.GetExchangeValue());
        // Less than one gem means that money was not what prevented the purchase, and more gems
        // than the player owns could not be exchanged. In both cases there is no offer.
        if (gems < 1 || gems > storageManager.Gems) return;
        yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig(ExchangeString,
            () => exchangeView.Open(gems, buyAfterExchange: false), false, "GO TO SHOP") with
        {
            TopImage = warning, NeedCloseButton = true,
        });
    }

    public void CollectPropertyClicked()
    {
        if (localPropertyManager is not { } properties) return;
        // Takes no mark ID, so the income is not that of the chosen house alone. It comes before
        // ShowProperty so that the card shows the state after collecting.
        var income = properties.GetAllIncomes();
        ShowProperty();
        mapView.RunPopUpMoneyTransferring(income);
    }

    public void WatchAdsClicked()
    {
        if (localPropertyManager is not { } properties || !adsManager.IsRewardReady()) return;
        adsManager.RunRewardAds(result =>
        {
            // Only a video watched to its end shortens the wait. The card shown afterwards is that
            // of the mark chosen when the result arrives.
            if (result != AdsResult.Finished) return;
            properties.RushPropertyIncomeTimer();
            ShowProperty();
            mapView.SetAdsButtonStatus(false);
        });
    }

    public void TeleportButtonClick()
    {
        // A missing property manager counts as a refusal here, so the player still gets the
        // message.
        if (localPropertyManager?.TeleportPlayerToProperty(selectedMarkID) ?? false) canvasManager.OpenSceneView();
        else messageView.OpenWithMessage(KeyStringCanNotTravel);
    }

    public void GoToStation(bool isStationChanged)
    {
        var station = isStationChanged ? selectedMarkID : currentMetroID;
        if (station != -1) localMetroManager?.OnChangeStation(station);
    }

    /// <summary>Between two quests the map shows where the next one waits, and one key begins it.</summary>
    public void SelectNextQuest()
    {
        // The result is null both without a quest manager and when no quest is next. Past this
        // line the place is known.
        if (localMetroManager is { IsInMetro: true } || localQuestManager?.GetNextQuest(out var place) is null) return;
        foreach (var mark in mapManager.Marks)
        {
            // The manager gives only a place, so the mark is found by its distance, at most 1. The
            // user's own mark may lie on the same spot and is passed over.
            if (mark.ID == -1 || mark.Type == UserMark || Vector3.Distance(mark.Position, place) > 1) continue;
            Select(mark.Type, mark.ID);
            mapManager.ShowWayTo(place);
            return;
        }
    }

    /// <summary>
    /// Steps through the marks in the order of the map and starts again after the last. Marks are
    /// picked by the kind of their card, and any type other than AllQuests steps through property.
    /// </summary>
    public void StepTo(IconSortButtonType type)
    {
        if (localMetroManager is { IsInMetro: true }) return;
        List<MapMark> waiting = [], old = [];
        foreach (var mark in mapManager.Marks)
        {
            var card = mark.ID == -1 ? null : CardOf(mark.Type, mark.ID);
            if (type == AllQuests ? card is QuestRewardMapInfo : card is PropertyMapInfo)
                (card is QuestRewardMapInfo { IsOld: true } ? old : waiting).Add(mark);
        }
        if (waiting.Count == 0) waiting = old;
        if (waiting.Count == 0) return;
        // If the chosen mark is not in the list, FindIndex gives -1 and the first mark comes next.
        // With three marks and the last chosen, (2 + 1) % 3 leads back to the first.
        var next = waiting[(waiting.FindIndex(mark => mark.ID == selectedMarkID) + 1) % waiting.Count];
        Select(next.Type, next.ID);
        mapManager.ShowWayTo(next.Position);
    }

    public bool NoMapData() => mapManager.NoMapData();
    public bool HasQuest() => localQuestManager?.HasQuest() ?? false;
    public void RestartCurrentQuest() => mainUIController.RestartCurrentQuest();
    public void AbortCurrentQuest() => mainUIController.AbortCurrentQuest();
    public IBaseMapInfo? GetCurrentQuestInfo() => localQuestManager?.GetCurrentQuestInfo();

    public void SetupUIMetroElements(Vector3 metroPosition)
    {
        selectedMarkID = -1;
        mapManager.HighlightUniqueMark(metroPosition);
        // Reads the ID of the mark highlighted just before, so the order of these two calls
        // matters.
        currentMetroID = mapManager.GetUniqueMarkID();
        mapView.ChangeActiveStateOfMetroPanel(true);
        // The button stays hidden until Select chooses a station.
        mapView.TogleGotoMetroButton(false);
        mapManager.RunPreview();
    }

    public void RemoveUIMetroElements()
    {
        // From now on GoToStation(false) does nothing, as there is no station to leave.
        currentMetroID = -1;
        mapManager.UnHighlightUniqueMark();
        mapView.ChangeActiveStateOfMetroPanel(false);
    }

    public void ChangePropertyTabColor(bool levyAvailable) => mapView.ChangePropertyTabColor(levyAvailable);

    protected override void OnFrame()
    {
        if (IsOpened) slowUpdateProc.ProceedOnFixedUpdate(Time.UnscaledDelta);
    }

    /// <summary>
    /// Makes a mark the chosen one and replaces the open card. A mark whose type has no card is
    /// still chosen and highlighted, only with the card closed.
    /// </summary>
    private void Select(MapIconType type, int id)
    {
        mapManager.SetHighlitedMarkID(id);
        (selectedMarkID, selectedType) = (id, type);
        mapView.CloseInfoPanel();
        // Must be set before CheckAds, which does nothing while videos are forbidden. That is why
        // the other branch switches the button off itself.
        isAdsShowNeeded = type != PropertyWithRevenue;
        if (isAdsShowNeeded) CheckAds();
        else mapView.SetAdsButtonStatus(false);
        if (type == MapIconType.MetroStation) mapView.TogleGotoMetroButton(true);
        if (CardOf(type, id) is { } card) mapView.ShowInfoPanel(card);
    }

    private IBaseMapInfo? CardOf(MapIconType type, int id) => type switch
    {
        MapIconType.Property or PropertyWithRevenue => localPropertyManager?.GetPropertyInfoForMap(id),
        MapIconType.MetroStation => localMetroManager?.GetStationMapInfo(),
        (>= QuestLine1 and <= QuestLine7) or QuestLine8 or QuestLine9 or QuestLineCarSpy or QuestLineCarTheft or Casino =>
            localQuestManager?.GetQuestMapInfo(id),
        _ => null,
    };

    /// <summary>
    /// Without a record for the chosen mark, the card that is open stays as it is.
    /// </summary>
    private void ShowProperty()
    {
        if (localPropertyManager?.GetPropertyInfoForMap(selectedMarkID) is { } card) mapView.ShowInfoPanel(card);
    }

    /// <summary>
    /// The button needs a video that is ready and a property manager that allows watching it. While
    /// the card forbids videos, the button is left as Select set it.
    /// </summary>
    private void CheckAds()
    {
        if (isAdsShowNeeded) mapView.SetAdsButtonStatus(adsManager.IsRewardReady() && localPropertyManager is { } properties && properties.AbleToWatchAds());
    }
}
