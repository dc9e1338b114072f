namespace Ostrel.Zelkor.Mission;

/// <summary>Joins what a freshly dressed body wears, so that it is drawn as one.</summary>
public interface ISkinnedMeshCombiner : IBean
{
    /// <summary>Is done a frame or more later. Asking again before that changes nothing.</summary>
    void CombineSkinMeshes(ICombinableMeshContainer container);
}

/// <summary>A body that is dressed at run time.</summary>
public interface ICombinableMeshContainer
{
    SceneObject GetCombinableObject();

    /// <summary>Called once for each request, when it is done.</summary>
    void OnMeshCombined();
}
