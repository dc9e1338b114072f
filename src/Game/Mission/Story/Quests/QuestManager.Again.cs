namespace Ostrel.Zelkor.Mission;

// After the player has lost a quest, one key begins it again, without the conversation.
public sealed partial class QuestManager
{
    private const int NoOffer = -1;

    /// <summary>Seconds for which a lost quest is offered again. They run only while the player is alive.</summary>
    private const float TimeToDecide = 30;

    private const string AgainKey = "Again: {0}", ArmourKey = "Armour helps. The shop has some.";

    private readonly ActivityOffer again = new(useLocalization: true) { HoldsAnywhere = true, DescriptionKey = AgainKey };
    private Quest? lostQuest;
    private int againOfferId = NoOffer;
    private float timeToDecide;

    /// <summary>Whether the quest begins again at once, without the shop in which the player could prepare.</summary>
    private bool isReadyAgain;

    /// <summary>Whether a gang has killed the player in the quest. He is then told that the shop sells armour.</summary>
    private bool wasOutgunned;

    private void OfferAgain()
    {
        if (lostQuest is null || !questReferencesContainer.PlayerManagerInstance.IsAlive()) return;
        if ((timeToDecide -= Time.Delta) < 0) ForgetLostQuest();
        else if (againOfferId == NoOffer)
        {
            (again.Icon, again.SubjectKey) = (iconForOffer, lostQuest.TitleKey);
            againOfferId = activityOfferPanel.Add(again);
            if (wasOutgunned) commonGameUIController.CreateInGameLocalisationMessage(ArmourKey, MessageType.Undefined, null, 0);
            wasOutgunned = false;
        }
    }

    private void BeginAgain()
    {
        // An archetype who flies has to land first. Behind the black screen he would be taken there and then refused.
        if (!archetypeRulesManager.AllowedStartQuest(BeginAgain)) return;
        (copyCurrentQuest, isReadyAgain, restartTime) = (lostQuest, true, Time.UnscaledNow);
        ForgetLostQuest();
        questUIController.BeginQuestRestart();
    }

    private void ForgetLostQuest()
    {
        if (againOfferId != NoOffer) activityOfferPanel.Remove(againOfferId);
        (againOfferId, lostQuest) = (NoOffer, null);
    }
}
