/*
 * Defines what CheatManager calls for the shortcuts, and holds the version with empty methods that
 * it installs for each mission. DefaultCheatImplementation is the version that acts. CheatManager
 * holds one at a time, so its callers need not know which.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Does what the developers' shortcuts ask for. In the game that players get, it does nothing.</summary>
public interface ICheatImplementation
{
    void FreezeHp(bool isFreeze);
    void FreezeStamina(bool isFreeze);
    void GiveMoney();
    void GiveGems();
    void GiveSP();
    /// <summary>
    /// The height of the position does not matter, because the acting version looks down from a
    /// fixed height.
    /// </summary>
    void Teleport(LayerMask teleportLayerMask, Vector3 position);
    void CompleteQuest();
    void FailQuest();
    void ResetCriminalPoints();
    void AddCriminalPoints();
    void ToggleInfinityAmmo(bool status);
    bool IsCheatActive();
    void CompleteDailyTask(int taskNumber);
    void KillPlayer();
    void FreezeCops(bool isFreeze);
    bool IsGameActive();
}

/// <summary>The version for players, in which nothing happens.</summary>
public sealed class ReleaseCheatImplementation : ICheatImplementation
{
    public void FreezeHp(bool isFreeze) { }
    public void FreezeStamina(bool isFreeze) { }
    public void GiveMoney() { }
    public void GiveGems() { }
    public void GiveSP() { }
    public void Teleport(LayerMask teleportLayerMask, Vector3 position) { }
    public void CompleteQuest() { }
    public void FailQuest() { }
    public void ResetCriminalPoints() { }
    public void AddCriminalPoints() { }
    public void ToggleInfinityAmmo(bool status) { }
    /// <summary>
    /// CheatManager passes this answer on, so a caller can tell that the shortcuts have no effect.
    /// </summary>
    public bool IsCheatActive() => false;
    public void CompleteDailyTask(int taskNumber) { }
    public void KillPlayer() { }
    public void FreezeCops(bool isFreeze) { }
    public bool IsGameActive() => false;
}
