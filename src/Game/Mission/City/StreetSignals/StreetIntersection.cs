namespace Ostrel.Zelkor.Mission;

/// <summary>A crossing with traffic lights.</summary>
public sealed class StreetIntersection : Component
{
    public enum IntersectionType
    {
        /// <summary>The crossing has a single <see cref="StreetSignalLine"/>. Its cars and the people who cross its lanes take turns.</summary>
        Single = 0,

        /// <summary>The crossing has several lines, and the cars of one line after the other get green.</summary>
        Multi = 1,
    }

    internal IntersectionType intersection = IntersectionType.Multi;
    internal List<StreetSignalLine> lines = [];

    /// <summary>The posts. If one of them falls, all lights of the crossing go out.</summary>
    internal PseudoDynamicObject[] trafficLights = [];

    /// <summary>The index of the line whose cars may go; −1 while no cars may go.</summary>
    private int currentActiveLineIndex;

    private bool broken;

    public bool IsBroken => broken;

    public void ChangeLine()
    {
        currentActiveLineIndex = intersection == IntersectionType.Multi ? (currentActiveLineIndex + 1) % lines.Count : currentActiveLineIndex == 0 ? -1 : 0;
        UpdateStateLines();
    }

    public void UpdateStateLines()
    {
        if (broken) return;
        for (var i = 0; i < lines.Count; i++) lines[i].SetState(i == currentActiveLineIndex);
    }

    public void SetBroken(bool toBreak)
    {
        if (toBreak == broken) return;
        broken = toBreak;
        if (!broken) ChangeLine();
        else
            foreach (var line in lines) line.SetBroken();
    }

    public void ChangeTrafficLightPdoState()
    {
        foreach (var post in trafficLights)
            if (post.IsAlreadyDynamic)
            {
                SetBroken(true);
                return;
            }
        SetBroken(false);
    }

    protected override void OnCheck() => Require(intersection == IntersectionType.Single || lines.Count > 0);
}

/// <summary>All crossings of a location. The component belongs on one of the scene's topmost objects, where the manager looks for it.</summary>
public sealed class StreetIntersectionContainer : Component
{
    public StreetIntersection[] Intersections = [];
}
