namespace Ostrel.Zelkor.Content;

/// <summary>
/// A separate mode of the game with a single quest. The player enters it at a place in the city, and comes back there when the quest has ended.
/// </summary>
/// <param name="Mode">One of <see cref="GameModeType"/>.</param>
/// <param name="Mission">The scene with the mode's managers.</param>
/// <param name="Gate">The place in the city where it is offered.</param>
/// <param name="After">The quest that has to be done first.</param>
internal sealed record Outing(string Mode, string Mission, string Icon, Func<Spot> Gate, Story Story, string After)
{
    public static readonly Outing[] All = [SecondAssessment.Outing, OpenDay.Outing, LastPost.Outing];

    public void AddTo(Scene scene)
    {
        var quests = scene.Find<QuestManager>(inactive: true)!;
        quests.questLinesList = new() { QuestLines = [new() { questLineName = Story.Id, questLineImage = Icons.Find(Icon),
            questLineStartPoint = Marks.Start, questList = [Story.Write()] }] };
        (quests.questActorSpawns, quests.defaultWeaponQuest) = ([], null);
        scene.AddBeans("Outing", new OnlyQuest { questId = Story.Id });
    }

    /// <summary>Puts a sign at the place of each outing.</summary>
    [Share(SceneNames.PortMarisol)]
    private sealed class Gates : IShare
    {
        public void AddTo(Scene scene) => scene.Add("Gates", o => o.Add(new GateContainer
        {
            objects = [.. All.Select(outing => outing.Gate().Put(o.Add(outing.Mode)).Add(new GateObject
            {
                modeType = outing.Mode, opensAfter = StoryWords.Known(outing.After, SelectiveStringTagsContainer.QuestName),
                visualPrefab = Marks.Activity, offerDescription = new(Icons.Find(outing.Icon), outing.Story.Title, useLocalization: true),
                activityPosition = o.Add("Sign").At(outing.Gate().Place).Transform, arrival = outing.Story.Start().Put(o.Add("Arrival")).Transform,
            }))],
        }));
    }
}
