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

    /// <summary>Seconds for which the player must stand still before a page that has waited is opened.</summary>
    private const float Rest = 3;

    /// <summary>Seconds after which a player who is still busy reads a line instead of the page.</summary>
    private const float OldNews = 10;

    /// <summary>Metres a second. A player who is faster is busy, and gets no page.</summary>
    private const float
        Fast = 9, // on foot
        Rolls = 1; // at the wheel, and for pages that have waited

    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IGameRewardView gameRewardView = null!;
    [Inject] private IGameRewardUIController gameRewardUIController = null!;
    [Inject] private IGameStarsView gameStarsView = null!;
    [Inject] private IGameStarsUIController gameStarsUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    [Inject] private IQuestManager questManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ITroubleManager troubleManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;

    /// <summary>Rewards that have been paid, but not yet shown on a page. Some have already been told in a line.</summary>
    private readonly List<(IReadOnlyList<QuestReward> Rewards, string Deed, bool IsTold)> waiting = [];
    private Dictionary<string, int> unpaid = [];
    private string unpaidDeed = "";
    private float rested, paidAt;
    private bool hadQuest;

    public bool HasPage => gameStarsView.IsActive() || gameRewardView.IsActive() || !waiting.TrueForAll(static one => IsSmallChange(one.Rewards));

    public void PostResolved() => unpaid = preferenceManager.LoadValue(UnpaidKey, new Dictionary<string, int>());

    public void ShowAndGiveReward(int rewardExp, IReadOnlyList<QuestReward> questRewards, string deed = "", string lastWord = "")
    {
        if (lastWord == "" && IsSmallChange(questRewards))
        {
            GiveInPassing(rewardExp, questRewards, deed);
            return;
        }
        if (questRewards.Count > 0)
        {
            GiveReward(questRewards);
            Keep(questRewards, deed, isTold: false);
            // Outside the open city he leaves as soon as the quest is over, and would never see a page that waits.
            var canWait = lastWord == "" && !IsReading && gameModeManager.CurrentGameMode() == GameModeType.GlobalGame;
            if (canWait && IsBusy()) soundManager.Play(SoundType.PickupMoney, 0);
            else ShowWaiting(lastWord);
        }
        Teach(rewardExp);
    }

    public void GiveInPassing(int rewardExp, IReadOnlyList<QuestReward> questRewards, string deed)
    {
        if (questRewards.Count > 0)
        {
            GiveReward(questRewards);
            Tell(questRewards, deed);
            soundManager.Play(SoundType.PickupMoney, 0);
            Keep(questRewards, deed, isTold: true);
        }
        Teach(rewardExp);
    }

    private void Keep(IReadOnlyList<QuestReward> rewards, string deed, bool isTold)
    {
        waiting.Add((rewards, deed, isTold));
        (rested, paidAt) = (0, Time.Now);
    }

    private void Tell(IReadOnlyList<QuestReward> rewards, string deed)
    {
        foreach (var tile in GetTiles(rewards))
            commonGameUIController.CreateInGameMessage(InShort(tile, deed), MessageType.Money, tile.Icon, MessageIconSize);
    }

    private string InShort(RewardItem tile, string deed) => deed == "" ? $"+{tile.Amount}" : localizationManager.Label(deed, $"+{tile.Amount}");

    /// <summary>Whether the reward is too small for a page.</summary>
    private static bool IsSmallChange(IReadOnlyList<QuestReward> rewards)
    {
        foreach (var reward in rewards)
            if (reward.RewardName != SelectiveStringTagsContainer.DefaultCurrency || reward.Count > SmallChange) return false;
        return true;
    }

    /// <summary>Shows rewards that were earned in a busy moment, when it is over.</summary>
    protected override void OnFrame()
    {
        var hasQuest = questManager.HasQuest();
        // The page of a quest shows only what that quest has paid.
        if (hasQuest ? !hadQuest : Time.Now - paidAt > OldNews)
        {
            foreach (var (rewards, deed, isTold) in waiting)
                if (!isTold) Tell(rewards, deed);
            waiting.Clear();
        }
        hadQuest = hasQuest;
        if (waiting.Count == 0 || Time.Delta == 0) return;
        rested = hasQuest || !playerManager.IsAlive() || IsBusy() || playerManager.GetPlayerVelocity().Length() > Rolls ? 0 : rested + Time.Delta;
        if (rested < Rest) return;
        if (waiting.TrueForAll(static one => IsSmallChange(one.Rewards))) waiting.Clear();
        else ShowWaiting();
    }

    /// <summary>Whether another page is open or just closing. A further page then interrupts nothing.</summary>
    private static bool IsReading => Time.Delta == 0;

    /// <summary>Whether a page would interrupt a fight, a chase, a dive, a fall, a drive or a small game.</summary>
    private bool IsBusy()
    {
        var (actor, drives) = (currentActorProcessor.GetCurrentActor(), currentActorProcessor.IsCurrentActorHasVehicle());
        return policeManager.CurrentCriminalStars() > 0 || playerManager.IsAttacking() || playerManager.GetPlayerVelocity().Length() > (drives ? Rolls : Fast)
            || !drives && actor?.IsOnGround() == false || actor is IAdditionalActivityActor || troubleManager.IsUnderFire();
    }

    /// <summary>Shows all waiting rewards on one page.</summary>
    private void ShowWaiting(string lastWord = "")
    {
        foreach (var (paid, deed, _) in waiting)
            foreach (var tile in GetTiles(paid)) commonGameUIController.TakeBackMessages(MessageType.Money, InShort(tile, deed));
        List<QuestReward> rewards = [.. waiting.SelectMany(static one => one.Rewards).GroupBy(static reward => reward.RewardName)
            .Select(static same => new QuestReward { RewardName = same.Key, Count = same.Sum(static reward => reward.Count) })];
        gameRewardView.Tell(string.Join("\n", waiting.Select(static one => one.Deed).Where(static deed => deed != "").Distinct()), lastWord);
        waiting.Clear();
        gameRewardView.Open(GetTiles(rewards));
        gameRewardUIController.SetRewardForDouble(rewards);
    }

    private List<RewardItem> GetTiles(IReadOnlyList<QuestReward> rewards)
    {
        List<RewardItem> tiles = [];
        storageManager.GetUIRewardItems(rewards, tiles);
        return tiles;
    }

    private void Teach(int rewardExp)
    {
        if (rewardExp < 1) return;
        expManager.AddExperience(rewardExp);
        commonGameUIController.CreateInGameLocalisationMessage($"+{rewardExp} ~EXP~", MessageType.Experience, null, MessageIconSize);
    }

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
        rewardContainer.GetRewardContainer(out var scoredExp, out var scoredRewards);
        if (stars > bestStars)
        {
            bestStars = stars;
            rewardContainer.SetBestStars(stars);
        }
        ShowAndGiveScoreReward(stars, score, scoredExp, scoredRewards);
    }

    public void ShowAndGiveScoreReward(int stars, int score, int rewardExp, IReadOnlyList<QuestReward> questRewards, string missed = "", string deed = "")
    {
        PayUnpaid();
        Owe(Experience, rewardExp);
        foreach (var line in questRewards) Owe(line.RewardName, line.Count);
        preferenceManager.SaveValue(UnpaidKey, unpaid);
        unpaidDeed = deed;
        gameStarsView.Open();
        gameStarsView.Tell(missed);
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
        if (count > 0) unpaid[name] = unpaid.GetValueOrDefault(name) + count;
    }

    private void PayUnpaid()
    {
        if (unpaid.Count == 0) return;
        var due = unpaid;
        preferenceManager.SaveValue(UnpaidKey, unpaid = []);
        due.Remove(Experience, out var exp);
        List<QuestReward> rewards = [.. due.Select(static line => new QuestReward { RewardName = line.Key, Count = line.Value })];
        // During a quest the reward is shown on the quest's own page.
        if (questManager.HasQuest()) GiveInPassing(exp, rewards, unpaidDeed);
        else ShowAndGiveReward(exp, rewards, unpaidDeed);
    }
}
