namespace Ostrel.Zelkor.Mission;

/// <summary>Scores a brawl: all that the player hits and breaks without a long pause.</summary>
public interface IBrawlScoreManager : IBean
{
    void StopBrawl();
    void OnBrawlAction(string brawlName);

    /// <summary>Seconds until the brawl ends by itself.</summary>
    float GetTimeLeft();

    bool BrawlIsActive();
    int GetTimeToAggressiveAction();
    int GetRecordScore();
}
