namespace Ostrel.Zelkor.Mission;

/// <summary>Hands out the balloons that lift things, and ties them to the player.</summary>
public interface IAerostatManager : IBean
{
    /// <summary>Returns the entity's balloon, or a new one. Call it again when another manager takes over the entity.</summary>
    Ballon? RegisterAerostat(int attachedToId, IAerostatMover mover);

    /// <summary>Lets a balloon pop and takes it back.</summary>
    void RemoveBallon(Ballon? ballon);

    /// <summary>Pops the balloon of an entity, if it has one.</summary>
    void ForceBlow(int attachedToId);
}

/// <summary>Told when a balloon has popped.</summary>
public interface IBollonBlow
{
    void OnBlow(Ballon ballon);
}
