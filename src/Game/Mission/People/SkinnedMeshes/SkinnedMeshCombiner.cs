namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Joins the clothes of a body into one mesh for each material. Until that is done, a frame after the
/// request, each piece is shown by itself.
/// </summary>
public sealed class SkinnedMeshCombiner : Behaviour, ISkinnedMeshCombiner
{
    private readonly HashSet<SkinPart> combinedMeshRenderers = [];
    private readonly Dictionary<Material, List<SkinPiece>> combinesByMat = [];
    private readonly List<SkinPart> pieces = new(5);
    private readonly List<CombineRequest> combineRequests = new(2);

    public void CombineSkinMeshes(ICombinableMeshContainer container)
    {
        FindPieces(container.GetCombinableObject());
        if (pieces.Count > 0 && !combineRequests.Exists(request => request.Container == container)) combineRequests.Add(new(container, World.Clock.Frame));
    }

    protected override void OnLateFrame()
    {
        for (var i = combineRequests.Count - 1; i >= 0; i--)
        {
            var request = combineRequests[i];
            if (request.CreateFrame == World.Clock.Frame) continue;
            combineRequests.RemoveAt(i);
            if (request.Container.GetCombinableObject() is { IsAlive: true } body) Combine(body);
            request.Container.OnMeshCombined();
        }
    }

    protected override void OnDestroy()
    {
        foreach (var combined in combinedMeshRenderers) Release(combined);
    }

    private void Combine(SceneObject body)
    {
        // Searched again, because he may have changed his clothes once more since the request.
        FindPieces(body);
        foreach (var parts in combinesByMat.Values) parts.Clear();
        foreach (var piece in pieces)
        {
            // Glass would be a second mesh.
            if (piece.Piece is not { Shape: { Glass: null, Material: var material } } part) continue;
            if (!combinesByMat.TryGetValue(material, out var parts)) combinesByMat[material] = parts = [];
            parts.Add(part);
            piece.IsEnabled = false;
        }
        foreach (var (material, parts) in combinesByMat)
            if (parts.Count > 0) combinedMeshRenderers.Add(body.Add(material.Name).Add(new SkinPart { Piece = SkinPiece.Join(parts) }));
    }

    /// <summary>Finds what the body wears and shows each piece by itself, without what was joined before.</summary>
    private void FindPieces(SceneObject body)
    {
        pieces.Clear();
        foreach (var child in body.Children)
        {
            if (!child.IsActive || child.Get<SkinPart>() is not { } part) continue;
            if (combinedMeshRenderers.Remove(part))
            {
                Release(part);
                child.Destroy();
                continue;
            }
            part.IsEnabled = true;
            pieces.Add(part);
        }
    }

    /// <summary>Takes a joined mesh off the graphics card. A piece that was alone with its material still shares the mesh of its garment.</summary>
    private void Release(SkinPart combined)
    {
        if (combined.Piece is { IsJoined: true, Shape: var shape }) World.Part<DrawingPart>().Renderer?.Release(shape);
    }

    private readonly record struct CombineRequest(ICombinableMeshContainer Container, int CreateFrame);
}
