namespace Ostrel.Zelkor.Content;

/// <summary>The words that quests are written in, each a step.</summary>
internal static partial class StoryWords
{
    public const string Money = "Currency/Money", Gems = "Currency/Gems";

    /// <summary>People talk; the player reads one line after the other.</summary>
    public static Step Talk(params DialogReplica[] lines) => o =>
        o.Add(new ShowDialogTask { dialog = new() { UseLocalizasion = true, Replics = [.. lines] } });

    /// <summary>Go there.</summary>
    public static Step GoTo(Spot spot, float radius = 2.5f, bool onFoot = false) => o =>
        spot.Put(o).Add(new MoveToTask { reachPointPrefab = Marks.Goal, radiusPointDetect = radius, onlyAsPedestrian = onFoot, icon = Icons.Find("person") });

    public static Step Wait(float seconds) => o => o.Add(new EmptyWaitTask { waitTime = seconds });

    /// <summary>So much money and experience, and things by their ids.</summary>
    public static RewardContainer Pay(int money, int exp, params string[] things) => new()
    {
        RewardExp = exp,
        Rewards =
        [
            .. money > 0 ? [new QuestReward { RewardName = Money, Count = money }] : Array.Empty<QuestReward>(),
            .. things.Select(static thing => new QuestReward { RewardName = thing, Count = 1 }),
        ],
    };

    /// <summary>A slip in a name must not wait until somebody plays the quest.</summary>
    public static string Known(string id, IReadOnlyList<string> ids) => ids.Contains(id) ? id : throw new AuthoringException($"nothing is called \"{id}\"");
}
