namespace Ostrel.Zelkor.Mission;

/// <summary>Runs the quests, one at a time.</summary>
public interface IQuestManager : IBean
{
    /// <summary>The running quest tells that it has ended.</summary>
    void FinishQuest(Quest quest, bool isCompleted);
    void CompleteCurrentQuest();
    void FailCurrentQuest();

    /// <summary>He was asked whether he wants it, and said no: nothing is lost.</summary>
    void DeclineCurrentQuest();

    /// <summary>It counts as done, and pays nothing.</summary>
    void SkipCurrentQuest();

    /// <summary>Ends the running quest behind a black screen, and begins it anew if so wished.</summary>
    void AbortCurrentQuest(bool needRestart);
    bool IsQuestFinished(string questId);
    List<Vector3> GetQuestVehicleWayPoints(int id);

    /// <summary>What the map tells about a quest, by the id of its mark.</summary>
    IBaseMapInfo? GetQuestMapInfo(int questMapId);
    IBaseMapInfo? GetCurrentQuestInfo();

    /// <summary>The running quest and what the player is to do now, in his language. False if nothing is asked of him.</summary>
    bool GetErrand(out string quest, out string errand);

    /// <summary>How much of that is done, for what can be counted.</summary>
    bool GetErrandCount(out int done, out int all);

    /// <summary>Tells once which quest waits at its mark, by the key of its title, and why.</summary>
    bool TakeWaitingQuest(out string titleKey, out WaitingReason why);

    /// <summary>Where the story goes on: what the map tells about it, and where it begins. None while a quest runs, or when all is told.</summary>
    IBaseMapInfo? GetNextQuest(out Vector3 place);
    bool StartQuestFromMap(int questMapId);

    /// <summary>Begins a quest at its start, whatever the story says. False if he cannot be taken there.</summary>
    bool PlayNow(string questId);

    /// <summary>Starts the quest for which the player has been getting ready.</summary>
    void StartPreparedQuest();
    void ResetPreparedQuest();

    Vector3 GetQuestActorPosition(int index);
    Quaternion GetQuestActorRotation(int index);
    bool IsQuestActorAllRight(int index);

    /// <summary>Somebody of the story, who is no match for the player and has something to say.</summary>
    bool IsQuestActor(int id);

    /// <summary>None while he is not there.</summary>
    Animator? GetQuestActorBody(int index);

    /// <summary>The one the running quest has brought to this place, if he is still there.</summary>
    Animator? FindPersonAt(Vector3 place);

    /// <summary>False if no quest timer runs.</summary>
    bool GetQuestTimer(out float timeLeft);

    /// <summary>Takes the news of the game. Ask for it at every report.</summary>
    IQuestAction GetActionReceiver();
    bool HasQuest();

    /// <summary>A quest has been lost or left, and may begin again in a moment.</summary>
    bool MayBeginAgain();

    /// <summary>How many target marks the screen may show.</summary>
    int GetMaximumAmountOfMarks();
    bool IsIDQuestVehicle(int id);

    /// <summary>The model that he is to find and get into, if it may be any of its kind.</summary>
    string? GetWantedVehicle();

    /// <summary>Where the vehicle is that he is to get into now, or the nearest of its kind. None if nobody asks him to.</summary>
    Vector3? GetPlaceToGetIn();

    /// <summary>A robot car of the quest, in either shape.</summary>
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
    /// <summary>Here the story goes on.</summary>
    Next,
    Lost,

    /// <summary>The game was left in the middle of it.</summary>
    Left,

    /// <summary>None waits: this was the last of the story.</summary>
    Told,
}

/// <summary>What the running quest says about weapons; empty without one.</summary>
public readonly record struct QuestWeaponInfo(string QuestId, bool LockChangeWeapon, string WeaponName);

/// <summary>How far a quest's vehicle is, and how far it may be, in metres.</summary>
public sealed class VehicleDistanceSliderConfig
{
    public float CurrentValue;
    public float MaxValue;
    public float MinValue;
}
