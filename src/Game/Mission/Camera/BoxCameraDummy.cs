namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Moves a box the size of the camera's nearest plane through the city. Where the box touches nothing, the camera never
/// shows the inside of a wall.
/// </summary>
public sealed class BoxCameraDummy : Behaviour, ICameraDummy
{
    private const int MostPushes = 4;

    private const int WaysAside = 4;

    /// <summary>How far a wall may lead the camera aside, for each metre back.</summary>
    private const float MostAside = 0.35f;

    private const float CostAside = 2;
    private const float Indifference = 0.05f;

    /// <summary>How deep the box is along the view, in metres.</summary>
    public float DummyLength = 0.1f;

    /// <summary>How much wider and higher than the nearest plane the box is.</summary>
    public float SizeMultiplier = 1;

    /// <summary>What the camera does not look through.</summary>
    public LayerMask ProbeMask;

    private readonly Hit[] hits = new Hit[8];
    private Vector3 size;
    private float nearPlaneOffset;
    private Vector3 resultVector;

    public bool PostureIsClear(Vector3 targetPosition, out float maxOffset) => PostureIsClear(null, targetPosition, out maxOffset);

    public bool PostureIsClear(Transform? followTransform, Vector3 targetPosition, out float maxOffset)
    {
        var checkPoint = Transform.Position + Transform.Forward * nearPlaneOffset;
        maxOffset = Vector3.Distance(GetReachable(followTransform, targetPosition, checkPoint), checkPoint);
        if (maxOffset > 0.001f) return false;
        maxOffset = 0;
        return true;
    }

    public Vector3 GetReachable(Transform? followTransform, Vector3 from, Vector3 to) => Widen(Move(followTransform, Widen(from), to));

    public Vector3 GetPlaceBehind(Transform? followTransform, ref Vector3 from, float distance)
    {
        from = Widen(from);
        var way = Maths.Normalise(Transform.Right * FindWayAside(followTransform, from, distance) - Transform.Forward);
        var reach = Vector3.Distance(from, Move(followTransform, from, from + way * distance));
        var room = MathF.Min(
            Whiskers.GetRoom(from, way, Transform.Right, reach, size.X / 2, ProbeMask),
            Whiskers.GetRoom(from, way, Transform.Up, reach, size.Y / 2, ProbeMask));
        return from + way * room;
    }

    /// <summary>
    /// A wall that slants across the way back leads the camera aside instead of stopping it. All ways are weighed by how far
    /// they lead and how little aside, and the answer lies between them, so that it never jumps from one to the next.
    /// </summary>
    private float FindWayAside(Transform? followTransform, Vector3 from, float distance)
    {
        var (right, back) = (Transform.Right, -Transform.Forward);
        float sum = 0, weights = 0;
        for (var i = -WaysAside; i <= WaysAside; i++)
        {
            var aside = MostAside * i / WaysAside;
            var reach = Vector3.Distance(from, Move(followTransform, from, from + Maths.Normalise(back + right * aside) * distance));
            var weight = MathF.Exp((reach / distance - CostAside * aside * aside - 1) / Indifference);
            sum += aside * weight;
            weights += weight;
        }
        return sum / weights;
    }

    private Vector3 Move(Transform? followTransform, Vector3 from, Vector3 to)
    {
        resultVector = Vector3.Zero;
        var way = to - from;
        var distance = way.Length();
        if (distance < 0.001f) return to;
        var count = Physics.SweepAll(Form.Box(from, size, Transform.Rotation), way, distance, hits, ProbeMask);
        foreach (ref readonly var hit in hits.AsSpan(0, count))
        {
            if (followTransform is not null && hit.Collider.Object.IsInside(followTransform.Object)) continue;
            resultVector = hit.Normal;
            return from + way * (hit.Distance / distance);
        }
        return to;
    }

    public void SetPosture(CameraPosture posture) => Transform.Place(posture.position, posture.rotation);
    public CameraPosture GetPosture() => new(Transform.Position, Transform.Rotation);
    public void ChangeSize(float halfWidth, float halfHeight) => size = new(2 * halfWidth * SizeMultiplier, 2 * halfHeight * SizeMultiplier, DummyLength);
    public float GetSize() => nearPlaneOffset + DummyLength;
    public void ChangeNearPlaneOffset(float offset) => nearPlaneOffset = offset;
    public Vector3 GetLastCollisionNormal() => resultVector;

    protected override void OnCheck() => Require(DummyLength > 0 && SizeMultiplier > 0);

    /// <summary>Moves the box out of walls that it begins in, with a little air, so that it can move along them.</summary>
    private Vector3 Widen(Vector3 place)
    {
        const float air = 0.02f;
        for (var i = 0; i < MostPushes && Physics.WayOut(Form.Box(place, size + new Vector3(2 * air), Transform.Rotation), out var way, ProbeMask); i++) place += way;
        return place;
    }
}
