namespace Ostrel.Zelkor.Mission;

/// <summary>Counts what the player breaks in one go.</summary>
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
