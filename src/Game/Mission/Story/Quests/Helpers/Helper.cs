namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Owns one kind of thing that quests put into the world or change in it. Helpers get all events before the current task, and undo everything
/// whenever a quest begins or ends.
/// </summary>
public abstract class Helper : IQuestAction
{
    private const float MessageIconSize = 65;

    protected QuestReferencesContainer QuestReferences { get; private set; } = null!;

    /// <summary>Called once, when the game is wired.</summary>
    public virtual void MakeGlobalReference(QuestReferencesContainer refs) => QuestReferences = refs;

    public virtual void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction) { }
    public virtual void PickUpTaskItemAction(string pickupName, int amount) { }
    public virtual void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP) { }
    public virtual void PlayerGetInVehicleQuestAction(int idCar, string carName) { }
    public virtual void PlayerGetOutVehicleQuestAction(Vector3 pos) { }
    public virtual void VehicleWasDestroy(int vehicleID) { }
    public virtual void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP) { }
    public virtual void VehicleWasAttachAerostat(int vehicleID) { }
    public virtual void VehicleWasDetachAerostat(int vehicleID) { }
    public virtual void VehicleRemoveFromInactiveSector(int vehicleID) { }
    public virtual void AerostatBind(int objectId) { }
    public virtual void AerostatBrakeBind(int objectId) { }
    public virtual void PlayerWasDie() { }
    public virtual void PlayerResurrect() { }

    /// <summary>Called every frame while a quest runs.</summary>
    public virtual void UpdateProcess() { }

    /// <summary>Undoes everything that a quest has done through this helper.</summary>
    public virtual void ResetHelper() { }
    public virtual void FinishMiniGame(bool result, int score) { }
    public virtual void AddScore(int score) { }
    public void BossKilledAction(int bossID) { }
    public void KickAction(int id) { }
    public void RemoveItemById(int id) { }

    /// <summary>Fails the quest.</summary>
    /// <param name="why">The reason, which the player is told.</param>
    protected void Lose(string why)
    {
        QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(why, MessageType.Chase, null, MessageIconSize);
        QuestReferences.QuestManagerInstance.FailCurrentQuest();
    }
}
