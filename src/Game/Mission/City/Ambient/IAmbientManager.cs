namespace Ostrel.Zelkor.Mission;

/// <summary>Plays what the surroundings sound like.</summary>
public interface IAmbientManager : IBean;
