namespace Ostrel.Zelkor.Common;

/// <summary>An item of a <see cref="SelectingScroll"/>.</summary>
public interface IScrollSelectable
{
    /// <summary>Shows whether the item is selected. With <paramref name="callOnClick"/> the item also acts as if it had been clicked.</summary>
    void SetSelected(bool isSelected, bool callOnClick);
    Element GetTransform();
}
