namespace Ostrel.Zelkor.Mission;

/// <summary>Plays the background sound of the place where the player is.</summary>
public interface IAmbientManager : IBean;
