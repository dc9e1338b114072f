namespace Ostrel.Zelkor.Global;

public interface IOptionsUIView : IView;

/// <summary>About the game.</summary>
public interface IInfoView : IView;

public interface IMapView : IView;

/// <summary>A screen on which finished things wait to be collected.</summary>
public interface ITaskContainer
{
    int GetCompleteTaskCount();
}
