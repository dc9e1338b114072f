namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class MapView : BaseView, IMapView, IBackButtonListener
{
    /// <summary>Pixels that the pointer may slip during a press.</summary>
    private const float MinDragValueForAbortClick = 10;

    /// <summary>
    /// Marks of ways to travel far. They stay visible although filters would hide them. Each is listed once for every filter that would hide it.
    /// </summary>
    private static readonly List<MapIconType> waysOn = [MapIconType.MetroStation, MapIconType.MetroStation, MapIconType.HelicopterPlace, MapIconType.TankPlace];

    private const int LuckySparks = 60;

    internal Element mapArea = null!;
    internal SortButton[] sortButtons = [];
    internal QuestRewadInfoPanel questRewadInfoPanel = null!;
    internal PropertyMapInfoPanel propertyMapInfoPanel = null!;
    internal Element startQuestButton = null!, restartQuestButton = null!, abortQuestButton = null!;
    internal Element noSignalMark = null!, adsPanel = null!, metroPanel = null!, metroGotoStationButton = null!,
        metroSelectStationHint = null!, rightToolbar = null!, cards = null!, playButton = null!;
    internal AnimatePropertyIncomeTransfer moneyTransfer = null!;
    internal Sparks luck = null!;

    [Inject] private IMapUIController mapUIController = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IMainUIView mainUIView = null!;
    [Inject] private IExchangeUIController exchangeUiController = null!;

    private BaseMapInfoPanel? activeMapInfoPanel;

    /// <summary>Whether money waits to be collected.</summary>
    public bool PropertyTabIsHighlighted { get; private set; }

    public override IUIController? GetCurrentController() => mapUIController;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        foreach (var button in sortButtons) button.Button.Clicked += () => SortButtonClick(button);
        questRewadInfoPanel.ClosePanel();
        propertyMapInfoPanel.ClosePanel();
        ChangeActiveStateOfMetroPanel(false);
        ShowQuestButtons(false);
    }

    public override void Open()
    {
        base.Open();
        noSignalMark.Show(mapUIController.NoMapData());
        var hasQuest = mapUIController.HasQuest();
        if (hasQuest && mapUIController.GetCurrentQuestInfo() is { } quest) ShowInfoPanel(quest);
        ShowQuestButtons(hasQuest);
        foreach (var button in sortButtons)
        {
            button.IsActive = hasQuest && button.Type == IconSortButtonType.AllQuests;
            button.Button.Element.Show(!hasQuest || button.Type == IconSortButtonType.AllQuests);
        }
        ShowFirstMarks();
        if (!hasQuest) mapUIController.SelectNextQuest();
    }

    public override void Close()
    {
        base.Close();
        CloseInfoPanel();
        mapUIController.ResetSort();
    }

    public void ShowInfoPanel(IBaseMapInfo info)
    {
        if (info is MetroMapInfo) return;
        activeMapInfoPanel?.ClosePanel();
        activeMapInfoPanel = info switch
        {
            QuestRewardMapInfo => questRewadInfoPanel,
            PropertyMapInfo => propertyMapInfoPanel,
            _ => throw new ArgumentException($"Not found map info panel for info type:'{info.GetType().Name}'", nameof(info)),
        };
        activeMapInfoPanel.RepaintPanel(info);
    }

    public void CloseInfoPanel()
    {
        activeMapInfoPanel?.ClosePanel();
        activeMapInfoPanel = null;
    }

    public void SetAdsButtonStatus(bool isAdsReady) => adsPanel.Show(isAdsReady);

    public void ChangeActiveStateOfMetroPanel(bool isActive)
    {
        metroPanel.Show(isActive);
        rightToolbar.Show(!isActive);
        cards.Show(!isActive);
        // In a station the map cannot be closed by this button: it would not lead out.
        playButton.Show(!isActive);
    }

    public void TogleGotoMetroButton(bool isActive)
    {
        metroGotoStationButton.Show(isActive);
        metroSelectStationHint.Show(!isActive);
    }

    public void ChangePropertyTabColor(bool levyAvailable) => PropertyTabIsHighlighted = levyAvailable;

    public void RunPopUpMoneyTransferring(int moneyToChange)
    {
        if (moneyToChange > 0) moneyTransfer.StartTransfer(moneyToChange);
    }

    public void Celebrate() => luck.Emit(LuckySparks);
    public void Play() => canvasManager.OpenSceneView();

    /// <summary>In a metro station the back key leads up to the street, because no menu leads out of there.</summary>
    public void BackButtonClicked(bool isSceneContext)
    {
        if (metroPanel.Object.IsActive) GoToStation(false);
        else mainUIView.Open();
    }

    /// <summary>Called by the key. Shows only the quests or only the houses, and another one of them with each press.</summary>
    public void StepTo(IconSortButtonType type)
    {
        var filter = Array.Find(sortButtons, button => button.Type == type)!;
        var hasQuest = mapUIController.HasQuest();
        if (hasQuest || !filter.IsActive) SortButtonClick(filter);
        if (!hasQuest) mapUIController.StepTo(type);
    }

    public void ToggleAdsHelp() => propertyMapInfoPanel.ToggleHelp();
    public void StartQuest() => mapUIController.StartMissionClicked();
    public void RestartQuest() => mapUIController.RestartCurrentQuest();
    public void AbortQuest() => mapUIController.AbortCurrentQuest();
    public void BuyProperty() => mapUIController.BuyPropertyClicked();
    public void CollectProperty() => mapUIController.CollectPropertyClicked();
    public void WatchAds() => mapUIController.WatchAdsClicked();
    public void Travel() => mapUIController.TeleportButtonClick();
    public void GoToStation(bool isStationChanged) => mapUIController.GoToStation(isStationChanged);

    public void CloseCard()
    {
        CloseInfoPanel();
        mapUIController.ResetSelectedMark();
    }

    /// <summary>Called when the player has pressed the map. If he has moved it meanwhile, nothing happens.</summary>
    public void OnMapPointerClick(Pointer pointer)
    {
        if (pointer.IsDragging && Vector2.Distance(pointer.PressPosition, pointer.Position) > MinDragValueForAbortClick) return;
        Press(mapArea.ToLocal(pointer.Position) / mapArea.Size + new Vector2(0.5f));
    }

    /// <param name="point">0 to 1 from the left and from below.</param>
    public void Press(Vector2 point) => mapUIController.OnMapClicked(point);

    /// <summary>Called by the key. Presses the mark beside the middle of the map, or the middle itself.</summary>
    public void PressMiddle() => Press(mapManager.FindMarkBeside(new(0.5f)));

    protected override void OnFrame() =>
        propertyMapInfoPanel.ProcessUpdate(Time.UnscaledDelta, storageManager.Money, (long)storageManager.Gems * exchangeUiController.GetExchangeValue());

    private void ShowQuestButtons(bool hasQuest)
    {
        restartQuestButton.Show(hasQuest);
        abortQuestButton.Show(hasQuest);
        startQuestButton.Show(!hasQuest);
    }

    private void SortButtonClick(SortButton clicked)
    {
        var wasActive = clicked.IsActive;
        if (mapUIController.HasQuest())
        {
            if (wasActive) CloseInfoPanel();
            else if (mapUIController.GetCurrentQuestInfo() is { } quest) ShowInfoPanel(quest);
        }
        else
        {
            mapUIController.ResetSort();
            if (wasActive)
            {
                ShowFirstMarks();
                if (activeMapInfoPanel is null) mapUIController.SelectNextQuest();
            }
            else
            {
                foreach (var other in sortButtons)
                {
                    if (other == clicked) continue;
                    other.IsActive = false;
                    mapUIController.HideIconsBySortType(other.Type);
                }
                mapUIController.ShowIconsBySortType(clicked.Type);
            }
        }
        clicked.IsActive = !wasActive;
    }

    /// <summary>Shows what the map shows without a filter: the quests, and the ways to travel far.</summary>
    private void ShowFirstMarks()
    {
        foreach (var button in sortButtons)
            if (button.Type != IconSortButtonType.AllQuests) mapUIController.HideIconsBySortType(button.Type);
        mapManager.ShowIcons(waysOn);
    }
}
