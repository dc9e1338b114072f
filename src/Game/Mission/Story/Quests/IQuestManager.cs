namespace Ostrel.Zelkor.Mission;

/// <summary>Runs the quests, one at a time.</summary>
public interface IQuestManager : IBean
{
    /// <summary>Called by the running quest when it has ended.</summary>
    void FinishQuest(Quest quest, bool isCompleted);
    void CompleteCurrentQuest();
    void FailCurrentQuest();

    /// <summary>The quest counts as done, but pays nothing.</summary>
    void SkipCurrentQuest();

    /// <summary>Ends the running quest. If <paramref name="needRestart"/> is set, it begins anew, behind a black screen.</summary>
    void AbortCurrentQuest(bool needRestart);
    bool IsQuestFinished(string questId);
    List<Vector3> GetQuestVehicleWayPoints(int id);

    /// <summary>What the map tells about a quest, by the id of its mark.</summary>
    IBaseMapInfo? GetQuestMapInfo(int questMapId);
    IBaseMapInfo? GetCurrentQuestInfo();

    /// <summary>The name of the running quest and what the player has to do now, in his language. False if nothing is asked of him.</summary>
    bool GetErrand(out string quest, out string errand);

    /// <summary>How much of the errand is done, if it can be counted.</summary>
    bool GetErrandCount(out int done, out int all);

    /// <summary>Tells once which quest waits at its mark, by the key of its title, and why.</summary>
    bool TakeWaitingQuest(out string titleKey, out WaitingReason why);

    /// <summary>Where the story goes on: what the map tells about it, and where it begins. Null while a quest runs, or when the story is over.</summary>
    IBaseMapInfo? GetNextQuest(out Vector3 place);
    bool StartQuestFromMap(int questMapId);

    /// <summary>Takes the player to a quest and begins it, even if it is not its turn in the story. False if he cannot be taken there.</summary>
    bool PlayNow(string questId);

    /// <summary>Starts the quest for which the player has been getting ready.</summary>
    void StartPreparedQuest();
    void ResetPreparedQuest();

    Vector3 GetQuestActorPosition(int index);
    Quaternion GetQuestActorRotation(int index);
    bool IsQuestActorAllRight(int index);

    /// <summary>Whether this is a person of the story, who has something to say and does not fight.</summary>
    bool IsQuestActor(int id);

    /// <summary>Null while this person is not at his place.</summary>
    Animator? GetQuestActorBody(int index);

    /// <summary>The character whom the running quest has put at this place, if he is still there.</summary>
    Animator? FindPersonAt(Vector3 place);

    /// <summary>False if no quest timer runs.</summary>
    bool GetQuestTimer(out float timeLeft);

    /// <summary>Receives the events of the game. It may change, so ask for it at every event.</summary>
    IQuestAction GetActionReceiver();
    bool HasQuest();

    /// <summary>Whether a quest has been lost or left, and may begin again in a moment.</summary>
    bool MayBeginAgain();

    /// <summary>How many target marks the screen may show.</summary>
    int GetMaximumAmountOfMarks();
    bool IsIDQuestVehicle(int id);

    /// <summary>The model that the player has to find and get into, if any vehicle of that model will do.</summary>
    string? GetWantedVehicle();

    /// <summary>The position of the vehicle that the player has to get into; the nearest one if several will do. Null if he need not get into one.</summary>
    Vector3? GetPlaceToGetIn();

    /// <summary>Whether this is a robot of the quest that can turn into a car. It may be in either shape.</summary>
    bool IsIDQuestTransformer(int id);
    QuestWeaponInfo GetQuestInfo();
    bool IsCarAccelerationAllowed();
    void ChangeTeammateHP(float value, float maxValue);
    void EnableTeammateHpPanel(bool value);
    void UpdateQuestVehicleDistanceView(VehicleDistanceSliderConfig? value);
}

/// <summary>Why a quest waits at its mark.</summary>
public enum WaitingReason
{
    /// <summary>The story goes on here.</summary>
    Next,
    Lost,

    /// <summary>The player closed the game in the middle of it.</summary>
    Left,

    /// <summary>No quest waits: the story is over.</summary>
    Told,
}

/// <summary>What the running quest demands of the player's weapon; empty without a quest.</summary>
public readonly record struct QuestWeaponInfo(string QuestId, bool LockChangeWeapon, string WeaponName);

/// <summary>The distance to a quest's vehicle and its limits, in metres.</summary>
public sealed class VehicleDistanceSliderConfig
{
    public float CurrentValue;
    public float MaxValue;
    public float MinValue;
}
