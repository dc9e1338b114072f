namespace Ostrel.Zelkor.Mission;

/// <summary>Joins the clothes of a newly dressed body, so that they are drawn as one.</summary>
public interface ISkinnedMeshCombiner : IBean
{
    /// <summary>Done a frame or more later. Further requests before that change nothing.</summary>
    void CombineSkinMeshes(ICombinableMeshContainer container);
}

/// <summary>A body that is dressed at run time.</summary>
public interface ICombinableMeshContainer
{
    SceneObject GetCombinableObject();

    /// <summary>Called once for each request that is done.</summary>
    void OnMeshCombined();
}
