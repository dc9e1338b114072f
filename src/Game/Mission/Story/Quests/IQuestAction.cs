namespace Ostrel.Zelkor.Mission;

/// <summary>The events of the game, told to the running quest. Ids are runtime ids.</summary>
public interface IQuestAction
{
    /// <summary>A character died. <paramref name="otherID"/> is his killer, or −1.</summary>
    void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction);
    void PickUpTaskItemAction(string pickupName, int amount);

    /// <summary>A quest's pickup is gone, right after it was picked up.</summary>
    void RemoveItemById(int id);

    /// <summary>A character was hit and lives.</summary>
    void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP);
    void PlayerGetInVehicleQuestAction(int idCar, string carName);
    void PlayerGetOutVehicleQuestAction(Vector3 pos);
    void VehicleWasDestroy(int vehicleID);
    void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP);
    void VehicleWasAttachAerostat(int vehicleID);
    void VehicleWasDetachAerostat(int vehicleID);
    void VehicleRemoveFromInactiveSector(int vehicleID);
    void AerostatBind(int objectId);
    void AerostatBrakeBind(int objectId);
    void PlayerWasDie();
    void PlayerResurrect();
    void FinishMiniGame(bool result, int score);
    void AddScore(int score);
    void BossKilledAction(int bossID);

    /// <summary>The player kicked the thing with this id; −1 if he hit nothing.</summary>
    void KickAction(int id);
}
