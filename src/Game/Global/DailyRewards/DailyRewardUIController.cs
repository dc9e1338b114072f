/*
 * Stands between the reward manager, the calendar and the prize view. AvailableDailyReward has to
 * run first, because it makes the manager read the clock by which OnOpen then gets the week and
 * the present day. OnOpen keeps both, so that GetRewardButtonPressed can still show the prize
 * after the manager has paid it.
 */
namespace Ostrel.Zelkor.Global;

public sealed class DailyRewardUIController : BaseUIController, IDailyRewardUIController
{
    [Inject] private IDailyRewardManager dailyRewardManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IDailyRewardView dailyRewardView = null!;
    [Inject] private IRewardView rewardView = null!;
    [Inject] private ITutorialManager tutorialManager = null!;

    private List<DayRewards> currentWeekRewards = [];
    private int curDayIndex;

    /// <summary>
    /// During a tutorial the manager is not asked, so the clock is not read either.
    /// </summary>
    public bool AvailableDailyReward() => !tutorialManager.IsTutorialActive() && dailyRewardManager.DoesAnyDailyRewardAvailable();

    public override void OnOpen()
    {
        base.OnOpen();
        var days = dailyRewardManager.GetCurrentWeekRewards(out var accepted, out curDayIndex);
        currentWeekRewards = [.. days.Select((day, i) => new DayRewards(accepted[i], [.. day.Rewards.Select(Show)]))];
        dailyRewardView.ShowWeekRewards(currentWeekRewards, curDayIndex);
    }

    public void GetRewardButtonPressed()
    {
        dailyRewardManager.GiveCurrentDayReward();
        rewardView.Open(currentWeekRewards[curDayIndex].Rewards);
    }

    /// <summary>
    /// Initializers run from top to bottom, and the lookup for Icon fills info, so TitleKey has to
    /// stay below it. An entry that is neither a shop item nor a currency gets no icon and an empty
    /// title key.
    /// </summary>
    private RewardItem Show(Reward reward) => new()
    {
        Amount = reward.Count,
        IsPlural = true,
        Icon = databaseManager.TryGetInfo<IInfo>(reward.RewardName, out var info) ? (info as ShopItemInfo)?.Icon ?? (info as CurrencyInfo)?.RewardIcon : null,
        TitleKey = (info as ShopItemInfo)?.TitleKey ?? (info as CurrencyInfo)?.TitleKey ?? "",
    };
}
