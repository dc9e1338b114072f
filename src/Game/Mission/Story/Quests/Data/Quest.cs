namespace Ostrel.Zelkor.Mission;

/// <summary>A quest: its tasks, what it needs and what it pays. It also holds the state of the current run; only one quest runs at a time.</summary>
public sealed class Quest
{
    [SelectiveString("QuestName")] internal string questId = "None";

    /// <summary>Holds the tasks in their order, and a <see cref="QuestStartPointMark"/>.</summary>
    internal Template tasksPrefab = null!;
    internal string titleKey = "", descritionKey = "", analyticId = "none";
    internal List<QuestDependency> questDependency = [];
    internal bool lockChangeWeapon, isRepeatable, isNeedTeleportToStartPoint, isStarable, dontShowStartOffer;

    /// <summary>The last quest of the story.</summary>
    internal bool isLast;

    /// <summary>Whether the player is sent to the shop before it begins.</summary>
    internal bool needPreparation = true;
    internal RewardContainers? rewardContainers;

    /// <summary>The quest's own sign on the map; null for the usual one.</summary>
    internal MapIconType? mapIcon;

    /// <summary>The stars of a scored quest.</summary>
    internal StarThresholdContainer starThresholds = new();

    /// <summary>A weapon that is for sale after the player has finished the quest for the first time.</summary>
    internal WeaponOfferContainer? weaponOfferContainer;

    private readonly List<IQuestTask> questTasks = [];

    /// <summary>The numbers of the tasks whose dialogs and scenes the player has seen already.</summary>
    private readonly HashSet<int> told = [];

    /// <summary>The task at which the player lost, and how much of it he had done.</summary>
    private (int Task, int Done) kept;
    private QuestReferencesContainer references = null!;
    private RewardContainer? currentReward;
    private SceneObject? tasksInstance;
    private QuestStartPointMark? startPosition;
    private int currentTaskNumber = -1;

    /// <summary>Counts the starts of tasks, so that a late message from an earlier start is ignored.</summary>
    private int turn;
    private TaskStatus? verdict;
    private bool isMoving, isRunning;

    public string TitleKey => titleKey;
    public string DescritionKey => descritionKey;
    public string AnalyticId => analyticId;
    public MapIconType? MapIcon => mapIcon;
    public bool IsRepeatable => isRepeatable;
    public bool IsNeedTeleportToStartPoint => isNeedTeleportToStartPoint;
    public bool IsLast => isLast;
    public bool IsStarable => isStarable;
    public bool LockChangeWeapon => lockChangeWeapon;
    public bool DontShowStartOffer => dontShowStartOffer;
    public bool NeedPreparation => needPreparation;
    public WeaponOfferContainer? WeaponOfferContainer => weaponOfferContainer;
    public bool PaysAnything => isStarable || rewardContainers is { Count: > 0 };
    public int MaxStars => isStarable ? starThresholds.MaxStars : 0;

    /// <summary>Null while the quest does not run.</summary>
    public IQuestTask? CurrentTask => currentTaskNumber >= 0 && currentTaskNumber < questTasks.Count ? questTasks[currentTaskNumber] : null;

    /// <summary>What the player has to do now; null while nothing is asked of him.</summary>
    public string? ErrandKey
    {
        get
        {
            for (var i = currentTaskNumber; i >= 0; i--)
                if (i < questTasks.Count && questTasks[i].ErrandKey is { } key) return key;
            return null;
        }
    }

    /// <summary>The number of the current task, from 0; -1 while the quest does not run.</summary>
    internal int TaskNumber => currentTaskNumber;
    internal int TaskCount => questTasks.Count;

    /// <summary>The stars that the last run earned.</summary>
    public int LastStars { get; set; }

    /// <summary>How often a repeatable quest was done.</summary>
    public int RepeatCount
    {
        get => references.PreferenceManagerInstance.LoadValue(questId, 0);
        set
        {
            if (value == RepeatCount) return;
            references.PreferenceManagerInstance.SaveValue(questId, value);
            UpdateRequiredRewardSlot();
        }
    }

    public int BestStars
    {
        get => references.PreferenceManagerInstance.LoadValue(QuestsKeysContainer.BestStars + questId, 0);
        set => references.PreferenceManagerInstance.SaveValue(QuestsKeysContainer.BestStars + questId, value);
    }

    public string GetQuestId() => questId;
    public void MakeGlobalReference(QuestReferencesContainer container) => references = container;

    public bool IsAllDependenciesAreEliminated(IQuestManager questManager)
    {
        foreach (var dependency in questDependency)
            if (!questManager.IsQuestFinished(dependency.Quest)) return false;
        return true;
    }

    /// <summary>Where the quest begins, and the direction in which the player looks there.</summary>
    public Transform GetStartPointTransform() =>
        (startPosition ??= tasksPrefab.Sample.Find<QuestStartPointMark>(inactive: true)
            ?? throw new InvalidOperationException($"The quest {questId} begins nowhere: its tasks have no start point.")).Transform;

