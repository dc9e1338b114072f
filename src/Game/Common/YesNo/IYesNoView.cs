namespace Ostrel.Zelkor.Common;

/// <summary>
/// The confirmation dialog of the whole game. A pressed button runs its action and then closes the dialog, so open a
/// follow-up only after the answer has been handled. The back key presses the second button.
/// </summary>
public interface IYesNoView : IView
{
    void OpenWithSpecificConfig(YesNoViewConfig config);

    /// <summary>Opens with the standard captions, which are YES and NO until <see cref="SetConfig(YesNoViewConfig)"/> changes them.</summary>
    void OpenWithStandardConfig(string message, Action? yesAction, Action? noAction);
    void SetConfig(string message, Action? yesAction, Action? noAction);
    void SetConfig(YesNoViewConfig config);
}
