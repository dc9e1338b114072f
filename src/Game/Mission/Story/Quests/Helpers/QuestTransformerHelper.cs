namespace Ostrel.Zelkor.Mission;

/// <summary>The robot cars of a quest. They stay in the city after it.</summary>
public sealed class QuestTransformerHelper : Helper
{
    private readonly List<int> questTransformerIds = [];

    public void SpawnQuestTransformer(string transformerName, Vector3 pos, Quaternion rot, bool firstStateIsNpc)
    {
        var transformers = QuestReferences.TransformerManagerInstance;
        questTransformerIds.Add(firstStateIsNpc
            ? transformers.SpawnTransformRobot(transformerName, pos, rot)
            : transformers.SpawnTransformVehicle(transformerName, pos, rot, null));
    }

    public int GetSpawnedQuestTransformerCount() => questTransformerIds.Count;
    public List<int> GetQuestTransformerIds() => questTransformerIds;

    public void RemoveNpcFromQuest(int id, bool forcedRemove)
    {
        if (questTransformerIds.Remove(id) && forcedRemove) QuestReferences.TransformerManagerInstance.ForcedRemoveObjectById(id);
    }

    public void RemoveAllTransformersFromQuest()
    {
        Hold(false);
        questTransformerIds.Clear();
    }

    /// <summary>
    /// A robot that stands up or folds up is new to the city, which would remove it when nobody sees it. So the quest claims it every frame.
    /// </summary>
    public override void UpdateProcess() => Hold(true);

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction) => questTransformerIds.Remove(ownerID);
    public override void VehicleWasDestroy(int vehicleID) => questTransformerIds.Remove(vehicleID);
    public override void ResetHelper() => RemoveAllTransformersFromQuest();

    private void Hold(bool isNeeded)
    {
        foreach (var id in questTransformerIds)
        {
            QuestReferences.NpcManagerInstance.SetNPCRemovableInactiveSector(id, !isNeeded);
            QuestReferences.NpcManagerInstance.SetNPCBehaviour(id,
                isNeeded ? NPCBehaviourType.TransformerChaseAndAttackPlayer : NPCBehaviourType.TransformerChaseAndAttackClosestEnemy);
        }
    }
}
