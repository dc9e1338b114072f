namespace Ostrel.Zelkor.Global;

public interface IMenuRewardView : IView;

/// <summary>What the player has just been given in a menu.</summary>
[PostResolveDependency]
public sealed class MenuRewardView : BaseRewardView, IMenuRewardView
{
    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.PopUp;
}
