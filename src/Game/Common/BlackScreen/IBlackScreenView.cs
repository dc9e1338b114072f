namespace Ostrel.Zelkor.Common;

/// <summary>Covers the heads-up display while a quest starts again, and silences the game meanwhile.</summary>
public interface IBlackScreenView : IView;

public interface IBlackScreenUIController : IUIController;
