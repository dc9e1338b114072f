namespace Ostrel.Zelkor.Mission;

/// <summary>One cell of the grid of modifications.</summary>
public sealed class ModViewHelper : Behaviour, IPointerClick
{
    private const float LockedOpacity = 0.12f;

    internal Pictogram icon = null!;
    internal Element iconBackground = null!, selection = null!;
    internal Text progress = null!;
    internal Button button = null!;

    private Colour availableColor, unavailableColor;
    private int line, row;
    private Action<int, int>? onPressAction;

    /// <summary>The colour of the cell's line, or of a locked line.</summary>
    public Colour Colour { get; private set; }

    public bool IsSelected { get; private set; }

    /// <summary>How far the modification is developed, from 0 to 1.</summary>
    public float Share { get; private set; }

    public void Init(int line, int row, Action<int, int> onPressAction, Colour availableColor, Colour unavailableColor) =>
        (this.line, this.row, this.onPressAction, this.availableColor, this.unavailableColor) = (line, row, onPressAction, availableColor, unavailableColor);

    public void UpdateIcon(Icon? picture)
    {
        if (picture is not null) icon.Icon = picture;
    }

    public void UpdateProgress(int curLevel, int maxLevel)
    {
        progress.Value = $"{curLevel}/{maxLevel}";
        Share = maxLevel > 0 ? Math.Min(1, (float)curLevel / maxLevel) : 0;
        iconBackground.Redraw();
    }

    public void SetAvailable(bool isAvailable)
    {
        Colour = isAvailable ? availableColor : unavailableColor;
        iconBackground.Opacity(isAvailable ? 1 : LockedOpacity).Redraw();
    }

    void IPointerClick.OnPointerClick(Pointer pointer) => onPressAction?.Invoke(line, row);

    public void SelectionFrameActive(bool isActive)
    {
        IsSelected = isActive;
        selection.Show(isActive);
        iconBackground.Redraw();
    }

    /// <summary>
    /// A cell that gets the focus by keys is selected at once, so that Enter can improve it. The mouse moves the focus wherever it passes; that selects
    /// nothing.
    /// </summary>
    protected override void OnCreate() => button.Reached += () => onPressAction?.Invoke(line, row);
}
