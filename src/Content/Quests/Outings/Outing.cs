namespace Ostrel.Zelkor.Content;

/// <summary>
/// A mode of the game behind a gate of the city, with a single quest. When that quest has ended, won or lost, the player is back in the open city.
/// </summary>
/// <param name="Mode">One of <see cref="GameModeType"/>.</param>
/// <param name="Mission">Its scene.</param>
/// <param name="Gate">Where it is offered.</param>
/// <param name="After">The quest that has to be done first.</param>
internal sealed record Outing(string Mode, string Mission, string Icon, Func<Spot> Gate, Story Story, string After)
{
    public static readonly Outing[] All = [SecondAssessment.Outing, OpenDay.Outing, LastPost.Outing];

    public void AddTo(Scene scene)
    {
        var quests = scene.Find<QuestManager>(inactive: true)!;
        quests.questLinesList = new() { QuestLines = [new() { questLineName = Story.Id, questLineImage = Icons.Find(Icon), questLineStartPoint = Marks.Start, questList = [Story.Write()] }] };
        (quests.questActorSpawns, quests.defaultWeaponQuest) = ([], null);
        scene.AddBeans("Outing", new OnlyQuest { questId = Story.Id });
    }

    /// <summary>All gates, each with its sign.</summary>
    [Share(SceneNames.PortMarisol)]
    private sealed class Gates : IShare
    {
        public void AddTo(Scene scene) => scene.Add("Gates", o => o.Add(new GateContainer
        {
            objects = [.. All.Select(outing => outing.Gate().Put(o.Add(outing.Mode)).Add(new GateObject
            {
                modeType = outing.Mode, opensAfter = StoryWords.Known(outing.After, SelectiveStringTagsContainer.QuestName), visualPrefab = Marks.Activity, offerDescription = new(Icons.Find(outing.Icon), outing.Story.Title, useLocalization: true),
                activityPosition = o.Add("Sign").At(outing.Gate().Place).Transform, arrival = outing.Story.Start().Put(o.Add("Arrival")).Transform,
            }))],
        }));
    }
}
