namespace Ostrel.Zelkor.Mission;

public static class EntityRoots
{
    /// <summary>The runtime id of the entity that an object is the top of, or -1.</summary>
    public static int IdOf(this SceneObject root) => root.Get<IWithID>()?.ID ?? -1;

    /// <summary>The runtime id of the entity that a collider belongs to, or -1.</summary>
    public static int IdOf(this Collider collider) => collider.Object.Root.IdOf();
}
