namespace Ostrel.Zelkor.Mission;

/// <summary>Finds objects of the city by the numbers that quests know them by.</summary>
public interface ISpatialObjectManager : IBean
{
    /// <summary>Also finds hidden objects; null for an unknown number.</summary>
    SpatialObject? GetSpatialObject(int id);

    void EnableObjectById(int id, bool status);
}
