/*
 * Builds the goals and rewards that bring players back: daily tasks, achievements, weekly rewards
 * and the wheel. Tasks, achievements and weeks come from sheets, while the amounts for full days,
 * stars and the wheel are written here. Rewards of all these kinds go through Pay, which joins the
 * name of a currency or item to a count.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Daily tasks, achievements and the rewards for playing on several days.</summary>
internal static class DeedRecords
{
    private const string Gems = SelectiveStringTagsContainer.Gems;

    /// <summary>
    /// Rows are grouped by difficulty, so they need not stand together in the sheet. Groups come in
    /// the order in which their difficulty first appears, and tasks keep the order of their rows.
    /// </summary>
    public static DailyTaskDatabase Tasks => new()
    {
        entities =
        [
            .. from row in Sheet.Read("DailyTasks")
               group row by row.Choice<DailyTaskDifficulty>("difficulty") into set
               select new DailyTaskDifficultyInfo
               {
                   // The name of the enum member ends the key, as in "DailyTaskDificulty/Easy", so
                   // renaming a member changes the key.
                   difficultyName = $"DailyTaskDificulty/{set.Key}",
                   difficulty = set.Key,
                   rewardInfo = [PayOf(set.Key)],
                   tasks = [.. set.Select(static row => new DailyTaskData(row.Choice<GameStatisticsType>("counts"), "DailyTask/" + row["counts"],
                       "DailyTask/" + row["counts"] + "/About", Icons.Find(row["icon"]), row.Whole("amount")))],
               },
        ],
    };

    /// <summary>Gems for the first to the seventh day on which all daily tasks are done.</summary>
    public static List<FullDayReward> FullDays =>
        [.. ((int[])[8, 10, 12, 15, 17, 20, 24]).Select(static (gems, day) => new FullDayReward(day, Pay(Gems, gems)))];

    /// <summary>
    /// Each row needs whole numbers in the columns "first" to "fifth". The second value of a level
    /// grows with the square of its place: 60, 240, 540, 960 and 1500.
    /// </summary>
    public static AchievementDatabase Achievements => new()
    {
        entities = [.. Sheet.Read("Achievements").Select(static row => new AchievementInfo
        {
            type = row.Choice<GameStatisticsType>("counts"),
            category = row.Choice<AchievementCategory>("category"),
            achievementName = "Achievement/" + row["counts"],
            descriptionKey = "Achievement/" + row["counts"] + "/About",
            icon = Icons.Find(row["icon"]),
            levels = [.. ((string[])["first", "second", "third", "fourth", "fifth"])
                .Select((level, i) => new AchievementLevel(row.Whole(level), 60 * (i + 1) * (i + 1)))],
        })],
    };

    /// <summary>The gems for the five stars. They are the same for all achievements.</summary>
    public static AchievementRewardInfo Stars => new() { rewards = [.. ((int[])[2, 4, 6, 10, 16]).Select(static gems => new[] { Pay(Gems, gems) })] };

    /// <summary>
    /// The order of a week's rows is the order of its days, since no column numbers them.
    /// </summary>
    public static DailyRewardsDatabase Weeks => new()
    {
        entities = [.. Sheet.Read("RewardWeeks").GroupBy(static row => row["week"]).Select(static week => new RewardWeek
        {
            weekIndex = week.Key, daysWithRewards = [.. week.Select(Day)],
        })],
    };

    /// <summary>The fields of the wheel, in order. A field with a higher rate comes up less often.</summary>
    public static List<WheelReward> Wheel =>
    [
        Field("cash", SelectiveStringTagsContainer.DefaultCurrency, 200, 0), Field("pearl", Gems, 5, 0.5f), Field("healing", "Item/SmallMedkit", 2, 0.2f),
        Field("cash", SelectiveStringTagsContainer.DefaultCurrency, 400, 0.3f), Field("pearl", Gems, 10, 0.55f), Field("bolt", "Item/StaminaKit", 3, 0.1f),
        Field("pearl", Gems, 60, 0.7f), Field("bullets", "Ammo/9mm", 60, 0.15f), Field("cash", SelectiveStringTagsContainer.DefaultCurrency, 800, 0.45f),
        Field("pearl", Gems, 15, 0.6f),
    ];

    /// <summary>
    /// The icon is chosen apart from the reward, so both have to be changed together. Of the rates
    /// in Wheel, 0 for 200 cash is the lowest and 0.7 for 60 gems the highest.
    /// </summary>
    private static WheelReward Field(string icon, string what, int count, float rate) => new(Pay(what, count), Icons.Find(icon), rate);

    /// <summary>
    /// A day has one reward or two. "second count" is read only if "second" is filled in, so both
    /// may be left empty.
    /// </summary>
    private static RewardDay Day(SheetRow row)
    {
        var day = new RewardDay { rewards = [Pay(row["first"], row.Whole("first count"))] };
        if (row["second"] != "") day.rewards.Add(Pay(row["second"], row.Whole("second count")));
        return day;
    }

    /// <summary>
    /// Whatever is neither easy nor medium pays 8 gems, and that would include a difficulty added
    /// later.
    /// </summary>
    private static Reward PayOf(DailyTaskDifficulty difficulty) => difficulty switch
    {
        DailyTaskDifficulty.Easy => Pay(SelectiveStringTagsContainer.DefaultCurrency, 300),
        DailyTaskDifficulty.Medium => Pay(Gems, 4),
        _ => Pay(Gems, 8),
    };

    /// <summary>
    /// The name may be a currency tag or the id of an item or ammunition, such as
    /// "Item/SmallMedkit" or "Ammo/9mm".
    /// </summary>
    private static Reward Pay(string what, int count) => new() { RewardName = what, Count = count };
}
