namespace Ostrel.Zelkor.Global;

/// <summary>Counts what the player has done in his life, and tells daily tasks and achievements.</summary>
public interface IGameStatisticsManager : IBean
{
    void SendSimpleEvent(GameStatisticsType type, int count);

    /// <summary>For amounts that come in small parts, such as distances.</summary>
    void SendSimpleEvent(GameStatisticsType type, float count);

    /// <summary>Keeps the highest value.</summary>
    void SendRecordEvent(GameStatisticsType type, float value);

    /// <summary>For what is counted per content id.</summary>
    void SendEventWithID(GameStatisticsType type, string id, float count);

    /// <summary>Whether this is counted per content id.</summary>
    bool IsCollectionStatisticsType(GameStatisticsType type);
    float GetRate(GameStatisticsType type);

    /// <summary>Totals by content id; they go on changing.</summary>
    IReadOnlyDictionary<string, float> GetRates(GameStatisticsType type);
    GameStatisticsInfo GetInfos();
}
