namespace Ostrel.Zelkor.Mission;

/// <summary>Clears the screen for a cut scene, and lets the player skip it.</summary>
public interface ICutsceneUIController : IUIController
{
    /// <summary>Hides the screen until <see cref="UnHideUi"/> has been called as often as this.</summary>
    void HideUi();
    void UnHideUi();

    /// <summary>Does nothing while the button is there already.</summary>
    void ActivateSkipButton(Action onButtonClick);
}

public interface ICutsceneView : IView
{
    void ActivateSkipButton(Action onButtonClick);
}
