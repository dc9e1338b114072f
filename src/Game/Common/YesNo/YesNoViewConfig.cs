namespace Ostrel.Zelkor.Common;

public record struct YesNoViewButtonConfig
{
    /// <summary>A key of the texts, or plain text.</summary>
    public string ButtonTextKey;

    /// <summary>The recommended answer.</summary>
    public bool IsHighlight;
    public Icon? ButtonSprite;

    /// <summary>Runs before the dialog closes.</summary>
    public Action? ClickAction;
}

/// <summary>What a yes/no dialog shows and does; mostly made by <see cref="ConfigCreator"/>.</summary>
public record struct YesNoViewConfig
{
    public YesNoViewButtonConfig FirstButtonConfig;
    public YesNoViewButtonConfig SecondButtonConfig;

    /// <summary>Above the message.</summary>
    public Picture? TopImage;

    /// <summary>A key of the texts, or plain text; with <see cref="Values"/> it holds {0}, {1} …</summary>
    public string MessageKey;
    public object[]? Values;
    public bool NeedCloseButton;
    public bool OnlyFirstButton;
}
