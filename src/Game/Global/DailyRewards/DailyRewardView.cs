/*
 * Shows the week of rewards as tiles in rows, one tile for each day. Open lets the calendar appear
 * only if the controller finds a reward due; the controller then passes the week to
 * ShowWeekRewards, which builds everything anew. The rows list holds what was built, so that Clear
 * can remove it before the next build and on closing. The accept button closes the calendar and
 * leaves paying and showing the prize to the controller.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class DailyRewardView : BaseView, IDailyRewardView
{
    private const int MaxRewardsInRow = 4;
    private const string DayText = "DAY";

    /// <summary>Holds the rows.</summary>
    internal Element contentPlace = null!;

    internal Template
        rowUIPrefab = null!, // a row that arranges what is in it
        dayRewardsContainerUIPrefab = null!, // has a DayRewardsContainerUIItem
        rewardUIPrefab = null!; // has a RewardItemView

    [Inject] private IDailyRewardUIController dailyRewardUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private readonly List<SceneObject> rows = [];

    public override IUIController? GetCurrentController() => dailyRewardUIController;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void Open()
    {
        // An open calendar does not ask again, since the question makes the manager read the clock
        // and count the days anew.
        if (!IsOpened && dailyRewardUIController.AvailableDailyReward()) base.Open();
    }

    public override void Close()
    {
        if (this.IsAlive) Clear();
        base.Close();
    }

    public void ShowWeekRewards(List<DayRewards> rewardByDayList, int currentDayIndex)
    {
        Clear();
        var (room, row) = (0, (SceneObject?)null);
        for (var day = 0; day < rewardByDayList.Count; day++)
        {
            var (isAccepted, rewards) = rewardByDayList[day];
            // Room counts rewards, not days, and a day is never split. Days with 1, 2, 2 and 1
            // rewards make two rows: the first two days leave room for 1, so the third day starts
            // a new row, which the fourth joins.
            if (row is null || rewards.Count > room)
            {
                rows.Add(row = rowUIPrefab.Create(parent: contentPlace.Object));
                room = MaxRewardsInRow;
            }
            // A day with more than four rewards still gets a row; 5 leave a room of -1, so the
            // next day starts another one.
            room -= rewards.Count;
            var tile = dayRewardsContainerUIPrefab.Create(parent: row).Find<DayRewardsContainerUIItem>(inactive: true)!;
            // The translated text is a format that takes the day's number, counted from 1, while
            // the indexes count from 0.
            tile.SetItem(string.Format(null, localizationManager.Translate(DayText), day + 1), isAccepted, day > currentDayIndex, day == currentDayIndex);
            foreach (var reward in rewards)
                rewardUIPrefab.Create(parent: tile.rewardListPlace.Object)
                    .Find<RewardItemView>(inactive: true)!.Setup(reward.Icon, reward.Amount, isPlural: false);
        }
    }

    internal void AcceptButtonPressed()
    {
        // The calendar closes first, so that it does not lie below the prize.
        Close();
        dailyRewardUIController.GetRewardButtonPressed();
    }

    protected override void OnCheck() =>
        Require(contentPlace is not null && rowUIPrefab is not null && dayRewardsContainerUIPrefab is not null && rewardUIPrefab is not null);

    private void Clear()
    {
        // The tiles and rewards were created inside the rows and go with them.
        foreach (var row in rows) row.Destroy();
        rows.Clear();
    }
}

/// <summary>A day of the calendar with what it brings.</summary>
public sealed class DayRewardsContainerUIItem : Behaviour
{
    internal Text dayText = null!;
    internal Element acceptedMark = null!, rewardListPlace = null!;

    public bool IsCurrent { get; private set; }
    public bool IsMissed { get; private set; }

    /// <summary>
    /// A day counts as missed only if it is past and was not accepted. With the present day at
    /// index 2, an unaccepted day 1 is missed, but days 2 and 3 are not.
    /// </summary>
    public void SetItem(string text, bool isAccepted, bool isFuture, bool isCurrent)
    {
        dayText.Value = text;
        acceptedMark.Show(isAccepted);
        (IsCurrent, IsMissed) = (isCurrent, !isAccepted && !isFuture && !isCurrent);
        Need<Element>().Redraw();
    }

    protected override void OnCheck() => Require(dayText is not null && acceptedMark is not null && rewardListPlace is not null);
}
