namespace Ostrel.Zelkor.Global;

public enum UITankControlType
{
    CameraDependent = 0,
    VehicleDependend = 100,
}

/// <summary>Pages to leaf through, each of which shows one way to steer.</summary>
public sealed class ControlPages<T> where T : struct, Enum
{
    private readonly (T Type, Element Page)[] pages;
    private readonly Button previous, next;
    private int current;

    public ControlPages(Button previous, Button next, params (T Type, Element Page)[] pages)
    {
        (this.previous, this.next, this.pages) = (previous, next, pages);
        previous.Clicked += () => Turn(-1);
        next.Clicked += () => Turn(1);
    }

    /// <summary>The player has turned to another page.</summary>
    public event Action<T>? Chosen;

    /// <summary>Turns to the page of this type; without one, the page stays.</summary>
    public void Show(T type)
    {
        var found = Array.FindIndex(pages, page => EqualityComparer<T>.Default.Equals(page.Type, type));
        if (found >= 0) current = found;
        Show();
    }

    private void Turn(int way)
    {
        current = Math.Clamp(current + way, 0, pages.Length - 1);
        Show();
        Chosen?.Invoke(pages[current].Type);
    }

    private void Show()
    {
        for (var i = 0; i < pages.Length; i++) pages[i].Page.Show(i == current);
        previous.Element.Show(current > 0);
        next.Element.Show(current < pages.Length - 1);
    }
}
