/*
 * Holds the id and root that Init sets and answers position and rotation from that root, or from
 * its own Transform while no root is given. Subclasses supply only the owner type.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Marks a collider as part of an entity. Each kind of entity has its own.</summary>
public abstract class BaseSource : Component, ISourceWithID
{
    private int id;
    private Collider? sourceCollider;
    private Transform? rootTransform;

    public Transform RootTransform => rootTransform ?? Transform;

    public void Init(int newId, Transform newRoot) => (id, rootTransform) = (newId, newRoot);

    public int GetID() => id;
    public Vector3 GetMainObjectPosition() => RootTransform.Position;
    public Quaternion GetMainObjectRotation() => RootTransform.Rotation;
    public Transform GetMainObjectTransform() => RootTransform;
    public abstract SourceOwnerType GetSourceOwnerType();
    /// <summary>
    /// The collider is searched for once and kept; a search that finds none is repeated on the next
    /// call.
    /// </summary>
    public Collider? GetSourceCollider() => sourceCollider ??= Get<Collider>();

    public void SetCollider(Vector3 size, Vector3 offset)
    {
        if (GetSourceCollider() is BoxCollider box) (box.Size, box.Center) = (size, offset);
    }
}
