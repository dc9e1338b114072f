namespace Ostrel.Zelkor.Mission;

/// <summary>Owns things that a kick moves.</summary>
public interface IKickableManager : IDialableManager, IEntityProcessor
{
    void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir);
}

/// <summary>Owns things that the rope throws.</summary>
public interface IRopeDraggableManager : IDialableManager, IEntityProcessor
{
    /// <summary>The thing flies off with this change of velocity.</summary>
    void Drag(int id, Vector3 atPosition, Vector3 velocity);
}

/// <summary>Owns things that can be held and thrown from afar.</summary>
public interface ITelekinesisReactable : IDialableManager
{
    /// <summary>Throws: gives the velocity once and leaves the rest to physics.</summary>
    void Push(int id, Vector3 velocity);

    /// <summary>Holds for one physics step. False when the thing cannot be held.</summary>
    bool Grab(int id, Vector3 velocity);

    /// <summary>Ends the hold; the thing keeps its speed.</summary>
    void GrabEnd(int id);

    Transform? GetTransformForGrab(int id);
}
