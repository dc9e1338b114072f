/*
 * Collects the distinct ids of the root objects whose colliders touch a sphere, then has the
 * holder of each id clear that object away. The mask from SetLayerMask decides what Clear finds,
 * so it has to be set first.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Makes room for what a quest is about to place.</summary>
public sealed class QuestAreaCleaner : Helper
{
    private readonly Collider[] colliders = new Collider[64];
    private readonly List<SceneObject> ignoredRoots = new(20);
    private readonly List<int> foundedId = new(20);
    private LayerMask checkLayerMask;

    public void SetLayerMask(LayerMask mask) => checkLayerMask = mask;

    /// <summary>Removes people, vehicles and other things that can move from this sphere.</summary>
    public void Clear(Vector3 worldPos, float radius)
    {
        ignoredRoots.Clear();
        foundedId.Clear();
        // The buffer takes at most 64 colliders, and count keeps the loop to the slots filled by
        // this search.
        var count = Physics.Overlap(Form.Sphere(worldPos, radius), colliders, checkLayerMask);
        foreach (var collider in colliders.AsSpan(0, count))
        {
            var root = collider.Object.Root;
            if (ignoredRoots.Contains(root)) continue;
            ignoredRoots.Add(root);
            if (root.Get<IWithID>() is { ID: var id } && !foundedId.Contains(id)) foundedId.Add(id);
        }
        foreach (var id in foundedId) QuestReferences.UniversalDialerInstance.Dial<IDynamicObjectHolder>(id).ClearAreaFromObject(id, worldPos, radius);
        // Drops the references, so that this helper does not keep removed objects in memory.
        Array.Clear(colliders);
        ignoredRoots.Clear();
    }
}
