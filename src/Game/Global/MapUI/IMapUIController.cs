namespace Ostrel.Zelkor.Global;

/// <summary>Which marks a filter of the map is about.</summary>
public enum IconSortButtonType
{
    BoughtProperty = 0,
    MainQuest = 1,
    AllQuests = 2,
    NotBoughtProperty = 3,
    AllMap = 4,
    MetroStations = 5,
}

/// <summary>What the player can do on the map.</summary>
public interface IMapUIController : IUIController
{
    /// <param name="viewPortPosition">0 to 1 from the left and from below.</param>
    void OnMapClicked(Vector2 viewPortPosition);

    void ShowIconsBySortType(IconSortButtonType sortType);
    void HideIconsBySortType(IconSortButtonType sortType);
    void ResetSort();
    void StartMissionClicked();
    void ResetSelectedMark();
    void SetQuestManager(IQuestManager manager);
    void SetPropertyManager(IPropertyManager manager);
    void BuyPropertyClicked();
    void CollectPropertyClicked();
    void WatchAdsClicked();
    void TeleportButtonClick();
    void SetMetroManager(IMetroManager manager);

    /// <param name="isStationChanged">True if the player goes to the chosen station, false if he leaves the station where he is.</param>
    void GoToStation(bool isStationChanged);

    void SelectNextQuest();

    /// <summary>Chooses the next quest that waits, or the next house. Quests that were done before come only when no other is left.</summary>
    void StepTo(IconSortButtonType type);

    bool NoMapData();
    bool HasQuest();
    void RestartCurrentQuest();
    void AbortCurrentQuest();
    IBaseMapInfo? GetCurrentQuestInfo();

    /// <summary>From now on the player can choose only stations.</summary>
    void SetupUIMetroElements(Vector3 metroPosition);

    void RemoveUIMetroElements();

    /// <summary>Tells the map whether any property has money to collect.</summary>
    void ChangePropertyTabColor(bool levyAvailable);
}

public interface IMapView : IView
{
    /// <summary>Shows the card of a mark. A station has none.</summary>
    void ShowInfoPanel(IBaseMapInfo info);

    void CloseInfoPanel();
    void SetAdsButtonStatus(bool isAdsReady);
    void ChangeActiveStateOfMetroPanel(bool isActive);
    void TogleGotoMetroButton(bool isActive);
    void ChangePropertyTabColor(bool levyAvailable);
    void RunPopUpMoneyTransferring(int moneyToChange);

    /// <summary>Celebrates the purchase of a house.</summary>
    void Celebrate();
}

/// <summary>Tells the player in a few words why something cannot be done.</summary>
public interface IMessageView : IView
{
    void OpenWithMessage(string message);
}
