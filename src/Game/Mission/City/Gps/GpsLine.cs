namespace Ostrel.Zelkor.Mission;

/// <summary>The route to one destination, as a line on the map.</summary>
public sealed class GpsLine(GpsLineType type)
{
    private const float BaseWidth = 8;

    /// <summary>How two lines are drawn where they overlap.</summary>
    private const float
        ThicknessCoefficient = 0.8f, // the factor on the width of both
        PathDeltaCoefficient = 0.5f; // each is pushed aside by this share of its width

    private readonly List<Vector3> pathArray = [], way = [], given = [];
    private PathFinderAlgorithm algorithm = null!;
    private GpsCalculator calculator = null!;
    private Vector3 targetPos, deltaForPath;

    public GpsLineType Type { get; set; } = type;

    public bool IsGpsActive { get; private set; }

    /// <summary>Whether the route has to be planned anew, even if the player has not moved.</summary>
    public bool FirstRender { get; private set; }

    /// <summary>The width on the map, in units of the interface.</summary>
    public float Width { get; private set; } = BaseWidth;

    /// <summary>Whether signs hang over the corners of the route.</summary>
    public bool HasSigns { get; private set; }

    /// <summary>The points of the route, from the destination to the player.</summary>
    public IReadOnlyList<Vector3> Path => pathArray;

    internal void Init(PathFinderAlgorithm algorithm, GpsCalculator calculator) => (this.algorithm, this.calculator) = (algorithm, calculator);

    /// <param name="places">A single place is a destination, and the streets lead there. Several places are the route itself.</param>
    internal void Activate(IEnumerable<Vector3> places)
    {
        given.Clear();
        given.AddRange(places);
        (targetPos, IsGpsActive, FirstRender, Width, HasSigns) = (given[^1], true, true, BaseWidth, given.Count == 1);
    }

    internal void Deactivate() => IsGpsActive = false;

    internal void Recalculate(Vector3 player, bool advancedLogic)
    {
        FirstRender = false;
        if (given.Count == 1) calculator.CalculatePath(player, targetPos, algorithm, advancedLogic, way);
        else
        {
            way.Clear();
            for (var i = given.Count - 1; i >= 0; i--) way.Add(given[i]);
            way.Add(player);
        }
        pathArray.Clear();
        foreach (var point in way) pathArray.Add(point + deltaForPath);
    }

    internal void SetGpsDelta(Vector3 delta)
    {
        Width = BaseWidth * ThicknessCoefficient;
        (deltaForPath, FirstRender) = (delta * Width * PathDeltaCoefficient, true);
    }

    internal void ResetGpsLine() => (Width, FirstRender, deltaForPath) = (BaseWidth, true, default);
}
