namespace Ostrel.Zelkor.Global;

/// <summary>Measures once per installation how fast this machine draws, and picks the quality to match.</summary>
public interface IFPSMetricManager : IBean;
