/*
 * Passes the shortcuts on to the installed ICheatImplementation. Each mission that is loaded
 * installs a new ReleaseCheatImplementation, whose methods do nothing. Until the first
 * installation the field is null, and the shortcuts have no effect either.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class CheatManager : Behaviour, ICheatManager
{
    /// <summary>The layers that a teleport may land on.</summary>
    internal LayerMask teleportLayerMask;

    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private ICheatImplementation? cheatImplementation;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Global);
        // The listener hears only of later loads, so a mission that is already there is dealt with
        // here.
        if (IsGameActive()) Install(new ReleaseCheatImplementation());
    }

    public void FreezeHp(bool isFreeze) => cheatImplementation?.FreezeHp(isFreeze);
    public void FreezeStamina(bool isFreeze) => cheatImplementation?.FreezeStamina(isFreeze);
    public void GiveMoney() => cheatImplementation?.GiveMoney();
    public void GiveGems() => cheatImplementation?.GiveGems();
    public void GiveSP() => cheatImplementation?.GiveSP();
    public void Teleport(Vector3 position) => cheatImplementation?.Teleport(teleportLayerMask, position);
    public void CompleteQuest() => cheatImplementation?.CompleteQuest();
    public void FailQuest() => cheatImplementation?.FailQuest();
    public void ResetCriminalPoints() => cheatImplementation?.ResetCriminalPoints();
    public void AddCriminalPoints() => cheatImplementation?.AddCriminalPoints();
    public void ToggleInfinityAmmo(bool status) => cheatImplementation?.ToggleInfinityAmmo(status);
    public void SelectFpsDebugMode(int index) { }
    /// <summary>
    /// Without an implementation the left side is null, and null == true is false.
    /// </summary>
    public bool IsCheatActive() => cheatImplementation?.IsCheatActive() == true;
    /// <summary>
    /// Asks the scene manager and not the implementation, whose release version answers false even
    /// during a mission.
    /// </summary>
    public bool IsGameActive() => loadSceneManager.IsAnyMissionSceneLoaded();
    public void CompleteDailyTask(int index) => cheatImplementation?.CompleteDailyTask(index);
    public void KillPlayer() => cheatImplementation?.KillPlayer();
    public void FreezeCopStars(bool isFreeze) => cheatImplementation?.FreezeCops(isFreeze);

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        // The pattern also rejects a null container. A mission replaces even an implementation
        // that was set through Install, so another one has to be installed after this has run.
        if (loaded.SceneContainer is { SceneType: SceneType.Mission }) Install(new ReleaseCheatImplementation());
    }

    /// <summary>Sets the implementation until the next mission is loaded.</summary>
    internal void Install(ICheatImplementation implementation) => cheatImplementation = implementation;
}
