namespace Ostrel.Zelkor.Global;

/// <summary>What the player has done in his life.</summary>
public interface IGameStatisticsView : IView;
