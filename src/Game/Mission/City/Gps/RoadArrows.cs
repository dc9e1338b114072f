namespace Ostrel.Zelkor.Mission;

/// <summary>Lays arrows on the road to the driver's quest or to his own pin. An arrow stays where it is while he comes nearer.</summary>
[PostResolveDependency(typeof(IMapManager))]
public sealed class RoadArrows : Behaviour, IBean, IPostResolved
{
    /// <summary>In metres.</summary>
    private const float
        Spacing = 16, // between two arrows
        BeforeGoal = 10, // where the goal's own light is enough
        Aside = 2.6f; // to the right of the middle line

    /// <summary>Metres before the driver within which there are arrows.</summary>
    private const float Nearest = 8, Farthest = 170;

    /// <summary>What counts as a corner.</summary>
    private const float
        Sharp = 35, // degrees by which the route turns there
        Bend = 24, // metres before and after the corner within which it does so
        Beyond = 5; // metres from the corner to the sign that hangs beyond it

    private const float SecondsBetweenLooks = 0.2f;

    private readonly SceneObject[] arrows = new SceneObject[(int)(Farthest / Spacing) + 1];

    /// <summary>One for each corner that the driver can see.</summary>
    private readonly SceneObject[] signs = new SceneObject[3];

    internal Template arrow = null!;

    /// <summary>The sign over a corner. It can be seen from afar, and points into the street to take.</summary>
    internal Template corner = null!;

    /// <summary>Takes the place of the sign at the next corner while the driver is too fast for it.</summary>
    internal Template tooFast = null!;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IQuestManager questManager = null!;

    private readonly CornerPace pace = new();
    private SceneObject brake = null!;
    private float lastLook, nextTurn;

    /// <summary>All signs that can be seen.</summary>
    internal IEnumerable<SceneObject> Signs => signs.Append(brake).Where(static sign => sign.IsActive);

    internal bool Warns => brake.IsActive;

    public void PostResolved()
    {
        Fill(arrows, arrow);
        Fill(signs, corner);
        brake = tooFast.Create(parent: Object);
        brake.IsActive = false;

        void Fill(SceneObject[] marks, Template template)
        {
            for (var i = 0; i < marks.Length; i++)
            {
                marks[i] = template.Create(parent: Object);
                marks[i].IsActive = false;
            }
        }
    }

    protected override void OnCheck() => Require(arrow is not null && corner is not null && tooFast is not null);

    protected override void OnFrame()
    {
        if (Time.UnscaledNow - lastLook < SecondsBetweenLooks) return;
        lastLook = Time.UnscaledNow;
        var line = FindLine();
        HideFrom(arrows, line is null ? 0 : Lay(line.Path));
        var hung = line is { HasSigns: true } ? Hang(line.Path) : 0;
        HideFrom(signs, hung);
        Warn(hung > 0);
    }

    private void Warn(bool hasCorner)
    {
        var next = signs[0];
        if (hasCorner && playerManager.IsPlayerCarDrive())
            pace.Look(playerManager.GetPlayerVelocity(), next.Transform.Position - playerManager.GetPlayerPosition(), nextTurn);
        else pace.Forget();
        if (pace.IsTooFast)
        {
            brake.Transform.Place(next.Transform.Position, next.Transform.Rotation);
            next.IsActive = false;
        }
        brake.IsActive = pace.IsTooFast;
    }

    private static void HideFrom(SceneObject[] marks, int first)
    {
        for (var i = first; i < marks.Length; i++) marks[i].IsActive = false;
    }

    /// <summary>The route to the driver's quest or to his own pin. If he has no quest, the pin comes first.</summary>
    private GpsLine? FindLine()
    {
        if (mapManager.Gps is not { IsActive: true } gps) return null;
        GpsLine? quest = null;
        for (var i = 0; i < gps.Lines.Count; i++)
        {
            if (gps.Lines[i] is not { IsGpsActive: true } line) continue;
            if (line.Type == (questManager.HasQuest() ? GpsLineType.QuestMark : GpsLineType.PlayerMark)) return line;
            if (line.Type == GpsLineType.QuestMark) quest = line;
        }
        return quest;
    }

    /// <summary>Lays the arrows at fixed distances from the goal. If these were measured from the driver, the arrows would move along with him.</summary>
    private int Lay(IReadOnlyList<Vector3> way)
    {
        var whole = GetLength(way);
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
                arrows[laid].Transform.Place(place + right * Aside, Maths.LookRotation(ahead));
                arrows[laid++].IsActive = true;
            }
            passed += length;
        }
        return laid;
    }

    /// <summary>Hangs signs over the corners, the nearest first.</summary>
    private int Hang(IReadOnlyList<Vector3> way)
    {
        var (hung, whole, last, sharpest) = (0, GetLength(way), float.MinValue, 0f);
        var fromDriver = 0f;
        for (var i = way.Count - 2; i > 0; i--)
        {
            fromDriver += Vector3.Distance(way[i + 1], way[i]);
            if (fromDriver < Nearest) continue;
            if (fromDriver > Farthest) break;
            var come = Maths.Normalise((way[i] - FindPlace(way, whole - fromDriver + Bend)) with { Y = 0 });
            var go = Maths.Normalise((FindPlace(way, MathF.Max(0, whole - fromDriver - Bend)) - way[i]) with { Y = 0 });
            var turn = Maths.Angle(come, go);
            if (turn < Sharp) continue;
            // One corner may have several points. The sign hangs where the route turns most.
            var isSame = fromDriver - last < Bend;
            if (isSame ? turn <= sharpest : hung == signs.Length) continue;
            if (isSame) hung--;
            (last, sharpest) = (fromDriver, turn);
            if (hung == 0) nextTurn = turn;
            signs[hung].Transform.Place(way[i] + come * Beyond, Maths.LookRotation(go - come * Vector3.Dot(come, go)));
            signs[hung++].IsActive = true;
        }
        return hung;
    }

    private static float GetLength(IReadOnlyList<Vector3> way)
    {
        var length = 0f;
        for (var i = 1; i < way.Count; i++) length += Vector3.Distance(way[i - 1], way[i]);
        return length;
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
