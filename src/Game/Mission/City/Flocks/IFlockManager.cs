namespace Ostrel.Zelkor.Mission;

/// <summary>Lets birds and fish live near the player.</summary>
public interface IFlockManager : IBean;
