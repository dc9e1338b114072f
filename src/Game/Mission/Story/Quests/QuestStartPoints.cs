namespace Ostrel.Zelkor.Mission;

/// <summary>The places where quests can be begun now: their signs in the city, their marks on the map, and the offer to a player who comes close.</summary>
internal sealed class QuestStartPoints(QuestReferencesContainer references, IActivityOfferPanel offerPanel, IReadOnlyList<QuestLine> lines)
{
    private const int NoOffer = -1;
    private const string DoneBeforeKey = "Done before";

    private readonly List<StartPoint> points = [];
    private readonly ActivityOffer activityOffer = new(useLocalization: true);
    private Quest? lastOfferQuest;
    private int activityOfferId = NoOffer;

    /// <summary>In metres.</summary>
    public required float ActivateDistance { get; init; }

    public required Icon? IconForOffer { init => activityOffer.Icon = value; }

    public IEnumerable<Quest> Quests => points.Select(static point => point.Quest);

    public void Show()
    {
        Hide();
        foreach (var line in lines)
        {
            line.ActivateQuestStartPoints(out var positions);
            foreach (var (position, quest) in positions)
                points.Add(new(references.GeneratorIdInstance.GetUniqueID(), quest, line, position, references.SectorManagerInstance.GetSector(position)));
        }
    }

    public void Hide()
    {
        foreach (var line in lines) line.DeactivateQuestStartPoints();
        points.Clear();
    }

    /// <summary>Call it every frame: marks that are not refreshed go.</summary>
    public void ShowOnMap()
    {
        foreach (var point in points)
        {
            references.MapManagerInstance.SetMapIcon(point.Id, point.Quest.MapIcon ?? point.Line.MapIcon, point.Position, Quaternion.Identity);
            if (references.QuestManagerInstance.IsQuestFinished(point.Quest.GetQuestId())) references.MapManagerInstance.SetMarkDone(point.Id);
        }
    }

    /// <summary>The quest of a mark on the map.</summary>
    public Quest? Find(int questMapId)
    {
        foreach (var point in points)
            if (point.Id == questMapId) return point.Quest;
        return null;
    }

    /// <summary>Offers the quest that begins where the player stands. Returns it if it has to begin without an offer.</summary>
    public Quest? Meet(List<int> activeSectors, Vector3 playerPosition)
    {
        var quest = references.PlayerManagerInstance.IsAlive() ? FindNear(activeSectors, playerPosition) : null;
        if (quest is { DontShowStartOffer: false })
        {
            Offer(quest);
            return null;
        }
        TakeBackOffer();
        return quest;
    }

    public void TakeBackOffer()
    {
        if (activityOfferId != NoOffer) offerPanel.Remove(activityOfferId);
        (activityOfferId, lastOfferQuest) = (NoOffer, null);
    }

    /// <summary>The quest that this accepted offer was about.</summary>
    public Quest? GetAccepted(int offerId) => offerId == activityOfferId ? lastOfferQuest : null;

    private Quest? FindNear(List<int> activeSectors, Vector3 playerPosition)
    {
        foreach (var sector in activeSectors)
            foreach (var point in points)
                if (point.Sector == sector && Vector3.Distance(point.Position, playerPosition) <= ActivateDistance) return point.Quest;
        return null;
    }

    private void Offer(Quest quest)
    {
        if (quest == lastOfferQuest) return;
        TakeBackOffer();
        (activityOffer.DescriptionKey, activityOffer.ReasonKey) = (quest.TitleKey,
            references.QuestManagerInstance.IsQuestFinished(quest.GetQuestId()) ? DoneBeforeKey : quest.DescritionKey);
        (lastOfferQuest, activityOfferId) = (quest, offerPanel.Add(activityOffer));
    }

    private readonly record struct StartPoint(int Id, Quest Quest, QuestLine Line, Vector3 Position, int Sector);
}
