namespace Ostrel.Zelkor.Content;

/// <summary>What the screen's marks keep clear of: the corners, and the row of keys between them.</summary>
internal sealed class PanelsInTheWay(params Element[] panels) : Behaviour
{
    /// <summary>The height of the row of keys, and the room that a mark leaves around everything.</summary>
    private const float Keys = 100, Gap = 10;

    private Element[]? all;

    /// <summary>How far up a mark has to move from its place to be read, in units of the canvas.</summary>
    public float Lift(Element place)
    {
        var unit = place.Transform.Scale.X;
        var (min, max) = place.Pixels;
        var up = MathF.Max(0, (Keys + Gap) * unit - min.Y);
        // Radio and guns belong to the vehicles' own panels, which lie beside this one.
        all ??= [.. panels, .. Object.Parent!.FindAll<DrivingView>(inactive: true).Select(static view => view.radioPanel.Object.Parent!.Need<Element>())];
        foreach (var panel in all)
        {
            if (!panel.Object.IsActiveInHierarchy || panel.Size.Y < 1) continue;
            var (from, to) = panel.Pixels;
            if (max.X <= from.X || min.X >= to.X || min.Y + up >= to.Y + Gap * unit || max.Y + up <= from.Y - Gap * unit) continue;
            up = from.Y > place.Canvas!.Screen.Y - to.Y ? from.Y - Gap * unit - max.Y : to.Y + Gap * unit - min.Y;
        }
        return up / unit;
    }
}

/// <summary>Stays beside the panels where the mark that it belongs to would be covered by them, and whole inside the picture.</summary>
internal sealed class BesidePanels : Behaviour
{
    protected override void OnLateFrame()
    {
        if (Object.FindUp<PanelsInTheWay>() is not { } panels) return;
        var place = Object.Parent!.Need<Element>();
        var (min, max) = place.Pixels;
        Need<Element>().Nudge((MathF.Max(0, -min.X) - MathF.Max(0, max.X - place.Canvas!.Screen.X)) / place.Transform.Scale.X, panels.Lift(place));
    }
}
