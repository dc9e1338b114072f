namespace Ostrel.Zelkor.Global;

/// <summary>Runs actions from any thread on the main thread, a few in each of the next frames, in order.</summary>
public interface IMainThreadExecutor : IBean
{
    /// <summary>Use it for work that makes no sense after the scene has unloaded. It is dropped then.</summary>
    void Run(Action? runnable);

    /// <summary>Use it for work that must be done in any case. It comes after all work that <see cref="Run"/> was given.</summary>
    void RunGlobal(Action? runnable);
}
