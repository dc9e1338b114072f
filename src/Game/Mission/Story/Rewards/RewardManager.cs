/*
 * Hands things to storage and experience to the experience manager, and tells the player with a
 * page, in-game messages or the stars screen. An unscored reward is paid at once in
 * ShowAndGiveReward, which chooses between page and message. A scored one first becomes a debt in
 * the shared unpaid dictionary, is written to the preferences, and goes through PayUnpaid when the
 * stars are closed. PostResolved replaces that dictionary with the saved one, so it has to run
 * before anything is owed. OnStart then pays what an earlier run left behind.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Pays rewards and shows them. The reward of a scored run is saved until the player has seen his stars, so that it is paid exactly once.</summary>
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class RewardManager : Behaviour, IRewardManager, IPostResolved
{
    private const string UnpaidKey = "UnpaidReward";

    /// <summary>The key of experience among the unpaid things.</summary>
    private const string Experience = "";

    private const float MessageIconSize = 65;
    private const int SmallChange = 50;

    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IGameRewardView gameRewardView = null!;
    [Inject] private IGameRewardUIController gameRewardUIController = null!;
    [Inject] private IGameStarsView gameStarsView = null!;
    [Inject] private IGameStarsUIController gameStarsUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    private Dictionary<string, int> unpaid = [];
    /// <summary>
    /// Kept in memory and not saved with the debt, so a reward that is paid after a restart is
    /// shown with an empty deed.
    /// </summary>
    private string unpaidDeed = "";

    public void PostResolved() => unpaid = preferenceManager.LoadValue(UnpaidKey, new Dictionary<string, int>());

    public void ShowAndGiveReward(int rewardExp, IReadOnlyList<QuestReward> questRewards, string deed = "", string lastWord = "")
    {
        // An empty list also counts as small change, so a reward of pure experience without a last
        // word takes this way and shows the experience message alone.
        if (lastWord == "" && IsSmallChange(questRewards))
        {
            GiveInPassing(rewardExp, questRewards, deed);
            return;
        }
        if (questRewards.Count > 0)
        {
            GiveReward(questRewards);
            gameRewardView.Tell(deed, lastWord);
            gameRewardView.Open(GetTiles(questRewards));
            gameRewardUIController.SetRewardForDouble(questRewards);
        }
        Teach(rewardExp);
    }

    public void GiveInPassing(int rewardExp, IReadOnlyList<QuestReward> questRewards, string deed)
    {
        if (questRewards.Count > 0)
        {
            GiveReward(questRewards);
            foreach (var tile in GetTiles(questRewards))
                commonGameUIController.CreateInGameMessage(deed == "" ? $"+{tile.Amount}" : localizationManager.Label(deed, $"+{tile.Amount}"),
                    MessageType.Money, tile.Icon, MessageIconSize);
            soundManager.Play(SoundType.PickupMoney, 0);
        }
        Teach(rewardExp);
    }

    /// <summary>Whether the reward is too small for a page.</summary>
    private static bool IsSmallChange(IReadOnlyList<QuestReward> rewards)
    {
        // Each line is judged by itself: two lines of 50 in the default currency pass, while one
        // line of 51, or a single thing of another name, asks for the page.
        foreach (var reward in rewards)
            if (reward.RewardName != SelectiveStringTagsContainer.DefaultCurrency || reward.Count > SmallChange) return false;
        return true;
    }

    private List<RewardItem> GetTiles(IReadOnlyList<QuestReward> rewards)
    {
        List<RewardItem> tiles = [];
        storageManager.GetUIRewardItems(rewards, tiles);
        return tiles;
    }

    private void Teach(int rewardExp)
    {
        // Zero and negative experience gives neither points nor a message, so callers need not
        // test for it.
        if (rewardExp < 1) return;
        expManager.AddExperience(rewardExp);
        commonGameUIController.CreateInGameLocalisationMessage($"+{rewardExp} ~EXP~", MessageType.Experience, null, MessageIconSize);
    }

    /// <summary>
    /// Raises bestStars when this run beat it and otherwise leaves it alone. With a best of 2, a
    /// run of 3 stars sets it to 3, and a run of 1 star keeps 2 although the screen shows 1.
    /// </summary>
    public void ShowAndGiveRewardContainer(IRewardContainer rewardContainer, int repeatCount, ref int bestStars, int score)
    {
        rewardContainer.SetRepeatCount(repeatCount);
        if (!rewardContainer.WorkWithScore())
        {
            rewardContainer.UpdateReward();
            rewardContainer.GetRewardContainer(out var exp, out var rewards);
            ShowAndGiveReward(exp, rewards);
            return;
        }
        // The container is new with every start of the game, so it must be told the best result.
        rewardContainer.SetBestStars(bestStars);
        rewardContainer.ProcessingScore(score, out var stars);
        rewardContainer.UpdateReward();
        // Fetched while the container still holds the former best result. The new best is set
        // further down, after the reward has been read.
        rewardContainer.GetRewardContainer(out var scoredExp, out var scoredRewards);
        if (stars > bestStars)
        {
            bestStars = stars;
            rewardContainer.SetBestStars(stars);
        }
        ShowAndGiveScoreReward(stars, score, scoredExp, scoredRewards);
    }

    public void ShowAndGiveScoreReward(int stars, int score, int rewardExp, IReadOnlyList<QuestReward> questRewards, string deed = "")
    {
        // An older debt is settled first, under its own deed. Otherwise it would be added to the
        // new one and announced with the new deed.
        PayUnpaid();
        Owe(Experience, rewardExp);
        foreach (var line in questRewards) Owe(line.RewardName, line.Count);
        // Saved before the stars open, so that closing the game while they are shown leaves the
        // debt on record for OnStart.
        preferenceManager.SaveValue(UnpaidKey, unpaid);
        unpaidDeed = deed;
        gameStarsView.Open();
        gameStarsUIController.ActivateStars = stars;
        gameStarsUIController.Score = score;
        gameStarsUIController.AddListener<CloseGameStarsViewEvent>(OnStarsSeen, EventContextType.Scene);
    }

    public void GiveReward(IReadOnlyList<QuestReward> questRewards)
    {
        foreach (var line in questRewards) storageManager.GiveReward(line);
    }

    /// <summary>The game may have been closed while stars were on the screen.</summary>
    protected override void OnStart() => PayUnpaid();

    private void OnStarsSeen(GameStarsViewEventParametrs parametrs)
    {
        gameStarsUIController.RemoveListener<CloseGameStarsViewEvent>(OnStarsSeen, EventContextType.Scene);
        PayUnpaid();
    }

    private void Owe(string name, int count)
    {
        // Lines with the same name are added up, and counts of zero or less leave no entry, so a
        // run without any reward leaves the dictionary empty and PayUnpaid does nothing.
        if (count > 0) unpaid[name] = unpaid.GetValueOrDefault(name) + count;
    }

    private void PayUnpaid()
    {
        if (unpaid.Count == 0) return;
        var due = unpaid;
        // The empty debt is saved before anything is handed out, so a repeated call finds nothing
        // to pay. The field gets a new dictionary, while due keeps the old entries for the lines
        // below.
        preferenceManager.SaveValue(UnpaidKey, unpaid = []);
        // Takes experience out, so that the remaining entries are all things for storage. Without
        // such an entry exp is 0.
        due.Remove(Experience, out var exp);
        // The small-change test sees the sums of the debt and not the lines as they came: two
        // lines of 30 have become one of 60 and open the page.
        ShowAndGiveReward(exp, [.. due.Select(static line => new QuestReward { RewardName = line.Key, Count = line.Value })], unpaidDeed);
    }
}
