namespace Ostrel.Zelkor.Global;

/// <summary>One of the bodies to choose from.</summary>
public sealed record TypeInfo(PersType Type, Icon Icon, string Title, string Description);

/// <summary>The screen on which the player chooses a body. The bodies wear the clothes that he owns.</summary>
public interface ICustomizationUIView : IView
{
    void CreateButton(TypeInfo typeInfo, Action? action);
    void OnSelectButtonClick();
    void UpdateView(TypeInfo typeInfo);
}

public interface ICustomizationUIController : IUIController
{
    /// <summary>Keeps the choice and goes into the game with it.</summary>
    void OnSelectButtonClick();
    bool CustomizationNeeded();

    /// <summary>Goes into the game without a choice.</summary>
    void OpeningInterruption();
}
