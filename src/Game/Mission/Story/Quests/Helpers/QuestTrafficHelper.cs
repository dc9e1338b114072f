/*
 * Passes each open or close order to the traffic manager and remembers the last one, so that a
 * reset reopens the streets only if this helper closed them.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps the streets free for a quest.</summary>
public sealed class QuestTrafficHelper : Helper
{
    private bool hasClosed;

    public void CloseStreets(bool areClosed) => hasClosed = QuestReferences.TrafficManagerInstance.AreStreetsClosed = areClosed;

    public override void ResetHelper()
    {
        if (hasClosed) CloseStreets(false);
    }
}
