namespace Ostrel.Zelkor.Mission;

/// <summary>Hands out the balloons that lift things, and ties them to the player.</summary>
public interface IAerostatManager : IBean
{
    /// <summary>The entity's balloon, new if it has none. A new owner of an entity registers it anew.</summary>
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
