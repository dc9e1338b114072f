namespace Ostrel.Zelkor.Global;

/// <summary>Switches between the ways of playing, each with scenes of its own.</summary>
public interface IGameModeManager : IBean
{
    /// <summary>Whether there is a tutorial and the player has not begun it yet.</summary>
    bool IsTutorialDue();

    /// <summary>Starts the tutorial or the open city, whichever is due. Does nothing while a mode runs.</summary>
    void ContinueGame();
    void RunGameMode(string modeType);

    /// <summary>One of <see cref="GameModeType"/>: the mode asked for last.</summary>
    string CurrentGameMode();

    /// <summary>Where the player shall stand in the next location. The last one pushed counts.</summary>
    void PushOverrideSpawnPosition(Vector3 playerSpawnPosition, Quaternion playerSpwnRotation);
    void PopOverrideSpawnPosition(out Vector3 playerSpawnPosition, out Quaternion playerSpwnRotation);
    bool PeekOverrideSpawnPosition();
}

public static class GameModeType
{
    public const string None = "None";
    public const string Tutorial = "Tutorial";
    public const string GlobalGame = "GlobalGame";
    public const string AssaultMission = "Mission/Assault";
    public const string ArenaBoss1 = "Mission/Arena/Boss1";
    public const string Casino = "Mission/Casino";
    public const string ExternalQuest0 = "Mission/External/Quest0";
}
