namespace Ostrel.Zelkor.Mission;

/// <summary>Pays what quests and activities earn, and shows it.</summary>
public interface IRewardManager : IBean
{
    /// <summary>Pays, and shows the page of the reward. For small change there is only a line.</summary>
    /// <param name="deed">What the reward is for, in the player's language.</param>
    /// <param name="lastWord">The last words of the story.</param>
    void ShowAndGiveReward(int rewardExp, IReadOnlyList<QuestReward> questRewards, string deed = "", string lastWord = "");

    /// <summary>Pays as well, but interrupts nothing: there is only a line and a sound.</summary>
    void GiveInPassing(int rewardExp, IReadOnlyList<QuestReward> questRewards, string deed);

    /// <summary>Pays a finished activity.</summary>
    /// <param name="bestStars">The player's best number of stars so far. It is raised if this run was better.</param>
    void ShowAndGiveRewardContainer(IRewardContainer rewardContainer, int repeatCount, ref int bestStars, int score);

    /// <summary>Shows stars and score first, and pays when the player has seen them.</summary>
    /// <param name="deed">What the reward is for, in the player's language.</param>
    void ShowAndGiveScoreReward(int stars, int score, int rewardExp, IReadOnlyList<QuestReward> questRewards, string deed = "");

    /// <summary>Only puts the things into the player's storage.</summary>
    void GiveReward(IReadOnlyList<QuestReward> questRewards);
}

/// <summary>What an activity pays, by how often or how well it was done.</summary>
public interface IRewardContainer
{
    bool WorkWithScore();
    void ProcessingScore(int score, out int stars);
    void GetRewardContainer(out int rewardExp, out IReadOnlyList<QuestReward> rewards);
    void SetRepeatCount(int value);
    void SetBestStars(int value);
    void UpdateReward();
}
