namespace Ostrel.Zelkor.Content;

/// <summary>One step of a quest; the words for it are in <see cref="StoryWords"/>.</summary>
internal delegate void Step(SceneObject o);

/// <summary>
/// A quest as its author writes it: where it begins, what happens one after the other, what it pays. Mistakes in it are told when the game loads.
/// </summary>
internal sealed class Story
{
    /// <summary>How much more money a quest pays that is done again and again: its regulars earn as much as a good story brings.</summary>
    private static readonly float[] growth = [1.2f, 1.4f, 1.6f, 1.8f, 2];

    private readonly string id, title, about;

    public Story(string id, string title, string about)
    {
        (this.id, this.title, this.about) = (id, title, about);
        Tasks = new($"Quest {id}", Build);
    }

    /// <summary>Its steps, one below the other.</summary>
    public Template Tasks { get; }

    public required Func<Spot> Start { get; init; }
    public required Func<Step[]> Steps { get; init; }

    /// <summary>What each completion pays. A quest that can be repeated goes on from the last with more money each time.</summary>
    public RewardContainer[] Pays { get; init; } = [];

    /// <summary>How many times the pay grows, for quests that pay well from the beginning.</summary>
    public int Raises { get; init; } = growth.Length;

    /// <summary>Scored quests: points needed for each star, and what it pays, first and later.</summary>
    public StarThresholdContainer.Threshold[] Stars { get; init; } = [];

    /// <summary>What he may keep the first time, and the share of its price that he is spared.</summary>
    public (string Weapon, float Discount)? ForSale { get; init; }

    /// <summary>Quests that must have been done before.</summary>
    public string[] After { get; init; } = [];
    public bool IsRepeatable { get; init; }

    /// <summary>With it the story is told.</summary>
    public bool IsLast { get; init; }

    /// <summary>Begins without a question.</summary>
    public bool BeginsAtOnce { get; init; }

    /// <summary>With his yes he may first buy what he is going to need.</summary>
    public bool LetsHimPrepare { get; init; }

    public bool LocksWeapon { get; init; }

    /// <summary>On the map, in place of its line's.</summary>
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
