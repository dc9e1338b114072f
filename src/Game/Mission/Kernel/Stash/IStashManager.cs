namespace Ostrel.Zelkor.Mission;

/// <summary>Hides street detail that is far away.</summary>
public interface IStashManager : IBean;
