namespace Ostrel.Zelkor.Content;

/// <summary>One step of a quest; the words for it are in <see cref="StoryWords"/>.</summary>
internal delegate void Step(SceneObject o);

/// <summary>
/// A quest as its author writes it: where it begins, which steps follow, and what it pays. Mistakes in it are reported when the game loads.
/// </summary>
internal sealed class Story
{
    /// <summary>The factors by which the money of a repeated quest grows. In the end it pays as much as a good story.</summary>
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

    /// <summary>What each completion pays. A quest that can be repeated goes on from the last with more money each time.</summary>
    public RewardContainer[] Pays { get; init; } = [];

    /// <summary>How many times the pay grows. Quests that pay well from the beginning have fewer raises.</summary>
    public int Raises { get; init; } = growth.Length;

    /// <summary>For quests with points: the points needed for each star, the pay for the first time, and the pay for later times.</summary>
    public StarThresholdContainer.Threshold[] Stars { get; init; } = [];

    /// <summary>The lent weapon that the player may buy after the first time, and the share of its price that he is spared.</summary>
    public (string Weapon, float Discount)? ForSale { get; init; }

    /// <summary>Quests that must have been done before.</summary>
    public string[] After { get; init; } = [];
    public bool IsRepeatable { get; init; }

    /// <summary>Whether the story ends with this quest.</summary>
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
        weaponOfferContainer = ForSale is var (weapon, discount) ? new() { itemName = StoryWords.Known(weapon, SelectiveStringTagsContainer.Weapon), discount = discount } : null,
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
