/*
 * Relays events through Tell, which takes the data of an event as one value and a lambda that
 * calls the matching method on a receiver, so the order and the stop rule stand in one place.
 * RemoveItemById and KickAction bypass it and reach the current task alone. SetQuest and
 * SetHelpers supply the state that Tell reads afresh while it runs; without a quest, every event
 * is dropped.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Passes the events of the game to the helpers and then to the current task, while a quest runs. If one of them ends the quest,
/// the others do not get the event.
/// </summary>
public sealed class QuestActionReceiver : IQuestAction
{
    private Quest? currentQuest;
    /// <summary>
    /// Holds the caller's own list, not a copy, so later changes to that list take effect here.
    /// </summary>
    private IReadOnlyList<Helper> currentHelpers = [];

    public void SetHelpers(IReadOnlyList<Helper> helpers) => currentHelpers = helpers;
    public void SetQuest(Quest? quest) => currentQuest = quest;

    /// <summary>
    /// The arguments travel as a tuple because a static lambda cannot capture them; this also
    /// spares a closure for each event.
    /// </summary>
    public void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction) =>
        Tell((ownerID, otherID, pos, fraction), static (to, fact) => to.NpcKilledAction(fact.ownerID, fact.otherID, fact.pos, fact.fraction));

    public void PickUpTaskItemAction(string pickupName, int amount) =>
        Tell((pickupName, amount), static (to, fact) => to.PickUpTaskItemAction(fact.pickupName, fact.amount));

    public void RemoveItemById(int id) => currentQuest?.CurrentTask?.RemoveItemById(id);

    public void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP) =>
        Tell((ownerID, otherID, pos, fraction, currentHP, maxHP), static (to, fact) =>
            to.NPCChangeHPAction(fact.ownerID, fact.otherID, fact.pos, fact.fraction, fact.currentHP, fact.maxHP));

    public void PlayerGetInVehicleQuestAction(int idCar, string carName) =>
        Tell((idCar, carName), static (to, fact) => to.PlayerGetInVehicleQuestAction(fact.idCar, fact.carName));

    public void PlayerGetOutVehicleQuestAction(Vector3 pos) => Tell(pos, static (to, pos) => to.PlayerGetOutVehicleQuestAction(pos));
    public void VehicleWasDestroy(int vehicleID) => Tell(vehicleID, static (to, id) => to.VehicleWasDestroy(id));

    public void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP) =>
        Tell((ownerID, otherID, currentHP, maxHP), static (to, fact) => to.VehicleChangeHPAction(fact.ownerID, fact.otherID, fact.currentHP, fact.maxHP));

    public void VehicleWasAttachAerostat(int vehicleID) => Tell(vehicleID, static (to, id) => to.VehicleWasAttachAerostat(id));
    public void VehicleWasDetachAerostat(int vehicleID) => Tell(vehicleID, static (to, id) => to.VehicleWasDetachAerostat(id));
    public void VehicleRemoveFromInactiveSector(int vehicleID) => Tell(vehicleID, static (to, id) => to.VehicleRemoveFromInactiveSector(id));
    public void AerostatBind(int objectId) => Tell(objectId, static (to, id) => to.AerostatBind(id));
    public void AerostatBrakeBind(int objectId) => Tell(objectId, static (to, id) => to.AerostatBrakeBind(id));
    /// <summary>
    /// This event has no data, so the 0 only fills the parameter and the lambda ignores it.
    /// </summary>
    public void PlayerWasDie() => Tell(0, static (to, _) => to.PlayerWasDie());
    public void PlayerResurrect() => Tell(0, static (to, _) => to.PlayerResurrect());
    public void FinishMiniGame(bool result, int score) => Tell((result, score), static (to, fact) => to.FinishMiniGame(fact.result, fact.score));
    public void AddScore(int score) => Tell(score, static (to, score) => to.AddScore(score));
    public void BossKilledAction(int bossID) => Tell(bossID, static (to, id) => to.BossKilledAction(id));

    public void KickAction(int id) => currentQuest?.CurrentTask?.KickAction(id);

    private void Tell<T>(in T fact, Action<IQuestAction, T> tell)
    {
        // The quest is checked before each helper because the call before may have led to
        // SetQuest(null). If the second of three helpers does that, neither the third nor the task
        // is told. Counting by index also lets the list change during a call, where a foreach over
        // a List would throw.
        for (var i = 0; i < currentHelpers.Count && currentQuest is not null; i++) tell(currentHelpers[i], fact);
        // Read only after the helpers have run, so if one of them moved the quest on to another
        // task, the new task gets this event.
        if (currentQuest?.CurrentTask is { } task) tell(task, fact);
    }
}
