namespace Ostrel.Zelkor.Global;

/// <summary>Does work that would hold up a frame, one task after the other on a thread of its own. Tasks must not touch engine objects.</summary>
public interface IExternalThreadExecuter : IBean
{
    /// <summary>Scene tasks are dropped when a scene unloads before their turn; global ones go first.</summary>
    void Run(Action<ExecuteInfo>? runnable, EventContextType contextType);

    /// <summary>Drops all that has not begun.</summary>
    void StopAll();
}

/// <summary>What a running task may ask.</summary>
public interface ExecuteInfo
{
    /// <summary>Whether a scene has unloaded since the task began.</summary>
    bool IsSceneChanged();
}
