namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Joins nothing, because the renderer already draws each garment once for all who wear it, and joined meshes would not be faster. A request is simply
/// done a frame later, when the new clothes are on and the old ones gone.
/// </summary>
public sealed class SkinnedMeshCombiner : Behaviour, ISkinnedMeshCombiner
{
    private readonly List<CombineRequest> combineRequests = new(2);

    public void CombineSkinMeshes(ICombinableMeshContainer container)
    {
        foreach (var request in combineRequests)
            if (request.Container == container) return;
        if (HasPieces(container.GetCombinableObject())) combineRequests.Add(new(container, World.Clock.Frame));
    }

    protected override void OnLateFrame()
    {
        for (var i = combineRequests.Count - 1; i >= 0; i--)
        {
            var request = combineRequests[i];
            if (request.CreateFrame == World.Clock.Frame) continue;
            combineRequests.RemoveAt(i);
            request.Container.OnMeshCombined();
        }
    }

    private static bool HasPieces(SceneObject body)
    {
        foreach (var child in body.Children)
            if (child.IsActive && child.Get<SkinPart>() is not null) return true;
        return false;
    }

    private readonly record struct CombineRequest(ICombinableMeshContainer Container, int CreateFrame);
}
