namespace Ostrel.Zelkor.Global;

/// <summary>The progress of the scenes that are being loaded.</summary>
public interface ILoadProgress : IBean
{
    /// <summary>0 to 1; 1 while nothing loads.</summary>
    float Progress { get; }
}
