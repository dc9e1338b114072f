/*
 * Turns the shortcuts into calls on the game's managers and keeps no state of its own. Those for
 * health, stamina, teleport and quests test IsGameActive first and do nothing without a mission;
 * the others act without that test. Wanted stars and daily tasks are reached by reporting crimes
 * or statistics until the value read back meets the goal, in a limited number of rounds.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Carries out the developers' shortcuts. Most of them need a running mission.</summary>
public sealed class DefaultCheatImplementation(
    IPlayerManager playerManager,
    IStorageManager storageManager,
    IQuestManager questManager,
    ILoadSceneManager loadSceneManager,
    IPoliceManager policeManager,
    IInventoryManager inventoryManager,
    IDailyTaskManager dailyTaskManager) : ICheatImplementation
{
    private const int GiveMoneyAmount = 100_000;
    private const int GiveGemsAmount = 10_000;
    private const int GiveSPAmount = 5;
    /// <summary>
    /// The height at which the teleport's ray starts. It points down, so a surface above 90 is not
    /// found.
    /// </summary>
    private const float VeryHighYValue = 90;

    /// <summary>The most tries to reach one goal. Without a limit, a goal that cannot be reached would need endless tries.</summary>
    private const int MostRounds = 100;

    public bool IsCheatActive() => true;
    public bool IsGameActive() => loadSceneManager.IsAnyMissionSceneLoaded();

    public void FreezeHp(bool isFreeze)
    {
        if (IsGameActive()) playerManager.FreezeHp(isFreeze);
    }

    public void FreezeStamina(bool isFreeze)
    {
        if (IsGameActive()) playerManager.FreezeStamina(isFreeze);
    }

    public void GiveMoney() => storageManager.Money += GiveMoneyAmount;
    public void GiveGems() => storageManager.Gems += GiveGemsAmount;
    public void GiveSP() => storageManager.SkillPoints += GiveSPAmount;

    public void Teleport(LayerMask teleportLayerMask, Vector3 position)
    {
        if (!IsGameActive()) return;
        // Only X and Z of the position count, since Y is replaced. If the ray hits nothing in the
        // mask, the player stays where he is.
        if (Physics.Ray(position with { Y = VeryHighYValue }, -Vector3.UnitY, float.PositiveInfinity, out var hit, teleportLayerMask))
            playerManager.TeleportPlayer(hit.Point, Quaternion.Identity, isForceTeleport: true, delay: 0);
    }

    public void CompleteQuest()
    {
        if (IsGameActive()) questManager.CompleteCurrentQuest();
    }

    public void FailQuest()
    {
        if (IsGameActive()) questManager.FailCurrentQuest();
    }

    public void ResetCriminalPoints() => policeManager.ResetCriminalPoints(sendStatistics: false);

    public void AddCriminalPoints()
    {
        var (stars, most) = (policeManager.CurrentCriminalStars(), policeManager.MaxCriminalStars());
        // One star more, but not past the maximum: 2 of 5 gives 3, while 5 of 5 gives 5 and the
        // loop does not run.
        var wanted = Math.Min(stars + 1, most);
        for (var round = 0; policeManager.CurrentCriminalStars() < wanted && round < MostRounds; round++)
            policeManager.PlayerCreateCriminal(Criminal.KillCar, -1, playerManager.GetPlayerPosition());
    }

    public void ToggleInfinityAmmo(bool status) => inventoryManager.ToggleInfinityAmmo(status);

    public void CompleteDailyTask(int taskNumber)
    {
        // Asks for the statistic again in each round and adds 100 to it until the answer is -1, so
        // at most 10,000 is added. The "is var" part matches any value and only gives it a name.
        for (var round = 0; round < MostRounds && dailyTaskManager.GetTaskStatisticType(taskNumber) is var type && (int)type != -1; round++)
            dailyTaskManager.OnStatisticsUpdate(type, 100);
    }

    public void KillPlayer() => playerManager.CallDie();
    public void FreezeCops(bool isFreeze) => policeManager.ToggleFreezeCriminalPoints(isFreeze);
}
