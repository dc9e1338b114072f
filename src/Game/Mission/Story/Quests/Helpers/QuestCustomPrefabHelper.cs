/*
 * Takes instances from the pool, remembers them, and hands them back when the helper is reset.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Things that a quest puts into the city.</summary>
public sealed class QuestCustomPrefabHelper : Helper
{
    private readonly List<SceneObject> spawnedPrefabInstances = [];

    public void SpawnCustomPrefab(Template spawnedPrefab, Vector3 pos, Quaternion rot) =>
        spawnedPrefabInstances.Add(QuestReferences.PoolManagerInstance.GetFromPool(spawnedPrefab, pos, rot));

    public void RemoveSpawnedPrefabs()
    {
        // Instances that are no longer alive are not returned. The list is emptied afterwards, so
        // a second call returns nothing twice.
        foreach (var instance in spawnedPrefabInstances)
            if (instance.IsAlive) QuestReferences.PoolManagerInstance.ReturnToPool(instance);
        spawnedPrefabInstances.Clear();
    }

    public override void ResetHelper() => RemoveSpawnedPrefabs();
}
