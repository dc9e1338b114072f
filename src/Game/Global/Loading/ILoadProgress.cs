namespace Ostrel.Zelkor.Global;

/// <summary>How far the scenes that were asked for have come.</summary>
public interface ILoadProgress : IBean
{
    /// <summary>0 to 1; 1 while nothing loads.</summary>
    float Progress { get; }
}
