/*
 * Measures in each update how far the player is from the centre of one zone, and loses the quest
 * once he has been outside for over 15 seconds without a break. SetQuestZone starts the watch with
 * a fresh countdown; RemoveQuestZone, which a reset also runs, ends it and clears the timer.
 * MakeGlobalReference has to come before the first update, since it fetches the id under which the
 * circle is drawn on the map.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps the player inside a circle. Outside it he has a moment to come back.</summary>
public sealed class QuestZoneHelper : Helper
{
    private const float AvailableTimeOutOfQuestZone = 15;
    /// <summary>
    /// Stands both for "no exit time noted" and for the timer value sent while the player is within
    /// the circle.
    /// </summary>
    private const float Inside = -1;
    private const string TooFarKey = "Too Far!";

    private QuestZone activeQuestZone;
    private bool isHaveQuestZone;
    private int questZoneID;
    private float exitFromQuestZoneTime = Inside;
    private Colour questZoneMapColor = new(0x00FFFF);

    public void SetZoneColor(Colour color) => questZoneMapColor = color;

    public void SetQuestZone(Vector3 point, float radius)
    {
        (activeQuestZone, isHaveQuestZone) = (new(point, radius), true);
        exitFromQuestZoneTime = Inside;
    }

    public void RemoveQuestZone()
    {
        isHaveQuestZone = false;
        exitFromQuestZoneTime = Inside;
        QuestReferences.CommonGameUIControllerInstance.SetQuestZoneTimer(Inside);
    }

    public override void MakeGlobalReference(QuestReferencesContainer refs)
    {
        base.MakeGlobalReference(refs);
        questZoneID = refs.GeneratorIdInstance.GetUniqueID();
    }

    public override void UpdateProcess()
    {
        if (!isHaveQuestZone) return;
        QuestReferences.MapManagerInstance.SetMapIconCircle(questZoneID, activeQuestZone.Point, activeQuestZone.Radius, questZoneMapColor);
        var way = QuestReferences.PlayerManagerInstance.GetPlayerPosition() - activeQuestZone.Point;
        var warning = Inside;
        // Height is ignored, and the edge itself still counts as inside.
        if (new Vector2(way.X, way.Z).Length() <= activeQuestZone.Radius) exitFromQuestZoneTime = Inside;
        else
        {
            // Noted only on the first update outside; setting it again later would restart the
            // countdown.
            if (exitFromQuestZoneTime == Inside) exitFromQuestZoneTime = Time.Now;
            // If he left at 100 and it is now 104, 15 - 4 = 11 seconds remain. At exactly 0 he has
            // not lost yet.
            warning = AvailableTimeOutOfQuestZone - (Time.Now - exitFromQuestZoneTime);
            if (warning < 0)
            {
                Lose(TooFarKey);
                return;
            }
        }
        QuestReferences.CommonGameUIControllerInstance.SetQuestZoneTimer(warning);
    }

    public override void ResetHelper() => RemoveQuestZone();

    private readonly record struct QuestZone(Vector3 Point, float Radius);
}
