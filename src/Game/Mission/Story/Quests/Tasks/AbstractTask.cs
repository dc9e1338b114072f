namespace Ostrel.Zelkor.Mission;

public enum TaskStatus
{
    /// <summary>The quest goes on with the next task.</summary>
    Finished = 0,

    /// <summary>The quest goes back to the task before. If there is none, it has failed.</summary>
    Failed = 1,
}

/// <summary>One step of a quest, as the quest sees it.</summary>
public interface IQuestTask : IQuestAction
{
    /// <summary>What the player has to do from now on, as the key of a text; null if that does not change.</summary>
    string? ErrandKey { get; }

    /// <summary>How much of the task is done, if it can be counted.</summary>
    (int Done, int All)? Count { get; }

    /// <summary>Whether the task cannot go on before the player sits in his vehicle.</summary>
    bool WaitsForDriver { get; }

    /// <summary>The part of the task that is done for good: a player who loses now need not do it again.</summary>
    int Kept { get; }

    /// <summary>The part that was kept from the run before. Set it before the start.</summary>
    int HeadStart { set; }

    void MakeGlobalReference(QuestReferencesContainer refs);

    /// <summary>Begins the task. It may begin several times in one run.</summary>
    void StartTask(Action<TaskStatus> reactionOnChangeTaskStatus);

    /// <summary>Called every frame while it is the current task.</summary>
    void UpdateProcess();

    /// <summary>The quest has failed or was broken off during this task. Free everything here.</summary>
    void QuestFail();
}

/// <summary>
/// The base of all tasks. A task overrides the events that it needs, and reports once that it has finished or failed. A task puts things into the world
/// through the quest's helpers, which take care of these things when the quest ends.
/// </summary>
public abstract class AbstractTask : Behaviour, IQuestTask
{
    internal string? errandKey;

    /// <summary>The person who comments on the task.</summary>
    internal string speakerKey = "";

    /// <summary>A comment for each part that is done.</summary>
    internal string[] remarkKeys = [];

    protected const float MessageIconSize = 65;

    private Action<TaskStatus>? taskStatusChange;

    public virtual string? ErrandKey => errandKey;
    public virtual (int Done, int All)? Count => null;
    public virtual bool WaitsForDriver => false;
    public virtual int Kept => 0;
    public int HeadStart { protected get; set; }

    protected QuestReferencesContainer QuestReferences { get; private set; } = null!;

    /// <summary>Whether the player drives, in any vehicle.</summary>
    protected bool IsPlayerDriving => QuestReferences.PlayerManagerInstance.IsPlayerCarDrive();

    public void MakeGlobalReference(QuestReferencesContainer refs) => QuestReferences = refs;

    public void StartTask(Action<TaskStatus> reactionOnChangeTaskStatus)
    {
        taskStatusChange = reactionOnChangeTaskStatus;
        SetUpTask();
    }

    public virtual void PlayerGetInVehicleQuestAction(int idCar, string carName) { }
    public virtual void PlayerGetOutVehicleQuestAction(Vector3 pos) { }
    public virtual void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction) { }
    public virtual void PickUpTaskItemAction(string pickupName, int amount) { }
    public virtual void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP) { }
    public virtual void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP) { }
    public virtual void VehicleWasDestroy(int vehicleID) { }
    public virtual void VehicleWasAttachAerostat(int vehicleID) { }
    public virtual void VehicleWasDetachAerostat(int vehicleID) { }
    public virtual void VehicleRemoveFromInactiveSector(int vehicleID) { }
    public virtual void AerostatBind(int objectId) { }
    public virtual void AerostatBrakeBind(int objectId) { }

    /// <summary>Fails the quest, unless a task overrides it.</summary>
    public virtual void PlayerWasDie() => QuestReferences.QuestManagerInstance.FailCurrentQuest();
    public virtual void PlayerResurrect() { }
    public virtual void QuestFail() { }
    public virtual void UpdateProcess() { }
    public virtual void FinishMiniGame(bool result, int score) { }
    public virtual void BossKilledAction(int bossID) { }
    public virtual void RemoveItemById(int id) { }
    public virtual void KickAction(int id) { }

    /// <summary>Does nothing: the quest's score is kept by its helper.</summary>
    public void AddScore(int score) { }

    /// <summary>Called at every start, also after a failure: reset here what belongs to one try.</summary>
    protected virtual void SetUpTask() { }
    protected virtual void FinishTask() => taskStatusChange?.Invoke(TaskStatus.Finished);
    protected virtual void FailTask() => taskStatusChange?.Invoke(TaskStatus.Failed);

    protected void Tell(string key) =>
        QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(key, MessageType.Chase, null, MessageIconSize);

    /// <param name="done">The number of the part that is done now.</param>
    protected void Remark(int done)
    {
        if (done < 1 || done > remarkKeys.Length) return;
        var texts = QuestReferences.LocalizationManager;
        QuestReferences.CommonGameUIControllerInstance.CreateInGameMessage(texts.Label(texts.Translate(speakerKey), texts.Translate(remarkKeys[done - 1])),
            MessageType.Remark, null, MessageIconSize);
    }

    protected static int GetPercent(float part, float whole) => Math.Clamp((int)MathF.Round(part / whole * 100), 0, 100);
}
