namespace Ostrel.Zelkor.Mission;

/// <summary>Lays arrows on the road before whoever drives to a quest, or to his own pin. They stay where they are while he comes nearer.</summary>
[PostResolveDependency(typeof(IMapManager))]
public sealed class RoadArrows : Behaviour, IBean, IPostResolved
{
    /// <summary>Metres: between two arrows, before the goal where its own light is enough, and to the right of the middle line.</summary>
    private const float Spacing = 16, BeforeGoal = 10, Aside = 2.6f;

    /// <summary>Metres before the driver in which they lie.</summary>
    private const float Nearest = 8, Farthest = 170;

    /// <summary>Where the way has turned by more than this since so many metres before, an arrow stands up, for whoever still comes straight on.</summary>
    private const float Bend = 24, SteepestLying = 25;

    /// <summary>A standing one is seen over parked cars: the metres that it is raised, and how much larger it is.</summary>
    private const float Raised = 5, Larger = 1.8f;

    private const float SecondsBetweenLooks = 0.2f;

    private readonly SceneObject[] arrows = new SceneObject[(int)(Farthest / Spacing) + 1];

    internal Template arrow = null!;

    [Inject] private IMapManager mapManager = null!;
    [Inject] private IQuestManager questManager = null!;

    private float lastLook;

    public void PostResolved()
    {
        for (var i = 0; i < arrows.Length; i++)
        {
            arrows[i] = arrow.Create(parent: Object);
            arrows[i].IsActive = false;
        }
    }

    protected override void OnCheck() => Require(arrow is not null);

    protected override void OnFrame()
    {
        if (Time.UnscaledNow - lastLook < SecondsBetweenLooks) return;
        lastLook = Time.UnscaledNow;
        var laid = FindWay() is { } way ? Lay(way) : 0;
        for (var i = laid; i < arrows.Length; i++) arrows[i].IsActive = false;
    }

    /// <summary>To his quest; while he has none, first to his own pin.</summary>
    private IReadOnlyList<Vector3>? FindWay()
    {
        if (mapManager.Gps is not { IsActive: true } gps) return null;
        IReadOnlyList<Vector3>? way = null;
        for (var i = 0; i < gps.Lines.Count; i++)
        {
            if (gps.Lines[i] is not { IsGpsActive: true } line) continue;
            if (line.Type == (questManager.HasQuest() ? GpsLineType.QuestMark : GpsLineType.PlayerMark)) return line.Path;
            if (line.Type == GpsLineType.QuestMark) way = line.Path;
        }
        return way;
    }

    /// <summary>Counts from the goal, or they would run before the driver.</summary>
    private int Lay(IReadOnlyList<Vector3> way)
    {
        var whole = 0f;
        for (var i = 1; i < way.Count; i++) whole += Vector3.Distance(way[i - 1], way[i]);
        var (laid, passed, next) = (0, 0f, BeforeGoal);
        for (var i = 1; i < way.Count && laid < arrows.Length; i++)
        {
            var length = Vector3.Distance(way[i - 1], way[i]);
            for (; next <= passed + length && laid < arrows.Length; next += Spacing)
            {
                if (whole - next > Farthest) continue;
                if (whole - next < Nearest) return laid;
                var ahead = Maths.Normalise(way[i - 1] - way[i]);
                var right = new Vector3(ahead.Z, 0, -ahead.X);
                var place = Vector3.Lerp(way[i - 1], way[i], (next - passed) / length);
                var towardsDriver = FindPlace(way, next + Bend) - place;
                var stands = Maths.Angle(-towardsDriver, ahead) > SteepestLying;
                arrows[laid].Transform.LocalScale = new(stands ? Larger : 1);
                if (stands)
                    arrows[laid].Transform.Place(place + Vector3.UnitY * Raised, Maths.LookRotation(ahead, towardsDriver, Quaternion.Identity));
                else arrows[laid].Transform.Place(place + right * Aside, Maths.LookRotation(ahead));
                arrows[laid++].IsActive = true;
            }
            passed += length;
        }
        return laid;
    }

    private static Vector3 FindPlace(IReadOnlyList<Vector3> way, float fromGoal)
    {
        for (var i = 1; i < way.Count; i++)
        {
            var length = Vector3.Distance(way[i - 1], way[i]);
            if (fromGoal <= length) return Vector3.Lerp(way[i - 1], way[i], fromGoal / length);
            fromGoal -= length;
        }
        return way[^1];
    }
}
