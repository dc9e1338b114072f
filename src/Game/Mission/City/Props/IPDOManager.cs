namespace Ostrel.Zelkor.Mission;

/// <summary>Owns the small props of the city, which stand still until something disturbs them.</summary>
public interface IPDOManager : ICollisionEnterManager, IDynamicObjectHolder
{
    /// <summary>Whether all props near the player are shown. They appear one by one.</summary>
    bool ActivateQueryIsEmpty();

    /// <summary>Whether there is a chest within this radius that the player has not emptied.</summary>
    bool IsFullChestNear(Vector3 place, float radius);
}

public enum PDOType
{
    Simple = 0,
    Hittable = 1,
    Explosive = 2,
    Lootable = 3,
}
