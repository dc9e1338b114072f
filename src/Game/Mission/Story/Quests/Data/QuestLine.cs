namespace Ostrel.Zelkor.Mission;

/// <summary>All quest lines, in the order in which they are shown.</summary>
public sealed class QuestLinesList
{
    public List<QuestLine> QuestLines = [];
}

/// <summary>Quests that follow each other. A repeatable quest stays open when the next one opens.</summary>
public sealed class QuestLine
{
    internal string questLineName = "";
    internal Icon? questLineImage;
    internal MapIconType mapIcon = MapIconType.StartQuestPoint;

    /// <summary>The sign that stands where a quest can be begun.</summary>
    internal Template questLineStartPoint = null!;
    internal List<Quest> questList = [];

    private readonly List<SceneObject> questStartPointInstances = [];
    private QuestReferencesContainer questReferencesContainer = null!;

    public Icon? QuestLineImage => questLineImage;
    public MapIconType MapIcon => mapIcon;

    public void InitQuestLine(QuestReferencesContainer references)
    {
        questReferencesContainer = references;
        foreach (var quest in questList) quest.MakeGlobalReference(references);
        DeactivateQuestStartPoints();
    }

    /// <summary>Shows every quest that can be begun now.</summary>
    public void ActivateQuestStartPoints(out List<QuestPosition> positions)
    {
        positions = [];
        var quests = questReferencesContainer.QuestManagerInstance;
        foreach (var quest in questList)
        {
            var isOpen = quest.IsAllDependenciesAreEliminated(quests);
            var isNext = !quests.IsQuestFinished(quest.GetQuestId());
            if (isOpen && (quest.IsRepeatable || isNext)) ActivateQuest(positions, quest);
            if (isNext && !(isOpen && quest.IsRepeatable)) return;
        }
    }

    public void DeactivateQuestStartPoints()
    {
        foreach (var instance in questStartPointInstances)
            if (instance.IsAlive) questReferencesContainer.PoolManagerInstance.ReturnToPool(instance);
        questStartPointInstances.Clear();
    }

    public void ActivateQuest(List<QuestPosition> positions, Quest quest)
    {
        TurnOnQuestStartPoint(quest, out var start);
        positions.Add(new(start.Position, quest));
    }

    public void TurnOnQuestStartPoint(Quest quest, out Transform start)
    {
        start = quest.GetStartPointTransform();
        questStartPointInstances.Add(questReferencesContainer.PoolManagerInstance.GetFromPool(questLineStartPoint, start.Position, start.Rotation));
    }

    public bool ContainsQuest(Quest quest) => questList.Contains(quest);

    public void GetAllQuestPosition(List<Vector3> positions)
    {
        foreach (var quest in questList) positions.Add(quest.GetStartPointTransform().Position);
    }
}

/// <summary>A quest that can be begun, and where.</summary>
public readonly record struct QuestPosition(Vector3 Pos, Quest QuestInstance);
