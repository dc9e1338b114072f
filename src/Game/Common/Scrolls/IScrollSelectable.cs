namespace Ostrel.Zelkor.Common;

/// <summary>An item of a <see cref="SelectingScroll"/>.</summary>
public interface IScrollSelectable
{
    /// <summary>Shows or drops its selected look; with <paramref name="callOnClick"/> it also acts as if it had been clicked.</summary>
    void SetSelected(bool isSelected, bool callOnClick);
    Element GetTransform();
}
