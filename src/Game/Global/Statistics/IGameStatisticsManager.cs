namespace Ostrel.Zelkor.Global;

/// <summary>Counts what the player has done in his life, and tells daily tasks and achievements.</summary>
public interface IGameStatisticsManager : IBean
{
    void SendSimpleEvent(GameStatisticsType type, int count);

    /// <summary>Adds an amount that comes in small parts, such as a distance.</summary>
    void SendSimpleEvent(GameStatisticsType type, float count);

    /// <summary>Keeps the highest value.</summary>
    void SendRecordEvent(GameStatisticsType type, float value);

    /// <summary>Adds to a statistic that is counted per content id.</summary>
    void SendEventWithID(GameStatisticsType type, string id, float count);

    /// <summary>Whether this is counted per content id.</summary>
    bool IsCollectionStatisticsType(GameStatisticsType type);
    float GetRate(GameStatisticsType type);

    /// <summary>Totals by content id; they go on changing.</summary>
    IReadOnlyDictionary<string, float> GetRates(GameStatisticsType type);
    GameStatisticsInfo GetInfos();
}
