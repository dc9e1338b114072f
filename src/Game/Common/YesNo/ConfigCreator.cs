/*
 * Builds the configurations of the yes/no dialog from plain arguments. Every overload ends in the
 * one with icons and a top image; the shorter ones pass null for these and then set message values
 * or the single-button flag on the returned struct. None of them asks for a close button, so a
 * caller who wants one sets NeedCloseButton afterwards.
 */
namespace Ostrel.Zelkor.Common;

public static class ConfigCreator
{
    /// <summary>
    /// The single-button overloads come through here with a null second action, so the back key,
    /// which presses the second button, just closes such a dialog.
    /// </summary>
    public static YesNoViewConfig CreateConfig(string yesText, Action? yesAction, bool yesHighlight,
        string noText, Action? noAction, bool noHighlight, string messageKey) =>
        CreateConfig(yesText, yesAction, yesHighlight, null, noText, noAction, noHighlight, null, messageKey, null);

    public static YesNoViewConfig CreateConfig(string yesText, Action? yesAction, bool yesHighlight, Icon? yesIcon,
        string noText, Action? noAction, bool noHighlight, Icon? noIcon, string messageKey, Picture? topImage) => new()
    {
        FirstButtonConfig = new() { ButtonTextKey = yesText, IsHighlight = yesHighlight, ButtonSprite = yesIcon, ClickAction = yesAction },
        SecondButtonConfig = new() { ButtonTextKey = noText, IsHighlight = noHighlight, ButtonSprite = noIcon, ClickAction = noAction },
        TopImage = topImage,
        MessageKey = messageKey,
    };

    /// <summary>A dialog with a single button.</summary>
    public static YesNoViewConfig CreateConfig(string yesText, Action? yesAction, bool yesHighlight, string messageKey) =>
        CreateConfig(yesText, yesAction, yesHighlight, messageKey, (object[]?)null);

    /// <summary>A dialog with a single button.</summary>
    public static YesNoViewConfig CreateConfig(string yesText, Action? yesAction, bool yesHighlight, string messageKey, object[]? values) =>
        CreateConfig(yesText, yesAction, yesHighlight, "", null, false, messageKey) with { Values = values, OnlyFirstButton = true };

    /// <summary>
    /// The values fill {0}, {1} and so on after the message has been translated.
    /// </summary>
    public static YesNoViewConfig CreateConfig(string yesText, Action? yesAction, bool yesHighlight,
        string noText, Action? noAction, bool noHighlight, string messageKey, object[]? values) =>
        CreateConfig(yesText, yesAction, yesHighlight, noText, noAction, noHighlight, messageKey) with { Values = values };
}
