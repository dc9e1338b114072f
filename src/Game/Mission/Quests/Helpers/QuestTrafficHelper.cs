/*
 * Closes the streets through the traffic manager and opens them on reset, but only if this helper
 * has closed them itself.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps the streets free for a quest.</summary>
public sealed class QuestTrafficHelper : Helper
{
    private bool hasClosed;

    public void CloseStreets() => hasClosed = QuestReferences.TrafficManagerInstance.AreStreetsClosed = true;

    public override void ResetHelper()
    {
        if (hasClosed) hasClosed = QuestReferences.TrafficManagerInstance.AreStreetsClosed = false;
    }
}
