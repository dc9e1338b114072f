namespace Ostrel.Zelkor.Mission;

// After a loss one key begins it again, without the talk.
public sealed partial class QuestManager
{
    private const int NoOffer = -1;

    /// <summary>For so many seconds on his feet he is asked.</summary>
    private const float TimeToDecide = 30;

    private const string AgainKey = "Again: {0}", ArmourKey = "Armour helps. The shop has some.";

    private readonly ActivityOffer again = new(useLocalization: true) { HoldsAnywhere = true, DescriptionKey = AgainKey };
    private Quest? lostQuest;
    private int againOfferId = NoOffer;
    private float timeToDecide;

    /// <summary>He goes straight back, without another look into the shop.</summary>
    private bool isReadyAgain;

    /// <summary>He fell among people with guns, and may not know what they sell against that.</summary>
    private bool wasOutgunned;

    private void OfferAgain()
    {
        if (lostQuest is null || !questReferencesContainer.PlayerManagerInstance.IsAlive()) return;
        // As on the map: it would be a way out for the hunted.
        if (questReferencesContainer.PoliceManagerInstance.CurrentCriminalStars() > 0) TakeBackAgain();
        else if ((timeToDecide -= Time.Delta) < 0) ForgetLostQuest();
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
        (copyCurrentQuest, questRestart, isReadyAgain, restartTime) = (lostQuest, true, true, Time.UnscaledNow);
        ForgetLostQuest();
        questUIController.BeginQuestRestart();
    }

    private void ForgetLostQuest()
    {
        TakeBackAgain();
        lostQuest = null;
    }

    private void TakeBackAgain()
    {
        if (againOfferId != NoOffer) activityOfferPanel.Remove(againOfferId);
        againOfferId = NoOffer;
    }
}
