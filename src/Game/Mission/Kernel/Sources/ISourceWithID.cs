namespace Ostrel.Zelkor.Mission;

/// <summary>Stands on a collider and tells to which entity it belongs.</summary>
public interface ISourceWithID
{
    int GetID();
    Vector3 GetMainObjectPosition();
    Quaternion GetMainObjectRotation();
    Transform GetMainObjectTransform();
    SourceOwnerType GetSourceOwnerType();
    Collider? GetSourceCollider();

    /// <summary>Resizes a box collider; others stay as they are.</summary>
    void SetCollider(Vector3 size, Vector3 offset);
}

public enum SourceOwnerType
{
    NPC = 0,
    Vehicle = 1,
    PDO = 2,
    Boss = 3,
}
