namespace Ostrel.Zelkor.Global;

/// <summary>Shows the statistics of everything that the player has done.</summary>
public interface IGameStatisticsView : IView
{
    /// <summary>Called once for each type.</summary>
    void CreatePanel(GameStatisticsItemInfo info);
    void UpdatePanel(GameStatisticsItemInfo info);
    void RefreshView();
}

public interface IGameStatisticsUIController : IUIController
{
    /// <summary>A statistic with its last saved values; null if the type is not listed.</summary>
    GameStatisticsItemInfo? GetInfoByType(GameStatisticsType type);
    void UpdateView();
}
