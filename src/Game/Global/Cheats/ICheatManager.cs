namespace Ostrel.Zelkor.Global;

/// <summary>The developers' shortcuts. They do nothing while <see cref="IsCheatActive"/> is false.</summary>
public interface ICheatManager : IPostResolved
{
    void FreezeHp(bool isFreeze);
    void FreezeStamina(bool isFreeze);
    void GiveMoney();
    void GiveGems();
    void GiveSP();

    /// <summary>Puts the player onto the surface below this point.</summary>
    void Teleport(Vector3 position);
    void CompleteQuest();
    void FailQuest();
    void ResetCriminalPoints();

    /// <summary>Adds a wanted star.</summary>
    void AddCriminalPoints();
    void ToggleInfinityAmmo(bool status);
    void SelectFpsDebugMode(int index);
    bool IsCheatActive();

    /// <summary>Whether a mission is loaded.</summary>
    bool IsGameActive();
    void CompleteDailyTask(int index);
    void KillPlayer();
    void FreezeCopStars(bool isFreeze);
}
