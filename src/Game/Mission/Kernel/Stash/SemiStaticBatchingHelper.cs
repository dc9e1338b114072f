namespace Ostrel.Zelkor.Mission;

/// <summary>Lists what stands still in a location. It stands on one of the location's topmost objects.</summary>
public sealed class SemiStaticBatchingHelper : Component
{
    /// <summary>Street detail, which is there only near the player.</summary>
    public SceneObject[] SectorStaticObjects = [];

    /// <summary>Things that are there at any distance.</summary>
    public SceneObject[] StaticGlobal = [];
}
