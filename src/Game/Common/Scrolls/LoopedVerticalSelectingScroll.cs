namespace Ostrel.Zelkor.Common;

/// <summary>A button that stands for a kind of goods.</summary>
public interface ICategoryButton
{
    ShopCategory Category { get; }
}

/// <summary>
/// A column of buttons that wraps around: letting go of it clicks the one in the middle. It stands beside a
/// <see cref="ScrollArea"/> that snaps, and takes the buttons it finds there whenever it is shown.
/// </summary>
public sealed class LoopedVerticalSelectingScroll : Behaviour, IDragEnd
{
    /// <summary>Whether it can be dragged.</summary>
    public bool Dragable
    {
        get;
        set
        {
            field = value;
            area?.IsFrozen = !value;
        }
    } = true;

    /// <summary>A click on a button also brings it into the middle.</summary>
    internal bool isCategoryScroll = true;

    /// <summary>A column with fewer buttons does not wrap around.</summary>
    internal int loopThreshold = 5;

    private readonly List<Element> items = [];
    private readonly List<Button> buttons = [];
    private readonly Dictionary<Button, Action> actions = [];
    private ScrollArea? area;
    private int currentItemIndex;

    /// <summary>Puts these at the top of the column, in this order, and adds them to its items.</summary>
    public void SetItems(IReadOnlyList<Element> items)
    {
        for (var i = 0; i < items.Count; i++) items[i].Object.SiblingIndex = i;
        foreach (var item in items) Add(item);
        if (items.Count == 0) currentItemIndex = 0;
        Show();
    }

    public void ClearItems()
    {
        foreach (var (button, action) in actions) button.Clicked -= action;
        actions.Clear();
        buttons.Clear();
        items.Clear();
    }

    public void SetSelectedItem(Element item)
    {
        if (items.IndexOf(item) is >= 0 and var index) SetCurrentItem(index);
    }

    public void SetSelectedCategory(ShopCategory category)
    {
        var index = items.FindIndex(item => item.Object.Get<ICategoryButton>()?.Category == category);
        if (index >= 0) SetCurrentItem(index);
    }

    public void SetCurrentItem(int index)
    {
        currentItemIndex = index;
        area?.Index = index;
    }

    void IDragEnd.OnDragEnd(Pointer pointer)
    {
        if (Dragable) currentItemIndex = area!.Index;
        if (currentItemIndex < buttons.Count) buttons[currentItemIndex].Click();
    }

    protected override void OnCreate()
    {
        area = Need<ScrollArea>();
        area.HasInertia = false;
    }

    protected override void OnEnable()
    {
        if (Object.Children is not [var content, ..]) return;
        foreach (var child in content.Children)
            if (child.IsActiveInHierarchy && child.Get<Button>() is not null) Add(child.Need<Element>());
        Show();
    }

    protected override void OnDisable() => ClearItems();

    private void Add(Element item)
    {
        var (index, button) = (items.Count, item.Object.Need<Button>());
        items.Add(item);
        buttons.Add(button);
        if (!isCategoryScroll || actions.ContainsKey(button)) return;
        actions[button] = () => SetCurrentItem(index);
        button.Clicked += actions[button];
    }

    private void Show()
    {
        if (area is null) return;
        area.IsLooped = items.Count >= loopThreshold;
        area.IsFrozen = !Dragable;
        area.Index = currentItemIndex;
    }
}
