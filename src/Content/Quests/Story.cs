namespace Ostrel.Zelkor.Content;

/// <summary>One step of a quest. All steps are in <see cref="StoryWords"/>.</summary>
internal delegate void Step(SceneObject o);

/// <summary>The definition of a quest: its start, its steps and its rewards. Mistakes in it are reported when the game loads.</summary>
internal sealed class Story
{
    /// <summary>Each repetition of a quest pays more money, by the next of these factors.</summary>
    private static readonly float[] growth = [1.2f, 1.4f, 1.6f, 1.8f, 2];

    private readonly string id, title, about;

    public Story(string id, string title, string about)
    {
        (this.id, this.title, this.about) = (id, title, about);
        Tasks = new($"Quest {id}", Build);
    }

    /// <summary>An object with the steps as its children, in their order.</summary>
    public Template Tasks { get; }

    public required Func<Spot> Start { get; init; }
    public required Func<Step[]> Steps { get; init; }

    /// <summary>
    /// The rewards for the first times that the quest is done. If it can be repeated, further times pay the last reward with more money.
    /// </summary>
    public RewardContainer[] Pays { get; init; } = [];

    /// <summary>How many times the money grows with further repetitions.</summary>
    public int Raises { get; init; } = growth.Length;

    /// <summary>For quests with points: the points that each star takes, its reward for the first time, and that for later times.</summary>
    public StarThresholdContainer.Threshold[] Stars { get; init; } = [];

    /// <summary>The lent weapon that the player may buy after the first time, and the discount as a share of its price.</summary>
    public (string Weapon, float Discount)? ForSale { get; init; }

    /// <summary>Quests that must have been done before.</summary>
    public string[] After { get; init; } = [];
    public bool IsRepeatable { get; init; }

    /// <summary>Whether this is the last quest of the story.</summary>
    public bool IsLast { get; init; }

    /// <summary>Whether the quest begins without asking the player.</summary>
    public bool BeginsAtOnce { get; init; }

    /// <summary>Whether the player may visit the shop before the quest begins.</summary>
    public bool LetsHimPrepare { get; init; }

    public bool LocksWeapon { get; init; }

    /// <summary>The quest's sign on the map, if it differs from that of its line.</summary>
    public MapIconType? Sign { get; init; }

    public string Id => id;
    public string Title => title;

    public Quest Write() => new()
    {
        questId = StoryWords.Known(id, SelectiveStringTagsContainer.QuestName),
        titleKey = title,
        descritionKey = about,
        analyticId = id,
        tasksPrefab = Tasks,
        questDependency = [.. After.Select(static needed => new QuestDependency(StoryWords.Known(needed, SelectiveStringTagsContainer.QuestName)))],
        isRepeatable = IsRepeatable,
        isLast = IsLast,
        isStarable = Stars.Length > 0,
        starThresholds = new() { thresholds = Stars },
        rewardContainers = new() { array = IsRepeatable && Pays.Length > 0 ? [.. Pays, .. growth.Take(Raises).Select(Raised)] : Pays },
        weaponOfferContainer = ForSale is var (weapon, discount)
            ? new() { itemName = StoryWords.Known(weapon, SelectiveStringTagsContainer.Weapon), discount = discount } : null,
        dontShowStartOffer = BeginsAtOnce,
        isNeedTeleportToStartPoint = true,
        lockChangeWeapon = LocksWeapon,
        mapIcon = Sign,
        needPreparation = LetsHimPrepare,
    };

    private RewardContainer Raised(float times) => new()
    {
        RewardExp = Pays[^1].RewardExp,
        Rewards = [.. Pays[^1].Rewards.Select(reward => reward.RewardName != SelectiveStringTagsContainer.DefaultCurrency ? reward
            : new QuestReward { RewardName = reward.RewardName, Count = (int)MathF.Round(reward.Count * times / 10) * 10 })],
    };

    private void Build(SceneObject o)
    {
        Start().Put(o.Add("Start")).Add(new QuestStartPointMark());
        var number = 0;
        foreach (var step in Steps()) o.Add($"{++number}", part => step(part));
    }
}
