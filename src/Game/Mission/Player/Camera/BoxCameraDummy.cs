namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Moves a box the size of the camera's nearest plane through the city. Where the box touches nothing, the camera never
/// shows the inside of a wall.
/// </summary>
public sealed class BoxCameraDummy : Behaviour, ICameraDummy
{
    private const int MostPushes = 4;

    private const int WaysAside = 6, Neighbours = 2;

    /// <summary>How far a wall may lead the camera aside from its usual place, for each metre back.</summary>
    private const float MostAside = 0.42f;

    private const float CostAside = 2;
    private const float Indifference = 0.08f;

    /// <summary>How deep the box is along the view, in metres.</summary>
    public float DummyLength = 0.1f;

    /// <summary>How much wider and higher than the nearest plane the box is.</summary>
    public float SizeMultiplier = 1;

    /// <summary>The layers that the camera does not look through.</summary>
    public LayerMask ProbeMask;

    public bool LooksPastCloth { get; set; }

    private readonly Hit[] hits = new Hit[8];
    private readonly Surroundings walls = new();
    private Vector3 size;
    private float nearPlaneOffset;

    private QueryFilter Filter => new(ProbeMask) { PastCloth = LooksPastCloth, PastFences = true };

    public bool PostureIsClear(Transform? followTransform, Vector3 targetPosition, out float maxOffset)
    {
        var checkPoint = Transform.Position + Transform.Forward * nearPlaneOffset;
        var distance = Vector3.Distance(targetPosition, checkPoint);
        var way = Maths.Normalise(checkPoint - targetPosition);
        LookAlong(targetPosition, checkPoint, new(Whiskers.GetWidth(distance)));
        var reach = Vector3.Distance(targetPosition, Move(followTransform, targetPosition, checkPoint));
        var room = MathF.Min(
            Whiskers.GetRoom(targetPosition, way, Transform.Right, reach, size.X / 2, walls),
            Whiskers.GetRoom(targetPosition, way, Transform.Up, reach, size.Y / 2, walls));
        maxOffset = MathF.Max(0, distance - room);
        return maxOffset == 0;
    }

    public Vector3 GetReachable(Transform? followTransform, Vector3 from, Vector3 to)
    {
        from = Widen(from);
        if (from == to) return to;
        LookAlong(from, to, default);
        return Widen(Move(followTransform, from, to));
    }

    // Rates all directions by how far they lead and how little aside, and returns a weighted mean, which never jumps. A direction counts only as far as its
    // neighbours lead, so the camera moves away from a wall before it reaches it.
    public float FindWayAside(Vector3 from, float distance, float wanted)
    {
        const int count = 2 * (WaysAside + Neighbours) + 1;
        var (right, back) = (Transform.Right, -Transform.Forward);
        LookAlong(from, from + back * distance, right * ((MathF.Abs(wanted) + Aside(count - 1)) * distance));
        Span<float> reaches = stackalloc float[count];
        for (var i = 0; i < count; i++)
        {
            var way = Maths.Normalise(back + right * (wanted + Aside(i)));
            reaches[i] = MathF.Min(Feel(from - right * (size.X / 2), way, distance), Feel(from + right * (size.X / 2), way, distance)) / distance;
        }

        float sum = 0, weights = 0;
        for (var i = Neighbours; i < count - Neighbours; i++)
        {
            var reach = 1f;
            foreach (var near in reaches.Slice(i - Neighbours, 2 * Neighbours + 1)) reach = MathF.Min(reach, near);
            var aside = Aside(i);
            var weight = MathF.Exp((reach - CostAside * aside * aside - 1) / Indifference);
            sum += aside * weight;
            weights += weight;
        }
        return wanted + sum / weights;

        static float Aside(int i) => MostAside * (i - WaysAside - Neighbours) / WaysAside;
    }

    public void SetPosture(CameraPosture posture) => Transform.Place(posture.position, posture.rotation);
    public CameraPosture GetPosture() => new(Transform.Position, Transform.Rotation);
    public void ChangeSize(float halfWidth, float halfHeight) => size = new(2 * halfWidth * SizeMultiplier, 2 * halfHeight * SizeMultiplier, DummyLength);
    public void ChangeNearPlaneOffset(float offset) => nearPlaneOffset = offset;

    protected override void OnCheck() => Require(DummyLength > 0 && SizeMultiplier > 0);

    /// <summary>How far an edge of the box gets. Two edges tell as much about walls as the whole box, and cost much less.</summary>
    private float Feel(Vector3 edge, Vector3 way, float distance) => walls.Ray(edge, way, distance, out var hit) ? hit.Distance : distance;

    /// <summary>Collects the walls along the way of the box, and to its sides.</summary>
    private void LookAlong(Vector3 from, Vector3 to, Vector3 aside) =>
        walls.Look((from + to) / 2, Vector3.Abs(to - from) + 2 * Vector3.Abs(aside) + new Vector3(size.Length()), Filter);

    private Vector3 Move(Transform? followTransform, Vector3 from, Vector3 to)
    {
        var way = to - from;
        var distance = way.Length();
        if (distance < 0.001f) return to;
        var count = walls.SweepAll(Form.Box(from, size, Transform.Rotation), way, distance, hits);
        foreach (ref readonly var hit in hits.AsSpan(0, count))
            if (followTransform is null || !hit.Collider.Object.IsInside(followTransform.Object)) return from + way * (hit.Distance / distance);
        return to;
    }

    /// <summary>Moves the box out of walls that it starts in, and a little farther, so that it can move along them.</summary>
    private Vector3 Widen(Vector3 place)
    {
        const float air = 0.02f;
        for (var i = 0; i < MostPushes; i++)
        {
            if (!Physics.WayOut(Form.Box(place, size + new Vector3(2 * air), Transform.Rotation), out var way, Filter)) break;
            place += way;
        }
        return place;
    }
}
