namespace Ostrel.Zelkor.Common;

/// <summary>
/// A strip to choose from by dragging: the item in the middle is the selected one. Filled anew, it jumps to its last item
/// and glides back to the first, so that the player sees there is more. It stands beside a <see cref="ScrollArea"/> that
/// snaps and whose items are those of the list, in the same order.
/// </summary>
public sealed class SelectingScroll : Behaviour, IDragBegin
{
    private const int Nobody = -1;

    private readonly List<IScrollSelectable> items = [];
    private ScrollArea area = null!;
    private IScrollSelectable? currentItem;
    private bool needScrollAllItems;

    /// <summary>The item that code glides to. Items that are passed on the way are not selected.</summary>
    private int awaited = Nobody;

    /// <summary>Adds to the items that are there; call <see cref="ClearItems"/> first to begin anew.</summary>
    public void SetItems(IReadOnlyList<IScrollSelectable> items)
    {
        this.items.AddRange(items);
        currentItem = items is [var first, ..] ? first : null;
        needScrollAllItems = true;
    }

    public void ClearItems()
    {
        items.Clear();
        (currentItem, awaited) = (null, Nobody);
        area.Position = 0;
    }

    public void SetSelectedItem(IScrollSelectable item)
    {
        Select(item, callOnClick: false);
        GlideToCurrent();
    }

    void IDragBegin.OnDragBegin(Pointer pointer) => awaited = Nobody;

    protected override void OnCreate()
    {
        area = Need<ScrollArea>();
        area.HasInertia = false;
        area.IndexChanged += OnIndexChanged;
    }

    protected override void OnFrame()
    {
        if (!needScrollAllItems) return;
        needScrollAllItems = false;
        if (currentItem is null) return;
        awaited = items.IndexOf(currentItem);
        area.Position = 1;
        GlideToCurrent();
    }

    private void GlideToCurrent()
    {
        if (currentItem is null || items.IndexOf(currentItem) is not (>= 0 and var index)) return;
        awaited = area.Index == index ? Nobody : index;
        area.Index = index;
    }

    private void OnIndexChanged(int index)
    {
        if (awaited != Nobody)
        {
            if (index == awaited) awaited = Nobody;
        }
        else if (index < items.Count && items[index] != currentItem)
        {
            Select(items[index], callOnClick: true);
        }
    }

    private void Select(IScrollSelectable item, bool callOnClick)
    {
        currentItem?.SetSelected(false, false);
        currentItem = item;
        item.SetSelected(true, callOnClick);
    }
}
