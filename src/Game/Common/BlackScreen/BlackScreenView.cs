/*
 * Connects the black screen view with its controller, which asks the sound manager for a pause
 * when the screen opens and takes that request back when it closes.
 */
namespace Ostrel.Zelkor.Common;

public sealed class BlackScreenView : BaseView, IBlackScreenView
{
    [Inject] private IBlackScreenUIController controller = null!;

    public override IUIController GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;
}

public sealed class BlackScreenUIController : BaseUIController, IBlackScreenUIController, ISoundPauseChanger
{
    [Inject] private ISoundManager soundManager = null!;

    public override void OnOpen()
    {
        base.OnOpen();
        // Names itself as the one who asks, and OnClose has to use the same object to end the
        // pause.
        soundManager.SetPause(this, true);
    }

    public override void OnClose()
    {
        base.OnClose();
        soundManager.SetPause(this, false);
    }
}
