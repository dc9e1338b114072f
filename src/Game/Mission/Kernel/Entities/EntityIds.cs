namespace Ostrel.Zelkor.Mission;

/// <summary>Stands on the topmost object of an entity and tells its runtime id.</summary>
public interface IWithID
{
    int ID { get; }
}

/// <summary>A manager's record of one of its entities, by which the entity can be found by place.</summary>
public interface IInstancedID
{
    int GetInstanceID();
    Vector3 GetInstancePosition();
}

/// <summary>An entity and where to put it.</summary>
public record struct IDPosition(int ID, Vector3 pos, Quaternion Rot);

/// <summary>Answers for the runtime ids of the entities that a manager owns.</summary>
public interface ICheckID
{
    bool IsContainsParentId(int id);

    /// <summary>The ids that an owned entity holds, such as the people in a car. False and no list when it holds nobody.</summary>
    bool GetChildrensIds(int id, out List<int>? ids)
    {
        ids = null;
        return false;
    }

    /// <summary>Whether the id is held by one of the owned entities.</summary>
    bool IsContainsChildId(int id) => false;

    /// <summary>Clears the list and fills it with the owned entities in the sphere.</summary>
    void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs);
}

/// <summary>Tells how far an owned entity is from a place.</summary>
public interface ICheckDistance
{
    /// <summary>False, and the largest distance there is, when the id is not owned here.</summary>
    bool GetDistance(int id, Vector3 position, out float distance);
}

/// <summary>Takes an owned entity out of the world at once.</summary>
public interface IForcedRemove
{
    /// <summary>False when the id is not owned here.</summary>
    bool ForcedRemoveObjectByID(int id);
}
