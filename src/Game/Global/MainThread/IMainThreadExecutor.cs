namespace Ostrel.Zelkor.Global;

/// <summary>Runs actions from any thread on the main thread, a few in each of the next frames, in order.</summary>
public interface IMainThreadExecutor : IBean
{
    /// <summary>For work that loses its sense when a scene unloads; it is dropped then.</summary>
    void Run(Action? runnable);

    /// <summary>For work that must be done in any case. It comes after all that <see cref="Run"/> was given.</summary>
    void RunGlobal(Action? runnable);
}