    /// <summary>Begins with the first task. Tasks that need no time are finished when this returns.</summary>
    /// <param name="isKnown">Whether the player has just lost this quest: then he is not told everything again.</param>
    public void StartQuest(bool isKnown = false)
    {
        if (!isKnown)
        {
            told.Clear();
            kept = default;
        }
        LastStars = 0;
        currentTaskNumber = -1;
        isRunning = true;
        SetUpQuest();
        MoveToNextTask(moveToForward: true);
    }

    public void SetUpQuest()
    {
        tasksInstance = tasksPrefab.Create();
        questTasks.Clear();
        questTasks.AddRange(tasksInstance.FindAll<IQuestTask>());
    }

    /// <summary>
    /// Goes on with the next task. Tasks that end during their setup are handled in this loop, not by nested calls. If a task fails during its setup,
    /// the one before it starts in the next frame; otherwise the loop would never end.
    /// </summary>
    public void MoveToNextTask(bool moveToForward)
    {
        verdict = moveToForward ? TaskStatus.Finished : TaskStatus.Failed;
        if (isMoving || !isRunning) return;
        isMoving = true;
        try
        {
            for (var isFirst = true; verdict is { } status && (isFirst || status == TaskStatus.Finished); isFirst = false)
            {
                verdict = null;
                if (!Turn(status)) return;
            }
        }
        finally
        {
            isMoving = false;
        }
    }

    /// <summary>Called every frame while the quest runs.</summary>
    public void UpdateProcess()
    {
        if (verdict == TaskStatus.Failed) MoveToNextTask(moveToForward: false);
        else CurrentTask?.UpdateProcess();
    }

    public void QuestFinished()
    {
        isRunning = false;
        if (isStarable)
        {
            LastStars = starThresholds.GetStars(references.ScoreHelper.Score);
            UpdateRequiredRewardSlot();
            if (BestStars < LastStars) BestStars = LastStars;
        }
        TearDownQuest();
        references.QuestManagerInstance.FinishQuest(this, true);
    }

    /// <summary>Does nothing if the quest is failing already.</summary>
    public void QuestFail()
    {
        if (!isRunning) return;
        StopQuest();
        references.QuestManagerInstance.FinishQuest(this, false);
    }

    public void StopQuest()
    {
        isRunning = false;
        turn++;
        if (CurrentTask is { } task && currentTaskNumber >= kept.Task) kept = (currentTaskNumber, task.Kept);
        CurrentTask?.QuestFail();
        TearDownQuest();
    }

    public void TearDownQuest()
    {
        turn++;
        verdict = null;
        currentTaskNumber = -1;
        questTasks.Clear();
        tasksInstance?.Destroy();
        tasksInstance = null;
    }

    /// <summary>Works out the reward for the next completion, or for the one that has just ended.</summary>
    public void UpdateRequiredRewardSlot() => currentReward = this switch
    {
        { isStarable: true } => CalculateStarsRewardContainer(LastStars),
        { rewardContainers: not { Count: > 0 } } => new(),
        { isRepeatable: true } => rewardContainers[Math.Clamp(RepeatCount, 0, rewardContainers.Count - 1)],
        _ => rewardContainers[0],
    };

    public List<QuestReward> GetRewards() => Reward.Rewards;
    public int GetRewardExp() => Reward.RewardExp;
    public List<QuestReward> GetStarsRewards(int countStars) => CalculateStarsRewardContainer(countStars).Rewards;

    public RewardContainer CalculateStarsRewardContainer(int starsCount) => starThresholds.CalculateReward(starsCount, BestStars);

    private RewardContainer Reward
    {
        get
        {
            if (currentReward is null) UpdateRequiredRewardSlot();
            return currentReward!;
        }
    }

    /// <summary>Goes to the next task or to the one before. False if that was the end of the quest.</summary>
    private bool Turn(TaskStatus status)
    {
        if (status == TaskStatus.Failed && currentTaskNumber <= 0)
        {
            QuestFail();
            return false;
        }
        currentTaskNumber += status == TaskStatus.Finished ? 1 : -1;
        if (CurrentTask is not { } task)
        {
            QuestFinished();
            return false;
        }
        var started = ++turn;
        if (task is ShowDialogTask or TimelineTask && !told.Add(currentTaskNumber))
        {
            verdict = TaskStatus.Finished;
            return true;
        }
        task.MakeGlobalReference(references);
        if (currentTaskNumber == kept.Task || currentTaskNumber < kept.Task && task is GetIntoSpawnedCarTask) task.HeadStart = kept.Done;
        task.StartTask(status =>
        {
            if (started == turn && verdict is null) MoveToNextTask(status == TaskStatus.Finished);
        });
        return started == turn;
    }
}

/// <summary>A quest that must have been finished before.</summary>
public readonly record struct QuestDependency([field: SelectiveString("QuestName")] string Quest);

/// <summary>Where a quest begins.</summary>
public sealed class QuestStartPointMark : Component;
