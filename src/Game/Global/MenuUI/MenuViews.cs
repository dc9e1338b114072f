namespace Ostrel.Zelkor.Global;

public interface IOptionsUIView : IView;

/// <summary>About the game.</summary>
public interface IInfoView : IView;

/// <summary>The controller of a screen on which finished things wait to be collected. The main menu counts them.</summary>
public interface ITaskContainer : IBean
{
    int GetCompleteTaskCount();
}
