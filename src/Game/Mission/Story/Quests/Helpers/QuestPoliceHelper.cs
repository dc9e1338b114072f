namespace Ostrel.Zelkor.Mission;

/// <summary>Switches the police off for a quest.</summary>
public sealed class QuestPoliceHelper : Helper
{
    private bool isFreezeCriminalPoints;

    /// <summary>While frozen, nothing the player does is a crime; what he did before is forgotten.</summary>
    public void ChangeFreezeCriminalPoints(bool status)
    {
        QuestReferences.PoliceManagerInstance.ToggleFreezeCriminalPoints(status);
        isFreezeCriminalPoints = status;
    }

    public void ResetCriminal() => QuestReferences.PoliceManagerInstance.ResetCriminalPoints(sendStatistics: false);

    public override void ResetHelper()
    {
        if (isFreezeCriminalPoints) ChangeFreezeCriminalPoints(false);
    }
}
